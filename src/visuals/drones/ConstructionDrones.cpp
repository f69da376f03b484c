/*
 * Flies drones along the splines of a building site, as coroutines that loop until their token is
 * cancelled. AfterInstantiate fetches the path group and starts the roaming task, and OnRelease
 * cancels it and lets the group go. One kind of drone carries parts from the platform to a random
 * delivery point and returns, the other visits the welding points in order and comes back. Both
 * look up a path with FindPath, start an animator state with Play and let Move call a step that
 * places RootLocator.
 */
#include "visuals/drones/ConstructionDrones.h"

#include "core/scene/TransformHelper.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

using Drone = ConstructionDroneViewController;
using Transport = TransportDroneViewController;
using Fixer = FixerDroneViewController;

static const AllRegistered<Drone, Transport, Fixer> registered;
static constexpr Vector3 Ahead{0, 0, 1}, Behind{0, 0, -1};

ConstructionDroneViewController::~ConstructionDroneViewController() = default;

void ConstructionDroneViewController::AfterInstantiate(SceneObject& in_droneTrajectories) {
    // The group has to be set before the task starts, because the task reads it through FindPath.
    _upgradeBuildingDronePathGroupByLvl = in_droneTrajectories.GetComponent<UpgradeBuildingDronePathGroupByLvl>();
    StartRoamingFromPointToPointTask(in_droneTrajectories);
}

// The token is made from both destroy tokens, so the flight also ends when the object that carries
// the trajectories goes away.
void ConstructionDroneViewController::StartRoamingFromPointToPointTask(SceneObject& in_droneTrajectories) {
    if (AnimatorVC) AnimatorVC->SetSpeed(1);
    RoamingFromPointToPointTask(
        _roamingFromPointToPointTask.Restart({DestroyToken(), in_droneTrajectories.DestroyToken()}))
        .Forget();
}

void ConstructionDroneViewController::OnRelease() {
    StopRoamingFromPointToPointTask();
    _upgradeBuildingDronePathGroupByLvl = nullptr;
}

// Gives nothing without a path group or when the group knows no path for the pair. IsReverse means
// that the curve runs from the second point to the first.
std::optional<ConstructionDroneViewController::Path> ConstructionDroneViewController::FindPath(Point from,
                                                                                               Point to) const {
    Path path;
    const auto& paths = _upgradeBuildingDronePathGroupByLvl;
    return paths && paths->TryGetPath(from, to, path.Curve, path.IsReverse) ? std::optional(path) : std::nullopt;
}

// The state is started first, since the length is read from the current animation. Without an
// animator the result is 0, so callers that wait for it add no delay.
float ConstructionDroneViewController::Play(int32_t state) {
    PlayState(AnimatorVC, state);
    return AnimatorVC ? AnimatorVC->GetCurrentAnimationTimelenght() : 0;
}

// Without RootLocator or with an empty SpeedCurve no step is called, though the time still passes.
// Steps can therefore use RootLocator unchecked. They may also capture the caller's locals by
// reference, because the caller awaits the move and its frame stays alive.
Task<> ConstructionDroneViewController::Move(float seconds, CancellationToken token, Callback<void(float)> step) {
    return Ramp(seconds, token, Owned(this, [this, step](float share) {
                    if (RootLocator && !SpeedCurve.IsEmpty()) step(SpeedCurve.Evaluate(share));
                }));
}

// ---- The transport

static constexpr Vector3 Cruising{0, Transport::DRON_POSITION_VERTICAL_OFFSET, 0};

TransportDroneViewController::~TransportDroneViewController() = default;

// The drone is put on the platform and its moving part raised before the base class starts the
// task, which takes the current position as the start of its first move.
void TransportDroneViewController::AfterInstantiate(SceneObject& in_droneTrajectories) {
    const auto* paths = in_droneTrajectories.GetComponent<UpgradeBuildingDronePathGroupByLvl>();
    if (SplineSample platform;
        paths && paths->TryGetPointPosition(Point::MaterialPlatform, platform.Location, platform.Rotation))
        GetTransform().SetPositionAndRotation(platform.Location, platform.Rotation);
    if (RootLocator) RootLocator->SetLocalPosition(Cruising);
    Drone::AfterInstantiate(in_droneTrajectories);
}

void TransportDroneViewController::OnRelease() {
    // The task is cancelled before the reset, so that it does not move RootLocator again
    // afterwards.
    Drone::OnRelease();
    if (RootLocator) RootLocator->SetLocalPosition({});
    TurnToRest(RootLocator);
}

void TransportDroneViewController::StopRoamingFromPointToPointTask() {
    ClearConstructionMaterialsVfx();
    Drone::StopRoamingFromPointToPointTask();
}

void TransportDroneViewController::ClearConstructionMaterialsVfx() {
    if (!_constrMatObjectHolder) return;
    // The part is unhooked from the drone before its holder gives it up.
    if (SceneObject* part = _constrMatObjectHolder->Obj()) part->GetTransform().SetParent(nullptr, /*keepWorld=*/true);
    std::exchange(_constrMatObjectHolder, nullptr)->Clear();
}

Task<> TransportDroneViewController::RoamingFromPointToPointTask(CancellationToken token) {
    // The frame step also runs after a continue, so a site without paths costs one lookup a frame
    // and does not block the game.
    for (;; co_await Frame::Next(token)) {
        // The upper bound of Range is exclusive, so this picks one of four points, Delivery_0 to
        // Delivery_0 + 3.
        const std::optional<Path> path =
            FindPath(Point::MaterialPlatform, Point(int32_t(Point::Delivery_0) + Random::Range(0, 4)));
        if (!path) continue;
        // The platform lies at the start of the curve, or at its end if the path is reversed.
        // PickUp reads RootLocator before its first move, hence the check here.
        if (AnimatorVC && RootLocator) co_await PickUp(path->At(path->IsReverse ? 1 : 0), token);
        co_await Deliver(*path, token);
    }
}

Task<> TransportDroneViewController::PickUp(SplineSample platform, CancellationToken token) {
    const SplineSample from{RootLocator->Position(), RootLocator->Rotation()};
    const float seconds = Play(2);
    // The part is taken at 1.4 seconds into the state, while the drone still moves. A state of 2
    // seconds brings a part, one of 1 second does not. The task runs beside the move and is not
    // awaited.
    if (seconds >= CAPTURE_CONSTRUCTION_MATERIAL_TIME) TakeMaterial(token).Forget();
    co_await Move(seconds, token, [&](float share) {
        RootLocator->SetPositionAndRotation(Lerp(from.Location, platform.Location + Cruising, share),
                                            Lerp(from.Rotation, platform.Rotation, share));
    });
}

Task<> TransportDroneViewController::TakeMaterial(CancellationToken token) {
    co_await WaitSeconds(CAPTURE_CONSTRUCTION_MATERIAL_TIME, token);
    const Handle<Transform> grip = ConstructionMaterialVfxTr;
    const ZergBaseCommonFactory::Holder part = co_await ZergBaseCommonFactory::CreateGameObjectOnZergBaseAsync(
        std::string(CONSTRUCTION_MATERIALS_PART_PATH_NAME) + std::to_string(Random::Range(1, 5)),
        grip ? grip->Position() : Vector3(), AngleAxis(Random::Range(0.0f, 360.0f), {0, 1, 0}), token);
    if (!part) co_return;
    // The stop may have come while the part was being made. ClearConstructionMaterialsVfx has then
    // already run and could not know this part, so it is cleared here.
    if (token.IsCancelled()) co_return part->Clear();
    // An older part has to go first, or its holder would be overwritten without a Clear.
    ClearConstructionMaterialsVfx();
    _constrMatObjectHolder = part;
    if (part->Obj() && grip) TransformHelper::LinkAndResetTransform(grip.Get(), &part->Obj()->GetTransform());
}

Task<> TransportDroneViewController::Deliver(Path path, CancellationToken token) {
    // Share 0 is the platform and share 1 the delivery point, whichever way the curve runs. On a
    // reversed path share 0.25 samples the curve at 0.75.
    const auto outwards = [&](float share) { return path.At(path.IsReverse ? 1 - share : share); };
    Play(1);
    co_await Move(path.Seconds(), token, [&](float share) {
        const SplineSample at = outwards(share);
        RootLocator->SetPositionAndRotation(at.Location + Cruising, at.Rotation);
    });
    // The part stays on the drone until state 3 has run to its end, and only then is dropped.
    co_await WaitSeconds(Play(3), token);
    ClearConstructionMaterialsVfx();
    Play(0);
    const Quaternion arrived = outwards(1).Rotation;
    // With a SpeedCurve that runs from 0 to 1, this turn ends in the look with which the flight
    // back begins, so the two join without a jump.
    co_await Move(BLEND_ROTATION_TIME, token,
                  [&](float share) { RootLocator->SetRotation(Lerp(arrived, LookRotation(arrived * Behind), share)); });
    co_await Move(path.Seconds(), token, [&](float share) {
        const SplineSample at = outwards(1 - share);
        RootLocator->SetPositionAndRotation(at.Location + Cruising, LookRotation(at.Rotation * Behind));
    });
}

// ---- The fixer

FixerDroneViewController::~FixerDroneViewController() = default;

void FixerDroneViewController::MakeLaserVfx_fromAnimator() {
    MakeVfx(LaserVfx, {});
}

// It is called only from steps of Move, which has checked RootLocator.
void FixerDroneViewController::Place(const Vector3& position, const Vector3& direction) {
    RootLocator->SetPositionAndRotation(position + Vector3{0, DRON_POSITION_VERTICAL_OFFSET, 0},
                                        LookRotation(direction));
}

Task<> FixerDroneViewController::RoamingFromPointToPointTask(CancellationToken token) {
    using enum Point;
    constexpr std::array route{Welding_0, Welding_1, Welding_2, Welding_3, Welding_2, Welding_1, Welding_0};
    for (;; co_await Frame::Next(token)) {
        // It tells where the path before has left the drone, and how it looks.
        std::optional<Ray> last;
        // Seven entries make six legs, out to Welding_3 and back. A leg without a path is skipped,
        // and the next blend then starts where the last flown leg ended.
        for (size_t i = 0; i + 1 < route.size(); ++i) {
            const std::optional<Path> path = FindPath(route[i], route[i + 1]);
            if (!path) continue;
            // These are the two ends of the curve, not of the flight. At the first the drone looks
            // back along the curve, at the final one ahead.
            const Ray first{path->At(0).Location, path->At(0).Rotation * Behind},
                final{path->At(1).Location, path->At(1).Rotation * Ahead};
            // Read last here, before the next line overwrites it. On the first leg of a round it
            // is empty, and the blend begins at the curve's own start. The way out begins legs at
            // first, the way back at final.
            const Ray from = last.value_or(first), to = route[i + 1] < route[i] ? final : first;
            last = path->IsReverse ? first : final;
            Play(2);
            co_await Move(BLEND_BETWEEN_TWO_TRAJECTORIES_TIME, token, [&](float share) {
                Place(Lerp(from.origin, to.origin, share), Lerp(from.direction, to.direction, share));
            });
            co_await WaitSeconds(Play(1), token);
            co_await WaitSeconds(Play(3), token);
            Play(0);
            co_await Move(path->Seconds(), token, [&](float share) {
                // On the way from Welding_3 to Welding_2 a reversed path is flown from 1 down to
                // 0, and the look changes from final to first with it.
                const float along = path->IsReverse ? 1 - share : share;
                Place(path->At(along).Location, Lerp(first.direction, final.direction, along));
            });
        }
    }
}

} // namespace orvanta
