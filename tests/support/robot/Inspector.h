#pragma once

#include <map>
#include <string>
#include <vector>

#include "match/Square.h"

namespace Game {

/// Watches one attempt from outside, keeps its own count of what has been collected, and says what is wrong with a
/// board at rest. Make it before the first frame of play.
class Inspector {
public:
    Inspector();

    /// After every frame.
    void Watch();
    /// A reshuffle has begun. It may rebuild the board, and what that takes away is not collected.
    void ExpectRebuild() { mayRebuild_ = true; }

    /// For a board that has been quiet for a while, with play going on: one fault to a line, or empty.
    std::string Faults();

private:
    /// A piece, a grass or a pond's fish, as it was last seen.
    struct Seen {
        Ref<SceneObject> object;
        Piece piece;
        int id = 0;
        bool goesInRebuild = false;
    };

    void NoteNew(const Ref<SceneObject>& node, std::int32_t& newest);
    std::string Miscounts() const;

    std::vector<Seen> seen_;
    std::int32_t newestPiece_ = 0, newestGrass_ = 0;
    std::map<int, int> gone_;
    int tiledCells_;
    Vec3 cameraAtStart_;
    bool mayRebuild_ = false;
};

}  // namespace Game
