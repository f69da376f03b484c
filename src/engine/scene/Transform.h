#pragma once

#include "engine/base/Maths.h"
#include "engine/scene/SceneObject.h"

namespace orvanta {

enum class Space : int32_t { Own, World };

// A point is moved, turned and scaled; a vector turned and scaled; a direction only turned. An axis of scale 0 counts
// as 1 wherever an inverse is taken.
class Transform : public Component { // every object has exactly one; RectTransform derives from it
public:
    Transform();
    ~Transform() override;

    Vector3 Position() const;
    void SetPosition(const Vector3& world);
    Quaternion Rotation() const;
    void SetRotation(const Quaternion& world);
    void SetPositionAndRotation(const Vector3& world, const Quaternion& rotation);
    Vector3 Euler() const; // world; read as 0 to 360
    void SetEuler(const Vector3& degrees);
    Vector3 LocalPosition() const { return _localPosition; }
    void SetLocalPosition(const Vector3& position);
    Quaternion LocalRotation() const { return _localRotation; }
    void SetLocalRotation(const Quaternion& rotation);
    Vector3 LocalEuler() const;
    void SetLocalEuler(const Vector3& degrees);
    Vector3 LocalScale() const { return _localScale; }
    void SetLocalScale(const Vector3& scale);
    Vector3 WorldScale() const; // each axis by itself
    void ResetLocal();          // position 0, no rotation, scale 1

    Vector3 Right() const;
    Vector3 Up() const;
    Vector3 Forward() const;
    void LookAt(const Vector3& point, const Vector3& up = {0, 1, 0});
    void Translate(const Vector3& way, Space space = Space::Own);
    void Rotate(const Vector3& axis, float degrees, Space space = Space::Own);
    void RotateAround(const Vector3& point, const Vector3& axis, float degrees); // world

    Vector3 ToWorldPoint(const Vector3& local) const;
    Vector3 ToLocalPoint(const Vector3& world) const;
    Vector3 ToWorldVector(const Vector3& local) const;
    Vector3 ToLocalVector(const Vector3& world) const;
    Vector3 ToWorldDirection(const Vector3& local) const;
    Vector3 ToLocalDirection(const Vector3& world) const;
    const Matrix4& WorldMatrix() const {
        if (!_isFresh) Refresh();
        return _world;
    }
    uint32_t Revision() const;                 // another number after any move of this node or of one above
    static uint32_t Moves() { return _moves; } // another number after any move of a node that somebody looked at

    Transform* Parent() const { return _parent; }
    void SetParent(Transform* parent, bool keepWorld); // none = scene root
    Transform& Root();
    int32_t ChildCount() const { return int32_t(_children.size()); }
    Transform& Child(int32_t index) const;
    Transform* FindChild(std::string_view nameOrPath) const; // a child by exact name, or "a/b/c"; inactive ones too
    Transform* FindBelow(std::string_view name) const;       // any depth, depth first, inactive ones too
    std::vector<Transform*> AllBelow() const;                // itself first, parents before children
    void DetachChildren();                                   // to the scene root, world places kept
    int32_t SiblingIndex() const;
    void SetSiblingIndex(int32_t index);
    void SetFirstSibling();
    void SetLastSibling();

    // For ui: puts a class derived from Transform in place of the object's plain one.
    // Place, parent, children, instance id and every Handle to it carry over.
    template <class T> static T& TurnInto(SceneObject& object) { return static_cast<T&>(TurnInto(object, New<T>())); }

protected:
    // For classes derived from it, called inside the call that made the change.
    virtual void OnPlaceWritten() {} // the local position was set from outside, by SetPosition or SetParent too
    virtual void OnParentChanged() {}
    virtual void OnChildrenChanged() {}               // one came or went, or their order or activity changed
    void StoreLocalPosition(const Vector3& position); // without OnPlaceWritten

private:
    friend class Lifecycle;
    friend class Scene;
    friend class SceneObject;

    static Transform& TurnInto(SceneObject& object, Ref<Transform> successor);
    std::vector<Transform*>* Siblings() const; // none while it stands outside of all lists
    void Leave();
    void Enter(Transform* parent, Scene* scene);
    void MarkMoved();
    void Refresh() const;
    void RefreshRotation() const;
    Vector3 AxisFactors() const;
    void MoveTo(Transform* parent, Scene* scene, bool keepWorld);

    Transform* _parent = nullptr;
    std::vector<Transform*> _children;
    Vector3 _localPosition;
    Quaternion _localRotation;
    Vector3 _localScale{1, 1, 1};
    mutable Matrix4 _world; // good while _isFresh; then all above are fresh too
    mutable Quaternion _worldRotation;
    mutable uint32_t _revision = 0;
    BOOST_DESCRIBE_CLASS(Transform, (Component),
                         (LocalPosition, SetLocalPosition, LocalEuler, SetLocalEuler, LocalScale, SetLocalScale), (),
                         ())
    mutable bool _isFresh = false;
    inline static uint32_t _moves = 0;
    mutable bool _isRotationFresh = false; // a second step: most readers want the matrix alone
    mutable Vector3 _signs{1, 1, 1};       // -1 for an axis that an odd number of negative scales turned round
};

} // namespace orvanta
