#include "engine/ui/Graph.h"

#include <algorithm>
#include <map>

#include "engine/base/PerRun.h"
#include "engine/render/Batch.h"
#include "engine/ui/Root.h"
#include "engine/ui/SlicedPicture.h"

namespace Engine::UI {
namespace {

/// Where objects wait that no wrapper shows any more. It is inactive, so their own flags can stay as they are.
class Backstage {
public:
    Ref<SceneObject> Object() {
        if (!object_) {
            object_ = SceneObject::Create("Backstage");
            object_->SetActive(false);
        }
        return object_;
    }

private:
    Ref<SceneObject> object_;
};

/// White discs with a smooth edge, by radius in window pixels. They keep their pixels, as any may become a mask.
class Discs {
public:
    static constexpr int LargestRadius = 256;

    const std::shared_ptr<Texture>& Of(int radius) {
        auto& disc = discs_[radius];
        if (disc) return disc;
        Pixels pixels = Pixels::Blank(2 * radius, 2 * radius);
        for (int y = 0; y < pixels.height; ++y) {
            for (int x = 0; x < pixels.width; ++x) {
                const float distance = Vec2{x + 0.5f - radius, y + 0.5f - radius}.Length();
                const float cover = std::clamp(radius + 0.5f - distance, 0.0f, 1.0f);
                std::fill_n(pixels.At(x, y), 4, static_cast<std::uint8_t>(cover * 255));
            }
        }
        return disc = Texture::CreateEditable(std::move(pixels));
    }

private:
    std::map<int, std::shared_ptr<Texture>> discs_;
};

SlicedPicture RoundedBox(Vec2 size, float wantedRadius) {
    const float radius = std::min({wantedRadius, size.x / 2, size.y / 2});
    const float onScreen = std::clamp(radius * Root::Instance().ContentScale(), 1.0f, float{Discs::LargestRadius});
    return {{.texture = PerRun<Discs>().Of(static_cast<int>(onScreen)), .size = {2 * radius, 2 * radius}},
            {radius, radius, radius, radius}};
}

}  // namespace

Wrapper::Wrapper(const Ref<SceneObject>& graphNode) : holder_(SceneObject::Create("Wrapper", graphNode)) {}

Ref<SceneObject> Wrapper::Content() const {
    // An object that was given back to its pool has another parent by now.
    return content_ && holder_ && content_->Parent() == holder_ ? content_ : nullptr;
}

void Wrapper::SetContent(const Ref<SceneObject>& object) {
    const Ref<SceneObject> before = Content();
    if (before == object) return;
    content_ = object;
    if (before) before->SetParent(PerRun<Backstage>().Object(), Keep::Local);
    if (object && holder_) object->SetParent(holder_, Keep::Local);
}

void Wrapper::SetScale(Vec2 scale) {
    if (holder_) holder_->SetLocalScale({scale.x, scale.y, 1});
}

void Wrapper::SetName(std::string name) {
    if (holder_) holder_->SetName(std::move(name));
}

void Wrapper::OnDestroying() {
    const Ref<SceneObject> content = Content();
    SetContent(nullptr);
    if (holder_) holder_->DestroyNow();
    if (content) lender_(content);
}

Ref<Wrapper> Graph::Host(const Ref<SceneObject>& object) {
    wrapper_.Reset();
    wrapper_ = MakeOwn<Wrapper>(Node());
    wrapper_->SetContent(object);
    return wrapper_;
}

void Graph::OnDestroying() {
    if (wrapper_ && wrapper_->lender_) wrapper_.Reset();
    Widget::OnDestroying();  // the node takes the content along
    wrapper_.Reset();
}

void Graph::Paint(const Painting& painting) const {
    if (color_.a <= 0) return;
    const Rect area{0, 0, Width(), Height()};
    if (!(radius_ > 0)) return painting.batch.Fill(painting.toGlobal, area, painting.With(color_));
    RoundedBox(Size(), radius_).Paint(painting, area, color_);
}

PictureGrid Graph::Shape() const {
    return radius_ > 0 ? RoundedBox(Size(), radius_).GridOver({0, 0, Width(), Height()}) : Widget::Shape();
}

}  // namespace Engine::UI
