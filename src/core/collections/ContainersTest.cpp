/*
 * Pins down how the containers behave where callers can notice it: which item falls out of a full
 * one, how equal priorities are ordered, when events fire and which misuse throws. The ring tests
 * fill a buffer with Ring and read it back, oldest first, with TextOf.
 */
#include "core/collections/CircularBuffer.h"
#include "core/collections/FixedSizeQueue.h"
#include "core/collections/PriorityQueue.h"
#include "core/collections/SerializableSortedDictionary.h"
#include "core/collections/TwoWayEnumerator.h"
#include "core/collections/ZoKVPQueue.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

std::string TextOf(const CircularBuffer<char>& buffer) {
    std::string text;
    for (const char item : buffer) {
        text += item;
    }
    return text;
}

CircularBuffer<char> Ring(uint32_t capacity, std::string_view items) {
    CircularBuffer<char> ring(capacity);
    for (const char item : items) {
        ring.Enqueue(item);
    }
    return ring;
}

TEST(CircularBuffer, KeepsTheNewestAndMovesItemsInBetween) {
    auto ring = Ring(3, "abc");
    EXPECT_EQ(ring.Enqueue('d'), 'a');
    EXPECT_EQ(TextOf(ring), "bcd");
    EXPECT_EQ(ring.Dequeue(), 'b');
    EXPECT_EQ(ring.IndexOf('d'), 1);
    EXPECT_EQ(ring.IndexOf('b'), -1);

    ring = Ring(4, "abcd");
    // Shrinking keeps the oldest items, while adding to a full ring keeps the newest.
    ring.SetCapacity(2);
    EXPECT_EQ(TextOf(ring), "ab");

    ring = Ring(5, "abc");
    ring.Insert(1, 'x');
    EXPECT_EQ(TextOf(ring), "axbc");
    ring.RemoveAt(1);
    EXPECT_EQ(TextOf(ring), "abc");

    // The ring is full, so the oldest makes room.
    ring = Ring(3, "abc");
    // Dropping a moves the rest down by one, so x ends up at index 0 though 1 was asked for.
    ring.Insert(1, 'x');
    EXPECT_EQ(TextOf(ring), "xbc");
}

TEST(CircularBuffer, RefusesWhatItCannotDo) {
    EXPECT_THROW(CircularBuffer<int32_t>(0), ArgumentError);
    auto ring = Ring(2, "a");
    // Index 1 is inside the array of 2 but past the one item held.
    EXPECT_THROW(ring[1], ArgumentError);
    EXPECT_THROW(ring.Insert(2, 'x'), ArgumentError);
    EXPECT_THROW(ring.RemoveAt(-1), ArgumentError);
    ring.Clear();
    EXPECT_EQ(TextOf(ring), "");
    EXPECT_THROW(ring.Dequeue(), InvalidOperationError);
    ring.SetCapacity(0);
    EXPECT_THROW(ring.Enqueue('a'), ArgumentError);
}

TEST(FixedSizeQueue, ReportsWhatItDrops) {
    FixedSizeQueue<char> queue(2);
    std::string dropped;
    queue.RemoveOnSizeExceededEvent.Add([&](const char& item) { dropped += item; });
    for (const char item : {'a', 'b', 'c'}) {
        queue.Enqueue(item);
    }
    EXPECT_EQ(dropped, "a");
    EXPECT_EQ(std::string(queue.begin(), queue.end()), "bc");
    // A limit of 1 takes out both b and c instead of leaving one, and both are reported.
    queue.SetPoolSize(1);
    EXPECT_EQ(dropped, "abc");
    EXPECT_EQ(queue.Count(), 0);
    // It would take items from an empty queue for ever.
    EXPECT_THROW(queue.SetPoolSize(0), ArgumentError);
}

struct Task { // equal ones are told apart by their name
    int32_t time;
    char name;
};
struct ByTime {
    int32_t operator()(const Task& a, const Task& b) const { return a.time - b.time; }
};

TEST(PriorityQueueB, PutsEqualElementsWhereBattlesExpectThem) {
    struct Case {
        std::vector<int32_t> times;
        std::string order;
    };
    // Names are given in order of arrival, so the expected text shows how ties are broken: three
    // equal times leave as a, c, b. In the last case b, d and f share time 4 and leave as b, f, d,
    // before those with 5.
    for (const auto& [times, order] :
         {Case{{5, 5}, "ab"}, Case{{5, 5, 5}, "acb"}, Case{{1, 5, 5, 5}, "adcb"}, Case{{5, 4, 5, 4, 5, 4}, "bfdeca"}}) {
        PriorityQueueB<Task, ByTime> queue;
        for (size_t i = 0; i < times.size(); ++i) {
            queue.Push({times[i], static_cast<char>('a' + i)});
        }
        // Throws when the order is broken, so getting past it is the check.
        queue.CheckSort();
        std::string left;
        while (queue.Count() > 0) {
            left += queue.Pop().name;
        }
        EXPECT_EQ(left, order);
    }
}

TEST(PriorityQueueB, FindsAndFails) {
    PriorityQueueB<int32_t> queue({}, 512);
    // Peek on an empty queue answers with the default value, whereas Pop throws.
    EXPECT_EQ(queue.Peek(), 0);
    EXPECT_FALSE(queue.RemoveLocation(1));
    for (const int32_t item : {4, 2, 8, 6}) {
        queue.Push(item);
    }
    EXPECT_TRUE(queue.RemoveLocation(8));
    // With 2, 4 and 6 left, 9 lies beyond the last item and 3 between two, so both kinds of miss
    // are tried.
    EXPECT_FALSE(queue.RemoveLocation(9));
    EXPECT_FALSE(queue.RemoveLocation(3));
    EXPECT_EQ(queue.GetInnerList(), (std::vector<int32_t>{2, 4, 6}));
    EXPECT_THROW(queue.Update(0), Error);
    // Writing by index doesn't reorder, which puts 7 ahead of 4 and 6.
    queue[0] = 7;
    EXPECT_THROW(queue.CheckSort(), Error);
    queue.Clear();
    EXPECT_THROW(queue.Pop(), ArgumentError);
}

TEST(PriorityQueueZ, IsAHeap) {
    PriorityQueueZ heap;
    for (const int32_t item : {3, 1, 2}) {
        heap.Push(item);
    }
    // The text shows the inner array: 1 at the root with 3 and 2 as its children.
    EXPECT_EQ(heap.ToString(), "1 3 2 count = 3");
    EXPECT_EQ(heap.Pop(), 1);
    EXPECT_TRUE(heap.IsConsistent());
    EXPECT_EQ(heap.ToString(), "2 3 count = 2");
}

TEST(ZoKVPQueue, FindsByKeyAndTellsOfANewHead) {
    ZoKVPQueue<std::string, int32_t, int32_t> queue;
    std::string heads;
    queue.onHeadChanged.Add([&](auto& from, const int32_t& former, const int32_t& now) {
        heads += std::to_string(former) + ">" + std::to_string(now) + "/" + std::to_string(from.Count()) + " ";
    });
    queue.Enqueue("a", 1, 50);
    // The new one is equal, so the head stays.
    queue.Enqueue("b", 2, 50);
    queue.Enqueue("c", 3, 10);
    EXPECT_THROW(queue.Enqueue("a", 9, 1), ArgumentError);
    EXPECT_TRUE(queue.RemoveFromQueue("b"));
    EXPECT_TRUE(queue.RemoveFromQueue("c"));
    EXPECT_FALSE(queue.RemoveFromQueue("c"));
    // The first entry starts from 0, as there was no head before. Then c with priority 10
    // overtakes a, and its removal gives the head back to a; b comes and goes without a report.
    // The count is taken after the change.
    EXPECT_EQ(heads, "0>1/1 1>3/3 3>1/1 ");

    int32_t value = 7;
    EXPECT_TRUE(queue.TryGetItem("a", value));
    EXPECT_EQ(value, 1);
    EXPECT_EQ(queue.Dequeue(), 1);
    EXPECT_FALSE(queue.TryGetItem("a", value));
    EXPECT_EQ(value, 0);
    EXPECT_THROW(queue.Peek(), InvalidOperationError);
}

TEST(ZoKVPQueue, StaysOrderedWhileKeysLeave) {
    ZoKVPQueue<int32_t, int32_t, int32_t> queue;
    // The largest comes first.
    queue.priorityComparer = [](const int32_t& a, const int32_t& b) { return b - a; };
    for (int32_t i = 0; i < 200; ++i) {
        // Priorities repeat after 101 items, so keys 0 and 101 tie, for example.
        queue.Enqueue(i, i, i * 37 % 101);
    }
    for (int32_t i = 0; i < 200; i += 3) {
        queue.RemoveFromQueue(i);
    }
    int32_t key = 0, priority = 0, last = INT32_MAX;
    while (queue.Count() > 0) {
        queue.Dequeue(key, priority);
        EXPECT_NE(key % 3, 0);
        EXPECT_LE(priority, last);
        last = priority;
    }
}

TEST(TwoWayEnumeratorTest, FollowsAListThatGrows) {
    std::vector<std::string> list{"a", "b"};
    TwoWayEnumerator<std::string> place(list);
    EXPECT_EQ(place.Current(), "");
    EXPECT_TRUE(place.MoveNext() && place.MoveNext());
    EXPECT_TRUE(place.IsLast());
    EXPECT_FALSE(place.MoveNext());
    list.push_back("c");
    // The failed step left the place on b, so the new item is next.
    EXPECT_TRUE(place.MoveNext());
    EXPECT_EQ(place.Current(), "c");
    EXPECT_FALSE(place.MoveTo(3));
    EXPECT_TRUE(place.MoveToFirst());
    // Both fail because the place is already at the first item.
    EXPECT_FALSE(place.MoveToFirst() || place.MovePrevious());
    EXPECT_EQ(place.Current(), "a");
}

TEST(SerializableSortedDictionaryTest, IsKeptAsTwoLists) {
    SerializableSortedDictionary<int32_t, std::string> table;
    table[2] = "b";
    table[1] = "a";
    table.OnBeforeSerialize();
    EXPECT_EQ(table.keys, (std::vector{1, 2}));
    table.values = {"x", "y"};
    table.OnAfterDeserialize();
    // The lists are paired by position, so the second value goes to key 2.
    EXPECT_EQ(table.at(2), "y");
    // A repeated key is refused; below, lists of unequal length are.
    table.keys = {1, 1};
    EXPECT_THROW(table.OnAfterDeserialize(), ArgumentError);
    table.keys = {1};
    EXPECT_THROW(table.OnAfterDeserialize(), Error);
}

} // namespace
} // namespace orvanta
