#pragma once

#include <memory>

#include "engine/assets/Asset.h"
#include "engine/assets/DataNode.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

struct DataReport;
struct ObjectPlan;
enum class Reading;

/// What templates and scenes have in common: a compiled file that is read into a plan once its assets can be fetched.
class PlannedAsset : public Asset {
protected:
    using PlanReader = ObjectPlan (*)(const DataNode&, DataReport&, Reading);

    explicit PlannedAsset(PlanReader read) : read_(read) {}

    /// None when emptied.
    std::shared_ptr<const ObjectPlan> plan_;

private:
    void Decode(const Blob& data) override { source_ = DataNode::Decode(data.View()); }
    void Link() override;
    void Empty() override { plan_ = nullptr; }

    PlanReader read_;
    DataNode source_;  // only between `Decode` and `Link`
};

/// An authored object with children and components: a ".prefab" file. Its copies do not depend on it.
class Template final : public PlannedAsset {
public:
    static constexpr std::string_view Kind = "template";

    Template();

    /// A copy, named like the template, with its authored local values and active as authored; at the scene root
    /// without a parent. None when the template has been emptied, or when a hook has destroyed the copy.
    Ref<SceneObject> Instantiate(const Ref<SceneObject>& parent = {}) const;
};

}  // namespace Engine
