/*
 * Places a bubble over the object it follows, or at a fixed point, and turns it to the camera in
 * each late frame. While enabled it is listed with the BubbleRotator, which sets its distance and
 * scale and sorts it by CompareTo.
 */
#include "visuals/bubbles/BubblesRotation.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/ui/RectTransform.h"
#include "visuals/bubbles/BubbleRotator.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

static const Registered<BubblesRotation> registered;

BubblesRotation::~BubblesRotation() = default;

static BubbleRotator* Rotator() {
    const UICamera* camera = StaticDependenciesHolder::UICamera.Get();
    return camera ? camera->BubbleRotator.get() : nullptr;
}

void BubblesRotation::OnCreate() {
    _initialScale = GetTransform().LocalScale();
}

void BubblesRotation::OnEnable() {
    if (BubbleRotator* rotator = Rotator()) rotator->AddBubble(*this);
    // OnDisable clears the flag but keeps the handle, so a bubble that is enabled again goes on
    // following the same object.
    m_parentExist = bool(m_parentTransform);
    LastSortIndex = -1;
    SetUIPosition();
}

void BubblesRotation::OnDisable() {
    if (BubbleRotator* rotator = Rotator()) rotator->RemoveBubble(*this);
    m_parentExist = false;
}

void BubblesRotation::SetObjTransform(Transform* followed) {
    m_parentTransform = followed;
    m_parentExist = followed != nullptr;
    // With nothing to follow, the bubble is not moved here; the next SetUIPosition takes it to
    // no_obj_transform_position plus the offset.
    if (!followed) return;
    // The position comes first, because ScaleNew measures the distance from it.
    SetUIPosition();
    BubbleRotator::ScaleNew(*this);
}

void BubblesRotation::Detach(const Component& widget) {
    if (BubblesRotation* follower = widget.GetComponent<BubblesRotation>()) follower->SetObjTransform(nullptr);
}

void BubblesRotation::SetInFront(const Component& widget, bool isInFront) {
    if (BubblesRotation* follower = widget.GetComponent<BubblesRotation>()) follower->_isInFront = isInFront;
}

RectTransform* BubblesRotation::rectTransform() const {
    return RectTransform::Of(&GetTransform());
}

int32_t BubblesRotation::CompareTo(const BubblesRotation* other) const {
    // A positive result sorts this bubble later, and so over the other. One in front wins whatever
    // the distances; otherwise 20 against 30 gives 1, as the nearer comes later.
    if (other && other->_isInFront != _isInFront) return _isInFront ? 1 : -1;
    if (!other || other->_distanceToCamera > _distanceToCamera) return 1;
    return other->_distanceToCamera < _distanceToCamera ? -1 : 0;
}

void BubblesRotation::SetUIPosition() {
    // The bubble stays where it saw its object last.
    if (IsDestroyed() || (m_parentExist && !m_parentTransform)) return;
    Transform& bubble = GetTransform();
    const Vector3 position =
        (m_parentExist ? m_parentTransform->Position() : no_obj_transform_position) + bubble_offset;
    // Writing the same place again would make the canvas mesh its elements anew.
    if (bubble.Position() != position) bubble.SetPosition(position);

    const GameCamera* rig = StaticDependenciesHolder::GameCamera.Get();
    const Camera* camera = rig ? rig->MainCamera() : nullptr;
    if (!camera) return;
    // The direction runs from the camera to the rig, not to the bubble, so all bubbles get the
    // same rotation and stay parallel.
    const Quaternion facing = LookRotation(rig->GetTransform().Position() - camera->GetTransform().Position());
    if (bubble.Rotation() != facing) bubble.SetRotation(facing);
}

} // namespace orvanta
