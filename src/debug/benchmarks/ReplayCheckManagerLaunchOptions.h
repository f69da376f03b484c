#pragma once

namespace orvanta {

class ReplayCheckManagerLaunchOptions {
public:
    bool IsSavedBattleChecker = false;
    std::string GetForceIdentForReplayChecker();
};

} // namespace orvanta
