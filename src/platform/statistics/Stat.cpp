/*
 * Builds, compares and writes out a single statistic. The time is stamped on construction and
 * plays no part in comparison. Flags are written by short names from one table that also serves to
 * read them, so both directions agree. An absent text stays null in ToJson but becomes empty in
 * ToString, which therefore cannot tell the two apart.
 */
#include "platform/statistics/Stat.h"

#include "engine/base/Error.h"
#include "engine/base/Value.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"

namespace orvanta {

// Each StatFlag needs its entry here: NameOfFlag takes for granted that it finds one.
static constexpr std::pair<StatFlag, std::string_view> flagNames[] = {
    {StatFlag::HalvexSync, "c"}, {StatFlag::HttpSync, "im"}, {StatFlag::Appsflyer, "af"}, {StatFlag::Facebook, "fb"}};

StatFlag Stat::FlagNamed(std::string_view shortName) {
    for (const auto& [flag, name] : flagNames) {
        if (name == shortName) return flag;
    }
    throw ConversionError("\"" + std::string(shortName) + "\" is no flag of a statistic");
}

std::string_view Stat::NameOfFlag(StatFlag flag) {
    return std::ranges::find(flagNames, flag, &std::pair<StatFlag, std::string_view>::first)->second;
}

Stat::Stat(Text section, Text type, Text subtype, Text name, int32_t value, Text data, FlagList flags)
    : Section(std::move(section))
    , Type(std::move(type))
    , Subtype(std::move(subtype))
    , Name(std::move(name))
    , Value(value)
    , Data(std::move(data))
    , Flags(std::move(flags))
    , DateTime(orvanta::DateTime::UtcNow()) {
    // Derived from DateTime, so both show the same moment. It is set in the body because Timestamp
    // is declared before DateTime, and members are initialised in the order of declaration.
    Timestamp = static_cast<int32_t>(DateTime.UnixSeconds());
}

Stat::~Stat() = default;
Stat::Stat(const Stat&) = default;
Stat::Stat(Stat&&) noexcept = default;
Stat& Stat::operator=(const Stat&) = default;
Stat& Stat::operator=(Stat&&) noexcept = default;

// Flags count as sets: order and repetition make no difference. An absent text, however, is not
// equal to an empty one.
bool Stat::EqualEvent(const Stat& other) const {
    return std::tie(Section, Type, Subtype, Name, Data) ==
               std::tie(other.Section, other.Type, other.Subtype, other.Name, other.Data) &&
           std::set(Flags.begin(), Flags.end()) == std::set(other.Flags.begin(), other.Flags.end());
}

std::string Stat::ToString() const {
    std::vector<std::string> flags;
    for (const StatFlag flag : Flags) flags.emplace_back(NameOfFlag(flag));
    return Format("[Stat: section={0}, type={1}, subtype={2}, name={3}, value={4}, data={5}, flags={6}]",
                  Section.value_or(""), Type.value_or(""), Subtype.value_or(""), Name.value_or(""), Value,
                  Data.value_or(""), Strings::Join(",", flags));
}

// The namespace is spelled out because within Stat the plain name Value means the number.
orvanta::Value Stat::ToJson() const {
    const auto given = [](const Text& text) { return text ? orvanta::Value(*text) : orvanta::Value(); };
    const auto flags = New<List>();
    for (const StatFlag flag : Flags) flags->Add(NameOfFlag(flag));
    return New<Dictionary>(std::initializer_list<std::pair<std::string_view, orvanta::Value>>{
        {"section", given(Section)},
        {"type", given(Type)},
        {"subtype", given(Subtype)},
        {"name", given(Name)},
        {"value", Value},
        {"data", given(Data)},
        {"flags", flags},
        {"ts", Timestamp},
        {"parameters", Parameters ? orvanta::Value(Parameters) : orvanta::Value()}});
}

} // namespace orvanta
