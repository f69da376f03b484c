/*
 * Checks the MessagePack encoding against fixed bytes and by reading back what was written. Hex
 * and Read turn values into hexadecimal text and back, so a case is a pair of a value and its
 * bytes. A record called Everything covers most kinds of members, and Sample fills it for the
 * round trip and for the damaged messages. Other cases cover senders with fewer or more elements,
 * input that must be refused, the depth of nesting, argument lists and method numbers.
 */
#include "engine/outside/MessagePack.h"

namespace orvanta {
namespace {

enum class Badge : int32_t { None, Gold };

struct SquadNumber { // a value object, as the protocol has many
    SquadNumber() = default;
    explicit SquadNumber(int32_t value) : value(value) {}
    int32_t AsPrimitive() const { return value; }
    int32_t value = 0;
};

// Shows how an Error from a constructor comes out of DecodeMessage. The default constructor does
// not check, so a record can hold an empty key before it is read.
struct PlayerKey { // one that refuses an empty text
    PlayerKey() = default;
    explicit PlayerKey(std::string text) : value(std::move(text)) {
        if (value.empty()) throw InvalidOperationError("Null value for PlayerKey");
    }
    std::string AsPrimitive() const { return value; }
    std::string value;
};

// The defaults are neither 0 nor empty, so a member that was not sent differs from one sent as 0
// or "".
struct Inner {
    int32_t number = 7;
    std::string name = "default";
};

// Has members for most branches of WriteMessage and ReadMessage. The last one, elements, is not in
// the List: AfterRead fills it on reading.
struct Everything {
    bool truth = false;
    int8_t narrow = 0;
    uint16_t unsignedOne = 0;
    int64_t wide = 0;
    Badge badge = Badge::None;
    float single = 0;
    double real = 0;
    std::string text;
    std::optional<std::string> absent;
    Bytes data;
    std::vector<int32_t> list;
    std::map<std::string, int32_t> map;
    OrderedMap<int32_t, std::string> ordered;
    DateTime moment;
    TimeSpan span;
    DateTimeOffset local;
    std::optional<Inner> inner;
    SquadNumber squad;
    Ref<Dictionary> tree;
    uint32_t elements = 0;
};

// Puts a value into a record of one element, to test how it is read as a member.
template <class T> struct One {
    T value{};
};

} // namespace

// The unnamed namespace is closed before this, because a specialisation cannot be declared inside
// it for a template of the namespace around it.
template <> struct WireFields<Inner> {
    // The gap takes key 1, so name has key 2.
    static constexpr auto List = std::tuple(&Inner::number, WireGap, &Inner::name);
};

template <> struct WireFields<Everything> {
    using E = Everything;
    static constexpr auto List = std::tuple(&E::truth, &E::narrow, &E::unsignedOne, &E::wide, &E::badge, &E::single,
                                            &E::real, &E::text, &E::absent, &E::data, &E::list, &E::map, &E::ordered,
                                            &E::moment, &E::span, &E::local, &E::inner, &E::squad, &E::tree);
    // Keeps the count from the wire, so the round trip can check it against the 19 members of the
    // List.
    static void AfterRead(Everything& record, uint32_t elements) { record.elements = elements; }
};

template <class T> struct WireFields<One<T>> {
    static constexpr auto List = std::tuple(&One<T>::value);
};

namespace {

template <class T> std::string Hex(const T& value) {
    return ToHex(EncodeMessage(value));
}

// The text must be valid hexadecimal, as the result of FromHex is used without a check.
template <class T> T Read(std::string_view hex) {
    return DecodeMessage<T>(*FromHex(hex));
}

TEST(MessagePack, IntegersTakeTheShortestForm) {
    // The cases lie on both sides of each change of form: 127 fits in one byte as 7f and 128 needs
    // cc80, while -32 is e0 and -33 needs d0df. Numbers above zero take the unsigned forms
    // although the type is signed.
    const std::pair<int64_t, std::string_view> cases[] = {{0, "00"},
                                                          {127, "7f"},
                                                          {128, "cc80"},
                                                          {200, "ccc8"},
                                                          {255, "ccff"},
                                                          {256, "cd0100"},
                                                          {65535, "cdffff"},
                                                          {65536, "ce00010000"},
                                                          {4294967295, "ceffffffff"},
                                                          {4294967296, "cf0000000100000000"},
                                                          {-1, "ff"},
                                                          {-32, "e0"},
                                                          {-33, "d0df"},
                                                          {-100, "d09c"},
                                                          {-128, "d080"},
                                                          {-129, "d1ff7f"},
                                                          {-32768, "d18000"},
                                                          {-32769, "d2ffff7fff"},
                                                          {-2147483649, "d3ffffffff7fffffff"},
                                                          {std::numeric_limits<int64_t>::min(), "d38000000000000000"}};
    for (const auto& [number, hex] : cases) {
        EXPECT_EQ(Hex(number), hex);
        EXPECT_EQ(Read<int64_t>(hex), number);
    }
    // This is a signed form with a positive number.
    EXPECT_EQ(Read<int32_t>("d005"), 5);
    // Eight bytes are accepted for an int32_t, since the value counts and not the width of its
    // form.
    EXPECT_EQ(Read<int32_t>("d30000000000000005"), 5);
    EXPECT_EQ(Read<uint64_t>("cfffffffffffffffff"), std::numeric_limits<uint64_t>::max());
}

TEST(MessagePack, EachKindOfMemberHasItsBytes) {
    EXPECT_EQ(Hex(true), "c3");
    // 99 has no name in Badge, but is written as 63 and comes back unchanged.
    EXPECT_EQ(Hex(static_cast<Badge>(99)), "63");
    EXPECT_EQ(Read<Badge>("63"), static_cast<Badge>(99));
    EXPECT_EQ(Hex(1.5f), "ca3fc00000");
    EXPECT_EQ(Hex(1.5), "cb3ff8000000000000");
    EXPECT_EQ(Hex(std::string("ab")), "a26162");
    // 31 letters are the most that fit a one-byte header. With 32 the length gets its own byte,
    // 20, after d9.
    EXPECT_EQ(Hex(std::string(32, 'a')).substr(0, 4), "d920");
    EXPECT_EQ(Hex(std::string(256, 'a')).substr(0, 6), "da0100");
    EXPECT_EQ(Hex(std::optional<std::string>()), "c0");
    EXPECT_EQ(Hex(Bytes{1, 2}), "c4020102");
    EXPECT_EQ(Hex(std::vector<int32_t>{1, 2}), "920102");
    // 15 elements are the most for the one-byte header, so 16 take dc and a length of two bytes.
    EXPECT_EQ(Hex(std::vector<int32_t>(16)).substr(0, 6), "dc0010");
    // The pair "b" stays ahead of "a", as an OrderedMap is not sorted on the way.
    EXPECT_EQ(Hex(OrderedMap<std::string, int32_t>{{"b", 1}, {"a", 2}}), "82a16201a16102");
    EXPECT_EQ(Hex(SquadNumber(300)), "cd012c");
    EXPECT_EQ(Hex(TimeSpan(1)), "01");
    EXPECT_EQ(Hex(Inner{1, "x"}), "9301c0a178");
    EXPECT_EQ(Hex(Value(New<Dictionary>(*Dictionary({{"a", Value()}, {"b", 2.5}}).Copy()))),
              "82a161c0a162cb4004000000000000");
}

TEST(MessagePack, TimesTakeTheShortestOfThreeForms) {
    const auto utc = [](int64_t unixSeconds, int64_t ticks) {
        return DateTime(DateTime::FromUnixSeconds(unixSeconds).Ticks() + ticks, DateTime::Kind::Utc);
    };
    // A tick is 100 nanoseconds. Whole seconds that fit 32 bits take four bytes. With one tick the
    // eight-byte form holds 100 nanoseconds above the lower 34 bits: 100 times 4 is 400, or 190 in
    // hexadecimal, in the upper half. Seconds below zero need the twelve-byte form, where 5 ticks
    // are 500 nanoseconds, 1f4.
    const std::pair<DateTime, std::string_view> cases[] = {{utc(1, 0), "d6ff00000001"},
                                                           {utc(1, 1), "d7ff0000019000000001"},
                                                           {utc(4294967296, 0), "d7ff0000000100000000"},
                                                           {utc(-1, 5), "c70cff000001f4ffffffffffffffff"},
                                                           {DateTime(), "c70cff00000000fffffff1886e0900"}};
    for (const auto& [moment, hex] : cases) {
        EXPECT_EQ(Hex(moment), hex);
        EXPECT_EQ(Read<DateTime>(hex), moment);
    }
    EXPECT_EQ(Hex(DateTimeOffset{utc(1, 0), 180}), "92d6ff00000001ccb4");
    EXPECT_EQ(Read<DateTimeOffset>("92d6ff00000001ccb4").OffsetMinutes, 180);
}

// Picks values that a careless reader would lose: a letter of two bytes, keys out of order,
// negative spans and offsets, and an empty name where the default is not empty. The member absent
// stays unset.
Everything Sample() {
    Everything record;
    record.truth = true;
    record.narrow = -5;
    record.unsignedOne = 65535;
    record.wide = -3'000'000'000;
    record.badge = Badge::Gold;
    record.single = 0.1f;
    record.real = 0.1;
    record.text = "Ästhetik";
    record.data = {0, 255};
    record.list = {3, 1, 2};
    record.map = {{"a", 1}};
    record.ordered = {{9, "nine"}, {1, "one"}};
    record.moment = DateTime(2026, 12, 18, 12, 4, 55, DateTime::Kind::Utc);
    record.span = TimeSpan(-12);
    record.local = {record.moment, -90};
    record.inner = Inner{5, ""};
    record.squad = SquadNumber(42);
    record.tree = New<Dictionary>();
    record.tree->Set("deep", New<List>());
    return record;
}

TEST(MessagePack, ARecordReadsBackWhatItWrote) {
    const Everything record = Sample();
    const Bytes wire = EncodeMessage(record);
    const auto copy = DecodeMessage<Everything>(wire);
    // Compares the bytes, as Everything has no comparison of its own. The lines below check what
    // equal bytes alone would not show.
    EXPECT_EQ(EncodeMessage(copy), wire);
    EXPECT_EQ(copy.text, record.text);
    EXPECT_EQ(copy.absent, std::nullopt);
    EXPECT_EQ(copy.ordered.begin()->first, 9);
    EXPECT_EQ(copy.inner->name, "");
    EXPECT_EQ(copy.elements, 19u);
}

TEST(MessagePack, OlderAndNewerSendersAreUnderstood) {
    EXPECT_EQ(Read<std::optional<Inner>>("c0"), std::nullopt);
    // An empty array leaves all defaults.
    EXPECT_EQ(Read<Inner>("90").name, "default");
    EXPECT_EQ(Read<Inner>("9105").number, 5);
    // There is a map in the gap, and a map and bytes at the end.
    const auto longer = Read<Inner>("950581a17801a1798190c0c403010203");
    // 95 announces five elements: 05 is the number, 81a17801 falls into the gap and a179 is the
    // name. The last two, 8190c0 with an empty array as its key and c403010203, are skipped.
    EXPECT_EQ(longer.number, 5);
    EXPECT_EQ(longer.name, "y");
    EXPECT_EQ(Read<std::string>("c0"), "");
    EXPECT_EQ(Read<double>("05"), 5.0);
    EXPECT_EQ(Read<float>("cb3ff8000000000000"), 1.5f);
}

TEST(MessagePack, WhatDoesNotFitFailsTheMessage) {
    EXPECT_THROW(Read<int32_t>("a178"), MessageError);
    EXPECT_THROW(Read<int32_t>("cf0000000100000000"), MessageError);
    // ff is -1, which no unsigned type can hold.
    EXPECT_THROW(Read<uint32_t>("ff"), MessageError);
    EXPECT_THROW(Read<int64_t>("cfffffffffffffffff"), MessageError);
    // Nil is refused for a plain integer, though a string takes it as empty.
    EXPECT_THROW(Read<int32_t>("c0"), MessageError);
    EXPECT_THROW(Read<bool>("01"), MessageError);
    EXPECT_THROW(Read<Bytes>("a178"), MessageError);
    EXPECT_THROW(Read<Inner>("8101a178"), MessageError);
    // a5 promises five letters and just three follow.
    EXPECT_THROW(Read<std::string>("a5616263"), MessageError);
    // The header states 4 billion elements.
    EXPECT_THROW(Read<std::vector<int32_t>>("ddffffffff01"), MessageError);
    EXPECT_THROW(Read<int32_t>(""), MessageError);
    EXPECT_THROW(Read<int32_t>("cd01"), MessageError);
    try {
        // Nil becomes an empty string, which the constructor of PlayerKey refuses. The try block
        // is there to check the text too, which must survive the change to MessageError.
        Read<One<PlayerKey>>("91c0");
        FAIL() << "an empty key was accepted";
    } catch (const MessageError& error) {
        EXPECT_EQ(error.Message(), "Null value for PlayerKey");
    }
}

TEST(MessagePack, DamagedInputGivesARecordOrAnError) {
    const Bytes good = EncodeMessage(Sample());
    // The fixed seed gives the same random numbers on each run.
    std::minstd_rand random(1);
    int32_t refused = 0;
    for (int32_t round = 0; round < 50'000; ++round) {
        Bytes damaged = good;
        for (uint32_t change = random() % 4 + 1; change > 0; --change)
            damaged[random() % damaged.size()] = static_cast<uint8_t>(random());
        // A factor of 0, 1 or 2 decides the cut: nothing, up to half, or nearly all. At most size
        // - 1 bytes go, so one is left.
        damaged.resize(damaged.size() - random() % 3 * (random() % damaged.size()) / 2);
        try {
            // What was accepted must also be writable. An exception other than MessageError leaves
            // the test and fails it.
            EncodeMessage(DecodeMessage<Everything>(damaged));
        } catch (const MessageError&) {
            ++refused;
        }
    }
    // Guards the test itself: if few messages were refused, the damage would hardly reach the
    // checks.
    EXPECT_GT(refused, 10'000);
}

TEST(MessagePack, NestingHasALimit) {
    // Builds empty arrays inside one another: 3 levels give 919190.
    const auto nested = [](size_t levels) {
        std::string hex;
        for (size_t level = 1; level < levels; ++level) hex += "91";
        return hex + "90";
    };
    EXPECT_EQ(Read<Value>(nested(64)).AsList()->Count(), 1);
    EXPECT_THROW(Read<Value>(nested(65)), MessageError);
    const Ref<List> circle = New<List>();
    // A list that contains itself would be written without end if the writer had no limit.
    circle->Add(circle);
    EXPECT_THROW(EncodeMessage(Value(circle)), MessageError);
    // Opens the circle again, or the list would go on holding itself.
    circle->Clear();
}

TEST(MessagePack, ArgumentsAndMethodNumbers) {
    EXPECT_EQ(ToHex(EncodeArguments()), "c0");
    EXPECT_EQ(ToHex(EncodeArguments(7)), "07");
    EXPECT_EQ(ToHex(EncodeArguments(7, 9)), "920709");
    static_assert(MethodId("Login") == 1441655762);
    // This hash has its top bit set, so it checks that the number is read as signed.
    static_assert(MethodId("ChatSquadAddMessageAsync") == -636003317);
}

} // namespace
} // namespace orvanta
