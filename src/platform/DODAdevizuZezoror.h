#pragma once

namespace orvanta {

class DODAdevizuZezoror { // the plug-in of the platform's services
public:
    void DebugMode(bool debugMode);
    void OpenReview();
    std::string GetOdin() const; // the device's id; "" where there is none
    std::string AndroidAdvertisingId() const;
};

} // namespace orvanta
