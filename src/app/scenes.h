// The game's scenes, by the names that LoadScene takes.
#pragma once

class Engine;

void DefineScenes(Engine& engine);
