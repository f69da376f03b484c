#pragma once

namespace orvanta {

enum class StatFlag : int32_t { // who receives a statistic
    HalvexSync = 1,             // "c", the default: the batch to the realtime hub
    HttpSync = 2,               // "im": at once
    Appsflyer = 3,              // "af"
    Facebook = 7                // "fb"
};

struct Stat {
    std::string Section, Type, Subtype, Name;
    int32_t Value = 0;
    std::optional<std::string> Data;
    std::vector<StatFlag> Flags{StatFlag::HalvexSync};

    static StatFlag FlagNamed(std::string_view shortName); // ConversionError for an unknown name
};

} // namespace orvanta
