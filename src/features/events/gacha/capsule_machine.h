// A capsule machine to look at. Its capsules stir behind the glass; on a draw the crank turns, they
// tumble about, and the drawn ones bounce out of the chute.
#pragma once

#include <optional>
#include <vector>

#include "ui/theme.h"

class CapsuleMachine final : public Component {
 public:
  static Widget Make(Hue hue, float scale);

  // One capsule comes out for each hue. The show takes about three seconds.
  void Dispense(const std::vector<Hue>& hues);

 private:
  void OnFrame() override;
  void Stir(float agitation) const;
  void RollOut(Node& capsule, int index, int count);

  Ref<Node> cabinet;
  Ref<Node> crank;
  Ref<Node> tray;
  std::vector<Ref<Node>> heap;
  std::optional<double> drawnAt;
};
