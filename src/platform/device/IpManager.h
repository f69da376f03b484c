#pragma once

namespace orvanta {

class IpManager { // the addresses of this device in its own networks
public:
    enum class IpType : int32_t { IPv4 = 0, IPv6 = 1 };

    // None: the system has no IPv6. Details name the network and its type, and stand behind IPv4 addresses only.
    static std::optional<std::vector<std::string>> GetAllIPs(IpType ipType, bool includeDetails);
    static std::string GetIP(IpType ipType); // the last of them, or ""
};

} // namespace orvanta
