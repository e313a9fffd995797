#!/usr/bin/env bash
# Fails when a file is not formatted, or when one that moves values or has coroutines breaks the rules of .clang-tidy.
source "$(dirname "$0")/common.sh"

install_packages clang-format-N clang-tidy-N
suffix=${CLANG:+-$CLANG}
folders=(src tests tools benchmarks)

step "Checking the format"
find "${folders[@]}" -name '*.cpp' -o -name '*.h' | xargs -P "$JOBS" -n 50 "clang-format$suffix" --dry-run -Werror ||
    fail "Format these files with clang-format$suffix -i, then try again."

alone configure release
step "Checking moves and coroutines"
grep -rlwE 'std::move|co_await|co_return' --include='*.cpp' "${folders[@]}" |
    timeout -k 2 1500 xargs -P "$JOBS" -n 1 "clang-tidy$suffix" -p build/release --quiet 2> >(grep -v 'generated\.$' >&2) ||
    fail "Use nothing after moving it away, and pass a coroutine by value what it needs after its first wait."
