# What the commands in the root share. Sourced; leaves the caller in the project's root.
set -euo pipefail
CALLER_DIR=$PWD
cd "$(dirname "${BASH_SOURCE[0]}")/.."
source tools/packages.sh
JOBS=${JOBS:-$(nproc)}

# Clones on one machine share what any of them has compiled.
export CCACHE_BASEDIR=$PWD CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1 CCACHE_MAXSIZE=${CCACHE_MAXSIZE:-20G}

step() { printf '== %s\n' "$*" >&2; }
fail() {
    printf '%s\n' "$*" >&2
    exit 1
}

# install_packages [MORE…]
install_packages() {
    command -v dpkg-query >/dev/null || return 0 # elsewhere CMake names what is missing
    local installed missing=() package as_root=()
    installed=$(dpkg-query -W -f='${db:Status-Status} ${Package}\n' "${PACKAGES[@]}" "$@" 2>/dev/null || true)
    for package in "${PACKAGES[@]}" "$@"; do
        grep -qxF "installed $package" <<<"$installed" || missing+=("$package")
    done
    [ ${#missing[@]} -eq 0 ] && return 0
    step "Installing ${missing[*]}"
    [ "$(id -u)" -eq 0 ] || as_root=(sudo)
    "${as_root[@]}" timeout 300 apt-get update -q >&2 || true
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive timeout 1500 \
        apt-get install -y -q --no-install-recommends "${missing[@]}" >&2 ||
        fail "Could not install the packages. As root, run: apt-get install ${missing[*]}"
}

# take_machine WHAT: waits until no other clone runs something that needs all cores, and keeps them out until the end.
take_machine() {
    local lock=/tmp/yurbel-garden.lock
    (umask 0 && : >>"$lock") 2>/dev/null || true
    exec {machine}<"$lock"
    if ! flock -n "$machine"; then
        step "Waiting for $(cat "$lock")"
        flock "$machine"
    fi
    { echo "$1 in $PWD" >"$lock"; } 2>/dev/null || true
}

# configure PRESET
configure() {
    step "Setting up the $1 build"
    timeout -k 2 300 cmake --preset "$1" --log-level=WARNING >/dev/null ||
        fail "CMake failed: install what it names above, then try again."
}

# build PRESET [TARGET…]
build() {
    local preset=$1
    shift
    [ -f "build/$preset/build.ninja" ] || configure "$preset"
    step "Building ${*:-everything} ($preset)"
    timeout -k 2 3000 ninja -C "build/$preset" -j "$JOBS" -l "$((2 * $(nproc)))" "$@" >&2 ||
        fail "The build failed: mend the first error above, then try again."
}

# Builds Assets/ into build/content, which the game ships, and with tests/content/Assets/ into build/test-content.
build_content() {
    build release yurbel-assets
    step "Building the content"
    timeout -k 2 900 build/release/yurbel-assets build/content-cache . build/content tests/content build/test-content ||
        fail "The content has faults: mend the files named above, then try again."
}
