#!/usr/bin/env bash
# Names the test programs and fuzzers that hold a test whose name matches the pattern, from the sources alone.
set -u
cd "$(dirname "$0")/../tests" || exit 1

# Each prints lines of a program and a test's name, or as much of the name as the sources show.
written_tests() {
    grep -rHoE '^TEST(_F|_P)?\(\w+, *\w*' unit play |
        sed -E 's|^[a-z]+/([a-z]+)/[^:]*:|\1:|; s|^play/[^:]*:|play:|; s|:TEST\w*\((\w+), *|-tests \1.|'
}
visits() {
    grep -rhoE 'Place\W+(\w+\W+)?"[a-z0-9-]+"' places | cut -d'"' -f2 | tr - _ |
        sed -E 's|.*|places-tests Every/Places.Visit/&_en\nplaces-tests Every/Places.Visit/&_tc|'
}
fuzzers() {
    find fuzz -maxdepth 1 -name '*Fuzz.cpp' | sed -E 's|fuzz/(\w+)Fuzz.cpp|\1Fuzz Fuzz.\1|'
}

{ written_tests; visits; fuzzers; } | PATTERN=$1 awk '$2 ~ ENVIRON["PATTERN"] { print $1 }' | sort -u
