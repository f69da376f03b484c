#pragma once

#include "engine/base/Error.h"
#include "engine/base/Event.h"

namespace orvanta {

// First in, first out, and never more than its size after an Enqueue: the oldest items go first.
template <class T> class FixedSizeQueue {
public:
    explicit FixedSizeQueue(int32_t size) : _size(Checked(size)) {}

    Event<const T&> RemoveOnSizeExceededEvent; // every item dropped for lack of room, oldest first

    void Enqueue(T item) {
        RemoveUnnecessaryItems();
        _items.push_back(std::move(item));
    }

    // Leaves one item less than the new size, until the next Enqueue.
    void SetPoolSize(int32_t size) {
        _size = Checked(size);
        RemoveUnnecessaryItems();
    }

    T Dequeue() {
        if (_items.empty()) {
            throw InvalidOperationError("Queue empty.");
        }
        T item = std::move(_items.front());
        _items.pop_front();
        return item;
    }

    const T& Peek() const {
        if (_items.empty()) {
            throw InvalidOperationError("Queue empty.");
        }
        return _items.front();
    }

    int32_t Count() const { return static_cast<int32_t>(_items.size()); }
    bool Contains(const T& item) const { return std::find(_items.begin(), _items.end(), item) != _items.end(); }
    void Clear() { _items.clear(); }
    auto begin() const { return _items.begin(); }
    auto end() const { return _items.end(); }

private:
    static int32_t Checked(int32_t size) {
        if (size < 1) {
            throw ArgumentError("size", "must be positive");
        }
        return size;
    }

    void RemoveUnnecessaryItems() {
        while (Count() >= _size) {
            const T dropped = Dequeue();
            RemoveOnSizeExceededEvent(dropped);
        }
    }

    std::deque<T> _items;
    int32_t _size;
};

} // namespace orvanta
