# The Debian packages that the project needs; the commands in the root install the missing ones.
PACKAGES=(
    # building
    clang-19 lld-19 cmake ninja-build ccache pkg-config
    # the game
    libsdl2-dev libsdl2-image-dev libsdl2-mixer-dev libgles-dev libegl1 libegl-mesa0 libgl1-mesa-dri
    libfreetype-dev libharfbuzz-dev libavformat-dev libavcodec-dev libswscale-dev
    libcurl4-openssl-dev ca-certificates nlohmann-json3-dev libfmt-dev libzstd-dev libmd-dev
    # the content
    librsvg2-dev libtinyxml2-dev libstb-dev ffmpeg fonts-quicksand fonts-noto-cjk
    # tests and benchmarks
    libclang-rt-19-dev llvm-19 libgtest-dev libgmock-dev libbenchmark-dev libssl-dev tzdata
)
