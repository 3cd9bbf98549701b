#include "engine/engine.h"

#include <malloc.h>

#include <algorithm>
#include <stdexcept>

#include "engine/deadline.h"
#include "engine/frame_steps.h"
#include "engine/log.h"
#include "engine/routine_runner.h"
#include "engine/run.h"

namespace {

// After a stall, game time moves on by no more than this, so that nothing jumps.
constexpr double kLongestFrame = 0.1;

// The one way from anywhere to the state of the run.
Engine* current = nullptr;

// Pictures and tunes come and go all the time. Left to itself the allocator starts carving them
// out of the heap, where the holes that they leave add up over a long sitting.
void KeepLargeBlocksOffTheHeap() {
  // Above the 64 KiB blocks that a software renderer takes and frees in every frame.
  constexpr int kLargeBlock = 96 << 10;
  constexpr int kSpareHeap = 1 << 20;
  mallopt(M_MMAP_THRESHOLD, kLargeBlock);
  mallopt(M_TRIM_THRESHOLD, kSpareHeap);
  mallopt(M_ARENA_MAX, 1);
}

}  // namespace

Engine::Engine(const Clock& clock, std::uint64_t seed)
    : clock(clock),
      random(seed),
      persistent(root.AddChild("Persistent")),
      clockStart(clock.Seconds()) {
  if (current) throw std::logic_error("there is already an engine");
  current = this;
  KeepLargeBlocksOffTheHeap();
  root.size = kShortScreen;
  persistent.fillsParent = true;
  persistent.sortingOrder = Layer::kOverlay;
  scene = std::make_unique<Scene>("", root);
}

Engine::~Engine() {
  shuttingDown = true;
  scene->root.DestroyNow();
  persistent.DestroyNow();
  while (!runValues.empty()) {
    const auto [slot, value] = std::move(runValues.back());
    runValues.pop_back();
    runSlots[slot] = nullptr;
  }
  current = nullptr;
}

Engine& Engine::Current() {
  if (!current) throw std::logic_error("the engine is not running");
  return *current;
}

void Engine::DefineScene(std::string name, std::function<void(Scene&)> build) {
  sceneBuilders[std::move(name)] = std::move(build);
}

void Engine::RunFrame() {
  AdvanceTime();
  OnFrameBegin();
  StartNewcomers();
  for (; fixedStepDebt + kTimeSlack >= kFixedStepSeconds; fixedStepDebt -= kFixedStepSeconds) {
    Run(fixedSteps);
  }
  Run(frames);
  UpdateTimers();
  RunState<RoutineRunner>().Update();
  UpdateTweens();
  DestroyDoomed();
  LoadPendingScene();
  StartNewcomers();
  Run(lateFrames);
  DestroyDoomed();
  OnFrameEnd();
}

void Engine::AdvanceTime() {
  const double real = clock.Seconds() - clockStart;
  const double passed = real - std::exchange(time.real, real);
  const double scaled = std::min(passed, kLongestFrame) * time.scale;
  time.unscaledDelta = static_cast<float>(passed);
  time.delta = static_cast<float>(scaled);
  time.game += scaled;
  fixedStepDebt += scaled;
  ++time.frame;
}

void Engine::Enlist(Component& component) {
  if (!component.started) {
    newcomers.emplace_back(component);
    return;
  }
  for (BeatList* list : {&fixedSteps, &frames, &lateFrames}) {
    if ((component.listed | component.unwanted) & list->beat) continue;
    component.listed |= list->beat;
    list->components.emplace_back(component);
  }
}

// By index here and below, since the hooks add to the lists.
void Engine::StartNewcomers() {
  for (std::size_t i = 0; i < newcomers.size(); ++i) {
    Component* component = newcomers[i].Get();
    if (!component || !component->live || component->started) continue;
    component->started = true;
    Enlist(*component);
    component->Call(&Component::OnStart);
  }
  newcomers.clear();
}

void Engine::Run(BeatList& list) {
  auto& components = list.components;
  for (std::size_t i = 0; i < components.size(); ++i) {
    Component* component = components[i].Get();
    if (component && component->live) component->Call(list.hook);
  }
  std::erase_if(components, [&](const Ref<Component>& listed) {
    Component* component = listed.Get();
    if (!component) return true;
    if (component->live && !(component->unwanted & list.beat)) return false;
    component->listed &= ~list.beat;
    return true;
  });
}

void Engine::DestroyDoomed() {
  for (std::size_t i = 0; i < doomed.size(); ++i) {
    if (Node* node = doomed[i].Get()) node->DestroyNow();
  }
  doomed.clear();
}

void Engine::LoadPendingScene() {
  if (!pendingScene) return;
  const std::string name = *std::exchange(pendingScene, std::nullopt);
  const auto builder = sceneBuilders.find(name);
  if (builder == sceneBuilders.end()) {
    LogError("There is no scene '{}'", name);
    return;
  }
  scene->root.DestroyNow();
  // The holes that each scene leaves in the heap would otherwise stay with the process for good.
  malloc_trim(0);
  scene = std::make_unique<Scene>(name, root);
  try {
    builder->second(*scene);
  } catch (...) {
    LogCurrentException();
  }
}

void Engine::ForEachComponent(const std::function<void(Component&)>& visit) {
  std::vector<Component*> all;
  root.CollectComponents(all);
  for (Component* component : all) {
    if (!component->node->IsActive()) continue;
    try {
      visit(*component);
    } catch (...) {
      LogCurrentException();
    }
  }
}

// A phone pauses the application that it covers, so the two always come together.
void Engine::SetFocus(bool focused) {
  if (std::exchange(hasFocus, focused) == focused) return;
  ForEachComponent([focused](Component& component) { component.OnFocus(focused); });
  ForEachComponent([focused](Component& component) { component.OnPause(!focused); });
}

void Engine::Quit() {
  if (std::exchange(hasQuit, true)) return;
  ForEachComponent([](Component& component) { component.OnQuit(); });
  OnFrameEnd();
  shuttingDown = true;
}
