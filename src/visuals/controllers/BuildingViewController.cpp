#include "visuals/controllers/BuildingViewController.h"

#include "engine/scene/Fields.h"
#include "views/battle/DamageEffectHelper.h"
#include "visuals/destruction/BuildingDestroyDescHolder.h"
#include "visuals/destruction/DestructionConfig.h"

namespace orvanta {

static const Registered<BuildingViewController> registered;

BuildingViewController::~BuildingViewController() = default;

BuildingViewController::BuildingViewController() = default;

} // namespace orvanta
