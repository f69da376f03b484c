/*
 * Checks the price text, the bonus percent and the lock of an offer against a test user. Each test
 * builds an offer with the constructor and then changes its open fields step by step.
 */
#include "ui/shop/ShopItemDetails.h"

#include "localisation/L10N.h"
#include "model/rules/TestGame.h"
#include "model/world/ResourceType.h"
#include "platform/account/TestUser.h"

namespace orvanta {
namespace {

class ShopItemDetailsTest : public testing::Test {
protected:
    // IsLocked() reads the player's level from this shared holder. It is cleared afterwards, so
    // that no later test finds a user that is gone.
    ShopItemDetailsTest() { StaticDependenciesHolder::UserInfo = user; }
    ~ShopItemDetailsTest() override { StaticDependenciesHolder::UserInfo.Clear(); }

    // Must stay above user, which is built from it.
    TestGame game{"{}"};
    TestUser user{game};
};

TEST_F(ShopItemDetailsTest, APriceInMoneyIsTheStoresOwn) {
    const auto pack = New<ShopItemDetails>(7, 0, 499, ResourceType::currency, ShopCategory::Supply);
    // The cost of 499 never appears: a price in currency comes from the store's text or not at
    // all.
    EXPECT_EQ(pack->Price(), L10N::GetLocalizedL10NInfo("shop_not_for_sale"));
    pack->HasLocalizedCost = true;
    pack->TextCost = "5 euros";
    EXPECT_EQ(pack->Price(), "5 euros");
}

TEST_F(ShopItemDetailsTest, ABonusIsAtLeastOnePercent) {
    const auto pack = New<ShopItemDetails>(7, 0, 499, ResourceType::currency, ShopCategory::Supply);
    for (const auto& [now, with, percent] : {std::tuple(1000, 1500, 50),
                                             {1000, 1000, 1},
                                             {0, 1500, 1},
                                             {100'000'000, 150'000'000, 50}}) { // more than 32 bits can multiply
        // The second row gives 0 and is raised to 1; the third would divide by 0.
        pack->ResourceAmount = now;
        pack->CostOld = with;
        EXPECT_EQ(pack->GetBonusPercent(), percent) << now;
    }
}

TEST_F(ShopItemDetailsTest, ABuildingIsLockedForEachOfItsReasons) {
    user.level = 1;
    const auto item = New<ShopItemDetails>(10101, 10100, 200, ResourceType::minerals, ShopCategory::Defences);
    item->MaxBuildingsCurrentLevel = 2;
    item->MaxBuildingsMaxLevel = 6;
    item->BuildingsCount = 1;
    EXPECT_FALSE(item->IsLocked());
    // Two of two are reached, though six would be allowed later.
    item->BuildingsCount = 2;
    EXPECT_TRUE(item->IsLocked());
    // Put back, so that the next check has only one reason to lock.
    item->BuildingsCount = 1;
    item->RequiredLevel = item->CurrentCommandCenterLevel + 1;
    EXPECT_TRUE(item->IsLocked());
    item->RequiredLevel = item->CurrentCommandCenterLevel;
    item->RequiredUserLevel = user.level + 1;
    EXPECT_TRUE(item->IsLocked());
}

} // namespace
} // namespace orvanta
