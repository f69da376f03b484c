/*
 * Registers the SkinIdHolder asset type and defines its destructor.
 */
#include "render/managers/SkinIdHolder.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<SkinIdHolder> registered;

SkinIdHolder::~SkinIdHolder() = default;

} // namespace orvanta
