#include "engine/json/Json.h"

#include <gtest/gtest.h>

#include <limits>

#include "engine/base/Math.h"
#include "engine/base/OrderedMap.h"

namespace Engine::Json {
namespace {

enum class Phase { None = 0, Renew = 4 };

struct Item {
    int Id = 0;
    int Cost = 7;
    FIELDS(Item, PROP(Cost), REQUIRED(Id))
};

struct Sample {
    int64_t time = 0;
    Phase phase = Phase::None;
    float depth = 0;
    Vec3 place;
    std::string plain = "default";
    std::optional<std::string> text;
    std::optional<std::vector<bool>> flags;
    std::shared_ptr<Item> item;
    std::vector<std::shared_ptr<Item>> items;
    std::optional<OrderedMap<std::string, bool>> clouds;
    std::array<float, 2> local{};
    FIELDS(Sample, time, phase, depth, place, plain, text, flags, item, items, clouds, LOCAL(local))
};

TEST(Json, TheDialectsDifferInMembersAndInWhatWasNeverSet) {
    const std::string common =
        R"({"time":0,"phase":0,"depth":0.0,"place":{"x":0.0,"y":0.0,"z":0.0},"plain":"default",)";
    EXPECT_EQ(Write(Sample{}), common + R"("text":null,"flags":null,"item":null,"items":[],"clouds":null,)"
                                        R"("local":[0.0,0.0]})");
    EXPECT_EQ(Write(Sample{}, Dialect::Server), common + R"("text":"","flags":[],"item":{"Id":0},"items":[]})");
    EXPECT_EQ(Read<Item>(R"({"Id":1,"Cost":2})", Dialect::Server)->Cost, 7);
}

TEST(Json, AFullRecordComesBackLetterForLetter) {
    const std::string text =
        R"({"time":9223372036854775807,"phase":4,"depth":0.1,"place":{"x":-3.0,"y":3.4028235e+38,"z":1e-07},)"
        R"("plain":"{[:","text":"","flags":[true,false],"item":{"Cost":1,"Id":2},"items":[{"Cost":3,"Id":4}],)"
        R"("clouds":{"z":true,"a":false},"local":[1.5,2.0]})";
    EXPECT_EQ(Write(*Read<Sample>(text)), text);
    EXPECT_EQ(Write(*Parse(text)), text);
}

TEST(Json, TextsAreEscapedByDialectAndAlwaysStayReadable) {
    const struct {
        std::string text, save, server;
    } cases[] = {
        {"a\"\\\n\x01", R"("a\"\\\n\u0001")", R"("a\"\\\n\u0001")"},
        {"\x7F花🌸", R"("\u007F\u82B1\uD83C\uDF38")", "\"\x7F花🌸\""},
        {"\xE8\x8A", R"("\uFFFD\uFFFD")", "\"\uFFFD\uFFFD\""},
        {"\xED\xA0\x80", R"("\uFFFD\uFFFD\uFFFD")", "\"\uFFFD\uFFFD\uFFFD\""},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(Write(c.text), c.save);
        EXPECT_EQ(Write(c.text, Dialect::Server), c.server);
        EXPECT_EQ(*Read<std::string>(c.save), *Read<std::string>(c.server));
    }
    EXPECT_EQ(Write(std::numeric_limits<float>::quiet_NaN()), "0.0");
}

TEST(Json, ReadingForgivesWhatIsUnknownAbsentOrNull) {
    auto sample = Read<Sample>(R"({"Time":5,"new":[{}],"depth":2,"plain":null,"items":[null,{"Id":1}]})");
    ASSERT_TRUE(sample) << sample.error;
    EXPECT_EQ(sample->time, 0);
    EXPECT_EQ(sample->depth, 2);
    EXPECT_EQ(sample->plain, "default");
    ASSERT_EQ(sample->items.size(), 1u);
    EXPECT_EQ(sample->items[0]->Cost, 7);
}

TEST(Json, AFailureNamesItsMember) {
    const std::pair<std::string, std::string> cases[] = {
        {R"({"items":[{"Id":1},{"Id":"2"}]})", "items[1].Id: an integer is expected"},
        {R"({"item":{"Id":2147483648}})", "item.Id: the integer is out of range"},
        {R"({"item":{"Id":null}})", "item.Id: it is missing"},
        {R"({"time":9223372036854775808})", "time: an integer is expected"},
        {R"({"time":null})", "time: an integer is expected"},
        {R"({"depth":1e39})", "depth: the number is out of range"},
        {R"({"clouds":{"a":1}})", "clouds.a: true or false is expected"},
        {R"({"local":[1]})", "local: the array has the wrong length"},
        {"{\"item\":\n{\"Id\":", "item.Id: broken text in line 2"},
        {"{}{}", "broken text in line 1"},
        {"", "broken text in line 1"},
        {std::string("{}\0x", 4), "broken text: it holds a zero byte"},
        {"null", "an object is expected"},
    };
    for (const auto& [text, error] : cases) {
        const auto result = Read<Sample>(text);
        EXPECT_FALSE(result) << text;
        EXPECT_EQ(result.error, error);
    }
}

TEST(Json, ValuesAndFailuresKnowTheirLine) {
    const Value value = *Parse("\n{\"a\": 1\n,\"b\":\n[\n\"x\",\n\n2.5\n]}");
    const Value::Array& list = *value["b"].AsArray();
    EXPECT_EQ((std::vector{value.Line(), value["a"].Line(), value["b"].Line(), list[0].Line(), list[1].Line()}),
              (std::vector{2, 2, 4, 5, 7}));
    EXPECT_EQ(Parse("[1,\n2,\n]").line, 3);
    EXPECT_EQ(Read<std::vector<Item>>("[{\"Id\": 1},\n{\"Id\":\n\"x\"}]").line, 3);
    EXPECT_EQ(Read<std::vector<Item>>("[{\"Id\": 1},\n{\"Cost\":\n1}]").line, 2) << "the object that lacks it";
}

TEST(Json, SixtyFourLevelsAreTheLimit) {
    EXPECT_TRUE(Parse(std::string(64, '[') + std::string(64, ']')));
    EXPECT_FALSE(Parse(std::string(65, '[') + std::string(65, ']')));
}

TEST(Json, OfEqualKeysTheLastValueStaysInTheFirstPlace) {
    for (const int others : {1, 100}) {
        std::string middle;
        for (int i = 0; i < others; ++i) middle += ",\"k" + std::to_string(i) + "\":0";
        EXPECT_EQ(Write(*Parse(R"({"z":1)" + middle + R"(,"a":1,"z":2,"a":3})")), R"({"z":2)" + middle + R"(,"a":3})");
    }
}

}  // namespace
}  // namespace Engine::Json
