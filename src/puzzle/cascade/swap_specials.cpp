// A special that the player's swap makes counts twice: it goes off at once, and after the cascade
// it also drops onto the board as a piece.
#include <utility>

#include "core/game_global_data.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/cascade/board_effects.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/cascade/special_ani_control.h"
#include "puzzle/cascade/special_traits.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/tutorial_manager.h"

namespace {

constexpr float kDropInSeconds = 0.75f;

// A rocket that completes a line of its own kind fires across the new one.
void TurnIfAlike(HexaObject& block, BlockType made) {
  BlockType& type = block.hexaObjectAttribute.blockType;
  if (type != made) return;
  type =
      made == BlockType::HorizontalRocket ? BlockType::VerticalRocket : BlockType::HorizontalRocket;
}

}  // namespace

void DestroyManager::DeleteSpecialBlcoksForSwap(const Data_SpecialMatch& match) {
  const Ref<HexaObject> block = BlockAt(match.Cell());
  const BlockType type = match.specialMatchType;
  if (!block) {
    // With no effect to start it, nothing else would.
    StartRoutine(StartSwapDelay());
    return;
  }
  // The two slow effects are counted as running, or a quicker one could end the turn under them.
  switch (type) {
    case BlockType::Boomerang: {
      const Ref<TutorialManager> tutorial = TutorialManager::Instance();
      if (!BlockAt(tutorial->bmData)) tutorial->isBoomerang = false;
      GameManager::Instance()->AddDeletedSpecialBock();
      ThrowBoomerang(block);
      return;
    }
    case BlockType::HorizontalRocket:
      TurnIfAlike(*block, type);
      ShowSpecialMakeBlockFX(block, type, false);
      return GetHorizontalRocketBlocks(block, false);
    case BlockType::VerticalRocket:
      TurnIfAlike(*block, type);
      ShowSpecialMakeBlockFX(block, type, false);
      return GetVerticalRocketBlocks(block, false);
    case BlockType::TNT:
      ShowSpecialMakeBlockFX(block, type, false);
      return GetTriangleBlocks(block, false);
    case BlockType::UFO:
      GameManager::Instance()->AddDeletedSpecialBock();
      return EffectUFO(block, match.sourceBlocks);
    default:
      return;
  }
}

void DestroyManager::MakeSpecialBlockForDelay(const Data_SpecialMatch& blockInfo) {
  const SpecialTraits* traits = TraitsOf(blockInfo.specialMatchType);
  if (!traits) return;
  ++(Globals().*traits->questMade);
  SpecialAniControl& announcement =
      SpecialAniControl::Show(traits->effect, CreationPlace(blockInfo.Cell()));
  announcement.SetImage(blockInfo.specialMatchType, blockInfo.specialMatchColorType);
  announcement.SetDelayAni(blockInfo.Cell());
  specialAniList.emplace_back(announcement);
}

bool DestroyManager::CheckSpecialAni() {
  if (specialAniList.empty()) return false;
  // They leave the list now, since the next swap may announce another before their effects end.
  for (const Spawned<SpecialAniControl>& announcement : std::exchange(specialAniList, {})) {
    announcement->DownAnimation();
    Pool::DespawnAfter(announcement->node, kDropInSeconds);
  }
  return true;
}
