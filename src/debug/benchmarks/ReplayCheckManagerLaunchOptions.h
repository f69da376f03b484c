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

    static void BecomeChecker(std::string uid); // from the command line, before anything else runs

    std::string ForceIdentForReplayChecker;
    std::string HttpServerPort; // "": no control server
    bool IsSavedBattleChecker = false;
    float NoReplayTimeout = 1;      // real seconds
    bool EndsWithoutReplay = false; // whoever started it starts another one when there is work

    void ReadCommandLineArgs();
    std::string GetForceIdentForReplayChecker();

private:
    inline static std::string _givenUid;
    LaunchOptions& _launchOptions;
    UserInfo& _userInfo;
};

} // namespace orvanta
