// One piece on the board: a coloured piece, a special or an obstacle. It takes the hits on its
// cover, remembers the cell that its removal will wear or paint, and switches between its looks.
//
// Pieces are pooled, so one object serves many of them. Whatever holds a piece across a wait holds
// a Spawned<HexaObject>.
#pragma once

#include <array>
#include <string_view>

#include "engine/component.h"
#include "engine/pool.h"
#include "puzzle/board/board_fwd.h"
#include "puzzle/board/hexa_object_attribute.h"

class HexaObjectMoveController;
class Sprite;

// A piece that was placed, and has not fallen, rests this far above the centre of its cell.
inline constexpr float kBlockRaise = 0.03f;
inline constexpr float kLandingSeconds = 0.167f;
inline constexpr int kBringDownScore = 300;
inline constexpr int kBringDownPictures = 5;

class HexaObject final : public Component {
 public:
  DataPos Cell() const { return hexaObjectAttribute.Cell(); }
  Vec3 RestPosition() const;
  // A pocket ball whose turn has not come.
  bool IsWaitingPocketBall() const;
  // Such a ball without a cover, which no hit can hurt.
  bool IsImmune() const { return !hexaObjectAttribute.HasLayer() && IsWaitingPocketBall(); }
  // A bring-down object that stands on an exit.
  bool HasReachedExit() const;

  // Back to the resting look, and no longer claimed. Also runs on pieces that stay on the board.
  void InitBlock();
  // Shows or hides the body and its cover.
  void SetActive(bool isActive);

  // Claims the piece for removal, and remembers the cell on which it was first claimed.
  void GotoDelete();
  // Wears or paints the remembered cell, once.
  void TileDelete();

  // One hit on a clay, pack or bubble cover.
  void SetLayerDelete();
  // Ignores hits for half a second.
  void StopDeleteLayer();
  // Catches a bubble from that fish. The turn waits until it has landed.
  void ChangeBubble(Ref<HexaObject> startBlock);

  void ChangeColor(ColorType color);
  // The shiver of a piece that is about to go.
  void StartWildAni();
  void SetDrop(bool isStart);
  void SetBubbleDrop(bool isShow);

  void StopHintMotion();
  // The sides, from the top clockwise, that do not border on another piece of the hint.
  std::array<bool, 4> HintArroundCheck() const;
  // In front of the dimmer of tutorials and items, and back.
  void SetTutorialBlock();
  void SetTutorialBlockInit();

  HexaObjectAttribute hexaObjectAttribute;
  Ref<HexaObjectMoveController> hexaObjectMoveController;

  // The looks; see BuildPiece. Only IdleObj, objImg and the cover are on every piece.
  Ref<Node> IdleObj;        // At rest.
  Ref<Node> BlockFXObject;  // Stands in for IdleObj while it lands or shivers.
  Ref<Node> LayerObject;    // The cover.
  Ref<Node> BubbleDropObj;  // Stands in for body and cover while it falls in a bubble.
  Ref<Sprite> objImg;       // The body's picture. The stand-ins copy it whenever they appear.
  Ref<Sprite> BubbleBlockImg;
  Ref<Sprite> LayerImg;

  bool isFixed = false;             // An obstacle that is neither swapped nor falls.
  bool isFlag = false;              // Locked against hits.
  bool isDeleting = false;          // Claimed: other effects pass it over.
  bool isRemoveTile = true;         // Its removal acts on its cell.
  bool isRemoveSplashTile = false;  // Its removal paints its cell.
  bool isTileAnimation = false;     // Its removal makes its cell flash.
  Ref<TileObject> willBeDeleteTile;

 private:
  void OnEnable() override;

  void ShowCover();
  void PlayStandIn(std::string_view trigger);
  bool IsLanding() const;
  float RestingDepth() const;
  // Skipped if by then the pool has made another piece of this object.
  void Later(float seconds, void (HexaObject::*step)());

  void HitClay();
  void HitPack();
  void HitBubble();
  void FreeFromClay();
  void FreeFromPack();
  void FreeTeddyBear();
  void Unlock();
  void EndCoverHit();
  void PeelCover();
  void ShowCoverEffect(Pool& pool, std::string_view name, std::string_view trigger, float seconds,
                       float raise = 0);
  void Score(int points);

  Routine BubbleMoveAnimation(DataPos fishCell, bool facesLeft);
  Routine ShowBubbleFX();

  int generation = 0;
};

// Whether the list holds the piece.
bool Contains(const BlockList& blocks, const Ref<HexaObject>& block);
// Appends the piece unless the list holds it already.
void AddOnce(BlockList& blocks, const Ref<HexaObject>& block);
