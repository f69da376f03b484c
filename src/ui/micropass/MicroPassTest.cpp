/*
 * Checks the rules of the pass window that need no scene: style names, the placing of resources,
 * the order of ranking rows, changes of place, the choice of window rows and the locking of comic
 * pages. View models are built directly and their properties read back, which relies on SetModel
 * filling them at once. Two small helpers make window rows with just one part set.
 */
#include <gtest/gtest.h>

#include "ui/micropass/MicroPassRating.h"
#include "ui/micropass/MicroPassResourceEffect.h"
#include "ui/micropass/MicroPassesButtonsViewModel.h"
#include "ui/micropass/UIFormMicroPass.h"
#include "ui/story/ComicData.h"

namespace orvanta {
namespace {

// The match is case-sensitive: a capital B is enough to fall back to magenta, as an empty name
// does.
TEST(MicroPassTest, AnUnknownStyleIsTheFirstOne) {
    EXPECT_EQ(MicroPassStyleNamed("bluePurple"), "bluePurple");
    EXPECT_EQ(MicroPassStyleNamed("BluePurple"), "magenta");
    EXPECT_EQ(MicroPassStyleNamed(""), "magenta");
}

TEST(MicroPassTest, AFewResourcesStandInARowAndMoreInARing) {
    using Effect = MicroPassResourceEffect;
    // Four is the largest row and five the smallest ring, so these counts sit on both sides of the
    // switch.
    EXPECT_EQ(Effect::PlaceOf(0, 4, 100, 200).x, -150);
    EXPECT_EQ(Effect::PlaceOf(3, 4, 100, 200).x, 150);
    EXPECT_EQ(Effect::PlaceOf(0, 5, 100, 200).x, 200);
    EXPECT_EQ(Effect::ScaleOf(1), 1.5f);
    // Seven is the last count at full size; eight gives 7 / 8.
    EXPECT_EQ(Effect::ScaleOf(7), 1);
    EXPECT_FLOAT_EQ(Effect::ScaleOf(8), 0.875f);
}

// The squads of group a arrive apart and out of order, so this covers grouping, sorting and the
// gap together.
TEST(MicroPassTest, SquadsStandInTheirGroupsWithAGapBetween) {
    const auto squad = [](int32_t place, const char* group) {
        Halvex::TopSquadsForMicropassItem item;
        item.RankPosition = Halvex::TopPlace(place);
        item.ResultPosition = group;
        return item;
    };
    std::vector<int32_t> places;
    // Gaps are written as -1, which is no real place, so one list shows both order and gaps.
    for (const auto& row : MicroPassRatingViewModel::Rows({squad(3, "a"), squad(2, "b"), squad(1, "a")}, 1))
        places.push_back(row.IsEmpty ? -1 : row.Place);
    EXPECT_EQ(places, (std::vector{1, 3, -1, 2}));
}

TEST(MicroPassTest, ASquadWithoutAnOlderPlaceHasNotMoved) {
    // Joins direction and distance into one text, so a wrong sign and a wrong number both fail.
    const auto changeOf = [](int32_t old, int32_t now) {
        const auto squad = New<MicroPassRatingElementViewModel>(
            MicroPassRatingElementModel{.TopPlace = Halvex::TopPlace(now), .OldTopPlace = Halvex::TopPlace(old)});
        return squad->PlayerTopPlaceChangeStatus.Value() + squad->PlayerTopPlaceChange.Value();
    };
    EXPECT_EQ(changeOf(7, 4), "Up3");
    EXPECT_EQ(changeOf(4, 7), "Down3");
    // An old place of 0 must not be counted as a move from 0 to 7.
    EXPECT_EQ(changeOf(0, 7), "Neutral0");
}

// A row is told by which of its parts is set; here it is the stage.
MicroPassReward Stage() {
    MicroPassReward row;
    row.PassItem = New<MicroPassItem>();
    return row;
}

MicroPassReward Page(const char* url) {
    MicroPassReward row;
    row.ArtItem = New<MicroPassArtItem>();
    row.ArtItem->Url = url;
    return row;
}

TEST(MicroPassTest, PicturesAndTheRankingStandAmongTheStages) {
    MicroPassReward ranking;
    ranking.TopSquadsItem.emplace();
    const auto button = New<MicroPassButton>();
    button->MicroPass = New<MicroPassData>();
    // The third row has no part set and drops out, so the five rows become four and the picture
    // with the full address moves to index 2.
    button->MicroPass->Rewards = {Stage(), Page("2"), MicroPassReward(), Page("http://a/b.png"), ranking};
    const auto window = New<UIFormMicroPassViewModel>();
    window->SetModel({.Shown = button});
    ASSERT_EQ(window->Items.Value().size(), 4u); // A row without anything is left out.
    EXPECT_TRUE(As<MicroPassArtViewModel>(window->Items.Value()[2]));
    // Of the two pages, just one counts as a comic.
    EXPECT_EQ(window->GetComicsViewModels().size(), 1u);
    EXPECT_TRUE(window->ShowScrollToTopButton.Value());

    // The same button now yields the ranking row alone.
    window->SetModel({.Shown = button, .OnlyTopSquads = true});
    EXPECT_EQ(window->Items.Value().size(), 1u);

    // The button is changed in place, so the model is set again for the window to take up the
    // presale. The presale then replaces the scroll button.
    button->Presale = New<MicroPassPresaleData>();
    window->SetModel({.Shown = button});
    EXPECT_TRUE(window->ShowPresale.Value());
    EXPECT_FALSE(window->ShowScrollToTopButton.Value());
}

TEST(MicroPassTest, PagesOfAComicAreLockedOneByOne) {
    const Ref<ComicData> data = New<ComicData>();
    data->Pages.resize(3);
    LockablePagesComic comic{data};
    // Pages are counted from 1, not from 0.
    for (const int32_t page : {1, 2, 3}) comic.SetPageLocked(page, true);
    comic.SetPageLocked(2, false);
    // Page 2 was unlocked again, and page 3, the last one, is not expected among the locked pages
    // although a lock was asked for it.
    EXPECT_EQ(comic.LockedPagesInfo, std::set<int32_t>{1});
}

} // namespace
} // namespace orvanta
