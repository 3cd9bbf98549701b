/*
 * Builds two faces for the banner, each a shining portrait over a headline with confetti at its
 * centre. OnCreate adds both to the node, and SetSuperClear leaves one of them active.
 */
#include "puzzle/dialogs/level_clear_text.h"

#include <utility>

#include "puzzle/dialogs/trophy_show.h"
#include "ui/theme.h"
#include "ui/widgets/widget.h"

namespace {

Widget Face(Mascot mood, Wording words, Hue hue) {
  return Column(Shining(Portrait(mood, 360), 440),
                Headline(std::move(words), hue).FontSize(96).MaxWidth(700))
      .Gap(0)
      .With(TrophyShow::Confetti().At(Anchor::kCenter));
}

}  // namespace

void LevelClearText::OnCreate() {
  Face(Mascot::Cheer, "Banner_LevelClear", Hue::Purple).As(NormalClear).AddTo(*node);
  Face(Mascot::Wink, "Banner_SuperClear", Hue::Pink).As(SuperClear).AddTo(*node);
}

// Both faces are set on each call, so the choice can be changed either way.
void LevelClearText::SetSuperClear(bool isSuperClear) {
  SuperClear->SetActive(isSuperClear);
  NormalClear->SetActive(!isSuperClear);
}
