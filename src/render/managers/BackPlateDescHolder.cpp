/*
 * Registers the asset class during static initialization and defines its destructor with Mesh and
 * Material headers included.
 */
#include "render/managers/BackPlateDescHolder.h"

#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<BackPlateDescHolder> registered;

BackPlateDescHolder::~BackPlateDescHolder() = default;

} // namespace orvanta
