#pragma once

#include "core/log/LogManager.h"

namespace orvanta {

// A place in a list that goes both ways. The list may grow or shrink meanwhile; it must outlive this, or Dispose comes
// first.
template <class T> class TwoWayEnumerator {
public:
    explicit TwoWayEnumerator(const std::vector<T>& enumerable) : _enumerable(&enumerable) { CheckBuffer(); }

    bool MoveNext() {
        CheckBuffer();
        return _currentIndex < LastIndex() && (++_currentIndex, true);
    }
    bool MovePrevious() {
        CheckBuffer();
        return _currentIndex > 0 && (--_currentIndex, true);
    }
    // False when it stands there already, or when there is no such place.
    bool MoveTo(int32_t index) {
        CheckBuffer();
        if (index == _currentIndex) {
            return false;
        }
        if (index < 0 || index > LastIndex()) {
            LogManager::GetLogger().Write(LogLevel::Error,
                                          index < 0 ? "Index cannot be negative" : "Index raised elements count");
            return false;
        }
        _currentIndex = index;
        return true;
    }
    bool MoveToFirst() { return MoveTo(0); }
    bool MoveToLast() {
        CheckBuffer();
        if (!_buffer.empty()) {
            _currentIndex = LastIndex();
        }
        return !_buffer.empty();
    }

    bool IsFirst() const { return _currentIndex == 0 && !_buffer.empty(); }
    bool IsLast() const { return _currentIndex == LastIndex(); }
    T Current() const { return _currentIndex >= 0 ? _buffer[static_cast<size_t>(_currentIndex)] : T{}; }
    void Reset() {
        _buffer.clear();
        _currentIndex = -1;
    }
    void Dispose() {
        Reset();
        _enumerable = nullptr;
    }

private:
    int32_t LastIndex() const { return static_cast<int32_t>(_buffer.size()) - 1; }

    // The copy is current as long as the number of items is.
    void CheckBuffer() {
        if (_enumerable == nullptr || _enumerable->size() == _buffer.size()) {
            return;
        }
        _buffer = *_enumerable;
        if (_currentIndex > LastIndex()) {
            _currentIndex = -1;
        }
    }

    const std::vector<T>* _enumerable;
    std::vector<T> _buffer;
    int32_t _currentIndex = -1;
};

class TwoWayEnumeratorHelper {
public:
    template <class T> static TwoWayEnumerator<T> GetTwoWayEnumerator(const std::vector<T>* source) {
        if (source == nullptr) {
            throw ArgumentError("source", "must not be null");
        }
        return TwoWayEnumerator<T>(*source);
    }
};

} // namespace orvanta
