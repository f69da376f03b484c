#pragma once

#include "engine/base/Value.h"

namespace orvanta {

// One odd value among sound ones, as newer servers and broken ones say it. "home/world/map None" names it: where it
// stands, and what is odd.
class Oddity {
public:
    static std::optional<Oddity> Named(std::string_view name);
    // Lists each place below the first word, in each manner that suits it. "map/7/x" and "map/12/x" are one place,
    // unless numbers name the members of records.
    static std::vector<std::string> NamesIn(const Value& tree, std::string_view firstWord,
                                            bool numbersAreNames = false);

    const std::string& FirstWord() const { return _place.front(); }
    const std::string& SecondWord() const { return _place[1]; }
    // Copies only what leads to the odd value. The tree stands for the first word.
    Value In(const Value& tree) const;

private:
    enum class Manner { None, Absent, OtherKind, OutOfRange, UnknownName };
    BOOST_DESCRIBE_NESTED_ENUM(Manner, None, Absent, OtherKind, OutOfRange, UnknownName)
    using Path = std::vector<std::string>;

    static bool Fits(Manner manner, const Value& value);
    static std::string Pattern(const Path& place);
    struct Listing;
    Value Odd(const Value& value) const;
    Value Distorted(const Value& tree, std::span<const std::string> path) const;

    Path _place;
    Manner _manner = Manner::None;
};

} // namespace orvanta
