#!/usr/bin/env bash
# Tries the project on a bare system of another release: tools/try-system.sh trixie
# What is committed is cloned into an ordinary user's home there. ./play installs its packages, builds the game and runs
# it to the title without a window; then a few tests run, and everything else is built.
# It needs root, a package server, 8 GB in $TMPDIR or /var/tmp and up to an hour, so no other command starts it.
source "$(dirname "$0")/common.sh"

[ $# -eq 1 ] && [ "$(id -u)" -eq 0 ] || fail "As root: sudo tools/try-system.sh RELEASE"
release=$1

if [ -z "${BARE_SYSTEM:-}" ]; then
    PACKAGES=(debootstrap)
    install_packages
    # Newer systems keep /tmp in memory, where no system can be set up.
    BARE_SYSTEM=$(mktemp -d -p "${TMPDIR:-/var/tmp}")
    export BARE_SYSTEM
    trap 'kill -KILL $! 2>/dev/null || true; wait; rm -rf --one-file-system "$BARE_SYSTEM"' EXIT
    # All mounts and processes end with these namespaces, whatever happens in them.
    unshare --mount --pid --fork --kill-child --mount-proc "$0" "$@" &
    wait $!
    exit
fi

# own_source FIELD: where this machine's packages come from, other makers' aside. Debian's server has all its releases.
own_source() {
    apt-get indextargets --format "\$($1)" 'Created-By: Packages' "Label: $(. /etc/os-release && echo "${ID^}")" |
        awk '!seen[$0]++'
}
as_player() {
    timeout -k 2 5400 chroot "$BARE_SYSTEM" su - player -c "cd yurbel-garden && $1"
}

step "Setting up $release"
chmod 755 "$BARE_SYSTEM"
components=$(own_source COMPONENT | paste -sd,)
server=$(own_source REPO_URI | sed -n 1p)
timeout -k 2 1800 debootstrap --variant=minbase --include=ca-certificates,sudo --components="$components" \
    "$release" "$BARE_SYSTEM" "$server" >"$BARE_SYSTEM/setting-up.log" ||
    fail "$(tail -n 3 "$BARE_SYSTEM/setting-up.log")"
apt-config dump | grep -E '^Acquire::(http|Check)' >"$BARE_SYSTEM/etc/apt/apt.conf.d/90machine" || true
mount -t proc proc "$BARE_SYSTEM/proc"
mount --rbind /dev "$BARE_SYSTEM/dev"
chroot "$BARE_SYSTEM" useradd --create-home --shell /bin/bash player
echo 'player ALL=(ALL) NOPASSWD: ALL' >"$BARE_SYSTEM/etc/sudoers.d/player"
# Linked files would change their owner here too.
git clone -q --no-hardlinks . "$BARE_SYSTEM/home/player/yurbel-garden"
chroot "$BARE_SYSTEM" chown -R player: /home/player

SECONDS=0
as_player 'SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy ./play --quit-after 1'
took="$((SECONDS / 60)) min $((SECONDS % 60)) s"
as_player "./test --quick 'Program|Drawing|HttpTest|Video|SoundTest'"
as_player 'source tools/common.sh && build release'
echo "$release: ./play took $took from the clone to the title, and all the rest is sound."
