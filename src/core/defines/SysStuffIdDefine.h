#pragma once

#include <array>

namespace Game {

/// Ids of the rows of the stuff table, whose columns carry the game's tuning values. A row that serves two purposes
/// has two names.
struct SysStuffIdDefine {
    static constexpr int USER_RESOURCE_ID = 1040001;
    static constexpr int PLANT_UNLOCK_ID = 1040002;
    static constexpr int BUY_POWER_ID = 1040005;
    static constexpr int MATCH_BASE = 1040006;
    static constexpr int BUY_STEP_ID_MID = 1040007;
    static constexpr int BUY_STEP_ID_LEFT = 1040008;
    static constexpr int MATCH_PASS = 1040008;
    static constexpr int MATCH_BASE2 = 1040009;
    static constexpr int MATCH_BASE3 = 1040010;
    static constexpr int MATCH_PROP_ID = 1040011;
    static constexpr int MATCH_MAGIC_POINT = 1040012;
    static constexpr int BUY_STEP_ID_RIGHT = 1040013;
    static constexpr int MATCH_BASE4 = 1040013;
    static constexpr int MATCH_BASE5 = 1040014;
    static constexpr int RAFFLE_BASE = 1040015;
    static constexpr int MATCH_RESULT_SM = 1040017;
    static constexpr int SHOP_GIFT_lEFT = 1040018;
    static constexpr int MATCH_BASE6 = 1040019;
    static constexpr int MAIN_EVALUATE = 1040021;
    static constexpr std::array<int, 3> EXCHANGE_ID_LIST = {1040002, 1040003, 1040004};
};

}  // namespace Game
