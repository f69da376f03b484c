#pragma once

#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

class AttackerBattleMapObject;
class BattleMapObject;
class GameObjectState;
class MapObject;
class SignalBus;
class Unit;

// All that is only to be seen and heard of a map object: its model carries one. The rules tell it what happens through
// EffectsControllerBaseHelper. It is pooled with its model, and lives from AfterInstantiateImpl to OnReleaseImpl: the
// object's destruction does not end it, so that death effects run on.
class EffectsControllerBase : public Component, public IVfxInstantiateUser {
public:
    static constexpr int32_t VFX_TIMEOUT_IN_MS = 500; // an effect that takes longer to come is given up

    struct AttackContextData {
        Handle<BattleMapObject> TargetWptr;
        CancellationToken SelfVcLifetimeToken, SelfMapObjectLifetimeToken, TargetMapObjectLifetimeToken;

        std::array<CancellationToken, 3> AllTokensAsArray() const {
            return {SelfVcLifetimeToken, SelfMapObjectLifetimeToken, TargetMapObjectLifetimeToken};
        }
        std::array<CancellationToken, 2> LogicTokensAsArray() const { // these outlive the view's release
            return {SelfMapObjectLifetimeToken, TargetMapObjectLifetimeToken};
        }
    };

    ~EffectsControllerBase() override;

    bool GuiNow() const { return _guiNow; } // a form shows the model
    void SetGuiNow(bool value) { _guiNow = value; }
    const CancellationToken& LifetimeToken() const { return _lifetimeToken; } // stays cancelled after the release
    void SetLifetimeToken(CancellationToken token) { _lifetimeToken = std::move(token); }
    RefCounted* ParentObject() const { return _parentLogicObjWPtr.Get(); }
    MapObject* ParentLogicObj() const;
    BattleMapObject* Target() const; // of the parent, when that attacks
    bool TryGetAttackContextData(AttackContextData& contextData) const;

    void PlaySoundMasterAudio(std::string_view soundName) const { PlaySoundMasterAudio(soundName, _guiNow); }
    void PlaySoundMasterAudio(std::string_view soundName, bool asGUI) const;

    std::vector<Ref<VfxHolder>>& LinkedVfxList() override { return _linkedVfxList; }
    void ClearAllLinkedVfxImpl() override;

    // Its life. Overrides call the first before their own work, and the release after it.
    virtual void AfterInstantiateImpl(RefCounted* parentLogicObject);
    virtual void OnGUISetupImpl(MapObject* logicMapObject) {}
    virtual void OnUIRender3DSetupComplete() {} // the form's renderer has taken the model
    virtual void OnReleaseImpl();
    virtual void SubscribeToSignalsImpl() {}
    virtual void UnsubscribeFromSignalsImpl() {}
    virtual void OnDestroyImpl() {}
    virtual void OnDestroyImpl(MapObject* destroyed) {}

    // States
    virtual void OnStateChangedImpl(GameObjectState* state) {}
    virtual void OnAnimationChangeImpl(MapObject* target, std::string_view animationName) {} // of a plain clip
    virtual void OnEnterAttackStateImpl() {}
    virtual void OnLeaveAttackStateImpl() {}
    virtual void OnEnterActivationStateImpl() {}
    virtual void OnLeaveActivationStateImpl() {}

    // Attacks
    virtual void OnTargetChangeImpl(AttackerBattleMapObject* attacker) {}
    virtual void OnAttackPlanned(int64_t damageAtTime, MapObject* target) {}
    virtual void StartAttackRepeatableEffectsImpl() {}
    virtual void StopAttackRepeatableEffectsImpl() {}
    virtual void StartAttackContinuousffectsImpl() {}
    virtual void StopAttackContinuousffectsImpl() {}
    virtual void OnInstantiateDamageEffectImpl() {}

    // At any time
    virtual void OnChildEffectInitImpl() {}
    virtual void EnableRenderers(MapObject* obj, bool enable) {}
    virtual void OnStartAboveWallImpl(MapObject* obj) {}
    virtual void OnStopAboveWallImpl(MapObject* obj) {}
    virtual void OnLiftImpl(MapObject* mapObject, bool isLiftUp) {}
    virtual void OnSelectedChangedImpl(MapObject* mapObject, bool selected) {}
    virtual void OnAltarSetupImpl() {}
    virtual void OnSetAbilityState(Unit* hero, bool abilityEnable, bool forGUI) {}
    virtual void SetSeatOnThroneState(Unit* hero, bool isSeat, bool smooth) {}

protected:
    bool IsLive() const { return bool(_lifetimeCts); } // between its set-up and its release
    void SubscribeToSignalsImplInternal();             // once in a life
    void UnsubscribeFromSignalsImplInternal();

    SignalBus* _signalBus = nullptr; // while it lives

private:
    bool _guiNow = false, _subscribed = false;
    CancellationSource _lifetimeCts;
    CancellationToken _lifetimeToken;
    Handle<RefCounted> _parentLogicObjWPtr;
    std::vector<Ref<VfxHolder>> _linkedVfxList;

    BOOST_DESCRIBE_CLASS(EffectsControllerBase, (Component), (), (), ())
};

class EffectsControllerBaseHelper { // the hooks for controllers that may be none: battles also run without a picture
public:
    using Controller = EffectsControllerBase;

    static void AfterInstantiate(Controller* view, RefCounted* parentLogicObject, std::optional<bool> isForUI = {});
    static void OnGUISetup(Controller* view, MapObject* logicMapObject);
    static void OnRelease(Controller* view);
    static void OnDestroy(Controller* view, MapObject* destroyed);
    static void OnStateChanged(Controller* view, GameObjectState* state);
    static void OnAnimationChange(Controller* view, MapObject* target, std::string_view animationName);
    static void OnEnterAttackStateEffects(Controller* view);
    static void OnLeaveAttackStateEffects(Controller* view);
    static void OnEnterActivationStateEffects(Controller* view);
    static void OnLeaveActivationStateEffects(Controller* view);
    static void OnTargetChange(Controller* view, AttackerBattleMapObject* attacker);
    static void StartAttackRepeatableEffects(Controller* view);
    static void StopAttackRepeatableEffects(Controller* view);
    static void StartAttackContinuousffects(Controller* view);
    static void StopAttackContinuousffects(Controller* view);
    static void OnInstantiateDamageEffect(Controller* view);
    static void OnStartAboveWall(Controller* view, MapObject* logicMapObject);
    static void OnStopAboveWall(Controller* view, MapObject* logicMapObject);
    static void OnLift(Controller* view, MapObject* mapObject, bool isLiftUp);
    static void OnSelectedChanged(Controller* view, MapObject* mapObject, bool selected);
};

} // namespace orvanta
