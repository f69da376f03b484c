/*
 * Lists the addresses of the machine's network interfaces as text, through the POSIX calls
 * getifaddrs and inet_ntop. GetAllIPs walks the system's list, keeps the entries of the wanted
 * family and may append a padded name and type. GetIP takes the last entry of that result.
 */
#include "platform/device/IpManager.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <unistd.h>

namespace orvanta {

// Opening a datagram socket sends nothing; it only shows whether the system can make one of this
// family. The socket is closed at once, or each call would leave a descriptor open.
static bool SystemSupports(int family) {
    const int socket = ::socket(family, SOCK_DGRAM, 0);
    if (socket >= 0) close(socket);
    return socket >= 0;
}

// The address must be AF_INET or AF_INET6, since whatever is not the first is read as the second.
// The buffer has the IPv6 length, which holds the shorter IPv4 text too.
static std::string AddressText(const sockaddr& address) {
    char text[INET6_ADDRSTRLEN] = "";
    const void* bytes = address.sa_family == AF_INET
                            ? static_cast<const void*>(&reinterpret_cast<const sockaddr_in&>(address).sin_addr)
                            : &reinterpret_cast<const sockaddr_in6&>(address).sin6_addr;
    return inet_ntop(address.sa_family, bytes, text, sizeof text) ? text : "";
}

static std::string_view TypeOf(const ifaddrs& network) {
    if (network.ifa_flags & IFF_LOOPBACK) return "Loopback";
    return network.ifa_flags & IFF_POINTOPOINT ? "Ppp" : "Ethernet";
}

// Pads on the left: "lo" to width 6 gets four spaces. The min keeps the unsigned subtraction from
// wrapping, so a text longer than the width stays whole.
static std::string PaddedTo(size_t width, std::string_view text) {
    return std::string(width - std::min(width, text.size()), ' ').append(text);
}

std::optional<std::vector<std::string>> IpManager::GetAllIPs(IpType ipType, bool includeDetails) {
    const int family = ipType == IpType::IPv6 ? AF_INET6 : AF_INET;
    if (ipType == IpType::IPv6 && !SystemSupports(family)) return {};
    ifaddrs* first = nullptr;
    // A failed query gives an empty list, not the empty optional, which is kept for a system
    // without IPv6.
    if (getifaddrs(&first) != 0) return std::vector<std::string>();
    // The system allocates the list, and this owner frees it however the method ends. The loop
    // below only borrows its entries.
    const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> networks(first, &freeifaddrs);
    std::vector<std::string> found;
    for (const ifaddrs* one = first; one; one = one->ifa_next) {
        // An interface may have no address at all, so the pointer is tested before the family is
        // read.
        if (!one->ifa_addr || one->ifa_addr->sa_family != family) continue;
        found.push_back(AddressText(*one->ifa_addr));
        if (includeDetails && ipType == IpType::IPv4)
            found.back() += "  " + PaddedTo(6, one->ifa_name) + PaddedTo(10, TypeOf(*one));
    }
    return found;
}

std::string IpManager::GetIP(IpType ipType) {
    const std::optional<std::vector<std::string>> all = GetAllIPs(ipType, /*includeDetails=*/false);
    return all && !all->empty() ? all->back() : "";
}

} // namespace orvanta
