#!/usr/bin/env bash
# Fails when a file includes one of a higher layer (see docs/architecture.md).
set -u
cd "$(dirname "$0")/../src" || exit 1

# reaching_out ALLOWED FOLDER…: the includes in the folders that name none of the allowed ones.
reaching_out() {
    grep -rnsE '^\s*#\s*include\s*"' "${@:2}" | grep -vE "include\s*\"($1)/"
}

found=$(reaching_out engine engine; reaching_out 'engine|core|config|userdata|net' core config userdata net)
[ -z "$found" ] && exit 0
sed 's|^|src/|' <<<"$found"
echo "These includes point to a higher layer: reach it through an event or a delegate instead."
exit 1
