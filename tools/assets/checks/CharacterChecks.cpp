/*
 * Checks that roles, their acts and the stories fit the templates, the ways and the facilities of
 * the world. `CheckCharacters` first reads the graphs and way points into `Ways`, then the
 * facilities, and tests the one against the other. The pass over the roles reads a `Figure` for
 * each, checks its states and acts, and collects who walks; the stories come last because they
 * need that set. Without the file of the ways none of these checks run.
 */
#include <fmt/core.h>

#include <algorithm>
#include <map>
#include <set>

#include "assets/checks/Checks.h"
#include "config/WorldTables.h"
#include "core/defines/SysPathDefine.h"
#include "engine/ai/WayGraph.h"
#include "engine/anim/Skeleton.h"
#include "engine/iso/Iso.h"
#include "engine/json/Json.h"
#include "engine/scene/ComponentKinds.h"
#include "formats/StoryModel.h"
#include "formats/StoryRoleConfigs.h"
#include "userdata/records/FacilityGround.h"

namespace ContentBuild {
namespace {

using namespace Engine;
using namespace Game;

/// How far off the ways an act's spot may lie, in iso units.
constexpr float Reach = 1;

// Visits a node before its children, in the order of the file. `ReadFigure` relies on this to find
// the first skeleton.
void VisitAll(const DataNode& node, const auto& visit) {
    visit(node);
    for (const DataNode& child : node.children) VisitAll(child, visit);
}

// Takes null, so the result of `Child` can be passed on without a test.
std::string Attribute(const DataNode* node, std::string_view name) {
    const std::string* value = node ? node->Find(name) : nullptr;
    return value ? *value : "";
}

/// What the checks need of a role's template.
struct Figure {
    std::string path;
    SkeletonRig rig;
    std::vector<std::string> loops;
    bool flies = false;
};

std::optional<Figure> ReadFigure(const Inspection& inspection, const std::string& name) {
    const std::string path = fmt::format(SysPathDefine::ROLE_AND_NPC_TEMPLATE_PATH, name);
    const Output* file = inspection.Find(path);
    if (!file) return std::nullopt;
    const DataNode root = DataNode::Decode(file->data.View());
    // "idle" and "walk" count as loops in any case: loops="sit" gives idle, walk and sit.
    Figure figure{.path = path,
                  .loops = SplitWords("idle walk " + Attribute(root.Child("animator"), "loops")),
                  .flies = Attribute(root.Child("RoleComponent"), "unitType") == "Butterfly"};
    std::string skeleton;
    VisitAll(root, [&](const DataNode& node) {
        if (node.tag == "skeleton" && skeleton.empty()) skeleton = Attribute(&node, "data");
    });
    // When the rig is not found, the figure is still returned, with an empty rig.
    if (const Output* rig = inspection.Find(Source{ResolvePath(path, skeleton)}.PathAs(Skeleton::RigEnding))) {
        DataReport known;
        figure.rig = SkeletonRig::Read(DataNode::Decode(rig->data.View()), known);
    }
    return figure;
}

// The animator takes an unknown state in silence, and a story would wait for its end.
template <class Manager>
void CheckStates(const Inspection& inspection, const Figure& figure, int id, std::string_view column,
                 const std::vector<std::string>& states) {
    for (const std::string& state : states) {
        if (figure.rig.FindMotion(state)) continue;
        inspection.Problem<Manager>(id, column, fmt::format("{} has no state \"{}\"", figure.path, state));
    }
}

void CheckRole(const Inspection& inspection, const RoleConfig& role, const Figure& figure) {
    const auto check = [&](std::string_view column, const std::vector<std::string>& states) {
        CheckStates<RoleCfgManager>(inspection, figure, role.id, column, states);
    };
    check("moveActName", {role.moveActName});
    check("doubleClickAct", role.doubleClickAct);
    check("actionNames", role.actionNames);
    check("idleActions", role.idleActions);
    // It is not enough that the rig has the state; the animator must loop it. With the loops idle,
    // walk and sit, a cycle of idle, sit and wave is reported for "wave".
    for (const std::string& state : role.actionCycle) {
        if (std::ranges::count(figure.loops, state) > 0) continue;
        inspection.Problem<RoleCfgManager>(role.id, "actionCycle",
                                           fmt::format("\"{}\" does not loop in {}", state, figure.path));
    }
}

/// The graphs of AIPathRoot.prefab.
class Ways {
public:
    // Keeps references to both arguments, so they must outlive this object.
    Ways(const Inspection& inspection, const Output& file) : inspection_(inspection), file_(file) {
        DataReport known;
        // The decoded tree lives only until this call ends, so the graphs and places are copied
        // out of it.
        VisitAll(DataNode::Decode(file.data.View()), [&](const DataNode& node) {
            if (node.tag == "graph") {
                ComponentReader reader(node, known, Reading::Check);
                const auto plan = WayGraph::Authored::Read(reader).plan;
                graphs_[plan->name] = *plan;
            } else if (const DataNode* iso = node.Child("iso")) {
                // Anything with an iso child counts as a way point under its name. When two share
                // a name, the later one replaces the earlier.
                markers_[Attribute(&node, "name")] = NodeReader(*iso, known).Vector3("position");
            }
        });
    }

    // Runs only after the constructor has read the whole file, since a graph may name points that
    // stand further down.
    void CheckMarkers() const {
        for (const auto& [name, graph] : graphs_) {
            for (const WayGraph::Way& way : graph.ways) {
                for (const std::string& point : way.points) {
                    if (markers_.contains(point)) continue;
                    inspection_.Problem(file_, way.line, fmt::format("there is no way point \"{}\"", point));
                }
            }
        }
    }

    void CheckClearOf(const MapFacilityData& facility) const {
        // Only the graph of those who walk is tested; what flies may pass over a facility.
        const auto graph = graphs_.find("RoleRP");
        if (graph == graphs_.end()) return;
        for (const WayGraph::Way& way : graph->second.ways) {
            // Takes neighbouring points in pairs: A, B and C give A to B and B to C, and a way
            // with a single point gives none.
            for (std::size_t i = 1; i < way.points.size(); ++i) {
                const auto from = markers_.find(way.points[i - 1]), to = markers_.find(way.points[i]);
                // A missing point was reported by `CheckMarkers`, so its stretch is skipped here.
                if (from == markers_.end() || to == markers_.end() || !Crosses(from->second, to->second, facility))
                    continue;
                inspection_.Problem(file_, way.line,
                                    fmt::format("the way from {} to {} leads through the facility {} ({})",
                                                way.points[i - 1], way.points[i], facility.GUID, facility.PrefabName));
            }
        }
    }

    bool Reaches(const std::string& graph, Vec3 spot) const {
        const auto joint = JointOf(graph, spot);
        // Both places are in iso units. A spot exactly 1 away still counts as reached, one 1.2
        // away does not.
        return joint && (*joint - spot).Length() <= Reach;
    }
    /// Where somebody who stands at that place comes upon the ways.
    std::optional<Vec3> JointOf(const std::string& graphName, Vec3 place) const {
        const auto graph = graphs_.find(graphName);
        if (graph == graphs_.end() || graph->second.ways.empty()) return std::nullopt;
        // The net is built in world coordinates, so the iso places of the points are converted
        // first.
        const auto placeOf = [this](const std::string& name) {
            return markers_.contains(name) ? std::optional(Iso::ToWorld(markers_.at(name))) : std::nullopt;
        };
        // The first point of the first way serves as the start. Only the end of the route matters
        // here.
        const auto start = placeOf(graph->second.ways.front().points.at(0));
        const auto way = start ? graph->second.Net(placeOf).FindWay(*start, Iso::ToWorld(place)) : std::nullopt;
        // The last point but one is where the route leaves the ways for the place. It is turned
        // back into iso units for the callers.
        return way ? std::optional(Iso::FromWorld(way->end()[-2])) : std::nullopt;
    }

    // Tests 101 points, both ends included, so a stretch 20 long is probed every 0.2. A facility
    // without a ground blocks nothing.
    static bool Crosses(Vec3 from, Vec3 to, const MapFacilityData& facility) {
        constexpr int Samples = 100;
        const auto ground = GroundOf(facility);
        for (int i = 0; ground && i <= Samples; ++i) {
            if (ground->Contains(Lerp(from, to, float(i) / Samples).XY())) return true;
        }
        return false;
    }

private:
    const Inspection& inspection_;
    const Output& file_;
    std::map<std::string, WayGraph::Plan> graphs_;
    std::map<std::string, Vec3> markers_;
};

void CheckAct(const Inspection& inspection, const NpcActConfig& act, const Figure& figure, const Ways& ways) {
    CheckStates<NpcActCfgManager>(inspection, figure, act.id, "moveActName", {act.moveActName});
    CheckStates<NpcActCfgManager>(inspection, figure, act.id, "ActName", act.ActName);

    const auto refuse = [&](const std::string& why) {
        inspection.Problem<NpcActCfgManager>(act.id, "actCoordinate", why);
    };
    std::vector<float> spot;
    // Parts that are no numbers are left out, so "1", "x" and "3" give two numbers and the spot is
    // refused.
    for (const std::string& part : act.actCoordinate) {
        if (const auto number = ParseNumber(part)) spot.push_back(*number);
    }
    if (spot.size() != 3) return refuse("a spot is three numbers");
    // What flies has a graph of its own, so its spots are measured against that one.
    const std::string graph = figure.flies ? "ButterflyRP" : "RoleRP";
    if (!ways.Reaches(graph, {spot[0], spot[1], spot[2]})) refuse(fmt::format("no way of {} reaches this spot", graph));
}

/// People go on from wherever a story leaves them, straight to the nearest way point.
void CheckLastPlaces(const Inspection& inspection, const Output& file, const Ways& ways,
                     const std::vector<MapFacilityData>& facilities, const std::set<int>& walkers) {
    std::vector<StoryFault> faults;
    const auto story = ReadStory(file.data.View(), faults);
    if (!story) return;
    std::map<int, std::pair<Vec3, int>> places;  // with the line
    // Later steps overwrite earlier ones, so only the place where each role ends up remains. A
    // role that is created, moved and then deleted is not checked at all.
    for (const auto& config : story->InStartOrder()) {
        if (const auto* create = dynamic_cast<const StoryConfigRoleCreate*>(config.get())) {
            places[create->roleId] = {create->positon3D, create->line};
        } else if (const auto* move = dynamic_cast<const StoryConfigRoleMove*>(config.get())) {
            places[move->roleId] = {move->positon3D, move->line};
        } else if (const auto* gone = dynamic_cast<const StoryConfigRoleDelete*>(config.get())) {
            places.erase(gone->roleId);
        }
    }
    for (const auto& [roleId, last] : places) {
        const auto& [place, line] = last;
        // Roles that fly or have no figure are not in `walkers`, and for them no way on is sought.
        const auto joint = walkers.contains(roleId) ? ways.JointOf("RoleRP", place) : std::nullopt;
        if (!joint) continue;
        // Only the first facility in the way is named, even if the line crosses several.
        const auto inTheWay = std::ranges::find_if(
            facilities, [&](const auto& facility) { return Ways::Crosses(place, *joint, facility); });
        if (inTheWay == facilities.end()) continue;
        inspection.Problem(file, line,
                           fmt::format("the story leaves {} where the way on leads through the facility {} ({})",
                                       roleId, inTheWay->GUID, inTheWay->PrefabName));
    }
}

struct World {
    std::vector<MapFacilityData> MapFacilityDataList;
    FIELDS(World, MapFacilityDataList)
};

}  // namespace

void CheckCharacters(const Inspection& inspection) {
    const Output* waysFile = inspection.Need(fmt::format(SysPathDefine::ROLE_MODULE_TEMPLATE_ROOT, "AIPathRoot"));
    if (!waysFile) return;
    const Ways ways(inspection, *waysFile);
    ways.CheckMarkers();
    std::vector<MapFacilityData> facilities;
    if (const Output* file = inspection.Find(Game::SysPathDefine::LOAD_WORLD_FACILITY_PATH)) {
        // If the facilities are missing or cannot be read, the list stays empty: nothing is in the
        // way then, and the other checks still run.
        if (auto world = Json::Read<World>(file->data.View(), Json::Dialect::Server)) {
            facilities = std::move(world->MapFacilityDataList);
        }
    }
    for (const MapFacilityData& facility : facilities) ways.CheckClearOf(facility);

    std::set<int> walkers;
    const auto acts = inspection.Rows<NpcActCfgManager>();
    for (const auto& [roleId, role] : inspection.Rows<RoleCfgManager>()) {
        // Only the first model stands for the role. A role without a model or template is passed
        // over together with its acts, and does not count as a walker.
        const auto figure = role.modelNames.empty() ? std::nullopt : ReadFigure(inspection, role.modelNames.front());
        if (!figure) continue;
        CheckRole(inspection, role, *figure);
        if (!figure->flies) walkers.insert(roleId);
        for (const auto& [actId, act] : acts) {
            if (act.npcId == roleId) CheckAct(inspection, act, *figure, ways);
        }
    }
    for (const Output* file : inspection.Below("Assets/Res/Story/")) {
        CheckLastPlaces(inspection, *file, ways, facilities, walkers);
    }
}

}  // namespace ContentBuild
