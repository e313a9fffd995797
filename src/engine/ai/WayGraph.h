#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/ai/WayNet.h"
#include "engine/scene/Component.h"

namespace Engine {

/// `<graph>`: named ways between marker objects below its own object, wherever those stand at the time of asking.
/// Seekers find it while it is running.
class WayGraph final : public Component {
public:
    struct Way {
        std::vector<std::string> points;  ///< each is linked to the next
        int line = 0;
    };
    struct Plan {
        /// `placeOf` answers a marker's world point. One that it does not know is left out, with its links.
        WayNet Net(const std::function<std::optional<Vec2>(const std::string&)>& placeOf) const;

        std::string name;
        std::vector<Way> ways;
    };
    struct Authored {
        std::shared_ptr<const Plan> plan;

        static Authored Read(ComponentReader& reader);
    };

    explicit WayGraph(const Authored& authored) : plan_(authored.plan) {}

    /// Of two with one name the newer.
    static Ref<WayGraph> Find(std::string_view name);

    WayNet Net() const;

private:
    void OnCreated() override;

    std::shared_ptr<const Plan> plan_;
};

}  // namespace Engine
