#pragma once

#include <concepts>
#include <string>
#include <vector>

#include "core/ui/FairyItemBase.h"
#include "engine/ui/Graph.h"

namespace Game {

/// Small functions that the whole game uses.
struct CommonMethods {
    /// A UI text in the player's language; empty for an id without a row.
    static std::string ClientString(int id);
    /// A text as a table writes it, where \n stands for a line break.
    static std::string WithLineBreaks(std::string text);
    /// Shows a UI text for a moment in the middle of the screen.
    static void ShowMiddleTips(int id);
    /// Names the main task that unlocks something, and its chapter; empty for an unknown one.
    static std::string UnlockTip(int taskId);
    /// The dialogue line whose id the text is, else the text itself.
    static std::string GetStoryConfigDialogContent(const std::string& originContent);

    /// Shows the object at the graph's top left corner. The caller disposes the wrapper.
    static Ref<UI::Wrapper> SetNativeObjectForUI(const Ref<SceneObject>& nobj, const Ref<UI::Graph>& uiCom);

    /// Tears the rows down in order and empties the list.
    template <std::derived_from<FairyItemBase> Row>
    static void ClearViewList(std::vector<Own<Row>>& list) {
        for (const Own<Row>& row : std::exchange(list, {})) {
            if (row) row->OnDestoryComponent();
        }
    }
};

}  // namespace Game
