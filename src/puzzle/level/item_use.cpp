// What all items share, and those that strike one place: punch gun, net gun and scissors.
#include <fmt/format.h>

#include <algorithm>

#include "analytics/facebook_manager.h"
#include "analytics/initial_launch_funnel_manager.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "core/quest_counters.h"
#include "core/records/user_records.h"
#include "engine/effect.h"
#include "engine/pool.h"
#include "engine/timer.h"
#include "net/network_manager.h"
#include "puzzle/board/board_pools.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/cascade/board_effects.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/cascade/hint_manager.h"
#include "puzzle/dialogs/item_use_popup.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/input_manager.h"
#include "puzzle/level/score_manager.h"
#include "puzzle/level/timeline_manager.h"
#include "puzzle/level/tutorial_manager.h"
#include "puzzle/obstacles/button_block.h"
#include "puzzle/obstacles/magic_potion.h"
#include "puzzle/obstacles/obstacle_traits.h"
#include "puzzle/obstacles/pumpkin.h"
#include "puzzle/obstacles/yarn.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

// Added by UsePunchGunItem only when the target was a bare normal piece.
constexpr int kPunchPoints = 20;

// In the order of the item history.
struct Bookkeeping {
  int itemId;
  // A pointer to member, so that ReportItemUse can raise the right counter without a branch for
  // each item.
  int QuestCounters::* questCounter;
  const char* funnelStep;
};
// A row's position is the index handed to the item history: punch gun is 0, scissors 4. Moving a
// row would change what the recorded indexes mean, so a new item belongs at the end.
constexpr Bookkeeping kItems[] = {
    {ItemId::kPunchGun, &QuestCounters::quest_punchgun_use, "Punch Gun Used"},
    {ItemId::kSandShovel, &QuestCounters::quest_sandshovel_use, "Sand Shovel Used-2"},
    {ItemId::kCrossDart, &QuestCounters::quest_crossdart_use, "Cross Dart Used"},
    {ItemId::kNetGun, &QuestCounters::quest_netgun_use, "Net Gun Used"},
    {ItemId::kScissors, &QuestCounters::quest_scissors_use, "Scissors Used"},
};

}  // namespace

// Tile, cell and kind are noted when the item is used, since the steps that need them run later,
// when the piece may have moved or gone. The piece must not be null.
InputManager::Target::Target(const Ref<HexaObject>& aimedAt)
    : piece(aimedAt),
      tile(TileAt(aimedAt->Cell())),
      cell(aimedAt->Cell()),
      isPlaceholder(aimedAt->hexaObjectAttribute.blockType == BlockType::Fake) {}

// A Fake piece only stands in for its cell, so there the tile takes the mark instead of the piece.
void InputManager::Target::Mark() const {
  if (isPlaceholder) {
    tile->SetItemTile();
  } else {
    piece->isTileAnimation = true;
  }
}

void InputManager::Target::Strike() const {
  if (isPlaceholder) return WearBareSand();
  // Set before the destroy call, which is handed the piece alone and not the tile.
  piece->willBeDeleteTile = tile;
  DestroyManager::Instance()->DestroBlockOne(piece);
}

void InputManager::Target::WearBareSand() const {
  // Does nothing for a real piece, so UseNetGunItem can call it for any target.
  if (!isPlaceholder) return;
  tile->SetSandTile();
  tile->initItemTile();
}

// One of the three is enough: the piece can be removed, it carries a layer, or its obstacle
// accepts items.
bool InputManager::IsAbleToUseItem(const HexaObject& piece) {
  const HexaObjectAttribute& kind = piece.hexaObjectAttribute;
  return kind.isRemoveAble || kind.HasLayer() || TraitsOf(kind.obstacleType).takesItems;
}

// Must be paired with EndItemUse, which clears isItemActive again. Any test that may refuse the
// item has to come before this call.
void InputManager::BeginItemUse() {
  TimelineManager::Instance()->SetEventType(EventType::Item_Use);
  HintManager::Instance()->ResetHintList();
  isItemActive = true;
}

void InputManager::LeaveAiming() {
  ItemUsePopup::Instance()->Close();
  GameManager::Instance()->SetItemUse(false, -1);
}

void InputManager::EndItemUse() {
  GlobalDataManager& board = *GlobalDataManager::Instance();
  // Clears the flags of all five items, whichever was used, so that every item can end through the
  // same method.
  board.isPunchGunButton = board.isSapButton = board.isDartButton = false;
  board.isNetButton = board.isScssorsButton = false;
  Globals().isUseInGameItem = false;
  isItemActive = false;
}

void InputManager::ReportTaughtUse(const char* step) {
  FacebookManager::SendAppEventInitialLaunchFunnel(fmt::format(
      "{}-1. Tutorial: {}", InitialLaunchFunnelManager::StepPrefix(Globals().NowPlayLevel), step));
}

// The itemId must have a row in kItems. A use that the tutorial teaches is reported as a funnel
// step instead of going to the server as an item use; counter and history are updated in both
// cases.
void InputManager::ReportItemUse(int itemId, bool isTutorial) {
  const Bookkeeping* item = std::ranges::find(kItems, itemId, &Bookkeeping::itemId);
  if (isTutorial && TutorialManager::Instance()->IsTaught(itemId)) {
    ReportTaughtUse(item->funnelStep);
  } else {
    NetworkManager::Instance()->ItemUse(itemId);
  }
  // The arrow binds tighter than the member access, so the pointer is read from the row first and
  // then applied to the globals.
  ++(Globals().*item->questCounter);
  LocalDataManager::UpdateInGameItemUseHistory(Globals().NowPlayLevel,
                                               static_cast<int>(item - kItems));
}

// The effect goes back to the pool after the given seconds, so the returned reference must not be
// kept beyond that.
Effect& InputManager::ShowItemEffect(const char* effect, const char* trigger, DataPos cell,
                                     float seconds, float depth) {
  Effect& shown = ShowEffect(BoardInterfacePool(), effect, EffectPlace(cell).WithZ(depth), trigger);
  Pool::DespawnAfter(shown.node, seconds);
  return shown;
}

void InputManager::UsePunchGunItem(Ref<HexaObject> piece, bool isTutorial) {
  constexpr float kStrikes = 0.4f;
  constexpr float kEnds = 1;
  const Target target(piece);
  // A copy from before the blow. Strike may change the piece, and the score test below has to
  // judge what was aimed at.
  const HexaObjectAttribute kind = piece->hexaObjectAttribute;
  BeginItemUse();
  AudioManager::PlayEffect(SoundCommon::INGAME_ITEM_PUNCH);
  ShowItemEffect("FX_PunchGun", "PunchGunBoom", target.cell, kEnds);

  // Runs as the glove lands at 0.4. Aiming ends only here, after the blow, whereas the net gun and
  // the scissors leave it before their effect starts.
  After(this, kStrikes, [target, kind, isTutorial] {
    ReportItemUse(ItemId::kPunchGun, isTutorial);
    if (isTutorial) TutorialManager::Instance()->CLoseNextStep();
    target.Strike();
    if (kind.IsBare(BlockType::Normal))
      ScoreManager::Instance()->AddScore(kPunchPoints, target.piece, false, nullptr);
    LeaveAiming();
  });
  After(this, kEnds, [this, target] {
    EndItemUse();
    // Bare sand starts no drop, so nothing else would end the turn.
    if (target.isPlaceholder) GameManager::Instance()->initGames();
  });
}

void InputManager::UseNetGunItem(Ref<HexaObject> piece, bool isTutorial) {
  constexpr float kStrikes = 0.8f;
  constexpr float kEnds = 2;
  const Target target(piece);
  BeginItemUse();
  AudioManager::PlayEffect(SoundCommon::INGAME_ITEM_NETGUN);
  if (isTutorial) TutorialManager::Instance()->CLoseNextStep();
  LeaveAiming();
  ShowItemEffect("FX_NetGun", "NetGunAction", target.cell, kEnds, kBehindPoints);
  // Marks the target for the 0.8 seconds until the net has settled and the pieces are destroyed.
  target.Mark();
  DestroyManager::Instance()->BlockBlocker->SetActive(true);

  After(this, kStrikes, [target, isTutorial] {
    ReportItemUse(ItemId::kNetGun, isTutorial);
    // Only bare sand is changed by this call; NetGunDestroy is given the piece in either case.
    target.WearBareSand();
    DestroyManager::Instance()->NetGunDestroy(target.piece, false);
  });
  After(this, kEnds, &InputManager::EndItemUse);
}

void InputManager::UseSissorItem(Ref<HexaObject> piece, bool isTutorial) {
  constexpr float kCuts = 1.917f;
  constexpr float kEnds = 2.333f;
  const Target target(piece);
  // Scissors work on sand only. The test stands before BeginItemUse, so a refused cell leaves no
  // state to undo, and the use is neither shown nor reported.
  if (!IsSand(target.tile->tileObjectAttribute.tileType)) return;
  BeginItemUse();
  LeaveAiming();
  ShowItemEffect("FX_Scissors", "ScissorsAction", target.cell, kEnds, kBehindPoints);

  After(this, kCuts, [target, isTutorial] {
    if (isTutorial) TutorialManager::Instance()->CloseTutorial();
    ReportItemUse(ItemId::kScissors, isTutorial);
    target.tile->SetSandTile();
  });
  After(this, kEnds, [this] {
    EndItemUse();
    // The cut changes a tile and destroys no piece, so the turn is ended here, as it is for a
    // punch on bare sand.
    GameManager::Instance()->initGames();
  });
}
