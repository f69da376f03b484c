/*
 * Gives each of the messages' numbers and texts its own type, built on one template over a 32-bit
 * integer and another over an optional text. A struct passes itself to its base as Self, so the
 * friends for comparing, hashing and converting are made anew for that struct, and two different
 * structs don't compare. Reading a message goes through FromValue into the same explicit
 * constructors that other code uses, and ToValue hands the bare primitive back. Most structs add
 * nothing of their own; a few add an order, a check on their text or another default.
 */
#pragma once

#include "engine/base/Error.h"
#include "engine/base/Value.h"

// What the realtime messages call identities and quantities: each a type of its own around one primitive, which alone
// travels. So a squad's id and a war's id cannot be mixed up.
namespace orvanta::Halvex {

template <class Self> class NumberObject {
public:
    constexpr NumberObject() = default;
    constexpr explicit NumberObject(int32_t value) : _value(value) {}
    constexpr int32_t AsPrimitive() const { return _value; }
    std::string ToString() const { return std::to_string(_value); }

    friend constexpr bool operator==(const Self& a, const Self& b) { return a._value == b._value; }
    // Takes exactly an int32_t: the constraint rules out the conversions that would otherwise let
    // a long or a bool be compared with an id.
    friend constexpr bool operator==(const Self& a, std::same_as<int32_t> auto b) { return a._value == b; }
    // A negative number wraps around to a huge size_t, which does no harm here, as equal numbers
    // still give equal hashes.
    friend size_t HashKey(const Self& self) { return static_cast<size_t>(self._value); }
    // Builds a whole new Self and assigns it, so Self must have the constructor from int32_t.
    friend void FromValue(const Value& from, Self& self) { self = Self(from.ToInt()); }
    friend Value ToValue(const Self& self) { return self._value; }

private:
    int32_t _value = 0;
};

template <class Self> class TextObject { // its text may be absent, which is another thing than empty
public:
    TextObject() = default;
    // Checks the member, not the parameter, which has been moved from by then. Self::Check is
    // resolved at compile time: a struct that declares its own hides the one below. It has to be
    // static, because the Self part of the object isn't built yet while its base is.
    explicit TextObject(std::optional<std::string> value) : _value(std::move(value)) { Self::Check(_value); }
    explicit TextObject(std::string_view value) : TextObject(std::optional<std::string>(value)) {}
    explicit TextObject(const std::string& value) : TextObject(std::optional<std::string>(value)) {}
    // The overloads for single kinds of text keep a literal from being ambiguous between optional,
    // string and string_view. They all delegate to the first constructor, so none gets past Check.
    // The pointer must not be null.
    explicit TextObject(const char* value) : TextObject(std::optional<std::string>(value)) {}
    const std::optional<std::string>& AsPrimitive() const { return _value; }
    std::string ToString() const { return _value.value_or(""); }
    bool IsEmpty() const { return !_value || _value->empty(); }

    friend bool operator==(const Self& a, const Self& b) { return a._value == b._value; }
    // An absent text equals no string_view, not even an empty one, although IsEmpty is true for
    // both and ToString gives "" for both.
    friend bool operator==(const Self& a, std::string_view b) { return a._value == b; }
    // Absent and empty share a hash while they are unequal; that is a mere collision, which a hash
    // table resolves with operator==.
    friend size_t HashKey(const Self& self) { return std::hash<std::string>()(self.ToString()); }
    // When Check throws, the assignment hasn't happened yet, and self keeps its former text.
    friend void FromValue(const Value& from, Self& self) { self = Self(from.ToText()); }
    friend Value ToValue(const Self& self) { return self._value ? Value(*self._value) : Value(); }

protected:
    static void Check(const std::optional<std::string>&) {} // any text will do

private:
    std::optional<std::string> _value;
};

// Here and below, the using line is what lets FromValue call Self(number), as constructors aren't
// inherited without it. The default constructor is still generated, and gives 0.
struct SquadId : NumberObject<SquadId> {
    using NumberObject::NumberObject;
};
struct MicroPassCode : NumberObject<MicroPassCode> {
    using NumberObject::NumberObject;
};
struct Stars : NumberObject<Stars> {
    using NumberObject::NumberObject;
};
struct Damage : NumberObject<Damage> {
    using NumberObject::NumberObject;
};
struct DamagePercent : NumberObject<DamagePercent> {
    using NumberObject::NumberObject;
};
struct Health : NumberObject<Health> {
    using NumberObject::NumberObject;
};
struct GameEmojiId : NumberObject<GameEmojiId> {
    using NumberObject::NumberObject;
};
struct HousingSpace : NumberObject<HousingSpace> {
    using NumberObject::NumberObject;
};
struct UnitCode : NumberObject<UnitCode> {
    using NumberObject::NumberObject;
};
struct UserId : NumberObject<UserId> {
    using NumberObject::NumberObject;
};
struct BuildNumber : NumberObject<BuildNumber> {
    using NumberObject::NumberObject;
};
struct AiVersion : NumberObject<AiVersion> {
    using NumberObject::NumberObject;
};
struct SquadLevel : NumberObject<SquadLevel> {
    using NumberObject::NumberObject;
};
struct SquadExp : NumberObject<SquadExp> {
    using NumberObject::NumberObject;
};
struct SquadLeagueLevel : NumberObject<SquadLeagueLevel> {
    using NumberObject::NumberObject;
};
struct UserLevel : NumberObject<UserLevel> {
    using NumberObject::NumberObject;
};
struct CCLevel : NumberObject<CCLevel> {
    using NumberObject::NumberObject;
};
struct Fame : NumberObject<Fame> {
    using NumberObject::NumberObject;
};
struct SquadWarId : NumberObject<SquadWarId> {
    using NumberObject::NumberObject;
};
struct MicropassPoints : NumberObject<MicropassPoints> {
    using NumberObject::NumberObject;
};
struct TopPlace : NumberObject<TopPlace> {
    using NumberObject::NumberObject;
    // Only the ordering is added. Equality still comes from the base, since a hand-written <=>
    // doesn't bring == with it.
    constexpr std::strong_ordering operator<=>(const TopPlace& other) const {
        return AsPrimitive() <=> other.AsPrimitive();
    }
    // Gives -1, 0 or 1: for 3 against 5 it is 0 - 1 = -1. Subtracting the places themselves could
    // overflow.
    constexpr int32_t CompareTo(const TopPlace& other) const {
        return (AsPrimitive() > other.AsPrimitive()) - (AsPrimitive() < other.AsPrimitive());
    }
};

struct UserName : TextObject<UserName> {
    using TextObject::TextObject;
};
struct InstantReplayIdent : TextObject<InstantReplayIdent> {
    using TextObject::TextObject;
};
struct SquadName : TextObject<SquadName> {
    using TextObject::TextObject;
};
struct MicroPassId : TextObject<MicroPassId> {
    using TextObject::TextObject;
};
struct SquadDescription : TextObject<SquadDescription> {
    using TextObject::TextObject;
};
struct OnlineToken : TextObject<OnlineToken> {
    using TextObject::TextObject;
};
struct TraceId : TextObject<TraceId> {
    using TextObject::TextObject;
};
struct AuthToken : TextObject<AuthToken> {
    using TextObject::TextObject;
};
struct BuildVersion : TextObject<BuildVersion> {
    using TextObject::TextObject;
};
struct ChatRoomName : TextObject<ChatRoomName> {
    using TextObject::TextObject;
};
struct DeviceUniqueIdentifier : TextObject<DeviceUniqueIdentifier> {
    using TextObject::TextObject;
};
struct XboxId : TextObject<XboxId> {
    using TextObject::TextObject;
};
struct GameConfigHash : TextObject<GameConfigHash> {
    using TextObject::TextObject;
};
struct UserUid : TextObject<UserUid> { // never empty, once it was set
    using TextObject::TextObject;
    // Runs for each construction from a text, FromValue's included, but not for the default
    // constructor. So a default UserUid is absent and raises nothing.
    static void Check(const std::optional<std::string>& value) {
        if (!value || value->empty()) throw ArgumentError("value", "Null value for UserUid");
    }
};
struct Locale : TextObject<Locale> { // never empty, once it was set
    using TextObject::TextObject;
    static void Check(const std::optional<std::string>& value) {
        if (!value || value->empty()) throw ArgumentError("value", "Null value for Locale");
    }
};

struct UserSquadLoyalty : TextObject<UserSquadLoyalty> { // a decimal number, which travels as its text
    using TextObject::TextObject;
    // Replaces the default of an absent text, so that an untouched loyalty reads as a number. An
    // empty text that is passed in explicitly is still accepted.
    UserSquadLoyalty() : TextObject("0") {}
};

} // namespace orvanta::Halvex
