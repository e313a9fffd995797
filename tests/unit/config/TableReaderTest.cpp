/*
 * Feeds hand-made bytes to the table reader and texts to the parsers of list cells, and compares
 * what comes out, also for broken input. A file is a payload length, a row count and then the
 * cells row by row. OrNone turns a TableError into an empty optional, so one list of cases can
 * hold both successes and refusals.
 */
#include "config/TableReader.h"

#include <gtest/gtest.h>

#include <optional>

#include "config/SheetGenCommonFunc.h"
#include "config/TableError.h"
#include "unit/config/TableBytes.h"

namespace Game {
namespace {

using namespace TableBytes;

struct TextRow {
    int id = 0;
    std::string text;
    // The order here is the order of the cells in the file.
    FIELDS(TextRow, id, text)
};

template <class Function>
auto OrNone(Function function) -> std::optional<decltype(function())> {
    try {
        // Only a TableError counts as a refusal; any other exception gets out and fails the test.
        return function();
    } catch (const TableError&) {
        return std::nullopt;
    }
}

struct MixedRow {
    int id = 0;
    float number = 0;
    bool flag = false;
    std::vector<int> ints;
    std::vector<float> floats;
    std::vector<std::string> texts;
    FIELDS(MixedRow, id, number, flag, ints, floats, texts)
};

TEST(TableReader, ReadsEveryKindOfCell) {
    // 0x3FC00000 is the bit pattern of 1.5f. The flag takes a single byte, and 2 is read as true.
    const auto rows =
        ReadTable<MixedRow>(File(1, Int(-2) + Int(0x3FC00000) + "\x02" + Text("7;8") + Text("0.5") + Text("a;;b")));
    ASSERT_EQ(rows.size(), 1u);
    EXPECT_EQ(rows[0].id, -2);
    EXPECT_EQ(rows[0].number, 1.5f);
    EXPECT_TRUE(rows[0].flag);
    EXPECT_EQ(rows[0].ints, (std::vector{7, 8}));
    EXPECT_EQ(rows[0].floats, std::vector{0.5f});
    EXPECT_EQ(rows[0].texts, (std::vector<std::string>{"a", "", "b"}));
}

TEST(TableReader, EdgesOfTheFormat) {
    using Texts = std::vector<std::string>;
    // Takes 4 + 4 + 2 = 10 bytes, which makes a payload of 14 with the row count. A stated length
    // of 13 therefore cuts off the last letter and fails, while 1000 is cut down to what is there.
    const std::string row = Int(1) + Text("OK");
    const struct {
        const char* what;
        // Malformed UTF-8 is replaced, not refused. The cut-off E8 8A becomes one U+FFFD, while C0
        // 80 gives two and ED A0 80 three, one for each byte.
        std::string file;
        // No value means a TableError; an empty list is a good file without rows, which a negative
        // row count also gives.
        std::optional<Texts> texts;
    } cases[] = {
        {"no room for the length", "\x04", std::nullopt},
        {"negative length", Int(-1) + Int(0), std::nullopt},
        {"no room for the row count", Int(0) + Int(0), std::nullopt},
        {"no rows", File(0, ""), Texts{}},
        {"negative row count", File(-3, row), Texts{}},
        {"length beyond the file", Int(1000) + Int(1) + row, Texts{"OK"}},
        {"length ends inside a row", Int(13) + Int(1) + row, std::nullopt},
        {"bytes behind the rows and the payload", File(1, row + "junk") + "junk", Texts{"OK"}},
        {"more rows claimed than present", File(INT32_MAX, row), std::nullopt},
        {"empty text", File(2, Int(1) + Text("") + row), Texts{"", "OK"}},
        {"negative text size", File(1, Int(1) + Int(-1)), std::nullopt},
        {"text size beyond the payload", File(1, Int(1) + Int(INT32_MAX) + "OK"), std::nullopt},
        {"long sequences", File(1, Int(1) + Text("é花🌸")), Texts{"é花🌸"}},
        {"cut-off sequences", File(1, Int(1) + Text("\xE8\x8A!\xF0\x9F")), Texts{"\uFFFD!\uFFFD"}},
        {"overlong form", File(1, Int(1) + Text("\xC0\x80")), Texts{"\uFFFD\uFFFD"}},
        {"surrogate", File(1, Int(1) + Text("\xED\xA0\x80")), Texts{"\uFFFD\uFFFD\uFFFD"}},
    };
    for (const auto& [what, file, texts] : cases) {
        const auto read = OrNone([&] {
            Texts all;
            for (const TextRow& each : ReadTable<TextRow>(file)) all.push_back(each.text);
            return all;
        });
        EXPECT_EQ(read, texts) << what;
    }
}

TEST(TableReader, EdgesOfListCells) {
    using Ints = std::vector<int>;
    using Floats = std::vector<float>;
    constexpr std::nullopt_t fails = std::nullopt;
    const struct {
        const char* cell;
        // Empty parts are skipped, and an empty cell or NULL is an empty list. 2147483648 is one
        // more than an int can hold, so it fails here but not as a float.
        std::optional<Ints> ints;
        // Stricter than for ints: an empty cell or an empty part is refused.
        std::optional<Floats> floats;
    } cases[] = {
        {"", Ints{}, fails},
        {"NULL", Ints{}, fails},
        {";7;;8;", Ints{7, 8}, fails},
        {"-3;+4", Ints{-3, 4}, Floats{-3, 4}},
        {"0.5;1e2", fails, Floats{0.5f, 100}},
        {"2147483648", fails, Floats{2147483648.f}},
        {"+-1", fails, fails},
        {"1x", fails, fails},
        {"nan", fails, fails},
    };
    for (const auto& [cell, ints, floats] : cases) {
        EXPECT_EQ(OrNone([&] { return SheetGenCommonFunc::GetListInt(cell, ';'); }), ints) << cell;
        EXPECT_EQ(OrNone([&] { return SheetGenCommonFunc::GetListFloat(cell, ';'); }), floats) << cell;
    }
    // Text lists keep empty parts, so an empty cell holds one empty text and not none.
    EXPECT_EQ(SheetGenCommonFunc::GetListString("", ';'), std::vector<std::string>{""});
}

}  // namespace
}  // namespace Game
