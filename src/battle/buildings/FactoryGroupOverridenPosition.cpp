/*
 * Stores a preset's position and rotation on a group building and then brings the building and its
 * model in line with them.
 */
#include "battle/buildings/FactoryGroupOverridenPosition.h"

#include "battle/buildings/BuilderMapObject.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace orvanta {

IFactoryGroupOverridenPositionUser::~IFactoryGroupOverridenPositionUser() = default;

void FactoryGroupOverridenPositionUserHelper::ApplyOverridenPosition(IFactoryGroupOverridenPositionUser& obj,
                                                                     const Vector3& overriddenPosition,
                                                                     int32_t overriddenRotation) {
    // Stored before the calls below, so that a getter which reads the overrides already answers
    // with the new values.
    obj.OverriddenPosition = overriddenPosition;
    obj.OverriddenRotation = overriddenRotation;
    // The interface is not derived from BuilderMapObject, so this casts across to the object's
    // other base; an object without that base makes the reference cast throw std::bad_cast.
    auto& building = dynamic_cast<BuilderMapObject&>(obj);
    if (SceneObject* view = building.GameObject()) view->GetTransform().SetPosition(overriddenPosition);
    building.SyncModelPositionWithPosition();
    building.UpdateRotation();
}

} // namespace orvanta
