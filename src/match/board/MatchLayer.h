#pragma once

#include <array>
#include <span>

#include "engine/scene/SceneObject.h"
#include "match/MatchDefines.h"

namespace Game {

/// One of the board's three layers of cell objects, built from a layer of the level file below a node of the scene.
/// The board model owns them.
class MatchLayer : public Object {
public:
    virtual void InitLayer(std::span<const int> layerDatas, const Ref<SceneObject>& mount) = 0;
    /// Releases its objects.
    virtual void DestroyLayer() = 0;
    void SetLayerActiveState(bool bShow) const {
        if (mount_) mount_->SetActive(bShow);
    }

protected:
    Ref<SceneObject> mount_;
};

/// A copy of a template on the centre of a cell; none, and a console line, when it can't be made.
Ref<SceneObject> CreateLayerObject(std::string_view assetPath, Cell cell, const Ref<SceneObject>& mount);

/// The same with a new component on it, which is the answer.
template <class T>
Ref<T> CreateSquare(std::string_view assetPath, Cell cell, const Ref<SceneObject>& mount) {
    const Ref<SceneObject> object = CreateLayerObject(assetPath, cell, mount);
    return object ? object->template Add<T>() : nullptr;
}

/// One thing, or none, for each cell. Beside the board there is none.
template <class T>
class CellMap {
public:
    const Ref<T>& At(Cell cell) const { return cell.IsOnBoard() ? things_[cell.Index()] : none_; }
    void Set(Cell cell, Ref<T> thing) {
        if (cell.IsOnBoard()) things_[cell.Index()] = std::move(thing);
    }

    // Row by row, the empty cells too.
    auto begin() const { return things_.begin(); }
    auto end() const { return things_.end(); }

private:
    std::array<Ref<T>, CELL_COUNT> things_;
    Ref<T> none_;
};

}  // namespace Game
