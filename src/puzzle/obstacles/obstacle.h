// What all obstacles share. Each is a component beside its piece: the factory sets it up, and the
// destruction code hands it the hits that reach it.
//
// After a hit an obstacle is locked for a moment, and hits that arrive meanwhile are dropped. That
// is why a match beside it and a rocket through it take one stage, not two.
#pragma once

#include <string>
#include <string_view>
#include <utility>

#include "engine/timer.h"
#include "puzzle/board/hexa_object.h"

class Effect;

class Obstacle : public Component {
 public:
  // It stands on the board in play: not on one that waits its turn, and not back in the pool.
  bool IsInPlay() const;
  // Locks it for a moment.
  void LockWhilePlaced();

  Ref<HexaObject> piece;
  bool isFlag = false;  // Locked against hits.

 protected:
  static constexpr float kHitLockSeconds = 0.2f;
  static constexpr float kPlacingLockSeconds = 0.5f;

  // Adds whatever the kind shows besides the piece's own picture.
  virtual void Build() {}

  HexaObjectAttribute& Attribute() const { return piece->hexaObjectAttribute; }
  bool IsRemoved() const { return !Pool::IsSpawned(node); }

  // Runs even if the piece has been removed, but not once the pool has made another of it.
  template <class Step>
  void Later(float seconds, Step step) {
    After(this, seconds, [self = Spawned(this), step = std::move(step)] {
      if (self) step();
    });
  }

  void LockAfterHit(float seconds = kHitLockSeconds);

  void CountForGoal(ObstacleType goal, int type = 0) const;
  void Score(int points) const;
  void Remove() const;
  // Counts it, removes it and scores it.
  void Collect(int points) const;

  void ShowPicture(std::string sprite) const;
  // For as long as an animation stands in for it. Unlike IdleObj, a hit does not undo this.
  void HidePicture(bool isHidden = true) const;
  void Wobble() const;
  // An animation that is part of the piece.
  Effect& AddAnimation(std::string_view templateName) const;
  // An effect over its cell, which goes back to its pool after `seconds`.
  Effect& ShowHitEffect(std::string_view name, std::string_view trigger, float seconds) const;

 private:
  void OnCreate() final;
};

// An obstacle that loses a stage with every hit, and goes with the last.
class StagedObstacle : public Obstacle {
 public:
  // One hit. With `isDuple` the piece is not first put back to its resting look.
  void SetState(bool isDuple = false);

  int stage = 0;  // 0 is the last; below that it is broken.

 protected:
  // `pictures` is the sprites' name up to the number of hits left.
  explicit StagedObstacle(std::string_view pictures, float lockSeconds = kHitLockSeconds)
      : pictures(pictures), lockSeconds(lockSeconds) {}

  void SetStage(int first);
  // The last stage has gone.
  virtual void Break() = 0;
  // After every hit that counts, the last one too.
  virtual void ShowHit() = 0;
  // Hit effects are numbered by the hits that were left before the hit: "Button1" is the last.
  std::string HitTrigger(std::string_view prefix) const;

 private:
  void ShowStage() const;

  std::string_view pictures;
  float lockSeconds;
};
