/*
 * Dresses a box that has no moves of its own: both indices go on to the prop holder together with
 * the box's two renderers, and without a holder the box keeps its look.
 */
#include "ui/boxes/NotHarvesterUniversalContainer.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/Fields.h"
#include "visuals/buildings/UniversalContainerPropHolder.h"

namespace orvanta {

static const Registered<NotHarvesterUniversalContainer> registered;

NotHarvesterUniversalContainer::~NotHarvesterUniversalContainer() = default;

void NotHarvesterUniversalContainer::SetupMaterials(int32_t inContainerIndex, int32_t inTagIndex) {
    if (UniversalContainerHolder)
        UniversalContainerHolder->SetupMaterials(ContainerRenderer.Get(), TagRenderer.Get(), inContainerIndex,
                                                 inTagIndex);
}

} // namespace orvanta
