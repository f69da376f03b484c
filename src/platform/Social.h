#pragma once

#include "engine/base/Task.h"

namespace orvanta {

class Social {
public:
    Task<bool> IsGooglePlayServicesLoggedIn();
    void IncrementEvent(std::string_view eventId, uint32_t by); // of the platform's events service
};

} // namespace orvanta
