// Every recipe of assets/sounds/ by name, each parsed on first use.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/audio/recipe.h"

class SoundBook {
 public:
  SoundBook();

  std::vector<std::string> Names() const;
  // Null, with an error logged, for an unknown name or a faulty recipe.
  const Recipe* Find(std::string_view name);

 private:
  struct Page {
    std::string unread;
    std::optional<Recipe> recipe;
  };

  std::map<std::string, Page, std::less<>> pages;
};
