/*
 * Lays out a base on a grid of cells. A constructor marks the walls first, either as rings worked
 * out from a count or from given cells, and Place then scans the grid for the free square with the
 * highest merit. Both share the grid of taken cells, and the outer ring set by the constructor
 * decides what Merit counts as exposed. Earlier placements push later ones of the same role away,
 * so the order of the calls changes the result.
 */
#include "practice/worlds/BaseLayout.h"

#include "engine/base/Error.h"

namespace orvanta {
namespace {

constexpr int32_t smallestRing = 4, innerRing = 5, largestRing = 13, firstWithInnerRing = 11;
constexpr float towerSpacing = 7; // Towers reach 9 cells or more, so neighbours at this distance still help.

int32_t WallsOfRing(int32_t half) {
    // With half = 4 a ring spans the cells -5 to 4, ten to a side: 4 * 10 less 4 shared corners is
    // 36, or 8 * 4 + 4.
    return 8 * half + 4;
}

} // namespace

BaseLayout::BaseLayout(int32_t walls, int32_t seed) : _chance(seed) {
    if (walls < WallsOfRing(smallestRing)) return;
    // Both rings must be affordable, which takes 44 + 92 = 136 walls. The outer one then gets (136
    // - 44 - 4) / 8 = 11 and stays clear of the inner one.
    const bool hasInnerRing = walls >= WallsOfRing(innerRing) + WallsOfRing(firstWithInnerRing);
    if (hasInnerRing) AddRing(innerRing);
    _outerRing = std::min((walls - static_cast<int32_t>(_walls.size()) - 4) / 8, largestRing);
    AddRing(_outerRing);
    // What is left divides the yard between the rings, so that one breach does not open all of it.
    if (!hasInnerRing || walls - static_cast<int32_t>(_walls.size()) < 4 * (_outerRing - innerRing - 1)) return;
    for (int32_t step = innerRing + 1; step < _outerRing; ++step) {
        AddWall(step, 0);
        AddWall(-1, step);
        AddWall(-step - 1, -1);
        AddWall(0, -step - 1);
    }
}

BaseLayout::BaseLayout(const std::vector<Cell>& walls, int32_t seed) : _chance(seed) {
    for (const Cell wall : walls) {
        if (std::min(wall.X, wall.Y) < low || std::max(wall.X, wall.Y) >= high)
            throw ArgumentError("situation", "a wall stands outside of the base");
        // Drawn lines may cross, and a cell added twice would count as two walls.
        if (!_taken[Index(wall.X, wall.Y)]) AddWall(wall.X, wall.Y);
        _outerRing = std::clamp(std::max({_outerRing, std::abs(wall.X), std::abs(wall.Y)}), smallestRing, largestRing);
    }
}

void BaseLayout::AddRing(int32_t half) {
    // Each side takes one of its corners and leaves the other to its neighbour, so no cell is
    // added twice.
    for (int32_t step = -half - 1; step < half; ++step) {
        AddWall(step, -half - 1);
        AddWall(half, step);
        AddWall(step + 1, half);
        AddWall(-half - 1, step + 1);
    }
}

void BaseLayout::AddWall(int32_t x, int32_t y) {
    _walls.push_back({x, y});
    _taken[Index(x, y)] = true;
}

int32_t BaseLayout::TakenCells(Cell corner, int32_t size) const {
    int32_t count = 0;
    for (int32_t x = std::max(corner.X, low); x < std::min(corner.X + size, high); ++x) {
        for (int32_t y = std::max(corner.Y, low); y < std::min(corner.Y + size, high); ++y)
            count += _taken[Index(x, y)];
    }
    return count;
}

float BaseLayout::Merit(Cell corner, int32_t size, Role role) const {
    const float x = float(corner.X) + float(size) / 2, y = float(corner.Y) + float(size) / 2;
    const float away = std::max(std::abs(x), std::abs(y)), ring = float(_outerRing);
    // The first step outside costs more than 7 at once, which is the most that spacing can win for
    // a tower.
    const float exposure = away > ring ? away - ring + towerSpacing : 0;
    float room = towerSpacing;
    for (const Placed& other : _placed) {
        if (other.Kind == role) room = std::min(room, std::hypot(other.X - x, other.Y - y));
    }
    const float crowding = float(TakenCells({corner.X - 1, corner.Y - 1}, size + 2));
    switch (role) {
    case Role::Center:
        return -std::hypot(x, y);
    case Role::Tower:
        return room - exposure - std::hypot(x, y) / 2;
    case Role::Treasure:
        return room / 2 - exposure - away;
    case Role::Other:
        return room / 3 - std::hypot(x, y) - crowding / 4;
    case Role::Trap:
        return room - std::abs(away - ring - 2);
    case Role::Scenery:
        return room - std::abs(away - ring - 8) - crowding;
    }
    return 0;
}

float BaseLayout::Nearness(Cell corner, int32_t size, Cell spot) {
    return -std::hypot(float(corner.X + size / 2 - spot.X), float(corner.Y + size / 2 - spot.Y));
}

BaseLayout::Cell BaseLayout::Place(int32_t size, Role role, std::optional<Cell> spot) {
    std::optional<Cell> best;
    float bestMerit = 0;
    for (int32_t x = low; x + size <= high; ++x) {
        for (int32_t y = low; y + size <= high; ++y) {
            if (TakenCells({x, y}, size) > 0) continue;
            // The random part stays below 0.5, so it settles near ties and leaves clear
            // differences alone. With a spot given, no random number is drawn.
            const float merit =
                spot ? Nearness({x, y}, size, *spot) : Merit({x, y}, size, role) + float(_chance.NextDouble()) / 2;
            if (best && merit <= bestMerit) continue;
            best = Cell{x, y};
            bestMerit = merit;
        }
    }
    if (!best) throw InvalidOperationError("the base has no room for all its buildings");
    for (int32_t cell = 0; cell < size * size; ++cell)
        _taken[Index(best->X + cell / size, best->Y + cell % size)] = true;
    _placed.push_back({float(best->X) + float(size) / 2, float(best->Y) + float(size) / 2, role});
    // This is the middle cell in whole numbers: a building of size 3 with its corner at 5 is
    // reported at 6.
    return {best->X + size / 2, best->Y + size / 2};
}

} // namespace orvanta
