#pragma once

namespace orvanta {

// Settings of the rewarded videos; services refresh them once the configuration is loaded.
class RewardedVideoOptions {
public:
    struct IronSourceConfig { // of the mediation network
        std::string AndroidKey, IosKey, UserId;
        const std::string& KeyOfPlatform() const;
    };
    std::vector<std::string> AdTypesPriority; // ids of the networks, best first
    IronSourceConfig IronSource;
};

} // namespace orvanta
