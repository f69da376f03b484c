#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

// What only the platform can give, each in its own way. This one serves those that give nothing of it: desktops and
// iPhones.
class RODIzaviva {
public:
    virtual ~RODIzaviva();
    virtual void Init() {}                       // once
    virtual void DebugMode(bool) {}              // of the maker's own plug-in
    virtual std::string GetOdin() { return {}; } // the device's id
    virtual std::string AndroidAdvertisingId() { return {}; }
    virtual std::string SystemLanguage() { return {}; } // as the platform writes it
    virtual void ComposeEmail(std::string_view to, std::string_view subject, std::string_view body,
                              std::string_view attachment, std::string_view activityTitle) {}
    virtual void OpenReview() {}
};

} // namespace orvanta
