#include <algorithm>
#include <cctype>

#include "engine/app/Snapshot.h"
#include "engine/io/Device.h"
#include "support/EngineTest.h"
#include "support/driver/Place.h"
#include "support/driver/TextFaults.h"

namespace Engine {
namespace {

using Visit = std::tuple<const Place*, SystemLanguage>;

class Places : public EngineTest, public testing::WithParamInterface<Visit> {};

TEST_P(Places, Visit) {
    const auto [place, language] = GetParam();
    Device::Override().language = language;
    place->Visit();
    for (const std::string& fault : TextFaults(place->excused)) ADD_FAILURE() << fault;
    for (const std::string_view error : place->errors) EXPECT_EQ(TakeMessages(error), 1) << error;
    Play::Wait(1);

    Batch batch;
    Snapshot::Build(batch);
    EXPECT_GT(batch.QuadCount(), 0);
    for (const Batch::Run& run : batch.Runs()) EXPECT_TRUE(!run.texture || run.texture->Read());
}

std::string NameOfVisit(const testing::TestParamInfo<Visit>& info) {
    const auto [place, language] = info.param;
    std::string name(place->name);
    std::ranges::replace_if(name, [](unsigned char c) { return !std::isalnum(c); }, '_');
    return name + (language == SystemLanguage::English ? "_en" : "_tc");
}

INSTANTIATE_TEST_SUITE_P(Every, Places,
                         testing::Combine(testing::ValuesIn(Place::All()),
                                          testing::Values(SystemLanguage::English, SystemLanguage::ChineseSimplified)),
                         NameOfVisit);

}  // namespace
}  // namespace Engine
