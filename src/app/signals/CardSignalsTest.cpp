/*
 * Checks the way from raw world changes to asteroid skin news, with one list that grows from step
 * to step.
 */
#include "app/signals/CardSignals.h"

#include "model/world/ChangeValue.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(AsteroidSkinsChangedSignalTest, TellsWhatHappenedToTheSkins) {
    const auto change = [](std::string section, std::string name, int32_t value) {
        return New<ChangeValue>(section, "skin", name, value, 0);
    };
    Changes changes;
    changes.push_back(change("user", "state", 2));
    changes.push_back(change("asteroid_skins", "level", 1));
    // The first change fails by its section, the second by its name, so nothing is left.
    EXPECT_TRUE(AsteroidSkinsChangedSignal::GetAsteroidSkinsChanges(changes).empty());

    changes.push_back(change("asteroid_skins", "state", 1));
    AsteroidSkinsChangedSignal signal{AsteroidSkinsChangedSignal::GetAsteroidSkinsChanges(changes)};
    // State 1 does give an item, but one that is neither bought nor a change of activity.
    EXPECT_FALSE(signal.ActiveSkinChanged() || signal.BoughtAsteroidSkin());
    changes.push_back(change("asteroid_skins", "state", 2));
    changes.push_back(change("asteroid_skins", "active", 0));
    signal.Items = AsteroidSkinsChangedSignal::GetAsteroidSkinsChanges(changes);
    // The items are now state 1, state 2 and active 0, so the purchase is at index 1. Comparing
    // addresses proves that the method points into the signal's own list.
    EXPECT_EQ(signal.GetBoughtAsteroidSkin(), &signal.Items[1]);
    EXPECT_EQ(signal.Items[2].ChangeType, AsteroidSkinsChangedSignal::ChangeType::Deactivated);
    EXPECT_TRUE(signal.ActiveSkinChanged());
}

} // namespace
} // namespace orvanta
