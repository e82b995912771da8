#include "engine/Trace.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <exception>
#include <execinfo.h>

namespace engine {
namespace {

struct Places {
  void* list[40];
  int count = 0;
  [[gnu::noinline]] void take() { count = backtrace(list, std::size(list)); }
};
thread_local Places thrown;  // where this thread's latest failure began

std::string nameOf(void* place) {
  Dl_info info{};
  if (dladdr(place, &info) == 0) return "?";
  if (!info.dli_sname) {
    const std::string_view file = info.dli_fname;
    return fmt::format("{}+{:#x}", file.substr(file.rfind('/') + 1),
                       static_cast<char*>(place) - static_cast<char*>(info.dli_fbase));
  }
  const std::unique_ptr<char, decltype(&std::free)> plain(
      abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, nullptr), std::free);
  return plain ? plain.get() : info.dli_sname;
}

}  // namespace

std::string trace() {
  // Finding a name takes long; a failure that comes back each frame has them already.
  thread_local std::unordered_map<void*, std::string> names;
  Places here;
  if (!std::current_exception()) here.take();
  const Places& places = here.count > 0 ? here : thrown;
  std::string text;
  for (int i = 2; i < places.count; ++i) {  // the first two took them
    const auto [name, isNew] = names.try_emplace(places.list[i]);
    if (isNew) name->second = nameOf(places.list[i]);
    text += name->second + "\n";
  }
  return text;
}

}  // namespace engine

// Stands in front of the language's own, which it calls: once a failure is caught, the way to it is gone.
extern "C" void __cxa_throw(void* thing, void* type, void (*destroy)(void*)) {
  static const auto real = reinterpret_cast<decltype(&__cxa_throw)>(dlsym(RTLD_NEXT, "__cxa_throw"));
  engine::thrown.take();
  real(thing, type, destroy);
  __builtin_unreachable();
}
