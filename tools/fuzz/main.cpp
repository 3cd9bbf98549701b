// libFuzzer's way into the targets of tests/fuzz; scripts/fuzz runs it. libFuzzer leaves options
// with two dashes to us: --list, --target=<name>, and after that --seeds=<folder to fill>.
#include <fmt/format.h>

#include <cstdlib>
#include <span>

#include "engine/log.h"
#include "engine/random.h"
#include "fuzz/fuzz_target.h"
#include "platform/files.h"

namespace {

// libFuzzer's entry points have no other way to share it.
FuzzTarget* target = nullptr;

void WriteSeeds(const std::filesystem::path& folder) {
  int count = 0;
  for (const std::string& seed : target->Seeds()) {
    WriteWholeFile(folder / fmt::format("seed-{}", ++count), seed);
  }
}

}  // namespace

extern "C" {

std::size_t LLVMFuzzerMutate(char* data, std::size_t size, std::size_t maxSize);

int LLVMFuzzerInitialize(int* argc, char*** argv) {
  SetLogLevel(LogLevel::Off);
  for (const std::string argument : std::span(*argv, *argc)) {
    const std::string value = argument.substr(argument.find('=') + 1);
    if (argument == "--list") {
      for (const auto& [name, make] : FuzzTargets()) fmt::print("{}\n", name);
      std::exit(EXIT_SUCCESS);
    }
    if (argument.starts_with("--target=") && FuzzTargets().contains(value)) {
      target = FuzzTargets().at(value)().release();
      std::atexit([] { delete target; });
    }
    if (argument.starts_with("--seeds=") && target) WriteSeeds(value);
  }
  if (target) return 0;
  fmt::print(stderr, "Give --target= one of the names that --list shows\n");
  std::exit(EXIT_FAILURE);
}

int LLVMFuzzerTestOneInput(const char* data, std::size_t size) {
  target->Feed({data, size});
  return 0;
}

std::size_t LLVMFuzzerCustomMutator(char* data, std::size_t size, std::size_t maxSize,
                                    unsigned seed) {
  Random random(seed);
  if (random.Int(0, 4) == 0) return LLVMFuzzerMutate(data, size, maxSize);
  return Mutate({data, size}, random).copy(data, maxSize);
}

}  // extern "C"
