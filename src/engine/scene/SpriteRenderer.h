#pragma once

#include <memory>

#include "engine/assets/Sprite.h"
#include "engine/scene/Renderer.h"

namespace Engine {

/// Shows one sprite, or none, with its pivot at the object's place; 100 of its pixels are one unit.
class SpriteRenderer final : public Renderer {
public:
    struct Authored {
        RendererLook look;
        std::shared_ptr<Sprite> sprite;

        static Authored Read(ComponentReader& reader);
    };

    explicit SpriteRenderer(std::shared_ptr<Sprite> sprite = {}) : sprite_(std::move(sprite)) {}
    explicit SpriteRenderer(const Authored& authored) : Renderer(authored.look), sprite_(authored.sprite) {}

    const std::shared_ptr<Sprite>& GetSprite() const { return sprite_; }
    void SetSprite(std::shared_ptr<Sprite> sprite) { sprite_ = std::move(sprite); }

    Rect Bounds() const override;
    void Draw(Batch& batch, const DrawPlace& place) const override;
    void Describe(std::string& out) const override;

private:
    std::shared_ptr<Sprite> sprite_;
};

}  // namespace Engine
