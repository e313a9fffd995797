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
    if ! command -v apt-get >/dev/null; then
        name_missing
        return
    fi
    local missing as_root=()
    missing=$(missing_packages "$@")
    [ -n "$missing" ] || return 0
    [ "$(id -u)" -eq 0 ] || as_root=(sudo)
    step "Asking the system for its packages"
    "${as_root[@]}" timeout 300 apt-get update -q >&2 || true
    if [ -z "$CLANG" ]; then
        # All tests run with 19, so a system that has older and newer ones beside it gives that.
        CLANG=$(apt-cache search --names-only '^clang-19$' | newest_clang)
        [ -n "$CLANG" ] || CLANG=$(apt-cache search --names-only '^clang-[0-9]+$' | newest_clang)
        [ -n "$CLANG${CXX:-}" ] || fail "This system offers no clang from 19 on: install a compiler and name it, as in CXX=g++ ./play"
        missing=$(missing_packages "$@")
    fi
    step "Installing" $missing
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive timeout 1500 \
        apt-get -o DPkg::Lock::Timeout=300 install -y -q --no-install-recommends $missing >&2 ||
        fail "Could not install the packages. As root, run: apt-get install" $missing
}

missing_packages() {
    local packages=("${PACKAGES[@]}" "$@")
    packages=("${packages[@]/-N/-$CLANG}")
    { dpkg-query -W -f='${db:Status-Status} ${Package}\n' "${packages[@]}" 2>/dev/null || true; } |
        sed -n 's/^installed //p' | grep -vxFf - <(printf '%s\n' "${packages[@]}") || true
}

# For systems without apt.
name_missing() {
    local name missing=
    for name in "$(compiler)" "${PROGRAMS[@]}"; do command -v ${name%% *} >/dev/null || missing+=", $name"; done
    for name in "${MODULES[@]}"; do pkg-config --exists "$name" 2>/dev/null || missing+=", $name"; done
    for name in "${HEADERS[@]}"; do
        $(compiler) -x c++ -E - <<<"#include <$name>" >/dev/null 2>&1 || missing+=", $name"
    done
    while read -r name; do
        # The styles of a variable font, from 65536 on, cannot be used.
        fc-list -f '%{index}\n' "$name" 2>/dev/null | grep -xE '[0-9]{1,4}' >/dev/null ||
            missing+=", the font $name (no variable one)"
    done < <(cat Assets/Fonts/*.font)
    [ -z "$missing" ] || fail "Install these, libraries with their headers, then try again: ${missing:2}"
}

compiler() { echo "${CXX:-clang++${CLANG:+-$CLANG}}"; }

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
    local again=()
    is_built_by_compiler "$1" || again=(--fresh)
    CXX=$(compiler) timeout -k 2 300 cmake --preset "$1" "${again[@]}" --log-level=WARNING >/dev/null ||
        fail "CMake failed: install what it names above, then try again."
    compiler >"build/$1/compiler"
}
is_built_by_compiler() { [ "$(cat "build/$1/compiler" 2>/dev/null)" = "$(compiler)" ]; }

# alone COMMAND…: runs it once no other command builds in this clone, as two would spoil each other's files.
alone() {
    mkdir -p build
    {
        if ! flock -n 9; then
            step "Waiting for $(cat build/lock), which builds here"
            flock 9
        fi
        echo "$0" >build/lock
        "$@"
    } 9>>build/lock # what is started later doesn't hold it
}

# build PRESET [TARGET…]
build() { alone build_now "$@"; }
build_now() {
    local preset=$1
    shift
    [ -f "build/$preset/build.ninja" ] && is_built_by_compiler "$preset" || configure "$preset"
    step "Building ${*:-everything} ($preset)"
    timeout -k 2 3000 ninja -C "build/$preset" -j "$JOBS" -l "$((2 * $(nproc)))" "$@" >&2 ||
        fail "The build failed: mend the first error above, then try again."
}

# Builds Assets/ into build/content, which the game ships, and with tests/content/Assets/ into build/test-content.
build_content() { alone build_content_now; }
build_content_now() {
    build_now release yurbel-assets
    step "Building the content"
    timeout -k 2 900 build/release/yurbel-assets build/content-cache . build/content tests/content build/test-content ||
        fail "The content has faults: mend the files named above, then try again."
}
