/*
 * Checks that a second buff of one id is held back and takes over once the first is removed.
 */
#include "views/drones/LocalBuffs.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(LocalBuffs, OfOneIdOnlyTheFirstCounts) {
    const auto first = New<LocalBuffData>("bay", "Hitpoints", 10), second = New<LocalBuffData>("bay", "Hitpoints", 30);
    LocalBuffs buffs;
    buffs.Add(first);
    buffs.Add(second);
    buffs.Add(New<LocalBuffData>("aura", "Hitpoints", 5));
    EXPECT_EQ(buffs.GetBuffPercent("Hitpoints"), 15);
    // Now 30 + 5 is 35, against 15 before.
    EXPECT_EQ(buffs.Remove(first).Get("Hitpoints", 0), 20);
    EXPECT_EQ(buffs.GetBuffPercent("Hitpoints"), 35);
}

} // namespace
} // namespace orvanta
