/*
 * Finds the settings behind a model's property component. Each of the three accessors passes its
 * handle to one helper, which falls back on an object with default values, so callers never have
 * to deal with an empty handle.
 */
#include "visuals/controllers/ObjectPropertiesCommon.h"

#include "engine/base/Enums.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<ObjectPropertiesScriptableObjectCommon> registeredCommon;
static const Registered<ObjectPropertiesScriptableObjectUnit> registeredUnit;
static const Registered<ObjectPropertiesScriptableObjectBuilding> registeredBuilding;
static const Registered<ObjectPropertiesCommon> registered;

ObjectPropertiesScriptableObjectCommon::~ObjectPropertiesScriptableObjectCommon() = default;
ObjectPropertiesScriptableObjectUnit::~ObjectPropertiesScriptableObjectUnit() = default;
ObjectPropertiesScriptableObjectBuilding::~ObjectPropertiesScriptableObjectBuilding() = default;
ObjectPropertiesCommon::~ObjectPropertiesCommon() = default;

// The static object exists once per holder type and lives until the program ends, which is why a
// reference to it can be returned.
template <class Holder> static const Holder& HolderOr(const Handle<Holder>& holder) {
    static const Holder defaults;
    return holder ? *holder : defaults;
}

const ObjectPropertiesScriptableObjectCommon& ObjectPropertiesCommon::Common() const {
    return HolderOr(PropHolderCommon);
}
const ObjectPropertiesScriptableObjectUnit& ObjectPropertiesCommon::Unit() const {
    return HolderOr(PropHolderUnit);
}
const ObjectPropertiesScriptableObjectBuilding& ObjectPropertiesCommon::Building() const {
    return HolderOr(PropHolderBuilding);
}

std::string ObjectPropertiesCommon::ModelMovementAlgorithmName() const {
    const auto algorithm = Common().ModelMovementAlgorithm;
    // None becomes an empty string instead of its own name, so callers can test for "no algorithm"
    // with empty().
    return algorithm == CommonHolder::MovementAlgorithmEnum::None ? "" : std::string(NameOf(algorithm));
}

} // namespace orvanta
