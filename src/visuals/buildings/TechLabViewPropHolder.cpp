/*
 * Registers the settings asset and the component with the projector's parts during static
 * initialisation, and defines their destructors where the types that the header only
 * forward-declares are included.
 */
#include "visuals/buildings/TechLabViewPropHolder.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/animation/UVAnimationMover.h"

namespace orvanta {

static const Registered<TechLabViewScriptableObjectPropHolder> registeredTechLabViewScriptableObjectPropHolder;
static const Registered<TechLabViewEffectHolder> registeredTechLabViewEffectHolder;

TechLabViewScriptableObjectPropHolder::~TechLabViewScriptableObjectPropHolder() = default;
TechLabViewEffectHolder::~TechLabViewEffectHolder() = default;

} // namespace orvanta
