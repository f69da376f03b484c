#include "visuals/controllers/HeroViewControllerBase.h"

#include "engine/scene/Fields.h"
#include "render/managers/UnitDeathEffectHolder.h"

namespace orvanta {

static const Registered<HeroViewControllerBase> registeredHeroViewControllerBase;
static const Registered<HeroWithCloakViewControllerBase> registeredHeroWithCloakViewControllerBase;
static const Registered<HeroWithFirstAttackViewControllerBase> registeredHeroWithFirstAttackViewControllerBase;

HeroViewControllerBase::~HeroViewControllerBase() = default;
HeroWithCloakViewControllerBase::~HeroWithCloakViewControllerBase() = default;
HeroWithFirstAttackViewControllerBase::~HeroWithFirstAttackViewControllerBase() = default;

} // namespace orvanta
