/*
 * Lets a player found a team through a TeamForm that asks for the name, at a price in coins. The
 * green button needs both a complete form and enough coins; otherwise a grey one takes its place
 * and explains the refusal. After a success the surrounding popup closes and the team home opens.
 */
#include "features/teams/forms/ui_team_tab_create.h"

#include <nlohmann/json.hpp>

#include "core/game_global_data.h"
#include "engine/random.h"
#include "features/teams/forms/team_form.h"
#include "features/teams/team_alert.h"
#include "features/teams/team_navigation.h"
#include "features/teams/ui_team_alert_message_controller.h"
#include "net/network_manager.h"
#include "ui/popup.h"

namespace {

constexpr int kRandomEmblems = 26;

// The exact price is enough: with a cost of 100, 100 coins pay and 99 do not.
bool CanPay() { return NetworkManager::userInfo()->coin >= Globals().team_create_cost; }

Widget CreateButton(Hue hue, const Handler<>& onTap) {
  const Widget caption = Row(ButtonLabel("Team_Button_Create", hue)).Gap(8);
  // A cost of 0 leaves the caption without the coin and the amount.
  if (const int cost = Globals().team_create_cost; cost > 0) {
    caption.With(Icon("icons/coin", 58), ButtonLabel(Verbatim(fmt::format("x{}", cost)), hue));
  }
  return Button(caption, hue, onTap);
}

}  // namespace

Widget UITeamTabCreate::BuildPage() {
  const Widget page = TeamForm::Make(
      TeamForm::Name::Asked,
      Stack(CreateButton(Hue::Green, &UITeamTabCreate::ClickCreate).Named("Create").As(createOnBtn),
            CreateButton(Hue::Grey, &UITeamTabCreate::ClickCreateFail)
                .Named("CannotCreate")
                .As(createOffBtn)));
  page.As(form);
  form->onChanged.Add(this, &UITeamTabCreate::CheckCanCreate);
  return page;
}

// The emblem is drawn at random, so there is a choice even if the picker is never opened.
void UITeamTabCreate::Reset() { form->Fill("", "", RandomInt(0, kRandomEmblems), 0); }

void UITeamTabCreate::CheckCanCreate() {
  const bool canCreate = form->IsComplete() && CanPay();
  createOnBtn->SetActive(canCreate);
  createOffBtn->SetActive(!canCreate);
}

void UITeamTabCreate::ClickCreate() {
  if (std::exchange(bPressed, true)) return;
  const Action release(this, [this] { bPressed = false; });
  const auto created = [this] {
    // Cleared here because Reset refills the form but does not touch the flag.
    bPressed = false;
    node->GetInParents<Popup>()->Close();
    ReturnToTeamHome();
  };
  NetworkManager::Instance()->RequestCreateTeam(form->Fields(), {this, created},
                                                TeamAlert::OnRefusal(release), release);
}

void UITeamTabCreate::ClickCreateFail() {
  // Faults in the form come first; the lack of coins is mentioned only when Complaint has nothing
  // to say.
  if (const char* complaint = form->Complaint()) {
    ShowTeamToast(complaint);
  } else if (!CanPay()) {
    ShowTeamToast("Popup_Description_Team_Noteam_Create_Error_Nocoin");
  }
}
