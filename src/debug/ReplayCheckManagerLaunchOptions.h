/*
 * Declares a class without data whose one method returns a string by value.
 */
#pragma once

namespace orvanta {

class ReplayCheckManagerLaunchOptions {
public:
    std::string GetForceIdentForReplayChecker();
};

} // namespace orvanta
