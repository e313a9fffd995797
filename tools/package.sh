#!/usr/bin/env bash
# Makes the Debian package in build/release.
source "$(dirname "$0")/common.sh"

install_packages dpkg-dev file
build release yurbel-garden yurbel-assets
step "Making the package"
rm -f build/release/yurbel-garden_*.deb
timeout -k 2 900 cpack --config build/release/CPackConfig.cmake >&2 || fail "CPack failed: mend what it names above."
ls "$PWD"/build/release/yurbel-garden_*.deb
