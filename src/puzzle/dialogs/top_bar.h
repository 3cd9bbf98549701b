// The bar over the board: the moves left, the goals, and the score with its stars.
#pragma once

class Node;

void BuildTopBar(Node& strip);
