/*
 * Runs IpManager against the real interfaces of the machine, so it needs a loopback interface
 * called "lo" with the address 127.0.0.1.
 */
#include "platform/device/IpManager.h"

#include <gmock/gmock.h>

namespace orvanta {
namespace {

using IpType = IpManager::IpType;

TEST(IpManager, NamesTheNetworksOfThisMachine) {
    const auto all = IpManager::GetAllIPs(IpType::IPv4, /*includeDetails=*/false);
    ASSERT_TRUE(all);
    EXPECT_THAT(*all, testing::Contains("127.0.0.1"));
    EXPECT_EQ(IpManager::GetIP(IpType::IPv4), all->back());
    // Six spaces stand before "lo": two as separator and four of padding to width 6. "Loopback"
    // has eight letters and gets two to reach 10.
    EXPECT_THAT(*IpManager::GetAllIPs(IpType::IPv4, /*includeDetails=*/true),
                testing::Contains("127.0.0.1      lo  Loopback"));
}

} // namespace
} // namespace orvanta
