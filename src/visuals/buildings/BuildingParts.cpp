/*
 * Gathers small parts of buildings: a switch for particle emission, a lookup of drone paths
 * between named points, and a platform whose shield hides and returns at random intervals. The
 * three don't call one another and share just the registration at the end. The lookups keep no
 * state, while the platform runs a cancellable loop that starts after instantiation outside battle
 * and ends with its release.
 */
#include "engine/draw/particles/Particles.h"
#include "engine/motion/Spline.h"
#include "visuals/buildings/HeroplaceEffectViewController.h"
#include "visuals/buildings/UniversalDamageHelper.h"
#include "visuals/buildings/UpgradeBuildingDronePathGroupByLvl.h"
#include "visuals/controllers/AnimatorViewController_OV_Wex.h"
#include "visuals/controllers/BuildingViewController.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/controllers/ViewSteps.h"

namespace orvanta {

UpgradeBuildingDronePathGroupByLvl::~UpgradeBuildingDronePathGroupByLvl() = default;

// Systems on inactive objects are set as well, so they already have the right emission when they
// are switched on.
void UniversalDamageHelper::SetEmissions(bool enabled) const {
    for (ParticleSystem* system : GetSceneObject().GetComponentsBelow<ParticleSystem>(Search::WithInactive))
        SetEmission(system, enabled);
}

// The list is chosen by the starting point alone. A path stored as A to B also answers a request
// for B to A, with isReverse set to true. The first entry that fits ends the search, and if it has
// no spline the result is false.
bool UpgradeBuildingDronePathGroupByLvl::TryGetPath(DronPathPointType from, DronPathPointType to,
                                                    Handle<Spline>& spline, bool& isReverse) const {
    spline = {};
    isReverse = false;
    for (const DronePathDesc& path :
         from >= DronPathPointType::Welding_0 ? WeldingDronePathList : DeliveryDronePathList) {
        const bool leadsThere = path.From == from && path.To == to;
        if (!leadsThere && (path.From != to || path.To != from)) continue;
        spline = path.PathSpline;
        isReverse = !leadsThere;
        break;
    }
    return bool(spline);
}

// Looks through the delivery paths alone. A point that begins a path is sampled at 0, one that
// ends it at the index of the last node: 4 for a spline of five nodes. Entries without a spline
// are passed over, and on failure both outputs hold their default values.
bool UpgradeBuildingDronePathGroupByLvl::TryGetPointPosition(DronPathPointType point, Vector3& position,
                                                             Quaternion& rotation) const {
    position = {};
    rotation = {};
    for (const auto& [from, to, spline] : DeliveryDronePathList) {
        if (!spline || (from != point && to != point)) continue;
        const SplineSample end = spline->SampleInWorld(from == point ? 0 : float(spline->GetNodes().size() - 1));
        position = end.Location;
        rotation = end.Rotation;
        return true;
    }
    return false;
}

class PrometheusPlatformViewController : public BuildingViewController { // At home its shield comes and goes.
public:
    static constexpr int32_t SHIELD_SHOW_ANIM_INDEX = 0, SHIELD_HIDE_ANIM_INDEX = 1;

    Vector2 ShieldHieAnimationAfterTime{7, 10}, ShieldShowAnimationAfterTime{2, 3};

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        BuildingViewController::AfterInstantiateImpl(parentLogicObject);
        if (!IsBattleOnScreen()) StartShieldIdleAnimationTask();
    }
    void OnDestroyImpl() override {
        PlayState(Shield(), SHIELD_HIDE_ANIM_INDEX);
        BuildingViewController::OnDestroyImpl();
    }
    void OnReleaseImpl() override {
        // The loop is stopped first, so it can't play another shield clip on a view that is being
        // released.
        StopShieldIdleAnimationTask();
        ReleaseHeroplaceEffectViewController();
        BuildingViewController::OnReleaseImpl();
    }

private:
    Switcher Shield() const { return GetComponent<AnimatorViewController_OV_Wex>(); }
    void StartShieldIdleAnimationTask() {
        PlayShieldIdleAnimationTask(_shieldIdleAnimationCts.Restart({LifetimeToken()})).Forget();
    }
    void StopShieldIdleAnimationTask() { _shieldIdleAnimationCts.Cancel(); }
    Task<> PlayShieldIdleAnimationTask(CancellationToken in_idleToken) {
        // The shield is looked up once, and a view without an animator ends the task at once. The
        // wait for the next frame keeps the loop from spinning even if both ranges are set to
        // zero.
        for (const Switcher shield = Shield(); shield; co_await Frame::Next(in_idleToken)) {
            // The shield starts out shown, so the longer wait comes before the hiding: with the
            // defaults it is up for 7 to 10 seconds, then away for 2 to 3.
            co_await WaitSeconds(RandomIn(ShieldHieAnimationAfterTime), in_idleToken);
            PlayState(shield, SHIELD_HIDE_ANIM_INDEX);
            co_await WaitSeconds(RandomIn(ShieldShowAnimationAfterTime), in_idleToken);
            PlayState(shield, SHIELD_SHOW_ANIM_INDEX);
        }
    }
    void ReleaseHeroplaceEffectViewController() {
        EffectsControllerBaseHelper::OnRelease(GetComponent<HeroplaceEffectViewController>());
    }

    RunSlot _shieldIdleAnimationCts;

    BOOST_DESCRIBE_CLASS(PrometheusPlatformViewController, (BuildingViewController),
                         (ShieldHieAnimationAfterTime, ShieldShowAnimationAfterTime), (), ())
};

static const AllRegistered<UniversalDamageHelper, UpgradeBuildingDronePathGroupByLvl, PrometheusPlatformViewController>
    registered;

} // namespace orvanta
