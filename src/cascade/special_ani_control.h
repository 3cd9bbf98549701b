// Sits on the effects of the special pieces and dresses them as the piece that they stand for. It
// also brings in the special that a swap has earned, which hovers over its cell until the cascade
// has settled.
//
// An effect's layers name the pictures set here as "$BoomeranImage", "$HorizontalRocketImage",
// "$VerticalRocketImage", "$TNTImage", "$UpRocketImage", "$DownRocketImage", "$UpRocketImageCombi"
// and "$DownRocketImageCombi", and the piece's colour as "@*".
#pragma once

#include <string_view>

#include "board/data_pos.h"
#include "board/hexa_object_define.h"
#include "engine/component.h"

class HexaObject;

class SpecialAniControl final : public Component {
 public:
  // Takes the template from the specials' pool and plays the trigger, if one is given.
  static SpecialAniControl& Show(std::string_view templateName, Vec3 place,
                                 std::string_view trigger = {});

  void SetImage(BlockType block, ColorType color, int x, int y);
  // Form 0 dresses the flying halves; form 1 the two rockets as well.
  void SetCombiImage(const HexaObject& block1, const HexaObject& block2, int idx);
  void SetAnimation(std::string_view triggerStr);
  void SetDelayAni();
  void DownAnimation();

  bool isFlag = false;  // It has dropped in.

 private:
  Routine ChangeBlock();
  Ref<HexaObject> TakeCellFrom(const Ref<HexaObject>& occupant);
  Ref<HexaObject> FireUnderBringDown(const Ref<HexaObject>& bringDown);
  Ref<HexaObject> SpawnSpecial() const;

  DataPos cell;
  BlockType blockType = BlockType::None;
  ColorType colorType = ColorType::None;
};
