/*
 * Picks one of the competing virtual cameras and copies its view to the rendering camera.
 * Components enter a list of their kind when they are switched on and leave it when switched off,
 * and StepAll walks these lists: groups move to their members, cameras to their targets, then
 * brains show the winner. The winner has the highest priority, and among equals the one raised
 * last.
 */
#include "engine/motion/VirtualCamera.h"

#include "engine/draw/Camera.h"
#include "engine/motion/ActiveList.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<VirtualCamera> registered;
static const Registered<FollowBody> registeredBody;
static const Registered<CameraBrain> registeredBrain;
static const Registered<TargetGroup> registeredGroup;

namespace {

ActiveList<VirtualCamera> cameras;
ActiveList<CameraBrain> brains;
ActiveList<TargetGroup> groups;
// One counter serves all cameras, so no two raises share a number and a tie in priority is always
// decided.
int64_t lastRaised = 0;

} // namespace

VirtualCamera::~VirtualCamera() = default;

void VirtualCamera::EngineSwitched(bool on) {
    if (on)
        cameras.Add(*this);
    else
        cameras.Remove(*this);
    // Switching on counts as a raise: a camera that has just appeared wins over others of its
    // priority.
    if (on) _raised = ++lastRaised;
}

void VirtualCamera::SetPriority(int32_t priority) {
    // Only an increase raises the camera. Going from 10 to 11 and back to 10 keeps the new number,
    // so it still beats the other cameras of priority 10 that were raised before it.
    if (priority > _priority) _raised = ++lastRaised;
    _priority = priority;
}

FollowBody* VirtualCamera::Body() const {
    return GetComponent<FollowBody>();
}

void VirtualCamera::Place() {
    Transform& own = GetTransform();
    FollowBody* body = _follow ? Body() : nullptr;
    if (body) {
        // In target space the offset turns along with the target; otherwise it keeps to the
        // world's axes.
        Vector3 offset = body->InTargetSpace() ? _follow->ToWorldVector(body->Offset()) : body->Offset();
        own.SetPosition(_follow->Position() + offset);
    }
    // This comes after the move, because the direction to the target depends on where the camera
    // stands.
    if (_lookAt) own.LookAt(_lookAt->Position());
}

// The order matters: a camera may follow a group, and a brain copies a camera. Any other order
// would show places of the step before.
void VirtualCamera::StepAll() {
    groups.ForEach([](TargetGroup& group) { group.Place(); });
    cameras.ForEach([](VirtualCamera& camera) { camera.Place(); });
    brains.ForEach([](CameraBrain& brain) { brain.ShowLive(); });
}

FollowBody::~FollowBody() = default;
CameraBrain::~CameraBrain() = default;

void CameraBrain::EngineSwitched(bool on) {
    if (on)
        brains.Add(*this);
    else
        brains.Remove(*this);
}

VirtualCamera* CameraBrain::Live() const {
    VirtualCamera* live = nullptr;
    cameras.ForEach([&](VirtualCamera& camera) {
        auto rank = [](const VirtualCamera& one) { return std::pair(one._priority, one._raised); };
        // Pairs compare priority first: (11, 1) beats (10, 5), which beats (10, 3). The result
        // stays null when no camera is switched on.
        if (!live || rank(camera) > rank(*live)) live = &camera;
    });
    return live;
}

void CameraBrain::ShowLive() {
    VirtualCamera* live = Live();
    Camera* camera = GetComponent<Camera>();
    // With no live camera the rendering camera keeps its last view.
    if (!live || !camera) return;
    const Transform& view = live->GetTransform();
    GetTransform().SetPositionAndRotation(view.Position(), view.Rotation());
    camera->SetFieldOfView(live->FieldOfView());
    camera->SetNearClip(live->NearClip());
    camera->SetFarClip(live->FarClip());
}

TargetGroup::~TargetGroup() = default;

void TargetGroup::EngineSwitched(bool on) {
    if (on)
        groups.Add(*this);
    else
        groups.Remove(*this);
}

void TargetGroup::Add(Transform& target, float weight, float radius) {
    _members.push_back({&target, weight, radius});
}

// A target that was added twice loses both entries.
void TargetGroup::Remove(const Transform& target) {
    std::erase_if(_members, [&](const TargetGroupMember& member) { return member.Target == &target; });
}

// Moves to the weighted mean and ignores radii: members at 0 with weight 1 and at 8 with weight 3
// give 24 / 4 = 6. If no member has a weight above 0, the group stays where it is, which also
// avoids a division by zero.
void TargetGroup::Place() {
    Vector3 sum;
    float weight = 0;
    for (const TargetGroupMember& member : _members) {
        if (!member.Target || member.Weight <= 0) continue;
        sum += member.Target->Position() * member.Weight;
        weight += member.Weight;
    }
    if (weight > 0) GetTransform().SetPosition(sum / weight);
}

// Ignores weights, and gives the group's own position when there are no members. The result can
// depend on the order of the members.
Vector3 TargetGroup::Center() const {
    bool isEmpty = true;
    Vector3 center = GetTransform().Position();
    float radius = 0;
    // The sphere grows just enough to hold each next one.
    for (const TargetGroupMember& member : _members) {
        if (!member.Target) continue;
        Vector3 place = member.Target->Position();
        Vector3 way = place - center;
        float distance = Length(way);
        // The first member replaces the starting sphere, and so does one that encloses everything
        // so far. The exchange stands first so that it runs for each member.
        if (std::exchange(isEmpty, false) || distance + radius <= member.Radius) {
            center = place;
            radius = member.Radius;
        } else if (distance + member.Radius > radius) {
            // The new sphere touches the far sides of both. Radius 1 at 0 and radius 3 at 10 give
            // (10 + 3 + 1) / 2 = 7 around 6, from -1 to 13. The distance is not zero here, since
            // of two spheres with one centre the larger already holds the other.
            float grown = (distance + member.Radius + radius) / 2;
            center += way * ((grown - radius) / distance);
            radius = grown;
        }
    }
    return center;
}

} // namespace orvanta
