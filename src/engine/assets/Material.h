#pragma once

#include <memory>
#include <string>

#include "engine/assets/Sprite.h"

namespace Engine {

/// What a skeleton is painted with: it names the picture that holds its parts. The content build makes one for each
/// skeleton.
class Material : public Asset {
public:
    static constexpr std::string_view Kind = "material";

    Material() = default;
    Material(std::string name, std::shared_ptr<Picture> picture)
        : Asset(std::move(name)), picture_(std::move(picture)) {}

    /// None when it is missing or the material has been emptied.
    const std::shared_ptr<Picture>& GetPicture() const { return picture_; }

private:
    /// The entry is the picture's path.
    void Decode(const Blob& data) override { picturePath_ = data.View(); }
    void Link() override;
    void Empty() override { picture_ = nullptr; }

    std::string picturePath_;
    std::shared_ptr<Picture> picture_;
};

}  // namespace Engine
