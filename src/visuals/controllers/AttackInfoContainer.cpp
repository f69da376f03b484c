#include "visuals/controllers/AttackInfoContainer.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<ObjectPropertiesAttackInfo> registeredObjectPropertiesAttackInfo;
static const Registered<ObjectPropertiesAttackTransform> registeredObjectPropertiesAttackTransform;

ObjectPropertiesAttackInfo::~ObjectPropertiesAttackInfo() = default;
ObjectPropertiesAttackTransform::~ObjectPropertiesAttackTransform() = default;

} // namespace orvanta
