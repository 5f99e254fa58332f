# Shared by the scripts: finds the .NET SDK, installs missing system packages and opens a virtual display.

root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
run_folder="$root/.run"
mkdir -p "$run_folder"

# Text in the game never depends on the system's language data, so a machine without it is fine.
export DOTNET_SYSTEM_GLOBALIZATION_INVARIANT=1 DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1

fail() {
  echo "$*" >&2
  exit 1
}

require_sdk() {
  [ -x "$(command -v dotnet)" ] || PATH="$PATH:${DOTNET_ROOT:-$HOME/.dotnet}:/usr/share/dotnet:/usr/lib/dotnet:/usr/local/share/dotnet"
  dotnet --list-sdks 2>/dev/null | grep -q '^10\.' ||
    fail "The .NET 10 SDK is missing. Get it from https://dotnet.microsoft.com/download/dotnet/10.0 and start again."
  # To .NET they are patterns, lists or codes for other characters.
  case "$root" in
    *[\;\*\?:\\\|\"]* | *@\(* | *%[0-9A-Fa-f][0-9A-Fa-f]*)
      fail ".NET can't build or start a game in a folder with ; * ? : \\ | \" @( or a code such as %20 in its name. Rename it: $root" ;;
  esac
}

has_display() {
  [ "$(uname)" != Linux ] || [ -n "${DISPLAY:-}${WAYLAND_DISPLAY:-}" ]
}

has_library() {
  /sbin/ldconfig -p | grep -q "$1"
}

# Names the Debian packages that this machine lacks.
missing_packages() {
  [ -e /etc/ssl/certs/ca-certificates.crt ] || echo ca-certificates
  has_library libssl.so || echo openssl
  has_library libstdc++.so.6 || echo libstdc++6
  has_library libGL.so.1 || echo libgl1
  has_library libEGL.so.1 || echo libegl1
  has_library libXcursor.so.1 || echo libxcursor1
  has_library libXi.so.6 || echo libxi6
  has_library libXrandr.so.2 || echo libxrandr2
}

missing_display() {
  has_display || [ -n "$(command -v Xvfb)" ] || echo xvfb
}

# install_packages [PACKAGE]: what the game always needs and, where that is missing, one more
install_packages() {
  [ "$(uname)" = Linux ] && [ -n "$(command -v apt-get)" ] || return 0
  local missing
  missing=$(echo $(missing_packages) "$@")
  [ -n "$missing" ] || return 0

  local as_root=
  if [ "$(id -u)" != 0 ]; then
    sudo -n true 2>/dev/null || fail "Some system packages are missing. Install them with: sudo apt-get install -y $missing"
    as_root="sudo -n"
  fi

  echo "Installing system packages: $missing"
  { $as_root apt-get update && $as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends $missing; } \
    >"$run_folder/packages.log" 2>&1 </dev/null || { tail -20 "$run_folder/packages.log"; fail "Installing failed."; }
}

# The virtual display ends with this script, or with the program that takes the script's place.
open_display() {
  has_display && return
  [ -n "$(command -v Xvfb)" ] || fail "There is no display, and Xvfb, which makes a virtual one, is not installed."
  echo "No display found: using a virtual one. Screenshots (--shot) show what is on it." >&2
  local number="$run_folder/display.$$"
  mkfifo "$number"
  # A session of its own keeps Ctrl+C from ending the display before the game.
  setsid bash -c 'Xvfb -displayfd 3 -screen 0 1280x1024x24 -nolisten tcp 3>"$1" & tail --pid="$2" -f /dev/null; kill $!' \
    display "$number" $$ >/dev/null 2>&1 </dev/null &
  DISPLAY=":$(head -n 1 "$number")"
  rm "$number"
  [ "$DISPLAY" != : ] || fail "The virtual display did not start."
  # Nobody listens there either, and looking for loudspeakers and desktops writes a page of errors.
  export DISPLAY SDL_VIDEO_DRIVER=x11 SDL_AUDIO_DRIVER="${SDL_AUDIO_DRIVER:-dummy}"
}
