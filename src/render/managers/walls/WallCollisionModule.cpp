#include "render/managers/walls/WallCollisionModule.h"

#include "battle/paths/MapGeometry.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Transform.h"
#include "engine/world/Collider.h"

namespace orvanta {

WallCollisionModule::~WallCollisionModule() {
    for (const Handle<BoxCollider>& box : _boxes) {
        if (box) DestroyObject(&box->GetSceneObject());
    }
}

std::vector<WallCollisionModule::Rectangle> WallCollisionModule::CalculateAllRectangles(Grid<bool> map) {
    std::vector<Rectangle> rectangles;
    for (int32_t y = 0; y < map.Height(); ++y) {
        for (int32_t x = 0; x < map.Width(); ++x) {
            if (map(x, y)) rectangles.push_back(FindRectangleDimensionsAndMarkCells(map, x, y));
        }
    }
    return rectangles;
}

// Clears a strip of cells when all of them are used.
static bool Take(Grid<bool>& map, const WallCollisionModule::Rectangle& strip) {
    if (!map.Contains(strip.x + strip.width - 1, strip.y + strip.height - 1)) return false;
    const auto cell = [&](int32_t i) { return map(strip.x + i % strip.width, strip.y + i / strip.width); };
    const int32_t count = strip.width * strip.height;
    for (int32_t i = 0; i < count; ++i) {
        if (!cell(i)) return false;
    }
    for (int32_t i = 0; i < count; ++i) cell(i) = false;
    return true;
}

// It grows by a column and by a row in turn; a direction that has failed once is given up.
WallCollisionModule::Rectangle WallCollisionModule::FindRectangleDimensionsAndMarkCells(Grid<bool>& map, int32_t x,
                                                                                        int32_t y) {
    Rectangle found{x, y};
    map(x, y) = false;
    for (bool widens = true, deepens = true; widens || deepens;) {
        widens = widens && Take(map, {x + found.width, y, 1, found.height});
        if (widens) ++found.width;
        deepens = deepens && Take(map, {x, y + found.height, found.width, 1});
        if (deepens) ++found.height;
    }
    return found;
}

void WallCollisionModule::RebuildCollision(const Grid<bool>& in_refCellUsageMap) {
    const std::vector<Rectangle> rectangles = CalculateAllRectangles(in_refCellUsageMap);
    _usedBoxes = rectangles.size();
    _boxes.resize(std::max(_boxes.size(), _usedBoxes));
    for (size_t i = 0; i < _usedBoxes; ++i) ApplyRectangle(i, rectangles[i]);
    SetVisible(_visibleState);
}

void WallCollisionModule::ApplyRectangle(size_t index, const Rectangle& rectangle) {
    Handle<BoxCollider>& box = _boxes[index];
    if (!box) box = &SceneObject::Create(Format("WallCollisionBox_{0}", index)).AddComponent<BoxCollider>();
    const auto [x, y, width, height] = rectangle;
    box->GetTransform().SetPosition({MapGeometry::MapOffset + x - 0.5f, 0, MapGeometry::MapOffset + y - 0.5f});
    box->SetSize({width - WALL_SIZE_REDUCTION, COLLISION_HEIGHT, height - WALL_SIZE_REDUCTION});
    box->SetCenter({width * 0.5f - 0.5f, COLLISION_HEIGHT / 2, height * 0.5f - 0.5f});
}

void WallCollisionModule::SetVisible(VisibleState in_state) {
    _visibleState = in_state;
    for (size_t i = 0; i < _boxes.size(); ++i) {
        if (_boxes[i]) _boxes[i]->GetSceneObject().SetActive(i < _usedBoxes && in_state == VisibleState::SHOW);
    }
}

} // namespace orvanta
