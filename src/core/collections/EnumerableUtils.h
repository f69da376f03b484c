#pragma once

#include "engine/base/Value.h"

namespace orvanta {

enum class BucketizeDirectionEnum : int32_t { LowerBoundInclusive = 0, UpperBoundInclusive = 1 };

class EnumerableUtils {
public:
    // The value at the excluded end (the largest, or the smallest) is not counted.
    static std::vector<int32_t> Bucketize(std::span<const double> source, int32_t totalBuckets,
                                          BucketizeDirectionEnum inclusivity);

    template <class Items, class Predicate> static auto FirstOrNullable(const Items& items, Predicate predicate) {
        const auto found = std::find_if(std::begin(items), std::end(items), predicate);
        return found != std::end(items) ? std::optional(*found) : std::nullopt;
    }
};

class FlagsHelper { // flags of several bits count as set when any one of them is
public:
    template <class E> static bool IsSet(E flags, E flag) {
        return (static_cast<int32_t>(flags) & static_cast<int32_t>(flag)) != 0;
    }
    template <class E> static void Set(E& flags, E flag) {
        flags = static_cast<E>(static_cast<int32_t>(flags) | static_cast<int32_t>(flag));
    }
    template <class E> static void Unset(E& flags, E flag) {
        flags = static_cast<E>(static_cast<int32_t>(flags) & ~static_cast<int32_t>(flag));
    }
};

class AotSafe {
public:
    // Each element of a list or value of a dictionary; none does nothing, anything else is an error.
    static void ForEach(const Value& enumerable, const std::function<void(const Value&)>& action);
};

} // namespace orvanta
