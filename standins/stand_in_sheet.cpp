/*
 * Lays a shaded sheet over the scene's interface and turns a button, the back key or the end of
 * the scene into one yes or no. The callback is kept from Show until Answer or OnDestroy uses it.
 */
#include "standins/stand_in_sheet.h"

#include "engine/engine.h"
#include "engine/input/input.h"
#include "engine/run.h"
#include "engine/scene.h"
#include "ui/popup_layer.h"
#include "ui/theme.h"

StandInSheet& StandInSheet::Show(std::string name, Widget content, Callback<bool> onAnswer) {
  Node& root = CurrentScene().interface.AddChild(std::move(name));
  root.fillsParent = true;
  root.sortingOrder = Layer::kOverlay + 1;
  PopupLayer::AddShade(root).SetActive(true);
  StandInSheet& sheet = root.Add<StandInSheet>();
  sheet.onAnswer = std::move(onAnswer);
  content.On("ui/plate").Pad(32, 36).Width(640).AddTo(root);
  // Before the game looks at the keys, so that the dialog underneath stays open.
  Engine::Current().OnFrameBegin.Add(&sheet, &StandInSheet::TakeBackKey);
  return sheet;
}

void StandInSheet::TakeBackKey() {
  if (!Input::Get().BackPressed()) return;
  Input::Get().Swallow(Key::Escape);
  Cancel();
}

void StandInSheet::OnDestroy() {
  if (!IsShuttingDown()) onAnswer(false);
}

void StandInSheet::Answer(bool agreed) {
  node->Destroy();
  // The callback is taken out before it runs, so the sheet no longer holds it afterwards.
  std::exchange(onAnswer, {})(agreed);
}
