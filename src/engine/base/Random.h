#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

class RandomSource {
public:
    virtual ~RandomSource();
    // Gives 0 or more, and less than the largest number.
    virtual int32_t Next() = 0;
    // The upper limit is excluded.
    virtual int32_t Next(int32_t min, int32_t max) = 0;
    virtual int32_t Next(int32_t max) = 0;
    // Gives 0 or more, and less than 1.
    virtual double NextDouble() = 0;
    virtual void NextBytes(std::span<uint8_t> buffer) = 0;
};

class SeededRandom : public RandomSource {
public:
    SeededRandom();
    explicit SeededRandom(int32_t seed);
    int32_t Next() override;
    int32_t Next(int32_t min, int32_t max) override;
    int32_t Next(int32_t max) override;
    double NextDouble() override;
    void NextBytes(std::span<uint8_t> buffer) override;

private:
    uint64_t Draw();
    uint64_t _state;
};

// The shared generator of pictures and sounds, never of a battle: the rules own their generators.
class Random {
public:
    static void Seed(int32_t seed);
    // The upper limit is excluded, and an empty range gives the lower one.
    static int32_t Range(int32_t min, int32_t max);
    // Both limits are included.
    static float Range(float min, float max);
    // Gives 0 to 1, both included.
    static float Unit();
    static Vector2 InsideUnitCircle();
    static Vector3 InsideUnitSphere();
    static Vector3 OnUnitSphere();
};

} // namespace orvanta
