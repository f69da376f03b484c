/*
 * Checks, for a current release of 42, which releases NotSeen reports and in which of the two
 * states.
 */
#include "features/inbox/WhatsNewHelper.h"

#include <gtest/gtest.h>

namespace orvanta {

TEST(WhatsNewHelperTest, ThePlayerIsToldOfEachReleaseOnceAndOfTheNextOneToCome) {
    struct Case {
        std::vector<int32_t> Releases;
        int32_t LastViewed, LastAnnounced;
        std::vector<int32_t> Told;
    };
    // The second and fourth cases have the nearest coming release announced already: it is left
    // out, and in the fourth 45 does not take the place of 44.
    const Case cases[] = {{{40, 41, 42, 43}, 41, 0, {42, 43}},
                          {{40, 41, 42, 43}, 41, 43, {42}},
                          {{40, 41, 42}, 39, 0, {40, 41, 42}},
                          {{44, 45}, 42, 44, {}},
                          {{44, 45}, 42, 0, {44}}};
    for (const Case& given : cases) {
        std::vector<int32_t> told;
        for (const auto& news : WhatsNewHelper::NotSeen(given.Releases, 42, given.LastViewed, given.LastAnnounced)) {
            told.push_back(news.NewsNumber);
            EXPECT_EQ(news.State == WhatsNewHelper::VersionState::Announcement, news.NewsNumber > 42);
        }
        EXPECT_EQ(told, given.Told);
    }
}

} // namespace orvanta
