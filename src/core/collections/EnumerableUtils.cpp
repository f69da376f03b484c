/*
 * Counts numbers into equally wide buckets and walks the elements of a Value that may be a list or
 * a dictionary. The two functions are independent and keep no state; both throw on input they
 * can't handle.
 */
#include "core/collections/EnumerableUtils.h"

#include "engine/base/Error.h"

namespace orvanta {

std::vector<int32_t> EnumerableUtils::Bucketize(std::span<const double> source, int32_t totalBuckets,
                                                BucketizeDirectionEnum inclusivity) {
    // Without elements, min and max below would point past the end and must not be read.
    if (source.empty() || totalBuckets < 1) {
        throw InvalidOperationError("Sequence contains no elements");
    }
    const auto [min, max] = std::minmax_element(source.begin(), source.end());
    const double width = (*max - *min) / totalBuckets;
    std::vector<int32_t> counts(static_cast<size_t>(totalBuckets));
    for (const double value : source) {
        // Equal values make the width 0; this avoids 0 / 0, whose NaN can't be cast to an index.
        // All then get index 0 with the lower bound included, or -1, and so no bucket, with the
        // upper.
        const double quotient = width == 0 ? 0 : (value - *min) / width;
        const auto index = inclusivity == BucketizeDirectionEnum::LowerBoundInclusive
                               ? static_cast<int32_t>(quotient)
                               : static_cast<int32_t>(std::ceil(quotient)) - 1;
        if (index >= 0 && index < totalBuckets) {
            ++counts[static_cast<size_t>(index)];
        }
    }
    return counts;
}

void AotSafe::ForEach(const Value& enumerable, const std::function<void(const Value&)>& action) {
    if (const List* list = enumerable.AsList()) {
        std::for_each(list->begin(), list->end(), action);
    } else if (const Dictionary* dictionary = enumerable.AsDictionary()) {
        for (const auto& [key, value] : *dictionary) {
            action(value);
        }
    } else if (!enumerable.IsNone()) {
        throw ArgumentError("enumerable", "Object does not implement IEnumerable interface");
    }
}

} // namespace orvanta
