/*
 * Builds the ranking dialog's widget tree and lets the dialog choose what is seen in it. Make lays
 * every page into one column of fixed height and binds the Ref members on the way, so the setters
 * can be used only after it has run. A tap travels from a tab to one of the two notify callbacks;
 * the answer comes back through SetMainToggleOn, SetSubToggleOn and ShowPage.
 */
#include "features/leagues/ranking/ui_ranking.h"

#include "features/leagues/ranking/ranking_tabs.h"
#include "features/social/social_widgets.h"
#include "ui/widgets/push_button.h"
#include "ui/widgets/toggle_button.h"

namespace {

// Every page is as high as the others, so that the dialog keeps still.
constexpr float kPageHeight = 692;
// The player page gives up this height and the gap below, so that together with its strip it fills
// the same 692 as the others: 64 + 10 + 618.
constexpr float kSubTabsHeight = 64;
constexpr float kSubTabsGap = 10;

Widget SubTab(std::string_view icon, const char* key) {
  const auto look = [&](Widget label, const char* ground) {
    return Row(Icon(icon, 40), label.FontSize(25).MaxWidth(112))
        .Gap(6)
        .On(ground)
        .Pad(8, 0, 8, 6)
        .Height(kSubTabsHeight);
  };
  // The same row twice, differing only in tint and ground, so that nothing in the tab shifts when
  // it is switched.
  return Toggle(look(Label(key).Tint(kSoftInk), "ui/card"), look(Label(key), "ui/card_lit@yellow"))
      .Named(key)
      .Grow();
}

}  // namespace

Widget UIRanking::Make(const Handler<>& onLogin, const Handler<>& onPermit) {
  const Widget whole = Column().Gap(12);
  UIRanking& view = whole.GetNode().Add<UIRanking>();
  const Widget pages = Column(
      view.SubTabs().As(view.toggleCrystalGoldLevel),
      ViewRankingTab::Make(kPageHeight - kSubTabsHeight - kSubTabsGap).As(view.viewPlayerTab),
      ViewTeamRankingTab::Make(kPageHeight).As(view.viewTeamTab),
      Column(FriendlyCrowd(Mascot::Wave), Paragraph("Ranking_Guest").MaxWidth(550),
             SignInButton(onLogin).As(view.FBButton))
          .As(view.goGuest),
      PermissionRequest(onPermit).As(view.goPermission),
      InPlaceOfList(Mascot::Bored, "Ranking_Empty")
          .Width(520)
          .Named("EmptyNote")
          .At(Anchor::kCenter)
          .As(view.emptyNote));
  return whole.With(view.MainTabs().As(view.goWorldFriendsTab),
                    Well(pages.Gap(kSubTabsGap).Height(kPageHeight)).Pad(0, 12));
}

Widget UIRanking::MainTabs() {
  constexpr const char* kKeys[kMainStates] = {"Ranking_Tab_World", "Ranking_Tab_Friends",
                                              "Ranking_Tab_Teams"};
  const Widget strip = Row().Gap(8);
  for (int i = 0; i < kMainStates; ++i) {
    // The index is cast straight to MainState, so kKeys has to follow the order of that enum. It
    // is captured by value because the handler outlives the loop.
    const auto chosen = [this, i] { notifyMainToggleOn(static_cast<MainState>(i)); };
    strip.With(Tab(kKeys[i], chosen).As(mainToggles[i]));
  }
  return RadioGroup(strip);
}

Widget UIRanking::SubTabs() {
  const auto tab = [this](SubState state, std::string_view icon, const char* key) {
    // A reference into the member array. As() fills it in the next statement, and the one after
    // already reads through it, so these steps can't be swapped.
    Ref<ToggleButton>& toggle = subToggles[static_cast<int>(state)];
    const Widget widget = SubTab(icon, key).As(toggle);
    // The event also comes when a toggle goes off. Moving from one tab to another would otherwise
    // report the tab that was left as well.
    toggle->onValueChanged.Add(this, [this, state](bool on) {
      if (on) notifySubToggleOn(state);
    });
    return widget;
  };
  return RadioGroup(Row(tab(SubState::LEVEL, "icons/star", "Ranking_Tab_Level"),
                        tab(SubState::GOLD, "icons/trophy_gold", "Ranking_Tab_Gold"),
                        tab(SubState::CRYSTAL, "icons/trophy_crystal", "Ranking_Tab_Crystal"))
                        .Gap(8)
                        .Pad(12, 0));
}

// Silent on purpose: a notifying switch would run the tap handler again and lead back here. A
// state outside the array makes at() throw.
void UIRanking::SetMainToggleOn(MainState state) {
  mainToggles.at(static_cast<int>(state))->SetIsOnWithoutNotify(true);
}

void UIRanking::SetSubToggleOn(SubState state) {
  subToggles.at(static_cast<int>(state))->SetIsOnWithoutNotify(true);
}

// The empty note goes off with every change of page, so SetActiveEmptyNote(true) has to be called
// after this, not before.
void UIRanking::ShowPage(Page page) {
  toggleCrystalGoldLevel->SetActive(page == Page::Players);
  viewPlayerTab->node->SetActive(page == Page::Players);
  viewTeamTab->node->SetActive(page == Page::Teams);
  goGuest->SetActive(page == Page::Guest);
  goPermission->SetActive(page == Page::Permission);
  emptyNote->SetActive(false);
}
