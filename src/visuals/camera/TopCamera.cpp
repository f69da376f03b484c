/*
 * Registers the component and defines its destructor; the header holds the rest.
 */
#include "visuals/camera/TopCamera.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<TopCamera> registered;

TopCamera::~TopCamera() = default;

} // namespace orvanta
