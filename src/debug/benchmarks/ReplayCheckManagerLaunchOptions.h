#pragma once

#include <string>

namespace orvanta {

class LaunchOptions;
class UserInfo;

class ReplayCheckManagerLaunchOptions {
public:
    ReplayCheckManagerLaunchOptions(LaunchOptions& launchOptions, UserInfo& userInfo)
        : _launchOptions(launchOptions)
        , _userInfo(userInfo) {}

    static void BecomeChecker(std::string uid); // The command line calls it before anything else runs.

    std::string ForceIdentForReplayChecker;
    std::string HttpServerPort; // It has no control server when this is empty.
    bool IsSavedBattleChecker = false;
    float NoReplayTimeout = 1;      // It is in real seconds.
    bool EndsWithoutReplay = false; // Whoever has started this checker starts another one when there is work.

    void ReadCommandLineArgs();
    std::string GetForceIdentForReplayChecker();

private:
    inline static std::string _givenUid;
    LaunchOptions& _launchOptions;
    UserInfo& _userInfo;
};

} // namespace orvanta
