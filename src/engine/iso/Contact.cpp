#include "engine/iso/Contact.h"

#include <algorithm>

#include "engine/base/PerRun.h"
#include "engine/iso/IsoObject.h"
#include "engine/scene/ComponentKinds.h"
#include "engine/scene/ComponentSteps.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
namespace {

struct Running {
    std::vector<Ref<Contact>> contacts;
};

}  // namespace

Contact::Authored Contact::Authored::Read(ComponentReader& reader) {
    return {reader.Number("radius", UsualRadius)};
}

void Contact::OnEnabled() {
    place_ = Owner().Find<IsoObject>();
    PerRun<Running>().contacts.emplace_back(this);
}

void Contact::OnDisabled() {
    std::erase_if(PerRun<Running>().contacts, [this](const Ref<Contact>& other) { return !other || other == this; });
    touching_.clear();
}

bool Contact::Touches(const Contact& other) const {
    if (&other == this || !other.IsRunning() || !place_ || !other.place_) return false;
    return (place_->Position() - other.place_->Position()).XY().Length() < radius_ + other.radius_;
}

void Contact::OnFixedStep() {
    std::erase_if(touching_, [this](const Ref<Contact>& other) { return !other || !Touches(*other); });
    std::vector<Ref<SceneObject>> met;
    for (const Ref<Contact>& other : PerRun<Running>().contacts) {
        if (!other || !Touches(*other) || std::ranges::count(touching_, other) > 0) continue;
        touching_.push_back(other);
        met.emplace_back(&other->Owner());
    }
    for (const Ref<SceneObject>& other : met) {
        if (other && IsRunning()) ComponentSteps::AnnounceContact(Owner(), *other);
    }
}

}  // namespace Engine
