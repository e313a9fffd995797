#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/render/Pixels.h"

namespace ContentBuild {

/// What the program ffmpeg is told about the result; a film is encoded anew when it changes. A quick preset, since
/// every fresh clone waits for it, and the index in front, so that a file that is cut off is known as such when it
/// opens.
inline constexpr std::string_view FilmEncoding =
    "-vf scale=out_color_matrix=bt709:flags=bilinear -pix_fmt yuv420p -colorspace bt709 "
    "-c:v libx264 -preset superfast -tune fastdecode -crf 19 -movflags +faststart -f mp4";

/// The bytes of an MP4 file of `count` pictures of a film's size. `paint` is called on several threads at once. Throws
/// when the encoder is missing or fails.
std::string EncodeFilm(int count, const std::function<Engine::Pixels(int)>& paint);

}  // namespace ContentBuild
