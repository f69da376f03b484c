#pragma once

namespace orvanta {

// Knows the addresses of this device in its own networks.
class IpManager {
public:
    enum class IpType : int32_t { IPv4 = 0, IPv6 = 1 };

    // None: the system has no IPv6. Details name the network and its type, and stand behind IPv4 addresses only.
    static std::optional<std::vector<std::string>> GetAllIPs(IpType ipType, bool includeDetails);
    // Gives the last of them, or "".
    static std::string GetIP(IpType ipType);
};

} // namespace orvanta
