#pragma once
// Views that compete for the one rendering camera, and the places they follow.
#include "engine/base/Maths.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"

namespace orvanta {

class FollowBody;
class Transform;

class VirtualCamera : public Component {
public:
    ~VirtualCamera() override;

    int32_t Priority() const { return _priority; }
    void SetPriority(int32_t priority);
    float FieldOfView() const { return _fieldOfView; }
    void SetFieldOfView(float verticalDegrees) { _fieldOfView = verticalDegrees; }
    float NearClip() const { return _nearClip; }
    void SetNearClip(float distance) { _nearClip = distance; }
    float FarClip() const { return _farClip; }
    void SetFarClip(float distance) { _farClip = distance; }
    Handle<Transform> Follow() const { return _follow; }
    void SetFollow(Handle<Transform> target) { _follow = target; }
    Handle<Transform> LookAt() const { return _lookAt; }
    void SetLookAt(Handle<Transform> target) { _lookAt = target; }
    FollowBody* Body() const; // none when the object has no such component

    void EngineSwitched(bool on) override;
    static void StepAll(); // MotionSteps: groups, cameras, brains

private:
    BOOST_DESCRIBE_CLASS(VirtualCamera, (Component),
                         (Priority, SetPriority, FieldOfView, SetFieldOfView, NearClip, SetNearClip, FarClip,
                          SetFarClip, Follow, SetFollow, LookAt, SetLookAt),
                         (), ())
    friend class CameraBrain;
    void Place();

    int32_t _priority = 10;
    float _fieldOfView = 60, _nearClip = 0.3f, _farClip = 1000;
    Handle<Transform> _follow, _lookAt;
    int64_t _raised = 0; // the later one wins among equal priorities
};

class FollowBody : public Component { // keeps a virtual camera at a distance from what it follows
public:
    ~FollowBody() override;
    const Vector3& Offset() const { return _offset; }
    void SetOffset(const Vector3& offset) { _offset = offset; }
    bool InTargetSpace() const { return _inTargetSpace; }
    void SetInTargetSpace(bool inTargetSpace) { _inTargetSpace = inTargetSpace; }

private:
    BOOST_DESCRIBE_CLASS(FollowBody, (Component), (Offset, SetOffset, InTargetSpace, SetInTargetSpace), (), ())
    Vector3 _offset;
    bool _inTargetSpace = false;
};

class CameraBrain : public Component { // on the rendering camera
public:
    ~CameraBrain() override;
    VirtualCamera* Live() const;
    void EngineSwitched(bool on) override;

private:
    BOOST_DESCRIBE_CLASS(CameraBrain, (Component), (), (), ())
    friend class VirtualCamera;
    void ShowLive();
};

struct TargetGroupMember {
    Handle<Transform> Target;
    float Weight = 1;
    float Radius = 0;
};
BOOST_DESCRIBE_STRUCT(TargetGroupMember, (), (Target, Weight, Radius))

class TargetGroup : public Component { // stands in the weighted centre of its members
public:
    ~TargetGroup() override;
    const std::vector<TargetGroupMember>& Members() const { return _members; }
    void SetMembers(std::vector<TargetGroupMember> members) { _members = std::move(members); }
    void Add(Transform& target, float weight, float radius);
    void Remove(const Transform& target);
    Vector3 Center() const; // of the sphere around all members
    void EngineSwitched(bool on) override;

private:
    BOOST_DESCRIBE_CLASS(TargetGroup, (Component), (Members, SetMembers), (), ())
    friend class VirtualCamera;
    void Place();
    std::vector<TargetGroupMember> _members;
};

} // namespace orvanta
