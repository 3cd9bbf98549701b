// How the in-level items look under the finger and at work. Each clip's times match the steps of
// the item's use.
#pragma once

void DefineItemEffects();
