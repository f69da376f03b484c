#pragma once

#include "engine/base/DateTime.h"
#include "engine/base/Ref.h"

namespace orvanta {

class Dictionary;
class Value;

// Tells who receives a statistic. The configuration names them by the letters.
enum class StatFlag : int32_t {
    // Is "c" and the default, and goes with the batch to the realtime hub.
    // Is "im", and goes at once, in place of the batch.
    // Is "af", and goes to the attribution service as well.
    // Is "fb", and goes to the social network as well.
    HalvexSync = 1,
    HttpSync = 2,
    Appsflyer = 3,
    Facebook = 7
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
    // Counts Unix seconds.
    int32_t Timestamp;
    Ref<Dictionary> Parameters;
    // Is in UTC.
    orvanta::DateTime DateTime;

    bool Has(StatFlag flag) const { return std::ranges::find(Flags, flag) != Flags.end(); }
    // Compares all but number, time and parameters.
    bool EqualEvent(const Stat& other) const;
    std::string ToString() const;
    orvanta::Value ToJson() const;

    // Raises ConversionError for an unknown name.
    static StatFlag FlagNamed(std::string_view shortName);
    static std::string_view NameOfFlag(StatFlag flag);
};

} // namespace orvanta
