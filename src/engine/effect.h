// Effects are written as recipes: a few pictures and sprays of particles, each with keyed motion.
//
//   DefineEffect("FX_Pop", {{.trigger = "Pop", .length = 0.5f, .layers = {
//       {.sprite = "fx/ring", .scale = {{0, 0.3f}, {0.3f, 1.4f}}, .alpha = {{0.1f, 1}, {0.3f, 0}}},
//       {.from = 0.1f, .particles = {{.sprite = "fx/shard@*", .burst = 6, .speed = {2, 5}}}}}}});
//
// Each clip becomes a state of the node's Animator, and the first plays on every spawn. In a
// sprite's name, "@*" stands for the effect's hue and "$Name" for a picture given to SetPicture.
#pragma once

#include <functional>
#include <initializer_list>
#include <limits>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/component.h"
#include "engine/draw/particles.h"
#include "engine/easing.h"

// A constant, or a value that moves from key to key and is flat outside them.
class Track {
 public:
  struct Key {
    float time;  // Seconds into the clip.
    float value;
    Ease ease = Ease::OutQuad;  // On the way to this key.
  };

  Track(float constant) : constant(constant) {}
  Track(std::initializer_list<Key> keys) : keys(keys) {}

  // Follows any function of time, from 0 to `seconds`.
  static Track Sampled(float seconds, const std::function<float(float)>& valueAt);

  float operator()(float time) const;

 private:
  float constant = 0;
  std::vector<Key> keys;
};

// Lengths are in the node's units: cells on the board. Later layers are drawn in front.
struct EffectLayer {
  std::string sprite;
  Vec2 size{1, 1};
  float from = 0;
  float until = std::numeric_limits<float>::infinity();
  float turn = 0;  // Turns the layer, and its path, about the effect's origin.
  Track x = 0;
  Track y = 0;
  Track scale = 1;
  Track scaleX = 1;
  Track scaleY = 1;
  Track rotation = 0;
  Track alpha = 1;
  Color color;
  bool additive = false;
  // Instead of a sprite. They start at `from`.
  std::optional<ParticleRecipe> particles;
  // Layers that share a name can be halted together.
  std::string group;
};

using EffectLayers = std::vector<EffectLayer>;
EffectLayers operator+(EffectLayers behind, const EffectLayers& inFront);

struct EffectClip {
  std::string trigger = "Play";
  float length = 0.5f;
  bool loops = false;
  std::string next;  // Without one, the last pose stays.
  EffectLayers layers;
};

class Effect final : public Component {
 public:
  using Clips = std::shared_ptr<const std::vector<EffectClip>>;

  explicit Effect(Clips clips) : clips(std::move(clips)) {}

  Effect& Play(std::string_view trigger);
  // Both last until they are set again. An empty picture hides its layers.
  Effect& SetHue(std::string_view name);
  Effect& SetPicture(std::string_view slot, std::string_view sprite);
  // That long after its `from`, each layer of the group stands still, and its picture fades.
  // Lasts until the next Play.
  Effect& Halt(std::string group, float seconds);

 private:
  void OnCreate() override;
  void OnDisable() override;
  void Pose(std::size_t clip, float time);
  void Begin(std::size_t clip);
  void End();
  void Dress();
  std::string Resolve(const std::string& sprite) const;

  Clips clips;
  std::vector<Node*> stages;  // One for each clip, built when it first plays.
  std::optional<std::size_t> playing;
  float lastTime = 0;
  std::string hue = "red";
  std::map<std::string, std::string, std::less<>> pictures;
  std::map<std::string, float> halts;
};

// Defines a template. `finish` may add further components to each copy.
void DefineEffect(std::string templateName, std::vector<EffectClip> clips,
                  std::function<void(Node&)> finish = {});
