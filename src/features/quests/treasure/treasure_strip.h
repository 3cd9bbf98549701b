// The five levels of a treasure hunt in a row, ticked off up to the one being played.
#pragma once

class Widget;

Widget TreasureStrip(int level);
