/*
 * Checks how tiles act on each other through their static events and mode, and when they ask for a
 * picture. The fixture builds four bare tiles with just an arrow and a selection image, so the
 * paths for absent animators and labels run too. The last test checks the same kind of exclusive
 * selection on task heads.
 */
#include "ui/layouts/UIFormManageBase.h"

#include "engine/ui/Image.h"
#include "engine/ui/UiTest.h"
#include "ui/squadevents/UITaskHeaderItem.h"

namespace orvanta {
namespace {

class UIManageBaseItemTest : public UiTest {
protected:
    UIManageBaseItemTest() {
        // The mode is static and would otherwise carry over from an earlier test.
        UIManageBaseItem::SetCurrentMode(UIManageBaseItem::Mode::Normal);
        for (int32_t i = 0; i < 4; ++i) {
            auto& tile = Make<UIManageBaseItem>("Tile");
            tile.MilitaryLayoutItem = i > 1;
            tile.Arrow = &Make<RectTransform>("Arrow", &tile.GetTransform()).GetSceneObject();
            // Arrows start hidden, so an active one later proves that the tile showed it.
            tile.Arrow->SetActive(false);
            tile.Selection = &Make<Image>("Selection", &tile.GetTransform());
            tile.CopyModeSelectedColor = {1, 0, 0, 1};
            tiles.push_back(&tile);
        }
    }
    std::vector<Handle<UIManageBaseItem>> tiles; // two of the home base, two of the war base
};

TEST_F(UIManageBaseItemTest, OneTileOfEachSheetIsSelected) {
    int32_t told = 0;
    const Event<UIManageBaseItem&>::Handler count = [&](UIManageBaseItem&) { ++told; };
    UIManageBaseItem::OnSelected.Add(count);
    tiles[0]->SetSelected(true);
    tiles[3]->SetSelected(true);
    tiles[1]->SetSelected(true);
    // The tile was selected already.
    tiles[1]->SetSelected(true);
    // The handler refers to the local counter, so it must leave the static event before the test
    // ends.
    UIManageBaseItem::OnSelected.Remove(count);
    // Tiles 0, 3 and 1 were each newly selected; the deselection of 0 and the second selection of
    // 1 tell nobody.
    EXPECT_EQ(told, 3);
    EXPECT_FALSE(tiles[0]->Selected());
    EXPECT_TRUE(tiles[1]->Selected());
    EXPECT_TRUE(tiles[3]->Selected());
}

TEST_F(UIManageBaseItemTest, CopiesGoToAllButTheirSource) {
    // The source is marked before the mode changes, as the change decides which arrows appear.
    tiles[0]->SetCopyFromItem(true);
    UIManageBaseItem::SetCurrentMode(UIManageBaseItem::Mode::Copy);
    EXPECT_FALSE(tiles[0]->Arrow->ActiveSelf());
    EXPECT_TRUE(tiles[1]->Arrow->ActiveSelf());
    EXPECT_EQ(tiles[0]->Selection->GetColor().r, 1);
    UIManageBaseItem::SetCurrentMode(UIManageBaseItem::Mode::Normal);
    EXPECT_FALSE(tiles[0]->CopyFromItem());
}

TEST_F(UIManageBaseItemTest, OnlyNewPicturesAreLoaded) {
    const auto layout = [](LayoutState state, const char* screenshot) {
        auto data = New<SaveData>();
        data->State = state;
        data->Screenshot = screenshot;
        return data;
    };
    // Five layouts meet four tiles, so the fifth is dropped.
    const std::map<int32_t, Ref<SaveData>> layouts{{1, layout(LayoutState::ValidNotActive, "picture")},
                                                   {2, layout(LayoutState::NotFinishedOrOld, "")},
                                                   {3, layout(LayoutState::Empty, "")},
                                                   {4, layout(LayoutState::Empty, "")},
                                                   {5, layout(LayoutState::Active, "too many")}};
    using Form = UIFormManageBase;
    Form::RefreshLayoutItems<int32_t>(layouts, tiles, Form::Mode::Copy);
    EXPECT_FALSE(tiles[0]->ReloadScreenshot);
    // The pass in copy mode asked for nothing but stored the hash; -1 makes the picture count as
    // new again.
    tiles[0]->ScreenshotHash = -1;
    Form::RefreshLayoutItems<int32_t>(layouts, tiles, Form::Mode::Normal);
    EXPECT_TRUE(tiles[0]->ReloadScreenshot);
    EXPECT_TRUE(tiles[1]->NoImage());
    // The index is the position in the map, not the key: key 4 comes fourth and gives 3.
    EXPECT_EQ(tiles[3]->LayoutIndex, 3);
    Form::RefreshLayoutItems<int32_t>(layouts, tiles, Form::Mode::Normal);
    // The same text gives the same hash, so nothing is loaded twice.
    EXPECT_FALSE(tiles[0]->ReloadScreenshot);
}

TEST_F(UIManageBaseItemTest, OneTaskHeadIsSelected) {
    auto& first = Make<UITaskHeaderItem>("First");
    auto& second = Make<UITaskHeaderItem>("Second");
    first.SetSelected(true);
    second.SetSelected(true);
    EXPECT_FALSE(first.Selected());
    EXPECT_TRUE(second.Selected());
}

} // namespace
} // namespace orvanta
