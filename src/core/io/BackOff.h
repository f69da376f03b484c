#pragma once

#include "engine/base/DateTime.h"
#include "engine/base/Random.h"

namespace orvanta {

// How long to wait before the next attempt. The caller counts them, from 1.
class IBackOff {
public:
    static constexpr int64_t NoFurtherBackOff = INT64_MIN; // ticks of the span after the last retry
    virtual ~IBackOff() = default;
    virtual TimeSpan GetNextBackOff(int32_t currentRetry) = 0;
    virtual int32_t MaxNumOfRetries() const = 0;
};

class ExponentialBackOff : public IBackOff { // 1, 2, 4 ... seconds; the delta is only the jitter
public:
    explicit ExponentialBackOff(TimeSpan deltaBackOff = TimeSpan::FromSeconds(0.25), int32_t maxNumOfRetries = 10);
    TimeSpan GetNextBackOff(int32_t currentRetry) override;
    int32_t MaxNumOfRetries() const override { return _maxNumOfRetries; }
    TimeSpan DeltaBackOff() const { return _deltaBackOff; }

private:
    const TimeSpan _deltaBackOff;
    const int32_t _maxNumOfRetries;
    SeededRandom _random;
};

class LinearBackOff : public IBackOff { // the first retry waits for the jitter alone
public:
    explicit LinearBackOff(TimeSpan deltaBackOff = TimeSpan::FromSeconds(0.25), int32_t maxNumOfRetries = 10,
                           int32_t startingPoint = 2);
    TimeSpan GetNextBackOff(int32_t currentRetry) override;
    int32_t MaxNumOfRetries() const override { return _maxNumOfRetries; }
    TimeSpan DeltaBackOff() const { return _deltaBackOff; }
    int32_t StartingPoint; // seconds more with every retry

private:
    const TimeSpan _deltaBackOff;
    const int32_t _maxNumOfRetries;
    SeededRandom _random;
};

} // namespace orvanta
