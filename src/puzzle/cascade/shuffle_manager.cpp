/*
 * Searches for an order of the movable pieces that offers a move but holds no ready match, first
 * in the board's index and then on screen. Collect and Decide choose the pieces, and OnShuffleAble
 * tries orders through PlacePieces, which writes each into the index and tests it. isShuffle does
 * this as a trial, puts the pieces back and keeps the order in promisedPos for the next search.
 * shufflAbleBlocks and BlocksPos run in parallel, so both must grow and shrink together. When
 * InitShuffle succeeds the index is already rearranged, and SettingColor lets the pictures follow.
 */
#include "puzzle/cascade/shuffle_manager.h"

#include <algorithm>
#include <set>
#include <utility>

#include "analytics/facebook_manager.h"
#include "analytics/standard_params.h"
#include "core/game_global_data.h"
#include "engine/draw/sprite.h"
#include "engine/draw/text.h"
#include "engine/random.h"
#include "engine/scene.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/cascade/hint_manager.h"
#include "puzzle/cascade/swap_able_manager.h"
#include "puzzle/level/timeline_manager.h"
#include "ui/audio_manager.h"
#include "ui/locale_manager.h"
#include "ui/sound_common.h"
#include "ui/theme.h"

namespace {

// A limit is needed because random orders may never give a playable board, and the search runs
// without a pause.
constexpr int kMostTries = 301;
constexpr float kBannerOffScreen = 1000;
constexpr float kBannerSlides = 0.3f;
constexpr float kBannerStays = 1;
constexpr float kPiecesVanish = 0.3f;
constexpr float kPiecesReturn = 0.5f;

void Raise(EventType event) { TimelineManager::Instance()->SetEventType(event); }

// Each place takes a random cell from itself onwards: with 4 cells, place 0 picks among 0 to 3 and
// place 1 among 1 to 3. The upper bound has to be exclusive, or cells[count] would be read.
void shuffleListV(std::vector<DataPos>& cells) {
  const int count = static_cast<int>(cells.size());
  for (int i = 0; i < count; ++i) std::swap(cells[i], cells[RandomInt(i, count)]);
}

// Whether a match stands ready.
bool CheckStreakAble() {
  return std::ranges::any_of(kCellsByColumn,
                             [](DataPos cell) { return ObjectUtils::isStreak_1(cell.x, cell.y); });
}

template <class Colors>
int CountRealColors(const Colors& colors) {
  // The set drops repeats, so two reds and a colourless piece count as one colour.
  const std::set<ColorType> distinct(colors.begin(), colors.end());
  return static_cast<int>(std::ranges::count_if(distinct, IsRealColor));
}

}  // namespace

void ShuffleManager::OnCreate() {
  ShuffleText = CurrentScene().interface.AddChild("ShuffleText");
  ShuffleText->sortingOrder = Layer::kAboveInterface;
  ShuffleText->size = {700, 116};
  Node& dulcie = ShuffleText->AddChild("Dulcie");
  dulcie.position.y = 140;
  dulcie.size = {240, 240};
  dulcie.Add<Sprite>(MascotSprite(Mascot::Surprised)).keepAspect = true;
  Node& ribbon = ShuffleText->AddChild("Ribbon");
  ribbon.size = ShuffleText->size;
  ribbon.Add<Sprite>(InHue("ui/ribbon", Hue::Pink));
  Node& words = ShuffleText->AddChild();
  words.position.y = 11;
  words.size = {520, 70};
  words.Add<Text>(Tr("Ingame_NoMoreMatches"), OutlinedStyle(48, DarkOf(Hue::Pink)));
  ShuffleText->SetActive(false);
}

bool ShuffleManager::isShuffle() {
  // Asked before the check for a move, so the hint stops and the lists are rebuilt even when the
  // board already has one.
  const bool isWorthTrying = IsWorthTrying();
  if (SwapAbleManager::Instance()->CheckRemoveAble()) return true;
  if (!isWorthTrying) return false;
  const std::vector<DataPos> cells = BlocksPos;
  const bool works = OnShuffleAble();
  // BlocksPos gets the home cells back and promisedPos the trial order. If pieces at A, B, C were
  // tried at C, A, B, the promise is C, A, B and PlacePieces returns each to its home. After a
  // failed search the promise is just the last failed order, which OnShuffleAble tests before use.
  promisedPos = std::exchange(BlocksPos, cells);
  PlacePieces();
  return works;
}

void ShuffleManager::InitShuffle() {
  Raise(EventType::Shuffle_Start);
  if (IsWorthTrying() && OnShuffleAble()) {
    StartRoutine(SettingColor());
  } else {
    Raise(EventType::Shuffle_Fail);
  }
}

bool ShuffleManager::IsWorthTrying() {
  HintManager::Instance()->StopHint();
  Collect();
  return Decide();
}

void ShuffleManager::Collect() {
  shufflAbleBlocks.clear();
  shufflAbleSpecialBlocks.clear();
  BlocksPos.clear();
  for (const Ref<HexaObject>& block : CreateManager::BlocksByColumn()) {
    const HexaObjectAttribute& piece = block->hexaObjectAttribute;
    // A bubble is the one layer that does not pin a piece; under any other layer it stays where it
    // is.
    const bool isLoose = piece.isRemoveAble && (!piece.HasLayer() || piece.obstacleLayerType ==
                                                                         ObstacleLayerType::Bubble);
    if (isLoose && piece.isShuffleAble) {
      shufflAbleBlocks.push_back(block);
      BlocksPos.push_back(piece.Cell());
    } else if ((isLoose && piece.isSpecialBlock) || piece.IsBare(ObstacleType::Shield)) {
      shufflAbleSpecialBlocks.push_back(block);
    }
  }
}

bool ShuffleManager::Decide() {
  if (IsShuffleAble() && IsSuffleAblePos()) return true;
  // Without specials or shields to add, the second round would only repeat the first.
  if (shufflAbleSpecialBlocks.empty()) return false;
  for (const Ref<HexaObject>& block : shufflAbleSpecialBlocks) {
    shufflAbleBlocks.push_back(block);
    BlocksPos.push_back(block->Cell());
  }
  return (IsShuffleAble() && IsSuffleAblePos()) || IsSuffleAbleForSpecial();
}

// Some colour has enough pieces for a match.
bool ShuffleManager::IsShuffleAble() const {
  // Counting stops at the third piece of one colour: red, blue, red, red is settled at the fourth
  // piece. Colourless pieces are skipped.
  std::array<int, static_cast<int>(ColorType::COLOR_MAX)> counts{};
  return std::ranges::any_of(shufflAbleBlocks, [&counts](const Ref<HexaObject>& block) {
    const ColorType color = block->hexaObjectAttribute.colorType;
    return IsRealColor(color) && ++counts.at(static_cast<int>(color)) >= 3;
  });
}

// There is room for one.
bool ShuffleManager::IsSuffleAblePos() const {
  return std::ranges::any_of(BlocksPos,
                             [](DataPos cell) { return ObjectUtils::isStreak(cell.x, cell.y); });
}

// Two specials, or a lone UFO, need no more than a neighbour.
bool ShuffleManager::IsSuffleAbleForSpecial() const {
  // The list also holds bare shields, which do not count: one rocket and two shields make 1, too
  // few. A UFO is alone only if no shield stands beside it in the list.
  const auto specials = std::ranges::count_if(shufflAbleSpecialBlocks, [](const auto& block) {
    return block->hexaObjectAttribute.isSpecialBlock;
  });
  const bool isLoneUfo =
      shufflAbleSpecialBlocks.size() == 1 &&
      shufflAbleSpecialBlocks.front()->hexaObjectAttribute.blockType == BlockType::UFO;
  return (specials > 1 || isLoneUfo) && std::ranges::any_of(BlocksPos, [](DataPos cell) {
           return ObjectUtils::isStreakForSpecial(cell.x, cell.y);
         });
}

bool ShuffleManager::OnShuffleAble() {
  // The promise is used only if the movable pieces still cover the same cells, in whatever order.
  // An empty promise fails this as soon as there are pieces to move.
  if (std::ranges::is_permutation(promisedPos, BlocksPos)) {
    // Used up at once, and tested again below, since the pieces on those cells may have changed
    // since the trial.
    BlocksPos = std::exchange(promisedPos, {});
    if (PlacePieces()) return true;
  }
  for (int tries = 0; tries < kMostTries; ++tries) {
    if (ShuffleRun()) return true;
  }
  return false;
}

bool ShuffleManager::ShuffleRun() {
  shuffleListV(BlocksPos);
  return PlacePieces();
}

bool ShuffleManager::PlacePieces() {
  const Ref<CreateManager> creator = CreateManager::Instance();
  for (std::size_t i = 0; i < BlocksPos.size(); ++i) {
    // The present cell is asked for at each step, because earlier trials, and earlier steps of
    // this loop, may have moved the piece.
    creator->ConvertBlockData(shufflAbleBlocks[i]->Cell(), BlocksPos[i]);
  }
  // Both halves are needed: a ready match would go off by itself, and without a move the player
  // would still be stuck.
  return !CheckStreakAble() && SwapAbleManager::Instance()->CheckRemoveAble();
}

// The index holds the new arrangement already; the pieces change places while they are unseen.
Routine ShuffleManager::SettingColor() {
  // Held apart from the member list, which a later Collect would clear while this routine waits.
  const HeldBlocks moving = Hold(shufflAbleBlocks);
  ++Globals().NUMBER_OF_SHUFFLES;
  SendAppEventBlockShuffle();
  co_await ShowBanner();

  AudioManager::PlayEffect(SoundCommon::SHUFFLE_TIME);
  for (const Ref<HexaObject>& block : StillOnBoard(moving)) {
    TweenFade(*block->node, 0, kPiecesVanish).SetEase(Ease::InOutQuad);
    TweenScale(*block->node, 0.3f, kPiecesVanish).SetEase(Ease::InBack);
  }
  co_await Wait(kPiecesVanish);

  // Filtered again, since a piece may have left the board while the others were vanishing.
  for (const Ref<HexaObject>& block : StillOnBoard(moving)) {
    block->node->position = block->RestPosition();
    TweenFade(*block->node, 1, kPiecesReturn);
    TweenScale(*block->node, 1, kPiecesReturn).SetEase(Ease::OutBack);
  }
  co_await Wait(kPiecesReturn);

  Raise(EventType::Shuffle_End);
  HintManager::Instance()->ResetHintList();
}

Routine ShuffleManager::ShowBanner() {
  ShuffleText->SetActive(true);
  ShuffleText->position = {-kBannerOffScreen, 0};
  TweenLocalMoveX(*ShuffleText, 0, kBannerSlides).SetEase(Ease::InCirc);
  // The wait starts with the slide, so the banner stands still for 0.7 of this second. With the
  // slide out, the whole takes 1.3 seconds.
  co_await Wait(kBannerStays);
  TweenLocalMoveX(*ShuffleText, kBannerOffScreen, kBannerSlides).SetEase(Ease::OutCirc);
  co_await Wait(kBannerSlides);
  ShuffleText->SetActive(false);
}

void ShuffleManager::SendAppEventBlockShuffle() const {
  int movable = 0;
  int empty = 0;
  for (DataPos cell : kCellsByRow) {
    const Ref<HexaObject> block = BlockAt(cell);
    if (block && block->hexaObjectAttribute.isSwapAble) ++movable;
    // Only cells that have a tile count as empty; gaps in the board's shape do not.
    if (!block && TileAt(cell)) ++empty;
  }
  std::vector<ColorType> colors;
  // After Decide's second round the specials are in both lists; CountRealColors drops the repeats.
  for (const BlockList* list : {&shufflAbleBlocks, &shufflAbleSpecialBlocks}) {
    for (const auto& block : *list) colors.push_back(block->hexaObjectAttribute.colorType);
  }
  FacebookManager::SendAppEvent(
      "BLOCK_SHUFFLE_M", 0,
      {InLevel({ParamType::LEVEL_NUMBER, ParamType::STAGE_NUMBER, ParamType::PLAYER_UID,
                ParamType::LEVEL_PLAY_TYPE}),
       {"NUMBER_OF_MOVABLE_TILES", movable},
       ParamType::NUMBER_OF_MOVES_USED,
       {"NUMBER_OF_EMPTY_TILES", empty},
       {"BLOCK_COLORS_NOW", CountRealColors(colors)},
       {"BLOCK_COLORS_DEFAULT", CountRealColors(Globals().randomColorList)}});
}
