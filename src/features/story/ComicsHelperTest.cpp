/*
 * Checks that ComicsHelper refuses a comic with nothing to show.
 */
#include "features/story/ComicsHelper.h"

#include "ui/forms/UiFormsTest.h"
#include "ui/story/ComicsViewModel.h"

namespace orvanta {

class ComicsHelperTest : public UiFormsTest {};

// The refusal comes a frame after the call, so frames must run until the task ends.
TEST_F(ComicsHelperTest, AComicWithoutPagesDoesNotOpen) {
    const Handle<ComicData> comic(&NewObject<ComicData>());
    const Task<bool> shows = Service<ComicsHelper>().ShowComics(LockablePagesComic{comic}, {});
    ASSERT_TRUE(FramesUntil([&] { return !shows.IsPending(); }));
    EXPECT_FALSE(shows.Result());
}

} // namespace orvanta
