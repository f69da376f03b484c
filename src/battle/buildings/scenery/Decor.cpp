/*
 * Registers decorations and gives them the Decor prefab type; other behaviour comes from the base
 * building.
 */
#include "battle/buildings/scenery/Decor.h"

#include "engine/base/ClassInfo.h"
#include "render/pools/ObjectsPool.h"

namespace orvanta {

static const Registered<Decor> registered;

Decor::~Decor() = default;

ObjectPrefabType Decor::GetPrefabType() const {
    return ObjectPrefabType::Decor;
}

} // namespace orvanta
