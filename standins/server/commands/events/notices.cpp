// The catalogue's notices. Each is sent to a player until they have claimed its rewards.
#include <algorithm>

#include "features/services/notices/notice_rewards.h"
#include "standins/server/commands/events/events.h"
#include "standins/server/medals.h"

namespace {

constexpr const char* kClaimed = "claimed notices";

void AddNotices(Call& call, UserGameDataContainer& data) {
  const auto claimed = call.Load<std::vector<int>>(kClaimed);
  std::erase_if(data.notice, [&claimed](const NoticeInfo_Json& notice) {
    return std::ranges::count(claimed, notice.nid) > 0;
  });
  // The catalogue names a drawing.
  for (NoticeInfo_Json& notice : data.notice) {
    notice.desc_img_src = call.world.PictureAddress(notice.desc_img_src);
  }
}

// The device's copy lists the notices that are still to be claimed.
void RebuildClaims(Call& call, const UserGameDataToSave& copy) {
  std::vector<int> claimed;
  for (const NoticeInfo_Json& notice : call.world.Catalogue().notice) {
    if (std::ranges::count(copy.notice, notice.nid, &NoticeInfo_Json::nid) == 0) {
      claimed.push_back(notice.nid);
    }
  }
  call.Save(kClaimed, claimed);
}

void Grant(Call& call, RewardSlot reward) {
  if (reward.id == NoticeReward::kCoins) {
    call.Player().coin += reward.count;
  } else if (reward.id == NoticeReward::kMedalBuff) {
    GrantMedalBuff(call, reward.count);
  } else if (!NoticeReward::IsUnlimitedLives(reward.id)) {
    GrantItems(call, {reward});
  }
}

void ClaimNotice(Call& call) {
  const int nid = call.Param<int>("nid");
  const auto& notices = call.world.Catalogue().notice;
  const auto notice = std::ranges::find(notices, nid, &NoticeInfo_Json::nid);
  auto claimed = call.Load<std::vector<int>>(kClaimed);
  if (notice == notices.end()) throw Refusal("no reward");
  // The game asks again only if it never heard the answer, and so has yet to add the timed rewards.
  if (std::ranges::count(claimed, nid) > 0) return;
  for (const RewardSlot reward : notice->Rewards()) Grant(call, reward);
  claimed.push_back(nid);
  call.Save(kClaimed, claimed);
}

}  // namespace

void AddNoticeCommands(CommandTable& table) {
  table.handlers["set_notice_reward"] = ClaimNotice;
  table.onGameInit.push_back(AddNotices);
  table.onRebuild.push_back(RebuildClaims);
}
