#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class GameCamera;
class TouchControl;

// Turns the rig about the ground between two fingers: for that long it is the child of a pivot.
class CameraRotationControl : public Component {
public:
    ~CameraRotationControl() override;
    void OnCreate() override;
    void OnFrame() override;

    float min2FingerDistance = 30, rotateMinForce = 1, rotationSpeed = 0, lerpSpeed = 0;
    bool DragLerpDisabled = false, updateLimits = true, RotationEnabled = true;
    bool rotating = false, rotating_happened = false;

    Quaternion Rotation() const;
    void SetRotation(const Quaternion& rotation);
    void CameraToDefaultRotation() { SetRotation(_defaultRotation); }
    bool ResetToBeforeRotationState(); // leaves the pivot; false when there was none
    void RotatePivot(float delta);

private:
    void BeginTurn(const TouchControl& touches);
    void Turn(float delta);

    Handle<GameCamera> _rig;
    float _rotationLerpY = 0; // degrees of the last step
    Quaternion _defaultRotation;
    Handle<Transform> pivot;
    Vector3 cachedPosition; // below the pivot

    BOOST_DESCRIBE_CLASS(CameraRotationControl, (Component),
                         (min2FingerDistance, rotateMinForce, rotationSpeed, lerpSpeed, updateLimits, RotationEnabled),
                         (), ())
};

} // namespace orvanta
