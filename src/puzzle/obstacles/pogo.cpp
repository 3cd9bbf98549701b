/*
 * Shows the two ends of a pogo path, and lays markers along the path between them. The stick
 * switches between an idle picture, a start effect and three hops, and the flag between its idle
 * picture and a success effect; both fall back to idle on a timer. GameManager's routine works
 * apart from them: it lays the markers one by one in tile order and takes them all up together.
 */
#include "puzzle/obstacles/pogo.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/draw/sprite.h"
#include "engine/timer.h"
#include "puzzle/board/board_pools.h"
#include "puzzle/board/board_templates.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/cascade/board_effects.h"
#include "puzzle/level/game_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr float kStartSeconds = 1;
constexpr float kSuccessSeconds = 2.07f;
constexpr float kBetweenMarkers = 0.05f;
constexpr float kPathShows = 1;

// By the side from which the path enters a cell, from 1.
constexpr std::array<float, 6> kMarkerTurns{0, -60, -120, 180, 120, 60};

Node& LayMarker(const TileObject& tile) {
  const Vec3 place = ObjectUtils::GetPosFX_Tile(tile.Cell().x, tile.Cell().y);
  Node& marker = *ShowEffect(BlockPool(), "FX_BallPoolRoad", place).node;
  // Sides count from 1, so side 3 reads entry 2 and turns the marker by -120. A tile with no side,
  // or one beyond 6, gets an unturned marker.
  const int side = tile.pogoBeforIDX - 1;
  marker.rotation = side >= 0 && side < std::ssize(kMarkerTurns) ? kMarkerTurns[side] : 0;
  return marker;
}

}  // namespace

void PogoStart_Block::OnCreate() {
  IdleObject = AddBoardSprite(*node, "Idle", "obstacles/pogo_stick").node;
  StartObject = Instantiate("PogoStart", *node);
  for (std::size_t hop = 0; hop < MoveObjects.size(); ++hop) {
    MoveObjects[hop] = Instantiate(fmt::format("PogoMove{}", hop + 1), *node);
  }
  InitPogo();
}

void PogoStart_Block::StartPogo() {
  IdleObject->SetActive(false);
  StartObject->SetActive(true);
  ShowHop(0);
  AudioManager::PlayEffect(SoundCommon::POGO_START);
  // The start effect gives way to the idle picture after one second.
  After(this, kStartSeconds, &PogoStart_Block::InitPogo);
}

void PogoStart_Block::MovePogo(int idx) {
  IdleObject->SetActive(false);
  StartObject->SetActive(false);
  // An index outside 1 to 3 hides the idle and start pictures but leaves the hops as they were.
  if (idx >= 1 && idx <= std::ssize(MoveObjects)) ShowHop(idx);
}

void PogoStart_Block::InitPogo() {
  IdleObject->SetActive(true);
  StartObject->SetActive(false);
  ShowHop(0);
}

void PogoStart_Block::ShowHop(int idx) {
  // Hop 2 shows entry 1 and hides the others. Zero matches no entry, which is how the callers hide
  // them all.
  for (int hop = 0; hop < std::ssize(MoveObjects); ++hop)
    MoveObjects[hop]->SetActive(hop + 1 == idx);
}

void PogoEnd_Block::OnCreate() {
  IdleObject = AddBoardSprite(*node, "Idle", "obstacles/pogo_goal").node;
  SuccessEffect = Instantiate("PogoSuccess", *node);
  ShowSuccess(false);
}

void PogoEnd_Block::SuccessEffectShow() {
  ShowSuccess(true);
  After(this, kSuccessSeconds, [this] { ShowSuccess(false); });
}

void PogoEnd_Block::ShowSuccess(bool isShown) {
  IdleObject->SetActive(!isShown);
  SuccessEffect->SetActive(isShown);
}

void GameManager::ShowPogoLoad() { StartRoutine(ShowLoadEffect()); }

Routine GameManager::ShowLoadEffect() {
  // Sorting a copy keeps PogoTileList in its own order, and the routine's waits cannot be upset by
  // a change to that list.
  std::vector<Ref<TileObject>> path = PogoTileList;
  std::ranges::sort(
      path, {}, [](const Ref<TileObject>& tile) { return tile->tileObjectAttribute.tileIndex; });
  std::vector<Ref<Node>> markers;
  for (const Ref<TileObject>& tile : path) {
    markers.emplace_back(LayMarker(*tile));
    co_await Wait(kBetweenMarkers);
  }
  // The end tile is not part of the list and may be absent. With ten tiles the last path marker is
  // followed by 0.05 seconds, then this one, and the first has been up for about 1.5 seconds when
  // all go.
  if (PogoEndTile) markers.emplace_back(LayMarker(*PogoEndTile));
  co_await Wait(kPathShows);
  for (const Ref<Node>& marker : markers) Pool::Despawn(marker);
}
