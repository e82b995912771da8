/*
 * Collects the measures that other files declare and runs each chosen one in a fresh process of
 * this same program. Their constructors add them to one list while static objects are built; main
 * sorts it, picks by name and starts a child with --only for each. The child takes that single
 * measure, prints its line and tells by its exit status whether the limit holds. Names must
 * differ, as the child finds its measure by name alone.
 */
#include "Measure.h"

#include <cstdio>
#include <ctime>
#include <fstream>
#include <sys/wait.h>
#include <unistd.h>
#include <vector>

static std::vector<const Measure*>& all() {
  // Built on first use: measures in other files register during static initialization, whose order
  // between files isn't fixed.
  static std::vector<const Measure*> measures;
  return measures;
}

Measure::Measure(std::string name, double limit, std::function<double()> take)
    : name(std::move(name)), limit(limit), take(std::move(take)) {
  // The list keeps the address, so a measure must stay where it was built.
  all().push_back(this);
}

static double millisecondsOf(clockid_t clock) {
  timespec time{};
  clock_gettime(clock, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}
double processorMilliseconds() {
  return millisecondsOf(CLOCK_PROCESS_CPUTIME_ID);
}
double threadMilliseconds() {
  return millisecondsOf(CLOCK_THREAD_CPUTIME_ID);
}

double residentMegabytes() {
  std::ifstream status("/proc/self/statm");
  double total = 0, resident = 0;
  status >> total >> resident;
  return resident * static_cast<double>(sysconf(_SC_PAGESIZE)) / 1e6;
}

static bool holds(const Measure& measure) try {
  const double value = measure.take();
  // Written as a negated comparison so that a NaN fails too; a limit of 0 never fails.
  const bool fails = measure.limit > 0 && !(value <= measure.limit);
  std::printf(measure.limit > 0 ? "%s, %.2f, %.2f%s\n" : "%s, %.2f\n", measure.name.c_str(), value,
              measure.limit, fails ? "  too much" : "");
  return !fails;
} catch (const std::exception& failure) {
  std::printf("%s, not measured: %s\n", measure.name.c_str(), failure.what());
  return false;
}

// In a process of its own, so that none finds what another has left in memory.
static bool holdsAlone(const char* program, const Measure& measure) {
  const pid_t child = fork();
  if (child == 0) {
    execl("/proc/self/exe", program, "--only", measure.name.c_str(), nullptr);
    _exit(1);
  }
  int status = 1;
  // A child that crashed or was killed has a status other than 0 and counts as missed.
  return child > 0 && waitpid(child, &status, 0) == child && status == 0;
}

// Takes every measure, or those whose name holds one of the given words.
int main(int count, char** words) {
  std::sort(all().begin(), all().end(), [](const Measure* a, const Measure* b) { return a->name < b->name; });
  int missed = 0, taken = 0;
  const bool only = count == 3 && words[1] == std::string("--only");
  for (const Measure* measure : all()) {
    const auto named = [&](const char* word) { return measure->name.find(word) != std::string::npos; };
    if (only && measure->name == words[2]) return !holds(*measure);
    if (only || (count > 1 && std::none_of(words + 1, words + count, named))) continue;
    ++taken;
    missed += !holdsAlone(words[0], *measure);
  }
  if (taken == 0) std::fprintf(stderr, "there is no measure of that name\n");
  return missed > 0 || taken == 0;
}
