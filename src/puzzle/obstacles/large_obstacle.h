// Obstacles of two by two cells. The piece at the top left, the anchor, is the obstacle; on the
// other three cells stand unseen parts that pass their hits on to it.
#pragma once

#include "puzzle/board/position_type.h"
#include "puzzle/obstacles/obstacle.h"

// From the anchor's cell to the middle of the four.
inline constexpr Vec2 kLargeObstacleMiddle{0.5f, -0.5f};

class ObstaclePart : public Obstacle {
 public:
  static void RemoveAllOf(const HexaObject& anchor);

 protected:
  // Null for a part that has lost its anchor.
  template <class Anchor>
  Anchor* FindAnchor() const {
    for (const PositionType way : {PositionType::Left, PositionType::Top, PositionType::LeftTop}) {
      const Node* neighbour = Neighbour(way);
      if (Anchor* anchor = neighbour ? neighbour->Get<Anchor>() : nullptr) return anchor;
    }
    return nullptr;
  }

 private:
  void Build() override { HidePicture(); }
  const Node* Neighbour(PositionType way) const;
};
