// The overview of all stages, which slides in over the map: a row for each, with the gold and
// crystal trophies won there. A tap on a row takes the map to that stage.
#pragma once

#include "core/singleton.h"

class DynamicScrollRect;
class Sprite;
class Text;

class MiniMap final : public Singleton<MiniMap> {
 public:
  void Initialize();
  // For the trophy contest it opens on the first stage that has crystal trophies left to win.
  void ShowMap(bool crystalContest);
  void HideMap();
  // Both bring that stage to the top of the list.
  void JumpToStage(int stage);
  void ScrollToStage(int stage);
  void OnSlotMoveToClick(int targetStage, bool isOnHome);

 private:
  void OnCreate() override;
  void ChooseFirstRow();
  void Dismiss(const char* action);
  void Report(const char* action, int targetStage) const;
  float OffsetOf(int stage) const;
  int HomeStage() const;

  Ref<Node> Switch, shade, map, goHomeButton;
  Ref<DynamicScrollRect> dynamicScrollRect;
  int totalStage = 0;
  bool isPlayingAnim = false;
  bool firstScrolled = false;
  bool bOpenByContest = false;
};

class MiniMapSlot final : public Component {
 public:
  void Initialize(int newStage, int gold, int crystal, int playerLastStage);

 private:
  void OnCreate() override;
  void OnMoveToClick() { MiniMap::Instance()->OnSlotMoveToClick(stage, false); }

  int stage = 0;
  Ref<Sprite> card, emblem;
  Ref<Text> txtStage, txtGold, txtCrystal;
  Ref<Node> goLockFrame, goCompleteIcon;
};
