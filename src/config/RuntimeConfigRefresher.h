#pragma once

namespace orvanta {

class MemoryManagement;
class RewardedVideoOptions;
class UserInfo;

// Settings of other services that depend on the loaded constants, the device and the player.
class RuntimeConfigRefresher {
public:
    RuntimeConfigRefresher(RewardedVideoOptions& rewardedVideoOptions, UserInfo& userInfo,
                           MemoryManagement& memoryManagement)
        : _rewardedVideoOptions(rewardedVideoOptions)
        , _userInfo(userInfo)
        , _memoryManagement(memoryManagement) {}

    void Refresh();
    std::vector<std::string>& GetAdsPriority(); // the device's own list, shortened where memory is short

private:
    RewardedVideoOptions& _rewardedVideoOptions;
    UserInfo& _userInfo;
    MemoryManagement& _memoryManagement;
};

} // namespace orvanta
