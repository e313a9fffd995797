/*
 * Separates the end of an object from the release of its memory. Take ends it at once and parks it
 * among the dead until FreeMemory deletes it. DestroyLater only marks it, and DestroyMarked ends
 * it later.
 */
#include "engine/base/Object.h"

#include <deque>

#include "engine/base/Guard.h"
#include "engine/base/PerRun.h"
#include "engine/base/Ref.h"

namespace Engine {
namespace {

struct Graves {
    std::vector<Ref<Object>> marked;
    std::deque<std::unique_ptr<Object>> dead;
};

}  // namespace

Object::~Object() {
    life_.End();
}

void Object::DestroyNow() {
    // Set before the hook runs, so a hook that destroys its own object again changes nothing.
    if (std::exchange(dying_, true)) return;
    Guard([this] { OnDestroying(); });
    // Comes after the hook, which still sees a living object, and before the scope ends.
    life_.End();
    scope_.End();
}

void Object::DestroyLater() {
    if (!dying_) PerRun<Graves>().marked.emplace_back(this);
}

void Graveyard::Take(Object* object) {
    object->DestroyNow();
    PerRun<Graves>().dead.emplace_back(object);
}

void Graveyard::DestroyMarked() {
    // Hooks may mark further objects.
    for (auto& marked = PerRun<Graves>().marked; !marked.empty();) {
        for (const auto& object : std::exchange(marked, {})) {
            if (object) object->DestroyNow();
        }
    }
}

void Graveyard::FreeMemory() {
    // Destructors may let further objects go.
    if (Graves* graves = FindPerRun<Graves>()) {
        while (!graves->dead.empty()) {
            // Leaves the queue first and dies at the end of this pass, since its destructor may
            // add to the queue.
            const std::unique_ptr<Object> object = std::move(graves->dead.front());
            graves->dead.pop_front();
        }
    }
}

}  // namespace Engine
