// One cell of the board. It draws its floor and its share of the board's rim, wears down when it is
// sand, takes paint in splash levels and, as a generator, decides what kind of piece enters next.
#pragma once

#include <array>
#include <optional>
#include <string>

#include "engine/component.h"
#include "puzzle/board/board_fwd.h"
#include "puzzle/board/tile_object_attribute.h"

class Animator;
class Sprite;
class WarpHole;
struct DropObjectType;

class TileObject final : public Component {
 public:
  DataPos Cell() const { return tileObjectAttribute.Cell(); }
  bool Is(TileType type) const { return tileObjectAttribute.tileType == type; }

  // Dresses the cell as its attribute says.
  void SetTile(int x, int y);
  // For a cell with cells all round it, whose share of the board's outline nobody can see.
  void HideRim();

  // Takes one level off sand, at most once in a tenth of a second.
  void SetSandTile();
  // Paints a plain cell.
  void ChangeSplashTile();

  // What the generator makes now; none leaves it to the column's refill.
  std::optional<DropObjectType> ActiveGenerate();
  static DropObjectType GetGenerateType(int type);
  // Empty for a code without an icon.
  static std::string GetGenerateIcon(int type);

  // Lights the hole of a warp's exit, and of its entrance.
  void SetTopLayer1Object(bool isActive);
  void SetTopLayer2Object(bool isActive);

  void SetBringDownTrigger();
  // Marks the cell if bring-down objects enter the board here.
  void SetBringDownMode();

  // Shows the hidden toy of that type, and takes it away.
  void SetMiddleLayer(int idx);
  void ClearMiddleTile();

  // A short flash.
  void SetAlpahAnimation();
  // In front of the tutorial's dimmer or the items' dimmer, and back.
  void SetTutorialTile();
  void initTutorialTile();
  void SetItemTile();
  void initItemTile();

  TileObjectAttribute tileObjectAttribute;
  Ref<Node> MiddleObj;  // Carries the toy's Sprite.
  bool isGenerateTile = false;
  int pogoBeforIDX = 0;  // The side from which a pogo stick's path enters it.

 private:
  // One of a generator's three kinds.
  struct Product {
    int type = 0;
    int chance = 0;
    int limit = 0;  // 0 is no limit.
    int drawn = 0;
  };

  void OnCreate() override;
  void ShowFloor();
  void Lift(float depth);
  void SetWarpHole(TopLayerType end, bool isActive);
  void ShowTopLayer();
  void SetGenerate();
  void ShowGeneratorIcons();

  Ref<Sprite> IdleObj;
  Ref<Node> BackImage;
  Ref<Node> TopLayerObj;
  Ref<WarpHole> warpHole;
  Ref<Node> AlphaTileObject;
  Ref<Node> BringDownStartObject;
  Ref<Node> GeneratorObject;
  Ref<Animator> bringDownAnimator;
  std::array<Product, 3> products;
  bool isSand = false;
};
