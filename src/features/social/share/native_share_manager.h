// The game's front to the device's share sheet. The result goes to whoever has shared last.
#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>

#include "core/singleton.h"
#include "platform/share_sheet.h"

class NativeShareManager final : public Singleton<NativeShareManager> {
 public:
  // The game's postcard, and one picture for each kind of remarkable clear.
  static constexpr const char* kPostcard = "Images/HWShare/ShareImage1";
  static constexpr std::array m_texture{"Images/HWShare/img_ShareSuccess_1",
                                        "Images/HWShare/img_ShareSuccess_2",
                                        "Images/HWShare/img_ShareSuccess_3"};

  // Null if there is no such drawing.
  static std::shared_ptr<const Picture> LoadPicture(std::string_view sprite);
  // A recommendation with the store's address behind it.
  static std::string MakeMessageContext(
      std::string_view key = "Common_Description_Share_Function_Normal_01");

  // The subject and the message are left for the player to write.
  void ShareText(Callback<ShareResult> onDone) { ShareTexture(std::move(onDone), nullptr); }
  void ShareTexture(Callback<ShareResult> onDone, std::shared_ptr<const Picture> picture);
  // One of `m_texture`, at random.
  void ShareTexture(Callback<ShareResult> onDone);

 private:
  void OnEnable() override;
  void OnDisable() override { completions.Cancel(); }
  void OnShareCompleted(ShareResult result);

  Callback<ShareResult> onComplete;
  Subscription completions;
};
