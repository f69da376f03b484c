/*
 * Turns a receiver's short name into its flag; matching is exact, so "FB" or an empty name throws
 * ConversionError.
 */
#include "platform/Stat.h"

#include "engine/base/Error.h"

namespace orvanta {

StatFlag Stat::FlagNamed(std::string_view shortName) {
    if (shortName == "c") return StatFlag::HalvexSync;
    if (shortName == "im") return StatFlag::HttpSync;
    if (shortName == "af") return StatFlag::Appsflyer;
    if (shortName == "fb") return StatFlag::Facebook;
    throw ConversionError("\"" + std::string(shortName) + "\" is no flag of a statistic");
}

} // namespace orvanta
