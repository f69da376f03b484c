/*
 * Offers tools one place to subscribe to touches and a typed search along a ray. The handlers are
 * called with what the drag control reports and fire the public events, while the search walks the
 * hit objects from near to far and keeps those that lead to the wanted component.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Transform.h"
#include "visuals/camera/ISelectableSceneObject.h"

namespace orvanta {

// Where tools hear of touches, and ask what a tap has hit. Disabled, it is silent while the camera still pans.
class CameraRaycastControl : public Component {
public:
    ~CameraRaycastControl() override;
    void OnEnable() override;
    void OnDisable() override;

    Event<const Vector3&> OnRaycastHitCallback; // a tap
    Event<const Ray&, float> OnRaycastHit;      // the same
    Event<const Vector3&> OnDragCallback, OnStationaryCallback, OnTouchDownCallback, OnAutoTouchCallback,
        OnPreIdleCallback;
    // Fed by ray events of the drag control's own, apart from the tap that fires OnRaycastHit.
    Event<const Ray&, float> OnRaycastHitWithRayParamCallback, OnTouchDownHitWithRayParamCallback;
    Event<> OnTouchEndedCallback, OnAnyTouchEndedCallback;

    void OnTouch(const Ray& ray, float distance);
    // For a tap known only by its point: listeners of OnRaycastHit, who need a ray, do not hear of
    // it.
    void OnTouch(const Vector3& hit) { OnRaycastHitCallback(hit); }
    void OnDrag(const Vector3& hit);
    void OnStationary(const Vector3& hit) { OnStationaryCallback(hit); }
    void OnTouchDown(const Vector3& hit) { OnTouchDownCallback(hit); }
    void OnAutoTouch(const Vector3& hit) { OnAutoTouchCallback(hit); }
    void OnPreIdle(const Vector3& hit) { OnPreIdleCallback(hit); }
    void OnRaycastHitWithRayParam(const Ray& ray, float distance) { OnRaycastHitWithRayParamCallback(ray, distance); }
    void OnTouchDownHitWithRayParam(const Ray& ray, float distance) {
        OnTouchDownHitWithRayParamCallback(ray, distance);
    }
    void OnTouchEnded() { OnTouchEndedCallback(); }
    void OnAnyTouchEnded() { OnAnyTouchEndedCallback(); }

    Vector3 GetRaycastFromCenter() const;

    // The nearest first; an object with several colliders may come several times.
    static std::vector<ISelectableSceneObject*> CastSelectable(const Ray& ray) {
        return Raycast<ISelectableSceneObject>(ray);
    }
    // Objects that lead to no T are skipped, so the result can be empty. Duplicates stay: two
    // colliders under one T give that T twice, and a caller who counts must remove them.
    template <class T> static std::vector<T*> Raycast(const Ray& ray) {
        std::vector<T*> found;
        for (const SceneObject* object : ObjectsAlong(ray))
            if (T* component = object->GetComponentAbove<T>()) found.push_back(component);
        return found;
    }

private:
    // Not a template, which keeps the physics query and the sorting out of this header.
    static std::vector<SceneObject*> ObjectsAlong(const Ray& ray);
    // True adds the handlers and false removes them; OnEnable and OnDisable call it in pairs.
    void Listen(bool listen);

    BOOST_DESCRIBE_CLASS(CameraRaycastControl, (Component), (), (), ())
};

} // namespace orvanta
