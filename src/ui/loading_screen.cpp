/*
 * Chooses a loading picture for the situation, puts it on the easel and fills two speech bubbles
 * with tips. OnCreate builds the layout once and binds the references that the other methods write
 * to. The public Show methods then choose a picture, and all of them end in Show, which swaps the
 * easel's content and starts the fades. The hard level type in Globals() affects both the choice
 * and the wallpaper.
 */
#include "ui/loading_screen.h"

#include <fmt/format.h>

#include <algorithm>

#include "core/game_global_data.h"
#include "core/player_state.h"
#include "engine/random.h"
#include "engine/scene.h"
#include "engine/strings.h"
#include "engine/tween.h"
#include "platform/device.h"
#include "ui/loading_pictures.h"
#include "ui/theme.h"

namespace {

constexpr int kLoadingTip = 1;
// One fewer than the pictures in TipPictures(), so the treasure choice leaves out the last one.
constexpr int kTreasurePictures = 6;
constexpr int kTipsEach = 5;
constexpr float kPictureAloneSeconds = 0.5f;
constexpr float kFadeSeconds = 0.25f;

Widget Speech(Ref<Text>& words, Vec2 tailSide) {
  return Bubble(Paragraph().FontSize(27).Lines(3).As(words), tailSide).Size(470, 144);
}

void FadeIn(Node& part, float delay = 0) {
  // Hidden at once, not when the tween starts, or the part would be visible during the delay.
  part.alpha = 0;
  TweenFade(part, 1, kFadeSeconds).SetDelay(delay).InRealTime();
}

}  // namespace

LoadingScreen& LoadingScreen::AddTo(Node& parent) {
  return parent.AddChild("LoadingScreen").Add<LoadingScreen>();
}

void LoadingScreen::OnCreate() {
  node->fillsParent = true;
  // The coin and life counters stand over the dialogs, but not over this.
  node->sortingOrder = Layer::kAbovePopups + 1;
  Node& wall = node->AddChild("Background");
  wall.size = kLongScreen;
  background = wall.Add<Sprite>();
  Column(
      Stack().Size(660, 640).Align(Anchor::kTop).As(easel),
      Column(Row(Icon("loading/nibs", 160), Speech(NibsText, Anchor::kLeft)).Gap(22),
             Row(Speech(WendelText, Anchor::kRight), Icon("loading/wendel", 160)).Gap(22),
             Row(Spinner(60), Outlined("Loading_Label", 44)).Named("loadingText").Pad(0, 20, 0, 0))
          .Gap(14)
          .As(chatter))
      .Gap(14)
      .At(Anchor::kCenter, {0, -10})
      .AddTo(*node);
  // Needs the text references that the layout above has just bound.
  ShowTips(1);
}

void LoadingScreen::ShowPictureFor(bool isTreasure, bool isChampLeague) {
  const HardLevelLoaderType hard = Globals().hardLevelLoaderType;
  // A hard level goes before treasure, but the champion league goes before both.
  if (hard != HardLevelLoaderType::NONE && !isChampLeague) {
    Show(HardLevelPictures()[static_cast<std::size_t>(hard)]);
    // Has to follow Show, which still reads the type. The picture was chosen by the old value, and
    // the next call finds FAILED unless something sets the type in between.
    Globals().SetHardLevelLoaderType(HardLevelLoaderType::FAILED);
  } else if (isTreasure) {
    Show(TipPictures()[RandomInt(0, kTreasurePictures)]);
  } else if (isChampLeague) {
    Show(ChampionPicture(Service<Device>().IsInternetReachable()));
    // Comes after Show, which sets a wallpaper of its own.
    SetHue(*background, Hue::Orange);
  } else {
    ShowLevelPicture();
  }
}

// The lobby changes under it at once, and the wait is just long enough to read the tips.
void LoadingScreen::ShowMapSwitch() {
  Show(TreasureMapPicture(), false);
  ShowRandomTips();
}

void LoadingScreen::ShowPreview(int index) {
  // The picture stops at the last one while the tips go round: index 8 shows the seventh picture
  // with tip 1 + 8 % 5 = 4. A negative index gives the first of both.
  Show(TipPictures()[std::clamp<std::ptrdiff_t>(index, 0, std::ssize(TipPictures()) - 1)]);
  ShowTips(1 + std::max(index, 0) % kTipsEach);
}

void LoadingScreen::ShowLevelPicture() {
  const int count = static_cast<int>(TipPictures().size());
  const std::vector<int> albeList = TipsFor(Globals().NowPlayLevel);
  // The last picture, and any id beyond it, stands for "any".
  const int tip = albeList.empty() ? count : RandomPick(albeList);
  // With seven pictures, id 3 becomes index 2, while 7 or more draws from all of them. TipsFor
  // drops ids below 1, so the subtraction can't go below zero.
  Show(TipPictures()[tip < count ? tip - 1 : RandomInt(0, count)]);
  ShowRandomTips();
}

void LoadingScreen::Show(const LoadingPicture& picture, bool fadesIn) {
  const bool isHard = Globals().hardLevelLoaderType != HardLevelLoaderType::NONE;
  background->name = InHue("loading/wallpaper", isHard ? Hue::Purple : Hue::Blue);
  easel->DestroyChildren();
  Node& caption = *Framed(picture).AddTo(*easel).Find("Caption");
  // Without fades the picture, the caption and the tips are all there from the start.
  if (!fadesIn) return;
  FadeIn(*node);
  // Most waits are too short to read anything, so the words come only with a longer one.
  FadeIn(caption, kPictureAloneSeconds);
  FadeIn(*chatter, kPictureAloneSeconds);
}

void LoadingScreen::ShowRandomTips() { ShowTips(1 + RandomInt(0, kTipsEach)); }

void LoadingScreen::ShowTips(int number) {
  NibsText->text = Tr(fmt::format("Tutorial_Description_Tooltip_Character_Nibs_{}", number));
  WendelText->text = Tr(fmt::format("Tutorial_Description_Tooltip_Character_Wendel_{}", number));
}

std::vector<int> LoadingScreen::TipsFor(int level) {
  std::vector<int> named;
  std::vector<int> inRange;
  // Tips that list the level outrank those that only cover it with a range, which count when no
  // list names it. For level 12, the list "12, 12, 30" adds its id twice and so gives it two
  // chances in the draw.
  for (const ToolTipInfo_Json& tip : PlayerState::toolTipList()) {
    if (tip.type != kLoadingTip) continue;
    const auto levels = ChecktartGetLevel(tip.target_level);
    if (tip.tid < 1 || !levels)
      LogWarning("[LOADING] Unsound tip {} for \"{}\"", tip.tid, tip.target_level);
    // A bad id drops the tip, but an unreadable list does not: its range can still match.
    if (tip.tid < 1) continue;
    if (levels) named.insert(named.end(), std::ranges::count(*levels, level), tip.tid);
    // Both ends belong to the range, and a more_level of 0 switches it off.
    if (tip.more_level != 0 && tip.more_level <= level && level <= tip.less_level)
      inRange.push_back(tip.tid);
  }
  return named.empty() ? inRange : named;
}

std::optional<std::vector<int>> LoadingScreen::ChecktartGetLevel(std::string_view tmpS) {
  std::vector<int> levels;
  // An empty list is valid and differs from nothing, which TipsFor logs as unsound.
  if (tmpS.empty()) return levels;
  for (const auto& piece : Split(tmpS, GameConstant::SEPARATOR_COMMA)) {
    const std::optional<int> level = ParseInt(Trim(piece));
    if (!level) return std::nullopt;
    levels.push_back(*level);
  }
  return levels;
}
