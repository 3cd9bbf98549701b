// The screen as it is now, as a picture. Needs no window and no display.
#pragma once

#include "engine/draw/picture.h"

Picture TakeScreenshot(float pixelsPerUnit = 1);
