/*
 * Works out the wait before a retry as a base that grows with the retry number, plus random
 * jitter. The constructors check the delta, and GetNextBackOff checks the number and gives the
 * NoFurtherBackOff marker once the limit is passed. Only the random source changes between calls.
 */
#include "core/io/BackOff.h"

#include "engine/base/Error.h"

namespace orvanta {

static TimeSpan CheckedDelta(TimeSpan delta, double longest) {
    if (delta.TotalSeconds() < 0 || delta.TotalSeconds() > longest) {
        throw ArgumentError("deltaBackOff", "out of range");
    }
    return delta;
}

// The delta bounds the jitter on both sides: 0.25 seconds gives the bounds -250 and 250
// milliseconds.
static int32_t Jitter(TimeSpan delta, RandomSource& random) {
    const auto milliseconds = static_cast<int32_t>(delta.TotalMilliseconds());
    return random.Next(-milliseconds, milliseconds);
}

static void CheckRetry(int32_t currentRetry) {
    if (currentRetry < 1) {
        throw ArgumentError("currentRetry", "must be positive");
    }
}

static TimeSpan Milliseconds(double milliseconds) {
    // A millisecond is 10,000 ticks. The cap comes before the cast because the exponential value
    // can outgrow a 64-bit integer at high retry numbers.
    return TimeSpan(static_cast<int64_t>(std::min<double>(milliseconds, INT32_MAX)) * 10'000);
}

ExponentialBackOff::ExponentialBackOff(TimeSpan deltaBackOff, int32_t maxNumOfRetries)
    : _deltaBackOff(CheckedDelta(deltaBackOff, std::numeric_limits<double>::infinity()))
    , _maxNumOfRetries(maxNumOfRetries) {}

TimeSpan ExponentialBackOff::GetNextBackOff(int32_t currentRetry) {
    CheckRetry(currentRetry);
    if (currentRetry > _maxNumOfRetries) {
        return TimeSpan(NoFurtherBackOff);
    }
    // ldexp doubles the 1000 milliseconds for each retry after the first: retry 4 gives 1000 * 2^3
    // = 8000.
    return Milliseconds(std::ldexp(1000.0, currentRetry - 1) + Jitter(_deltaBackOff, _random));
}

LinearBackOff::LinearBackOff(TimeSpan deltaBackOff, int32_t maxNumOfRetries, int32_t startingPoint)
    : StartingPoint(startingPoint)
    , _deltaBackOff(CheckedDelta(deltaBackOff, 1))
    , _maxNumOfRetries(maxNumOfRetries) {}

TimeSpan LinearBackOff::GetNextBackOff(int32_t currentRetry) {
    CheckRetry(currentRetry);
    if (currentRetry > _maxNumOfRetries) {
        return TimeSpan(NoFurtherBackOff);
    }
    // Retry 3 with a StartingPoint of 2 gives (3000 - 1000) * 2 = 4000 milliseconds before jitter.
    return Milliseconds(Jitter(_deltaBackOff, _random) + (currentRetry * 1000 - 1000) * StartingPoint);
}

} // namespace orvanta
