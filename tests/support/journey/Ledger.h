#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "core/Prelude.h"
#include "core/types/RewardItem.h"
#include "engine/base/Scope.h"

namespace Game {

/// A player's own book of balances and tools. It never asks the game what was booked. What the save shows to be done
/// (levels, tasks, boxes, styles, furniture, clothes) is priced from the tables; what leaves no such trace (a result,
/// a prize, a harvest) is noted as the player is told of it.
class Ledger {
public:
    enum class Deed { Opening, HandedIn, Pass, Prize, Harvest, RoomTask, Purchase, Ad, Wish, Celebration, Attempt };

    struct Entry {
        Deed deed = Deed::Opening;
        int id = 0, amount = 0;  ///< of a resource or an item; both 0 for a deed that is only counted
        double time = 0;         ///< the same for all of one frame
    };
    /// Plain data, which can pass to another process.
    struct Pages {
        std::array<Entry, 4096> entries;
        int size = 0;
        int firstOfRun = 0;
    };
    struct Account {
        int came = 0, went = 0;
    };

    /// `thanks` is the option with which the player thanks Rowan. Stray taps buy and use what the book knows nothing
    /// of, so that of a player who `fumbles` holds only for Yurbels.
    Ledger(Pages& pages, int thanks, bool fumbles = false) : pages_(pages), thanks_(thanks), fumbles_(fumbles) {}

    /// For each run, when its save has been loaded. After a kill that may be a moment old, so the last entries are
    /// dropped until the book agrees; throws when it never does.
    void Open(bool wasKilled);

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
    void Listen();
    void WatchResult();
    void OnRewardsShown(const std::vector<RewardItem>& rewards, RewardShowType type);

    Pages& pages_;
    int thanks_;
    bool fumbles_;

    // Of this run. Power comes by the clock, so only what takes it is known beforehand.
    struct {
        int level = 0, passGold = -1;
        int goodAskedFor = 0;
        int power = 0, powerWent = 0, powerDue = 0;
    } run_;
    Scope scope_;
};

}  // namespace Game
