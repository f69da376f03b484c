/*
 * Gives a pooled map object view its life: a cancellation source, a signal subscription, and a
 * handle to its logic object that are set up together and torn down together. Battle code enters
 * through the static hooks at the end, which skip a view that is null or destroyed and then call
 * the virtual method. Set-up must come before anything that needs the parent or the token, and
 * release ends both. Destruction of the object is a separate event that leaves the life running.
 */
#include "visuals/controllers/EffectsControllerBase.h"

#include "battle/combat/AttackerBattleMapObject.h"
#include "battle/combat/BattleMapObject.h"
#include "battle/objects/MapObject.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "render/pools/MasterAudioHelper.h"
#include "visuals/controllers/SideColors.h"

namespace orvanta {

static const Registered<EffectsControllerBase> registered;

EffectsControllerBase::~EffectsControllerBase() = default;

void EffectsControllerBase::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    // A view set up again without a release keeps its source, so work that holds the current token
    // goes on.
    if (!_lifetimeCts) {
        _lifetimeCts = CancellationSource::Create({DestroyToken()});
        _lifetimeToken = _lifetimeCts.Token();
    }
    _signalBus = StaticDependenciesHolder::Signals.Get();
    // The bus must be set before this call. The parent is assigned only afterwards, so a
    // SubscribeToSignalsImpl override can't rely on ParentObject().
    SubscribeToSignalsImplInternal();
    _parentLogicObjWPtr = parentLogicObject;
}

void EffectsControllerBase::OnReleaseImpl() {
    _guiNow = false;
    _parentLogicObjWPtr = {};
    VfxInstantiateHelper::ClearAllLinkedVfx(*this);
    // Runs while _signalBus is still set, so that overrides can use it to unsubscribe.
    UnsubscribeFromSignalsImplInternal();
    _signalBus = nullptr;
    // The member is emptied before the cancel, so code that the cancel wakes already finds
    // IsLive() false. _lifetimeToken is kept, and late readers see it as cancelled.
    CancellationSource life = std::exchange(_lifetimeCts, {});
    life.Cancel();
    life.Dispose();
}

void EffectsControllerBase::SubscribeToSignalsImplInternal() {
    // The flag goes up before the call, so a repeated or nested set-up can't subscribe twice.
    if (!std::exchange(_subscribed, true)) SubscribeToSignalsImpl();
}

void EffectsControllerBase::UnsubscribeFromSignalsImplInternal() {
    // Not guarded by _subscribed: overrides must bear a call without a subscription before it.
    UnsubscribeFromSignalsImpl();
    _subscribed = false;
}

void EffectsControllerBase::ClearAllLinkedVfxImpl() {
    VfxInstantiateHelper::ClearAllLinkedVfx(*this);
}

MapObject* EffectsControllerBase::ParentLogicObj() const {
    return As<MapObject>(ParentObject());
}

// Looked up afresh on each call. Null means that the parent is gone, is no attacker, or has no
// target.
BattleMapObject* EffectsControllerBase::Target() const {
    const AttackerBattleMapObject* attacker = As<AttackerBattleMapObject>(ParentObject());
    return attacker ? attacker->TargetAsBattleMapObject() : nullptr;
}

bool EffectsControllerBase::TryGetAttackContextData(AttackContextData& contextData) const {
    // Emptied first, so a caller that ignores a false result doesn't work on an old target.
    contextData = {};
    BattleMapObject* target = Target();
    if (!target || !target->CanBeTarget()) return false;
    contextData = {target, _lifetimeToken, ParentLogicObj()->MapObjectLifeTimeToken, target->MapObjectLifeTimeToken};
    return true;
}

// A form has no place in the world, so its sounds are flat; otherwise the sound comes from where
// the view stands at this moment.
void EffectsControllerBase::PlaySoundMasterAudio(std::string_view soundName, bool asGUI) const {
    if (soundName.empty()) return;
    if (asGUI)
        MasterAudioHelper::Play2DSound(soundName);
    else
        MasterAudioHelper::Play3DSound(soundName, GetTransform().Position());
}

// ---- For controllers that may be none

static bool Lives(const EffectsControllerBase* view) {
    return view && !view->IsDestroyed();
}

void EffectsControllerBaseHelper::AfterInstantiate(Controller* view, RefCounted* parentLogicObject,
                                                   std::optional<bool> isForUI) {
    if (!Lives(view)) return;
    // Set before the set-up because overrides may play sounds there, and GuiNow() decides between
    // 2D and 3D. Without a value the flag stays as it was.
    if (isForUI) view->SetGuiNow(*isForUI);
    view->AfterInstantiateImpl(parentLogicObject);
    TakeSideColors(*view);
    if (isForUI.value_or(false)) OnGUISetup(view, As<MapObject>(parentLogicObject));
}

void EffectsControllerBaseHelper::OnRelease(Controller* view) {
    if (!Lives(view)) return;
    view->OnReleaseImpl();
    // Repeated after the virtual call, so the flag ends up false whatever an override did with it.
    view->SetGuiNow(false);
}

void EffectsControllerBaseHelper::OnDestroy(Controller* view, MapObject* destroyed) {
    if (!Lives(view)) return;
    // Both overloads run, the one without the object first; an override may take either. Nothing
    // is released here.
    view->OnDestroyImpl();
    view->OnDestroyImpl(destroyed);
}

void EffectsControllerBaseHelper::OnGUISetup(Controller* view, MapObject* logicMapObject) {
    if (Lives(view)) view->OnGUISetupImpl(logicMapObject);
}

void EffectsControllerBaseHelper::OnStateChanged(Controller* view, GameObjectState* state) {
    if (Lives(view)) view->OnStateChangedImpl(state);
}

void EffectsControllerBaseHelper::OnAnimationChange(Controller* view, MapObject* target,
                                                    std::string_view animationName) {
    if (Lives(view)) view->OnAnimationChangeImpl(target, animationName);
}

void EffectsControllerBaseHelper::OnEnterAttackStateEffects(Controller* view) {
    if (Lives(view)) view->OnEnterAttackStateImpl();
}

void EffectsControllerBaseHelper::OnLeaveAttackStateEffects(Controller* view) {
    if (Lives(view)) view->OnLeaveAttackStateImpl();
}

void EffectsControllerBaseHelper::OnEnterActivationStateEffects(Controller* view) {
    if (Lives(view)) view->OnEnterActivationStateImpl();
}

void EffectsControllerBaseHelper::OnLeaveActivationStateEffects(Controller* view) {
    if (Lives(view)) view->OnLeaveActivationStateImpl();
}

void EffectsControllerBaseHelper::OnTargetChange(Controller* view, AttackerBattleMapObject* attacker) {
    if (Lives(view)) view->OnTargetChangeImpl(attacker);
}

void EffectsControllerBaseHelper::StartAttackRepeatableEffects(Controller* view) {
    if (Lives(view)) view->StartAttackRepeatableEffectsImpl();
}

void EffectsControllerBaseHelper::StopAttackRepeatableEffects(Controller* view) {
    if (Lives(view)) view->StopAttackRepeatableEffectsImpl();
}

void EffectsControllerBaseHelper::StartAttackContinuousffects(Controller* view) {
    if (Lives(view)) view->StartAttackContinuousffectsImpl();
}

void EffectsControllerBaseHelper::StopAttackContinuousffects(Controller* view) {
    if (Lives(view)) view->StopAttackContinuousffectsImpl();
}

void EffectsControllerBaseHelper::OnInstantiateDamageEffect(Controller* view) {
    if (Lives(view)) view->OnInstantiateDamageEffectImpl();
}

void EffectsControllerBaseHelper::OnStartAboveWall(Controller* view, MapObject* logicMapObject) {
    if (Lives(view)) view->OnStartAboveWallImpl(logicMapObject);
}

void EffectsControllerBaseHelper::OnStopAboveWall(Controller* view, MapObject* logicMapObject) {
    if (Lives(view)) view->OnStopAboveWallImpl(logicMapObject);
}

void EffectsControllerBaseHelper::OnLift(Controller* view, MapObject* mapObject, bool isLiftUp) {
    if (Lives(view)) view->OnLiftImpl(mapObject, isLiftUp);
}

void EffectsControllerBaseHelper::OnSelectedChanged(Controller* view, MapObject* mapObject, bool selected) {
    if (Lives(view)) view->OnSelectedChangedImpl(mapObject, selected);
}

} // namespace orvanta
