// The top lists of players and of teams. They are passed on as text, for the dialog to read.
#include "net/command.h"
#include "net/network_manager.h"

namespace {

constexpr int kLastKnownPlace = 1000;
constexpr int kFarBehind = 999;

// Anything but an integer of at most 1000 becomes 999: 1000 passes unchanged, while 1001, a string
// or null reads as 999.
int OwnPlace(const Json& place) {
  const bool isKnown = place.is_number_integer() && place <= kLastKnownPlace;
  return isKnown ? FromJson<int>(place) : kFarBehind;
}

// The network manager is told the error code first, and then the caller's onFail runs without it.
void SendRankRequest(const Command& command, NetworkManager::ReplyCallback onReply, Action onFail) {
  const Ref<NetworkManager> network = NetworkManager::Instance();
  const auto failed = [network, onFail](int code) {
    network->OnFailed(code);
    onFail();
  };
  network->Send(command, std::move(onReply), {network, failed});
}

}  // namespace

void NetworkManager::GetWorldRanking(std::string_view rankKey, WorldRankCallback OnSuccessed,
                                     Action OnFailed) {
  // The two members may sit in different elements of the reply, so each element is searched for
  // both. Without rank_my the place stays -1, which ParsingWorldData treats as no correction.
  const auto read = [OnSuccessed, OnFailed](const Reply& reply) {
    std::string top;
    int place = -1;
    for (const Json& element : reply.Document()) {
      if (const Json* list = FindMember(element, "rank_top_100")) top = DumpJson(*list);
      if (const Json* own = FindMember(element, "rank_my")) place = OwnPlace(*own);
    }
    // A missing rank_top_100 leads to OnFailed, whereas an empty list still dumps as text and
    // counts as a success.
    top.empty() ? OnFailed() : OnSuccessed(top, "", place);
  };
  SendRankRequest(Command("get_world_rank").Set("rank_key", rankKey), {this, read}, OnFailed);
}

void NetworkManager::GetWorldRankByLevel(WorldRankCallback OnSuccessed, Action OnFailed) {
  GetWorldRanking("magic_world_rank_game_level", std::move(OnSuccessed), std::move(OnFailed));
}

void NetworkManager::GetWorldRankByGoldTrophy(WorldRankCallback OnSuccessed, Action OnFailed) {
  GetWorldRanking("magic_world_rank_gold_trophy", std::move(OnSuccessed), std::move(OnFailed));
}

void NetworkManager::GetWorldRankByCrystalTrophy(WorldRankCallback OnSuccessed, Action OnFailed) {
  GetWorldRanking("magic_world_rank_crystal_trophy", std::move(OnSuccessed), std::move(OnFailed));
}

void NetworkManager::GetTeamRankingByWorld(Callback<const std::string&> OnSuccessed,
                                           Action OnFailed) {
  // Unlike with the world lists, a reply without the team list still goes to OnSuccessed, so the
  // receiver has to tell from the text whether it holds one.
  const auto read = [OnSuccessed](const Reply& reply) {
    const Json* list = reply.Find(0, "team_world_ranking");
    OnSuccessed(list ? DumpJson(*list) : "");
  };
  SendRankRequest(Command("get_team_rank"), {this, read}, std::move(OnFailed));
}
