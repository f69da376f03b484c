/*
 * Draws pseudo-random numbers from one 64-bit state and shapes them into ranges, fractions and
 * points. The Random functions share one generator, made at first use from a fresh seed; Seed
 * replaces it, so the same calls then repeat the same results. Each draw moves the state on, so
 * adding one shifts all later results.
 */
#include "engine/base/Random.h"

namespace orvanta {

namespace {

SeededRandom& Shared() {
    static SeededRandom shared;
    return shared;
}

} // namespace

RandomSource::~RandomSource() = default;

SeededRandom::SeededRandom() : _state(std::random_device()()) {}
// Goes through uint32_t so that a negative seed is not sign-extended: -1 becomes 4294967295.
SeededRandom::SeededRandom(int32_t seed) : _state(static_cast<uint32_t>(seed)) {}

uint64_t SeededRandom::Draw() { // SplitMix64: every seed is a good one
    uint64_t bits = _state += 0x9E3779B97F4A7C15;
    bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
    bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
    return bits ^ bits >> 31;
}

int32_t SeededRandom::Next() {
    return Next(0, std::numeric_limits<int32_t>::max());
}
int32_t SeededRandom::Next(int32_t max) {
    return Next(0, max);
}
int32_t SeededRandom::Next(int32_t min, int32_t max) {
    if (max <= min) return min;
    // Subtracts in 64 bits, since max - min can exceed an int32_t.
    uint64_t range = static_cast<uint64_t>(int64_t(max) - min);
    // Scales the upper 32 bits instead of taking a remainder: half of 2^32 with a range of 10
    // gives 5, and the result stays below max.
    return static_cast<int32_t>(min + static_cast<int64_t>((Draw() >> 32) * range >> 32));
}
double SeededRandom::NextDouble() {
    // 53 bits over 2^53: a double holds each step exactly, and 1 is never reached.
    return static_cast<double>(Draw() >> 11) / 9007199254740992.0;
}
void SeededRandom::NextBytes(std::span<uint8_t> buffer) {
    for (uint8_t& byte : buffer) byte = static_cast<uint8_t>(Draw() >> 56);
}

void Random::Seed(int32_t seed) {
    Shared() = SeededRandom(seed);
}
int32_t Random::Range(int32_t min, int32_t max) {
    return Shared().Next(min, max);
}
float Random::Range(float min, float max) {
    return min + (max - min) * Unit();
}
float Random::Unit() {
    // The excluded bound is 2^24 + 1, so 2^24 can be drawn and gives exactly 1.
    return static_cast<float>(Shared().Next(0, 0x1000001)) / 0x1000000;
}

Vector2 Random::InsideUnitCircle() {
    float angle = Range(0.0f, 2 * Maths::Pi);
    // The root spreads points evenly over the area: a quarter of them fall within half the radius.
    return Vector2{std::cos(angle), std::sin(angle)} * std::sqrt(Unit());
}
Vector3 Random::InsideUnitSphere() {
    return OnUnitSphere() * std::cbrt(Unit());
}
Vector3 Random::OnUnitSphere() {
    float z = Range(-1.0f, 1.0f), angle = Range(0.0f, 2 * Maths::Pi);
    float radius = std::sqrt(std::max(0.0f, 1 - z * z));
    return {radius * std::cos(angle), radius * std::sin(angle), z};
}

} // namespace orvanta
