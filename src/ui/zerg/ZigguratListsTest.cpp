/*
 * Two tests pin down what survives when fresh data is poured over a list in which something is
 * already chosen. Each builds small model items with the static helpers, passes them twice through
 * the view model's refresh method and compares selection and rows before and after.
 */
#include "model/rules/TestGame.h"
#include "ui/zerg/UIFormSelectRuzoz.h"
#include "ui/zerg/UIFormZergFeeding.h"

namespace orvanta {

static Ref<ZergCellData> Cell(int32_t id, int32_t zergCode = 0) {
    const auto cell = New<ZergCellData>();
    cell->CellId = id;
    cell->State = ZergCellData::States::Empty;
    if (zergCode != 0) cell->ZergItem = ZergItemData{.Code = zergCode};
    return cell;
}

// SelectZergCellItem takes an index, so 1 picks the cell with id 2 and raises the first event.
// Equal data raises none, though the selected object is now the rebuilt one. Zerg 3401 in that
// cell raises the second. Index 7 is out of range: the id falls to 0 and the third event comes.
TEST(ZigguratLists, ARebuiltCellTellsOnlyOfAnotherZerg) {
    TestGame game("{}");
    game.LoadWorld("{}");
    const auto form = New<FormSelectRuzozViewModel>();
    int32_t changes = 0;
    form->OnZergPlacesSelectedItemChangedEvent.Subscribe([&](const UIEventArgs&) { ++changes; });
    form->RefreshRuzozPlacesScroll({Cell(1), Cell(2)});
    form->SelectZergCellItem(1);
    EXPECT_EQ(std::pair(form->SelectedCellId(), changes), std::pair(2, 1));
    form->RefreshRuzozPlacesScroll({Cell(1), Cell(2)});
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(form->SelectedCell(), form->RuzozPlacesScrollDataProperty[1]);
    form->RefreshRuzozPlacesScroll({Cell(1), Cell(2, 3401)});
    EXPECT_EQ(changes, 2);
    form->SelectZergCellItem(7);
    EXPECT_EQ(std::pair(form->SelectedCellId(), changes), std::pair(0, 3));
}

static Ref<ItemToFeedZerg> Food(int32_t classId, int32_t count, ItemToFeedZerg::States state) {
    const auto item = New<ItemToFeedZerg>();
    item->class_id = classId;
    item->SetText(std::to_string(count));
    item->State = state;
    return item;
}

TEST(ZigguratLists, WhatIsEatenUpIsLockedAndWhatIsNewIsAdded) {
    using enum ItemToFeedZerg::States;
    const auto list = New<ZergFeedingViewModel>();
    list->UpdateItemsScroll({Food(100, 2, Deselected), Food(200, 1, Deselected), Food(300, 0, Locked)});
    list->Select(300);
    EXPECT_FALSE(list->SelectedViewModelItem()) << "a locked kind can't be chosen";
    list->Select(100);
    const Ref<ItemToFeedZergViewModel> chosen = list->SelectedViewModelItem();
    // Kinds 200 and 300 are missing here, yet their rows stay; with 100 and the new 400 that makes
    // four.
    list->UpdateItemsScroll({Food(100, 0, Selected), Food(400, 5, Deselected)});
    EXPECT_EQ(list->Items.Count(), 4) << "the rows stay as they are, and who has just been trained comes last";
    EXPECT_EQ(chosen->Model->State, Locked);
    EXPECT_EQ(chosen->Count.Value(), "");
    EXPECT_FALSE(list->SelectedViewModelItem());
}

} // namespace orvanta
