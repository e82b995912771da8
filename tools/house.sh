# What the commands share: installing, building, packing, the local servers. Sourced by them.
set -uo pipefail
cd "$(dirname "$(readlink -f "${BASH_SOURCE[0]}")")/.."

say() { printf '%s\n' "$*" >&2; }
stop() {
  say "$*"
  exit 1
}

# A file as whoever calls a command names it, from where he stands.
callers() {
  case "$1" in
    /*) printf '%s' "$1" ;;
    *) [ "$OLDPWD" = "$PWD" ] && printf '%s' "$1" || printf '%s/%s' "$OLDPWD" "$1" ;;
  esac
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

# progress NAME: what lines such as "[12/700] Building" tell, in one line that renews itself; where that can't be
# seen, in a line for each tenth.
progress() {
  local name=$1 line now tenth last=""
  while IFS= read -r line; do
    [[ $line =~ ^\[([0-9]+)/([0-9]+)\]\ (Building|Linking|Packing) ]] || continue
    now="$name ${BASH_REMATCH[1]} of ${BASH_REMATCH[2]}" tenth=$((10 * BASH_REMATCH[1] / BASH_REMATCH[2]))
    if [ -t 2 ]; then
      printf '%s\r' "$now" >&2
    elif [ "$tenth" != "$last" ]; then
      say "$now"
    fi
    last=$tenth
  done
  [ -z "$last" ] || [ ! -t 2 ] || say
}

# take_turn PRESET: of several commands one builds it, or packs with it, and the others wait. The turn ends with
# the command, too.
take_turn() {
  exec 9>"build/$1.lock" || exit 1
  flock -w 1 9 || { say "wait: another command is building"; flock 9; }
}
end_turn() { exec 9>&-; }

# build PRESET TARGET...: tells only of work that there is.
build() {
  local preset=$1 log=build/$1.log home
  shift
  mkdir -p build 2>/dev/null && [ -w build ] || stop "Can't write to $PWD/build: use a checkout of your own."
  take_turn "$preset"
  # A checkout that was moved or copied has brought along what was built in its old place.
  home=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "build/$preset/CMakeCache.txt" 2>/dev/null)
  if [ ! -f "build/$preset/build.ninja" ] || [ ! "$home" -ef . ]; then
    rm -rf "build/$preset"
    cmake --preset "$preset" >"$log" 2>&1 || stop "Configuring failed: see $log"
  fi
  cmake --build "build/$preset" --target "$@" 2>&1 | tee "$log" | progress "build: $preset"
  [ "${PIPESTATUS[0]}" = 0 ] ||
    { grep -m 20 -E 'error|FAILED' "$log" >&2; stop "Building failed: see $log"; }
  end_turn
}

# Everything the game shows and the servers ship, from content/ into build/content/.
pack_content() {
  build release pack server
  take_turn release
  build/release/pack content build/content --server build/release/server | progress pack ||
    stop "Packing failed."
  end_turn
}

# game_settings READY: what the game has to know of the servers that wrote this file. They count as those of the
# office, where the game shows its developers' tools, unless `server_type` says 4, the players' own.
game_settings() {
  local address
  address=http://127.0.0.1:$(grep -o '"http":[0-9]*' "$1" | grep -o '[0-9]*')
  printf '{"game":"%s","content":"%s/",%s,"urlType":%s,"log":"on"}\n' "$address" "$address" \
    "$(grep -oE '"(authority|mail\.[a-z]+)":("[^"]*"|[0-9]+)' "$1" | paste -sd,)" "${server_type:-2}"
}

# start_servers FOLDER [OPTIONS]: on this machine, with their files in FOLDER; `settings` is then the
# file that tells the game where they are.
server="" settings="" watcher=""
start_servers() {
  local data=$1/server ready=$1/server/ready.json log=$1/server/log.txt old wait
  shift
  mkdir -p "$data" || exit 1
  settings=$data/settings.json
  old=$(stat -c %z "$ready" 2>/dev/null)
  # Until the server holds the folder, nothing in it is touched: a game may be running there. In a session of its
  # own it doesn't hear Ctrl-C, which is for the game.
  setsid build/release/server --content build/content/server --data "$data" --ready "$ready" --log "$log" \
    --with-parent "$@" &
  server=$!
  disown  # the watcher tells of its end, and not the shell
  for ((wait = 0; wait < 100; ++wait)); do
    # Another start's server may have got the folder in the meantime, and be ready there.
    [ "$(stat -c %z "$ready" 2>/dev/null)" != "$old" ] && grep -q "\"process\":$server," "$ready" && break
    kill -0 $server 2>/dev/null || { server=""; exit 1; }  # it has said why
    sleep 0.05
  done
  [ $wait -lt 100 ] || stop "The local server did not get ready within 5 s."
  (umask 077 && game_settings "$ready" >"$settings") || stop "Can't write $settings."  # a password stands in it
  # Ctrl-C ends the waiting, too.
  { await_end $server; kill -0 $server 2>/dev/null || say "The local server has ended. Its log: $log"; } &
  watcher=$!
}
await_end() { tail -f -s 0.1 --pid="$1" /dev/null >/dev/null 2>&1; }
# end_servers: fails when they had ended before.
end_servers() {
  [ -n "$server" ] || return 0
  kill "$watcher" 2>/dev/null
  kill "$server" 2>/dev/null || return 1
  await_end "$server"
}
