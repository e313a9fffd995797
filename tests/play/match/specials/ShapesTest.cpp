#include <gmock/gmock.h>

#include "match/board/MatchContext.h"
#include "match/specials/shapes/CombineDetector.h"
#include "support/EngineTest.h"
#include "support/robot/Board.h"

namespace Game {
namespace {

using enum ElementType;

/// Paints shapes on a board of other colours. No frame runs meanwhile, so none of them is resolved.
class Shapes : public EngineTest {
protected:
    Shapes() { Board::Lay({.pieces = CellPicture(9, std::string(12, '~'))}); }

    /// 'S' is the piece that is searched from, and 'C' the same under a cover. 'J' is another one, on which the special
    /// must be born; 'x' belongs to the match, 'o' has the colour but does not, and 'b' is busy.
    Piece Paint(const CellPicture& picture, Cell corner) {
        Piece start;
        born_ = nullptr;
        expected_.clear();
        for (const Cell cell : AllCells) {
            const Cell at = cell - corner;
            const bool isInside =
                at.IsOnBoard() && at.row < std::ssize(picture) && at.col < std::ssize(picture[at.row]);
            const char letter = isInside ? picture[at.row][at.col] : ' ';
            const Piece piece = MatchContext::Instance().ElementContext(cell);
            piece->ResetElementProperty(letter == ' ' ? FillerAt(cell) : Red);
            piece->IsCovered = letter == 'C';
            piece->IsDropping = letter == 'b';
            if (letter == 'S' || letter == 'C') start = piece;
            if (letter == 'J') born_ = piece;
            if (std::string_view("SCJx").find(letter) != std::string_view::npos) expected_.push_back(piece);
        }
        if (!born_) born_ = start;
        return start;
    }

    Piece born_;
    std::vector<Piece> expected_;
};

TEST_F(Shapes, EachShapeMakesItsSpecialOnTheRightPiece) {
    struct Case {
        const char* name;
        CellPicture picture;
        std::optional<ElementType> special;
    };
    const Case cases[] = {
        {"two", {"So"}, std::nullopt},
        {"three in a row", {"xSx"}, CombineNone},
        {"three in a column", {"x", "x", "S"}, CombineNone},
        {"a busy piece is a gap", {"oSbo"}, std::nullopt},
        {"four in a row", {"xSxx"}, CombineWholeColumn},
        {"four in a column", {"x", "x", "S", "x"}, CombineWholeRow},
        {"five", {"xxSxx"}, CombineColorfulBoom},
        {"six are five, from the left", {"xxxSxo"}, CombineColorfulBoom},
        {"a square", {"xx", "xS"}, CombineCross},
        {"three with two beside them", {"xxS", " xx"}, CombineCross},
        {"a column with two beside it", {"x", "xx", "Sx"}, CombineCross},
        {"two apart make no square", {"o o", "xSx"}, CombineNone},
        {"nor do three", {"ooo", "xSx"}, CombineNone},
        {"an L from its corner", {"x", "x", "Sxx"}, CombineBigBoom},
        {"an L from its end", {"x", "x", "JxS"}, CombineBigBoom},
        {"a T", {"SJx", " x", " x"}, CombineBigBoom},
        {"a column that hangs from a row leaves the match to that", {"ooo", " o", " S"}, std::nullopt},
        {"a plus is the column", {" x", "oSo", " x"}, CombineNone},
        {"four with an arm inside", {"xJSx", " x", " x"}, CombineBigBoom},
        {"four with an arm at the end", {"xxSx", "o", "o"}, CombineWholeColumn},
        {"five with a bar", {"SxJxx", "  x", "  x"}, CombineYurbelBoom},
        {"five upright with a bar", {"  x", "  x", "xxS", "  x", "  x"}, CombineYurbelBoom},
        {"five with an arm off the middle", {"Sxxxx", " o", " o"}, CombineColorfulBoom},
        {"a covered piece makes three at most", {"xxCoo"}, CombineNone},
        {"and no square", {"oo", "oC"}, std::nullopt},
    };
    for (const Case& c : cases) {
        for (const Cell corner : {Cell{0, 0}, Cell{4, 6}}) {
            SCOPED_TRACE(c.name);
            const auto combine = DetectCombine(Paint(c.picture, corner));
            EXPECT_EQ(combine.has_value(), c.special.has_value());
            if (!combine || !c.special) continue;
            EXPECT_EQ(combine->ElementType, *c.special);
            EXPECT_EQ(combine->ElementComList.front(), born_);
            EXPECT_THAT(combine->ElementComList, testing::UnorderedElementsAreArray(expected_));
        }
    }
}

TEST_F(Shapes, APieceThatIsTriedElsewhereLeavesAGap) {
    const Piece piece = Paint({"xx xx", "  S"}, {2, 2});
    EXPECT_EQ(DetectCombineAfterMove(piece, {2, 4})->ElementType, CombineColorfulBoom);

    EXPECT_FALSE(DetectCombineAfterMove(Paint({"oS"}, {2, 2}), {2, 4}));
}

}  // namespace
}  // namespace Game
