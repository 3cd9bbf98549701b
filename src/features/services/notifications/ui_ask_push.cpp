/*
 * Builds the dialog's view and fills it for the moment at hand. Make leaves the picture and the
 * message blank, so Show has to follow before the view makes sense.
 */
#include "features/services/notifications/ui_ask_push.h"

#include <array>

namespace {

struct Variant {
  const char* picture;
  const char* message;
};

// Show indexes this by the value of Moment, so the rows must keep the enum's order: NO_MORE_LIFE
// is 2 and takes the heart.
constexpr std::array<Variant, 3> kVariants{{
    {"icons/gift", "Popup_Description_AskPush_LevelClear"},
    {"icons/trophy_gold", "Popup_Description_AskPush_LastLevelClear"},
    {"icons/heart", "Popup_Description_AskPush_NoMoreLife"},
}};

}  // namespace

Widget UIAskPush::Make(const Handler<>& onYes, const Handler<>& onLater) {
  const Widget view = Column();
  auto& ask = view.GetNode().Add<UIAskPush>();
  const Widget bell = Icon("icons/bell", 96).Rotated(-15).At(Anchor::kTopRight, {-4, -14});
  return view.With(
      Shining(Icon({}, 190).As(ask.picture).With(bell)), Paragraph().As(ask.message),
      Row(Button("Button_Later", Hue::Blue, onLater), Button("Button_Yes", Hue::Green, onYes)));
}

void UIAskPush::Show(Moment moment) {
  // A value without a row makes at() throw.
  const Variant& variant = kVariants.at(static_cast<std::size_t>(moment));
  picture->name = variant.picture;
  message->text = Tr(variant.message);
}
