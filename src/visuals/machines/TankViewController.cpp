/*
 * Turns a part of a unit towards its target while the unit attacks, and builds the tank's view on
 * that. AttackTurner compares the unit's attack state with the one it remembers and starts a turn
 * only when they differ. The tank passes state changes to it, copies two animator values to the
 * tracks and the glow in each frame, and draws a shot when its clip calls for one, with the damage
 * effect following after a short delay. Setup must come before state changes have an effect.
 */
#include "battle/units/Unit.h"
#include "visuals/animation/SequenceAndColor.h"
#include "visuals/animation/UVAnimationMover.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/machines/AttackTurner.h"

namespace orvanta {

void AttackTurner::Setup(EffectsControllerBase& view, const Handle<Transform>& part, float toTargetTime, float backTime,
                         const AnimationCurve& toTarget) {
    // The part is stored before Dispose, which turns the stored part to rest. The new helper thus
    // starts from the rest pose.
    _part = part;
    Dispose();
    // The helper gets a callback and not a fixed target, so it can ask the view for the one it has
    // at the time.
    _rotateToTargetBodyHelper.emplace(part, Callback<BattleMapObject*()>(&view, &EffectsControllerBase::Target),
                                      toTargetTime, backTime, std::nullopt, toTarget);
}

void AttackTurner::OnStateChanged(const EffectsControllerBase& view) {
    const Unit* unit = AsUnit(view.ParentLogicObj());
    // Repeated reports of the same state end here, so a turn under way is not started again. Going
    // from attack to attack does nothing; going from attack to idle turns back once.
    if (!unit || !_rotateToTargetBodyHelper || unit->IsGeneralAttackState() == _isAttackNow) return;
    _isAttackNow = !_isAttackNow;
    if (_isAttackNow)
        _rotateToTargetBodyHelper->StartRotateToTargetTask(view.LifetimeToken()).Forget();
    else
        _rotateToTargetBodyHelper->StartRotateBackTask(view.LifetimeToken()).Forget();
}

// It may be called twice, as death followed by release does: the second call finds no helper and
// sets the same rest pose.
void AttackTurner::Dispose() {
    _rotateToTargetBodyHelper.reset();
    _isAttackNow = false;
    TurnToRest(_part);
}

class TankViewController : public UnitViewControllerBase { // Its clips drive its tracks and its glow.
public:
    static constexpr float DELAY_DAMAGE = 0.1f, PRE_ATTACK_TARGETING_TIME = 0.666f, TO_DEFAULT_ROTATE_TIME = 1;

    Handle<Transform> TargetingLocator, ShotTr;
    VfxSettings ProjectileVfxPropHolder, DamageVfxPropHolder;
    Handle<UVAnimationMover> TracksMover;
    Handle<SequenceAndColor> SequenceElectro;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        UnitViewControllerBase::AfterInstantiateImpl(parentLogicObject);
        _turner.Setup(*this, TargetingLocator, PRE_ATTACK_TARGETING_TIME, TO_DEFAULT_ROTATE_TIME);
    }

    void OnStateChangedImpl(GameObjectState* state) override { _turner.OnStateChanged(*this); }

    void OnDestroyImpl() override {
        _turner.Dispose();
        PlaySoundMasterAudio("tank_death");
        UnitViewControllerBase::OnDestroyImpl();
    }

    void OnReleaseImpl() override {
        _turner.Dispose();
        UnitViewControllerBase::OnReleaseImpl();
    }

    void OnFrame() override {
        static const int32_t TRACKS_SCROLL_PROP_ID = Animator::Id("TracksScroll"),
                             ELECTRO_POWER_PROP_ID = Animator::Id("ElectroPower");
        // The first channel alone is driven, and an empty list is left alone because it has no
        // element 0.
        if (TracksMover && !TracksMover->AnimationChanelDescArray.empty())
            TracksMover->AnimationChanelDescArray[0].ySpeed = AnimatorFloat(*this, TRACKS_SCROLL_PROP_ID);
        if (SequenceElectro) SequenceElectro->ColorSlot.a = AnimatorFloat(*this, ELECTRO_POWER_PROP_ID);
    }

    void MakeShotFX_fromAnimation() {
        if (!Target()) return;
        MakeVfx(ProjectileVfxPropHolder, ShotTr, nullptr, LifetimeToken());
        StartDamageVfxTask(_damageVfxTask.Restart({LifetimeToken()})).Forget();
    }

private:
    Task<> StartDamageVfxTask(CancellationToken token) {
        co_await WaitSeconds(DELAY_DAMAGE, token);
        // The target may have gone during the delay, so it is tested again.
        if (!Target()) co_return;
        const Int2 cell = ParentLogicObj()->Position();
        const Vector3 hit = AtHeight(Target()->DamagePosition(), 0);
        // The cell's y becomes the world's z, and both ends lie at height 0, so the effect looks
        // level from the tank to the hit. From cell (3, 5) to a hit at (7, 0, 5) it faces along x.
        MakeVfxAt(DamageVfxPropHolder, hit, LookRotation(hit - Vector3{float(cell.x), 0, float(cell.y)}), token);
    }

    AttackTurner _turner;
    RunSlot _damageVfxTask;

    BOOST_DESCRIBE_CLASS(TankViewController, (UnitViewControllerBase),
                         (TargetingLocator, ShotTr, ProjectileVfxPropHolder, DamageVfxPropHolder, TracksMover,
                          SequenceElectro, MakeShotFX_fromAnimation),
                         (), ())
};

static const Registered<TankViewController> registered;

} // namespace orvanta
