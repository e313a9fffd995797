#pragma once

#include <string>
#include <string_view>

#include "assets/Content.h"

namespace ContentBuild {

/// The kind of an output that is a film. The game reads those as plain files, so they go into no bundle.
inline constexpr std::string_view FilmKind = "film";

/// Makes "X.mp4" of each "X.film". The drawings among the sources serve the films alone and are not published.
void BuildFilms(Sources sources, Content& content);

/// Makes the content folder hold these films and no others. Throws when one can't be written.
void WriteFilms(const Content& content, const std::string& folder);

}  // namespace ContentBuild
