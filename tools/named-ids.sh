#!/usr/bin/env bash
# Writes the ids of Stuff rows and client strings that stand in the game's sources into a file, for the content build
# to look for. The file keeps its date while the list stays the same.
set -euo pipefail
out=$(realpath "$1")
cd "$(dirname "$0")/.."
list=$(grep -rowE '(1040|7010)[0-9]{3}' src | LC_ALL=C sort -t: -k2,2 -k1,1 | awk -F: '!seen[$2]++ { print "{" $2 ", \"" $1 "\"}," }')
[ -f "$out" ] && [ "$list" = "$(cat "$out")" ] || echo "$list" >"$out"
