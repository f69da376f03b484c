/*
 * Gives the seven settings types their registration objects and destructors; their data and
 * defaults stand in the header.
 */
#include "visuals/controllers/EffectPropHolders.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

// These are namespace-scope objects, so they are constructed at program start-up without any call.
// A type added to the header needs its own line here as well as a destructor below.
static const Registered<ThorShotPropHolder> registeredThorShotPropHolder;
static const Registered<TorusSpawnParticlePropHolder> registeredTorusSpawnParticlePropHolder;
static const Registered<LaserShotEffectScriptableObjectPropHolder> registeredLaserShotEffectScriptableObjectPropHolder;
static const Registered<LaserShotEffectTransformHolder> registeredLaserShotEffectTransformHolder;
static const Registered<HerculesPropHolder> registeredHerculesPropHolder;
static const Registered<WallTrapPropHolder> registeredWallTrapPropHolder;
static const Registered<BoostAnimationProperties> registeredBoostAnimationProperties;

// Defined in this file because the header declares them without a body; Transform.h is included
// for the Handle members.
ThorShotPropHolder::~ThorShotPropHolder() = default;
TorusSpawnParticlePropHolder::~TorusSpawnParticlePropHolder() = default;
LaserShotEffectScriptableObjectPropHolder::~LaserShotEffectScriptableObjectPropHolder() = default;
LaserShotEffectTransformHolder::~LaserShotEffectTransformHolder() = default;
HerculesPropHolder::~HerculesPropHolder() = default;
WallTrapPropHolder::~WallTrapPropHolder() = default;
BoostAnimationProperties::~BoostAnimationProperties() = default;

} // namespace orvanta
