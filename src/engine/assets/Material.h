#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/assets/Sprite.h"

namespace Engine {

/// What a skeleton is painted with: it names the pictures that hold its parts. The content build makes one for each
/// skeleton.
class Material : public Asset {
public:
    static constexpr std::string_view Kind = "material";

    Material() = default;
    Material(std::string name, std::shared_ptr<Picture> picture)
        : Asset(std::move(name)), pictures_{std::move(picture)} {}

    /// None when it is missing or the material has been emptied.
    const Picture* GetPicture(int index = 0) const {
        return index >= 0 && index < std::ssize(pictures_) ? pictures_[index].get() : nullptr;
    }

private:
    /// The entry is the pictures' paths, one to a line.
    void Decode(const Blob& data) override { paths_ = data.View(); }
    void Link() override;
    void Empty() override { pictures_.clear(); }

    std::string paths_;
    std::vector<std::shared_ptr<Picture>> pictures_;
};

}  // namespace Engine
