// Steps of the frame that live beside the things they move. Private to the engine.
#pragma once

void UpdateTimers();
void UpdateTweens();
