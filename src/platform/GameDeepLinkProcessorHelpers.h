#pragma once

namespace orvanta {

class GameDeepLinkProcessorHelpers {
public:
    void SetNewPreferredIdDeferred(std::string_view id); // switches at the next quiet moment
    void SetNewAdminId(std::string_view id);
};

} // namespace orvanta
