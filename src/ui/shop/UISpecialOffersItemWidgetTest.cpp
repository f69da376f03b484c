/*
 * Checks GetOldPrice with a bonus of 100 percent: prices with a point or comma double and take one
 * common format, while other texts come back unchanged.
 */
#include "ui/shop/UISpecialOffersItemWidget.h"

#include <gtest/gtest.h>

namespace orvanta {

TEST(UISpecialOffersItemWidgetTest, TheOldPriceKeepsTheWordsOfTheStore) {
    const auto old = [](const std::string& price) { return UISpecialOffersItemWidget::GetOldPrice(price, 100); };
    EXPECT_EQ(old("$4.99"), "$9.98");
    EXPECT_EQ(old("4,9 EUR"), "9.80 EUR");
    EXPECT_EQ(old("1,299.99 $"), "2,599.98 $");
    EXPECT_EQ(old("1.299,50"), "2,599.00");
    EXPECT_EQ(old("990 \xE2\x82\xBD."), "990 \xE2\x82\xBD.");
    EXPECT_EQ(old("free"), "free");
}

} // namespace orvanta
