#pragma once

namespace orvanta {

// Settings of the rewarded videos; services refresh them once the configuration is loaded.
class RewardedVideoOptions {
public:
    struct IronSourceConfig {
        std::string AndroidKey, IosKey, UserId;
        const std::string& KeyOfPlatform() const;
    };
    // Are ids of the networks, with the best first.
    std::vector<std::string> AdTypesPriority;
    IronSourceConfig IronSource;
};

} // namespace orvanta
