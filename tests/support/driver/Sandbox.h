#pragma once

#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/io/Device.h"

namespace Engine {

/// A run that is the same on every machine: virtual clock, fixed seed, no network, no window, the content with that of
/// the tests, and a data folder of its own. The run and the folder end with it.
class Sandbox {
public:
    struct Setup {
        SystemLanguage language = SystemLanguage::English;
        Vec2 size;         ///< zero: the design's
        std::string save;  ///< a data folder to start from; it is copied
    };

    struct Touch {
        enum class Kind { Down, Move, Up };
        Kind kind = Kind::Down;
        Vec2 point;       ///< window pixels from the top left
        double time = 0;  ///< game time of its run
    };

    Sandbox() : Sandbox(Setup()) {}
    /// Throws when the save cannot be copied.
    explicit Sandbox(Setup setup);
    Sandbox(const Sandbox&) = delete;
    Sandbox& operator=(const Sandbox&) = delete;
    ~Sandbox();

    /// There is one at a time. Throws when there is none.
    static Sandbox& Current();

    /// Ends the run and begins another one on the same data folder.
    void NewRun();
    const std::string& DataFolder() const { return dataFolder_; }

    /// See `Tutorial::SwitchOn`.
    bool hasTutorial = false;
    /// All that `Play` has made, over restarts.
    std::vector<Touch> touches;

private:
    Setup setup_;
    std::string dataFolder_;
};

}  // namespace Engine
