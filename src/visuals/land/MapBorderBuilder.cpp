#include "visuals/land/MapBorderBuilder.h"

#include "engine/draw/Mesh.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<MapBorderPatternHolder> registeredMapBorderPatternHolder;
static const Registered<MapBorderBuilder> registeredMapBorderBuilder;

MapBorderPatternHolder::~MapBorderPatternHolder() = default;
MapBorderBuilder::~MapBorderBuilder() = default;

} // namespace orvanta
