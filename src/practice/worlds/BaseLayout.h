#pragma once

#include "engine/base/Random.h"

namespace orvanta {

// Finds places for the buildings of a base as a careful player would: closed walls, the stores behind them, towers
// spread so that they cover each other, and the rest around it all.
class BaseLayout {
public:
    struct Cell {
        int32_t X = 0, Y = 0;
    };
    enum class Role { Center, Tower, Treasure, Other, Trap, Scenery }; // best placed in this order

    BaseLayout(int32_t walls, int32_t seed); // uses as many of the walls as close a ring
    BaseLayout(const std::vector<Cell>& walls, int32_t seed);

    const std::vector<Cell>& Walls() const { return _walls; }
    // An error says when there is no room left. Who is given a spot stands as near to it as others let him.
    Cell Place(int32_t size, Role role, std::optional<Cell> spot = {});

private:
    static constexpr int32_t low = -20, high = 19; // nothing can be built outside of these
    struct Placed {
        float X, Y;
        Role Kind;
    };
    void AddRing(int32_t half);
    void AddWall(int32_t x, int32_t y);
    int32_t TakenCells(Cell corner, int32_t size) const;
    float Merit(Cell corner, int32_t size, Role role) const;
    static float Nearness(Cell corner, int32_t size, Cell spot);
    static size_t Index(int32_t x, int32_t y) { return size_t((x - low) * (high - low) + y - low); }

    SeededRandom _chance;
    std::vector<bool> _taken = std::vector<bool>(size_t((high - low) * (high - low)));
    std::vector<Cell> _walls;
    std::vector<Placed> _placed;
    int32_t _outerRing = 4; // half the width of what lies within
};

} // namespace orvanta
