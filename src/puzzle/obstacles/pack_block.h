// The teddy bear. It takes no hits of its own: the last layer of its box sets it free.
#pragma once

#include "puzzle/obstacles/obstacle.h"

class PackBlock final : public Obstacle {};
