/*
 * Declares a platform view that owns a pooled hero model and overrides the battle callbacks in
 * order to share them with the hero's view.
 */
#pragma once

#include "render/pools/ObjectPrefabType.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"

namespace orvanta {

class AttackerBattleMapObject;
class IVisualMethodsForHeroplaceWithHero;
class MapObject;

// A platform with its hero's own model on it. What the platform hears of the battle it passes on to the hero's view.
class HeroplaceWithHeroVC : public EffectsControllerWithAnimator {
public:
    static constexpr ObjectPrefabType HERO_PRERFAB_TYPE = ObjectPrefabType::Unit;

    ~HeroplaceWithHeroVC() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnReleaseImpl() override;
    void OnDestroyImpl() override;
    void OnTargetChangeImpl(AttackerBattleMapObject* attacker) override;
    void OnEnterAttackStateImpl() override;
    void OnLeaveAttackStateImpl() override;
    void OnAnimationChangeImpl(MapObject* parentLogicObj) override;
    bool UseNewAnimationSystem() const override { return true; }

    // Names the model in the pool both when it is requested and when it is returned, so it must
    // not change while a hero is held.
    std::string HeroPrefabName;
    Handle<Transform> HeroRotationTr;

    void OnFreezeStateChange(bool isFreeze);

private:
    Task<> CreateHeroModel();
    IVisualMethodsForHeroplaceWithHero* Hero() const;

    // Set once the load succeeds and emptied on release; _heroVC may stay null even then.
    Handle<SceneObject> _heroObj;
    Handle<EffectsControllerWithAnimator> _heroVC;
    // Set by OnFreezeStateChange and cleared on release, so a reused platform doesn't start
    // frozen.
    bool _isDeactivatedNow = false;
    RunSlot _load;

    BOOST_DESCRIBE_CLASS(HeroplaceWithHeroVC, (EffectsControllerWithAnimator), (HeroPrefabName, HeroRotationTr), (), ())
};

} // namespace orvanta
