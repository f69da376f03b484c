/*
 * Drives a builder drone in two halves. The view controller counts weld events of the animation
 * and shows an effect for some of them. The life controller walks between work points in a
 * coroutine: it picks a point, moves to a place in front of it, turns to it and plays the work
 * animation a random number of times.
 */
#include "visuals/drones/DroneWorkerViewController.h"

#include "visuals/controllers/ViewTools.h"
#include "visuals/drones/UnitLifeControllerDronWorker.h"

namespace orvanta {

static const AllRegistered<DroneWorkerViewController, UnitLifeControllerDronWorker> registered;

DroneWorkerViewController::~DroneWorkerViewController() = default;

void DroneWorkerViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    EffectsControllerWithAnimator::AfterInstantiateImpl(parentLogicObject);
    // The counter calls Weld only when it is ready. It is captured through Owned, because it calls
    // back into this object.
    _weldingVfxRandomTrigger.emplace([] { return MAKE_WELDING_VFX_EVERY_ANIMATION_RANGE; },
                                     Owned(this, [this] { Weld(); }));
}

void DroneWorkerViewController::OnReleaseImpl() {
    EffectsControllerWithAnimator::OnReleaseImpl();
    _weldingVfxRandomTrigger.reset();
}

void DroneWorkerViewController::PlayWorkAnimation() {
    PlayState(AnimatorVC, WorkAnimationIndex);
}

void DroneWorkerViewController::MakeWeldingVfx_fromAnimator() {
    // The counter exists only between instantiation and release, and an animation event may come
    // outside that time.
    if (_weldingVfxRandomTrigger) _weldingVfxRandomTrigger->StepAndTriggerIfReady();
}

// A weld is dropped, not put off, while the animator blends or the sound's cooldown still runs.
// The sound limiter is asked last.
void DroneWorkerViewController::Weld() {
    const Animator* animator = AnimatorOf(*this);
    if (animator && !animator->IsBlending() &&
        MasterAudioHelper::CanPlay(SoundCooldownLimiterMgr::SoundTag::DroneWorker_WeldSfx))
        WeldingVfxHolderTr.CreateVfxAsyncAndForget(LifetimeToken());
}

UnitLifeControllerDronWorker::~UnitLifeControllerDronWorker() = default;

void UnitLifeControllerDronWorker::SetWorkPointsAndStartRoaming(WorkPoints workPointTrList) {
    RoamingFromPointToPointTask(std::move(workPointTrList), RecreateActiveProcess()).Forget();
}

bool UnitLifeControllerDronWorker::GetRandomWorkPointPair(const std::vector<Handle<Transform>>& points,
                                                          Vector3& outMoveToPoint, Vector3& outTargetAtPoint) {
    const auto count = int32_t(points.size());
    // The default of count - 1 serves a single point, where it is 0 and no draw is needed. With
    // more points the draw repeats until it differs from the last one: of 3 points after point 1,
    // it gives 0 or 2.
    const int32_t last = std::exchange(_lastPointIndex, count - 1);
    if (count > 1) {
        do _lastPointIndex = Random::Range(0, count);
        while (_lastPointIndex == last);
    }
    // An empty list leaves the index at -1, so the count has to be tested first. An unset point
    // also gives false, which ends the roaming.
    if (count == 0 || !points[_lastPointIndex]) return false;
    outTargetAtPoint = points[_lastPointIndex]->Position();
    // The drone stands off the point along its forward axis and then turns back to face it.
    outMoveToPoint = outTargetAtPoint + points[_lastPointIndex]->Forward() * MoveToPointOffset;
    return true;
}

// A frame passes between two points, so that points which nobody can reach do not hang the game.
Task<> UnitLifeControllerDronWorker::RoamingFromPointToPointTask(WorkPoints points, CancellationToken token) {
    for (Vector3 stand, work; GetRandomWorkPointPair(*points, stand, work); co_await Frame::Next(token)) {
        if (co_await MoveToPointProcess(stand, token) != MoveToPointProcessCompliteState::DestinationReached) continue;
        PlayAnimationByIndex(IdleAnimationIndex, /*instantly=*/false);
        if (co_await RotateToPointProcess(work, token) == ProcessCompliteState::CanceledByToken) co_return;
        // A work animation that does not finish ends the work at this point, and the loop goes on
        // to the next one.
        for (int32_t left = Vector2ExtensionMethods::GetRandomInRangeInt(WorkAnimationCountRange); left > 0; --left)
            if (co_await PlayStandartAnimationProcess(STANDART_ANIMATION_STATE_ENUM::WORK, /*instantly=*/false,
                                                      token) != ProcessCompliteState::Done)
                break;
    }
}

} // namespace orvanta
