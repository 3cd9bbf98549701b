// The rewards of the catalogue's notices, once for each player.
#include <algorithm>

#include "standins/server/commands/events/events.h"

namespace {

void ClaimNotice(Call& call) {
  const int nid = call.Param<int>("nid");
  const auto& notices = call.world.Catalogue().notice;
  const auto notice = std::ranges::find(notices, nid, &NoticeInfo_Json::nid);
  auto claimed = call.Load<std::vector<int>>("claimed notices");
  if (notice == notices.end() || std::ranges::count(claimed, nid) > 0) throw Refusal("no reward");
  GrantItems(call, notice->Rewards());
  claimed.push_back(nid);
  call.Save("claimed notices", claimed);
}

}  // namespace

void AddNoticeCommands(CommandTable& table) { table.handlers["set_notice_reward"] = ClaimNotice; }
