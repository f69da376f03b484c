#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

// What only the platform can give, each in its own way. This one serves those that give nothing of it: desktops and
// iPhones.
class RODIzaviva {
public:
    virtual ~RODIzaviva();
    // Is called once.
    virtual void Init() {}
    // Concerns the maker's own plug-in.
    virtual void DebugMode(bool) {}
    // Gives the device's id.
    virtual std::string GetOdin() { return {}; }
    virtual std::string AndroidAdvertisingId() { return {}; }
    // Gives it as the platform writes it.
    virtual std::string SystemLanguage() { return {}; }
    virtual void ComposeEmail(std::string_view to, std::string_view subject, std::string_view body,
                              std::string_view attachment, std::string_view activityTitle) {}
    virtual void OpenReview() {}
};

} // namespace orvanta
