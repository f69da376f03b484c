/*
 * Loads a hero's model from the object pool, puts it on the platform and forwards battle events to
 * the hero's view. Events handled before the model has arrived reach the platform alone. When the
 * platform is destroyed the hero is set down on the ground, still owned by this view, and release
 * later returns it to the pool.
 */
#include "visuals/buildings/HeroplaceWithHeroVC.h"

#include "core/log/zoLog.h"
#include "core/scene/TransformHelper.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "render/pools/ObjectsPool.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"
#include "visuals/controllers/ViewInterfaces.h"

namespace orvanta {

static const Registered<HeroplaceWithHeroVC> registered;

HeroplaceWithHeroVC::~HeroplaceWithHeroVC() = default;

void HeroplaceWithHeroVC::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    EffectsControllerWithAnimator::AfterInstantiateImpl(parentLogicObject);
    // A hero that is already held is kept, so a second instantiation doesn't load another.
    if (!_heroObj) CreateHeroModel().Forget();
}

Task<> HeroplaceWithHeroVC::CreateHeroModel() {
    const CancellationToken token = _load.Restart({LifetimeToken()});
    ObjectsPool& pool = ObjectsPool::instance();
    const Handle<SceneObject> hero =
        co_await pool.request_obj_instance_async(HeroPrefabName, "1", {}, {}, HERO_PRERFAB_TYPE, token);
    if (!hero) co_return;
    // The view may have been released while the pool was loading. The object was handed over all
    // the same, so it goes back to the pool before any member is set.
    if (token.IsCancelled()) co_return pool.disable_obj(hero.Get(), HeroPrefabName, "1", HERO_PRERFAB_TYPE);

    _heroObj = hero;
    // The local placement is kept, so the hero moves along with the platform's rotation transform
    // instead of staying where the pool had it.
    hero->GetTransform().SetParent(HeroRotationTr.Get(), /*keepWorld=*/false);
    _heroVC = hero->GetComponent<EffectsControllerWithAnimator>();
    if (_heroVC) zoLog::Info(this, "Удалось создать героя на платформе");
    // The hero's view gets the platform's own logic object as its parent, so both follow the same
    // map object.
    EffectsControllerBaseHelper::AfterInstantiate(_heroVC.Get(), ParentObject(), /*isForUI=*/false);
    if (const ObjectPropertiesCommon* parts = hero->GetComponent<ObjectPropertiesCommon>()) {
        TransformHelper::ResetTransform(parts->ObjectTransform.Get());
        TransformHelper::ResetTransform(parts->RotationTransform.Get());
    }
}

void HeroplaceWithHeroVC::OnReleaseImpl() {
    EffectsControllerWithAnimator::OnReleaseImpl();
    _isDeactivatedNow = false;
    // The hero's view is released before its object returns to the pool. Each exchange empties the
    // member first, so a second release finds no hero to return.
    EffectsControllerBaseHelper::OnRelease(std::exchange(_heroVC, {}).Get());
    if (_heroObj)
        ObjectsPool::instance().disable_obj(std::exchange(_heroObj, {}).Get(), HeroPrefabName, "1", HERO_PRERFAB_TYPE);
}

// Gives null while the model is loading, when it has no such view, or when that view lacks the
// interface, so callers must check.
IVisualMethodsForHeroplaceWithHero* HeroplaceWithHeroVC::Hero() const {
    return As<IVisualMethodsForHeroplaceWithHero>(_heroVC.Get());
}

void HeroplaceWithHeroVC::OnFreezeStateChange(bool isFreeze) {
    _isDeactivatedNow = isFreeze;
    if (Hero()) Hero()->Heroplace_OnFreezeStateChange(isFreeze);
}

void HeroplaceWithHeroVC::OnAnimationChangeImpl(MapObject* parentLogicObj) {
    // While frozen, an animation change reaches neither the platform nor the hero. Attack and
    // target changes are not held back.
    if (_isDeactivatedNow) return;
    EffectsControllerWithAnimator::OnAnimationChangeImpl(parentLogicObj);
    if (Hero()) Hero()->Heroplace_OnAnimationChange();
}

void HeroplaceWithHeroVC::OnEnterAttackStateImpl() {
    EffectsControllerWithAnimator::OnEnterAttackStateImpl();
    if (Hero()) Hero()->Heroplace_OnAttackStateChange(/*isAttack=*/true);
}

void HeroplaceWithHeroVC::OnLeaveAttackStateImpl() {
    EffectsControllerWithAnimator::OnLeaveAttackStateImpl();
    if (Hero()) Hero()->Heroplace_OnAttackStateChange(/*isAttack=*/false);
}

void HeroplaceWithHeroVC::OnTargetChangeImpl(AttackerBattleMapObject* attacker) {
    EffectsControllerWithAnimator::OnTargetChangeImpl(attacker);
    if (Hero()) Hero()->Heroplace_OnTargetChange();
}

void HeroplaceWithHeroVC::OnDestroyImpl() {
    EffectsControllerWithAnimator::OnDestroyImpl();
    // The hero hears of the destruction while it still stands on the platform.
    if (Hero()) Hero()->Heroplace_OnDestroy();
    if (!_heroObj) return;
    // The hero stays on the ground where the platform was.
    Transform& hero = _heroObj->GetTransform();
    // Detaching with the world placement kept leaves the hero where it was seen; then its height
    // is set to 0, so (3, 5, 2) becomes (3, 0, 2). The handle is kept, because release still has
    // to return the object.
    hero.SetParent(nullptr, /*keepWorld=*/true);
    hero.SetPosition(Scaled(hero.Position(), {1, 0, 1}));
}

} // namespace orvanta
