// The pages, pictures and effects that the level map takes from its pool.
#pragma once

void DefineMapTemplates();
