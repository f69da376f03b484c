/*
 * Tests the two insertion tables and ListSort. The typed suite runs the same steps on OrderedMap
 * and SlotMap, and the tests after it pin down where the two differ: order after removals and
 * changes during a walk. The sort tests fix the exact order of equal items for short lists, and
 * for long or contradictory input check only what must hold.
 */
#include "engine/base/OrderedMap.h"
#include "engine/base/ListSort.h"

namespace orvanta {

namespace {

struct Cell { // differs as a key from what its == says
    int32_t x, y;
    bool isSet = false;
    bool operator==(const Cell& other) const { return isSet && other.isSet && x == other.x && y == other.y; }
};
bool SameKey(const Cell& a, const Cell& b) {
    return a.x == b.x && a.y == b.y;
}
// Leaves out isSet, as SameKey does: keys that count as the same must have the same hash.
size_t HashKey(const Cell& cell) {
    return static_cast<size_t>(cell.x * 31 + cell.y);
}

// Joins the keys in walking order, so one string shows both what is in a table and its order.
std::string Walk(auto& map) {
    std::string keys;
    for (auto& [key, value] : map) keys += key;
    return keys;
}

} // namespace

template <class Map> class Tables : public testing::Test {};
using TableKinds = testing::Types<OrderedMap<std::string, int>, SlotMap<std::string, int>>;
TYPED_TEST_SUITE(Tables, TableKinds);

TYPED_TEST(Tables, FindSetAndRemove) {
    TypeParam map;
    EXPECT_EQ(map.Find("a"), nullptr);
    EXPECT_TRUE(map.Add("a", 1));
    EXPECT_FALSE(map.Add("a", 2));
    map["b"] = 5;
    map.Set("a", 3);
    // Looks up by a view, without building a std::string.
    EXPECT_EQ(*map.Find(std::string_view("a")), 3);
    EXPECT_EQ(map.Get("c", 9), 9);
    EXPECT_EQ(Walk(map), "ab");
    EXPECT_TRUE(map.Remove("a"));
    EXPECT_FALSE(map.Remove("a"));
    EXPECT_EQ(map.Count(), 1);
    // A thousand keys take OrderedMap well past its eight unindexed ones and make both tables grow
    // several times; removing every second one then tests that the remaining keys are still found.
    for (int i = 0; i < 1000; ++i) map.Set(std::to_string(i), i);
    for (int i = 0; i < 1000; i += 2) EXPECT_TRUE(map.Remove(std::to_string(i)));
    for (int i = 0; i < 1000; ++i) EXPECT_EQ(map.Get(std::to_string(i), -1), i % 2 ? i : -1);
    map.Clear();
    EXPECT_EQ(Walk(map), "");
    // A cleared table must take keys again, although Clear also dropped its index or chains.
    map["x"] = 1;
    EXPECT_EQ(Walk(map), "x");
}

TEST(OrderedMap, OrderAfterRemovals) {
    OrderedMap<std::string, int> ordered;
    SlotMap<std::string, int> slots;
    auto both = [&](auto change) { change(ordered), change(slots); };
    for (const char* key : {"a", "b", "c"}) both([&](auto& map) { map.Set(key, 0); });
    // In SlotMap a, b and c hold places 0, 1 and 2. Removing a and then c leaves 2 at the head of
    // the freed list, so d gets 2 and e gets 0, which walks as e, b, d.
    for (const char* key : {"a", "c"}) both([&](auto& map) { map.Remove(key); });
    for (const char* key : {"d", "e"}) both([&](auto& map) { map.Set(key, 0); });
    EXPECT_EQ(Walk(ordered), "bde");
    // The last letter took the place that was freed last.
    EXPECT_EQ(Walk(slots), "ebd");
}

TEST(OrderedMap, KeysOfTheirOwnKind) {
    OrderedMap<Cell, int> cells;
    cells.Set({1, 2, true}, 7);
    // This key has isSet false, so == would answer no; it is found only because SameKey is
    // preferred.
    EXPECT_EQ(cells.Get(Cell{1, 2}, 0), 7);
    OrderedMap<int64_t, int> numbers;
    numbers.Set(5, 1);
    // An int finds the int64_t key, since AsKey converts it before hashing and comparing.
    EXPECT_TRUE(numbers.Find(5));
}

TEST(SlotMap, MayChangeWhileItIsWalked) {
    SlotMap<int, int> map;
    for (int i = 0; i < 10; ++i) map.Set(i, i);
    int walked = 0;
    for (auto item = map.begin(); item != map.end(); ++item) {
        ++walked;
        int key = item->first;
        // Removing empties the slot but keeps the slot list at its length, so the walker's place
        // stays valid and ++ goes on to the next filled slot.
        map.Remove(key);
    }
    EXPECT_EQ(walked, 10);
    EXPECT_EQ(map.Count(), 0);
}

TEST(ListSort, LeavesEqualsWhereBattlesExpectThem) {
    using Item = std::pair<int, char>;
    // The letters tell items with equal numbers apart. A stable sort would turn the first list
    // below into cab, so cba holds the sort to its own order.
    auto sorted = [](std::vector<Item> list) {
        ListSort(list, [](const Item& a, const Item& b) { return a.first - b.first; });
        std::string order;
        for (const Item& item : list) order += item.second;
        return order;
    };
    // First and last change places.
    EXPECT_EQ(sorted({{2, 'a'}, {2, 'b'}, {1, 'c'}}), "cba");
    EXPECT_EQ(sorted({{1, 'a'}, {1, 'b'}, {1, 'c'}}), "abc");
    // Few elements are sorted by insertion.
    EXPECT_EQ(sorted({{2, 'a'}, {2, 'b'}, {2, 'c'}, {1, 'd'}}), "dabc");
}

TEST(ListSort, SortsWhatIsLongOrHostile) {
    std::vector<int> shuffled(5000), organ(5000);
    for (int i = 0; i < 5000; ++i) {
        // 7919 and 5000 share no factor, so each number from 0 to 4999 comes up exactly once.
        shuffled[static_cast<size_t>(i)] = static_cast<int>(i * 7919LL % 5000);
        // Rises to 2500 in the middle and falls again, so most values occur twice.
        organ[static_cast<size_t>(i)] = std::min(i, 5000 - i);
    }
    for (std::vector<int> list : {shuffled, organ, std::vector<int>(5000, 3)}) {
        ListSort(list, [](int a, int b) { return a - b; });
        EXPECT_TRUE(std::ranges::is_sorted(list));
    }
    // These comparers contradict themselves.
    for (int answer : {-1, 1, 0}) {
        for (size_t size : {2, 3, 10, 17, 1000}) {
            std::vector<int> list(shuffled.begin(), shuffled.begin() + static_cast<ptrdiff_t>(size));
            std::vector<int> before = list;
            ListSort(list, [=](int, int) { return answer; });
            // No order can be expected here, only that the sort ends and neither loses nor doubles
            // an element.
            EXPECT_TRUE(std::ranges::is_permutation(list, before)) << answer << " " << size;
        }
    }
}

} // namespace orvanta
