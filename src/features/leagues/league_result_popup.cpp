/*
 * Announces whether the player went down, stayed or rose, and may ask for a profile name on the
 * same panel. InitPopup takes the rank from the reward popup, saves the finished league and picks
 * the verdict; SpawnDirection then puts an effect in the badge's place. Saving a name runs from
 * ChangeUserName to a success or failure callback. The fields triedName, unsentName and isLeaving
 * link those callbacks to the OK button, so that a bad name or a lost connection cannot keep the
 * player here.
 */
#include "features/leagues/league_result_popup.h"

#include "analytics/app_event_info.h"
#include "core/local_data_manager.h"
#include "engine/pool.h"
#include "engine/timer.h"
#include "features/leagues/commands/league_steps.h"
#include "features/leagues/league_reward_popup.h"
#include "features/leagues/league_tiers.h"
#include "features/leagues/rank_effects.h"
#include "lobby/settings/profile_name_popup.h"
#include "net/network_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"
#include "ui/widgets/text_field.h"

namespace {

constexpr int kFieldLimit = 20;
constexpr float kErrorSeconds = 2;
constexpr float kGreetingSeconds = 3;

struct Verdict {
  const char* title;
  const char* text;
  const char* sound;
  Hue hue;
};

// By the result, from a demotion up.
constexpr Verdict kVerdicts[] = {
    {"League_Down_Title", "Popup_Description_League_Tier_Down", SoundCommon::LEAGUE_DEMOTION,
     Hue::Grey},
    {"League_Stay_Title", "Popup_Description_League_Tier_Stay", SoundCommon::LEAGUE_STAY,
     Hue::Blue},
    {"League_Up_Title", "Popup_Description_League_Tier_Up", SoundCommon::LEAGUE_PROMOTION,
     Hue::Green},
};

UserInfo_Jons& Player() { return *NetworkManager::userInfo(); }

}  // namespace

void LeagueResultPopup::Build() {
  Panel("League_Title", Hue::Blue,
        Column(Stack(Icon({}, 270).As(badge)).Size(600, 380).As(popupTransform),
               Paragraph().Named("Verdict").As(informText), NameEntry().As(InputTutorial),
               Button("Button_OK", Hue::Green, &LeagueResultPopup::OKButton)),
        {.closeButton = false});
  // Submitting from the keyboard takes the same way as the Save button.
  inputNameField->onSubmit.Add(this, &LeagueResultPopup::ChangeUserName);
}

Widget LeagueResultPopup::NameEntry() {
  const Widget entry =
      Row(Field("Popup_Description_Profile_Placeholder", kFieldLimit)
              .Named("NameField")
              .Grow()
              .As(inputNameField),
          SmallButton("Button_Save", Hue::Blue, &LeagueResultPopup::ChangeUserName).MaxWidth(190));
  // The row with the field is bound apart from the text, so a saved name can hide the field while
  // the greeting stays.
  return Well(Column(Paragraph().FontSize(26).Lines(3).As(tutorialText), entry.As(InputFieldObject))
                  .Gap(12))
      .Named("NameEntry")
      .With(Tile(Hue::Red, Outlined({}, 26).Lines(2).As(errorText))
                .MaxWidth(560)
                .At(Anchor::kTop, {0, -40})
                .Named("NameError")
                .As(ErrorObject),
            RoundButton("glyphs/close", Hue::Grey, &LeagueResultPopup::CloseInputPod, 52)
                .Named("NotNow")
                .At(Anchor::kTopRight, {-8, -4}));
}

void LeagueResultPopup::InitPopup() {
  const int rank = LeagueRewardPopup::Instance()->userRanking;
  // Saved before the verdict is looked at, so the league is remembered even when the result is out
  // of range.
  AppEventInfo::leagueFinished().SaveToDevice(curreuntTier, rank, Player().league_honor_point);
  badge->name = TierBadge(curreuntTier);
  badge->node->SetActive(true);
  informText->text.clear();
  if (upOrDown >= SeasonResult::kDown && upOrDown <= SeasonResult::kUp) {
    // The results run upward from kDown, so subtracting it makes a demotion row 0, staying row 1
    // and a promotion row 2.
    const Verdict& verdict = kVerdicts[upOrDown - SeasonResult::kDown];
    const std::string tierKey = TierNameKey(nextTier);
    AudioManager::PlayEffect(verdict.sound);
    SetPanelHue(verdict.hue);
    titleText->text = Tr(verdict.title);
    // A next tier without a name key fills the gap with nothing instead of translating an empty
    // key.
    informText->text = Tr(verdict.text, tierKey.empty() ? "" : Tr(tierKey));
    ReportLeagueResult(*this, rank);
  }

  // The name is asked for only when there is neither a Facebook id nor a name, and none has been
  // saved from here before.
  InputTutorial->SetActive(Player().fb_uid.empty() && Player().user_name.empty() &&
                           LocalDataManager::GetInputTuto() == 0);
  InputFieldObject->SetActive(true);
  ErrorObject->SetActive(false);
  tutorialText->text = Tr("Tutorial_Description_League_Profile_1");
}

void LeagueResultPopup::SpawnDirection() {
  spawn = SpawnRankEffect(*popupTransform, upOrDown, curreuntTier, nextTier);
  // Effect and badge share the same spot. If no effect was spawned, the badge stays visible.
  badge->node->SetActive(!spawn);
}

// A name that was typed is saved on the way. One that cannot be is complained of once, and one that
// did not reach the server is sent once more.
void LeagueResultPopup::OKButton() {
  if (isTween) return;
  const bool isOnline = LeagueSteps::IsOnlineOrTell();
  if (isOnline && HasNewName()) {
    ChangeUserName();
    // Set after the call because ChangeUserName clears it. The callbacks read it to tell a save on
    // the way out from a tap on Save.
    isLeaving = true;
    return;
  }
  // The invitation to rejoin is queued only when online; offline the popup just closes.
  if (isOnline) POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_LEAGUEREJOIN);
  Close();
}

bool LeagueResultPopup::HasNewName() const {
  return inputNameField->node->IsActive() && !inputNameField->GetText().empty() &&
         inputNameField->GetText() != triedName;
}

// The exchange empties the handle as the effect goes back to the pool, so a later close cannot
// return it twice.
void LeagueResultPopup::OnClosed() { Pool::Despawn(std::exchange(spawn, {})); }

void LeagueResultPopup::ChangeUserName() {
  const std::string& name = triedName = inputNameField->GetText();
  isLeaving = false;
  // Checked on the device first, so a name with a known fault costs no request.
  if (const char* complaint = ProfileNamePopup::ComplaintAbout(name)) return ShowError(complaint);
  NetworkManager::Instance()->ChangeUserProfileName(name,
                                                    {this, &LeagueResultPopup::SuccessChangeName},
                                                    {this, &LeagueResultPopup::FailChangeName});
}

void LeagueResultPopup::SuccessChangeName(const UserChangeName& verdict) {
  // The request got through but the name was turned down. It stays in triedName, so the next OK
  // leaves unless the text is changed.
  if (const char* complaint = ProfileNamePopup::ComplaintAbout(verdict))
    return ShowError(complaint);
  LocalDataManager::SetInputTuto();
  Player().user_name = verdict.input_word;
  InputFieldObject->SetActive(false);
  ErrorObject->SetActive(false);
  tutorialText->text = Tr("Tutorial_Description_League_Profile_2", verdict.input_word);
  After(this, kGreetingSeconds, [this] { InputTutorial->SetActive(false); });
  // By now the text equals triedName, so OKButton finds no new name and goes on to close.
  if (isLeaving) OKButton();
}

void LeagueResultPopup::FailChangeName() {
  // True when the same name failed the time before as well; the exchange also remembers this one
  // for the next failure.
  const bool isSecondFailure = std::exchange(unsentName, triedName) == triedName;
  // On the way out, a second failure gives up on the name. As triedName is still set, OKButton
  // sees nothing new and leaves.
  if (isSecondFailure && isLeaving) return OKButton();
  // Forgetting the name makes it count as new again, so the next OK sends it once more.
  triedName.clear();
  ShowError("Slide_Description_Profile_Warn_5");
}

void LeagueResultPopup::ShowError(std::string_view key) {
  errorText->text = Tr(key);
  ErrorObject->SetActive(true);
  // Without this, an error at 0 seconds would hide another shown at 1.5 seconds after only half a
  // second.
  errorTimer.Cancel();
  errorTimer = After(this, kErrorSeconds, [this] { ErrorObject->SetActive(false); });
}

// A visible error is dismissed first, and only the next tap puts the whole name entry away.
void LeagueResultPopup::CloseInputPod() {
  (ErrorObject->IsActiveSelf() ? ErrorObject : InputTutorial)->SetActive(false);
}
