#pragma once

#include "engine/base/Ref.h"
#include "model/world/ResourceType.h"

namespace orvanta {

class MapObject;

struct ResourceObjectPair { // The object uses up this resource, so bots carry it there.
    Ref<MapObject> Obj;
    ResourceType Resource = ResourceType::none;
};

} // namespace orvanta
