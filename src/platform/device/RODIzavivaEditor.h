#pragma once

#include "platform/device/RODIzaviva.h"

namespace orvanta {

class RODIzavivaEditor : public RODIzaviva { // only says what a platform would do; its ids are new at each call
public:
    void DebugMode(bool debugMode) override { _debugMode = debugMode; }
    std::string GetOdin() override;
    std::string AndroidAdvertisingId() override;
    std::string SystemLanguage() override;
    void ComposeEmail(std::string_view to, std::string_view subject, std::string_view body, std::string_view attachment,
                      std::string_view activityTitle) override;
    void OpenReview() override;

private:
    bool _debugMode = false;
};

} // namespace orvanta
