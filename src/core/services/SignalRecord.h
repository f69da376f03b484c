#pragma once

#include "engine/base/Describe.h"

// Makes a signal a record: equal by type and content, with a HashKey, and logged as "Name { Field = value }".
//     class OnlineUpdatedForUidSignal {
//     public:
//         std::string uid;
//         SIGNAL_RECORD(OnlineUpdatedForUidSignal, uid)
//     };
#define SIGNAL_RECORD(Signal, ...)                                                                                     \
    using RecordOf = Signal;                                                                                           \
    BOOST_DESCRIBE_CLASS(Signal, (), (__VA_ARGS__), (), ())

namespace orvanta {

template <class S>
concept SignalRecord = std::same_as<typename S::RecordOf, S>;

template <SignalRecord S> bool operator==(const S& a, const S& b) {
    return values::SameData(WriteFields(a), WriteFields(b));
}

template <SignalRecord S> size_t HashKey(const S& signal) {
    return std::hash<std::string>()(RecordText(signal));
}

} // namespace orvanta
