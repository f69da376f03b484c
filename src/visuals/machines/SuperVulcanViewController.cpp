/*
 * Drives a unit that strikes walls at close range and throws a ball on a bending pipe at other
 * targets. The attack animation starts a coroutine, which asks for the pipe's effect, waits for
 * the clip's reach curve to rise, then poses the pipe in each frame and sets the ball on its tip
 * until the curve falls again. The effect arrives through a callback that stores it in a handle
 * shared with the damage effect. An attack that ends or is stopped hides the pipe and brings the
 * ball home.
 */
#include "battle/units/Unit.h"
#include "visuals/animation/Randomizers.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

class TelescopicPipeScriptableObjectHolder : public DataAsset { // the shape of the pipe
public:
    AnimationCurve DistanceAnimationCurve, WeightTargetAnimationCurve, WeightPerlinNoiseAnimationCurve;
    // The offsets are negative, so the ball stops short of the point of damage: by 0.5 at a
    // building, by 0.25 at a unit.
    float TelescopicPipeTileUV = 32, DamageDistanceOffsetForBuilding = -0.5f, DamageDistanceOffsetForUnit = -0.25f;
    // RefDistance is the length at which noise and tiling have their plain size. Lengths are
    // divided by it, so it must not be 0.
    float NoisePeriodX = 10, NoisePeriodY = 1, NoiseAmplitude = 1.2f, RefDistance = 3;

    BOOST_DESCRIBE_CLASS(TelescopicPipeScriptableObjectHolder, (DataAsset),
                         (DistanceAnimationCurve, WeightTargetAnimationCurve, WeightPerlinNoiseAnimationCurve,
                          TelescopicPipeTileUV, DamageDistanceOffsetForBuilding, DamageDistanceOffsetForUnit,
                          NoisePeriodX, NoisePeriodY, NoiseAmplitude, RefDistance),
                         (), ())
};

class TelescopicPipeVCPropHolder : public Component { // on the pipe's effect
public:
    struct Pose {
        Vector3 Start, Direction, Target;
        float Reach = 0, Wobble = 0; // as the attack's clip has them at present
        // They must stay the same through an attack, or the pipe would jump to another bend in
        // each frame.
        Vector2 Seeds;
    };

    Handle<TelescopicPipeScriptableObjectHolder> TelescopicPipePropHolder;
    Handle<Transform> Rope;
    std::vector<Handle<Transform>> TelescopicPipePoints; // from its start to its ball

    // Two points are the least that work: Show divides by their number less one, and the ball is
    // turned by the last two.
    bool IsWhole() const { return TelescopicPipePropHolder && TelescopicPipePoints.size() >= 2; }

    // Call it only on a whole pipe, since the settings are used without a test. Each point is
    // first placed on a line towards the aim, then pushed off it by noise.
    void Show(const Pose& pose) {
        const TelescopicPipeScriptableObjectHolder& shape = *TelescopicPipePropHolder;
        // Both the share and the result are kept within 0 to 1, so a curve that overshoots cannot
        // carry a point past its end.
        const auto at = [](const AnimationCurve& curve, float share) {
            return Maths::Clamp01(curve.Evaluate(Maths::Clamp01(share)));
        };
        // With a RefDistance of 3, a pipe 6 long has a size of 2 and so sways twice as far.
        const float length = Length(pose.Target - pose.Start), size = length / shape.RefDistance;
        // The first point has none before it, so one is assumed just behind the start; it gives
        // that point a direction to look in.
        Vector3 before = pose.Start - pose.Direction * 0.01f;
        for (size_t i = 0; i < TelescopicPipePoints.size(); ++i) {
            // Five points get the shares 0, 0.25, 0.5, 0.75 and 1.
            const float along = float(i) / float(TelescopicPipePoints.size() - 1),
                        weight = at(shape.WeightPerlinNoiseAnimationCurve, pose.Wobble * along);
            // Noise from 0 to 1 is stretched to -1 to 1, so the pipe can sway to both sides: 0.75
            // becomes 0.5. The clamp comes first and keeps the result in that range.
            const auto noise = [&](float seed) {
                return Maths::Clamp01(Maths::Noise(seed * shape.NoisePeriodX, weight * shape.NoisePeriodY)) * 2 - 1;
            };
            // A weight of 0 aims straight ahead from the launcher, at the target's distance; a
            // weight of 1 aims at the target. The weight differs along the pipe, which is what
            // bends it.
            const Vector3 aim = Lerp(pose.Start + pose.Direction * length, pose.Target,
                                     at(shape.WeightTargetAnimationCurve, pose.Reach * along));
            const Vector3 onLine = Lerp(pose.Start, aim, at(shape.DistanceAnimationCurve, pose.Reach * along));
            // The two noise directions are at right angles to the line, so noise moves a point
            // across the line and not along it.
            const Vector3 back = Normalized(onLine - aim), side = Normalized(Cross(back, {0, 1, 0}));
            const Vector3 point =
                onLine + (side * noise(pose.Seeds.x) + Normalized(Cross(back, side)) * noise(pose.Seeds.y)) *
                             (weight * size * shape.NoiseAmplitude);
            // The exchange returns the previous point and stores this one for the next pass, so
            // each point looks away from the one before it.
            TelescopicPipePoints[i]->SetPositionAndRotation(point, LookRotation(point - std::exchange(before, point)));
        }
        // The texture repeats more as the pipe extends: with a size of 2 and 32 tiles it goes from
        // 1 to 65.
        const float tiles = 1 + size * shape.TelescopicPipeTileUV * at(shape.DistanceAnimationCurve, pose.Reach);
        if (Rope)
            SetOnRenderer(Rope->GetComponent<Renderer>(), ShaderPropertyIDHolder::MainTextureUV(),
                          Vector4{tiles, 1, 0, 0});
    }

    BOOST_DESCRIBE_CLASS(TelescopicPipeVCPropHolder, (Component),
                         (TelescopicPipePropHolder, Rope, TelescopicPipePoints), (), ())
};

// It beats walls with its fists. At all else it throws a ball on a pipe, which two curves of the attack's clip drive.
class SuperVulcanViewController : public UnitViewControllerBase {
public:
    static constexpr Int2 ATTACK_COUNT_BEFORE_ROAR_RANGE{3, 6};

    VfxInstantiatePropertiesHolderWithTr TelescopicPipeVfxPropHolder, SteamVfxPropHolder;
    VfxSettings DamageVfxPropHolder;
    Handle<Transform> BallStartAttackTr, BallStartAttackDirTr, BallLocatorTr, RopeHide;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        UnitViewControllerBase::AfterInstantiateImpl(parentLogicObject);
        _roarSfxRandomTrigger.emplace(
            [] { return ATTACK_COUNT_BEFORE_ROAR_RANGE; }, Owned(this, [this] {
                // The counter may be due while the sound is still limited; that roar is then left
                // out.
                if (MasterAudioHelper::CanPlay(SoundCooldownLimiterMgr::SoundTag::SuperVulcan_RoarSfx))
                    PlaySoundMasterAudio("unit_SuperVulcan_roar");
            }));
    }

    void OnReleaseImpl() override {
        StopAttackTask();
        _roarSfxRandomTrigger.reset();
        UnitViewControllerBase::OnReleaseImpl();
    }

    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        const int32_t index = UnitViewControllerBase::GetAnimationIndexByState(state);
        const bool attacks = state == STANDART_ANIMATION_STATE_ENUM::ATTACK;
        // Without a target there is no telling a wall from the rest, so nothing is switched or
        // started.
        if (attacks && !Target()) return index;
        const bool throws = attacks && !Target()->IsWall();
        Switch(RopeHide, !throws);
        if (throws && HasBall()) {
            // Stopping first also clears the pipe's handle; otherwise the new attack could take up
            // the pipe of the last one.
            StopAttackTask();
            AttackTask(_attackTask.Restart({LifetimeToken()})).Forget();
        }
        // From here on it is an attack on a wall, which replaces the base's index with a random
        // one.
        if (throws || !attacks) return index;
        Shout("unit_SuperVulcan_attack_close");
        return Random::Range(6, 9);
    }

    // The effect looks from the ball to the hit. For a wall the ball's own locator serves;
    // otherwise it is the pipe's last point, so with no pipe there is no effect.
    void OnInstantiateDamageEffectImpl() override {
        if (!Target() || Target()->IsDestroyed() || !HasBall()) return;
        const bool isWall = Target()->IsWall();
        if (!isWall && !_telescopicPipeVCPropHolder) return;
        if (!isWall) PlaySoundMasterAudio("unit_SuperVulcan_attack_hitball");
        const Vector3 hit = Target()->DamagePointWorldPos();
        const Handle<Transform>& ball =
            isWall ? BallLocatorTr : _telescopicPipeVCPropHolder->TelescopicPipePoints.back();
        MakeVfxAt(DamageVfxPropHolder, hit, LookRotation(hit - ball->Position()), LifetimeToken());
    }

    void PlayDeathSound_1_fromAnimation() { PlaySoundMasterAudio("unit_SuperVulcan_death_1"); }
    void PlayDeathSound_2_fromAnimation() { PlaySoundMasterAudio("unit_SuperVulcan_death_2"); }
    void PlayDeathSound_3_fromAnimation() { PlaySoundMasterAudio("unit_SuperVulcan_death_3"); }

private:
    bool HasBall() const { return BallStartAttackTr && BallStartAttackDirTr && BallLocatorTr; }
    // It reads both transforms untested, so HasBall must hold.
    Vector3 LaunchDirection() const {
        return Normalized(BallStartAttackDirTr->Position() - BallStartAttackTr->Position());
    }

    // Close and thrown attacks both pass through here, so they count together towards the next
    // roar.
    void Shout(std::string_view sound) {
        PlaySoundMasterAudio(sound);
        if (_roarSfxRandomTrigger) _roarSfxRandomTrigger->StepAndTriggerIfReady();
    }

    void StowPipe() {
        if (_telescopicPipeVCPropHolder) Switch(_telescopicPipeVCPropHolder->Rope, false);
        if (HasBall())
            BallLocatorTr->SetPositionAndRotation(BallStartAttackTr->Position(), LookRotation(-LaunchDirection()));
    }

    void StopAttackTask() {
        _attackTask.Cancel();
        // The pipe is stowed before its handle is cleared, because the rope is reached through
        // that handle.
        StowPipe();
        _telescopicPipeVCPropHolder = nullptr;
    }

    Vector3 AimPoint(const TelescopicPipeScriptableObjectHolder& shape) const {
        // With the target gone, the ball is merely thrown to the point that marks the launch
        // direction.
        if (!Target() || Target()->IsDestroyed()) return BallStartAttackDirTr->Position();
        const Vector3 hit = Target()->DamagePointWorldPos();
        // A unit hit 10 away from the launcher is aimed at 9.75 away, on the same line.
        return hit + Normalized(hit - BallStartAttackTr->Position()) *
                         (AsUnit(Target()) ? shape.DamageDistanceOffsetForUnit : shape.DamageDistanceOffsetForBuilding);
    }

    Task<> AttackTask(CancellationToken token) {
        static const int32_t reachId = Animator::Id("AttackDistanceCurve"), wobbleId = Animator::Id("AttackNoiseCurve");
        TelescopicPipeVfxPropHolder.CreateVfxAsyncAndForget(token, Owned(this, [this](Handle<SceneObject> effect) {
                                                                auto* pipe =
                                                                    effect->GetComponent<TelescopicPipeVCPropHolder>();
                                                                // A pipe that cannot be posed ends the attack here,
                                                                // before its handle is stored. Whatever the handle
                                                                // holds has therefore passed this test.
                                                                if (!pipe || !pipe->IsWhole()) return StopAttackTask();
                                                                _telescopicPipeVCPropHolder = pipe;
                                                                Switch(pipe->Rope, false);
                                                            }));
        // This wait also gives the effect time to arrive. If it has not come by then, the attack
        // goes on without pipe, steam or shout.
        co_await Frame::Until([this] { return AnimatorFloat(*this, reachId) >= 0.01f; }, token);
        const Handle<TelescopicPipeVCPropHolder> pipe = _telescopicPipeVCPropHolder;
        if (!pipe) co_return;
        // Aimed once for the whole throw, so the pipe does not follow a moving target; its start
        // and direction are read anew in each frame.
        const Vector3 target = AimPoint(*pipe->TelescopicPipePropHolder);
        const Vector2 seeds{Random::Unit(), Random::Unit()};
        Switch(pipe->Rope, true);
        SteamVfxPropHolder.CreateVfxAsyncAndForget(token);
        Shout("unit_SuperVulcan_attack_air");
        // The handle is tested in each pass, as the effect may have gone during the wait for the
        // frame.
        for (; pipe && AnimatorFloat(*this, reachId) > 0.01f; co_await Frame::Next(token)) {
            pipe->Show({BallStartAttackTr->Position(), LaunchDirection(), target, AnimatorFloat(*this, reachId),
                        AnimatorFloat(*this, wobbleId), seeds});
            const auto last = pipe->TelescopicPipePoints.rbegin();
            const Vector3 tip = last[0]->Position(), back = last[1]->Position() - tip;
            // The ball faces back along the pipe. When the last two points are within 0.05 of each
            // other their difference is a poor direction, so the reversed launch direction is
            // used, as when it is stowed.
            BallLocatorTr->SetPositionAndRotation(tip, LookRotation(Length(back) > 0.05f ? back : -LaunchDirection()));
        }
        StowPipe();
    }

    RunSlot _attackTask;
    Handle<TelescopicPipeVCPropHolder> _telescopicPipeVCPropHolder;
    // It exists from instantiation to release, so Shout tests it first.
    std::optional<RandomizedTriggerCounter> _roarSfxRandomTrigger;

    BOOST_DESCRIBE_CLASS(SuperVulcanViewController, (UnitViewControllerBase),
                         (TelescopicPipeVfxPropHolder, SteamVfxPropHolder, DamageVfxPropHolder, BallStartAttackTr,
                          BallStartAttackDirTr, BallLocatorTr, RopeHide, PlayDeathSound_1_fromAnimation,
                          PlayDeathSound_2_fromAnimation, PlayDeathSound_3_fromAnimation),
                         (), ())
};

static const AllRegistered<TelescopicPipeScriptableObjectHolder, TelescopicPipeVCPropHolder, SuperVulcanViewController>
    registered;

} // namespace orvanta
