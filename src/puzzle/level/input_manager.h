// The player's finger on the board. A drag onto a neighbour swaps two pieces; with an item armed
// the finger aims it instead, and in a tutorial only the cells that the step names answer.
#pragma once

#include <array>
#include <vector>

#include "core/board/data_pos.h"
#include "core/singleton.h"
#include "puzzle/board/position_type.h"

class Effect;
class HexaObject;
class TileObject;

class InputManager final : public Singleton<InputManager> {
 public:
  // ---- Touches (input_manager.cpp) ----

  void CancelItem();
  void ResetDownUpAttrs() { firstPick = nullptr; }
  void ResetItemFingerEffect();

  // An item is acting on the board.
  bool isItemActive = false;
  // The finger is down, aiming.
  bool isItemTouchDown = false;

  // ---- Items (item_use.cpp, cross_dart.cpp, sand_shovel.cpp) ----

  // Whether the punch gun, the net gun and the cross dart can hit it.
  static bool IsAbleToUseItem(const HexaObject& piece);
  static bool CanShovel(const HexaObject& piece);
  static std::vector<Ref<HexaObject>> GetDartBlocks(const Ref<HexaObject>& piece);

  void UsePunchGunItem(Ref<HexaObject> piece, bool isTutorial);
  void UseNetGunItem(Ref<HexaObject> piece, bool isTutorial);
  void UseDartItem(Ref<HexaObject> piece, bool isTutorial);
  void UseSissorItem(Ref<HexaObject> piece, bool isTutorial);
  void UseSapItem(Ref<HexaObject> piece, bool isTutorial);
  void ResetShovelObject();

 private:
  // What an item was used on. A placeholder is back in its pool before the item strikes.
  struct Target {
    explicit Target(const Ref<HexaObject>& aimedAt);

    // Keeps the cell in view while the item is on its way.
    void Mark() const;
    // One hit on the piece, which takes a level off the sand under it if it goes.
    void Strike() const;
    // A placeholder stands for the sand under it.
    void WearBareSand() const;

    Ref<HexaObject> piece;
    Ref<TileObject> tile;
    DataPos cell;
    bool isPlaceholder = false;
  };
  struct AimedItem;

  static constexpr float kInFrontOfPoints = -1400;
  static constexpr float kBehindPoints = -1200;

  void OnCreate() override;
  void OnFrame() override;
  static const AimedItem* ArmedAimedItem();
  void ForgetTouch();
  void HandleSwapGesture();
  void Press(const Ref<HexaObject>& piece);
  void DragOnto(const Ref<HexaObject>& piece);
  void HandleAiming(const AimedItem& item);
  void Preview(const AimedItem& item, const Ref<HexaObject>& piece);
  void ClearPreview();
  void HandleTutorial();
  void UseItemInTutorial(const Ref<HexaObject>& piece);

  void BeginItemUse();
  static void LeaveAiming();
  void EndItemUse();
  // The use that a lesson asks for is free.
  static void ReportItemUse(int itemId, bool isTutorial);
  static void ReportTaughtUse(const char* step);
  static Effect& ShowItemEffect(const char* effect, const char* trigger, DataPos cell,
                                float seconds, float depth = kInFrontOfPoints);
  void FireDartRay(const Target& target, PositionType direction, bool splash);
  Routine StartDrop(int column);
  void ExchangeWithShovel(Ref<HexaObject> first, Ref<HexaObject> second, bool isTutorial);
  Routine Carry(Ref<HexaObject> piece, DataPos to);
  static void PutDown(HexaObject& piece);

  Ref<HexaObject> firstPick;
  Ref<HexaObject> tutorialObject;
  Ref<HexaObject> shovelObject;
  Ref<HexaObject> ItemMoveBlock;
  std::vector<Ref<HexaObject>> MoveListBlock;
  Ref<Node> ItemFingerAniObject;
};
