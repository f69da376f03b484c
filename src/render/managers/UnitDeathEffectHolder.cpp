/*
 * Registers the two data asset types through static objects, and loads the settings for death
 * effects from their fixed resource path whenever they are asked for.
 */
#include "render/managers/UnitDeathEffectHolder.h"

#include "engine/draw/Texture.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"

namespace orvanta {

static const Registered<SkinIdHolder> registeredSkin;
static const Registered<UnitDeathEffectHolder> registered;

SkinIdHolder::~SkinIdHolder() = default;
UnitDeathEffectHolder::~UnitDeathEffectHolder() = default;

UnitDeathEffectHolder* UnitDeathEffectHolder::Instance() {
    return Resources::Load<UnitDeathEffectHolder>(INSTANCE_PATH);
}

} // namespace orvanta
