#pragma once

#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/anim/SkeletonRig.h"
#include "engine/assets/Material.h"

namespace Engine {

/// Where a part lies on a skeleton's sheet, in design pixels from the top left corner.
struct SheetPart {
    std::string name;
    Rect area;
    Vec2 pivot;
    int sheet = 0;  ///< among the pictures of the material
    int skin = 0;

    /// The atlas text: a line "name x y width height pivotX pivotY" for each part. The parts of a further sheet follow
    /// a line "#sheet SHEET SKIN".
    static std::string WriteAtlas(const std::vector<SheetPart>& parts);
    /// Throws `FormatError`.
    static std::vector<SheetPart> ReadAtlas(std::string_view text);
};

/// The data of a skeletal animation, shared by all its players: a rig and the pictures of its parts. The content build
/// turns "N.skel" into the three assets that `Build` takes, and into one of this class that names them. When their
/// bundle closes it still animates, and shows nothing.
class Skeleton final : public Asset {
public:
    static constexpr std::string_view Kind = "skeleton";
    /// What follows the skeleton's name in the paths of the three assets.
    static constexpr const char* AtlasEnding = ".atlas.txt";
    static constexpr const char* MaterialEnding = "_Material.mat";
    static constexpr const char* RigEnding = ".skel.bytes";
    /// How long one animation blends into the next on its track.
    static constexpr float BlendSeconds = 0.2f;

    using Asset::Asset;

    /// Never none: with a missing asset it shows nothing, with a broken one it also writes a console line.
    static std::shared_ptr<Skeleton> Build(std::string name, const std::shared_ptr<BytesAsset>& atlas,
                                           std::shared_ptr<Material> material, const std::shared_ptr<BytesAsset>& rig);
    /// The same from the bytes of the two texts.
    static std::shared_ptr<Skeleton> FromBytes(std::string name, std::string_view atlas,
                                               std::shared_ptr<Material> material, std::string_view rig);

    const SkeletonRig& Rig() const { return rig_; }
    /// None when there is nothing to show.
    const Picture* Sheet(int index = 0) const { return material_ ? material_->GetPicture(index) : nullptr; }
    /// What the last of these skins that has one shows for an attachment, else the default skin; none when that has
    /// none either, and for no attachment.
    const SheetPart* PartOf(int slot, int attachment, std::span<const int> skins = {}) const;
    /// The box round the set-up pose in skeleton pixels, y up: (x, y) is its lower left corner.
    Rect Bounds(std::span<const int> skins = {}) const;

private:
    void Link() override;
    void Empty() override { material_ = nullptr; }
    /// Throws `FormatError` and then leaves it as it was.
    void Assemble(std::string_view atlas, std::shared_ptr<Material> material, std::string_view rig);

    SkeletonRig rig_;
    std::vector<std::vector<std::vector<SheetPart>>> parts_;  // by slot and attachment, those of all skins
    std::shared_ptr<Material> material_;
};

}  // namespace Engine
