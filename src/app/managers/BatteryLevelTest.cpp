/*
 * Drives a battery component through frames with an overridden charge and records each value that
 * its static event tells.
 */
#include "app/managers/BatteryLevel.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/SceneTest.h"
#include "engine/scene/SystemInfo.h"

namespace orvanta {
namespace {

class BatteryLevelTest : public SceneTest {
protected:
    BatteryLevelTest() {
        BatteryLevel::OnChangeBatteryLevel.Add([this](float level) { heard.push_back(level); });
    }
    ~BatteryLevelTest() override {
        // The event is static and its handler holds this fixture, so it must be emptied before the
        // fixture goes.
        BatteryLevel::OnChangeBatteryLevel = {};
        SystemInfo::Overrides().Clear();
    }
    std::vector<float> heard;
};

TEST_F(BatteryLevelTest, TellsOnlyWhatHasChanged) {
    SystemInfo::Overrides().Set("BatteryLevel", 0.5f);
    SceneObject::Create("battery").AddComponent<BatteryLevel>();
    Frame();
    // This step of 16 seconds passes the interval of 15, so the charge is asked for again, but the
    // same 0.5 adds nothing to the list.
    Frame(BatteryLevel::CheckChargeInterval + 1);
    // The charge is told as it began, and in the first frame.
    EXPECT_EQ(heard, (std::vector<float>{0.5f, 0.5f}));
    SystemInfo::Overrides().Set("BatteryLevel", 0.4f);
    Frame();
    // The charge is asked for only now and then.
    EXPECT_EQ(heard.size(), 2u);
    Frame(BatteryLevel::CheckChargeInterval);
    EXPECT_EQ(heard.back(), 0.4f);
    // The reset forgets the last charge, so 0.4 is told again and the list becomes 0.5, 0.5, 0.4,
    // 0.4.
    BatteryLevel::CheckBattery();
    Frame();
    EXPECT_EQ(heard.size(), 4u);
}

TEST_F(BatteryLevelTest, WithoutABatteryItCountsAsFullAndIsNotAsked) {
    // The value -1 stands for no battery: creation tells 1 and deactivates the object, so the
    // frame below adds nothing.
    SystemInfo::Overrides().Set("BatteryLevel", -1.0f);
    const auto& battery = SceneObject::Create("battery").AddComponent<BatteryLevel>();
    EXPECT_FALSE(BatteryLevel::BatterySupport() || battery.EnableCheckBattery());
    Frame();
    EXPECT_EQ(heard, std::vector<float>{1});
}

} // namespace
} // namespace orvanta
