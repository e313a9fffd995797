#include "assets/films/FilmEncoder.h"

#include <fcntl.h>
#include <fmt/core.h>

#include <csignal>
#include <cstdio>
#include <deque>
#include <future>
#include <stdexcept>
#include <thread>

#include "assets/films/Film.h"
#include "engine/io/Files.h"

namespace ContentBuild {

std::string EncodeFilm(int count, const std::function<Engine::Pixels(int)>& paint) {
    // The encoder must be able to seek in what it writes. This file has no name, so nothing is ever left behind.
    const std::unique_ptr<FILE, int (*)(FILE*)> result(std::tmpfile(), std::fclose);
    if (!result) throw std::runtime_error("there is no room for a temporary file");
    const std::string resultPath = fmt::format("/dev/fd/{}", fileno(result.get()));
    const std::string command =
        fmt::format("ffmpeg -v error -y -f rawvideo -pix_fmt rgb0 -s {}x{} -r {} -i - {} {}", Film::Width, Film::Height,
                    Film::PicturesPerSecond, FilmEncoding, resultPath);
    std::signal(SIGPIPE, SIG_IGN);  // an encoder that gives up is an error below, not our end
    std::unique_ptr<FILE, int (*)(FILE*)> encoder(popen(command.c_str(), "w"), pclose);

    // Through a pipe of the usual size, handing the pictures over takes longer than encoding them.
    if (encoder) fcntl(fileno(encoder.get()), F_SETPIPE_SZ, 1 << 20);

    std::deque<std::future<Engine::Pixels>> painting;
    bool flows = encoder != nullptr;
    for (int next = 0; flows && (next < count || !painting.empty()); painting.pop_front()) {
        while (next < count && painting.size() <= std::thread::hardware_concurrency()) {
            painting.push_back(std::async(std::launch::async, paint, next++));
        }
        const std::vector<std::uint8_t> bytes = painting.front().get().bytes;
        flows = std::fwrite(bytes.data(), bytes.size(), 1, encoder.get()) == 1;
    }
    if (!flows || pclose(encoder.release()) != 0) throw std::runtime_error("ffmpeg could not encode it");
    return Engine::Files::Read(resultPath).value();
}

}  // namespace ContentBuild
