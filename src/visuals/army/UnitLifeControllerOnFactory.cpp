/*
 * Brings a unit out of its factory and keeps it wandering over the spaceport. OnCreateFromFactory
 * switches the navigation agent off and makes a flying unit follow the given transform.
 * MoveAndStartRoamingOnSpaceportPlace switches the agent on again, lifts a flyer, goes to a first
 * point and passes on into roaming; StartRoamingOnSpaceportPlace enters the roaming directly. The
 * walks and the roaming hang on the token of one active process, while following, altitude and
 * idling have a RunSlot each.
 */
#include "visuals/army/UnitLifeControllerOnFactory.h"

#include "engine/world/NavAgent.h"
#include "ui/motion/Easing.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

static const Registered<UnitLifeControllerOnFactory> registered;

void SpaceportPlaceDesc::UpdateDesc(const Vector3& position, const Quaternion& rotation, const Rect& unitPlaceRect) {
    _position = position;
    _rotation = rotation;
    _unitPlaceRect = unitPlaceRect;
}

Vector3 SpaceportPlaceDesc::GetRandomPointInWorldSpace() const {
    const Rect& place = _unitPlaceRect;
    const Vector3 local{Random::Range(place.x, place.x + place.width), 0.1f,
                        Random::Range(place.y, place.y + place.height)};
    return _position + _rotation * local;
}

static float CruisingAltitude() {
    return Vector2ExtensionMethods::GetRandomInRange(UnitLifeControllerOnFactory::VerticalAgentBaseOffsetRange);
}

UnitLifeControllerOnFactory::~UnitLifeControllerOnFactory() = default;

void UnitLifeControllerOnFactory::Init(const UnitNavMeshDesc& desc, FactoryLocationType locationType) {
    UnitLifeControllerBase::Init(desc, locationType);
    // The base offset alone lifts a flyer above its navigation mesh; cruising altitudes of 3 to 6
    // give offsets of -1 to 2.
    if (IsFlying()) _agent->SetBaseOffset(GetAgentHeightOffsetByAltitude(CruisingAltitude()));
}

void UnitLifeControllerOnFactory::OnCreateFromFactory(Transform& syncTr, CancellationToken token) {
    // The agent must be off while the transform is written from outside, or both would move the
    // unit. For a ground unit this is all that happens.
    SetNavMeshAgentEnableState(false);
    if (!IsFlying() || !IsAlive()) return;
    StartSyncSelfPositionToTransform(&syncTr, _syncSelfPositionToTransformTask.Restart({_lifetimeToken, token}))
        .Forget();
    PlayStandartAnimation(STANDART_ANIMATION_STATE_ENUM::CREATE_FROM_FACTORY, /*instantly=*/true);
}

Task<> UnitLifeControllerOnFactory::StartSyncSelfPositionToTransform(Handle<Transform> tr, CancellationToken token) {
    for (; tr; co_await Frame::Next(token)) GetTransform().SetPositionAndRotation(tr->Position(), tr->Rotation());
}

Task<> UnitLifeControllerOnFactory::MoveAndStartRoamingOnSpaceportPlace(Ref<SpaceportPlaceDesc> place) {
    static const int32_t StartFromFactoryTriggerHash = Animator::Id("StartFromFactory");
    if (!IsAlive()) co_return;
    SetNavMeshAgentEnableState(true);
    if (IsFlying()) {
        _syncSelfPositionToTransformTask.Cancel();
        if (Animator* animator = VC() ? AnimatorOf(*VC()) : nullptr;
            animator && animator->HasParameter(StartFromFactoryTriggerHash))
            animator->SetTrigger(StartFromFactoryTriggerHash);
        co_await StartSetFlyAltitudeTask(AfterFactoryCreateAltitude, AfterFactoryCreateAltitudeTimelenght);
        // The climb takes 2 seconds, in which the unit may have died.
        if (!IsAlive()) co_return;
        // Not awaited: the flyer drifts to its cruising altitude while it already heads for the
        // spaceport.
        StartSetFlyAltitudeTask(CruisingAltitude(), FlyToSpaceportTimelenght).Forget();
    }
    const CancellationToken process = RecreateActiveProcess();
    co_await MoveToRandomSpaceportPoint(place, process);
    co_await RoamingOnSpaceportPlaceTask(place, process);
}

Task<> UnitLifeControllerOnFactory::StartSetFlyAltitudeTask(float targetAltitude, float timelenght) {
    // The start comes from the present height, so the lift begins without a jump: at y = 6.0666 it
    // is 6.0666 - 4 - 0.0666 = 2.
    const float start = GetAgentHeightOffsetByAltitude(GetTransform().Position().y) - NavMeshDefaultInternalOffset;
    const float target = GetAgentHeightOffsetByAltitude(targetAltitude);
    return Ramp(timelenght, _setFlyAltitudeTask.Restart({_lifetimeToken}), [=, agent = _agent](float share) {
        if (agent) agent->SetBaseOffset(Maths::Lerp(start, target, Easing::EaseInOut(share, EasingType::Sine)));
    });
}

void UnitLifeControllerOnFactory::StartRoamingOnSpaceportPlace(Ref<SpaceportPlaceDesc> place) {
    RoamingOnSpaceportPlaceTask(std::move(place), RecreateActiveProcess()).Forget();
}

Task<> UnitLifeControllerOnFactory::RoamingOnSpaceportPlaceTask(Ref<SpaceportPlaceDesc> place,
                                                                CancellationToken token) {
    while (!token.IsCancelled()) {
        RestoreStartAgentAvoidancePriority();
        IdleProcess(/*firstAnimationPlayInstantly=*/false, _idle.Restart({token})).Forget();
        // True means that the wait was cancelled; the idling hangs on the same token.
        if (co_await WaitSeconds(Vector2ExtensionMethods::GetRandomInRange(IdleAnimationTimelenghtRange), token)
                .Quietly())
            break;
        _idle.Cancel();
        co_await MoveToRandomSpaceportPoint(place, token);
    }
}

Task<> UnitLifeControllerOnFactory::MoveToRandomSpaceportPoint(Ref<SpaceportPlaceDesc> place, CancellationToken token) {
    SetAgentAvoidancePriority(1); // Those who stand make way.
    co_await MoveToPointProcess(place->GetRandomPointInWorldSpace(), token);
    // After a cancel the priority is left alone, as a newer process may have set its own by then.
    if (!token.IsCancelled()) RestoreStartAgentAvoidancePriority();
}

} // namespace orvanta
