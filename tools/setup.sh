# Sourced by play, test and bench: brings what a build needs and builds one of the two trees.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."
export HOME=${HOME:-$(getent passwd "$(id -u)" | cut -d: -f6)}

packages=(
  g++ cmake ninja-build mold ccache pkg-config                                      # building
  libglm-dev libfmt-dev libssl-dev libpugixml-dev nlohmann-json3-dev                # base, layouts, JSON
  libsdl2-dev libsdl2-image-dev                                                     # window, input, pictures
  libgles-dev libegl-mesa0 libgl1-mesa-dri                                          # drawing, also without a graphics card
  libfreetype-dev libharfbuzz-dev libicu-dev                                        # text in sixteen languages
  fonts-dosis fonts-noto-core fonts-noto-cjk fonts-woowa-bm                         # and its letters
  libsdl2-mixer-dev libvorbis-dev                                                   # sound
  libcurl4-openssl-dev ca-certificates                                              # the web
  libprotobuf-dev protobuf-compiler                                                 # messages
  libsqlite3-dev libcpp-httplib-dev                                                 # the server
  libgtest-dev libgmock-dev                                                         # tests
  libstb-dev                                                                        # packing of atlases
)
painting=(librsvg2-dev libcairo2-dev libpng-dev fonts-dosis)                          # only for making pictures
band=(fluidsynth musescore-general-soundfont-small vorbis-tools)                      # only for making sounds

# need PACKAGE ...: installs what is missing.
need() {
  local missing=() package as
  for package in "$@"; do
    dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing+=("$package")
  done
  [ ${#missing[@]} -gt 0 ] || return 0
  if [ "$(id -u)" = 0 ]; then as=(); elif sudo -n true 2>/dev/null; then as=(sudo); else as=(false); fi
  if [ "${as[*]-}" = false ]; then
    echo "Please install what is missing: sudo apt-get install --no-install-recommends ${missing[*]}" >&2
    exit 1
  fi
  echo "Installing ${#missing[@]} Debian packages; this happens once." >&2
  "${as[@]}" apt-get update -qq
  "${as[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
}
need "${packages[@]}"

# build release|checked [target ...]
build() {
  local tree=$1 type=Release log
  shift
  [ "$tree" = checked ] && type=Checked
  log=build/$tree.log
  mkdir -p build
  echo "Building ($tree) ..." >&2
  if ! { [ -e "build/$tree/build.ninja" ] || cmake -S . -B "build/$tree" -G Ninja -DCMAKE_BUILD_TYPE=$type; } >"$log" 2>&1 ||
     ! cmake --build "build/$tree" --target "${@:-all}" >>"$log" 2>&1; then
    grep -vE '^\[[0-9]+/[0-9]+\]' "$log" | head -n 60 >&2
    echo "The build failed; all of it stands in $log." >&2
    exit 1
  fi
}

# pictures [show PATH [PICTURE]]: paints what has changed in content/art; then, if asked, a sheet to look at.
pictures() {
  local icons=${XDG_CACHE_HOME:-$HOME/.cache}/kestrune/icons-1 package
  need "${painting[@]}"
  if [ ! -e "$icons/game-icons.json" ]; then
    command -v npm >/dev/null || need npm
    echo "Fetching two packages of icons; this happens once." >&2
    mkdir -p "$icons"
    for package in fluent-emoji-flat@1.2.6 game-icons@1.2.4; do
      (cd "$icons" && tar -xzOf "$(npm pack --silent "@iconify-json/$package")" package/icons.json >"${package%@*}.part")
      rm -f "$icons"/*.tgz
      mv "$icons/${package%@*}.part" "$icons/${package%@*}.json"
    done
  fi
  [ -e build/release/art ] || rm -f build/release/build.ninja   # configured before the libraries were there
  build release art
  build/release/art "$icons" "$@"
}

# sounds [show PATH [PICTURE]]: makes what has changed in content/sound and content/music; then, if asked, a spectrogram.
sounds() {
  build release sounds
  if build/release/sounds --due; then need "${band[@]}"; fi
  build/release/sounds
  [ "${1-}" = show ] || return 0
  need sox
  sox "build/content/Sound/$2.ogg" -n spectrogram -o "${3-build/sound.png}"
}
