// Every picture from outside the game comes this way: portraits, offers, notices and banners.
// Only http(s) is fetched, only a PNG or JPEG of a sane size is decoded, and what is kept lies in a
// folder of its own, where no name from outside can reach the game's files.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/callback.h"

class Picture;

using PictureCallback = Callback<std::shared_ptr<const Picture>>;

// `onDone` runs once, in a later frame, with null when there is no picture to be had.
void FetchPicture(const std::string& address, PictureCallback onDone);
// The same, but the picture that is kept under `name` is used whatever its age, and a downloaded
// one is kept there. Nothing is kept under a name that is not a plain file name.
void FetchAndKeepPicture(const std::string& address, const std::string& name,
                         PictureCallback onDone);
bool IsPictureKept(std::string_view name);
