// Every picture from outside the game comes this way: portraits, offers, notices and banners.
// Only http(s) is fetched, only a PNG or JPEG of a sane size is decoded, and what is kept lies in a
// folder of its own, where no name from outside can reach the game's files.
//
// Whoever asks says how large the picture will be shown, by its longer side in interface units. It
// takes no more memory than that needs.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/callback.h"

class Picture;

using PictureCallback = Callback<std::shared_ptr<const Picture>>;

// For a picture that keeps its own size.
inline constexpr int kOwnSize = 0;

// `onDone` runs once, in a later frame, with null when there is no picture to be had.
void FetchPicture(const std::string& address, int shownSize, PictureCallback onDone);
// The same, but the picture that is kept under `name` is used whatever its age, and a downloaded
// one is kept there. Nothing is kept under a name that is not a plain file name.
void FetchAndKeepPicture(const std::string& address, const std::string& name, int shownSize,
                         PictureCallback onDone);
bool IsPictureKept(std::string_view name);
