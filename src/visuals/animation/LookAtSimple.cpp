/*
 * Turns its object towards TrTarget on enabling and in each frame; without a target the rotation
 * stays.
 */
#include "visuals/animation/LookAtSimple.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<LookAtSimple> registered;

LookAtSimple::~LookAtSimple() = default;

void LookAtSimple::OnFrame() {
    if (TrTarget) GetTransform().LookAt(TrTarget->Position());
}

} // namespace orvanta
