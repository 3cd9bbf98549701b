// The picture of the title: the logo over the village, and Dulcie among the pieces, all in gentle
// motion. It is only for show and takes no touches.
#pragma once

#include "ui/widgets/widget.h"

// Has the largest pictures of the title made while the game boots.
void PrepareTitleScenery(Node& backdrop);
void AddTitleScenery(Node& backdrop);

// A row of pieces that hop in turn while the game loads.
Widget BouncingPieces();
