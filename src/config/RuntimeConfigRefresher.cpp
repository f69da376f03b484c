/*
 * Fills the rewarded video options from the start settings, the user's identifier and the device's
 * ad network list, which is cut down first on mobile devices short of memory.
 */
#include "config/RuntimeConfigRefresher.h"

#include "config/ConfigConstants.h"
#include "config/GlobalConstants.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "core/settings/StartSettings.h"
#include "engine/base/Container.h"
#include "platform/account/UserInfo.h"
#include "platform/ads/RewardedVideoOptions.h"
#include "render/quality/DeviceFeatures.h"
#include "render/quality/MemoryManagement.h"

namespace orvanta {

void RuntimeConfigRefresher::Refresh() {
    zoLog::Info(this, "Refreshing RuntimeConfig");
    _rewardedVideoOptions.AdTypesPriority = GetAdsPriority();
    // Assigns the whole IronSource group at once, so a member not named here falls back to its
    // default.
    _rewardedVideoOptions.IronSource = {.AndroidKey = StartSettings::Text("IRONSOURCE_ANDROID_APPKEY"),
                                        .IosKey = StartSettings::Text("IRONSOURCE_IOS_APPKEY"),
                                        .UserId = _userInfo.uniqueIdentifier()};
}

// Returns the shared DeviceFeatures list itself, not a copy: an erased "is" is gone for its other
// readers too, and a later refresh does not put it back.
std::vector<std::string>& RuntimeConfigRefresher::GetAdsPriority() {
    std::vector<std::string>& networks = DeviceFeatures::AdTypesPriority;
    if (PlatformHelper::IsMobilePlatform() &&
        _memoryManagement.GetSystemMemorySize() < ConfigConstants::min_iron_source_memory_limit) {
        // The mediation network needs much memory.
        std::erase(networks, "is");
    }
    return networks;
}

static const RegisteredService<RuntimeConfigRefresher> service;

} // namespace orvanta
