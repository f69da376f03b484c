#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class RectTransform;

// Keeps a bubble at a place of the world, facing the camera. The BubbleRotator sorts and scales them.
class BubblesRotation : public Component {
public:
    ~BubblesRotation() override;
    void OnCreate() override;
    void OnEnable() override;
    void OnLateFrame() override { SetUIPosition(); }
    void OnDisable() override;

    int32_t LastSortIndex = -1; // among the bubbles; -1: not yet sorted
    float MinScale = 0.015f, MaxScale = 0.033f;
    Vector3 no_obj_transform_position, bubble_offset; // the first counts while nothing is followed
    bool AutoScaling = true;

    Transform* obj_transform() const { return m_parentTransform.Get(); }
    void SetObjTransform(Transform* followed);
    RectTransform* rectTransform() const;
    bool ParentExist() const { return m_parentExist; }
    const Vector3& InitialScale() const { return _initialScale; }
    float DistanceToCamera() const { return _distanceToCamera; }
    void SetDistanceToCamera(float distance) { _distanceToCamera = distance - _deltaDistance; }
    // The farther bubble comes first, but for the ones in front of all others.
    int32_t CompareTo(const BubblesRotation* other) const;
    void SetUIPosition();

    // The widget's bubble follows nothing any more.
    static void Detach(const Component& widget);
    // A selected object's buttons must not lie below the words of its neighbours.
    static void SetInFront(const Component& widget, bool isInFront);

private:
    Handle<Transform> m_parentTransform;
    bool m_parentExist = false, _isInFront = false;
    Vector3 _initialScale{1, 1, 1};
    float _deltaDistance = 0, _distanceToCamera = 0; // the first lets it sort as if it were nearer

    BOOST_DESCRIBE_CLASS(BubblesRotation, (Component),
                         (MinScale, MaxScale, no_obj_transform_position, bubble_offset, AutoScaling), (),
                         (_deltaDistance))
};

} // namespace orvanta
