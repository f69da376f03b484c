/*
 * Stores a queue as plain integers in the world model: Get and Set build the key from the prefix
 * and pass it on to LibModel, so nothing is cached here. Filling a slot does not move the end; the
 * caller does that with SetEnd.
 */
#include "model/modifiers/CountedQueue.h"

#include "core/services/StaticDependenciesHolder.h"
#include "model/world/LibModel.h"

namespace orvanta {

CountedQueue::CountedQueue(std::string section, std::string object, std::string name)
    : _section(std::move(section))
    , _object(std::move(object))
    , _prefix(std::move(name) + "_") {}

int32_t CountedQueue::Get(std::string_view key) const {
    return StaticDependenciesHolder::LibModel->Get(_section, _object, _prefix + std::string(key));
}

void CountedQueue::Set(std::string_view key, int32_t value) {
    StaticDependenciesHolder::LibModel->Set(_section, _object, _prefix + std::string(key), value);
}

int32_t CountedQueue::Value(int32_t slot) const {
    return Get(std::to_string(slot));
}

int32_t CountedQueue::Count(int32_t slot) const {
    return Get(std::to_string(slot) + "counter");
}

// The end is exclusive: with start 2 and end 4 the slots 2 and 3 are added, while equal indices
// give 0.
int32_t CountedQueue::TotalCount() const {
    int32_t total = 0;
    for (int32_t slot = Start(), end = End(); slot < end; ++slot) {
        total += Count(slot);
    }
    return total;
}

void CountedQueue::SetSlot(int32_t slot, int32_t value, int32_t count) {
    Set(std::to_string(slot), value);
    SetCount(slot, count);
}

void CountedQueue::SetCount(int32_t slot, int32_t count) {
    Set(std::to_string(slot) + "counter", count);
}

} // namespace orvanta
