/*
 * Switches the two promotions on through options added to the game-init reply, and answers the
 * list and log paths of the promotion service itself.
 */
#include "standins/server/cross_promotion.h"

#include "standins/server/call.h"

namespace {

// The game shows neither promotion unless it has been given the service's address.
void AddPromotionOptions(Call& call, UserGameDataContainer& data) {
  data.optionList.insert(
      data.optionList.end(),
      {{0, "is_on_crosspromotion", "1"},
       {0, "am_crosspromotion_show", "1"},
       {0, "am_crosspromotion_url_aos", "https://store.example/game?id=moonmoth-garden"},
       {0, "am_crosspromotion_img", call.world.PictureAddress("offers/sibling_moth")}});
}

}  // namespace

// Nothing means that the path belongs to someone else, whereas the empty string for the log is an
// answer in its own right. The path must match exactly.
std::optional<std::string> CrossPromotionAt(World& world, std::string_view path) {
  if (path == "/mobile_xpromo/log.php") return "";
  if (path != "/mobile_xpromo/list.php") return std::nullopt;
  const Json banner{{"id", "1"},
                    {"destination_app", "PPD"},
                    {"store_url", "https://store.example/game?id=puddle-paddlers"},
                    {"icon_url", world.PictureAddress("offers/sibling_duck_icon")},
                    {"image_url", world.PictureAddress("offers/sibling_duck")}};
  // The list holds a single banner but is still sent as an array.
  return DumpJson(Json::array({banner}));
}

void AddCrossPromotion(CommandTable& table) { table.onGameInit.push_back(AddPromotionOptions); }
