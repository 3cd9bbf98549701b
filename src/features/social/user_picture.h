// The pictures that stand on the map: the player's own, which can wear the hat of the one-clear
// booster, and the small ones of friends beside the levels that they have reached.
#pragma once

#include <array>
#include <memory>
#include <string>

#include "engine/component.h"

class Picture;
class Sprite;

// Only the tiers 1 to 4 have a badge, and only once the player has reached the leagues.
void ShowLeagueBadgeOn(Sprite& badge, int leagueType);

class MapPicture : public Component {
 public:
  void SetPhoto(std::shared_ptr<const Picture> photo);

  Ref<Sprite> userPic;
  std::string uidString;  // The social id; empty for a guest.

 protected:
  Node& BuildFrame(Node& parent, float size);
  void ShowSprite(const std::string& sprite);
  void ShowSocialPicture();
  void ShowLeagueBadge(int leagueType) { ShowLeagueBadgeOn(*leagueObj, leagueType); }

 private:
  Ref<Sprite> leagueObj;
};

// Its origin is the tip of the pin.
class UserPicture final : public MapPicture {
 public:
  void SetUserImage();
  void SetActiveHitImagePivot(bool active) { goPivotHatImage->SetActive(active); }
  void SetActiveHitFXPivot(bool active) { goPivotHatFX->SetActive(active); }
  // Step 0 has no hat.
  void SetActiveHatImage(int step);
  void SetActiveHatFX(int step);

  Ref<Node> TreasureIcon;
  int profileId = 0;
  bool isFirstInit = true;

 private:
  using Hats = std::array<Ref<Node>, 3>;

  void OnCreate() override;
  void OnFrame() override;

  Ref<Node> body, goPivotHatImage, goPivotHatFX;
  Hats aryHatImages, aryHatFXs;
};

class FriendsPicture final : public MapPicture {
 public:
  void SetUserImage();
  void StandAside(bool toTheLeft);
  // One of the three players that the game makes up.
  void SetNPCImage(int idx);

 private:
  void OnCreate() override;

  Ref<Node> frame;
};
