#include "engine/app/StateDump.h"

#include <fmt/core.h>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/base/Task.h"
#include "engine/scene/Scenes.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Toolkit.h"

namespace Engine {

std::string DumpState() {
    std::string out = fmt::format("frame {}\nrules {:016x}\nlooks {:016x}\n", Clock::Frame(), Random::Rules().State(),
                                  Random::Looks().State());
    Scenes::Dump(out);
    UI::Toolkit::Dump(out);
    Tweens::Dump(out);
    Tasks::Dump(out);
    return out;
}

}  // namespace Engine
