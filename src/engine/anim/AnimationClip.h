#pragma once

#include <string>
#include <vector>

#include "engine/anim/Curve.h"
#include "engine/assets/Asset.h"

namespace Engine {

struct DataNode;
struct DataReport;

/// A short motion of a scene object and of objects below it: an ".anim" file, shared by all who play it. Its keys count
/// from how the object stands without it: moves and turns are added, scales and colours multiply.
class AnimationClip final : public Asset {
public:
    static constexpr std::string_view Kind = "clip";

    /// The keys of one object. A curve without keys leaves its value alone.
    struct Part {
        std::string object;  ///< the path from the playing object; empty for that itself
        Curve<Vec2> move, scale;
        Curve<float> turn, alpha;
        Curve<Color> color;
    };

    AnimationClip() = default;
    /// What is wrong goes to the report.
    AnimationClip(std::string name, const DataNode& node, DataReport& report);

    /// In seconds. An emptied clip keeps its length and moves nothing.
    float Length() const { return length_; }
    const std::vector<Part>& Parts() const { return parts_; }

private:
    void Decode(const Blob& data) override;
    void Empty() override { parts_.clear(); }
    void Read(const DataNode& node, DataReport& report);

    float length_ = 0;
    std::vector<Part> parts_;
};

}  // namespace Engine
