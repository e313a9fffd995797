/*
 * Puts a skeleton together from a rig and an atlas text, and answers which picture part a slot
 * shows and how large the set-up pose is. `Link` and `FromBytes` both end in `Assemble`, which
 * decodes the rig, reads the atlas and files the matching parts by slot and attachment. `PartOf`
 * and `Bounds` then work on that table alone, so its indices have to match those of the rig. A
 * broken atlas or rig surfaces as a `FormatError`, which `FromBytes` turns into a console line.
 */
#include "engine/anim/Skeleton.h"

#include <limits>

#include "engine/assets/Bundle.h"
#include "engine/assets/NodeReader.h"
#include "engine/base/Console.h"

namespace Engine {

namespace {

constexpr std::string_view SheetMark = "#sheet";

}  // namespace

std::string SheetPart::WriteAtlas(const std::vector<SheetPart>& parts) {
    std::string text;
    std::pair<int, int> last;
    for (const auto& [name, area, pivot, sheet, skin] : parts) {
        // `last` starts as sheet 0 and skin 0, just as `ReadAtlas` does, so leading parts of that
        // pair need no mark. A mark is written only when the pair changes: (0, 0), (0, 0), (0, 1)
        // gives one, before the third part.
        if (std::exchange(last, {sheet, skin}) != std::pair(sheet, skin))
            text += fmt::format("{} {} {}\n", SheetMark, sheet, skin);
        text += fmt::format("{} {} {} {} {} {} {}\n", name, area.x, area.y, area.width, area.height, pivot.x, pivot.y);
    }
    return text;
}

// Goes by words and not by lines, so a part's name must be a single word, and a part cannot be
// called "#sheet".
std::vector<SheetPart> SheetPart::ReadAtlas(std::string_view text) {
    const std::vector<std::string> words = SplitWords(text);
    std::vector<SheetPart> parts;
    int sheet = 0, skin = 0;
    for (auto word = words.begin(); word != words.end();) {
        const std::string& name = *word++;
        const auto number = [&] {
            if (word == words.end()) throw FormatError("its atlas is cut off");
            const auto value = ParseNumber(*word++);
            if (!value) throw FormatError(fmt::format("its atlas is broken at \"{}\"", name));
            return *value;
        };
        // Clamped while still a float, as casting one that an int cannot hold is undefined.
        const auto index = [&] { return static_cast<int>(std::clamp(number(), -1.0f, 1e6f)); };
        if (name == SheetMark) {
            sheet = index();
            skin = index();
        } else {
            // The calls inside the braces run from left to right, which the order of the numbers
            // in the text relies on; as arguments of an ordinary call they could run in any order.
            parts.push_back({name, {number(), number(), number(), number()}, {number(), number()}, sheet, skin});
        }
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

// Works on locals and moves them into the members only after the last step that may throw, so a
// skeleton never holds a new rig with old parts.
void Skeleton::Assemble(std::string_view atlas, std::shared_ptr<Material> material, std::string_view rigBytes) {
    DataReport report{.file = Name()};
    SkeletonRig rig = SkeletonRig::Read(DataNode::Decode(rigBytes), report);
    report.ThrowIfFaulty();

    const std::vector<SheetPart> all = SheetPart::ReadAtlas(atlas);
    decltype(parts_) parts;
    for (const auto& slot : rig.slots) {
        auto& partsOfSlot = parts.emplace_back();
        for (const auto& attachment : slot.attachments) {
            auto& found = partsOfSlot.emplace_back();
            // Takes the parts of this name for all skins, in the order of the atlas; should two
            // have the same skin, `PartOf` finds the first.
            std::ranges::copy_if(all, std::back_inserter(found),
                                 [&](auto& part) { return part.name == attachment.part; });
            if (found.empty()) throw FormatError(fmt::format("its atlas has no part \"{}\"", attachment.part));
        }
    }
    rig_ = std::move(rig);
    parts_ = std::move(parts);
    material_ = std::move(material);
}

const SheetPart* Skeleton::PartOf(int slot, int attachment, std::span<const int> skins) const {
    if (attachment < 0) return nullptr;
    const std::vector<SheetPart>& parts = parts_[slot][attachment];
    const auto partOf = [&](int skin) {
        const auto found = std::ranges::find(parts, skin, &SheetPart::skin);
        return found == parts.end() ? nullptr : &*found;
    };
    // Backwards, since the skin put on last wins: with skins {2, 5} it tries 5, then 2, and after
    // the loop skin 0.
    for (auto skin = skins.rbegin(); skin != skins.rend(); ++skin) {
        if (const SheetPart* part = partOf(*skin)) return part;
    }
    return partOf(0);
}

Rect Skeleton::Bounds(std::span<const int> skins) const {
    constexpr float Far = std::numeric_limits<float>::max();
    Vec2 low{Far, Far}, high{-Far, -Far};
    const std::vector<Affine> boneMaps = rig_.BoneMaps(rig_.setUp);
    for (int slot = 0; slot < std::ssize(rig_.slots); ++slot) {
        const int shown = rig_.setUp.slots[slot].attachment;
        const SheetPart* part = PartOf(slot, shown, skins);
        if (!part) continue;
        const Affine map = boneMaps[rig_.slots[slot].bone] * rig_.slots[slot].attachments[shown].toBone;
        for (const Vec2 corner : {Vec2{0, 0}, Vec2{1, 0}, Vec2{1, 1}, Vec2{0, 1}}) {
            // Area and pivot are both measured on the sheet with y down, so the difference is
            // turned over to y up. An area at (10, 20) with its pivot at (25, 40) has its top left
            // corner at (-15, 20).
            const Vec2 point =
                map.Apply((part->area.Position() + part->area.Size() * corner - part->pivot) * Vec2{1, -1});
            low = {std::min(low.x, point.x), std::min(low.y, point.y)};
            high = {std::max(high.x, point.x), std::max(high.y, point.y)};
        }
    }
    // If no slot showed a part, `low` is still above `high` and the box is empty.
    return low.x > high.x ? Rect() : Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace Engine
