/*
 * Does the work of singleton.h that needs no template: it turns type names into readable ones,
 * logs what happens to instances and makes the node that a missing instance is added to.
 */
#include "core/singleton.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

#include "core/publish_setting.h"
#include "engine/log.h"
#include "engine/scene.h"

namespace {

bool IsTracing() {
  // Existing() never makes the settings; making them here could lead back into MakeSingletonNode,
  // which asks this very question.
  const auto settings = PublishSetting::Existing();
  return settings && settings->IsLog;
}

}  // namespace

std::string TypeName(const std::type_info& type) {
  // The demangler allocates its result with malloc, hence free as the deleter. It returns null on
  // failure, and the raw name is used instead.
  const std::unique_ptr<char, decltype(&std::free)> name(
      abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), &std::free);
  return name ? name.get() : type.name();
}

void detail::ReportInstanceAfterQuit(const std::type_info& type) {
  LogWarning(
      "[Singleton] Instance '{}' already destroyed on application quit. Won't create again - "
      "returning null.",
      TypeName(type));
}

void detail::ReportSecondInstance() {
  LogError(
      "[Singleton] Something went really wrong  - there should never be more than 1 singleton! "
      "Reopening the scene might fix it.");
}

void detail::ReportPlacedInstance(const Component& instance) {
  if (IsTracing()) LogInfo("[Singleton] Using instance already created: {}", instance.node->name);
}

Node& detail::MakeSingletonNode(const std::type_info& type) {
  Node& node = CurrentScene().root.AddChild("(singleton) " + TypeName(type));
  node.fillsParent = true;
  if (IsTracing()) {
    LogInfo("[Singleton] An instance of {} is needed, so '{}' was made", TypeName(type), node.name);
  }
  return node;
}
