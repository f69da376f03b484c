#pragma once

#include "engine/base/OrderedMap.h"

namespace orvanta {

// What the practice server and the program that plays on it share: keys, made at the server's first start, and
// addresses. They stand in one settings file, which both read like any installation's.
class PracticeSettings {
public:
    explicit PracticeSettings(std::string path); // makes what is missing; this process uses it from now on
    void SetAddresses(int32_t webPort, int32_t hubPort);
    int32_t WebPort() const { return PortOf("server_url"); } // of the last run; 0 before the first
    int32_t HubPort() const { return PortOf("mo_server_url"); }
    const std::string& Path() const { return _path; }

private:
    void Set(std::string_view key, std::string value);
    void Save() const;
    int32_t PortOf(std::string_view key) const;

    std::string _path;
    OrderedMap<std::string, std::string> _values;
};

} // namespace orvanta
