/*
 * Draw and FittedSize share one cached layout, rebuilt only when the text, the node's size, the
 * typeface revision or the style, apart from its alpha, no longer matches.
 */
#include "engine/draw/text.h"

#include "engine/draw/canvas.h"
#include "engine/draw/draw_problems.h"
#include "engine/draw/text_block.h"
#include "engine/run.h"

Text::Text(std::string_view text, const TextStyle& style) : text(text), style(style) {}
Text::~Text() = default;

Vec2 Text::Measure(std::string_view text, const TextStyle& style, float width) {
  TextStyle fullSize = style;
  // A smallest scale of 1 rules out shrinking, and the height of zero below sets no limit.
  fullSize.minScale = 1;
  return TextBlock(text, fullSize, {width, 0}).Size();
}

void Text::SetLanguage(std::string_view code) { RunState<Typeface>().SetLanguage(code); }

Vec2 Text::FittedSize() { return Block().Size(); }

TextBlock& Text::Block() {
  if (!block || !block->IsFor(text, style, node->Size())) {
    block = std::make_unique<TextBlock>(text, style, node->Size());
  }
  return *block;
}

void Text::Draw(Canvas& canvas) {
  if (text.empty() || style.color.a <= 0 || style.size <= 0) return;
  const TextBlock& fitted = Block();
  const Vec2 share{ShareOf(style.align), ShareOf(style.verticalAlign)};
  const Vec2 margin = Vec2{1, 1} * fitted.Margin();
  // With a share of 0.5, half the block lies on each side of the node's middle.
  const Vec2 corner = node->LocalRect().At(share) - fitted.Size() * share;
  const Rect rect{corner - margin, corner + fitted.Size() + margin};

  // Reported ahead of the visibility test, so a text outside the view is reported too.
  if (canvas.IsStill()) {
    for (const std::string& problem : fitted.Problems()) RunState<DrawProblems>().Report(problem);
  }
  if (!canvas.IsVisible(rect)) return;
  if (const Texture* texture = canvas.TextureFor(fitted, rect.Size(), rect)) {
    canvas.DrawTexture(texture, rect, kWhite.WithAlpha(style.color.a));
  }
}
