/*
 * Replaces the running scene with one read from a bundle, and searches or prints the objects under
 * the scene roots. A background load waits in a single per-run slot until `TakeOver` finds that
 * its reading has ended; `LoadNow` takes the same entry step inside the call. That step destroys
 * the old objects before it populates from the file, so a scene that can't be read must be turned
 * away before it.
 */
#include "engine/scene/Scenes.h"

#include <algorithm>

#include "engine/assets/Bundle.h"
#include "engine/base/Console.h"
#include "engine/scene/SceneFile.h"
#include "engine/scene/SceneTree.h"

namespace Engine {
namespace {

using Objects = std::vector<Ref<SceneObject>>;

// While one of these sits in the state, `OpenFor` refuses every further load. `reading` is polled
// by `TakeOver`, and `answer` is what the caller of `Load` holds.
struct PendingLoad {
    std::string name;
    std::shared_ptr<Bundle> bundle;
    Operation<std::shared_ptr<Asset>> reading;
    Operation<bool> answer;
};

/// A scene's bundle stays open while any of its objects is left, so that survivors keep their pictures.
struct LoadedScene {
    std::shared_ptr<Bundle> bundle;
    std::shared_ptr<SceneFile> file;
    // A reference turns false once its object is destroyed, which is how `Enter` sees that a scene
    // has nothing left.
    Objects objects;
};

struct SceneState {
    void OnRunEnding() {
        pending.reset();
        loaded.clear();
    }

    std::string activeName;
    std::optional<PendingLoad> pending;
    std::vector<LoadedScene> loaded;
};

std::string PathOf(std::string_view name) {
    return fmt::format("Assets/Scenes/{}.scene", name);
}

// Returns a null pointer so that `OpenFor` can report and give up in one statement.
std::nullptr_t Refuse(std::string_view name, std::string_view reason) {
    Console::Error("The scene \"{}\" is not loaded: {}", name, reason);
    return nullptr;
}

/// None, with a console line, when the load can't begin.
std::shared_ptr<Bundle> OpenFor(const std::string& name) {
    if (Scenes::IsLoading()) return Refuse(name, "another one is being loaded");
    const std::string bundleName = BundleNames::OfScene(name);
    if (!Bundle::Exists(bundleName)) return Refuse(name, "there is no such scene");
    const auto bundle = Bundle::Open(bundleName);
    if (!bundle) return nullptr;
    // The path must match exactly: "Main" needs "Assets/Scenes/Main.scene" among the bundle's
    // scene paths.
    if (std::ranges::count(bundle->Paths(SceneFile::Kind), PathOf(name)) == 0) {
        return Refuse(name, "its bundle holds no scene of that name");
    }
    bundle->OpenDependencies();
    return bundle;
}

// Collects first and acts afterwards, because destroying runs hooks that may change the very
// families being walked.
void DestroyOldObjects() {
    // The walk does not go below an object that stays, so its children stay with it. If A goes and
    // holds survivor B, which holds survivor C, only B is listed and C moves along with it.
    const auto goesWithScene = [](const SceneObject& object) { return !object.Survives() && !object.Host(); };
    Objects doomed, nestedSurvivors;
    SceneTree::Walk(SceneTree::Instance().roots, [&](SceneObject& object) {
        if (goesWithScene(object) && !object.Parent()) doomed.emplace_back(&object);
        if (object.Survives() && object.Parent()) nestedSurvivors.emplace_back(&object);
        return goesWithScene(object);
    });
    // Survivors must leave their parents before the destruction below, or they would go down with
    // them.
    for (const auto& survivor : nestedSurvivors) {
        if (survivor) survivor->SetParent(nullptr);
    }
    for (const auto& object : doomed) {
        // An earlier hook may have rescued it, into a pool for example.
        if (object && !object->Parent() && goesWithScene(*object)) object->DestroyNow();
    }
}

// A missing file is answered before anything is touched, so the old scene stays whole.
bool Enter(const std::string& name, std::shared_ptr<Bundle> bundle, const std::shared_ptr<SceneFile>& file) {
    if (!file) return false;  // the bundle has said what is broken
    DestroyOldObjects();
    SceneState& state = PerRun<SceneState>();
    // Runs after the destruction, when the references tell who is left. A scene with one survivor
    // out of forty objects keeps its entry, and so its bundle.
    std::erase_if(state.loaded, [](const LoadedScene& scene) {
        return std::ranges::none_of(scene.objects, [](const auto& object) { return static_cast<bool>(object); });
    });
    // Set before populating, so that code running during `Populate` already reads the new name.
    state.activeName = name;
    Objects objects = file->Populate();
    state.loaded.push_back({std::move(bundle), file, std::move(objects)});
    return true;
}

// `Walk` can't be stopped early. Once something is found, the remaining visits answer false at
// once and nothing deeper is entered. An inactive object hides its whole subtree.
template <class Test>
Ref<SceneObject> FindFirstActive(Test isWanted) {
    Ref<SceneObject> found;
    SceneTree::Walk(SceneTree::Instance().roots, [&](SceneObject& object) {
        if (!object.IsActive() || found) return false;
        if (isWanted(object)) found = &object;
        return true;
    });
    return found;
}

// "Map/MediumShot" compares "Map" here and passes "MediumShot" down, where no slash is left and
// the whole rest must match.
Ref<SceneObject> FindByPath(const SceneTree::Family& family, std::string_view path) {
    const auto slash = path.find('/');
    for (const auto& object : family) {
        if (!object->IsActive() || object->Name() != path.substr(0, slash)) continue;
        if (slash == path.npos) return object;
        // A failed branch does not end the search: the next sibling of the same name is tried too.
        if (const auto found = FindByPath(object->OwnedChildren(), path.substr(slash + 1))) return found;
    }
    return {};
}

// The empty string is padded to the indent, so at depth 2 an object starts after 4 spaces and its
// components after 6. Inactive objects are listed too.
void DumpFamily(const SceneTree::Family& family, int depth, std::string& out) {
    const auto text = [](Vec3 v) { return fmt::format("{} {} {}", v.x, v.y, v.z); };
    for (const auto& object : family) {
        out +=
            fmt::format("{:{}}object \"{}\" tag \"{}\" layer {} at {} angles {} scale {}{}\n", "", depth * 2,
                        object->Name(), object->Tag(), object->EngineLayer(), text(object->LocalPosition()),
                        text(object->LocalAngles()), text(object->LocalScale()), object->IsActive() ? "" : " inactive");
        for (const auto& component : object->OwnedComponents()) {
            out += fmt::format("{:{}}component{}", "", depth * 2 + 2, component->IsEnabled() ? "" : " disabled");
            component->Describe(out);
            out += '\n';
        }
        DumpFamily(object->OwnedChildren(), depth + 1, out);
    }
}

}  // namespace

Operation<bool> Scenes::Load(std::string name) {
    const auto bundle = OpenFor(name);
    if (!bundle) return Operation<bool>::Answering(false);
    const auto answer = Operation<bool>::Begin();
    const auto reading = bundle->LoadInBackground<SceneFile>(PathOf(name));
    // Fills the slot last, since `name` is moved away here and was needed for the path above.
    PerRun<SceneState>().pending = {std::move(name), bundle, reading, answer};
    return answer;
}

bool Scenes::LoadNow(std::string name) {
    const auto bundle = OpenFor(name);
    return bundle && Enter(name, bundle, bundle->Load<SceneFile>(PathOf(name)));
}

void Scenes::TakeOver() {
    auto& pending = PerRun<SceneState>().pending;
    if (!pending || !pending->reading.HasEnded()) return;
    // The slot is emptied before entering, so that code run by the new scene can already ask for
    // the next load without being refused.
    const PendingLoad load = *std::exchange(pending, std::nullopt);
    // A reading without a result, or with an asset of another kind, becomes a null file, which
    // `Enter` answers with false.
    const auto file = std::dynamic_pointer_cast<SceneFile>(load.reading.Result().value_or(nullptr));
    // Changes only when `Enter` returns, so an entry that is cut short is answered with false.
    bool entered = false;
    Guard([&] { entered = Enter(load.name, load.bundle, file); });
    load.answer.Finish(entered);
}

bool Scenes::IsLoading() {
    return PerRun<SceneState>().pending.has_value();
}

const std::string& Scenes::ActiveName() {
    return PerRun<SceneState>().activeName;
}

Ref<SceneObject> Scenes::Find(std::string_view nameOrPath) {
    // Any slash selects the path search, so an object whose own name contains one can't be found
    // by it.
    if (nameOrPath.find('/') != nameOrPath.npos) return FindByPath(SceneTree::Instance().roots, nameOrPath);
    return FindFirstActive([&](const SceneObject& object) { return object.Name() == nameOrPath; });
}

Ref<SceneObject> Scenes::FindByTag(std::string_view tag) {
    return FindFirstActive([&](const SceneObject& object) { return object.Tag() == tag; });
}

void Scenes::Dump(std::string& out) {
    out += fmt::format("scene \"{}\"\n", ActiveName());
    DumpFamily(SceneTree::Instance().roots, 0, out);
}

}  // namespace Engine
