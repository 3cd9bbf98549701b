// Tells the player why the server refused a team command.
#pragma once

#include <string>

#include "engine/callback.h"

namespace TeamAlert {

// `code` is the answer's code as text. One that has no toast is only logged.
void ShowAlert(const std::string& code);
// A team command's failure callback, which runs `first` and then shows the toast.
Callback<std::string> OnRefusal(Action first = {});

}  // namespace TeamAlert
