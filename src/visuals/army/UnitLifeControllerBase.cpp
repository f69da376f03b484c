/*
 * Drives a unit's model with a navigation agent and an animator, and holds the table of movement
 * values per unit id. Init takes a table entry and sets up the agent; Release stops the processes
 * before it removes that agent. Walking, turning, idling and playing an animation are coroutines
 * that report how they ended. They take a cancellation token and test it after their waits, since
 * the controller may be gone by then.
 */
#include "visuals/army/UnitLifeControllerBase.h"

#include "core/scene/TransformHelper.h"
#include "engine/world/NavAgent.h"
#include "engine/world/NavMesh.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

static const Registered<UnitLifeControllerBase> registered;

using enum STANDART_ANIMATION_STATE_ENUM;
using Moved = UnitLifeControllerBase::MoveToPointProcessCompliteState;
using Ended = UnitLifeControllerBase::ProcessCompliteState;

// Returns null for an id without an entry. The table is built on the first call and never changes,
// so controllers can keep pointers into it. Rows with fewer values leave the remaining fields at
// their defaults.
const UnitNavMeshDesc* UnitLifeControllerFactory::FindDesc(int32_t unitId) {
    using enum AreaGroupType;
    static const std::map<int32_t, UnitNavMeshDesc> s_unitIdToLifeControllerMap{
        {15, {Ground, 3, 360, 80, 0.5f, 1.5f, 3, 0.6f, 1}},
        {100, {Ground, 2, 720, 200, 0.35f, 1.125f}},
        {200, {Ground, 3, 720, 200, 0.35f, 1.2f}},
        {300, {Ground, 4, 720, 200, 0.4f, 1.05f}},
        {400, {Ground, 1.5f, 720, 200, 0.5f, 1.4f}},
        {500, {Ground, 2.8f, 720, 200, 0.35f, 0.9f}},
        {600, {Flying, 3, 360, 3, 0.48f, 0.4f}},
        {700, {Ground, 2, 720, 200, 0.7f, 1.65f}},
        {750, {Ground, 2, 720, 200, 0.4f, 1.35f}},
        {800, {Flying, 2, 720, 200, 0.7f, 0.85f}},
        {900, {Ground, 2, 400, 200, 0.7f, 1.95f}},
        {1000, {Flying, 2, 400, 200, 0.8f, 0.85f}},
        {1100, {Flying, 4, 400, 200, 0.35f, 0.7f}},
        {1150, {Ground, 3, 400, 200, 0.45f, 1.5f}},
        {1200, {Ground, 3, 400, 200, 0.4f, 1.45f}},
        {1300, {Ground, 1.5f, 400, 200, 0.55f, 2.25f}},
        {1400, {Ground, 1.5f, 400, 200, 0.35f, 1.8f}},
        {1500, {Flying, 2.4f, 400, 200, 0.55f, 0.75f}},
        {1600, {Ground, 2, 400, 200, 0.5f, 1.7f}},
        {1700, {Flying, 2, 400, 200, 0.4f, 1.75f}},
        {1800, {Ground, 4, 720, 200, 0.45f, 0.9f}},
        {1900, {Flying, 1.5f, 400, 200, 1, 1}},
        {3000, {Ground, 1.5f, 720, 200, 0.85f, 1}},
        {3300, {Ground, 3.5f, 720, 200, 0.35f, 1.7f}},
        {3400, {Ground, 1.9f, 720, 200, 0.5f, 1.5f}},
        {3500, {Ground, 1.4f, 720, 200, 0.5f, 2.3f}},
        {3600, {Ground, 2.4f, 720, 200, 0.45f, 1.75f}},
        {3700, {Flying, 1.5f, 720, 200, 0.6f, 2}},
        {3900, {Flying, 1.5f, 720, 200, 1.1f, 1.5f}},
        {4000, {Ground, 1.5f, 400, 200, 0.8f, 1.7f}},
        {4300, {Ground, 2.5f, 720, 200, 0.35f, 1.7f, 3.5f}},
        {8600, {Ground, 1.5f, 720, 200, 0.5f, 1.4f}},
        {8700, {Ground, 2, 400, 200, 0.7f, 1.95f}},
        {8900, {Ground, 2, 400, 200, 0.65f, 2.35f}},
        {8950, {Ground, 2, 400, 200, 0.65f, 2.35f}},
        {43100, {Ground, 3, 720, 200, 0.45f, 1.75f}},
        {43200, {Ground, 4, 720, 200, 0.4f, 1.05f}},
        {43300, {Ground, 1.5f, 720, 200, 0.5f, 1.4f}},
        {43400, {Ground, 2.8f, 720, 200, 0.35f, 0.9f}},
        {43700, {Flying, 2, 400, 200, 0.8f, 0.85f}},
        {43800, {Flying, 4, 400, 200, 0.35f, 0.7f}},
        {44100, {Ground, 1.5f, 400, 200, 0.35f, 1.8f}},
        {44600, {Ground, 1.5f, 720, 200, 0.5f, 2}},
        {44700, {Ground, 1.5f, 400, 200, 0.35f, 1.8f}}};
    const auto found = s_unitIdToLifeControllerMap.find(unitId);
    return found == s_unitIdToLifeControllerMap.end() ? nullptr : &found->second;
}

void UnitLifeControllerFactory::RemoveUnitLifeController(SceneObject* obj) {
    if (!obj) return zoLog::Warn("UnitLifeControllerFactory", "RemoveUnitLifeController GameObject == null");
    auto* controller = obj->GetComponent<UnitLifeControllerBase>();
    // A controller that is already ending has been through here before and must not be released
    // twice.
    if (!controller || controller->IsEnding()) return;
    // Release comes before the destruction, so that derived classes can still clean up on a whole
    // object.
    controller->Release();
    DestroyObject(controller);
}

AreaGroupType UnitLifeControllerFactory::GetAreaGroupTypeByUnitId(int32_t id) {
    const UnitNavMeshDesc* desc = FindDesc(id);
    // Unknown ids are treated as ground units, which also decides the gate they use.
    return desc ? desc->AreaGroupType : AreaGroupType::Ground;
}

int32_t UnitLifeControllerFactory::GetAgentTypeId(NavMeshAgentType agentType) {
    // Agent types are found by name, because their ids belong to the navigation settings. The
    // answer is -1 if no type has the name.
    for (int32_t i = 0; i < NavMesh::AgentTypeCount(); ++i)
        if (const int32_t id = NavMesh::AgentTypeId(i); NavMesh::AgentTypeName(id) == NameOf(agentType)) return id;
    return -1;
}

int32_t UnitLifeControllerFactory::GetAreaMask(FactoryLocationType locationType, AreaGroupType areaGroupType) {
    using enum NavMeshAreaName;
    using enum FactoryLocationType;
    static const std::map<AreaGroupKey, std::vector<NavMeshAreaName>> AreaMaskMap{
        {{MainBase, AreaGroupType::Ground}, {DefaultBaseWalkable, DefaultBaseRoad}},
        {{MainBase, AreaGroupType::Flying}, {DefaultBaseFlying}},
        {{ZergBase, AreaGroupType::Ground}, {ZergBaseWalkable, ZergBaseRoad}},
        {{ZergBase, AreaGroupType::Flying}, {ZergBaseFlying}}};
    int32_t mask = 0;
    // Sets one bit per area: indices 3 and 4 give 8 | 16 = 24. Names the navigation mesh does not
    // know are skipped, as a shift by a negative index is undefined. A pair without a row makes
    // at() throw.
    for (const NavMeshAreaName area : AreaMaskMap.at({locationType, areaGroupType}))
        if (const int32_t index = NavMesh::AreaIndex(NameOf(area)); index >= 0) mask |= 1 << index;
    return mask;
}

UnitLifeControllerBase::~UnitLifeControllerBase() = default;

void UnitLifeControllerBase::Init(const UnitNavMeshDesc& desc, FactoryLocationType locationType) {
    // Comes first, because the tokens of later processes are made from this one.
    _lifetimeToken = _lifetime.Restart({DestroyToken()});
    // Only the address is kept, so the entry must outlive the controller.
    _desc = &desc;
    _agent = &GetSceneObject().AddComponent<NavAgent>();
    // The agent has this type whatever the unit's size.
    _agent->SetAgentTypeId(UnitLifeControllerFactory::GetAgentTypeId(NavMeshAgentType::Humanoid));
    _agent->SetAreaMask(UnitLifeControllerFactory::GetAreaMask(locationType, desc.AreaGroupType));
    _agent->SetSpeed(desc.Speed);
    _agent->SetAngularSpeed(desc.AngularSpeed);
    _agent->SetAcceleration(desc.Acceleration);
    _agent->SetRadius(desc.Radius);
    _agent->SetHeight(desc.Height);
    _agent->SetStoppingDistance(StoppingDistance);
    // Remembered so that RestoreStartAgentAvoidancePriority can undo a temporary change.
    _agentStartAvoidancePriority = _agent->AvoidancePriority();

    _vc = GetComponent<EffectsControllerWithAnimator>();
    if (_vc) _vc->AfterInstantiateImpl(nullptr);
    if (const auto* model = GetComponent<ObjectPropertiesCommon>())
        for (const Handle<Transform>& part : {model->ObjectTransform, model->RotationTransform, model->BasicTransform})
            TransformHelper::ResetTransform(part.Get());
}

void UnitLifeControllerBase::Release() {
    // The processes use the agent, so they are stopped before it is destroyed.
    StopAllTasks();
    if (_vc && !_vc->ParentLogicObj()) _vc->OnReleaseImpl();
    // The member is emptied too. Later calls to the agent setters then do nothing, and a new walk
    // answers DestinationRequestFalse.
    DestroyObject(std::exchange(_agent, {}));
}

void UnitLifeControllerBase::SetNavMeshAgentEnableState(bool isEnable) {
    if (_agent) _agent->SetEnabled(isEnable);
}

void UnitLifeControllerBase::SetAgentAvoidancePriority(int32_t avoidancePriority) {
    if (_agent) _agent->SetAvoidancePriority(avoidancePriority);
}

void UnitLifeControllerBase::PlayAnimationByIndex(int32_t animationIndex, bool instantly) {
    if (!_vc || !_vc->AnimatorVC) return;
    _vc->AnimatorVC->SetSpecialState(animationIndex, instantly);
    // Walking scales the animator's speed to the pace, so each new animation starts again at
    // normal speed.
    _vc->AnimatorVC->SetSpeed(1);
}

bool UnitLifeControllerBase::PlayStandartAnimation(STANDART_ANIMATION_STATE_ENUM state, bool instantly) {
    const int32_t index = _vc ? _vc->GetAnimationIndexByState_forUnitLife(state) : -1;
    if (index >= 0) PlayAnimationByIndex(index, instantly);
    return index >= 0;
}

Task<Ended> UnitLifeControllerBase::PlayStandartAnimationProcess(STANDART_ANIMATION_STATE_ENUM state, bool instantly,
                                                                 CancellationToken token) {
    // A model without this animation answers at once, without any wait.
    if (!PlayStandartAnimation(state, instantly)) co_return Ended::CanceledByOtherReason;
    co_await WaitSeconds(_vc->GetCurrentAnimationTimelenghtImpl(), token).Quietly();
    // Only the token is read after the wait, as the controller may no longer exist.
    co_return token.IsCancelled() ? Ended::CanceledByToken : Ended::Done;
}

Task<> UnitLifeControllerBase::IdleProcess(bool firstAnimationPlayInstantly, CancellationToken token) {
    if (token.IsCancelled() || !_vc) co_return;
    PlayStandartAnimation(IDLE, firstAnimationPlayInstantly);
    // Runs until the token is cancelled, with a fresh random pause of 5 to 10 seconds before each
    // special animation. A model without one goes straight back to the pause. After a cancel the
    // next wait ends at once, and with it the loop.
    while (
        !co_await WaitSeconds(Vector2ExtensionMethods::GetRandomInRange(SpecialIdleStartDelayRange), token).Quietly())
        co_await PlayStandartAnimationProcess(IDLE_SPECIAL, /*instantly=*/false, token);
}

Task<Moved> UnitLifeControllerBase::MoveToPointProcess(Vector3 position, CancellationToken token) {
    if (!_agent || !_agent->GoTo(position)) co_return Moved::DestinationRequestFalse;
    // Gives the agent a frame to work out its path before the path is read. True means the wait
    // was cancelled.
    if (co_await Frame::Next(token).Quietly()) co_return Moved::CanceledByToken;
    // For a very short way, up to 0.6 from the goal, the model slides over without the walking
    // animation.
    if (_agent->HasPath() && _agent->DistanceLeft() > StoppingDistance + 0.1f)
        PlayStandartAnimation(MOVE, /*instantly=*/false);
    // A path that is gone counts as arrival, whatever ended it.
    for (float noMoveTime = 0; _agent->HasPath();) {
        const float speed = Length(_agent->Velocity());
        // Matches the steps to the pace. With a reference speed of 2, a speed of 3 plays at 1.5,
        // and a speed of 0.4 would give 0.2 but is raised to 0.5.
        if (_vc && _vc->AnimatorVC) _vc->AnimatorVC->SetSpeed(std::max(speed / _desc->AnimationRefSpeed, 0.5f));
        // Being slow is not enough: the unit must also be near its goal, such as when others crowd
        // the spot. A slow unit far away keeps trying.
        const bool stalls =
            speed <= _desc->MotionStopVelocity && _agent->DistanceLeft() <= UnitNavMeshDesc::MotionStopDistance;
        // Only an unbroken stall counts, since one frame of proper movement sets the time back to
        // 0.
        noMoveTime = stalls ? noMoveTime + Time::Delta() : 0;
        if (noMoveTime >= UnitNavMeshDesc::MotionStopTimeout) {
            _agent->ClearPath();
            co_return Moved::StopOverDestinationByVelocity;
        }
        if (co_await Frame::Next(token).Quietly()) co_return Moved::CanceledByToken;
    }
    co_return Moved::DestinationReached;
}

bool UnitLifeControllerBase::CheckIsCodirectional(const Vector3& position, float& rotationAmplitude) const {
    const Vector3 direction = Normalized(AtHeight(position - GetTransform().Position(), 0));
    // Maps the angle to 0 for straight ahead, 0.5 for a right angle and 1 for directly behind. It
    // follows the cosine and not the angle, so 60 degrees give 0.25.
    const float away = 0.5f - Dot(GetTransform().Forward(), direction) * 0.5f;
    // The limit of 1/360 lets deviations of up to about 6 degrees pass as facing the point.
    const bool faces = std::abs(away) < 1.0f / 360;
    rotationAmplitude = faces ? 0 : away;
    return faces;
}

Task<Ended> UnitLifeControllerBase::RotateToPointProcess(Vector3 position, CancellationToken token) {
    position.y = 0;
    float amplitude = 0;
    if (CheckIsCodirectional(position, amplitude)) co_return Ended::Done;
    // Both ends are fixed before the turn starts, so each share is taken of the whole turn and not
    // of what is left.
    const Quaternion from = GetTransform().Rotation(),
                     to = LookRotation(Normalized(position - GetTransform().Position()));
    const auto turn = [&](float share) { GetTransform().SetRotation(Slerp(from, to, share)); };
    // A smaller turn takes less time: at a right angle the amplitude is 0.5, so it lasts half of
    // Rotation180Time. A cancel leaves the model partly turned.
    co_await Ramp(_desc->Rotation180Time * amplitude, token, turn).Quietly();
    co_return token.IsCancelled() ? Ended::CanceledByToken : Ended::Done;
}

} // namespace orvanta
