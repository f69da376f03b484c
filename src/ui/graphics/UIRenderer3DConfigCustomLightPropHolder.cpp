/*
 * Registers the asset type for the light intensities and defines its destructor.
 */
#include "ui/graphics/UIRenderer3DConfigCustomLightPropHolder.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<UIRenderer3DConfigCustomLightPropHolder> registered;

UIRenderer3DConfigCustomLightPropHolder::~UIRenderer3DConfigCustomLightPropHolder() = default;

} // namespace orvanta
