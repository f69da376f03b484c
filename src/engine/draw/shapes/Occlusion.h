#pragma once

#include "engine/draw/shapes/ShapeModel.h"

namespace orvanta {

// How much of the sky a point of a model sees, asked of a coarse grid of the cells that its surfaces touch.
class Occlusion {
public:
    explicit Occlusion(const ShapeModel& model);
    float OpenAt(const Vector3& place, const Vector3& normal) const; // 0 to 1

private:
    Vector3 InCells(const Vector3& place) const { return (place - _low) / _cell; }
    int64_t IndexOf(const Vector3& inCells) const; // -1: outside
    void Fill(const Vector3& a, const Vector3& b, const Vector3& c);

    Vector3 _low, _sides;
    float _cell = 1, _ground = -INFINITY;
    std::vector<bool> _isFilled; // empty: the model wants no occlusion
};

} // namespace orvanta
