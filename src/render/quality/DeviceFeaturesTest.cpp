/*
 * Checks two sides of DeviceFeatures: facts about the device are offered until settings have been
 * taken, and settings are applied in a fixed order up to the first value of the wrong type. The
 * fixture supplies the preference and quality services, and Apply feeds JSON text in as a
 * dictionary.
 */
#include "render/quality/DeviceFeatures.h"

#include "engine/base/text/Json.h"
#include "engine/scene/SystemInfo.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "render/quality/QualityManager.h"
#include "ui/forms/UiFormsTest.h"

namespace orvanta {
namespace {

class DeviceFeaturesTest : public UiFormsTest {
protected:
    DeviceFeaturesTest() {
        StaticDependenciesHolder::StoredPrefsManager = Service<PlayerPrefsManager>();
        StaticDependenciesHolder::QualityManager = Service<QualityManager>();
    }
    // The device type, the received mark and the overrides are static, so without this reset one
    // test would decide how the next one starts.
    ~DeviceFeaturesTest() override {
        DeviceFeatures::resetDeviceStatReceived();
        DeviceFeatures::type = DeviceType::unknown;
        StaticDependenciesHolder::StoredPrefsManager.Clear();
        StaticDependenciesHolder::QualityManager.Clear();
        SystemInfo::Overrides().Clear();
    }
    static void Apply(std::string_view json) { DeviceFeatures::SetFeatures(Json::Read(json).AsDictionary()); }
};

TEST_F(DeviceFeaturesTest, EveryRequestTellsOfTheDeviceUntilTheServerHasSetIt) {
    // The sign at the end is dropped from the reported name, but the space before it stays.
    SystemInfo::Overrides().Set("DeviceName", "Anna's Pad \u2122");
    const auto facts = DeviceFeatures::GetSystemInfo();
    ASSERT_TRUE(facts);
    EXPECT_EQ(*facts->Find("deviceName"), "Anna's Pad ");
    EXPECT_EQ(*facts->Find("supportsShadows"), "True");
    EXPECT_EQ(*facts->Find("supportsStencil"), "1");
    EXPECT_EQ(*facts->Find("dpi"), "300");
    // Null settings don't count as an answer, so the facts are still offered afterwards.
    DeviceFeatures::SetFeatures(nullptr);
    EXPECT_TRUE(DeviceFeatures::GetSystemInfo());
    Apply(R"({"type": "known"})");
    EXPECT_FALSE(DeviceFeatures::GetSystemInfo());
}

TEST_F(DeviceFeaturesTest, AWrongValueEndsTheSettingsThere) {
    // The order in the text doesn't matter: the type is taken before targetFPS, whose string stops
    // the reading, and low_memory is not reached although it stands first.
    Apply(R"({"low_memory": true, "targetFPS": "30", "type": "known"})");
    EXPECT_EQ(DeviceFeatures::type, DeviceType::known);
    // This step would come next.
    EXPECT_FALSE(DeviceFeatures::IsLowMemoryDevice);
    EXPECT_TRUE(DeviceFeatures::DeviceStatsReceived());
    // A type that isn't a known name gives unknown and replaces the known one set above.
    Apply(R"({"type": "2"})");
    EXPECT_EQ(DeviceFeatures::type, DeviceType::unknown);
}

} // namespace
} // namespace orvanta
