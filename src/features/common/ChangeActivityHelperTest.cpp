/*
 * Raises the static event of a UITrigger callback, as a view model's binding would, and checks
 * what ChangeActivityHelper makes the local host page hear.
 */
#include "features/common/ChangeActivityHelper.h"

#include "core/settings/PlatformHelper.h"
#include "engine/outside/LocalServices.h"
#include "ui/forms/UiFormsTest.h"
#include "ui/mvvm/views/ClickCallbacks.h"

#include <gtest/gtest.h>

namespace orvanta {

struct ChangeActivityHelperTest : UiFormsTest {
    // Has to be set before a helper is built, because its constructor subscribes to nothing on
    // other platforms.
    ChangeActivityHelperTest() { PlatformHelper::debugPlatform = Platforms::zoid; }
    ~ChangeActivityHelperTest() override { PlatformHelper::debugPlatform = Platforms::unknown; }
};

TEST_F(ChangeActivityHelperTest, WhatViewModelsLetThePlayerPressCountsAsPlaying) {
    std::string told;
    Service<LocalHostPage>().On("SendZoEvent", [&](std::string_view text) {
        told = text;
        return "{}";
    });
    const ChangeActivityHelper helper(*services);
    UITrigger& area = SceneObject::Create("area").AddComponent<UITrigger>();
    UITriggerOnClickCallback::OnTriggerBindingCallbackBaseEnabledChangedEvent(&area, true);
    // Enabling is reported only after the delay, so that much time has to pass first.
    Frames(5, ChangeActivityHelper::SendActivityDelay);
    EXPECT_EQ(told, R"({"active":true,"name":"activity"})");
    UITriggerOnClickCallback::OnTriggerBindingCallbackBaseEnabledChangedEvent(&area, false);
    // No delay is needed: _preloaderOrBlurScreen is still true from the start, so losing the last
    // item is reported at once.
    Frames(2);
    EXPECT_EQ(told, R"({"active":false,"name":"activity"})");
}

} // namespace orvanta
