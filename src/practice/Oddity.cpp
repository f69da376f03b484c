/*
 * Lists the places in a tree where a value can be made odd, and makes a copy of a tree with one
 * such value. NamesIn walks a sample tree and gives names like "home/world/map None". Named turns
 * such a name back into a place and a manner. In then follows the place through a tree, and Odd
 * chooses the value that is put at its end.
 */
#include "practice/Oddity.h"

#include "engine/base/Enums.h"
#include "engine/base/text/Strings.h"

namespace orvanta {

static constexpr const char* unknownName = "unheard_of";

static bool IsNumber(const Value& value) {
    return value.AsInt() || value.AsLong() || value.AsFloat() || value.AsDouble();
}

std::optional<Oddity> Oddity::Named(std::string_view name) {
    // The last space parts place and manner, so keys may hold spaces. Without a space `end` is the
    // whole length, and no manner is found.
    const size_t end = std::min(name.rfind(' '), name.size());
    const auto manner = end < name.size() ? EnumNamed<Manner>(name.substr(end + 1)) : std::nullopt;
    Oddity named;
    named._place = Strings::Split(name.substr(0, end), '/');
    // Two words are the least, because the first stands for the tree itself and SecondWord reads
    // the second.
    if (!manner || named._place.size() < 2) return {};
    named._manner = *manner;
    return named;
}

// A walk in depth. `Place` is the way to the value being looked at, and `Known` holds the places
// that are already listed.
struct Oddity::Listing {
    Path Place;
    bool NumbersAreNames;
    std::set<std::string> Known;
    std::vector<std::string> Names;

    void Add(const Value& tree) {
        const std::string name = Strings::Join("/", Place);
        if (Place.size() > 1 && Known.insert(NumbersAreNames ? name : Pattern(Place)).second) {
            for (const Manner manner : MembersOf<Manner>()) {
                if (Fits(manner, tree)) Names.push_back(name + " " + NameOf(manner));
            }
        }
        // This goes on below a known place too, since a later record may have more members: after
        // "map/7/x", "map/12/x" is left out, but "map/12/y" is still listed.
        if (const Dictionary* record = tree.AsDictionary()) {
            for (const auto& [key, value] : *record) AddBelow(key, value);
        } else if (const List* list = tree.AsList()) {
            for (int32_t i = 0; i < list->Count(); ++i) AddBelow(std::to_string(i), (*list)[i]);
        }
    }
    void AddBelow(std::string key, const Value& value) {
        Place.push_back(std::move(key));
        Add(value);
        Place.pop_back();
    }
};

std::vector<std::string> Oddity::NamesIn(const Value& tree, std::string_view firstWord, bool numbersAreNames) {
    Listing listing{{std::string(firstWord)}, numbersAreNames, {}, {}};
    listing.Add(tree);
    return listing.Names;
}

// The first command's list of rules stands for those of all.
std::string Oddity::Pattern(const Path& place) {
    std::string pattern;
    for (size_t i = 0; i < place.size(); ++i) {
        // With "actions" as the third word, the fourth is treated as a number:
        // "a/b/actions/build/x" and "a/b/actions/train/x" both become "/a/b/actions/#/x". An index
        // of 3 ensures that `place[2]` exists.
        const std::string& key = i == 3 && place[2] == "actions" ? "0" : place[i];
        pattern += '/';
        for (const char letter : key) {
            const bool isDigit = letter >= '0' && letter <= '9';
            // A run of digits becomes a single "#", so "map/7/x" and "map/12/x" both give
            // "/map/#/x".
            if (!isDigit || pattern.back() != '#') pattern += isDigit ? '#' : letter;
        }
    }
    return pattern;
}

bool Oddity::Fits(Manner manner, const Value& value) {
    if (manner == Manner::OutOfRange) return IsNumber(value);
    if (manner == Manner::UnknownName) return IsNumber(value) || value.AsText() || value.AsDictionary();
    return true;
}

Value Oddity::Odd(const Value& value) const {
    constexpr int32_t huge = 2'000'000'000, unknownNumber = 77'777'777;
    if (_manner == Manner::None) return {};
    if (_manner == Manner::OutOfRange) return huge;
    if (_manner == Manner::OtherKind) {
        if (value.AsText()) return 7;
        return value.AsDictionary() ? Value(New<List>()) : value.AsList() ? Value(New<Dictionary>()) : "odd";
    }
    // Only UnknownName is left here: Distorted removes an absent value from what holds it and does
    // not ask for a replacement.
    const Dictionary* record = value.AsDictionary();
    if (!record) return value.AsText() ? Value(unknownName) : Value(unknownNumber);
    const Ref<Dictionary> longer = record->Copy();
    // The new member borrows the first one's value, so that its name is odd but its content looks
    // like that of its neighbours.
    longer->Set(unknownName, record->Count() > 0 ? record->begin()->second : Value(1));
    return longer;
}

Value Oddity::In(const Value& tree) const {
    return Distorted(tree, std::span(_place).subspan(1));
}

Value Oddity::Distorted(const Value& tree, std::span<const std::string> path) const {
    if (path.empty()) return Odd(tree);
    // What is absent must be removed by its parent, so this looks one step ahead. For
    // "home/world/map Absent" the copy of "world" drops "map" when that is the one word left.
    const bool goes = path.size() == 1 && _manner == Manner::Absent;
    if (const Dictionary* record = tree.AsDictionary()) {
        const Value* below = record->Find(path[0]);
        // A place that this tree doesn't have leaves it as it is, and the same goes for an index
        // past the end of a list.
        if (!below) return tree;
        const Ref<Dictionary> copy = record->Copy();
        if (goes)
            copy->Remove(path[0]);
        else
            copy->Set(path[0], Distorted(*below, path.subspan(1)));
        return copy;
    }
    const List* list = tree.AsList();
    const int32_t place = Strings::ParseInt(path[0]).value_or(0);
    if (!list || place >= list->Count()) return tree;
    const auto copy = New<List>(*list);
    if (goes)
        copy->RemoveAt(place);
    else
        copy->Set(place, Distorted((*list)[place], path.subspan(1)));
    return copy;
}

} // namespace orvanta
