# What the project needs from the system; the commands in the root install what is missing.

# The number of the newest clang from 19 on, in lines such as "clang++-19" or "clang-21 - C, C++ and Objective-C compiler".
newest_clang() {
    sed -nE 's/^clang(\+\+)?-(19|[2-9][0-9])( .*)?$/\2/p' | sort -n | tail -n 1
}
# Of those that are installed. Without one, install_packages chooses from what the system offers.
CLANG=$(compgen -c clang++- | newest_clang || true)

# Debian's packages; N is the number of the clang.
PACKAGES=(
    # building
    cmake ninja-build ccache pkg-config
    # the game
    libsdl2-dev libsdl2-image-dev libsdl2-mixer-dev libgles-dev libegl1 libegl-mesa0 libgl1-mesa-dri
    libfreetype-dev libharfbuzz-dev libavformat-dev libavcodec-dev libswscale-dev
    libcurl4-openssl-dev ca-certificates nlohmann-json3-dev libfmt-dev libzstd-dev libmd-dev
    # the content
    librsvg2-dev libtinyxml2-dev libstb-dev ffmpeg fontconfig fonts-quicksand fonts-noto-cjk
    # tests and benchmarks
    libgtest-dev libgmock-dev libbenchmark-dev libssl-dev tzdata
)
# Who names a compiler in CXX has installed it.
[ -n "${CXX:-}" ] || PACKAGES+=(clang-N lld-N libclang-rt-N-dev llvm-N)

# The same for other systems: programs, what pkg-config knows, and a header that it doesn't.
PROGRAMS=(cmake ninja ccache pkg-config ffmpeg fc-list)
MODULES=(
    sdl2 SDL2_image SDL2_mixer glesv2 egl freetype2 harfbuzz libavformat libavcodec libswscale
    libcurl nlohmann_json fmt libzstd libmd librsvg-2.0 tinyxml2 gmock benchmark openssl
)
HEADERS=(stb/stb_rect_pack.h)
