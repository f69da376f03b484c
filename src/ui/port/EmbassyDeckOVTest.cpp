/*
 * Checks that the sheet shows what the scripts return and keeps it when they return nothing. A
 * small Lua script plays the embassy, the needed parts are built by hand, and the same
 * expectations run after two refreshes.
 */
#include "ui/port/EmbassyDeckOV.h"

#include "engine/ui/UiTest.h"
#include "platform/account/TestUser.h"
#include "scripting/lua/TestScripts.h"
#include "ui/port/EmbassyModels.h"
#include "ui/scroll/UIDeck.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/text/ZoText.h"

namespace orvanta {
namespace {

class EmbassyDeckOVTest : public UiTest {};

TEST_F(EmbassyDeckOVTest, ShowsTheOffersOfTheScriptsAndKeepsThemWhenThereAreNone) {
    TestGame game("{}");
    // The global answered is nil at first, so the first call returns a table and each later one
    // returns nil.
    TestScripts scripts(game, R"(
        zo = {}
        function zo.getEmbassyItems()
            if answered then return nil end
            answered = true
            return { Items = { { Code = 7, CostGroup = { CostAmount = 20 },
                                 Widget = { CrystalReward = { Icon = "entity" } } } },
                     RefreshButtonText = { Value = "Renew" }, NextItemsTitle = { Value = "New offers in" },
                     NextItemsCooldown = { Value = "3 h" } }
        end)");
    TestUser user(game);
    game.container.Bind<LibModel>().Instance(game.model);
    StaticDependenciesHolder::UserInfo = user;
    auto& embassy = Make<EmbassyDeckOV>("Embassy");
    embassy.EmbassyDarkMatterCounter = &Make<ZoText>("Dark matter");
    embassy.DeduvaCounter = &Make<ZoText>("Deduvas");
    embassy.RefreshButtonText = &Make<ZoText>("Refresh");
    embassy.NextItemsTitle = &Make<ZoText>("Title");
    embassy.NextItemsCooldown = &Make<ZoText>("Cooldown");
    embassy.EmbassyDeck = &Make<UIDeck>("Deck");
    embassy.EmbassyDeck->itemTemplate = &Make<UIScrollItem>("Offers");
    user.spice = 40; // He has bought something since the sheet was opened.
    // Round 0 gets the offers and round 1 gets nil; equal results in both show that the early
    // return clears nothing.
    for (int32_t round = 0; round < 2; ++round) {
        embassy.Refresh();
        EXPECT_EQ(embassy.DeduvaCounter->GetText(), "40");
        EXPECT_EQ(embassy.RefreshButtonText->GetText(), "Renew");
        EXPECT_EQ(embassy.NextItemsCooldown->GetText(), "3 h");
        // The search includes inactive objects, so the row is found whether or not it is active.
        const auto* row = embassy.EmbassyDeck->GetSceneObject().GetComponentBelow<UIScrollItem>(Search::WithInactive);
        ASSERT_TRUE(row);
        // The row's data is the whole deck model, so the single offer is read from its Items.
        const auto offers = As<EmbassyDeckWidgetModel>(row->ScrollItemData);
        ASSERT_TRUE(offers);
        ASSERT_EQ(offers->Items.size(), 1u);
        EXPECT_EQ(offers->Items[0].CostGroup.CostAmount, 20);
        EXPECT_EQ(offers->Items[0].Widget.CrystalReward->Icon, "entity");
        // The script's table has no such key, so the optional has to stay empty.
        EXPECT_FALSE(offers->Items[0].LockedMessage);
    }
    // The holder is static and would otherwise still refer to the local user after the test has
    // ended.
    StaticDependenciesHolder::UserInfo.Clear();
}

} // namespace
} // namespace orvanta
