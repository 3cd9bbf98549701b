// One run of the game: the scene tree and the frame that moves it. Only the application and tests
// talk to it directly; game code uses the free functions of the other engine headers.
//
// A frame is: OnFrameBegin, starts, fixed steps, frames, timers, routines, tweens, destruction,
// the scene load, starts again, late frames, OnFrameEnd.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/clock.h"
#include "engine/component.h"
#include "engine/event.h"
#include "engine/random.h"
#include "engine/scene.h"

class Engine final : public Object {
 public:
  // There is one at a time.
  Engine(const Clock& clock, std::uint64_t seed);
  ~Engine() override;

  static Engine& Current();

  // Input and finished requests come in here.
  Event<> OnFrameBegin;
  // What the frame changed is saved here. Also raised once after the quit hooks.
  Event<> OnFrameEnd;

  void DefineScene(std::string name, std::function<void(Scene&)> build);
  void RunFrame();
  void SetFocus(bool focused);
  bool HasFocus() const { return hasFocus; }
  // Runs the quit hooks, once. Destroying the engine without it is what a crash looks like.
  void Quit();

  Node& Root() { return root; }
  void SetScreenSize(Vec2 size) { root.size = size; }

  struct Time {
    double game = 0;
    double real = 0;
    float delta = 0;
    float unscaledDelta = 0;
    float scale = 1;
    std::int64_t frame = 0;
  };

  const Clock& clock;
  Time time;
  Random random;
  bool quitRequested = false;

 private:
  friend class Component;
  friend class Node;
  friend Scene& CurrentScene();
  friend void LoadScene(std::string_view);
  friend bool IsSceneLoadPending();
  friend void KeepAcrossScenes(Node&);
  friend bool IsShuttingDown();
  friend struct RunStore;

  // The components that want one of the per-frame hooks.
  struct BeatList {
    Component::Beat beat;
    void (Component::*hook)();
    std::vector<Ref<Component>> components;
  };

  void AdvanceTime();
  void Enlist(Component& component);
  void StartNewcomers();
  void Run(BeatList& list);
  void DestroyDoomed();
  void LoadPendingScene();
  void ForEachComponent(const std::function<void(Component&)>& visit);

  Node root{"Root"};
  Node& persistent;
  std::unique_ptr<Scene> scene;
  std::map<std::string, std::function<void(Scene&)>, std::less<>> sceneBuilders;
  std::optional<std::string> pendingScene;

  std::vector<Ref<Component>> newcomers;
  BeatList fixedSteps{Component::kFixedStep, &Component::OnFixedStep, {}};
  BeatList frames{Component::kFrame, &Component::OnFrame, {}};
  BeatList lateFrames{Component::kLateFrame, &Component::OnLateFrame, {}};
  std::vector<Ref<Node>> doomed;

  // Found by slot, and destroyed in the reverse order of their making.
  std::vector<void*> runSlots;
  std::vector<std::pair<std::size_t, std::shared_ptr<void>>> runValues;

  double clockStart;
  double fixedStepDebt = 0;
  bool hasFocus = true;
  bool hasQuit = false;
  bool shuttingDown = false;
};
