#pragma once

#include "engine/base/Value.h"

namespace orvanta {

// A queue kept in the keys of one world object: slot i holds a value under "q_i" and how many of it wait under
// "q_icounter", from "q_start" up to "q_end". The indices only grow.
class CountedQueue {
public:
    CountedQueue(std::string section, std::string object, std::string name);

    int32_t Start() const { return Get("start"); }
    int32_t End() const { return Get("end"); }
    int32_t Value(int32_t slot) const;
    int32_t Count(int32_t slot) const;
    int32_t TotalCount() const; // of all slots

    void SetStart(int32_t slot) { Set("start", slot); }
    void SetEnd(int32_t slot) { Set("end", slot); }
    void SetSlot(int32_t slot, int32_t value, int32_t count);
    void SetCount(int32_t slot, int32_t count);

private:
    int32_t Get(std::string_view key) const;
    void Set(std::string_view key, int32_t value);

    const std::string _section, _object, _prefix;
};

} // namespace orvanta
