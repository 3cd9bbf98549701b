/*
 * Builds the framed portraits of the map and fills them with a social photo, a profile sprite or a
 * made-up player's face. Both kinds of picture share BuildFrame, which must have run before a
 * photo or badge is set, since it creates the sprites that they change. Photos go through the
 * network manager's userPictureDictionary, so one that has arrived is reused by every frame with
 * the same id. The player's own picture adds the pin, the hats and a gentle bobbing.
 */
#include "features/social/user_picture.h"

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "engine/draw/sprite.h"
#include "engine/tween.h"
#include "features/leagues/league_tiers.h"
#include "net/network_manager.h"
#include "ui/add_picture.h"
#include "ui/audio_manager.h"
#include "ui/image_manager.h"
#include "ui/simple_spin.h"
#include "ui/sound_common.h"

namespace {

constexpr std::array kHats{"events/hat@green", "events/hat@blue", "events/hat@purple"};
constexpr int kMadeUpPlayers = 3;
constexpr float kOwnSize = 76;
constexpr float kFriendSize = 52;
constexpr Vec2 kAbovePin{0, 54};
constexpr Vec2 kHatPlace{4, 118};

}  // namespace

// All parts scale with `size`: at 76 the portrait is 68.4 wide, and the badge is 38 wide and sits
// about 32 to the right of the centre and 32 below it.
Node& MapPicture::BuildFrame(Node& parent, float size) {
  Node& frame = parent.AddChild("Frame");
  userPic = AddPicture(frame, ImageManager::defaultPortrait, Vec2{size, size} * 0.9f).Get<Sprite>();
  AddPicture(frame, "ui/avatar_frame", {size, size});
  leagueObj =
      AddPicture(frame, TierBadge(Tier::kBronze), {size / 2, size / 2}, Vec2{size, -size} * 0.42f)
          .Get<Sprite>();
  leagueObj->node->SetActive(false);
  return frame;
}

void MapPicture::ShowSprite(const std::string& sprite) {
  userPic->picture = nullptr;
  userPic->name = sprite;
}

void MapPicture::SetPhoto(std::shared_ptr<const Picture> photo) {
  userPic->picture = photo;
  // emplace leaves an entry that is already there untouched, so setting a known photo again is
  // harmless.
  NetworkManager::Instance()->userPictureDictionary.emplace(uidString, std::move(photo));
}

void MapPicture::ShowSocialPicture() {
  NetworkManager& network = *NetworkManager::Instance();
  // The default portrait goes up first, so that a reused frame does not show the previous player
  // while the photo loads.
  ShowSprite(ImageManager::defaultPortrait);
  const auto known = network.userPictureDictionary.find(uidString);
  if (known != network.userPictureDictionary.end()) return SetPhoto(known->second);
  // By the time that it arrives, the map may have given this frame to somebody else.
  network.GetImage(uidString, {this, [this, id = uidString](std::shared_ptr<const Picture> photo) {
                                 if (id == uidString) SetPhoto(std::move(photo));
                               }});
}

void ShowLeagueBadgeOn(Sprite& badge, int leagueType) {
  // The tier is tested first, and TierBadge is asked only when all the conditions hold, so it gets
  // ranked tiers alone. A hidden badge keeps its last name.
  const bool shows = IsRankedTier(leagueType) && !NetworkManager::IsOffLine() &&
                     NetworkManager::Instance()->includeLeague &&
                     NetworkManager::userInfo()->game_level >= Globals().leagueStartLevel;
  badge.node->SetActive(shows);
  if (shows) badge.name = TierBadge(leagueType);
}

void UserPicture::OnCreate() {
  body = node->AddChild("Body");
  AddPicture(*body, "map/pin", {108, 108}, {0, 48});
  BuildFrame(*body, kOwnSize).position = kAbovePin;
  TreasureIcon = AddPicture(*body, "icons/chest", {40, 40}, {-36, 22});
  TreasureIcon->SetActive(false);
  goPivotHatImage = body->AddChild("Hats");
  goPivotHatFX = body->AddChild("HatEffects");
  // kHats is indexed with the same counter, so it needs an entry for each element of aryHatImages.
  for (std::size_t i = 0; i < aryHatImages.size(); ++i) {
    const char* hat = kHats[i];
    aryHatImages[i] = AddPicture(*goPivotHatImage, hat, {72, 72}, kHatPlace);
    aryHatFXs[i] = goPivotHatFX->AddChild("HatEffect");
    aryHatFXs[i]->position = kHatPlace;
    AddPicture(*aryHatFXs[i], "ui/rays", {190, 190}).Add<SimpleSpin>(60);
    AddPicture(*aryHatFXs[i], hat, {72, 72});
  }
  SetActiveHatImage(0);
  SetActiveHatFX(0);
}

void UserPicture::OnFrame() {
  // The height swings between 0 and 6, never below the resting point, about once in 2.1 seconds.
  body->position.y = 3 + 3 * static_cast<float>(std::sin(RealTime() * 3));
}

void UserPicture::SetUserImage() {
  if (!uidString.empty()) {
    ShowSocialPicture();
  } else if (FacebookManager::Instance()->isFBLogin) {
    // Logged in but still without an id: the picture and the badge stay as they are.
    return;
  } else {
    ShowSprite(ImageManager::GetProfileImage(profileId));
  }
  ShowLeagueBadge(NetworkManager::userInfo()->league_type);
}

void UserPicture::SetActiveHatImage(int step) {
  // Steps count from 1 and indices from 0, so step 2 shows index 1, while step 0 matches no index
  // and hides them all.
  for (int i = 0; i < std::ssize(aryHatImages); ++i) aryHatImages[i]->SetActive(i == step - 1);
}

void UserPicture::SetActiveHatFX(int step) {
  for (int i = 0; i < std::ssize(aryHatFXs); ++i) {
    aryHatFXs[i]->SetActive(i == step - 1);
    if (i != step - 1) continue;
    // The effect restarts from nothing each time, even if it was already showing. Step 0 never
    // gets here, so OnCreate can hide the effects without a sound.
    aryHatFXs[i]->SetScale(0);
    TweenScale(*aryHatFXs[i], 1, 0.5f).SetEase(Ease::OutBack);
    AudioManager::PlayEffect(SoundCommon::ONE_CELAR_LEVEL_BALL);
  }
}

void FriendsPicture::OnCreate() { frame = BuildFrame(*node, kFriendSize); }

void FriendsPicture::StandAside(bool toTheLeft) { frame->position = {toTheLeft ? -72.f : 72.f, 8}; }

void FriendsPicture::SetUserImage() {
  if (!FacebookManager::Instance()->isFBLogin) return;
  uidString.empty() ? ShowSprite(ImageManager::defaultPortrait) : ShowSocialPicture();
  const UserInfo_Jons* record = NetworkManager::GetUserInfoByFBUid(uidString);
  // A friend without a record counts as tier 0, which hides the badge.
  ShowLeagueBadge(record ? record->league_type : 0);
}

void FriendsPicture::SetNPCImage(int idx) {
  ShowLeagueBadge(0);
  // Indices 0 to 2 map to DummyImage 1 to 3; any other index leaves the portrait alone and only
  // loses the badge.
  if (idx >= 0 && idx < kMadeUpPlayers) ShowSprite(ImageManager::DummyImage[idx + 1]);
}
