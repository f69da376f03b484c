/*
 * Checks how much of a resource an error reports as missing.
 */
#include "sync/ActionBase.h"

#include "features/CostValueType.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(ActionBaseTest, AMissingResourceIsNeverNegative) {
    const auto missing = [](int32_t required, int32_t have) {
        const Dictionary error{{"name", "spice"}, {"required", required}, {"have", have}};
        return ActionBase::GetInsufficientResource(&error)->Value;
    };
    // 9 required and 5 at hand leave 4 missing; 5 and 9 would give -4, which becomes 0.
    EXPECT_EQ(missing(9, 5), 4);
    EXPECT_EQ(missing(5, 9), 0);
    const Dictionary other{{"name", "a castle"}};
    // An error that names no resource gives null.
    EXPECT_EQ(ActionBase::GetInsufficientResource(&other), nullptr);
}

} // namespace
} // namespace orvanta
