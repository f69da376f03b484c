/*
 * Offers priority queues in which the least element leaves first. The general template keeps
 * either a sorted list or a binary heap in one vector, as a static switch decides, and reaches its
 * elements through the comparer alone. The whole-number queue wraps that template and adds removal
 * by value, while the separate min-heap class shares nothing with them. Elements can be changed in
 * place or through the inner list, and the order is then the caller's to keep.
 */
#pragma once

#include "engine/base/Error.h"

namespace orvanta {

template <class T> class IPriorityQueue {
public:
    virtual ~IPriorityQueue() = default;
    virtual int32_t Push(T item) = 0; // the place it took
    virtual T Pop() = 0;
    virtual T Peek() = 0;
    virtual void Update(int32_t place) = 0;
};

// Gives -1, 0 or 1 by the type's own order.
template <class T> struct SimpleComparer {
    int32_t operator()(const T& a, const T& b) const { return a < b ? -1 : b < a ? 1 : 0; }
};

// A sorted list. Where a new element lands among equal ones decides battles, so the search below must probe the list in
// exactly this way: neither a standard binary search nor a standard heap gives the same order.
template <class T, class Comparer = SimpleComparer<T>> class PriorityQueueB : public IPriorityQueue<T> {
public:
    // Shared by all queues with the same T and Comparer. Set it before such a queue is filled: a
    // sorted list is also a valid heap, but a heap is in general no sorted list, and the searches
    // below would miss their places.
    static inline bool useBSearch = true; // false: a binary min-heap instead

    explicit PriorityQueueB(Comparer comparer = {}, int32_t capacity = 0) : _comparer(std::move(comparer)) {
        _items.reserve(static_cast<size_t>(capacity));
    }

    int32_t Push(T item) override {
        if (useBSearch) {
            return PushSorted(std::move(item));
        }
        _items.push_back(std::move(item));
        return SiftUp(Count() - 1);
    }

    T Pop() override {
        CheckPlace(0);
        T first = std::move(_items.front());
        // Taking the front off a sorted list leaves the rest sorted, at the cost of moving each
        // remaining element down by one.
        if (useBSearch) {
            _items.erase(_items.begin());
            return first;
        }
        // With a single element, front and back are the same object, and the move would be onto
        // itself.
        if (Count() > 1) {
            _items.front() = std::move(_items.back());
        }
        _items.pop_back();
        SiftDown(0);
        return first;
    }

    // An empty queue gives a default T here, whereas Pop throws. Where T{} is also a valid
    // element, check Count first.
    T Peek() override { return _items.empty() ? T{} : _items.front(); }

    void Update(int32_t place) override {
        if (useBSearch) {
            throw Error("please write me!");
        }
        CheckPlace(place);
        // An element that rose leaves its former parent in this place, which already orders no
        // later than everything below, so sifting down is needed only when nothing moved.
        if (SiftUp(place) == place) {
            SiftDown(place);
        }
    }

    // Removes an element that compares equal; it need not be the same one.
    bool RemoveLocation(const T& item) {
        const int32_t last = Count() - 1;
        // An item that orders after the last element can't be in a sorted list. The first test
        // also covers the empty queue, where there is nothing to compare with.
        if (last < 0 || _comparer(At(last), item) < 0) {
            return false;
        }
        int32_t low = 0, high = last;
        // Needs the sorted layout. The loop stops when low and high are neighbours or the same
        // place, so both are compared afterwards. In [1, 3, 3, 5] a search for 3 probes place 1
        // first and removes that one.
        while (high - low > 1) {
            const int32_t middle = low + (high - low) / 2;
            const int32_t order = _comparer(At(middle), item);
            if (order == 0) {
                return RemoveAt(middle);
            }
            (order < 0 ? low : high) = middle;
        }
        if (_comparer(At(low), item) == 0) {
            return RemoveAt(low);
        }
        return _comparer(At(high), item) == 0 && RemoveAt(high);
    }

    void CheckSort() const {
        for (const T& item : _items) {
            // Only shows that no element orders before the front, which must hold in both layouts.
            // The order among the other elements is not looked at.
            if (_comparer(_items.front(), item) > 0) {
                throw Error("F?UCK");
            }
        }
    }

    // Both places are checked against the bounds, but the order is not restored afterwards.
    void SwitchElements(int32_t a, int32_t b) { std::swap((*this)[a], (*this)[b]); }
    void Clear() { _items.clear(); }
    int32_t Count() const { return static_cast<int32_t>(_items.size()); }
    // Who changes an element in place keeps the order valid.
    T& operator[](int32_t place) {
        CheckPlace(place);
        return At(place);
    }
    std::vector<T>& GetInnerList() { return _items; }

protected:
    T& At(int32_t place) { return _items[static_cast<size_t>(place)]; }

private:
    void CheckPlace(int32_t place) const {
        if (place < 0 || place >= Count()) {
            throw ArgumentError("index", "outside the queue");
        }
    }

    int32_t PushSorted(T item) {
        const int32_t last = Count() - 1;
        // Only an item that orders strictly after the last element is appended at once; one equal
        // to the last goes through the search.
        if (last < 0 || _comparer(At(last), item) < 0) {
            _items.push_back(std::move(item));
            return last + 1;
        }
        int32_t low = 0, high = last;
        while (high - low > 1) {
            const int32_t middle = low + (high - low) / 2;
            const int32_t order = _comparer(At(middle), item);
            // The first equal element probed ends the search, and the new one goes in front of it.
            // Pushing 3 onto [1, 3, 3, 5] probes place 1 and inserts there, ahead of both old
            // ones.
            if (order == 0) {
                return InsertAt(middle, std::move(item));
            }
            (order < 0 ? low : high) = middle;
        }
        // The element at high does not order before the item here, so the item belongs right after
        // low, unless low orders after it, which can only happen at place 0. An equal element at
        // low stays in front: pushing 3 onto [3, 5] gives place 1.
        return InsertAt(_comparer(At(low), item) <= 0 ? low + 1 : low, std::move(item));
    }

    int32_t InsertAt(int32_t place, T item) {
        _items.insert(_items.begin() + place, std::move(item));
        return place;
    }

    bool RemoveAt(int32_t place) {
        _items.erase(_items.begin() + place);
        return true;
    }

    // Returns the final place, which Push hands to the caller and Update uses to see whether
    // anything moved. The strict comparison keeps an item below a parent that is equal to it.
    int32_t SiftUp(int32_t place) {
        while (place > 0 && _comparer(At(place), At((place - 1) / 2)) < 0) {
            std::swap(At(place), At((place - 1) / 2));
            place = (place - 1) / 2;
        }
        return place;
    }

    void SiftDown(int32_t place) {
        for (;;) {
            int32_t best = place;
            for (const int32_t child : {2 * place + 1, 2 * place + 2}) {
                // Only a strictly smaller child replaces the best so far, so of two equal children
                // the left one rises. The bounds test comes first, which also makes the call after
                // Pop has removed the last element end at once.
                if (child < Count() && _comparer(At(best), At(child)) > 0) {
                    best = child;
                }
            }
            if (best == place) {
                return;
            }
            std::swap(At(place), At(best));
            place = best;
        }
    }

    std::vector<T> _items;
    Comparer _comparer;
};

// Whole numbers in the template queue, with room reserved for 512. The layout follows the switch
// of PriorityQueueB<int32_t>, but Update throws in either layout.
class PriorityQueueI final : public IPriorityQueue<int32_t> {
public:
    PriorityQueueI() : _queue({}, 512) {}
    int32_t Push(int32_t item) override { return _queue.Push(item); }
    int32_t Pop() override { return _queue.Pop(); }
    int32_t Peek() override { return _queue.Peek(); }
    void Update(int32_t) override { throw Error("please write me!"); }
    // The last one that is equal; looks at the whole list.
    void RemoveLocation(int32_t item) {
        auto& items = _queue.GetInnerList();
        if (const auto found = std::find(items.rbegin(), items.rend(), item); found != items.rend()) {
            // The base of a reverse iterator points one past its element, so the iterator is
            // advanced once before it is converted. In [3, 7, 7, 9], removing 7 erases place 2.
            items.erase(std::next(found).base());
        }
    }
    void CheckSort() const { _queue.CheckSort(); }
    void SwitchElements(int32_t a, int32_t b) { _queue.SwitchElements(a, b); }
    void Clear() { _queue.Clear(); }
    int32_t Count() const { return _queue.Count(); }
    int32_t& operator[](int32_t place) { return _queue[place]; }

private:
    PriorityQueueB<int32_t> _queue;
};

// A binary min-heap of whole numbers.
class PriorityQueueZ {
public:
    void Push(int32_t item);
    int32_t Pop();
    int32_t Peek() const;
    int32_t Count() const { return static_cast<int32_t>(_data.size()); }
    bool IsConsistent() const;
    std::string ToString() const;

private:
    std::vector<int32_t> _data;
};

} // namespace orvanta
