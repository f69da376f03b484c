/*
 * Builds constant tables of names and numbers from an enumeration's description. The templates for
 * the single types pass such a table to the untyped searches in the enums namespace and cast a
 * number found there back to E. Numbers travel as int64_t on the way.
 */
#pragma once
// The members of an enumeration described with BOOST_DESCRIBE_ENUM(RarityType, Common, Rare).

#include "engine/base/TypeName.h"

namespace orvanta {

struct EnumEntry {
    std::string_view name;
    int64_t number;
};

namespace enums {

template <class E> struct Table {
    // The argument serves to deduce the descriptors D from the list that holds them; the entries
    // keep that list's order.
    template <template <class...> class Names, class... D> static constexpr auto Entries(Names<D...>) {
        return std::array<EnumEntry, sizeof...(D)>{{{D::name, static_cast<int64_t>(D::value)}...}};
    }
    template <template <class...> class Names, class... D> static constexpr auto Members(Names<D...>) {
        return std::array<E, sizeof...(D)>{D::value...};
    }
    static constexpr auto Describe() {
        if constexpr (boost::describe::has_describe_enumerators<E>::value) {
            return boost::describe::describe_enumerators<E>();
        } else {
            // An enumeration without a description gets empty tables and no compile error: NameOf
            // then yields the number, and IsDefined is false for any value.
            return boost::mp11::mp_list<>();
        }
    }
    static constexpr auto entries = Entries(Describe());
    static constexpr auto members = Members(Describe());
};

const EnumEntry* WithNumber(std::span<const EnumEntry> entries, int64_t number);
const EnumEntry* WithName(std::span<const EnumEntry> entries, std::string_view name, bool anyCase);
std::string Name(std::span<const EnumEntry> entries, int64_t number);

} // namespace enums

template <class E> std::string NameOf(E member) { // the decimal number when it has no name
    return enums::Name(enums::Table<E>::entries, static_cast<int64_t>(member));
}
template <class E> std::optional<E> EnumNamed(std::string_view name) { // exact
    const EnumEntry* entry = enums::WithName(enums::Table<E>::entries, name, false);
    return entry ? std::optional(static_cast<E>(entry->number)) : std::nullopt;
}
template <class E> std::optional<E> EnumNamedAnyCase(std::string_view name) {
    const EnumEntry* entry = enums::WithName(enums::Table<E>::entries, name, true);
    return entry ? std::optional(static_cast<E>(entry->number)) : std::nullopt;
}
template <class E> bool IsDefined(E member) {
    return enums::WithNumber(enums::Table<E>::entries, static_cast<int64_t>(member)) != nullptr;
}
template <class E> std::span<const E> MembersOf() { // as declared
    // The span points at a static constant, so it may be kept.
    return enums::Table<E>::members;
}

} // namespace orvanta
