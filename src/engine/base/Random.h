#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

class RandomSource {
public:
    virtual ~RandomSource();
    virtual int32_t Next() = 0;                         // [0, largest)
    virtual int32_t Next(int32_t min, int32_t max) = 0; // max excluded
    virtual int32_t Next(int32_t max) = 0;
    virtual double NextDouble() = 0; // [0, 1)
    virtual void NextBytes(std::span<uint8_t> buffer) = 0;
};

class SeededRandom : public RandomSource {
public:
    SeededRandom(); // a fresh seed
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
    static int32_t Range(int32_t min, int32_t max); // max excluded; an empty range gives min
    static float Range(float min, float max);       // both included
    static float Unit();                            // [0, 1]
    static Vector2 InsideUnitCircle();
    static Vector3 InsideUnitSphere();
    static Vector3 OnUnitSphere();
};

} // namespace orvanta
