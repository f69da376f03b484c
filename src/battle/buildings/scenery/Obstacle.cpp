/*
 * Registers obstacles and gives them the Obstacle prefab type. Those of the VideoObstacle class
 * skip the base's progress bubble update, the others go through it.
 */
#include "battle/buildings/scenery/Obstacle.h"

#include "battle/objects/ObjectHelpers.h"
#include "engine/base/ClassInfo.h"
#include "render/pools/ObjectsPool.h"

namespace orvanta {

using namespace objects;

static const Registered<Obstacle> registered;

Obstacle::~Obstacle() = default;

ObjectPrefabType Obstacle::GetPrefabType() const {
    return ObjectPrefabType::Obstacle;
}

void Obstacle::UpdateProgressBubble() {
    if (ClassId() != ClassIds::VideoObstacle) BuilderMapObject::UpdateProgressBubble();
}

} // namespace orvanta
