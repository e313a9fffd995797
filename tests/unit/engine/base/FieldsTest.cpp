/*
 * Walks a chain of three structs with ForEachField and writes each visit into one string, so that
 * order and marking are checked together.
 */
#include "engine/base/Fields.h"

#include <gtest/gtest.h>

#include <string>

namespace Engine {
namespace {

struct Empty {
    FIELDS(Empty)
};
struct Parent : Empty {
    int inheritedField = 1, inheritedProperty = 2;
    FIELDS(Parent, BASE(Empty), inheritedField, PROP(inheritedProperty))
};
struct Child : Parent {
    int field = 3, local = 4, property = 5;
    FIELDS(Child, BASE(Parent), REQUIRED(field), LOCAL(local), PROP(property))
};

TEST(Fields, PropertiesComeBeforeFieldsAndOwnMembersBeforeInheritedOnes) {
    const Child child;
    std::string seen;
    ForEachField(child, [&](FieldInfo info, const int& value) {
        // Plain and REQUIRED members get "=" because IsForServer holds for them; LOCAL and PROP
        // members get ":".
        seen += std::string(info.name) + (info.IsForServer() ? "=" : ":") + std::to_string(value) + " ";
    });
    EXPECT_EQ(seen, "property:5 inheritedProperty:2 field=3 local:4 inheritedField=1 ");
}

}  // namespace
}  // namespace Engine
