/*
 * Holds the facts about the machine in one shared state and answers questions from it. Without
 * recognise() the facts keep their defaults or what callers set, the network counts as present and
 * no browser opens. recognise() fills in system, locale and id, then sets hasPerson, which lets
 * reaches() look at the real interfaces and openAddress() start a browser. Storage and memory are
 * asked of the system at each call.
 */
#include "engine/Device.h"

#include <SDL_misc.h>
#include <fstream>
#include <ifaddrs.h>
#include <net/if.h>
#include <netdb.h>
#include <openssl/rand.h>
#include <sys/statvfs.h>
#include <sys/utsname.h>
#include <unistd.h>

#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Static.h"
#include "engine/Storage.h"

namespace engine {
namespace {

struct State {
  DeviceFacts facts;
  bool hasPerson = false;
  bool quits = false;
  bool hasNetwork = true;
  double asksNetworkAt = 0;
  std::string lastAddress;
};
Static<State> state;

constexpr std::pair<std::string_view, const char*> languages[] = {
    {"ar", "Arabic"},     {"cs", "Czech"},      {"da", "Danish"},    {"de", "German"},     {"es", "Spanish"},
    {"fi", "Finnish"},    {"fr", "French"},     {"hu", "Hungarian"}, {"id", "Indonesian"}, {"it", "Italian"},
    {"ja", "Japanese"},   {"ko", "Korean"},     {"nb", "Norwegian"}, {"nl", "Dutch"},      {"pl", "Polish"},
    {"pt", "Portuguese"}, {"ru", "Russian"},    {"sv", "Swedish"},   {"th", "Thai"},       {"tr", "Turkish"},
    {"uk", "Ukrainian"},  {"vi", "Vietnamese"}, {"zh", "Chinese"},
};

// "de_AT.UTF-8" tells language and country; "C" and none leave them as they are.
void readLocale(std::string_view locale, DeviceFacts& facts) {
  for (const auto& [code, name] : languages) {
    if (locale.substr(0, 2) == code) facts.language = name;
  }
  if (locale.size() >= 5 && locale[2] == '_') facts.country = locale.substr(3, 2);
}

std::string keptId() {
  constexpr const char* name = "device.id";
  // 16 random bytes as two hex digits each make 32 characters. A kept text of another length is
  // replaced by a new id, one of the right length is reused.
  if (const auto kept = Files::read(name); kept && kept->size() == 32) return *kept;
  unsigned char random[16];
  RAND_bytes(random, sizeof(random));
  std::string id;
  for (const unsigned char byte : random) id += fmt::format("{:02x}", byte);
  Files::write(name, id);
  return id;
}

// What lies on this machine is reached by the loopback alone, everything else by another interface that
// has its cable or radio.
bool hasNetworkTo(std::string_view host) {
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return true;  // nobody knows
  bool isHere = host == "localhost", hasLoopback = false, hasOther = false;
  for (const ifaddrs* each = all; each; each = each->ifa_next) {
    char address[NI_MAXHOST];
    // Entries without an address, or with one that has no numeric host form, tell nothing here and
    // are passed over.
    if (!each->ifa_addr || getnameinfo(each->ifa_addr, sizeof(sockaddr_in6), address, sizeof(address),
                                       nullptr, 0, NI_NUMERICHOST) != 0) {
      continue;
    }
    // An address of any of this machine's own interfaces counts as here, not just the loopback's.
    isHere |= host == address;
    // Both flags are needed: an interface can be switched on yet have no link.
    constexpr unsigned int works = IFF_UP | IFF_RUNNING;
    if ((each->ifa_flags & works) == works) (each->ifa_flags & IFF_LOOPBACK ? hasLoopback : hasOther) = true;
  }
  freeifaddrs(all);
  return isHere ? hasLoopback : hasOther;
}

}  // namespace

DeviceFacts& Device::facts() {
  return state->facts;
}

std::int64_t Device::freeStorage() {
  struct statvfs disk;
  const std::int64_t most = facts().freeStorage;
  // Without a folder or an answer from the system, the fact itself is the result.
  if (Files::folder().empty() || statvfs(Files::folder().c_str(), &disk) != 0) return most;
  // f_bavail counts the blocks open to ordinary users, in units of f_frsize, so the product is
  // bytes.
  return std::min(most, static_cast<std::int64_t>(disk.f_bavail) * static_cast<std::int64_t>(disk.f_frsize));
}

void Device::recognise() {
  utsname system;
  if (uname(&system) == 0) facts().system = fmt::format("{} {}", system.sysname, system.release);
  // LC_ALL comes second so that it overrides LANG, as it does elsewhere on the system.
  for (const char* variable : {"LANG", "LC_ALL"}) {
    if (const char* locale = std::getenv(variable)) readLocale(locale, facts());
  }
  facts().id = keptId();
  state->hasPerson = true;
}

bool Device::reaches(std::string_view url) {
  // Looks at the interfaces at most once a second and keeps the answer in between. Real time is
  // used, so the checks go on while scaled time stands still.
  if (state->hasPerson && Clock::realNow() >= state->asksNetworkAt) {
    const std::string_view host = url.substr(std::min(url.find("//") + 2, url.size()));
    // Cuts port and path off: "example.com:8080/a" leaves "example.com".
    state->hasNetwork = hasNetworkTo(host.substr(0, host.find_first_of(":/")));
    state->asksNetworkAt = Clock::realNow() + 1;
  }
  return facts().online && state->hasNetwork;
}

std::int64_t Device::memoryUsed() {
  std::int64_t whole = 0, resident = 0;
  // The first two numbers there are the program's whole and resident size, both in pages.
  std::ifstream("/proc/self/statm") >> whole >> resident;
  return resident * sysconf(_SC_PAGESIZE);
}

std::int64_t Device::memoryBuiltIn() {
  return static_cast<std::int64_t>(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE);
}

void Device::openAddress(const std::string& url) {
  state->lastAddress = url;
  Log::write("open " + url);
  const bool isPage = url.starts_with("https://") || url.starts_with("http://") || url.starts_with("mailto:");
  // The address is recorded and logged in every run; only a person's run opens it, and only for
  // web and mail addresses.
  if (state->hasPerson && isPage && SDL_OpenURL(url.c_str()) != 0) Log::warning("no browser opened the page");
}

const std::string& Device::lastAddress() {
  return state->lastAddress;
}

void Device::quit() {
  state->quits = true;
}

bool Device::quits() {
  return state->quits;
}

}  // namespace engine
