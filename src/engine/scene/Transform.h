#pragma once

#include "engine/base/Maths.h"
#include "engine/scene/SceneObject.h"

namespace orvanta {

enum class Space : int32_t { Own, World };

// A point is moved, turned and scaled; a vector turned and scaled; a direction only turned. An axis of scale 0 counts
// as 1 wherever an inverse is taken.
// Every object has exactly one, and RectTransform derives from it.
class Transform : public Component {
public:
    Transform();
    ~Transform() override;

    Vector3 Position() const;
    void SetPosition(const Vector3& world);
    Quaternion Rotation() const;
    void SetRotation(const Quaternion& world);
    void SetPositionAndRotation(const Vector3& world, const Quaternion& rotation);
    // Gives the angles in the world, read as 0 to 360.
    Vector3 Euler() const;
    void SetEuler(const Vector3& degrees);
    Vector3 LocalPosition() const { return _localPosition; }
    void SetLocalPosition(const Vector3& position);
    Quaternion LocalRotation() const { return _localRotation; }
    void SetLocalRotation(const Quaternion& rotation);
    Vector3 LocalEuler() const;
    void SetLocalEuler(const Vector3& degrees);
    Vector3 LocalScale() const { return _localScale; }
    void SetLocalScale(const Vector3& scale);
    Vector3 WorldScale() const;
    // Sets position 0, no rotation and scale 1.
    void ResetLocal();

    Vector3 Right() const;
    Vector3 Up() const;
    Vector3 Forward() const;
    void LookAt(const Vector3& point, const Vector3& up = {0, 1, 0});
    void Translate(const Vector3& way, Space space = Space::Own);
    void Rotate(const Vector3& axis, float degrees, Space space = Space::Own);
    // Takes point and axis in the world.
    void RotateAround(const Vector3& point, const Vector3& axis, float degrees);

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
    // Gives another number after any move of this node or of one above.
    uint32_t Revision() const;
    // Gives another number after any move of a node that somebody looked at.
    static uint32_t Moves() { return _moves; }

    Transform* Parent() const { return _parent; }
    // None stands for the scene root.
    void SetParent(Transform* parent, bool keepWorld);
    Transform& Root();
    int32_t ChildCount() const { return int32_t(_children.size()); }
    Transform& Child(int32_t index) const;
    // Takes the exact name of a direct child, or "a/b/c", and finds inactive ones too.
    Transform* FindChild(std::string_view nameOrPath) const;
    // Looks at any depth, depth first, at inactive ones too.
    Transform* FindBelow(std::string_view name) const;
    // The node itself comes first, and parents stand before children.
    std::vector<Transform*> AllBelow() const;
    // Moves them to the scene root, where they keep their world places.
    void DetachChildren();
    int32_t SiblingIndex() const;
    void SetSiblingIndex(int32_t index);
    void SetFirstSibling();
    void SetLastSibling();

    // For ui: puts a class derived from Transform in place of the object's plain one.
    // Place, parent, children, instance id and every Handle to it carry over.
    template <class T> static T& TurnInto(SceneObject& object) { return static_cast<T&>(TurnInto(object, New<T>())); }

protected:
    // For classes derived from it, called inside the call that made the change.
    // The local position was set from outside, perhaps by SetPosition or SetParent.
    virtual void OnPlaceWritten() {}
    virtual void OnParentChanged() {}
    // A child came or went, or their order or activity changed.
    virtual void OnChildrenChanged() {}
    // Works without OnPlaceWritten.
    void StoreLocalPosition(const Vector3& position);

private:
    friend class Lifecycle;
    friend class Scene;
    friend class SceneObject;

    static Transform& TurnInto(SceneObject& object, Ref<Transform> successor);
    // Gives none while it stands outside of all lists.
    std::vector<Transform*>* Siblings() const;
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
    // Is good while _isFresh is set, and then all above are fresh too.
    mutable Matrix4 _world;
    mutable Quaternion _worldRotation;
    mutable uint32_t _revision = 0;
    BOOST_DESCRIBE_CLASS(Transform, (Component),
                         (LocalPosition, SetLocalPosition, LocalEuler, SetLocalEuler, LocalScale, SetLocalScale), (),
                         ())
    mutable bool _isFresh = false;
    inline static uint32_t _moves = 0;
    // This is a second step, as most readers want the matrix alone.
    mutable bool _isRotationFresh = false;
    // Is -1 for an axis that an odd number of negative scales turned round.
    mutable Vector3 _signs{1, 1, 1};
};

} // namespace orvanta
