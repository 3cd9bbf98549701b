/*
 * Fills in an icon and its count, both of which must exist.
 */
#include "ui/ui_image_text_pair.h"

#include "engine/draw/sprite.h"
#include "engine/draw/text.h"

void UIImageTextPair::Init(std::string_view newSprite, std::string count) {
  imgIcon->name = newSprite;
  txtCount->text = std::move(count);
}
