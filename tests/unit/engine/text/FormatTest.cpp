/*
 * Checks the filling of numbered and named placeholders, where anything not understood stays in
 * the text unchanged.
 */
#include "engine/text/Format.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

TEST(Format, FillsWhatItUnderstandsAndKeepsTheRest) {
    const std::pair<const char*, const char*> cases[] = {
        {"{1} of {0}, {1}", "-5 of 7, -5"},
        {"{0:D2}:{1:D3}:{0:D1}", "07:-005:7"},
        {"${2} {4}", "$4.99 3"},
        {"{3}", "{0}"},
        {"{3:D4}", "{0}"},
        {"{5} {a} {} {-1} {0:X} {0:D} {0:D999999999}", "{5} {a} {} {-1} {0:X} {0:D} {0:D999999999}"},
        {"} { {0} {0", "} { 7 {0"},
    };
    for (const auto& [pattern, expected] : cases) EXPECT_EQ(Format(pattern, 7, -5, 4.99f, "{0}", 3.0), expected);
    EXPECT_EQ(Format("{0}"), "{0}");
}

TEST(Format, VariablesReplaceTheirDefaults) {
    // The inserted value keeps its {n=1}, while n itself has no value and falls back to 0.
    EXPECT_EQ(FillVariables("{name=Fairy}, {n=0}, {0}", {{"name", "[{n=1}]"}}, false), "[{n=1}], 0, {0}");
}

}  // namespace
}  // namespace Engine
