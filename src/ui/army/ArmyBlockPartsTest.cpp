/*
 * Checks the paging of a list over three slots and the passing of removal marks to new records. A
 * page is written as text, with "<" and ">" for the visible arrows and a digit for each shown
 * unit.
 */
#include "ui/army/ArmyBlockParts.h"

#include "engine/ui/UiTest.h"

namespace orvanta {
namespace {

using Units = RemovalMarks::Units;

Ref<AvailableTechnologyItem> Unit(int32_t classId, int32_t count) {
    const auto unit = New<AvailableTechnologyItem>();
    unit->class_id = classId;
    // The text is where the record reads its count from, so it must be set before any mark, which
    // is limited by it.
    unit->SetText(std::to_string(count));
    return unit;
}

class ArmyBlocks : public UiTest {};

TEST_F(ArmyBlocks, APageThatIsGoneGivesWayToTheLast) {
    std::vector<Handle<UIScrollItem>> slots;
    for (int32_t i = 0; i < 3; ++i) slots.push_back(&Make<UIScrollItem>("Slot"));
    const Handle<SceneObject> left = &Make<Image>("Left").GetSceneObject(),
                              right = &Make<Image>("Right").GetSceneObject();
    UnitPages pages;
    const auto lay = [&](int32_t step, int32_t count) {
        Units units;
        for (int32_t i = 0; i < count; ++i) units.push_back(Unit(100 + i, 1));
        pages.Turn(step);
        pages.Lay(slots, units, left, right);
        std::string shown = left->ActiveSelf() ? "<" : "";
        for (const auto& slot : slots)
            if (slot->GetSceneObject().ActiveSelf())
                shown += std::to_string(As<AvailableTechnologyItem>(slot->ScrollItemData)->class_id % 100);
        return shown + (right->ActiveSelf() ? ">" : "");
    };
    // Seven units in three slots make (7 + 2) / 3 = 3 pages.
    EXPECT_EQ(lay(0, 7), "012>");
    EXPECT_EQ(lay(1, 7), "<345>");
    EXPECT_EQ(lay(1, 7), "<6");
    // The step leads to page 4, which is brought back to 3, so the view stays.
    EXPECT_EQ(lay(1, 7), "<6");
    // Four units leave two pages; page 3 becomes 2, which starts at index 3.
    EXPECT_EQ(lay(0, 4), "<3");
    EXPECT_EQ(lay(0, 2), "01");
    // An empty list still keeps page 1, with all slots and both arrows hidden.
    EXPECT_EQ(lay(-1, 0), "");
}

TEST_F(ArmyBlocks, MarksOutliveTheRecordsButNotTheirUnits) {
    RemovalMarks marks;
    auto& widget = Make<UIScrollItem>("Unit");
    const auto marked = Unit(100, 5);
    marked->SetItemsToRemoveCount(3);
    widget.ScrollItemData = marked;
    marks.Note(Value(Ref(&widget)));
    // The mark of 3 passes over class 200, shrinks to 2 on the first record of class 100, which
    // has just two units, and is not passed on to the second.
    const Units after{Unit(200, 4), Unit(100, 2), Unit(100, 9)};
    marks.PutOn(after);
    EXPECT_EQ(after[0]->ItemsToRemoveCount(), 0);
    EXPECT_EQ(after[1]->ItemsToRemoveCount(), 2);
    EXPECT_EQ(after[2]->ItemsToRemoveCount(), 0);
    marks.Clear();
    // With no counts stored, putting the marks on writes 0 everywhere and so removes the 2 from
    // before.
    marks.PutOn(after);
    EXPECT_FALSE(RemovalMarks::AnyIn(after));
}

} // namespace
} // namespace orvanta
