// What the capsule dialog looks like.
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "features/events/gacha/capsule_machine.h"
#include "features/events/gacha/coin_draw_button.h"
#include "features/events/gacha/gacha_ball_item.h"
#include "features/events/gacha/gacha_popup.h"
#include "features/events/gacha/gacha_state.h"
#include "net/network_manager.h"
#include "ui/image_manager.h"
#include "ui/popup_tween.h"
#include "ui/widgets/pulse.h"

namespace {

// Both numbers must be 1 or 2, since showcases has two entries and is indexed by the number less
// one.
constexpr int kFree = GachaRewardItem::kFreeMachine;
constexpr int kCoin = GachaRewardItem::kCoinMachine;
constexpr int kShowcaseColumns = 3;
constexpr float kButtonWidth = 256;
constexpr float kButtonRowHeight = 112;

// The minimum size is cleared so that it cannot hold the button wider than the width set here,
// which has to fit a card 294 wide.
Widget Narrow(Widget button) { return button.MinSize(0, 0).Width(kButtonWidth); }

Widget InfoRow(Hue hue, Wording words) {
  return Card(Row(CapsuleMachine::Make(hue, 0.5f), Paragraph(std::move(words)).Left().Grow()));
}

}  // namespace

// All three pages are built at once into the same column, and ShowPage picks the one to be seen.
// The close button gets its own handler because on the result page it leads back to the machines.
void GachaPopup::Build() {
  Panel("Lobby_Button_Gacha", Hue::Purple,
        Column(MachinePage().As(machinePage), InfoPage().As(infoPage), ResultPage().As(resultPage)),
        {.onClose = &GachaPopup::OnClickClosetButton});
  // Kept so that SetBusy can hide it during a draw.
  closeButton = popupTween->CloseButton;
}

Widget GachaPopup::MachinePage() {
  const Widget hand = Icon("icons/hand", 110).Named("Hand").Having<Pulse>().As(tutorialHand);
  // The button and the countdown share one place, and RemainSaleTimeCal shows one or the other.
  // The hand lies over them for the tutorial.
  const Widget freeDraw =
      Stack(Narrow(Button("Common_Free", Hue::Green, &GachaPopup::OnClickFreeButton))
                .Named("FreeDraw")
                .As(freeButton),
            Counter("icons/clock", 240).As(countdown).As(countdownText),
            hand.At(Anchor::kBottomRight, {-34, 4}));
  return Column(Row(MachineCard(kFree, freeDraw),
                    MachineCard(kCoin, CoinDrawButton::Make(&GachaPopup::OnClickCoinButton)))
                    .Gap(12),
                Link("Gacha_How_It_Works", &GachaPopup::OnClickInfoButton))
      .Named("Machines")
      .Gap(8);
}

Widget GachaPopup::MachineCard(int machineType, Widget button) {
  const bool isFree = machineType == kFree;
  const Hue hue = isFree ? Hue::Blue : Hue::Yellow;
  auto& icons = showcases[machineType - 1];
  // The vector gets its full size before the loop, so that every icon has a slot for As to fill: 3
  // for the free machine, 6 in two rows for the coin machine. The pictures come later, from
  // FillShowcases.
  icons.resize(isFree ? kShowcaseColumns : 2 * kShowcaseColumns);
  const Widget showcase = Grid(kShowcaseColumns).Gap(6);
  for (Ref<Sprite>& icon : icons) showcase.With(Icon({}, 70).As(icon));
  const Widget help = RoundButton(
      "glyphs/help", Hue::Blue, [this, machineType] { ShowMachineInfo(machineType); }, 56);
  return Card(hue, Column(Label(isFree ? "Gacha_One_Capsule" : "Gacha_Three_Capsules"),
                          CapsuleMachine::Make(hue, 0.92f), Well(showcase).Pad(10).Height(172),
                          Stack(button).Height(kButtonRowHeight))
                       .Gap(14))
      .With(help.Named("Prizes").At(Anchor::kTopRight, {-40, -92}))
      .Named(isFree ? "FreeMachine" : "CoinMachine")
      .Width(294);
}

Widget GachaPopup::InfoPage() {
  return Column(Row(Portrait(Mascot::Wave, 200),
                    Bubble(Paragraph("Gacha_Info_Welcome").Width(310), Anchor::kLeft)),
                InfoRow(Hue::Blue, "Gacha_Explain_Free"),
                InfoRow(Hue::Yellow, "Gacha_Explain_Coin"),
                Button("Button_OK", Hue::Green, &GachaPopup::CloseInfo))
      .Named("Info")
      .Gap(16);
}

// Both machines and all the capsules share the stage for good. InitRewardPage chooses the machine
// for each draw, then places and shows as many capsules as were drawn.
Widget GachaPopup::ResultPage() {
  const Widget stage = Image("gacha/stage");
  stage.With(CapsuleMachine::Make(Hue::Blue, 1.45f).As(blueMachine),
             CapsuleMachine::Make(Hue::Yellow, 1.45f).As(goldMachine));
  for (int i = 0; i < kMostCapsules; ++i) {
    // The index is captured by value, so each capsule keeps reporting its own after the loop has
    // moved on.
    stage.With(GachaBallItem::Make([this, i] { ClickCapculeBall(i); })
                   .Named(fmt::format("Capsule{}", i + 1))
                   .At(Anchor::kCenter)
                   .As(capsules[i]));
  }
  const Widget buttons =
      Column(Paragraph().FontSize(26).Lines(2).As(explanation),
             Row(Narrow(Button("Button_Play", Hue::Green, &GachaPopup::PlayGame)).As(playButton),
                 CoinDrawButton::Make(&GachaPopup::GachaMoreBuntton).As(drawAgainButton),
                 Button("Button_OK", Hue::Green, &GachaPopup::CloseRewardObject).As(premiumButton)))
          .Gap(34);  // A sale's tag sticks out above the button.
  // Four things share this space and take turns: the suspense while the machine runs, the hint
  // while capsules wait, then either the buttons or the last word of the tutorial.
  const Widget footer = Stack(Heading("Gacha_Suspense").As(suspense),
                              Heading("Gacha_Tap_To_Open").Having<Pulse>().As(touchHint),
                              buttons.As(resultButtons), LastTutorial().As(lastTutorial));
  return Column(stage, footer.Stretch().Height(206)).Named("Result").Gap(10);
}

Widget GachaPopup::LastTutorial() {
  const Widget words =
      Column(Paragraph("Gacha_Tutorial_Done").FontSize(27).Lines(3),
             SmallButton("Button_OK", Hue::Green, &GachaPopup::ClickTutorialButtonForLastTutorial));
  return Row(Portrait(Mascot::Cheer, 190), words.Gap(10).Grow()).Named("LastTutorial");
}

// The page must be one of these three, or none would stay visible.
void GachaPopup::ShowPage(const Ref<Node>& page) {
  for (const Ref<Node>& each : {machinePage, infoPage, resultPage}) each->SetActive(each == page);
}

void GachaPopup::FillShowcases() {
  for (const int machineType : {kFree, kCoin}) {
    const auto prizes = GachaState::ShowcaseOf(machineType);
    const auto& icons = showcases[machineType - 1];
    // Stops at the shorter of the two: 5 showcase prizes fill the free machine's 3 icons, and 2
    // prizes fill only the first 2.
    for (std::size_t i = 0; i < std::min(prizes.size(), icons.size()); ++i) {
      icons[i]->name = ImageManager::GetIconImage(prizes[i].reward_1);
    }
  }
}

// Runs on opening and on every frame while the dialog is open, so the button takes the countdown's
// place as soon as the time left falls below 1.
void GachaPopup::RemainSaleTimeCal() {
  const bool isReady = GachaState::IsFreeDrawReady();
  freeButton->SetActive(isReady);
  tutorialHand->SetActive(isReady && isTutorial);
  countdown->SetActive(!isReady);
  countdownText->text =
      GameUtils::SecToHoursOrDays(NetworkManager::Instance()->freeGachaRemaintime);
}

// A sale's draw offers only OK. After any other draw the player may draw again, and may also play
// unless the dialog was shown in the first session.
void GachaPopup::SetButton() {
  playButton->SetActive(!isFreePremiumGacha && !Globals().isFirstSessionShowGachaPopup);
  drawAgainButton->SetActive(!isFreePremiumGacha);
  premiumButton->SetActive(isFreePremiumGacha);

  const int drawsToGo = GachaState::DrawsUntilFreeCoinDraw();
  // Has to be tested before the count. When a free draw is due, DrawsUntilFreeCoinDraw gives a
  // whole round: with one free draw for every 5 paid and 5 paid, it says 5, not 0.
  if (CoinDrawButton::Price() == 0) {
    explanation->text = Tr("Popup_Description_Gacha_5Free_Now_Availiable");
  } else if (showsCoinDraw && drawsToGo > 0) {
    explanation->text = Tr("Popup_Description_Gacha_5Free_Explain", drawsToGo);
  } else {
    explanation->text = Tr("Gacha_Draw_More");
  }
}
