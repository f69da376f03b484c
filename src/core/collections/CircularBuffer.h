/*
 * Keeps items in a vector whose size is the capacity and finds them through three numbers: _tail
 * is the slot of the oldest item, _head that of the newest and _count how many are held. Enqueue
 * advances _head and, in a full ring, _tail as well; Dequeue advances _tail. Insert and RemoveAt
 * shift items by index and finish with one of these two, so the wrap at the end of the array is
 * dealt with in Slot alone.
 */
#pragma once

#include "engine/base/Error.h"

namespace orvanta {

// A ring over one fixed array: a new item takes the place of the oldest when it is full. Index 0 is the oldest.
template <class T> class CircularBuffer {
public:
    explicit CircularBuffer(uint32_t capacity) {
        if (capacity == 0) {
            throw ArgumentError("capacity", "must be positive");
        }
        _buffer.resize(capacity);
        Clear();
    }

    int32_t Count() const { return _count; }
    int32_t Capacity() const { return static_cast<int32_t>(_buffer.size()); }

    // Keeps the oldest items that fit.
    void SetCapacity(int32_t value) {
        if (value < 0) {
            throw ArgumentError("value", "must be positive");
        }
        if (value == Capacity()) {
            return;
        }
        std::vector<T> kept(static_cast<size_t>(value));
        int32_t moved = 0;
        while (moved < value && _count > 0) {
            // Dequeue still counts by the old capacity, so the items are taken out before the new
            // vector takes over.
            kept[static_cast<size_t>(moved++)] = Dequeue();
        }
        _buffer = std::move(kept);
        _tail = 0;
        _count = moved;
        // With nothing moved this is -1, and the next Enqueue starts at slot 0.
        _head = moved - 1;
    }

    // The answer is what the written slot held: of a full ring the oldest item, which is dropped.
    T Enqueue(T item) {
        // Slot would otherwise divide by zero.
        if (_buffer.empty()) {
            throw ArgumentError("index", "the buffer has no capacity");
        }
        _head = Slot(_head + 1);
        T former = std::exchange(_buffer[static_cast<size_t>(_head)], std::move(item));
        // In a full ring of 3 with _tail 0 and _head 2, the new item goes to slot 0 and _tail
        // moves to 1.
        if (_count == Capacity()) {
            _tail = Slot(_tail + 1);
        } else {
            ++_count;
        }
        return former;
    }

    T Dequeue() {
        if (_count == 0) {
            throw InvalidOperationError("queue exhausted");
        }
        T item = std::exchange(_buffer[static_cast<size_t>(_tail)], T{});
        _tail = Slot(_tail + 1);
        --_count;
        return item;
    }

    void Clear() {
        // One before slot 0, so the first item lands there. Old items stay in their slots, so a
        // later Enqueue may hand one back.
        _head = Capacity() - 1;
        _tail = 0;
        _count = 0;
    }

    T& operator[](int32_t index) { return _buffer[Checked(index)]; }
    const T& operator[](int32_t index) const { return _buffer[Checked(index)]; }

    int32_t IndexOf(const T& item) const {
        for (int32_t i = 0; i < _count; ++i) {
            if ((*this)[i] == item) {
                return i;
            }
        }
        return -1;
    }

    void Insert(int32_t index, T item) {
        if (index == _count) {
            Enqueue(std::move(item));
            return;
        }
        Checked(index);
        // Set aside because the shift overwrites its place: "abc" with x at 1 turns into "axb",
        // then c is added again.
        T newest = (*this)[_count - 1];
        for (int32_t i = _count - 2; i >= index; --i) {
            (*this)[i + 1] = std::move((*this)[i]);
        }
        (*this)[index] = std::move(item);
        Enqueue(std::move(newest));
    }

    void RemoveAt(int32_t index) {
        Checked(index);
        // Older items move one place towards the newest, which frees index 0 for Dequeue: taking
        // index 2 from "abcd" leaves "abd".
        for (int32_t i = index; i > 0; --i) {
            (*this)[i] = std::move((*this)[i - 1]);
        }
        Dequeue();
    }

    class Iterator {
    public:
        Iterator(const CircularBuffer& buffer, int32_t index) : _buffer(&buffer), _index(index) {}
        const T& operator*() const { return (*_buffer)[_index]; }
        Iterator& operator++() {
            ++_index;
            return *this;
        }
        // The end is asked anew at every step, so a ring may change while it is walked.
        bool operator==(std::default_sentinel_t) const { return _index >= _buffer->Count(); }

    private:
        const CircularBuffer* _buffer;
        int32_t _index;
    };
    Iterator begin() const { return {*this, 0}; }
    std::default_sentinel_t end() const { return {}; }

private:
    int32_t Slot(int32_t place) const { return place % Capacity(); }
    size_t Checked(int32_t index) const {
        if (index < 0 || index >= _count) {
            throw ArgumentError("index", "outside the buffer");
        }
        return static_cast<size_t>(Slot(_tail + index));
    }

    std::vector<T> _buffer;
    int32_t _head = 0, _tail = 0, _count = 0;
};

} // namespace orvanta
