#include "visuals/controllers/EffectsControllerBase.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<EffectsControllerBase> registered;

EffectsControllerBase::~EffectsControllerBase() = default;

} // namespace orvanta
