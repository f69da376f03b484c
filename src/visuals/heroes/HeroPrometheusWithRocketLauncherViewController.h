/*
 * Declares a hero view that adds a rocket barrage to the flamethrower base. A list of impacts,
 * each a target with its hit time, comes in through OnStartSpecialAbilityRocketLaunch, and a queue
 * of such pairs is kept as private state. Four animation events then launch single rockets, whose
 * flights run as tasks.
 */
#pragma once

#include "battle/combat/BattleMapObject.h"
#include "engine/scene/Transform.h"
#include "visuals/heroes/HeroPrometheusViewControllerBase.h"

namespace orvanta {

class VfxInstantiatePropertiesHolder;

// Markers show where the rockets of a barrage will land. Each leaves at an event of the cast, and hits with the rules.
class HeroPrometheusWithRocketLauncherViewController : public HeroPrometheusViewControllerBase {
public:
    using Impact = std::pair<Handle<BattleMapObject>, int64_t>;
    static constexpr float MARKER_SHOW_INTERVAL_DELAY = 0.25f;
    static constexpr auto Prometheus_marker_target_lock_Sound = "hero_Prometheus_Default_ability_marker_target_lock";

    void OnReleaseImpl() override;
    void OnAnimationChangeImpl(MapObject* parentLogicObj) override;

    std::vector<Handle<Transform>> RocketHeads;
    Handle<VfxInstantiatePropertiesHolder> RocketShotVfxPropHolder, RocketProjectileVfxPropHolder,
        RocketMarkerVfxPropHolder;

    void OnStartSpecialAbilityRocketLaunch(const std::vector<Impact>& impacts);
    // The events count from 1 and the indices from 0, so shot 3 passes 2. RocketHeads has no fixed
    // size, so a model may have fewer tubes than there are events.
    void AbilityMakeShot_1_fromAnimation() { OnLaunchSingleRocket(0); }
    void AbilityMakeShot_2_fromAnimation() { OnLaunchSingleRocket(1); }
    void AbilityMakeShot_3_fromAnimation() { OnLaunchSingleRocket(2); }
    void AbilityMakeShot_4_fromAnimation() { OnLaunchSingleRocket(3); }

private:
    void OnLaunchSingleRocket(size_t rocketIndex);
    // The arguments are taken by value because a coroutine can outlive the call that started it,
    // and references to the caller's variables would then dangle.
    Task<> StartLaunchSingleRocketToTargetTask(Handle<Transform> tube, Ref<BattleMapObject> target, float seconds);

    // Targets are kept as handles here, while the launch task takes a Ref.
    std::deque<Impact> _rocketTargetsAndHitTimeQueue;

    BOOST_DESCRIBE_CLASS(HeroPrometheusWithRocketLauncherViewController, (HeroPrometheusViewControllerBase),
                         (RocketHeads, RocketShotVfxPropHolder, RocketProjectileVfxPropHolder,
                          RocketMarkerVfxPropHolder, AbilityMakeShot_1_fromAnimation, AbilityMakeShot_2_fromAnimation,
                          AbilityMakeShot_3_fromAnimation, AbilityMakeShot_4_fromAnimation),
                         (), ())
};

} // namespace orvanta
