# Sourced by play, test, bench and the tools: installs what a build needs, and builds one of the two trees.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."
export HOME=${HOME:-$(getent passwd "$(id -u)" | cut -d: -f6)}

packages=(
  g++ cmake ninja-build mold ccache pkg-config                                      # building
  libglm-dev libfmt-dev libssl-dev libpugixml-dev nlohmann-json3-dev                # base, layouts, JSON
  libsdl2-dev libsdl2-image-dev                                                     # window, input, pictures
  libgles-dev libegl-mesa0 libgl1-mesa-dri                                          # drawing, also without a graphics card
  libfreetype-dev libharfbuzz-dev libicu-dev                                        # text in sixteen languages
  libsdl2-mixer-dev libvorbis-dev                                                   # sound
  libcurl4-openssl-dev ca-certificates                                              # the web
  libprotobuf-dev protobuf-compiler                                                 # messages
  libsqlite3-dev libcpp-httplib-dev                                                 # the server
  libgtest-dev libgmock-dev                                                         # tests
  librsvg2-dev libcairo2-dev libpng-dev libstb-dev                                  # painting pictures
)
letters=(fonts-dosis fonts-noto-core fonts-noto-cjk fonts-woowa-bm)                     # the game's fonts
band=(fluidsynth musescore-general-soundfont-small vorbis-tools)                      # only for making sounds

# follow WHAT: reads the output of a command and shows its progress and the remaining time in one line.
follow() {
  local what=$1 line done=0 of=0 before=0 part began next=0
  tell() { if [ -t 2 ]; then printf '\r%s\033[K' "$1"; else echo "$1"; fi >&2; }
  while IFS= read -r line; do
    case $line in
      '['*/*']'*) line=${line#[} done=${line%%/*} line=${line#*/} of=${line%%]*} ;;
      dlstatus:*) line=${line#*:*:} of=200 done=${line%%[.:]*} ;; # apt fetches …
      pmstatus:*) line=${line#*:*:} of=200 done=$((100 + ${line%%[.:]*})) ;; # … and installs, in percent
      *) continue ;;
    esac
    ((of == before)) || before=$of began=$SECONDS
    [ -t 2 ] || ((SECONDS >= next)) || continue
    next=$((SECONDS + 10)) part=$((SECONDS - began))
    line="$what: $((done * 100 / of)) %"
    if ((part > 4 && done > 0)); then line+=", $((part * (of - done) / done)) s left"; fi
    tell "$line"
  done
  ((next == 0)) || { tell "$what: done"; [ ! -t 2 ] || echo >&2; }
}

sudo=
[ "$(id -u)" = 0 ] || sudo=sudo

# Whether packages can be installed. Asks for the password if sudo needs it.
may_install() {
  [ -n "$sudo" ] || return 0
  command -v sudo >/dev/null || return 1
  ! sudo -n true 2>/dev/null || return 0
  [ -t 0 ] || return 1
  echo "Some Debian packages are missing. To install them, sudo needs your password." >&2
  sudo -v
}

# need PACKAGE ...: installs missing packages.
need() {
  local missing=() package here
  here=$'\n'$(dpkg-query -W -f='${Package} ${db:Status-Status}\n' "$@" 2>/dev/null || true)$'\n'
  for package in "$@"; do
    [[ $here == *$'\n'"$package installed"$'\n'* ]] || missing+=("$package")
  done
  [ ${#missing[@]} -gt 0 ] || return 0
  if ! may_install; then
    echo "Please install the missing packages as root, then start again:" >&2
    echo "apt-get install --no-install-recommends ${missing[*]}" >&2
    exit 1
  fi
  $sudo apt-get update -qq
  # apt syncs the disk thousands of times, which takes longer while a compiler writes. Once at the end is enough.
  command -v eatmydata >/dev/null || $sudo apt-get install -y -qq --no-install-recommends eatmydata >/dev/null
  $sudo env DEBIAN_FRONTEND=noninteractive eatmydata sh -c 'apt-get install -y -qq --no-install-recommends \
    -o Dpkg::Options::=--force-unsafe-io -o Dpkg::Use-Pty=0 -o APT::Status-Fd=3 "$@" 3>&1 >/dev/null' - "${missing[@]}" |
    follow "Installing Debian packages, once"
  sync
}

# Root installs the rest while compilers work. Everybody else gets all packages at once, so that sudo asks only once.
if [ -n "$sudo" ]; then
  packages+=("${letters[@]}" "${band[@]}")
  command -v npm >/dev/null || packages+=(npm)
fi
need "${packages[@]}"

# On a machine that has never built, ccache has nothing to find. Depend mode then saves a tenth of the time, but other
# work trees can't use its results.
cache=${CCACHE_DIR:-${XDG_CACHE_HOME:-$HOME/.cache}/ccache}
[ -e "$cache" ] || export CCACHE_DEPEND=1

# configure release|checked
configure() {
  local type=Release at_once=OFF
  [ "$1" = checked ] && type=Checked
  # A cache that only holds the game, about two hundred files, doesn't help to build the tests either.
  [ "$(find "$cache" -name '*R' 2>/dev/null | wc -l)" -gt 500 ] || at_once=ON
  flock content cmake -S . -B "build/$1" -G Ninja -DCMAKE_BUILD_TYPE=$type -DAT_ONCE=$at_once # both trees link build/content
}

# The number of compilers: one for each core and two more, or fewer if memory is short, since each takes up to 1.2 GB.
# A container may have less memory than the machine.
compilers() {
  local most=$(($(nproc) + 2)) fit
  fit=$(cat /proc/meminfo /sys/fs/cgroup/memory{.max,/memory.limit_in_bytes} 2>/dev/null | awk '
    /^MemAvailable/           { free = $2 * 1024 }
    /^[0-9]+$/ && $1 < free   { free = $1 }
    END                       { print int(free / 1.2e9) }') || true
  echo $((fit < 1 ? 1 : fit < most ? fit : most))
}

# build release|checked [target ...]
build() {
  local tree=$1 log=build/$1.log
  shift
  mkdir -p build
  if ! { [ -e "build/$tree/build.ninja" ] || configure "$tree"; } >"$log" 2>&1 ||
     ! nice cmake --build "build/$tree" -j "$(compilers)" --target "${@:-all}" 2>&1 | tee -a "$log" | follow "Building"; then
    grep -vE '^\[[0-9]+/[0-9]+\]' "$log" | head -n 60 >&2
    echo "The build failed. Its whole output is in $log." >&2
    exit 1
  fi
}

# Two packages of icons that the pictures are made from.
icons=${XDG_CACHE_HOME:-$HOME/.cache}/kestrune/icons-1
fetch_icons() {
  local package
  [ ! -e "$icons/game-icons.json" ] || return 0
  command -v npm >/dev/null || need npm
  mkdir -p "$icons"
  for package in fluent-emoji-flat@1.2.6 game-icons@1.2.4; do
    (cd "$icons" && tar -xzOf "$(npm pack --silent "@iconify-json/$package")" package/icons.json >"${package%@*}.part")
    rm -f "$icons"/*.tgz
    mv "$icons/${package%@*}.part" "$icons/${package%@*}.json"
  done
}

# Copies the faces that the font files name next to the content.
lay_out_letters() {
  local face
  need "${letters[@]}"
  mkdir -p build/content/faces
  for face in $(grep -ohE '[A-Za-z0-9_-]+\.(otf|ttf|ttc)' content/Fonts/*.xml | sort -u); do
    cp -u "$(find /usr/share/fonts -name "$face")" build/content/faces/
  done
}

paint() { build/release/art "$icons"; }
compose() { # without a name: all
  build/release/sounds --due "$@" || return 0
  need "${band[@]}"
  flock build build/release/sounds "$@"
}

# pictures [show PATH [PICTURE]]: paints changed recipes of content/art; then, if asked, a sheet to look at.
pictures() {
  lay_out_letters
  fetch_icons
  build release art
  paint | follow "Painting pictures"
  [ $# = 0 ] || build/release/art "$icons" "$@"
}

# sounds [show PATH [PICTURE]]: makes changed sounds and music; then, if asked, a spectrogram.
sounds() {
  build release sounds
  compose | follow "Making sounds"
  [ "${1-}" = show ] || return 0
  need sox
  sox "build/content/Sound/$2.ogg" -n spectrogram -o "${3-build/sound.png}"
}

# game PROGRAM ...: builds the programs, and makes pictures and sounds meanwhile. If the folder is read-only, it uses
# the last build.
early=(home "kitchen garden") # all music of the first minutes
game() {
  local log=build/making.log fetching making wanted=()
  if [ ! -w build ] && [ -x "build/release/$1" ]; then return; fi
  mkdir -p build
  [ -e "$icons/game-icons.json" ] || command -v npm >/dev/null || wanted+=(npm)
  [ -e build/content/Sound ] || wanted+=("${band[@]}")
  # In one go, since apt starts slowly.
  { need "${letters[@]}" "${wanted[@]}" && lay_out_letters && fetch_icons; } >$log 2>&1 &
  fetching=$!
  build release art sounds
  { tail -f /dev/null --pid=$fetching && paint && compose "${early[@]}"; } >>$log 2>&1 &
  making=$!
  build release "$@"
  tail -n +1 -s 0.1 --pid=$making -f $log | follow "Making pictures and sounds"
  wait $making || { grep -vE '^(\[[0-9]+/[0-9]+\]|dlstatus:|pmstatus:)' $log >&2; exit 1; }
  { # the rest of the music, in the background; one by one, so that you only wait for the current tune
    renice -n 19 "$BASHPID"
    for tune in content/music/*.txt; do compose "$(basename "$tune" .txt)"; done
  } >>$log 2>&1 &
}
