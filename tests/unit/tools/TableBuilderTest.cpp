/*
 * Runs the table step on small tables written in the tests and checks the problems, the bytes and
 * the rows read back. Build makes a source for each known table, so that one left out by a test is
 * empty rather than missing. It fills in the unnamed columns through Completed, then runs
 * BuildTables. Built fetches the bytes of one result, which Game::ReadTable turns into rows again.
 */
#include "assets/tables/TableBuilder.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

#include <map>
#include <sstream>

#include "assets/tables/TableLayout.h"
#include "config/SystemTables.h"

namespace ContentBuild {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Files = std::map<std::string, std::string>;

/// The text with the table's other columns added behind, empty, so that a case names only what it is about.
std::string Completed(const Tables::TableLayout& layout, const std::string& text) {
    // The text is split at line breaks without regard to quotes, so a quoted cell with a line
    // break in it would be torn apart here.
    std::istringstream lines(text);
    std::string header;
    std::getline(lines, header);
    std::string padding;
    // The commas around the header let a name match only as a whole: ",id," is not found in
    // "itemId,num".
    for (const std::string given = "," + header + ","; const Tables::ColumnLayout& column : layout.columns) {
        if (given.find(fmt::format(",{},", column.name)) != std::string::npos) continue;
        // A column with a language behind its name, such as clientText:en, counts as given too.
        if (given.find(fmt::format(",{}:", column.name)) != std::string::npos) continue;
        header += fmt::format(",{}", column.name);
        // One comma for each added column keeps the rows as long as the header: with two columns
        // added, the row "7" becomes "7,,".
        padding += ',';
    }
    for (std::string line; std::getline(lines, line);) header += '\n' + line + padding;
    return header;
}

/// Runs the table step on these tables, all others being empty, after these assets have been built.
Content Build(const Files& tables, const Files& assets = {}, bool isExcerpt = true) {
    Content content;
    if (isExcerpt) content.MarkAsExcerpt();
    // The assets must be there before the tables are built, because cells that name a picture or a
    // sound are looked up among them.
    for (const auto& [path, data] : assets) content.Publish({}, {"Assets/Res/" + path, "bytes", Blob(data)});
    std::vector<Source> sources;
    for (const Tables::TableLayout& layout : Tables::AllLayouts()) {
        const std::string name(layout.name);
        const std::string text = tables.contains(name) ? tables.at(name) : "id";
        // The tests of this table are about quotes, line breaks and missing columns, which filling
        // up would spoil or hide. Only its empty stand-by, the bare "id", is completed.
        const bool verbatim = name == "ClientString";
        sources.push_back({"Assets/Res/Table/" + name + ".csv", name + ".csv",
                           Blob(verbatim && text != "id" ? text : Completed(layout, text))});
    }
    BuildTables(sources, content);
    return content;
}

// The result is only a view, so the content has to stay alive while it is in use. A table that was
// not written makes at() throw.
std::string_view Built(const Content& content, const std::string& table) {
    return content.Outputs().at("Assets/Res/Table/" + table + ".bytes").data.View();
}

TEST(TableBuilder, WritesBothLanguagesFromOneSource) {
    // The id stands between the two languages here, so the columns must be found by their names
    // and not by their order.
    const Content content = Build({{"ClientString", "clientText:en,id,clientText:tc\nOK,7010001,好\n"}});
    EXPECT_THAT(content.Problems(), IsEmpty());
    // The length is given because the bytes contain zeros, at which a plain string would end.
    EXPECT_EQ(Built(content, "ClientString_En"), std::string_view("\x0E\0\0\0\1\0\0\0\xD1\xF6\x6A\0\2\0\0\0OK", 18));
    EXPECT_TRUE(Built(content, "ClientString").ends_with("好"));
    // The empty tables are written as well and count here, so the number changes with the set of
    // tables.
    EXPECT_EQ(content.Outputs().size(), 76u);
}

TEST(TableBuilder, OnlyNullLeavesALanguageWithoutAText) {
    // NULL in row 1 is a deliberate gap and passes. Rows 2 and 3 have a text in one language only,
    // and the empty cell of the other is reported. Row 4 is empty in both, which is no fault.
    const Content content =
        Build({{"ClientString", "id,clientText:tc,clientText:en\n1,关,NULL\n2,关,\n3,,Level\n4,,"}});
    EXPECT_THAT(content.Problems(), ElementsAre(testing::StartsWith("ClientString.csv:3: column 3 (clientText:en): "),
                                                testing::StartsWith("ClientString.csv:4: column 2 (clientText:tc): ")));
    // The deliberate gap is read back as an empty text.
    const auto rows = Game::ReadTable<Game::ClientStringConfig>(Built(content, "ClientString_En"));
    EXPECT_EQ(rows.at(0).clientText, "");
}

TEST(TableBuilder, ReadsWhatSpreadsheetsWrite) {
    // The file starts with a byte order mark, its lines end in two characters, and the last one
    // has no end. Notes are skipped whether quoted or not, even with a stray quote inside, and so
    // is a row of empty cells.
    const Content content = Build({{"ClientString",
                                    "\xEF\xBB\xBFid,clientText\r\n"
                                    "# a note with one \" in it\r\n"
                                    "\"# a note, quoted\",\r\n"
                                    ",\r\n"
                                    "2,\"say \"\"a, b\"\"\r\ntwice \"\r\n"
                                    "1,"}});
    ASSERT_THAT(content.Problems(), IsEmpty());
    const auto rows = Game::ReadTable<Game::ClientStringConfig>(Built(content, "ClientString"));
    ASSERT_EQ(rows.size(), 2u);
    // Doubled quotes become single ones, the line break inside the cell is reduced to one
    // character, and the space before the closing quote stays.
    EXPECT_EQ(rows[0].clientText, "say \"a, b\"\ntwice ");
    // The rows keep the order of the file and are not sorted by id.
    EXPECT_EQ(rows[1].id, 1);
}

TEST(TableBuilder, NamesEachFaultOnceWithItsPlace) {
    const struct {
        Files tables;
        // The full message, compared letter by letter. Good values stand beside the bad one: of
        // 7;8;0;9 only 9 is reported, since 7 and 8 each exist in one of the two tables and 0
        // needs no row. For a task of type 3 the 2 means group 4020002, while the same 2 in a task
        // of type 6 is not looked up as a group.
        std::string problem;
        // Left out by the cases that need no pictures or sounds. Where it is given, it often holds
        // a near miss: hat.png is there, but the table needs hat_S.
        Files assets;
    } cases[] = {
        {{{"ClientString", "id,clientText\n1,\"a\nb\"\n# note\n1,c"}},
         "ClientString.csv:5: column 1 (id): 1 is already used in line 2"},
        {{{"ClientString", "id,clientText\n1,\"a"}},
         "ClientString.csv:2: column 2 (clientText): the quote is never closed"},
        {{{"ClientString", "id,clientText\n1,a, b"}},
         "ClientString.csv:2: column 3: the row has 3 cells and the header 2"},
        {{{"ClientString", "id,clientText\n1,\xBA\xC3"}}, "ClientString.csv:2: column 2 (clientText): is not UTF-8"},
        {{{"ClientString", "id,clientText:tc\n1,a"}}, "ClientString.csv:1: the column clientText:en is missing"},
        {{{"ClientString", "id,clientText:tc,clientText:en\n1,{0}{1:D2},{1} {0}\n2,{name=甲},{nome=A}"}},
         "ClientString.csv:3: column 3 (clientText:en): the placeholders differ from those of the Chinese text"},
        {{{"Land", "id,prize\n1,2"}},
         "Land.csv:1: column 2 (prize): the table has no such column, or it stands here twice"},
        // The reward that names the unreadable table is not blamed as well.
        {{{"Items", "id,type\n1,x"}, {"Reward", "id,itemId,num\n1,1,1"}},
         "Items.csv:2: column 2 (type): \"x\" is not a 32-bit integer"},
        {{{"GoldDouble", "id,doubleTimes\n1,"}}, "GoldDouble.csv:2: column 2 (doubleTimes): needs at least one number"},
        {{{"GoldDouble", "id,doubleTimes,doubleRate\n1,1.5;2,100"}},
         "GoldDouble.csv:2: column 3 (doubleRate): lists 1, but doubleTimes lists 2"},
        {{{"Items", "id\n7"}, {"UserResource", "id\n8"}, {"Reward", "id,itemId,num\n1,7;8;0;9,1;1;1;1"}},
         "Reward.csv:2: column 2 (itemId): there is no row 9 in UserResource or Items"},
        {{{"FacilityGroup", "id\n4020001"}, {"Task", "id,taskType,taskParam\n1,3,1;77\n2,6,2\n3,3,2"}},
         "Task.csv:4: column 3 (taskParam): there is no row 4020002 in FacilityGroup"},
        {{{"FacilityChange", "id\n1"}, {"FacilityGroup", "id,changeList,defaultOption\n1,1,2"}},
         "FacilityGroup.csv:2: column 3 (defaultOption): 2 is not in changeList"},
        {{{"Element", "id,combineFX,eliminateFX\n1,Match/pop,Effect/pop"}},
         "Element.csv:2: column 3 (eliminateFX): there is no Effect/pop in Assets/Res/Audios/",
         {{"Audios/Match/pop.mp3", ""}}},
        {{{"Clothes", "id,iconRes\n1,hat"}},
         "Clothes.csv:2: column 2 (iconRes): there is no hat_S in Assets/Res/UI/ClothesChange/",
         {{"UI/ClothesChange/icons/hat.png", ""}}},
        // The broom lies in another package. The excerpt leaves out the package of the resources.
        {{{"Task", "id,taskIcon\n1,broom"}, {"Shop", "id,icon\n1,broom"}, {"UserResource", "id,icon\n1,coin"}},
         "Shop.csv:2: column 2 (icon): there is no broom in Assets/Res/UI/Shop/",
         {{"UI/Res_Game/broom.png", ""}, {"UI/Shop/frame.png", ""}}},
        {{{"Panel", "id,packageName\n1,Panel_Plant\n2,Planting"}},
         "Panel.csv:3: column 2 (packageName): there is no package \"Planting\" in src/core/ui/UIPackageRes.h"},
    };
    for (const auto& [tables, problem, assets] : cases)
        EXPECT_THAT(Build(tables, assets).Problems(), ElementsAre(problem));
}

TEST(TableBuilder, TheWholeContentCannotDoWithoutAFolder) {
    // In an excerpt a folder without any files is taken as left out, and the names that point into
    // it are not judged. Here the same missing folder makes the coin a fault.
    EXPECT_THAT(Build({{"UserResource", "id,icon\n1,coin"}}, {}, /*isExcerpt=*/false).Problems(),
                ElementsAre("UserResource.csv:2: column 2 (icon): there is no coin in Assets/Res/UI/Component/"));
}

}  // namespace
}  // namespace ContentBuild
