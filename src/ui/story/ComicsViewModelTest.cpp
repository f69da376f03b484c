/*
 * Turns the pages of a five-page comic in order, with page 2 locked, and checks which front images
 * fade in and which appear at once.
 */
#include "ui/story/ComicsViewModel.h"

#include "localisation/TestLocale.h"

namespace orvanta {

// Through a page that fades in the reader sees the page before.
TEST(ComicsViewModel, NoPageFadesInOverOneThatIsNotEarnedYet) {
    TestLocale locale;
    const auto comic = New<ComicData>();
    comic->NavigationEnabled = true;
    comic->Pages.resize(5);
    LockablePagesComic pages;
    pages.Data = comic;
    pages.SetPageLocked(2, /*locked=*/true);
    ComicsViewModel model(pages);
    std::vector<bool> fades;
    for (int32_t page = 0; page < 5; ++page) {
        model.SetModel({.Image = std::to_string(page), .CurrentPageIndex = page});
        const AlphaWithScaleData& front = *model.FrontImageAlphaScale.Value();
        EXPECT_TRUE(front.AnimateAlpha && front.Alpha == 1) << page;
        fades.push_back(!front.AlphaInstantly);
    }
    // Page 2 is locked itself, and page 3 would let it show through; page 4 follows an open page,
    // so it may fade again.
    EXPECT_EQ(fades, (std::vector{true, true, false, false, true}));
}

} // namespace orvanta
