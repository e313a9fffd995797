#pragma once

#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "match/LevelScope.h"
#include "match/board/MatchController.h"
#include "match/specials/shapes/Combine.h"

namespace Game {

/// Resolves matches: it claims their pieces, hits what lies beside them, releases them in turn and lets a special be
/// born of the larger shapes. It also counts combos and magic points, and the specials made, for the room tasks.
class MatchCombineController : public PerLevel<MatchCombineController>, public MatchController {
public:
    /// Matches that are being resolved.
    int CombineWaitingTaskNum = 0;
    /// Matches since the last pause between two.
    int ComboAccAmount = 0;

    /// The board has come to rest.
    void ResetCombineController();
    void DestroyController();
    /// Tells the room tasks of the specials made since the last report. The end of the controller makes one too.
    void ReportMade();

    /// Claims the matches that a move has made, that of `selected` first. Either piece may be none.
    std::vector<Combine> GetCombineList(const Piece& selected, const Piece& entered);
    /// Resolves them as the player's own.
    void EexcuteElementsCombining(const std::vector<Combine>& combines);
    /// For a piece that has settled: a moment later its match is resolved, or else progress is checked.
    void GetMovedElementsCombine(const Piece& piece);

    // Whether a match stands. Nothing changes.
    static bool CheckExistCombineElements(const Piece& piece);
    static bool CheckExistCombineElements(const std::vector<Piece>& pieces);

private:
    using Running = std::shared_ptr<const Combine>;

    std::optional<Combine> GetSingleCombine(const Piece& piece, bool isMovedElement);
    bool WashSingleCombine(const Combine& raw);
    void OnPieceSettled(const Piece& piece);
    Task CombineMoveElementsAsync(Running combine, bool bPlayerInput);
    Task CombineMoveElementsWithSpecialBomb(Combine combine, bool bPlayerInput);
    void CreateNewBomb(const Piece& centre, ElementType elementType);
    void StartAddComboAmount();
    void CloseComboWindow();

    bool IsPlayedComboAnim = false;
    TaskHandle _addComboAmountWaitingTask;
    /// The running matches that began with a settled piece.
    std::vector<Running> _elementCombineList;
    std::map<int, int> _genCombineItemRecord;
};

}  // namespace Game
