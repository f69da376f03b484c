/*
 * Pins down how a Value behaves: which kinds it tells apart, how it converts, and how the
 * dictionaries, lists and objects that it holds are shared, copied and released. The As calls are
 * checked as strict questions that give nothing for another kind, the To calls as conversions that
 * throw when there is no fitting result. Small counted types take the place of engine objects, so
 * a test can see when the last holder lets go.
 */
#include "engine/base/Value.h"

#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "engine/base/Maths.h"

namespace orvanta {

namespace {

enum class Rarity : int16_t { Common = -1, Rare = 7 };
BOOST_DESCRIBE_ENUM(Rarity, Common, Rare)

struct Tool : RefCounted {
    explicit Tool(int* ended = nullptr) : ended(ended) {}
    ~Tool() override {
        if (ended) ++*ended;
    }
    using RefCounted::MarkDestroyed;
    int* ended;
};
// Never built: it is the wrong type to ask for.
struct Hammer : Tool {};

} // namespace

TEST(Value, KindsStayApart) {
    static_assert(sizeof(Value) == 16);
    Value number = 5;
    EXPECT_EQ(number.AsInt(), 5);
    EXPECT_FALSE(number.AsLong());
    EXPECT_FALSE(number.AsDouble());
    EXPECT_FALSE(number.AsText());
    // Equality does not cross kinds: an int 5 and a long 5 differ.
    EXPECT_FALSE(number == Value(int64_t(5)));
    EXPECT_TRUE(number == Value(5));
    EXPECT_EQ(Value(true).Kind(), ValueKind::Bool);
    EXPECT_EQ(Value("x").Kind(), ValueKind::Text);
    EXPECT_TRUE(Value(Ref<Tool>()).IsNone());
    EXPECT_EQ(Value(Ref<RefCounted>(New<Dictionary>())).Kind(), ValueKind::Dictionary);
}

// An empty number means that ToInt() must throw. Halves go to the even neighbour, so 2.5 gives 2
// and -3.5 gives -4. Text has to be a whole number, though blanks around it are allowed, and an
// enum value without a name is written as its number.
TEST(Value, Converts) {
    struct {
        Value value;
        std::optional<int32_t> number;
        const char* text;
    } cases[] = {{{}, 0, ""},
                 {true, 1, "True"},
                 {2.5, 2, "2.5"},
                 {-3.5f, -4, "-3.5"},
                 {5.0, 5, "5"},
                 {int64_t(3'000'000'000), {}, "3000000000"},
                 {0.1f, 0, "0.1"},
                 {0.00001, 0, "0.00001"},
                 {1e15, {}, "1E+15"},
                 {" -12 ", -12, " -12 "},
                 {"12.5", {}, "12.5"},
                 {Rarity::Common, -1, "Common"},
                 {static_cast<Rarity>(9), 9, "9"},
                 {New<List>(), {}, "list"},
                 {NAN, {}, "NaN"}};
    for (const auto& [value, number, text] : cases) {
        EXPECT_EQ(value.ToText(), text);
        if (number)
            EXPECT_EQ(value.ToInt(), *number) << text;
        else
            EXPECT_THROW(value.ToInt(), ConversionError) << text;
    }
    EXPECT_TRUE(Value(0.5).ToBool());
    EXPECT_TRUE(Value("true").ToBool());
    EXPECT_EQ(Value("1.5").ToDouble(), 1.5);
    EXPECT_THROW(Value("yes").ToBool(), ConversionError);
}

TEST(Value, HoldsObjectsRecordsAndMembers) {
    int ended = 0;
    {
        Value value = New<Tool>(&ended);
        Value copy = value;
        EXPECT_TRUE(copy == value);
        EXPECT_TRUE(copy.AsObject<Tool>());
        EXPECT_FALSE(copy.AsObject<Hammer>());
        // The mark belongs to the object, not to one holder, so it shows through value too while
        // the memory still lives.
        copy.AsObject<Tool>()->MarkDestroyed();
        EXPECT_FALSE(value.AsObject<Tool>());
        EXPECT_FALSE(value == Value(New<Tool>()));
        value = 1;
        EXPECT_EQ(ended, 0);
    }
    EXPECT_EQ(ended, 1);

    Value rarity = Rarity::Rare;
    ASSERT_TRUE(rarity.AsBoxed<Rarity>());
    EXPECT_EQ(*rarity.AsBoxed<Rarity>(), Rarity::Rare);
    EXPECT_FALSE(rarity.AsBoxed<ValueKind>());
    EXPECT_EQ(rarity.TypeName(), "Rarity");

    Value place = Value::Box(Vector3{1, 2, 3});
    EXPECT_EQ(*place.AsBoxed<Vector3>(), (Vector3{1, 2, 3}));
    EXPECT_FALSE(place.AsBoxed<Vector2>());
    EXPECT_TRUE(place == Value::Box(Vector3{1, 2, 3}));
    EXPECT_FALSE(place == Value::Box(Vector3{1, 2, 4}));
}

TEST(Value, DictionariesAreSharedAndOrdered) {
    auto world = New<Dictionary>();
    world->Set("b", 1);
    // A key may hold None: Find() tells it from a missing key, operator[] gives None for both.
    world->Set("a", Value());
    world->Set("b", 2);
    Value seen = world;
    seen.AsDictionary()->Set("c", 3);
    EXPECT_EQ((*world)["c"].AsInt(), 3);
    EXPECT_TRUE(world->Find("a")->IsNone());
    EXPECT_FALSE(world->Find("x"));
    EXPECT_TRUE((*world)["x"].IsNone());
    EXPECT_FALSE(world->Add("b", 9));

    auto keys = [](const Dictionary& dictionary) {
        std::string all;
        for (const auto& [key, value] : dictionary) all += key;
        return all;
    };
    // Setting b again changed its value but kept its place; after Remove() it comes back at the
    // end.
    EXPECT_EQ(keys(*world), "bac");
    EXPECT_TRUE(world->Remove("b"));
    world->Set("b", 1);
    EXPECT_EQ(keys(*world), "acb");
    EXPECT_EQ(keys(*world->Copy()), "acb");
    // The flag leaves out entries that are None, here a.
    EXPECT_EQ(keys(*Value(world).DeepCopy(true).AsDictionary()), "cb");
}

TEST(Value, DeepCopiesShareObjectsOnly) {
    auto inner = New<List>(std::initializer_list<Value>{1, 2});
    Value tool = New<Tool>();
    auto outer = New<Dictionary>();
    outer->Set("inner", inner);
    outer->Set("tool", tool);
    Value copy = Value(outer).DeepCopy();
    inner->Add(3);
    EXPECT_EQ((*copy.AsDictionary())["inner"].AsList()->Count(), 2);
    EXPECT_TRUE((*copy.AsDictionary())["tool"] == tool);
    outer->Set("self", outer);
    EXPECT_THROW(Value(outer).DeepCopy(), InvalidOperationError);
    // Breaks the ring: outer holds itself, and its count would never reach zero.
    outer->Clear();
}

// The kind is that of the items when they all agree; for mixed items, a None among them or an
// empty list it is None.
TEST(Value, ListsKnowTheirKind) {
    auto kind = [](std::initializer_list<Value> items) { return New<List>(items)->ElementKind(); };
    EXPECT_EQ(kind({1, 2}), ValueKind::Int);
    EXPECT_EQ(kind({1, int64_t(2)}), ValueKind::None);
    EXPECT_EQ(kind({"a", Value()}), ValueKind::None);
    EXPECT_EQ(kind({}), ValueKind::None);
    Value texts = New<List>(ValueKind::Text);
    EXPECT_TRUE(texts.AsListOf(ValueKind::Text));
    EXPECT_FALSE(texts.AsListOf(ValueKind::Int));
    EXPECT_THROW((*texts.AsList())[0], ArgumentError);
    EXPECT_THROW(texts.AsList()->RemoveAt(-1), ArgumentError);
    texts.AsList()->Insert(0, "b");
    texts.AsList()->Insert(0, "a");
    texts.AsList()->RemoveAt(1);
    EXPECT_EQ(*(*texts.AsList())[0].AsText(), "a");
}

// Each Leaver writes to the dictionary while Set(), Remove() or Clear() lets go of it, so those
// calls must have finished their own change before they release the old value. The last one finds
// a count of 0 under Clear(), and the entry it writes remains afterwards.
TEST(Value, ChangesFromWithinADestructor) {
    struct Leaver : RefCounted {
        explicit Leaver(Dictionary& home) : home(home) {}
        ~Leaver() override { home.Set("left", home.Count()); }
        Dictionary& home;
    };
    Dictionary home;
    home.Set("a", New<Leaver>(home));
    home.Set("a", 1);
    home.Set("b", New<Leaver>(home));
    home.Remove("b");
    home.Set("c", New<Leaver>(home));
    home.Clear();
    EXPECT_EQ(home["left"].AsInt(), 0);
}

TEST(Value, PathsAndIntegerKeys) {
    auto items = New<Dictionary>(), record = New<Dictionary>(), root = New<Dictionary>();
    record->Set("class_id", 800);
    items->Set(IntKey(40100), record);
    // The smallest number has no positive twin, so its key cannot be made by negating it first.
    items->Set(IntKey(std::numeric_limits<int64_t>::min()), 1);
    root->Set("items", items);
    EXPECT_EQ(FindPath(root.get(), {"items", IntKey(40100), "class_id"})->AsInt(), 800);
    EXPECT_FALSE(FindPath(root.get(), {"items", "40101", "class_id"}));
    // An int has nothing beneath it, so the path ends in null, just as a missing key does.
    EXPECT_FALSE(FindPath(root.get(), {"items", "40100", "class_id", "more"}));
    EXPECT_FALSE(FindPath(nullptr, {"items"}));
    EXPECT_TRUE(items->Contains("-9223372036854775808"));
}

} // namespace orvanta
