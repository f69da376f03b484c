/*
 * Loads the map asset by its fixed resource name and rebuilds the lookup table from the serialized
 * list, clearing it first so that removed names vanish.
 */
#include "render/pools/ResourcesMap.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"

namespace orvanta {

static const Registered<ResourcesMap> registered;

ResourcesMap::~ResourcesMap() = default;

ResourcesMap* ResourcesMap::Load() {
    return Resources::Load<ResourcesMap>(PATH_TO_RESOURCES_MAP);
}

void ResourcesMap::UpdateMap() {
    _map.Clear();
    for (const ResourcesMapPair& pair : map) _map.Set(pair.name, pair.path);
}

} // namespace orvanta
