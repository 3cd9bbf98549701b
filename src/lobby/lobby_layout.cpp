// The bars and the two columns of buttons hang from the edges of the screen, so that they suit any
// shape of it. A column closes up round the buttons that are hidden.
#include "engine/draw/particles.h"
#include "engine/input/touchable.h"
#include "engine/scene.h"
#include "features/leagues/league_panel.h"
#include "features/services/developer/lobby_developer_panel.h"
#include "lobby/counter_glow.h"
#include "lobby/feature_button.h"
#include "lobby/lobby.h"
#include "lobby/mini_map.h"
#include "lobby/spotlight.h"
#include "ui/popup_define.h"
#include "ui/theme.h"

namespace {

// Captions are wider than their buttons, and hang below them.
constexpr float kMargin = 18;
constexpr float kButtonGap = 36;
// Offsets count upwards, so a negative one hangs a column below the top edge.
constexpr float kBelowTopBar = -140;
constexpr float kCounterIcon = 84;

Node& AddScreen(Node& parent, std::string name) {
  Node& screen = parent.AddChild(std::move(name));
  // A screen follows the size of its parent, so what hangs from its edges moves with them.
  screen.fillsParent = true;
  return screen;
}

// Motes of light that drift up over a map, and show and hide with it.
void AddLight(Node& map, std::string name, Color color) {
  Node& light = map.AddChild(std::move(name));
  // The maps are drawn at kWorld, and one step more puts the motes in front of them.
  light.sortingOrder = Layer::kWorld + 1;
  // The directions spread 20 degrees to either side of 90, which is straight up, so the motes
  // waver without ever sinking.
  light.Add<Particles>(ParticleRecipe{.sprite = "icons/sparkle",
                                      .rate = 3,
                                      .area = kLongScreen,
                                      .life = {2, 4},
                                      .direction = {70, 110},
                                      .speed = {10, 30},
                                      .size = {14, 30},
                                      .endScale = 0.4f,
                                      .spin = {-40, 40},
                                      .colors = {color},
                                      .fadeFrom = 0.3f});
}

// The glow is 2.2 times the icon, 184.8 against 84, so that it shows all round it. It comes first
// in the stack, behind the icon, and is handed out through the reference for the alpha effects of
// the top bar.
Widget Glowing(std::string_view icon, Ref<CounterGlow>& glow) {
  return Stack(
      Icon("ui/glow", 2.2f * kCounterIcon).At(Anchor::kCenter).Having<CounterGlow>().As(glow),
      Icon(icon, kCounterIcon));
}

// The label gets what is left between the icon's 68 and the room on the right: a shop pill has 216
// - 68 - 52 = 96, the medals have 140 - 68 - 14 = 58. The 68 stands both in the width and in the
// padding, and the two must change together, or a long number runs out of the pill.
Widget Pill(Widget icon, Widget label, float width, float roomOnTheRight) {
  return Stack(label.MaxWidth(width - 68 - roomOnTheRight), icon.At(Anchor::kLeft, {26, 2}))
      .On("ui/pill")
      .Size(width, 66)
      .Pad(68, 2, roomOnTheRight, 8);
}

// The plus has no handler of its own. The tap belongs to the whole pill, so the counter and the
// plus do the same.
Widget ShopPill(Widget icon, Widget label, const Handler<>& onTap) {
  const Widget plus = Stack(Icon("glyphs/plus", 30).At(Anchor::kCenter, {0, 2}))
                          .On(InHue("ui/round", Hue::Green))
                          .Size(54, 54)
                          .At(Anchor::kRight, {-24, 1});
  // The 52 on the right keeps the label clear of the plus.
  return Pill(icon, label, 216, 52).With(plus).OnTap(onTap);
}

// On the two buttons that lead from one map to the other.
struct MapSwitchGuard final : Component, TapGuard {
  // A tap is dropped while the lobby is busy, and also while the maps cannot be switched. The
  // lobby is reached through its instance, as the component holds no link to it.
  bool IgnoresTaps() const override {
    return Lobby::Instance()->IgnoresTaps() || !Lobby::CanSwitchMaps();
  }
};

// One tag fills two references: the node is for showing and hiding, the text for the time. It
// starts hidden, so a new time alone does not make it visible.
Widget TimeTag(Ref<Node>& tag, Ref<Text>& time, Hue hue) {
  return Tag({}, hue).At(Anchor::kBottom, {8, -14}).As(tag).As(time).Hidden();
}

}  // namespace

// The order matters in places. The columns and the bottom bar fill the references to their buttons
// through As, and the spotlights further down read those references.
void Lobby::BuildLayout() {
  MainMapObject = AddScreen(*node, "MainMap");
  TreasureMapObject = AddScreen(*node, "TreasureMap");
  // Both maps share one layer, which works because only one is meant to be active at a time. The
  // main map is the one that starts.
  MainMapObject->sortingOrder = TreasureMapObject->sortingOrder = Layer::kWorld;
  TreasureMapObject->SetActive(false);
  AddLight(*MainMapObject, "LightEffet", kWhite);
  AddLight(*TreasureMapObject, "TreasureLightEffet", Color::Hex(0xffe27a));

  Node& band = node->AddChild("TopBand");
  // With anchor and pivot both at the top, the band hangs from the edge at any height of screen.
  band.anchor = band.pivot = Anchor::kTop;
  // The size is looked up by the name of the sprite just added, so a new picture brings its own
  // size.
  band.size = Sprite::NaturalSize(band.Add<Sprite>("lobby/top_band").name);
  band.Add<Touchable>();
  TopBar().Inside(Anchor::kTopLeft, {30, -28}).AddTo(*node);
  SquareButton("glyphs/gear", Hue::Blue, {this, &Lobby::ShowOption}, 88)
      .Named("Settings")
      .Inside(Anchor::kTopRight, {-10, -16})
      .AddTo(*node);
  // The column starts 18 in from the left edge and 140 down. The right column mirrors it with a
  // negative margin.
  leftButtons =
      LeftButtons().Gap(kButtonGap).Inside(Anchor::kTopLeft, {kMargin, kBelowTopBar}).AddTo(*node);
  rightButtons = RightButtons()
                     .Gap(kButtonGap)
                     .Inside(Anchor::kTopRight, {-kMargin, kBelowTopBar})
                     .AddTo(*node);
  botUI = BottomBar().Inside(Anchor::kBottom, {0, kMargin}).AddTo(*node);
  // This bar takes the same place as the bottom bar, so it starts hidden and the two must not be
  // shown together.
  tBoxUIObject = TreasureBar().Inside(Anchor::kBottom, {0, kMargin}).Hidden().AddTo(*node);
  // BunnyAniMation shows the bunny and hides it again after its few seconds.
  BunnyAniObject = Portrait(Mascot::Wave, 220)
                       .Named("Bunny")
                       .Inside(Anchor::kBottom, {80, 130})
                       .Hidden()
                       .AddTo(*node);
  cheatPanel = AddScreen(*node, "CheatPanel");
  // The panel stays off until ShowOption turns it on in a developer version.
  cheatPanel->SetActive(false);
  cheatPanel->Add<LobbyDeveloperPanel>();
  Outlined({}, 20).As(devLabel).Inside(Anchor::kTop, {0, -2}).Hidden().AddTo(*node);

  // The spotlight is given the node of the gacha button, so RightButtons must have been built by
  // now. The one for the teams likewise needs BottomBar.
  gachaSpotlight =
      node->AddChild("GachaTutorial").Add<Spotlight>(gachaButton->node, "Lobby_Tutorial_Gacha");
  teamSpotlight =
      node->AddChild("TeamTutorial").Add<Spotlight>(teamButton->node, "Lobby_Tutorial_Team");
  map = AddScreen(*node, "MiniMap").Add<MiniMap>();
}

Widget Lobby::TopBar() {
  // The number of lives and the infinity sign lie on the same heart. SetTopUI shows one and hides
  // the other every frame, so the sign starts hidden.
  const Widget heart = Glowing("icons/heart", imgHeartAlpha)
                           .As(heartIcon)
                           .With(Outlined({}, 38).Named("LifeCount").As(textLifeCount),
                                 Icon("icons/infinity", 48).As(infiniteLifeObj).Hidden());
  // The text beside the heart is the time until the next life or the like, as the life manager
  // words it; the count is on the heart itself. The nodes kept as LifeUI, CoinUI and HonorUI are
  // those that SetTopUIDepth lifts above the dialogs.
  return Row(ShopPill(heart, Label().Named("LifeTime").As(textLifeTime),
                      {this, &Lobby::ShowLifeShop})
                 .Named("LifeUI")
                 .As(LifeUI),
             ShopPill(Glowing("icons/coin", imgCoinAlpha).As(coinIcon), Label().As(textCoin),
                      {this, &Lobby::ShowCoinShopPopup})
                 .Named("CoinUI")
                 .As(CoinUI)
                 .With(TimeTag(SaleTimeObj, SaleTimeText, Hue::Red)),
             Pill(Glowing("icons/medal", imgMedalAlpha).As(medalIcon), Label().As(textHonor), 140,
                  14)
                 .Named("HonorUI")
                 .As(HonorUI)
                 .With(TimeTag(medalBuffObj, medalBufftimeText, Hue::Purple)))
      .Gap(22);
}

// What there is to play for.
Widget Lobby::LeftButtons() {
  const auto button = FeatureButton::Make;
  // A button that starts hidden takes no room in the column until it is shown, as InitOneClear
  // does for uiOneTry. The treasure button carries the map guard because its handler is shared
  // with the button that leaves the treasure map.
  return Column(
      button("Quests", "lobby/quests", Hue::Purple, "Lobby_Button_Quests",
             {this, &Lobby::ShowQuest})
          .As(QuestButton),
      LeaguePanel::Make({this, &Lobby::LeagueButton}).As(leagueButton).Hidden(),
      button("Treasure", "icons/chest", Hue::Orange, {}, {this, &Lobby::CilckTreasureBoxButton})
          .Having<MapSwitchGuard>()
          .As(TreasureButtonObject),
      button("OneClear", "events/hat@purple", Hue::Pink, {},
             [] { POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_ONE_CLEAR); })
          .As(uiOneTry)
          .Hidden(),
      button("Mission", "icons/gift", Hue::Green, {}, {this, &Lobby::OnClickDulcieHappinessButton})
          .As(dailyButton)
          .Hidden(),
      button("Challenge", "events/gift_card@blue", Hue::Red, {},
             {this, &Lobby::OnAWSChallengeClick})
          .As(challengeButton)
          .Hidden());
}

// What there is to get.
Widget Lobby::RightButtons() {
  const auto button = FeatureButton::Make;
  // The hidden ones wait for their own checks: CheckGachaStatus decides on the gacha button every
  // frame, while CheckClosetStatus only marks the costumes and does not show them. The fan page
  // button starts visible and is settled by CheckFanPage.
  return Column(
      button("Sale", "offers/sale_button", Hue::Red, {}, {this, &Lobby::OnClickEventSaleButton})
          .As(uiSaleBtn)
          .With(Tag("Ingame_Sale", Hue::Orange).Scaled(0.85f).At(Anchor::kTop, {0, -2})),
      button("Piggy", "offers/piggy", Hue::Blue, {}, {this, &Lobby::OnClickPiggyBankButton})
          .As(piggyButton)
          .Hidden(),
      button("Gacha", "lobby/capsule", Hue::Purple, "Lobby_Button_Gacha",
             {this, &Lobby::ClickGachButton})
          .As(gachaButton)
          .Hidden(),
      button("Costumes", "events/hat@orange", Hue::Green, "Lobby_Button_Costumes",
             {this, &Lobby::ClickCostumeButton})
          .As(closetButton)
          .Hidden(),
      button("Notice", "icons/bell", Hue::Blue, "Lobby_Button_News",
             {this, &Lobby::OnClickNoticeButton})
          .As(noticeButton),
      button("FanPage", "icons/heart", Hue::Blue, "Lobby_Button_Like",
             {this, &Lobby::OnClickFanPageButton})
          .As(FanPageButtonObject),
      button("MoreGames", "icons/star", Hue::Orange, "Lobby_Button_MoreGames",
             {this, &Lobby::ClickCrossPromotion})
          .As(CrossButtonObj));
}

Widget Lobby::BottomBar() {
  const auto button = FeatureButton::Make;
  // The spring takes up the spare width, which leaves three buttons at the left end and the stages
  // at the right. The fixed width, the short screen less 18 on either side, gives it something to
  // fill.
  return Row(button("Inbox", "icons/mail", Hue::Blue, "Lobby_Button_Inbox",
                    {this, &Lobby::ShowMessage})
                 .As(messageButton),
             button("Ranking", "icons/crown_gold", Hue::Blue, "Lobby_Button_Ranking",
                    {this, &Lobby::ShowRanking})
                 .As(rankingButton),
             button("Teams", "icons/friends", Hue::Blue, "Lobby_Button_Teams",
                    {this, &Lobby::ClickTeamButton})
                 .As(teamButton),
             Spring(),
             button("Stages", "lobby/stages", Hue::Blue, "Lobby_Button_Stages",
                    {this, &Lobby::OnMapShowButtonClick})
                 .As(mapButton))
      .Gap(kButtonGap)
      .Width(kShortScreen.x - 2 * kMargin);
}

Widget Lobby::TreasureBar() {
  // The way out calls the same handler as the way in and has the same guard. The spring pushes the
  // clock to the far end, and the width matches BottomBar, so the ends of the two bars line up.
  return Row(FeatureButton::Make("LeaveTreasure", "glyphs/home", Hue::Blue, "Lobby_Button_Back",
                                 {this, &Lobby::CilckTreasureBoxButton})
                 .Having<MapSwitchGuard>(),
             Spring(), Counter("icons/clock", 270).As(TboxUITimeText))
      .Width(kShortScreen.x - 2 * kMargin);
}
