# What the commands share: installing, building, packing, the local servers. Sourced by them.
set -uo pipefail
cd "$(dirname "$(readlink -f "${BASH_SOURCE[0]}")")/.."

say() { printf '%s\n' "$*" >&2; }
stop() {
  say "$*"
  exit 1
}

# Debian packages that are missing, in one go.
install_packages() {
  local missing
  missing=$(grep -v '^#' tools/packages.txt | while read -r name; do
    dpkg-query -W -f='${Status}' "$name" 2>/dev/null | grep -q 'ok installed' || echo "$name"
  done)
  [ -n "$missing" ] || return 0
  say "install: $(echo $missing)"
  local root=()
  if [ "$(id -u)" != 0 ]; then
    command -v sudo >/dev/null || stop "These packages are missing; install them as root: apt-get install $(echo $missing)"
    root=(sudo)
  fi
  mkdir -p build
  "${root[@]}" apt-get update -qq >build/install.log 2>&1
  DEBIAN_FRONTEND=noninteractive "${root[@]}" apt-get install -y --no-install-recommends $missing \
    >>build/install.log 2>&1 || stop "Installing failed (no network?): see build/install.log"
}

# build PRESET TARGET...
build() {
  local preset=$1 log=build/$1.log
  shift
  mkdir -p build
  if [ ! -f "build/$preset/build.ninja" ]; then
    cmake --preset "$preset" >"$log" 2>&1 || stop "Configuring failed: see $log"
  fi
  if ! cmake --build "build/$preset" --target "$@" -- -n 2>/dev/null | tail -n 1 | grep -q 'no work to do'; then
    say "build: $preset"
  fi
  cmake --build "build/$preset" --target "$@" >"$log" 2>&1 ||
    { grep -m 20 -E 'error|FAILED' "$log" >&2; stop "Building failed: see $log"; }
}

# Everything the game shows and the servers ship, from content/ into build/content/.
pack_content() {
  build release pack server
  build/release/pack content build/content --server build/release/server || stop "Packing failed."
}
