// The garden's drawings side by side on a bare lawn.

#include <fmt/core.h>

#include <algorithm>
#include <cmath>
#include <list>
#include <numbers>
#include <set>

#include "core/defines/SysPathDefine.h"
#include "core/resources/ObjectManager.h"
#include "engine/anim/ParticleEmitter.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/iso/Iso.h"
#include "engine/scene/CameraStack.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Graph.h"
#include "engine/ui/Root.h"
#include "support/driver/Place.h"
#include "support/driver/Travel.h"
#include "userdata/WorldFacilityTemplate.h"
#include "world/FacilityComponent.h"

namespace Game {
namespace {

// Gap is the air between neighbours in world units and Aspect the width of the picture over its
// height. ClosestSize is the smallest half height of the view, which keeps a small group from
// being enlarged without limit.
constexpr float Gap = 0.8f, Aspect = 16.f / 9, ClosestSize = 6;

/// Records that stand next to one another: the styles of a group, or one piece of scenery.
using Family = std::vector<MapFacilityData>;

Vec3 SizeOf(const MapFacilityData& record) {
    return {record.FacilitySize[0], record.FacilitySize[1], record.FacilitySize[2]};
}

// Both ground edges of an isometric box spread sideways, so its width is the sum of x and y times
// Across. Its height is that of the far upper corner above the near lower one. One Gap is added
// each way, half of it for either side.
Vec2 RoomFor(const MapFacilityData& record) {
    const Vec3 size = SizeOf(record);
    return {(size.x + size.y) * Iso::Across + Gap, Iso::ToWorld(size).y + Gap};
}

/// One record for each template whose name contains `word`, without the land.
std::vector<Family> FamiliesNamed(const std::string& word) {
    std::vector<Family> families;
    std::set<std::string> seen;
    for (const auto& record : LoadWorldFacilityTemplate()) {
        const bool isLand = record->FacilityType == static_cast<int>(FacilityComponent::FacilityType::LandFacility);
        // The insertion stands last, so only names that pass the other tests are remembered; it
        // fails for a name that was met before, which leaves one record for each template.
        if (isLand || record->PrefabName.find(word) == word.npos || !seen.insert(record->PrefabName).second) continue;
        // Only the latest family is compared, so the styles of a group have to follow one another
        // among the records kept. Option 0 always begins a family of its own.
        const bool joins =
            record->FacilityOption != 0 && !families.empty() && families.back().front().GroupId == record->GroupId;
        (joins ? families.back() : families.emplace_back()).push_back(*record);
    }
    // The tallest come first, so that drawings of similar height share a row and little room is
    // lost. The GUID settles ties and keeps the order the same from run to run.
    std::ranges::sort(families, {}, [](const Family& one) { return std::pair(-RoomFor(one[0]).y, one[0].GUID); });
    return families;
}

/// Gives the records places in rows of at most `width`, from the origin to the right and down. Answers the room taken.
Vec2 LayOut(std::vector<Family>& families, float width) {
    Vec2 taken;
    // Starts as if a row were full, so that the first record opens one and its height is counted.
    float x = width;
    for (Family& family : families) {
        const Vec2 room = RoomFor(family.front());
        const bool fitsInARow = room.x * static_cast<float>(family.size()) <= width;
        // Keeps a family together where a row can hold it. With a width of 20, three styles of 5
        // each and x at 10, the end would be 25, so x becomes 20 and the next record starts a new
        // row. A family too long for any row just flows on.
        if (fitsInARow && x + room.x * static_cast<float>(family.size()) > width) x = width;
        for (MapFacilityData& record : family) {
            // The height is added when a row opens, so taken.y marks the lower edge of the current
            // row. The row's height comes from its first family, which the sorting has made the
            // tallest.
            if (x + room.x > width) x = 0, taken.y += room.y;
            // The position is that of the near corner, from which the y edge runs to the left.
            // Moving it right by that edge's width puts the left end of the box half a Gap inside
            // its room.
            const Vec3 iso = Iso::FromWorld({x + Gap / 2 + SizeOf(record).y * Iso::Across, Gap / 2 - taken.y});
            record.FacilityPosition = {iso.x, iso.y, 0};
            x += room.x;
            taken.x = std::max(taken.x, x);
        }
    }
    return taken;
}

// Draws on the root through the main camera as it is at the moment of the call; the line does not
// follow later moves, so the camera must be set up first.
void DrawLine(Vec3 isoFrom, Vec3 isoTo) {
    UI::Root& root = UI::Root::Instance();
    const auto onRoot = [&](Vec3 iso) {
        const Vec2 world = Iso::ToWorld(iso), screen = CameraStack::Main()->WorldToScreen({world.x, world.y, 0});
        const Vec2 point = root.GlobalToLocal(screen);
        // The height is turned over because the screen counts upwards from below and the root
        // downwards from above.
        return Vec2{point.x, root.Height() - point.y};
    };
    const Vec2 from = onRoot(isoFrom), way = onRoot(isoTo) - from;
    const auto line = UI::Make<UI::Graph>();
    line->SetColor({1, 0, 0.3f, 0.7f});
    line->SetPosition(from);
    // A thin bar that begins at the first point and is turned towards the second: a way of 3
    // across and 4 down gives a length of 5 and about 53 degrees.
    line->SetSize({std::hypot(way.x, way.y), 2});
    line->SetRotation(std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
    root.AddChild(line);
}

/// The footprint, and the outline within which it takes taps.
void DrawBox(Vec3 near, Vec3 size) {
    // One stroke of nine corners in units of the size. The first five close the footprint; the
    // rest go up at the left, across the far upper corner and down at the right.
    const Vec3 corners[] = {{0, 1, 0}, {1, 1, 0}, {1, 0, 0}, {0, 0, 0}, {0, 1, 0},
                            {0, 1, 1}, {1, 1, 1}, {1, 0, 1}, {1, 0, 0}};
    for (size_t i = 1; i < std::size(corners); ++i) DrawLine(near + corners[i - 1] * size, near + corners[i] * size);
}

Ref<Camera> EnterLawn() {
    Play::StartGame();  // for the components of the game
    Travel::ToMain();
    Scenes::LoadNow("GalleryBoard");
    // Hides the panels that exist now and not the root itself, so that lines drawn later are still
    // visible.
    for (const auto& panel : UI::Root::Instance().Children()) panel->SetVisible(false);
    CameraStack::Main()->SetBackground({0.651f, 0.851f, 0.541f, 1});
    return CameraStack::Main();
}

// Finds the families, searches for the row width that lets the camera come closest, lays them out
// for it and then creates the facilities. The camera is settled before any box is drawn, as
// DrawLine depends on it.
void Exhibit(const std::string& word, bool withBoxes) {
    const Ref<Camera> camera = EnterLawn();
    std::vector<Family> families = FamiliesNamed(word);
    const auto sizeFor = [&](float width) {
        const Vec2 taken = LayOut(families, width);
        // The half height that shows everything: 32 across and 10 down need 9 for the width and 5
        // for the height, so 9 is used.
        return std::max({taken.x / Aspect / 2, taken.y / 2, ClosestSize});
    };
    float best = 120;
    // Tries every whole width from 120 down to 12. A narrower one must be strictly better to win,
    // so of equal results the widest stays.
    for (float width = best; width >= 12; --width) {
        if (sizeFor(width) < sizeFor(best)) best = width;
    }
    camera->SetHalfHeight(sizeFor(best));
    // Each trial has overwritten the positions in the records; this call leaves them as the chosen
    // width needs them.
    const Vec2 taken = LayOut(families, best);
    // The layout runs right and down from the origin, so its middle lies at positive x and
    // negative y.
    camera->Owner().SetPosition({taken.x / 2, -taken.y / 2, -30});

    for (Family& family : families) {
        for (MapFacilityData& record : family) {
            // Records that would start out hidden are to be seen here too.
            record.IsHide = false;
            const auto path = fmt::format(SysPathDefine::WORLD_FACILITY_TEMPLATE_PATH, record.PrefabName);
            const auto facility = ObjectManager::Instance().InstantiateObject(path)->Add<FacilityComponent>();
            facility->InitFacility(record, /*bStoryCreated=*/false);
            // Uses the position that the component reports, so the box shows where the facility
            // has really ended up.
            if (withBoxes) DrawBox(facility->ISOPosition(), SizeOf(record));
        }
    }
    const Vec2 corner = camera->ScreenToWorld({20, 20}).XY();
    DrawLine(Iso::FromWorld(corner), Iso::FromWorld(corner + Vec2{1, 0}));  // one unit, for scale
    Play::Wait(3);                                                          // until every skeleton moves
}

const Place touches("facility-touches", "what taps throw up, and the arrow of a long press; use --strip", [] {
    EnterLawn()->SetHalfHeight(11);
    float x = -15;
    const auto put = [&](const std::string& path) {
        const auto object = ObjectManager::Instance().InstantiateObject(path);
        // The step comes before the placing, so the four objects stand at -9, -3, 3 and 9, evenly
        // about the middle.
        object->SetPosition({x += 6, 0, 0});
        return object;
    };
    for (const char* name : {"click_sparkle", "click_petals", "click_leaves"}) {
        put(fmt::format(SysPathDefine::FACILITY_CLICK_EFFECT_PATH, name))->Find<ParticleEmitter>()->Play();
    }
    put(SysPathDefine::BUILDING_ARROW_PATH)->Find<SkeletonPlayer>()->Play(0, "shengzhang", false);
    Play::Wait(0.1);
});

// A list does not move its elements as it grows, so each Place stays where it was constructed.
const std::list<Place> places = [] {
    std::list<Place> all;
    for (const int area : {1, 2, 3}) {
        // The closing underscore keeps the mark for area 1 from matching a number that merely
        // begins with 1. The lambdas copy it, as they run after this loop has ended.
        const std::string mark = fmt::format("CJ_{}_", area);
        all.emplace_back(fmt::format("facilities-{}", area), "every drawing of an area, group by group",
                         [=] { Exhibit(mark, false); });
        all.emplace_back(fmt::format("facilities-{}-boxes", area), "the same with the boxes that take taps",
                         [=] { Exhibit(mark, true); });
    }
    for (const std::string group :
         {"cottage", "flowerbed", "mailbox",  "lamp",       "pond",      "swing",     "gate",
          "bridge",  "teahouse",  "teatable", "bamboo",     "pier",      "lantern",   "fountain",
          "orchard", "beehive",   "windmill", "greenhouse", "telescope", "yurbeltree"}) {
        // Underscores on both sides make the group match as a whole part of the template's name,
        // not as a piece of a longer word.
        all.emplace_back("facility-" + group, "the styles of one group from close by",
                         [=] { Exhibit("_" + group + "_", false); });
    }
    return all;
}();

}  // namespace
}  // namespace Game
