#pragma once

#include <optional>
#include <string>
#include <vector>

#include "config/WardrobeTables.h"
#include "core/Prelude.h"
#include "core/types/ClothesTypes.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/ui/Graph.h"
#include "wardrobe/Outfit.h"

namespace Game {

/// A heroine in a panel. She goes back to `ObjectManager` when the wrapper or her graph is disposed.
struct ClothesView {
    Ref<SkeletonPlayer> skeleton;
    Ref<UI::Wrapper> wrapper;
};

/// Dressing the heroine, for the wardrobe and for the room.
struct ClothesChangeHelper {
    /// Shows a heroine of her own, with her feet at `position` from the graph's top left corner (y up). Both members
    /// are none when she can't be loaded.
    static ClothesView SetClothesView(const Ref<UI::Graph>& holder, float scale, Vec3 position,
                                      const std::vector<int>& ids = {});
    /// She wears these and nothing else. 0 and ids without a row are skipped.
    static void SetClothes(const Ref<SkeletonPlayer>& skeleton, const std::vector<int>& ids);

    /// Puts the piece into its slot and applies `ClothesMutexFilter`. False, and no change, for an id without a row.
    static bool PutOn(Outfit& outfit, int id);
    /// Empties the slots that the piece excludes: a dress is never worn with a coat or trousers.
    static void ClothesMutexFilter(Outfit& outfit, int id);

    /// Where the piece can be had now: its first chance while that lasts, then the treasure shop.
    static ClotheGetType OpenWayTo(const ClothesConfig& piece);
    /// From which level on the treasure shop sells the piece; none once it does.
    static std::optional<std::string> SaleToCome(int id);
    /// The open way in words; none for one that everybody has, or that is unknown.
    static std::optional<std::string> GetStringByClotheId(int id);
};

}  // namespace Game
