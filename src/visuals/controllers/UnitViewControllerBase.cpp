#include "visuals/controllers/UnitViewControllerBase.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<UnitViewControllerPropHolder> registeredUnitViewControllerPropHolder;
static const Registered<UnitViewControllerBase> registeredUnitViewControllerBase;

UnitViewControllerPropHolder::~UnitViewControllerPropHolder() = default;
UnitViewControllerBase::~UnitViewControllerBase() = default;

} // namespace orvanta
