/*
 * Searches an enumeration's table by number or by name, in plain functions that the templates for
 * the single types share.
 */
#include "engine/base/Enums.h"

#include "engine/base/text/Strings.h"

namespace orvanta::enums {

const EnumEntry* WithNumber(std::span<const EnumEntry> entries, int64_t number) {
    auto found = std::ranges::find(entries, number, &EnumEntry::number);
    return found == entries.end() ? nullptr : &*found;
}

const EnumEntry* WithName(std::span<const EnumEntry> entries, std::string_view name, bool anyCase) {
    for (const EnumEntry& entry : entries) {
        // The first entry that fits wins, so ignoring case can return an earlier near match before
        // a later exact one; fields::MemberOf therefore asks for the exact name first.
        if (entry.name == name || (anyCase && Strings::EqualsAnyCase(entry.name, name))) return &entry;
    }
    return nullptr;
}

std::string Name(std::span<const EnumEntry> entries, int64_t number) {
    const EnumEntry* entry = WithNumber(entries, number);
    return entry ? std::string(entry->name) : std::to_string(number);
}

} // namespace orvanta::enums
