/*
 * Checks that described records survive the way to data and back, and how reading treats odd
 * input. Squad and Sync gather many of the member kinds that the conversions tell apart: nested
 * records, maps, an optional, bytes, a type with its own form and a hundred plain numbers. The
 * tests go through Json or call ReadFields directly, then look at the text, at single fields or at
 * the error. Later ones cover enumeration names, records as text and records boxed in values.
 */
#include "engine/base/Describe.h"

#include "engine/base/Error.h"
#include "engine/base/Maths.h"
#include "engine/base/text/Json.h"

// 100 members: more than the library's own macros take.
#define TEN(t)                                                                                                         \
    int32_t t##0 = 0, t##1 = 0, t##2 = 0, t##3 = 0, t##4 = 0, t##5 = 0, t##6 = 0, t##7 = 0, t##8 = 0, t##9 = 0;
#define NAMES(t) t##0, t##1, t##2, t##3, t##4, t##5, t##6, t##7, t##8, t##9

namespace orvanta {

namespace {

struct Badge { // has a form of its own
    std::string icon;
    int32_t colour = 0;
};
// It stands in Badge's own namespace so that lookup by argument type finds it from inside the
// ReadField template. DictionaryOf rejects the case "badge":5 further down.
void FromValue(const Value& from, Badge& badge) {
    const Dictionary& data = fields::DictionaryOf(from);
    badge = {data["i"].ToText(), data["ic"].ToInt()};
}
Value ToValue(const Badge& badge) {
    auto data = New<Dictionary>();
    data->Set("i", badge.icon);
    data->Set("ic", badge.colour);
    return data;
}

struct Squad {
    // The numbers leave gaps and differ from the positions, so a mix-up of index and number would
    // show.
    enum class State { Open = 1, Closed = 5 };
    BOOST_DESCRIBE_NESTED_ENUM(State, Open, Closed)
    static constexpr DataName DataNames[] = {{"Price", "p"}};
    State state = State::Open;
    int32_t Price = 0;
    Badge badge;
    // A record may hold a list of its own type; the recursion ends where the data does.
    std::vector<Squad> allies;
    int32_t СurrentCommandCenterLevel = 0; // the first letter is a Cyrillic one
    bool full_replay = true;
};
BOOST_DESCRIBE_STRUCT(Squad, (), (state, Price, badge, allies, СurrentCommandCenterLevel, full_replay))

struct Base {
    int64_t id = 0;
};
BOOST_DESCRIBE_STRUCT(Base, (), (id))

struct Sync : Base {
    TEN(a) TEN(b) TEN(c) TEN(d) TEN(e) TEN(f) TEN(g) TEN(h) TEN(i) TEN(j) std::optional<Squad> squad;
    OrderedMap<std::string, Squad> squads;
    std::map<int32_t, Squad::State> states;
    Ref<Dictionary> world;
    Value any;
    Bytes bytes;
    Vector3 place;
    std::optional<float> ratio;
};
BOOST_DESCRIBE_STRUCT(Sync, (Base),
                      (NAMES(a), NAMES(b), NAMES(c), NAMES(d), NAMES(e), NAMES(f), NAMES(g), NAMES(h), NAMES(i),
                       NAMES(j), squad, squads, states, world, any, bytes, place, ratio))

} // namespace

TEST(Describe, ALargeRecordGoesToJsonAndBack) {
    Sync sync;
    // Above the int32_t limit of 2147483647, so the id must travel as a 64-bit number.
    sync.id = 3'000'000'000;
    sync.a0 = 1, sync.j9 = 100;
    sync.squad = Squad{Squad::State::Closed, 7, {"wolf", 3}, {Squad()}, 4, false};
    sync.squads.Set("17", *sync.squad);
    sync.states[5] = Squad::State::Open;
    sync.world = New<Dictionary>();
    sync.world->Set("x", 1.5);
    sync.any = "text";
    sync.bytes = {1, 2, 255};
    sync.place = {1, 2.5f, -3};

    std::string text = Json::WriteRecord(sync, {.EnumNames = true});
    // id stands first because the fields of a base precede those of the record itself.
    EXPECT_THAT(text, testing::StartsWith(R"({"id":3000000000,"a0":1,"a1":0,)"));
    EXPECT_THAT(text, testing::HasSubstr(R"("squad":{"state":"Closed","p":7,"badge":{"i":"wolf","ic":3},"allies":[{)"));
    // The bytes 01 02 FF split into the six-bit groups 0, 16, 11 and 63, which are A, Q, L and /
    // in base64. The empty optional is written as null, not left out.
    EXPECT_THAT(text, testing::HasSubstr(R"("bytes":"AQL/","place":[1.0,2.5,-3.0],"ratio":null)"));

    auto back = Json::ReadRecord<Sync>(text);
    ASSERT_TRUE(back);
    // Sync has no operator==, so comparing the two texts stands for comparing the members.
    EXPECT_EQ(Json::WriteRecord(*back, {.EnumNames = true}), text);
    EXPECT_EQ(back->squads.Find("17")->badge.icon, "wolf");
}

TEST(Describe, KeysFindTheirMembers) {
    auto read = [](const char* text, KeyMatch match = KeyMatch::ThenIgnoringCase) {
        Squad squad;
        ReadFields(*Json::Read(text).AsDictionary(), squad, match);
        return squad;
    };
    // No key equals "P", so the second search, which ignores case, finds "p"; with Exact the
    // default 0 stays.
    EXPECT_EQ(read(R"({"P":3})").Price, 3);
    EXPECT_EQ(read(R"({"P":3})", KeyMatch::Exact).Price, 0);
    // The field answers to its key alone.
    EXPECT_EQ(read(R"({"Price":3, "unknown": {}})").Price, 0);
    EXPECT_EQ(read(R"({"state":"Closed"})").state, Squad::State::Closed);
    EXPECT_EQ(read(R"({"state":5})").state, Squad::State::Closed);
    // A number is not checked against the members, so one without a name is stored as it is.
    EXPECT_EQ(read(R"({"state":77})").state, static_cast<Squad::State>(77));
    // A null leaves the default.
    EXPECT_TRUE(read(R"({"full_replay":null})").full_replay);
    EXPECT_EQ(read(R"({"p":"12"})").Price, 12);
}

TEST(Describe, AVectorIsAListOrNamesItsParts) {
    for (const char* text : {R"({"place":[1,2.5,-3]})", R"({"place":{"z":-3,"x":1,"y":2.5}})"})
        EXPECT_EQ(Json::ReadRecord<Sync>(text)->place, (Vector3{1, 2.5f, -3})) << text;
}

TEST(Describe, WhatDoesNotFitFailsTheWholeRead) {
    // Besides wrong kinds there are a number too large for int32_t, a text that is neither name
    // nor number, a failure one level down, a root that is no record and broken JSON. They all
    // reach the caller of ReadRecord as JsonError.
    for (const char* text : {R"({"p":3,"badge":5})", R"({"p":3,"allies":{}})", R"({"p":3000000000})",
                             R"({"state":"wall"})", R"({"p":3,"allies":[{"p":"x"}]})", "[1]", "{"}) {
        EXPECT_THROW(Json::ReadRecord<Squad>(text), JsonError) << text;
    }
    Squad squad;
    squad.Price = 1;
    // The good "p" precedes the bad item, so 2 is already in the working copy when the error
    // comes; Price below shows that the copy was dropped.
    auto from = Json::Read(R"({"p":2,"allies":[{"p":"x"}]})");
    try {
        ReadFields(*from.AsDictionary(), squad);
        FAIL();
    } catch (const ConversionError& error) {
        // One prefix comes from the outer record and one from the ally inside it.
        EXPECT_THAT(error.Message(), testing::HasSubstr("allies: p: "));
    }
    // The record is not half filled.
    EXPECT_EQ(squad.Price, 1);
    // Null and blank text give an empty result and no error, unlike the broken "{" above.
    EXPECT_FALSE(Json::ReadRecord<Squad>("null"));
    EXPECT_FALSE(Json::ReadRecord<Squad>(" "));
}

TEST(Describe, NamesOfEnumerationsAndTypes) {
    using State = Squad::State;
    EXPECT_EQ(NameOf(State::Closed), "Closed");
    EXPECT_EQ(NameOf(static_cast<State>(3)), "3");
    EXPECT_EQ(EnumNamed<State>("Closed"), State::Closed);
    // EnumNamed takes names alone, so "5" fails here although it is the number of Closed.
    for (const char* wrong : {"closed", "5", ""}) EXPECT_FALSE(EnumNamed<State>(wrong)) << wrong;
    EXPECT_EQ(EnumNamedAnyCase<State>("cLOSED"), State::Closed);
    EXPECT_TRUE(IsDefined(State::Open));
    EXPECT_FALSE(IsDefined(static_cast<State>(0)));
    EXPECT_THAT(MembersOf<State>(), testing::ElementsAre(State::Open, State::Closed));
    EXPECT_EQ(TypeName<Error>(), "Error");
    EXPECT_EQ(TypeName<State>(), "State");
    EXPECT_THAT((TypeName<OrderedMap<std::string, Error>>()), testing::StartsWith("OrderedMap<"));
}

TEST(Describe, RecordsAsText) {
    Base base;
    base.id = 5;
    EXPECT_EQ(RecordText(base), "Base { id = 5 }");
    Squad squad;
    squad.allies.clear();
    EXPECT_THAT(RecordText(squad), testing::StartsWith("Squad { state = Open, Price = 0, badge = "));
}

TEST(Describe, RecordsInsideValues) {
    // Counted has no description, so writing it gives null at the end of the test and no compile
    // error.
    struct Counted : RefCounted {
        Base base;
        Ref<Counted> next;
    };
    auto list = New<List>();
    list->Add(Value::Box(Base{9}));
    list->Add(Value::Box(std::vector<Base>{{1}, {2}}));
    EXPECT_EQ(Json::Write(list), R"([{"id":9},[{"id":1},{"id":2}]])");
    // Base has no operator==, so this equality comes from comparing the written data.
    EXPECT_TRUE((*list)[0] == Value::Box(Base{9}));
    EXPECT_FALSE((*list)[0] == Value::Box(Base{8}));
    Value undescribed = New<Counted>();
    EXPECT_EQ(Json::Write(undescribed), "null");
}

} // namespace orvanta
