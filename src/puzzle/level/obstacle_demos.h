// The little films on the help pages: a hand makes one match on a small board, again and again,
// and the obstacle shows what that does to it.
#pragma once

class Widget;

enum class ObstacleDemo { Jack, HiddenToy, Boat, Paint, Shield };

Widget DemoOf(ObstacleDemo subject);
