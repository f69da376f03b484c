#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class ZoIdWebGLLib;
enum class AnalyticsUserPlatform : int32_t;
enum class EZoIdSdkAdapterInfoSocialCapability : int32_t;

class AnalyticsHelpers { // what the store or portal of this installation is, and what it can do
public:
    explicit AnalyticsHelpers(ZoIdWebGLLib& webLibrary) : _webLibrary(webLibrary) {}
    Task<AnalyticsUserPlatform> GetAnalyticsUserPlatform();
    Task<bool> ZoIdRateMeSupported();
    Task<bool> CanShowInviteFriendsButton();

private:
    Task<bool> HasCapability(EZoIdSdkAdapterInfoSocialCapability capability);
    ZoIdWebGLLib& _webLibrary;
};

} // namespace orvanta
