/*
 * Sets up the scene for one play and offers the filter through which other code picks pieces.
 * OnCreate clears the item history, reads the options and starts listening to the timeline before
 * it builds the nodes: board holders, cannon, booster pivot, and the shade and banner of a win.
 * The nodes are kept in members that the finale uses later, so they have to exist before a level
 * can be won. PiecesWhere works on the pieces as they stand at the call and keeps no state.
 */
#include "puzzle/level/game_manager.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "engine/animator.h"
#include "engine/log.h"
#include "engine/scene.h"
#include "engine/strings.h"
#include "features/events/one_clear/fx_one_try_booster.h"
#include "net/network_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/dialogs/level_clear_text.h"
#include "puzzle/level/finale_cannon.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/timeline_manager.h"
#include "ui/popup_layer.h"

namespace {

// Cells lie behind the pieces, and behind those that fall in from above.
constexpr float kCellDepth = 90;
constexpr Vec3 kCannonPlace{-3.3f, -5.45f, -1500};
// In front of the board, and behind what dims it for a lesson, whose end a booster waits for.
constexpr Vec3 kBoosterPlace{3.6f, -5.4f, -990};

}  // namespace

void GameManager::OnCreate() {
  Globals().ClearItemUseHistory();
  GamePlay::InitQuestCount();
  ReadHintOptions();
  ParseBunnyMoveAblity();
  TimelineManager::Instance()->Listen({this, &GameManager::OnGameEvent});

  BuildBoardHolders();
  Scene& scene = CurrentScene();
  animatorCannon = BuildFinaleCannon(scene.world.AddChild("Cannon"));
  animatorCannon->node->position = kCannonPlace;
  // Found by the name that BuildFinaleCannon gives it. It sits under the barrel, so a shot's
  // starting point follows the barrel's tilt.
  cannonPivot = animatorCannon->node->Find("Muzzle");
  fxPivot = scene.world.AddChild("BoosterPivot");
  fxPivot->position = kBoosterPlace;
  FxOneTryBooster::Define();

  popUpBlocker = PopupLayer::Instance()->blocker;
  clearBlocker = PopupLayer::AddShade(scene.interface);
  clearBlocker->sortingOrder = Layer::kAboveInterface;
  clearBlocker->SetActive(false);
  // A sibling of the shade, not its child, and sorted one step above it, so fading or hiding the
  // shade does not take the banner along.
  levelClearObject = clearBlocker->Parent()->AddChild("LevelClearText").Add<LevelClearText>();
  levelClearObject->node->sortingOrder = Layer::kAboveInterface + 1;
  levelClearObject->SetActive(false);
}

// Boards stand in a row along x: the first at 0, the further ones at 10, 20 and so on up to 80.
// Holders for all 8 are made, however many the level uses.
void GameManager::BuildBoardHolders() {
  Node& board = CurrentScene().world.AddChild("Board");
  const auto addHolder = [&](const char* name, int place, float depth) -> Ref<Node> {
    Node& holder = board.AddChild(name);
    holder.position = {kBoardSpacing * static_cast<float>(place), 0, depth};
    return holder;
  };
  TilesObject = addHolder("Tiles", 0, kCellDepth);
  BlocksObject = addHolder("Blocks", 0, 0);
  // Places start at 1 because the first board has place 0, so SubTiles[0] and SubBlocks[0] belong
  // to place 1.
  for (int place = 1; place <= kMaxSubLevels; ++place) {
    SubTiles.push_back(addHolder("SubTiles", place, kCellDepth));
    SubBlocks.push_back(addHolder("SubBlocks", place, 0));
  }
  EffectObject1 = addHolder("Effects", 0, 0);
  EffectObject2 = addHolder("MoreEffects", 0, 0);
  specialBlockPool = addHolder("SpecialEffects", 0, 0);
}

// Does nothing while map tool data is loaded or when there is no game data; the hint levels then
// keep their defaults from the header.
void GameManager::ReadHintOptions() {
  if (!Globals().mapToolData.empty() || !GameDataManager::GameData()) return;
  // The pairs hold references, so assigning to a setting below writes straight to the member.
  const std::pair<std::string_view, int&> settings[] = {
      {"fast_hint_level", fastHintLevel},
      {"all_fast_hint_level", allFastHintLevel},
      {"fast_special_hint_level", specialFastHintLevel}};
  for (const GameOptionInfo_List& option : NetworkManager::gameOptionList()) {
    for (const auto& [id, setting] : settings) {
      if (option.option_id != id) continue;
      const std::optional<int> level = ParseInt(option.option_value);
      if (!level) LogWarning("[PLAY] Option {} is not a number: {}", id, option.option_value);
      // A value that cannot be read leaves the setting as it is. If an option is listed twice, the
      // later readable value wins.
      setting = level.value_or(setting);
    }
  }
}

// The test is a plain function pointer, so a lambda passed here cannot capture anything. Removing
// the rest from the list keeps the order by row, and the board itself is not touched.
GameManager::Pieces GameManager::PiecesWhere(bool (*test)(const HexaObjectAttribute&)) {
  Pieces pieces = CreateManager::BlocksByRow();
  std::erase_if(pieces,
                [test](const Ref<HexaObject>& piece) { return !test(piece->hexaObjectAttribute); });
  return pieces;
}
