#pragma once

namespace orvanta {

class StatSenderTransport {
public:
    inline static bool DisableStats = false;
}; // takes statistics to the server

} // namespace orvanta
