/*
 * Drives the visuals of zerg defences and props: firing towers, a striking claw, cocoons,
 * containers and a drop pod. Towers and the cocoon share one interface, which turns their base at
 * random on instantiation and leaves a death effect and a lasting stump on destruction. Shots and
 * opening effects sit in small methods of their own, apart from the code that picks an animation.
 * The claw computes its pose instead: a strike rewrites spline nodes from curves and the target's
 * position, and OnFrame lays the neck bones along the result.
 */
#include "battle/combat/BattleMapObject.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/motion/Spline.h"
#include "engine/scene/DataAsset.h"
#include "render/pools/MasterAudioHelper.h"
#include "visuals/controllers/BuildingViewController.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/perks/DropPodAnimationSwitch.h"

namespace orvanta {

class IZergDefenceVC { // No two stand the same way, and each leaves a stump when it dies.
public:
    static constexpr auto ZergDefenceDestroyedBaseVfxName = "zerg_defence_destroyed_base";

    virtual ~IZergDefenceVC() = default;
    virtual Transform& BaseTr() const = 0;
    virtual std::string DeathVfxName() const = 0;
    // Override this where the common stump does not fit, as the cocoon does.
    virtual std::string DestroyedBaseVfxName() const { return ZergDefenceDestroyedBaseVfxName; }

    // Sets all three angles, so a tilt the base had before is lost and only the random turn about
    // y remains.
    void RotateBaseRandomly() const { BaseTr().SetEuler({0, Random::Range(0.0f, 360.0f), 0}); }
    // Both effects take the base's current position and rotation, so the stump faces the same
    // random way as the building did. BaseTr must therefore still be valid when this runs.
    void MakeDestroyedVisual(CancellationToken token) const {
        VfxInstantiateProperties left{.Name = DeathVfxName(),
                                      .ForceDelete = true,
                                      .Offset = {{BaseTr().Position()}},
                                      .Rotation = {{BaseTr().Rotation()}}};
        MakeVfx(left, token);
        // Only the name and lifetime change for the second effect; the maximum float keeps the
        // stump from timing out, while the death effect requested above has no such override.
        left.Name = DestroyedBaseVfxName();
        left.OverrideLifetime = std::numeric_limits<float>::max();
        MakeVfx(left, token);
    }
};

// Stays abstract, since DeathVfxName is left to the concrete towers.
class ZergTowerViewController : public BuildingViewController, public IZergDefenceVC {
public:
    // BaseTr dereferences this unchecked, so it must be set before AfterInstantiateImpl turns the
    // base.
    Handle<Transform> GunBase;

    Transform& BaseTr() const override { return *GunBase; }
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        BuildingViewController::AfterInstantiateImpl(parentLogicObject);
        RotateBaseRandomly();
    }
    void OnDestroyImpl() override {
        BuildingViewController::OnDestroyImpl();
        MakeDestroyedVisual(LifetimeToken());
    }

protected:
    // Without a mouth or a current target nothing happens at all: the splash is skipped along with
    // the bullet, so a shot never flashes without a projectile.
    void Spit(const Handle<Transform>& mouth, const VfxInstantiateProperties& splash, const std::string& bullet) const {
        if (!mouth || !ShotTarget(*this)) return;
        MakeVfx(splash, LifetimeToken());
        FireBullet(*this, bullet, mouth, /*withDirection=*/true);
    }

    BOOST_DESCRIBE_CLASS(ZergTowerViewController, (BuildingViewController), (GunBase), (), ())
};

class ZergGunLaserTowerViewController : public ZergTowerViewController {
public:
    Handle<Transform> ShotPoint;
    std::string BulletPrefabName;
    VfxInstantiateProperties SplashVfx;

    std::string DeathVfxName() const override { return "zerg_spore_death_vfx"; }
    // Listed in the class description below, so renaming it also changes the name that reflection
    // sees.
    void MakeShot_fromAnimation() { Spit(ShotPoint, SplashVfx, BulletPrefabName); }

    BOOST_DESCRIBE_CLASS(ZergGunLaserTowerViewController, (ZergTowerViewController),
                         (ShotPoint, BulletPrefabName, SplashVfx, MakeShot_fromAnimation), (), ())
};

class ZergGunMissileTurretViewController : public ZergTowerViewController {
public:
    Handle<Transform> ShotPoint;
    VfxInstantiateProperties ZergSpikeShotVfx;

    std::string DeathVfxName() const override { return "zerg_spike_death_vfx"; }
    // Takes the same path as the laser tower's shot, but the bullet is fixed here and cannot be
    // set through a field.
    void MakeShot_fromAnimation() { Spit(ShotPoint, ZergSpikeShotVfx, "ZergSpikeBullet_10356"); }

    BOOST_DESCRIBE_CLASS(ZergGunMissileTurretViewController, (ZergTowerViewController),
                         (ShotPoint, ZergSpikeShotVfx, MakeShot_fromAnimation), (), ())
};

class ZergGunBaseViewController : public EffectsControllerWithAnimator {
public:
    static constexpr auto SPLASH_VFX_NAME = "ZergGunSplashVfx";

    VfxInstantiateProperties SplashVfx;

    void MakeShot_FromAnimator() {
        // Overwrites the name before each shot, so a name set on SplashVfx has no effect, while
        // its other properties still count.
        SplashVfx.Name = SPLASH_VFX_NAME;
        MakeVfxNow(SplashVfx);
    }

    BOOST_DESCRIBE_CLASS(ZergGunBaseViewController, (EffectsControllerWithAnimator), (SplashVfx, MakeShot_FromAnimator),
                         (), ())
};

class ZergClawVcPropHolder : public DataAsset { // Its curves run over the share of a strike.
public:
    // StartAttackSoundTime counts from the start of the strike in the same unit as AttackTime. The
    // two angles are in degrees, one for each claw segment.
    float AttackTime = 1.5f, StartAttackSoundTime = 0, ClawSegmentRotationMaxAngleA = 0,
          ClawSegmentRotationMaxAngleB = 0;
    // PositionOverLifetime drives the head along its way. The neck mix gives the reaching pose at
    // 0 and the rest pose at 1. The claw value gives the rest rotation at 0 and the maximum angle
    // at 1.
    AnimationCurve PositionOverLifetime, NeckMixFromStartTransformOverAnimation, ClawRotationValueOverLifetime;

    BOOST_DESCRIBE_CLASS(ZergClawVcPropHolder, (DataAsset),
                         (AttackTime, StartAttackSoundTime, ClawSegmentRotationMaxAngleA, ClawSegmentRotationMaxAngleB,
                          PositionOverLifetime, NeckMixFromStartTransformOverAnimation, ClawRotationValueOverLifetime),
                         (), ())
};

// The head runs along one spline to its target and back. The bones of the neck lie on another, which ends at the head.
class ZergClawVC : public ZergTowerViewController {
public:
    static constexpr std::string_view AttackSoundName = "zerg_claw_attack";
    static constexpr Vector3 ClawRotationAxis{1, 0, 0};

    Handle<ZergClawVcPropHolder> Holder;
    Handle<Spline> TrajectorySpline, NeckSpline;
    Handle<Transform> NeckStartTr, ClawSegmentTrA, ClawSegmentTrB;

    std::string DeathVfxName() const override { return "zerg_claw_death_vfx"; }
    // Stores the rest poses before any strike, because strikes overwrite the live nodes and claw
    // rotations and later measure against these originals.
    void OnCreate() override {
        _wayAtRest = TrajectorySpline->GetNodes();
        _neckAtRest = NeckSpline->GetNodes();
        _clawsAtRest = {ClawSegmentTrA->LocalRotation(), ClawSegmentTrB->LocalRotation()};
        InitNeckPointData();
    }
    // Runs between strikes too, so the bones keep following whatever shape the neck nodes were
    // last given.
    void OnFrame() override {
        const Transform& neck = NeckSpline->GetTransform();
        // The list goes from root to tip and must stay so: moving a parent carries its children
        // along, and each child is then put at its own world pose.
        for (const auto& [bone, share] : _neckPoints) {
            const SplineSample at = NeckSpline->Sample(share);
            // Samples are local to the spline, hence the conversion to world space. The last
            // factor is a quarter turn about x in the sample's own frame.
            bone->SetPositionAndRotation(neck.ToWorldPoint(at.Location),
                                         neck.Rotation() * at.Rotation * AngleAxis(90, {1, 0, 0}));
        }
    }
    void StartAttackRepeatableEffectsImpl() override {
        // The pose ramp and the sound share the token of this one restart, so both belong to the
        // same strike.
        const CancellationToken token = _strike.Restart({LifetimeToken()});
        Ramp(Holder->AttackTime, token, Owned(this, [this](float share) { SampleAnimation(share); })).Forget();
        // A sound time equal to or above AttackTime mutes the strike: with 1.5 for both, no sound
        // is scheduled.
        if (Holder->StartAttackSoundTime < Holder->AttackTime)
            After(Holder->StartAttackSoundTime, token,
                  Owned(this, [this] { PlaySoundMasterAudio(AttackSoundName, /*asGUI=*/false); }));
    }

private:
    struct NeckPoint {
        Handle<Transform> Bone;
        float RelativePos = 0;
    };

    void InitNeckPointData() { // The bones share the stem of their names.
        // Cuts trailing digits and underscores, so "Neck_01" gives "Neck". A name made only of
        // those gives an empty stem, which matches every child.
        const std::string stem = NeckStartTr->Name().substr(0, NeckStartTr->Name().find_last_not_of("0123456789_") + 1);
        _neckPoints = {{NeckStartTr}};
        // Follows a single chain downwards: the first child whose name contains the stem becomes
        // the next bone, and its siblings are ignored.
        for (int32_t i = 0; i < _neckPoints.back().Bone->ChildCount(); ++i) {
            Transform& child = _neckPoints.back().Bone->Child(i);
            if (child.Name().find(stem) == std::string::npos) continue;
            // RelativePos first holds the length summed along the chain from the root, in local
            // units.
            _neckPoints.push_back({&child, _neckPoints.back().RelativePos + Length(child.LocalPosition())});
            // The loop's increment turns this into 0, so the search starts again at the first
            // child of the bone just added.
            i = -1;
        }
        // Turns lengths into shares: segments of 2 and 3 give 0, 2 and 5, then 0, 0.4 and 1. A
        // lone bone has no length and keeps 0, which avoids dividing by zero.
        if (const float whole = _neckPoints.back().RelativePos; whole > 0)
            for (NeckPoint& point : _neckPoints) point.RelativePos /= whole;
    }
    // Refits the trajectory to the target at every sample, so the way bends after a target that
    // moves during the strike.
    SplineSample HeadAt(float share) {
        // When the target is gone, the last known position stays in use and the strike can finish
        // towards it.
        if (Target()) _targetWorldPos = Target()->DamagePosition();
        const Vector3 end = TrajectorySpline->GetTransform().ToLocalPoint(_targetWorldPos);
        // Compares the target's distance from the spline's origin with that of the last node at
        // rest, which must not lie on the origin. A target 6 away against 4 at rest gives 1.5.
        const float stretch = Length(end) / Length(_wayAtRest.back().Position);
        std::vector<SplineNode>& way = TrajectorySpline->Nodes();
        // Direction is a point, not an offset, so the offset from the node is taken out, scaled
        // and added back. Scaling the rest values keeps the stretch from compounding from one
        // sample to the next.
        way.front().Direction =
            way.front().Position + (_wayAtRest.front().Direction - _wayAtRest.front().Position) * stretch;
        way.back().Position = end;
        way.back().Direction = end + (_wayAtRest.back().Direction - _wayAtRest.back().Position) * stretch;
        return TrajectorySpline->Sample(
            Maths::Clamp01(Holder->PositionOverLifetime.Evaluate(share) * float(way.size() - 1)));
    }
    // Poses the neck and claws for one moment of the strike. Nothing resets them afterwards, so
    // the curves themselves must bring them back to rest.
    void SampleAnimation(float share) {
        const SplineSample head = HeadAt(share);
        std::vector<SplineNode>& neck = NeckSpline->Nodes();
        // The head's location is local to TrajectorySpline but is written into NeckSpline
        // unconverted, so both splines need the same frame. NeckSpline also needs at least two
        // nodes.
        neck[1].Position = head.Location;
        // Puts the direction point ahead of the head by half its distance from the neck's root: 2
        // units for a head 4 away.
        neck[1].Direction =
            head.Location + head.Rotation * Vector3{0, 0, 0.5f * Length(head.Location - neck[0].Position)};
        // Tips the head's forward axis a quarter turn about the spline's x axis; an unturned head
        // gives (0, 1, 0).
        neck[1].Up = AngleAxis(90, {-1, 0, 0}) * head.Rotation * Vector3{0, 0, 1};
        const float rest = Holder->NeckMixFromStartTransformOverAnimation.Evaluate(share);
        for (size_t i = 0; i < neck.size(); ++i) {
            const SplineNode &now = neck[i], &first = _neckAtRest[i];
            // Does not drift over repeated samples: the second node's position, direction and up
            // are set afresh above, and all other values already equal their rest values, so
            // mixing leaves them unchanged.
            neck[i] = {Lerp(now.Position, first.Position, rest), Lerp(now.Direction, first.Direction, rest),
                       Lerp(now.Up, first.Up, rest), Maths::Lerp(now.Roll, first.Roll, rest),
                       Lerp(now.Scale, first.Scale, rest)};
        }
        const float open = Holder->ClawRotationValueOverLifetime.Evaluate(share);
        // The maximum angle is a full local rotation, not an addition to the rest pose: from 10
        // degrees about x at rest to a maximum of 50, a value of 0.5 gives 30. Values outside 0 to
        // 1 overshoot.
        ClawSegmentTrA->SetLocalRotation(
            SlerpUnclamped(_clawsAtRest[0], AngleAxis(Holder->ClawSegmentRotationMaxAngleA, ClawRotationAxis), open));
        ClawSegmentTrB->SetLocalRotation(
            SlerpUnclamped(_clawsAtRest[1], AngleAxis(Holder->ClawSegmentRotationMaxAngleB, ClawRotationAxis), open));
    }

    std::vector<SplineNode> _wayAtRest, _neckAtRest;
    std::array<Quaternion, 2> _clawsAtRest;
    std::vector<NeckPoint> _neckPoints;
    // In world space, and kept between samples for when the target disappears.
    Vector3 _targetWorldPos;
    RunSlot _strike;

    BOOST_DESCRIBE_CLASS(ZergClawVC, (ZergTowerViewController),
                         (Holder, TrajectorySpline, NeckSpline, NeckStartTr, ClawSegmentTrA, ClawSegmentTrB), (), ())
};

class ZergCoconViewController : public EffectsControllerWithAnimator,
                                public IZergDefenceVC { // Its first deed opens it.
public:
    static constexpr auto COCON_OPEN_VFX_NAME = "ZergCoconOpenVfx";
    static constexpr int32_t COCON_OPEN_ANIMATION_INDEX = 1;

    VfxInstantiateProperties CoconOpenVfx;
    Handle<Transform> ObjectPrefab;

    Transform& BaseTr() const override { return *ObjectPrefab; }
    std::string DeathVfxName() const override { return "zerg_cocon_death_vfx"; }
    std::string DestroyedBaseVfxName() const override { return "zerg_cocon_destroyed_base"; }
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        EffectsControllerWithAnimator::AfterInstantiateImpl(parentLogicObject);
        CoconOpenVfx.Name = COCON_OPEN_VFX_NAME;
        // Closes the cocoon again on each instantiation, so the next attack plays the opening once
        // more.
        _isOpen = _isVfxAllowed = false;
        RotateBaseRandomly();
    }
    void OnDestroyImpl() override { MakeDestroyedVisual(LifetimeToken()); }
    // Asking has a side effect: the first query for ATTACK marks the cocoon open and returns the
    // opening animation. Later attacks, and other states at any time, get the base class's index.
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        if (state != STANDART_ANIMATION_STATE_ENUM::ATTACK || _isOpen)
            return EffectsControllerWithAnimator::GetAnimationIndexByState(state);
        _isOpen = _isVfxAllowed = true;
        return COCON_OPEN_ANIMATION_INDEX;
    }
    void OpenFromAnimation() {
        // Clears the flag as it reads it, so the effect plays at most once per opening even if
        // this is called again.
        if (std::exchange(_isVfxAllowed, false)) MakeVfxNow(CoconOpenVfx);
    }

private:
    bool _isOpen = false, _isVfxAllowed = false;

    BOOST_DESCRIBE_CLASS(ZergCoconViewController, (EffectsControllerWithAnimator),
                         (CoconOpenVfx, ObjectPrefab, OpenFromAnimation), (), ())
};

class ZergCoconDecorViewController : public EffectsControllerBase {
public:
    static constexpr float SCALE_MIN = 0.8f, SCALE_MAX = 1.2f;

    Handle<Transform> ObjectPrefab;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        EffectsControllerBase::AfterInstantiateImpl(parentLogicObject);
        ObjectPrefab->SetEuler({0, Random::Range(0.0f, 360.0f), 0});
        // One draw sets the scale of the whole object, so its proportions are kept.
        ObjectPrefab->SetLocalScale(Uniform(Random::Range(SCALE_MIN, SCALE_MAX)));
    }

    BOOST_DESCRIBE_CLASS(ZergCoconDecorViewController, (EffectsControllerBase), (ObjectPrefab), (), ())
};

// Close is zero, so the value-initialised state of a container is closed.
enum class ContainerLogicState : int32_t { Close = 0, Open = 1 };
BOOST_DESCRIBE_ENUM(ContainerLogicState, Close, Open)

class ZergContainerViewController : public EffectsControllerBase { // Something rattles in it while it is closed.
public:
    static constexpr int32_t CloseAnimationIndex = 0, OpenAnimationIndex = 1, CrasherAnimationIndex = 2;
    static constexpr float CrasherTimeMin = 8, CrasherTimeMax = 12;

    Switcher ContainerAC;
    // Read only in AfterInstantiateImpl, so it must be set before then; a later change plays no
    // animation by itself.
    ContainerLogicState m_containerLogicState{};

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        EffectsControllerBase::AfterInstantiateImpl(parentLogicObject);
        const bool isClose = m_containerLogicState == ContainerLogicState::Close;
        PlayState(ContainerAC, isClose ? CloseAnimationIndex : OpenAnimationIndex, /*instantly=*/true);
        // An open container stops here and never starts the rattling.
        if (!isClose) return;
        // Restarting the slot ties the rattle to this object's lifetime token, with pauses drawn
        // from 8 to 12.
        NowAndThen({CrasherTimeMin, CrasherTimeMax}, _crasher.Restart({LifetimeToken()}), Owned(this, [this] {
                       PlayState(ContainerAC, CrasherAnimationIndex, /*instantly=*/true);
                       MasterAudioHelper::Play2DSound("zerg_container");
                       return 0.0f;
                   }));
    }

private:
    RunSlot _crasher;

    BOOST_DESCRIBE_CLASS(ZergContainerViewController, (EffectsControllerBase), (ContainerAC, m_containerLogicState), (),
                         ())
};

class ZergDropPodAnimationSwitch : public DropPodAnimationSwitch {
public:
    VfxInstantiateProperties CocoonDropVfx, CoconOpenVfx;

    // Passes a default token, so this object's lifetime is not handed to the effect; the same
    // holds for the opening below.
    void DeployFromAnimation() { MakeVfx(CocoonDropVfx, {}); }
    void OpenFromAnimation() { MakeVfx(CoconOpenVfx, {}); }

    BOOST_DESCRIBE_CLASS(ZergDropPodAnimationSwitch, (DropPodAnimationSwitch),
                         (CocoonDropVfx, CoconOpenVfx, DeployFromAnimation, OpenFromAnimation), (), ())
};

// A new controller in this namespace has to be added to this list to be registered with the
// others.
static const AllRegistered<ZergTowerViewController, ZergGunLaserTowerViewController, ZergGunMissileTurretViewController,
                           ZergGunBaseViewController, ZergClawVcPropHolder, ZergClawVC, ZergCoconViewController,
                           ZergCoconDecorViewController, ZergContainerViewController, ZergDropPodAnimationSwitch>
    registered;

} // namespace orvanta
