/*
 * Checks that the map keeps the order of insertion and that copies are independent.
 */
#include "engine/base/OrderedMap.h"

#include <gtest/gtest.h>

#include <string>

namespace Engine {
namespace {

using Map = OrderedMap<int, std::string>;

TEST(OrderedMap, AnAssignedKeyKeepsItsPlaceAndAnErasedOneLosesIt) {
    Map map{{3, "c"}, {1, "a"}, {2, "b"}};
    map[3] = "C";
    // Erasing and inserting 1 moves it to the end: 3, 1, 2 becomes 3, 2, 1.
    map.erase(1);
    map.insert_or_assign(1, "A");
    EXPECT_FALSE(map.try_emplace(2, "ignored").second);
    EXPECT_EQ(map, (Map{{3, "C"}, {2, "b"}, {1, "A"}}));
}

TEST(OrderedMap, ACopyFindsItsOwnEntries) {
    const Map original{{1, "a"}};
    Map copy;
    copy = original;
    // Changes by key and reads by iteration, so lookup must lead to the copy's own entries.
    copy.at(1) = "changed";
    EXPECT_EQ(original.at(1), "a");
    EXPECT_EQ(copy.begin()->second, "changed");
}

}  // namespace
}  // namespace Engine
