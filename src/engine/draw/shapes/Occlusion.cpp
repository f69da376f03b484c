/*
 * Estimates how open the surroundings of a surface point are. The constructor marks the grid cells
 * that the model's triangles touch; OpenAt then walks a fixed set of directions through that grid
 * and averages how far each gets. Work is done in units of cells, with the box's low corner as the
 * origin. A model without a reach or a finite size leaves the grid empty, and its points count as
 * fully open.
 */
#include "engine/draw/shapes/Occlusion.h"

namespace orvanta {

namespace {

constexpr int32_t Rays = 40, Steps = 12;
constexpr float MostCells = 250; // along one side

const std::array<Vector3, Rays>& Ways() { // spread evenly over a ball, by the golden angle
    static const std::array<Vector3, Rays> ways = [] {
        std::array<Vector3, Rays> all;
        for (int32_t i = 0; i < Rays; ++i) {
            // The heights run from 0.975 down to -0.975, so the root never meets a negative
            // number.
            const float y = 1 - float(2 * i + 1) / Rays, radius = std::sqrt(1 - y * y), angle = float(i) * 2.39996f;
            all[size_t(i)] = {std::cos(angle) * radius, y, std::sin(angle) * radius};
        }
        return all;
    }();
    return ways;
}

} // namespace

Occlusion::Occlusion(const ShapeModel& model) {
    const Bounds box = model.Box();
    const Vector3 size = box.extents * 2;
    if (model.OcclusionReach <= 0 || !std::isfinite(Length(size))) return;
    _low = box.center - box.extents;
    // A reach of 0.6 asks for cells of 0.05. A model 50 long raises that to 50 / 250 = 0.2, which
    // bounds the memory.
    _cell = std::max(model.OcclusionReach / Steps, std::max({size.x, size.y, size.z}) / MostCells);
    // The extra cells keep corners on the box's high side inside the grid.
    _sides = {std::floor(size.x / _cell) + 2, std::floor(size.y / _cell) + 2, std::floor(size.z / _cell) + 2};
    // Height 0 of the model, in cells. Without ground it stays at minus infinity, which no point
    // falls below.
    if (model.HasGround) _ground = -_low.y / _cell;
    _isFilled.resize(size_t(_sides.x) * size_t(_sides.y) * size_t(_sides.z));
    const std::vector<ShapeCorner>& corners = model.Corners;
    // Each three corners make a triangle, so their number has to be a multiple of three.
    for (size_t i = 0; i < corners.size(); i += 3)
        Fill(InCells(corners[i].Place), InCells(corners[i + 1].Place), InCells(corners[i + 2].Place));
}

int64_t Occlusion::IndexOf(const Vector3& at) const {
    // Written as a negated whole so that a NaN also ends up outside.
    if (!(at.x >= 0 && at.y >= 0 && at.z >= 0 && at.x < _sides.x && at.y < _sides.y && at.z < _sides.z)) return -1;
    return (int64_t(at.x) * int64_t(_sides.y) + int64_t(at.y)) * int64_t(_sides.z) + int64_t(at.z);
}

// Bevels are long and thin, so each row of points is only as dense as its own length asks.
void Occlusion::Fill(const Vector3& a, const Vector3& b, const Vector3& c) {
    // About 1.3 points to a cell leave few gaps; the added 1 keeps the divisions below from
    // meeting zero.
    const auto stepsOver = [](float cells) { return int32_t(std::min(cells * 1.3f, 3 * MostCells)) + 1; };
    const int32_t rows = stepsOver(std::max(Length(b - a), Length(c - a)));
    const float width = Length(c - b);
    for (int32_t row = 0; row <= rows; ++row) {
        const float share = float(row) / float(rows);
        const int32_t count = stepsOver(width * share);
        const Vector3 step = (c - b) * (share / float(count));
        Vector3 at = a + (b - a) * share;
        for (int32_t i = 0; i <= count; ++i, at += step)
            if (const int64_t index = IndexOf(at); index >= 0) _isFilled[size_t(index)] = true;
    }
}

float Occlusion::OpenAt(const Vector3& place, const Vector3& normal) const {
    if (_isFilled.empty()) return 1;
    // The start has to be clear of its own surface.
    const Vector3 start = InCells(place) + normal * 1.5f;
    float open = 0, all = 0;
    for (const Vector3& way : Ways()) {
        const float weight = Dot(way, normal);
        // Ways along or behind the surface would mostly meet the surface itself. The normal has to
        // be of unit length for this limit to hold.
        if (weight < 0.15f) continue;
        int32_t step = 1;
        for (Vector3 at = start + way; step < Steps; ++step, at += way)
            if (const int64_t index = IndexOf(at); at.y < _ground || (index >= 0 && _isFilled[size_t(index)])) break;
        // Squared, so near obstacles darken most: stopped at step 6 a way counts 36 / 144 = 0.25,
        // and unhindered 1.
        open += weight * float(step * step) / (Steps * Steps);
        all += weight;
    }
    return all > 0 ? open / all : 1;
}

} // namespace orvanta
