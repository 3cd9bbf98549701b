// Flags, consent and the profile; and the reports that need no more than a nod.
#include <fmt/format.h>

#include <algorithm>

#include "engine/strings.h"
#include "net/network_types.h"
#include "standins/server/call.h"
#include "standins/server/social_host.h"

namespace {

// Paid when the world sets no share_function_coin_reward option.
constexpr int kShareCoins = 30;
constexpr int kConsentOfNewPlayers = 1;
constexpr int kConsentOfNobody = 3;
// Nobody is asked for a birth month: the age gate does that.
constexpr int kCoppaPolicy = 0;

using TutorialFlags = std::vector<TutorialFlag>;

void SetLifeOnce(Call& call) { call.Player().life_once_received = 1; }
void SetMoveOnce(Call& call) { call.Player().move_once_received = 1; }

// Keeps one entry for each type: the old one is dropped before the new one goes to the end, so
// setting type 3 from 0 to 1 leaves a single flag of 1.
void SetTutorial(Call& call) {
  TutorialFlag flag;
  flag.type = call.Param<int>("type");
  flag.flag = call.Param<int>("flag");
  auto flags = call.Load<TutorialFlags>("tutorials");
  std::erase_if(flags, [&](const TutorialFlag& old) { return old.type == flag.type; });
  flags.push_back(flag);
  call.Save("tutorials", flags);
}

void AddTutorialFlags(Call& call, UserGameDataContainer& data) {
  data.logTutorial = call.Load<TutorialFlags>("tutorials");
}

void SetCoppa(Call& call) {
  // Kept as text, so year 2001 and month 5 become "2001,5", and GetGdpr returns it in that form.
  call.Save("birth", fmt::format("{},{}", call.Param<int>("year"), call.Param<int>("month")));
}

void SetGdpr(Call& call) { call.Save("consent", call.Param<int>("status")); }

void GetGdpr(Call& call) {
  // The question may come before there is a player. Nothing is loaded then, and the answer has
  // status 0, an empty birth and is_newmember 1.
  const bool isKnown = call.HasPlayer();
  call.answer["gdpr_status"] = isKnown ? call.Load<int>("consent") : 0;
  call.answer["gdpr_policy"] = call.world.hasPolicyPage ? kConsentOfNewPlayers : kConsentOfNobody;
  call.answer["is_newmember"] = isKnown ? 0 : 1;
  call.answer["coppa_policy"] = kCoppaPolicy;
  call.answer["coppa_birth"] = isKnown ? call.Load<std::string>("birth") : "";
}

void SetProfileName(Call& call) {
  const auto name = call.Param<std::string>("user_name");
  // Trim serves the test alone, so a name of blanks is refused while an accepted one is stored
  // with the blanks around it. A refused name leaves the stored one as it was, and the answer then
  // carries a version cut to kLongestPlayerName characters.
  const bool isFine = !Trim(name).empty() && CharacterCount(name) <= kLongestPlayerName;
  if (isFine) call.Player().user_name = name;
  call.answer.update(
      ToJson(UserChangeName{isFine ? UserChangeName::kAccepted : UserChangeName::kRefusedWord,
                            !isFine, name, FirstCharacters(name, kLongestPlayerName)}));
}

void SetProfilePicture(Call& call) {
  // A negative picture number becomes 0.
  call.Player().user_pic = std::max(0, call.Param<int>("user_pic"));
}

void ClaimShareReward(Call& call) {
  if (call.Load<bool>("shared")) throw Refusal("claimed already");
  // The flag is what limits the reward to one payment: a second claim finds it set and is refused
  // before any coins are added.
  call.Save("shared", true);
  call.Player().coin += call.world.Option("share_function_coin_reward").value_or(kShareCoins);
  call.answer["status_code"] = 0;
}

void AddShareReward(Call& call, UserGameDataContainer& data) {
  data.receiveHWShareReward = call.Load<bool>("shared");
}

// The shared flag has to come back along with the tutorials, or a rebuilt player could claim the
// coins a second time.
void RebuildFlags(Call& call, const UserGameDataToSave& copy) {
  call.Save("tutorials", copy.logTutorial);
  call.Save("shared", copy.receiveHWShareReward != 0);
}

void ResetUser(Call& call) {
  // A reference, so that the assignment below replaces the call's own player and not a copy.
  UserInfo_Jons& player = call.Player();
  player = call.world.StartAfresh(call.playerId);
}

void Acknowledge(Call&) {}

}  // namespace

void AddAccountCommands(CommandTable& table) {
  table.handlers.insert({
      {"set_life_once", SetLifeOnce},
      {"set_move_once", SetMoveOnce},
      {"set_tutorial", SetTutorial},
      {"set_coppa", SetCoppa},
      {"set_gdpr", SetGdpr},
      {"get_gdpr", GetGdpr},
      {"set_profile_name", SetProfileName},
      {"set_profile_pic", SetProfilePicture},
      {"set_claim_hwshare", ClaimShareReward},
      {"user_reset", ResetUser},
      {"appevent", Acknowledge},
      {"action_rate", Acknowledge},
      {"social_og", Acknowledge},
      {"set_log_level_goal_rate", Acknowledge},
  });
  table.onGameInit.push_back(AddTutorialFlags);
  table.onGameInit.push_back(AddShareReward);
  table.onRebuild.push_back(RebuildFlags);
}
