/*
 * Plays layered clips by posing child nodes from keyed tracks. Each clip becomes an Animator state
 * whose callback leads to Pose, which begins the clip if needed and then sets every layer for the
 * current time. A clip's stage has one child for each layer in the same order, and Pose and Dress
 * rely on that to pair them by index. Play clears the halts, so Halt has to follow it, while hue
 * and pictures carry over from clip to clip.
 */
#include "engine/effect.h"

#include <algorithm>
#include <utility>

#include "engine/animator.h"
#include "engine/draw/sprite.h"
#include "engine/pool.h"

namespace {

constexpr float kHaltedFades = 0.12f;

Node& BuildStage(Node& parent, const EffectClip& clip) {
  Node& stage = parent.AddChild(clip.trigger);
  // Stays hidden until Pose has put every part in its place.
  stage.SetActive(false);
  for (const EffectLayer& layer : clip.layers) {
    Node& part = stage.AddChild();
    part.size = layer.size;
    if (layer.particles) {
      part.Add<Particles>(*layer.particles);
    } else {
      part.Add<Sprite>(layer.color).additive = layer.additive;
    }
  }
  return stage;
}

void PoseLayer(Node& part, const EffectLayer& layer, float now, float haltsAt) {
  const bool isShown = now >= layer.from && now < layer.until;
  if (isShown) {
    // Tracks are read at clip time, not at time since `from`. Past the halt the time stands still.
    const float time = std::min(now, haltsAt);
    const Vec2 place{layer.x(time), layer.y(time)};
    part.position = layer.turn == 0 ? place : Transform::From({}, layer.turn, {1, 1}).Apply(place);
    part.scale = Vec2{layer.scaleX(time), layer.scaleY(time)} * layer.scale(time);
    part.rotation = layer.rotation(time) + layer.turn;
    part.alpha = layer.alpha(time);
    // Without a halt, `time` equals `now` and this multiplies by 1. A halted picture is at half
    // its alpha 0.06 seconds later.
    if (!layer.particles) part.alpha *= Clamp01(1 - (now - time) / kHaltedFades);
  }
  if (isShown != part.IsActiveSelf()) part.SetActive(isShown);
}

}  // namespace

Track Track::Sampled(float seconds, const std::function<float(float)>& valueAt) {
  constexpr float kKeysPerSecond = 60;
  Track track = 0;
  // Half a second gives 31 keys, from 0 to 30 / 60. If the length falls between two keys, the
  // track ends on the earlier one.
  for (int key = 0; static_cast<float>(key) <= seconds * kKeysPerSecond; ++key) {
    const float time = static_cast<float>(key) / kKeysPerSecond;
    track.keys.push_back({time, valueAt(time), Ease::Linear});
  }
  return track;
}

float Track::operator()(float time) const {
  if (keys.empty()) return constant;
  if (time <= keys.front().time) return keys.front().value;
  for (std::size_t i = 1; i < keys.size(); ++i) {
    const Key& from = keys[i - 1];
    const Key& to = keys[i];
    // Later keys that share a time make a step: at that moment the last of them counts. The
    // divisor below is never zero, since the time is before this key and not before the previous
    // one.
    if (time < to.time) {
      return Lerp(from.value, to.value, Eased(to.ease, (time - from.time) / (to.time - from.time)));
    }
  }
  return keys.back().value;
}

EffectLayers operator+(EffectLayers behind, const EffectLayers& inFront) {
  behind.insert(behind.end(), inFront.begin(), inFront.end());
  return behind;
}

Effect& Effect::Play(std::string_view trigger) {
  // With nothing playing, the next Pose begins its clip afresh, even if it is the same one.
  End();
  halts.clear();
  node->Get<Animator>()->Play(trigger);
  return *this;
}

Effect& Effect::SetHue(std::string_view name) {
  hue = name;
  Dress();
  return *this;
}

Effect& Effect::SetPicture(std::string_view slot, std::string_view sprite) {
  pictures.insert_or_assign(std::string(slot), std::string(sprite));
  Dress();
  return *this;
}

Effect& Effect::Halt(std::string group, float seconds) {
  halts.insert_or_assign(std::move(group), seconds);
  return *this;
}

void Effect::OnCreate() {
  stages.resize(clips->size());
  Animator& animator = node->GetOrAdd<Animator>();
  for (std::size_t i = 0; i < clips->size(); ++i) {
    const EffectClip& clip = (*clips)[i];
    // The animator's t is a fraction of the clip, while Pose takes seconds.
    const auto pose = [this, i, length = clip.length](float t) { Pose(i, t * length); };
    animator.Define(clip.trigger,
                    {.length = clip.length, .loops = clip.loops, .next = clip.next, .pose = pose});
  }
}

void Effect::OnDisable() { End(); }

void Effect::Pose(std::size_t clip, float time) {
  const EffectClip& recipe = (*clips)[clip];
  // Time running backwards means a restart, except in a looping clip, where it is just the next
  // round.
  const bool begins = playing != clip || (time < lastTime && !recipe.loops);
  if (begins) Begin(clip);
  lastTime = time;
  const auto parts = stages[clip]->Children();
  for (std::size_t i = 0; i < parts.size(); ++i) {
    const EffectLayer& layer = recipe.layers[i];
    const auto halt = halts.find(layer.group);
    // A layer from 0.1 halted at 0.3 stands still at 0.4, and its picture is gone by 0.52.
    PoseLayer(*parts[i], layer, time, halt == halts.end() ? time : layer.from + halt->second);
  }
  if (begins) stages[clip]->SetActive(true);
}

void Effect::Begin(std::size_t clip) {
  // Has to come before `playing` changes, as it hides the stage of the old clip. Dress comes last,
  // as it works on the new one.
  End();
  if (!stages[clip]) stages[clip] = &BuildStage(*node, (*clips)[clip]);
  playing = clip;
  Dress();
}

void Effect::End() {
  if (playing) stages[*playing]->SetActive(false);
  playing.reset();
}

// Works from the names in the recipe, not the ones already resolved, so a new hue or picture can
// replace an earlier one in the middle of a clip.
void Effect::Dress() {
  if (!playing) return;
  const EffectLayers& layers = (*clips)[*playing].layers;
  const auto parts = stages[*playing]->Children();
  for (std::size_t i = 0; i < parts.size(); ++i) {
    if (layers[i].particles) {
      parts[i]->Get<Particles>()->recipe.sprite = Resolve(layers[i].particles->sprite);
    } else {
      Sprite& sprite = *parts[i]->Get<Sprite>();
      sprite.name = Resolve(layers[i].sprite);
      // Hides a layer whose picture has not been given, but not one whose recipe names no sprite
      // at all.
      sprite.SetEnabled(!sprite.name.empty() || layers[i].sprite.empty());
    }
  }
}

// With the hue "red", "fx/shard@*" becomes "fx/shard@red". A "$" name that has no picture yet
// gives an empty string.
std::string Effect::Resolve(const std::string& sprite) const {
  if (sprite.ends_with("@*")) return sprite.substr(0, sprite.size() - 1) + hue;
  if (!sprite.starts_with('$')) return sprite;
  const auto picture = pictures.find(std::string_view(sprite).substr(1));
  return picture == pictures.end() ? std::string() : picture->second;
}

void DefineEffect(std::string templateName, std::vector<EffectClip> clips,
                  std::function<void(Node&)> finish) {
  // All copies of the template read this one constant list; what changes during play is kept in
  // each Effect.
  Effect::Clips shared = std::make_shared<const std::vector<EffectClip>>(std::move(clips));
  DefineTemplate(std::move(templateName), [shared, finish = std::move(finish)](Node& node) {
    node.Add<Effect>(shared);
    if (finish) finish(node);
  });
}
