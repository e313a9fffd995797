#include "engine/anim/Skeleton.h"

#include <limits>

#include "engine/assets/Bundle.h"
#include "engine/assets/NodeReader.h"
#include "engine/base/Console.h"

namespace Engine {

std::string SheetPart::WriteAtlas(const std::vector<SheetPart>& parts) {
    std::string text;
    for (const auto& [name, area, pivot] : parts) {
        text += fmt::format("{} {} {} {} {} {} {}\n", name, area.x, area.y, area.width, area.height, pivot.x, pivot.y);
    }
    return text;
}

std::vector<SheetPart> SheetPart::ReadAtlas(std::string_view text) {
    constexpr std::size_t WordsPerPart = 7;
    const std::vector<std::string> words = SplitWords(text);
    if (words.size() % WordsPerPart != 0) throw FormatError("its atlas is cut off");
    std::vector<SheetPart> parts;
    for (std::size_t first = 0; first < words.size(); first += WordsPerPart) {
        const auto number = [&](std::size_t column) {
            const auto value = ParseNumber(words[first + column]);
            if (!value) throw FormatError(fmt::format("its atlas is broken at \"{}\"", words[first]));
            return *value;
        };
        parts.push_back({words[first], {number(1), number(2), number(3), number(4)}, {number(5), number(6)}});
    }
    return parts;
}

std::shared_ptr<Skeleton> Skeleton::Build(std::string name, const std::shared_ptr<BytesAsset>& atlas,
                                          std::shared_ptr<Material> material, const std::shared_ptr<BytesAsset>& rig) {
    if (!atlas || !rig) return std::make_shared<Skeleton>(std::move(name));
    return FromBytes(std::move(name), atlas->Bytes(), std::move(material), rig->Bytes());
}

std::shared_ptr<Skeleton> Skeleton::FromBytes(std::string name, std::string_view atlas,
                                              std::shared_ptr<Material> material, std::string_view rig) {
    const auto skeleton = std::make_shared<Skeleton>(std::move(name));
    try {
        skeleton->Assemble(atlas, std::move(material), rig);
    } catch (const FormatError& error) {
        Console::Error("The skeleton \"{}\" is broken: {}", skeleton->Name(), error.what());
    }
    return skeleton;
}

void Skeleton::Link() {
    const std::string stem = Path().substr(0, Path().rfind('.'));
    const auto atlas = Bundle::Find<BytesAsset>(stem + AtlasEnding);
    const auto rig = Bundle::Find<BytesAsset>(stem + RigEnding);
    if (atlas && rig) Assemble(atlas->Bytes(), Bundle::Find<Material>(stem + MaterialEnding), rig->Bytes());
}

void Skeleton::Assemble(std::string_view atlas, std::shared_ptr<Material> material, std::string_view rigBytes) {
    DataReport report{.file = Name()};
    SkeletonRig rig = SkeletonRig::Read(DataNode::Decode(rigBytes), report);
    report.ThrowIfFaulty();

    const std::vector<SheetPart> sheet = SheetPart::ReadAtlas(atlas);
    std::vector<std::vector<SheetPart>> parts;
    for (const auto& slot : rig.slots) {
        auto& partsOfSlot = parts.emplace_back();
        for (const auto& attachment : slot.attachments) {
            const auto part = std::ranges::find(sheet, attachment.part, &SheetPart::name);
            if (part == sheet.end()) throw FormatError(fmt::format("its atlas has no part \"{}\"", attachment.part));
            partsOfSlot.push_back(*part);
        }
    }
    rig_ = std::move(rig);
    parts_ = std::move(parts);
    material_ = std::move(material);
}

Rect Skeleton::Bounds() const {
    constexpr float Far = std::numeric_limits<float>::max();
    Vec2 low{Far, Far}, high{-Far, -Far};
    const std::vector<Affine> boneMaps = rig_.BoneMaps(rig_.setUp);
    for (int slot = 0; slot < std::ssize(rig_.slots); ++slot) {
        const int shown = rig_.setUp.slots[slot].attachment;
        if (shown < 0) continue;
        const SheetPart& part = PartOf(slot, shown);
        const Affine map = boneMaps[rig_.slots[slot].bone] * rig_.slots[slot].attachments[shown].toBone;
        for (const Vec2 corner : {Vec2{0, 0}, Vec2{1, 0}, Vec2{1, 1}, Vec2{0, 1}}) {
            const Vec2 point = map.Apply((part.area.Position() + part.area.Size() * corner - part.pivot) * Vec2{1, -1});
            low = {std::min(low.x, point.x), std::min(low.y, point.y)};
            high = {std::max(high.x, point.x), std::max(high.y, point.y)};
        }
    }
    return low.x > high.x ? Rect() : Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace Engine
