#pragma once

namespace orvanta {

class DeepLinkProcessor;
class UserInfo;

// Changes the player as a link would: as soon as the game is idle in the home base.
class GameDeepLinkProcessorHelpers {
public:
    GameDeepLinkProcessorHelpers(UserInfo& userInfo, DeepLinkProcessor& deepLinkProcessor)
        : _userInfo(userInfo)
        , _deepLinkProcessor(deepLinkProcessor) {}

    void SetNewPreferredIdDeferred(std::string_view id); // another account of his own
    void SetNewAdminId(std::string_view id);

private:
    UserInfo& _userInfo;
    DeepLinkProcessor& _deepLinkProcessor;
};

} // namespace orvanta
