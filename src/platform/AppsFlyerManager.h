#pragma once

namespace orvanta {

class AppsFlyerManager { // tells the attribution service where players come from
public:
    void InitializeSDK(std::string_view userId, std::string_view globalDevKey, std::string_view appleAppId);
    std::string AppsflyerId() const; // of this device; "" when it is unknown
};

} // namespace orvanta
