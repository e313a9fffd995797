#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "core/Prelude.h"
#include "core/types/RewardItem.h"
#include "engine/base/Scope.h"
#include "support/journey/Belongings.h"

namespace Game {

/// A player's own book of balances and tools. It never asks the game what was booked. What the save shows to be done
/// (levels, tasks, boxes, styles, furniture, clothes) is priced from the tables; what leaves no such trace (a result,
/// a prize, a harvest) is noted as the player is told of it, and a raffle's prize as it is drawn.
class Ledger {
public:
    enum class Deed {
        Opening,
        HandedIn,
        Pass,
        Loss,
        Prize,
        Harvest,
        RoomTask,
        Purchase,
        Ad,
        Wish,
        Celebration,
        Attempt
    };

    struct Entry {
        Deed deed = Deed::Opening;
        int id = 0, amount = 0;  ///< of a resource or an item; both 0 for a deed that is only counted
        double time = 0;         ///< the same for all of one frame
    };
    /// The end of a frame: how many entries there were, and what the player had.
    struct Mark {
        int size = 0;
        Belongings belongings;
    };
    /// Plain data, which can pass to another process.
    struct Pages {
        std::array<Entry, 4096> entries;
        int size = 0;
        /// What the game's latest save holds, and the one before as long as a kill could cut the latest short.
        Mark saved, savedBefore;
    };
    struct Account {
        int came = 0, went = 0;
    };

    /// `thanks` is the option with which the player thanks Rowan. Stray taps buy and use what the book knows nothing
    /// of, so that of a player who `fumbles` holds only for Yurbels.
    Ledger(Pages& pages, int thanks, bool fumbles = false) : pages_(pages), thanks_(thanks), fumbles_(fumbles) {}

    /// For each run, when its save has been loaded. Throws unless the player has just what the last run left: a kill
    /// may take the frame into which it fell, as a whole, and the gold of an unfinished finale.
    void Open();
    /// After each frame of an open run. Throws when what the player has was changed without a save, or when
    /// something that has been settled is still due.
    void EndFrame();
    /// From here on, not even a kill may take that frame.
    void NoteSaveIsWritten() { pages_.savedBefore = pages_.saved; }

    void Note(Deed deed, int id = 0, int amount = 0);
    void Note(Deed deed, ResourceType type, int amount) { Note(deed, static_cast<int>(type), amount); }
    /// In how many frames it happened.
    int Count(Deed deed) const;
    Account Of(ResourceType type) const { return Accounts()[static_cast<int>(type)]; }

    /// Throws when a balance is not its start plus what came minus what went, or when a prize is still to come.
    void Audit() const;

private:
    std::map<int, Account> Accounts() const;
    /// Empty when all agree.
    std::string Differences() const;
    bool IsInLevel() const;
    void CheckNothingIsDueTwice();
    void Listen();
    void WatchResult();
    void NoteDraw();
    void OnRewardsShown(const std::vector<RewardItem>& rewards, RewardShowType type);

    Pages& pages_;
    int thanks_;
    bool fumbles_;

    // Of this run. Power comes by the clock, so only what takes it is known beforehand.
    struct {
        int saves = 0, owedGold = 0;
        int level = 0, passGold = -1;
        int goodAskedFor = 0, claimedRoomTask = 0;
        bool hasShownFirstPrize = false;
        int power = 0, powerWent = 0, powerDue = 0;
    } run_;
    Scope scope_;
};

}  // namespace Game
