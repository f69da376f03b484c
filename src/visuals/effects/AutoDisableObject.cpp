#include "visuals/effects/AutoDisableObject.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<AutoDisableObject> registered;

AutoDisableObject::~AutoDisableObject() = default;

} // namespace orvanta
