/*
 * Reads arbitrary bytes as a table whose row has a column of each kind: number, flag and text, and
 * lists of numbers and texts. The rows are dropped, and an exception other than TableError escapes
 * and ends the fuzzer.
 */
#include <cstdint>

#include "config/TableError.h"
#include "config/TableReader.h"

namespace {

struct EveryColumn {
    int id = 0;
    float number = 0;
    bool flag = false;
    std::string text;
    std::vector<int> ints;
    std::vector<float> floats;
    std::vector<std::string> texts;
    FIELDS(EveryColumn, id, number, flag, text, ints, floats, texts)
};

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    try {
        Game::ReadTable<EveryColumn>({reinterpret_cast<const char*>(data), size});
    } catch (const Game::TableError&) {
        // The one way in which a file may be refused.
    }
    return 0;
}
