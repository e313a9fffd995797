/*
 * Builds small films from a film text and one drawing, and looks at the problems, the poses and
 * the files that come out. The first test reads the problems of faulty elements, the second reads
 * a film directly and asks for poses at given times. The last one builds the same film three times
 * over one cache folder, so its steps depend on their order.
 */
#include "assets/films/FilmBuilder.h"

#include <gmock/gmock.h>

#include "assets/Builders.h"
#include "assets/Bundler.h"
#include "assets/Cache.h"
#include "assets/Xml.h"
#include "assets/films/Film.h"
#include "engine/io/Files.h"
#include "support/EngineTest.h"

namespace ContentBuild {
namespace {

namespace Files = Engine::Files;
using FilmBuilder = Engine::EngineTest;

const std::string Folder = "Assets/StreamingAssets/StoryVideos/";

// The colour goes into the drawing alone, so a caller can change the picture while the film's text
// stays the same. The film asks for dot.png, which is what dot.svg is built into.
void Build(Content& content, const std::string& film, const std::string& colour = "red") {
    const std::string svg =
        R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8"><rect width="8" height="8" fill=")" + colour +
        "\"/></svg>";
    RunBuilders({{Folder + "A.film", "A.film", Blob(film)}, {Folder + "dot.svg", "dot.svg", Blob(svg)}}, content);
}

TEST_F(FilmBuilder, RefusesAFaultyFilmWithItsLine) {
    const std::pair<std::string, std::string> cases[] = {
        {R"(<layer src="spot.png"/>)", "there is no picture"},
        {R"(<layer blur="2"/>)", "blur"},
        {R"(<key/>)", "key"},
        {R"(<tween x="1" time="1"/>)", "two or more numbers"},
        {R"(<tween tint="#FFF blue" time="1"/>)", "two or more colours"},
        {R"(<tween x="1 2" time="0"/>)", "above 0"},
    };
    for (const auto& [element, problem] : cases) {
        Content content;
        Build(content, "<film seconds=\"1\">\n" + element + "</film>");
        EXPECT_THAT(content.Problems(), testing::ElementsAre(testing::ContainsRegex("^A.film:2: .*" + problem)));
    }
}

TEST_F(FilmBuilder, TheFirstTweenHoldsItsValueAndALaterOneTakesOver) {
    DataReport report;
    // The later tween is written first, so the order must come from the start times. The film's
    // own x of 7 never shows, because the tween that starts at 1 already holds its 10 before then.
    const auto xml =
        R"(<film seconds="9" x="7"><tween x="100 200" at="5" time="2" loop="true"/><tween x="10 20 40" at="1" time="2"/></film>)";
    const Film film = Film::Read(*ReadXml(xml, report), report);
    // At 1.5 a quarter of the first tween has passed, which is half of the step from 10 to 20, so
    // 15. At 4 it has ended and keeps 40. The second takes over at 5 and loops every 2 seconds, so
    // 8 is halfway through its second round, 150.
    for (const auto& [seconds, x] :
         {std::pair{0.0f, 10}, {1.5f, 15}, {2.5f, 30}, {4.0f, 40}, {5.0f, 100}, {8.0f, 150}}) {
        EXPECT_FLOAT_EQ(film.root.PoseAt(seconds).x, x) << seconds;
    }
}

TEST_F(FilmBuilder, AFilmIsAFileOfItsOwnAndIsEncodedAgainOnlyWhenItsDrawingsChange) {
    const std::string film = R"(<film seconds="0.1"><layer src="dot.png" scale="100"/></film>)";
    const std::string cacheFolder = DataFolder() + "/cache", films = DataFolder() + "/StoryVideos/";
    Cache cache(cacheFolder);
    const auto written = [&](const char* colour) {
        // A new content for each call leaves the cache as the only thing that can carry over.
        Content content(&cache);
        Build(content, film, colour);
        EXPECT_EQ(MakeBundles(content).size(), 1u) << "only the index";
        WriteFilms(content, DataFolder());
        return Files::Read(films + "A.mp4").value_or("");
    };
    EXPECT_THAT(written("red"), testing::HasSubstr("moov"));
    // The cached film is replaced by a marker. If the marker comes back below, the film was not
    // encoded again.
    Files::Write(Files::List(cacheFolder).at(0).path, "from the cache");
    // No source stands behind this film, so the next WriteFilms has to remove it.
    Files::Write(films + "Gone.mp4", "");
    EXPECT_EQ(written("red"), "from the cache");
    EXPECT_FALSE(Files::Exists(films + "Gone.mp4"));
    EXPECT_THAT(written("blue"), testing::HasSubstr("moov"));
}

}  // namespace
}  // namespace ContentBuild
