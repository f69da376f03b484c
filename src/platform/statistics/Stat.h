#pragma once

#include "engine/base/DateTime.h"
#include "engine/base/Ref.h"

namespace orvanta {

class Dictionary;
class Value;

// Who receives a statistic; the configuration names them by the letters.
enum class StatFlag : int32_t {
    HalvexSync = 1, // "c", the default: the batch to the realtime hub
    HttpSync = 2,   // "im": at once, in place of the batch
    Appsflyer = 3,  // "af": the attribution service as well
    Facebook = 7    // "fb": the social network as well
};

// One thing that happened: a path that names it, a number, perhaps a text. Texts may be absent.
class Stat {
public:
    using Text = std::optional<std::string>;
    using FlagList = std::vector<StatFlag>;

    Stat(Text section, Text type, Text subtype, Text name, int32_t value, Text data = {},
         FlagList flags = {StatFlag::HalvexSync});
    ~Stat();
    Stat(const Stat&);
    Stat(Stat&&) noexcept;
    Stat& operator=(const Stat&);
    Stat& operator=(Stat&&) noexcept;

    Text Section, Type, Subtype, Name;
    int32_t Value;
    Text Data;
    FlagList Flags;
    int32_t Timestamp; // Unix seconds
    Ref<Dictionary> Parameters;
    orvanta::DateTime DateTime; // UTC

    bool Has(StatFlag flag) const { return std::ranges::find(Flags, flag) != Flags.end(); }
    bool EqualEvent(const Stat& other) const; // all but number, time and parameters
    std::string ToString() const;
    orvanta::Value ToJson() const;

    static StatFlag FlagNamed(std::string_view shortName); // ConversionError for an unknown name
    static std::string_view NameOfFlag(StatFlag flag);
};

} // namespace orvanta
