/*
 * Couples an array heap with a map from each key to its place in that heap, so an entry can be
 * read or removed by key without a search. Enqueue adds at the end and lifts the entry; Dequeue
 * and RemoveFromQueue both go through Take. Entries change places only through Swap, which keeps
 * the map in step with the heap. Handlers of the head event are called once the change is
 * complete.
 */
#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Error.h"
#include "engine/base/Event.h"

namespace orvanta {

// A binary min-heap whose entries are also found by key. Entries of equal priority leave in no promised order.
template <class K, class V, class P> class ZoKVPQueue {
public:
    using CompareDelegate = Callback<int32_t(const P&, const P&)>;

    Event<ZoKVPQueue&, const V&, const V&> onHeadChanged; // queue, old head, new head; not raised by Dequeue
    // Set it while the queue is empty: a new comparer does not rearrange entries that are already
    // there.
    CompareDelegate priorityComparer;                     // none: the natural order, least first

    void Enqueue(K key, V value, P priority) {
        if (_places.contains(key)) {
            throw ArgumentError("key", "An element with the same key already exists in the KeyedPriorityQueue");
        }
        // Copied before the insertion, since the new entry may take over the front. For an empty
        // queue this is a default V.
        const V formerHead = HeadValue();
        _heap.push_back({key, std::move(value), std::move(priority)});
        _places[key] = _heap.size() - 1;
        // Place 0 means the new entry became the head. This includes the first entry of an empty
        // queue, where the old head is reported as V{}.
        if (HeapUp(_heap.size() - 1) == 0) {
            RaiseHeadChanged(formerHead);
        }
    }

    V Dequeue() {
        K key;
        P priority;
        return Dequeue(key, priority);
    }

    V Dequeue(K& key, P& priority) {
        Node head = Take(CheckedHead());
        key = std::move(head.key);
        priority = std::move(head.priority);
        return std::move(head.value);
    }

    // The reference points into the heap's storage, so use it before the queue changes again.
    const V& Peek() const { return _heap[CheckedHead()].value; }
    const V& Peek(K& key, P& priority) const {
        const Node& head = _heap[CheckedHead()];
        key = head.key;
        priority = head.priority;
        return head.value;
    }

    bool RemoveFromQueue(const K& key) {
        const auto found = _places.find(key);
        if (found == _places.end()) {
            return false;
        }
        // The place is copied out because Take erases this map entry, which makes the iterator
        // invalid.
        const size_t place = found->second;
        const Node removed = Take(place);
        // Only removing the front changes the head. By now the entry is gone, so the event reports
        // its successor, or V{} if the queue is empty.
        if (place == 0) {
            RaiseHeadChanged(removed.value);
        }
        return true;
    }

    bool TryGetItem(const K& key, V& value) const {
        P priority;
        return TryGetItem(key, value, priority);
    }

    bool TryGetItem(const K& key, V& value, P& priority) const {
        const auto found = _places.find(key);
        // A missing key overwrites both outputs with defaults, so earlier contents are not kept.
        value = found == _places.end() ? V{} : _heap[found->second].value;
        priority = found == _places.end() ? P{} : _heap[found->second].priority;
        return found != _places.end();
    }

    bool Contains(const K& key) const { return _places.contains(key); }
    int32_t Count() const { return static_cast<int32_t>(_heap.size()); }
    void Clear() {
        _heap.clear();
        _places.clear();
    }

private:
    struct Node {
        K key;
        V value;
        P priority;
    };

    size_t CheckedHead() const {
        if (_heap.empty()) {
            throw InvalidOperationError("Empty Queue");
        }
        return 0;
    }

    V HeadValue() const { return _heap.empty() ? V{} : _heap.front().value; }

    void RaiseHeadChanged(const V& former) {
        if (onHeadChanged.HasHandlers()) {
            onHeadChanged(*this, former, HeadValue());
        }
    }

    int32_t Compare(const P& a, const P& b) const {
        // A negative result lets a leave before b. A comparer that reverses the signs therefore
        // puts the greatest priority first.
        return priorityComparer ? priorityComparer(a, b) : a < b ? -1 : b < a ? 1 : 0;
    }
    bool Before(size_t a, size_t b) const { return Compare(_heap[a].priority, _heap[b].priority) < 0; }

    void Swap(size_t a, size_t b) {
        std::swap(_heap[a], _heap[b]);
        // Both places must be recorded again after the exchange, or lookups by key would reach the
        // wrong entry.
        _places[_heap[a].key] = a;
        _places[_heap[b].key] = b;
    }

    Node Take(size_t place) {
        const size_t last = _heap.size() - 1;
        // The entry is exchanged with the last one so that it can be popped without leaving a gap.
        if (place != last) {
            Swap(place, last);
        }
        Node taken = std::move(_heap.back());
        _heap.pop_back();
        _places.erase(taken.key);
        // The entry brought in from the end may come from another branch and may have to move
        // either way. With priorities [1, 10, 2, 11, 12, 3], taking place 3 puts 3 below 10, so it
        // must rise to place 1. If Heapify moves it down instead, HeapUp finds nothing to do. When
        // the last entry itself was taken, there is no place to repair.
        if (place < _heap.size()) {
            Heapify(place);
            HeapUp(place);
        }
        return taken;
    }

    void Heapify(size_t place) {
        for (;;) {
            size_t smallest = place;
            for (const size_t child : {2 * place + 1, 2 * place + 2}) {
                if (child < _heap.size() && Before(child, smallest)) {
                    smallest = child;
                }
            }
            if (smallest == place) {
                return;
            }
            Swap(place, smallest);
            place = smallest;
        }
    }

    size_t HeapUp(size_t place) {
        while (place > 0 && Before(place, (place - 1) / 2)) {
            Swap(place, (place - 1) / 2);
            place = (place - 1) / 2;
        }
        return place;
    }

    std::vector<Node> _heap;
    std::unordered_map<K, size_t> _places;
};

} // namespace orvanta
