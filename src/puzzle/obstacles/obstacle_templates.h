// What the obstacles are made of.
#pragma once

void DefineObstacleTemplates();
