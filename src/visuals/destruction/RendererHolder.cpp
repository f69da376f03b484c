/*
 * Takes a snapshot of the active renderers below its object; each Init replaces the list, so a
 * renderer switched on later stays out until then.
 */
#include "visuals/destruction/RendererHolder.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<RendererHolder> registered;

RendererHolder::~RendererHolder() = default;

void RendererHolder::Init() {
    const std::vector<Renderer*> found = GetSceneObject().GetComponentsBelow<Renderer>(Search::ActiveOnly);
    AllRenderers.assign(found.begin(), found.end());
}

} // namespace orvanta
