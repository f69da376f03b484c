/*
 * Checks that FillFormatParameters sorts plain values by number, joins the pieces of a group and
 * keeps the values of different texts apart.
 */
#include "visuals/campaign/AsteroidBubble.h"

#include "engine/base/Value.h"
#include <gtest/gtest.h>

namespace orvanta {

// The text "dig" itself adds no value. The number of eleven digits does not fit into 32 bits, so
// its entry is dropped and "own" stays alone.
TEST(AsteroidBubbleTest, PutsTheValuesOfATextIntoTheirOrder) {
    const Dictionary parameters{{"button.text", "dig"},
                                {"button.text.param_1", "second"},
                                {"button.text.param_0", 7},
                                {"button.text.g2.param_0", "thi"},
                                {"button.text.g2.param_1", "rd"},
                                {"other.param_0", "own"},
                                {"other.param_99999999999", "of no value"}};
    const AsteroidBubble::FormatParameters expected{{"button.text", {"7", "second", "third"}}, {"other", {"own"}}};
    EXPECT_EQ(AsteroidBubble::FillFormatParameters(parameters), expected);
}

} // namespace orvanta
