/*
 * Keeps whole numbers in an array heap: the parent of place p is (p - 1) / 2 and is never greater
 * than its children, so the least number stands at the front. Push repairs this order upwards and
 * Pop downwards.
 */
#include "core/collections/PriorityQueue.h"

namespace orvanta {

// The standard heap may leave equal children elsewhere, and the text form shows the list.
void PriorityQueueZ::Push(int32_t item) {
    _data.push_back(item);
    // Pushing 1 onto [2, 5, 3] starts at place 3, swaps with 5 at place 1, then with 2 at place 0,
    // giving [1, 2, 3, 5].
    for (size_t place = _data.size() - 1; place > 0 && _data[place] < _data[(place - 1) / 2]; place = (place - 1) / 2) {
        std::swap(_data[place], _data[(place - 1) / 2]);
    }
}

int32_t PriorityQueueZ::Pop() {
    // Peek throws on an empty heap, before the list is touched.
    const int32_t first = Peek();
    _data.front() = _data.back();
    _data.pop_back();
    for (size_t place = 0, child = 1; child < _data.size(); place = child, child = 2 * place + 1) {
        // The smaller child must rise, or it would end up below its greater sibling.
        if (child + 1 < _data.size() && _data[child + 1] < _data[child]) {
            ++child;
        }
        if (_data[place] <= _data[child]) {
            break;
        }
        std::swap(_data[place], _data[child]);
    }
    return first;
}

int32_t PriorityQueueZ::Peek() const {
    if (_data.empty()) {
        throw ArgumentError("index", "the heap is empty");
    }
    return _data.front();
}

bool PriorityQueueZ::IsConsistent() const {
    return std::is_heap(_data.begin(), _data.end(), std::greater<>());
}

std::string PriorityQueueZ::ToString() const {
    std::string text;
    for (const int32_t item : _data) {
        text += std::to_string(item) + " ";
    }
    return text + "count = " + std::to_string(_data.size());
}

} // namespace orvanta
