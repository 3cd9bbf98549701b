/*
 * Draws pictures from the art library and hands them to the device's share sheet. Every way of
 * sharing ends in the two-argument ShareTexture, which keeps the caller's callback; the sheet's
 * completed event, subscribed to in OnEnable, brings the result back through OnShareCompleted.
 */
#include "features/social/share/native_share_manager.h"

#include "engine/draw/art_library.h"
#include "engine/random.h"
#include "platform/configuration.h"
#include "ui/locale_manager.h"

std::shared_ptr<const Picture> NativeShareManager::LoadPicture(std::string_view sprite) {
  // Doubles the drawing's size and cuts to whole pixels: a width of 100.3 gives 200.
  constexpr float kPixelsPerUnit = 2;
  const Drawing* drawing = RunState<ArtLibrary>().Find(sprite);
  if (!drawing) return nullptr;
  return std::make_shared<Picture>(
      drawing->Rasterise(static_cast<int>(drawing->Width() * kPixelsPerUnit),
                         static_cast<int>(drawing->Height() * kPixelsPerUnit)));
}

std::string NativeShareManager::MakeMessageContext(std::string_view key) {
  return fmt::format("{0} {1}", Tr(key), Service<Configuration>().storePageUrl);
}

void NativeShareManager::OnEnable() {
  completions = Service<ShareSheet>().completed.Add(this, &NativeShareManager::OnShareCompleted);
}

void NativeShareManager::ShareTexture(Callback<ShareResult> onDone,
                                      std::shared_ptr<const Picture> picture) {
  // Stored before the sheet opens, so that even an immediate result finds its callback.
  onComplete = std::move(onDone);
  Service<ShareSheet>().Share({.picture = std::move(picture)});
}

void NativeShareManager::ShareTexture(Callback<ShareResult> onDone) {
  ShareTexture(std::move(onDone), LoadPicture(RandomPick(m_texture)));
}

void NativeShareManager::OnShareCompleted(ShareResult result) {
  LogInfo("OnShareCompleted Callback: {}", static_cast<int>(result));
  onComplete(result);
}
