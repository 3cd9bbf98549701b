// Sits on the effects of the special pieces and dresses them as the piece that they stand for. It
// also brings in the special that a swap has earned, which hovers over its cell until the cascade
// has settled.
//
// An effect's layers name the piece as "$Block", its colour as "@*" and a rocket's halves as
// "$UpRocketImage" and "$DownRocketImage". A pair has "$UpRocketImageCombi",
// "$DownRocketImageCombi" and either "$TNTImage", or "$HorizontalRocketImage" and
// "$VerticalRocketImage".
#pragma once

#include <string_view>

#include "core/board/data_pos.h"
#include "core/board/hexa_object_define.h"
#include "engine/component.h"

class HexaObject;

class SpecialAniControl final : public Component {
 public:
  // Takes the template from the specials' pool and plays the trigger, if one is given.
  static SpecialAniControl& Show(std::string_view templateName, Vec3 place,
                                 std::string_view trigger = {});

  void SetImage(BlockType block, ColorType color);
  // Form 0 dresses the flying halves; form 1 the two rockets as well.
  void SetCombiImage(const HexaObject& block1, const HexaObject& block2, int idx);
  void SetAnimation(std::string_view triggerStr);
  void SetDelayAni(DataPos place);
  void DownAnimation();

 private:
  Routine ChangeBlock();
  void TakeCellFrom(const Ref<HexaObject>& occupant);
  void FireUnderBringDown(const Ref<HexaObject>& bringDown);
  void PlaceSpecial();
  void Follow(HexaObject& piece);

  DataPos cell;
  BlockType blockType = BlockType::None;
  ColorType colorType = ColorType::None;
};
