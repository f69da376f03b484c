// The Imperator and the repair ship. When one is destroyed, a wreck takes its place, and falls.
#include "battle/combat/AttackerBattleMapObject.h"
#include "engine/world/Collider.h"
#include "engine/world/Rigidbody.h"
#include "render/quality/LODScript.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/destruction/TolvanePhisxExplosionParts.h"
#include "visuals/effects/RayVc.h"
#include "visuals/machines/FallingShipParts.h"

namespace orvanta {

FallingShipDestroyHelper::~FallingShipDestroyHelper() = default;

// Listens to every collider on the hull's object. Several may touch the ground, so the handler
// itself has to see that only one report goes out.
void FallingShipDestroyHelper::OnCreate() {
    for (Collider* collider : GetSceneObject().GetComponents<Collider>())
        collider->TriggerEntered.Add(this, &FallingShipDestroyHelper::OnTriggerEnter);
}

void FallingShipDestroyHelper::OnTriggerEnter(Collider& other) {
    // The order of the tests matters: contacts with other colliders do not use up the report, but
    // the first ground contact does, even with no receiver. So the receiver has to be set before
    // the hull lands.
    if (other.Name() == "BoxCollider" && !std::exchange(_hasReported, true) && ObjectToSendCallMessage)
        ObjectToSendCallMessage->CallByName("CollisionEvent");
}

// Adds no behaviour of its own; Fall looks for the base type on the hull.
class ImperatorDestroyHelper : public FallingShipDestroyHelper {
    BOOST_DESCRIBE_CLASS(ImperatorDestroyHelper, (FallingShipDestroyHelper), (), (), ())
};

class RepairShipDestroyHelper : public FallingShipDestroyHelper {
    BOOST_DESCRIBE_CLASS(RepairShipDestroyHelper, (FallingShipDestroyHelper), (), (), ())
};

// Destruction starts the subclass's DestroyTask, which plays its explosions and hands over to
// Fall. Fall swaps the living ship for the wreck and breaks it up. When the hull lands, its helper
// calls CollisionEvent by name. Release undoes all of this, so the view can be used again.
class FallingShipViewController : public UnitViewControllerBase { // The first piece of its wreck is the hull.
public:
    Handle<TolvanePhisxHandTuneForceDesc> ExplosionCustomForces;
    Handle<Transform> EngineCenter, EngineL, EngineR;

    void OnDestroyImpl() override {
        // The task runs in a slot tied to the view's lifetime, so release can end it at whatever
        // step it has reached.
        if (IsLive() && ModelRootOf(*this)) DestroyTask(_destroyTask.Restart({LifetimeToken()})).Forget();
        UnitViewControllerBase::OnDestroyImpl();
    }

    void OnReleaseImpl() override {
        // Goes first, so that a task still waiting cannot bring in a wreck after the clearing
        // below.
        _destroyTask.Cancel();
        // The parts are released while their effect is still held, and the emptied member makes a
        // late CollisionEvent return at once.
        if (_phisXParts) std::exchange(_phisXParts, {})->OnRelease(); // That gives its pieces their size back.
        ClearVfx(_destroyVfxHolder);
        SetSelfActive(true);
        UnitViewControllerBase::OnReleaseImpl();
    }

    void CollisionEvent() { // The hull and its wing vanish in an explosion.
        if (!_phisXParts) return;
        MakeVfx({.Name = _look.GroundExplosion}, LifetimeToken(), Owned(this, [this](Handle<SceneObject> explosion) {
                    // The explosion stands upright at height 0 below the hull, whatever the hull's
                    // own height and tilt.
                    if (const auto* hull = Piece(0))
                        explosion->GetTransform().SetPositionAndRotation(AtHeight(hull->transform->Position(), 0), {});
                    // Where no wing was joined the index is 0, so the hull comes up twice and
                    // simply gets the same settings again.
                    for (auto* piece : {Piece(0), Piece(_wingJointIndex)}) {
                        if (!piece) continue;
                        TolvanePhisxExplosionParts::SetRBodySimulationEnable(*piece, false);
                        // A tiny scale hides the piece but leaves it in the wreck, so that
                        // OnRelease can restore it.
                        piece->transform->SetLocalScale(Uniform(0.001f));
                    }
                }));
    }

protected:
    // What differs from ship to ship. DecalTint is a plain function pointer, so only a lambda
    // without captures fits it.
    struct Look {
        const char* GroundExplosion;
        size_t FirstWing; // It or the next piece stays on the hull.
        // Seconds for the scorch mark to run through its fade curve.
        float DECAL_ANIMATION_INCENERATION_TIME;
        Color (*DecalTint)(float value);
    };

    explicit FallingShipViewController(const Look& look) : _look(look) {}
    virtual Task<> DestroyTask(CancellationToken token) = 0;

    static void Explode(std::string name, Transform* at, CancellationToken token) {
        MakeVfx({.Name = std::move(name), .ParentTransform = at, .UseParentOrientation = true}, token);
    }

    // Loads the wreck, hides the ship, joins one wing to the hull, breaks the rest apart and then
    // fades the scorch mark. A subclass passes on the token it was given.
    Task<> Fall(VfxInstantiateProperties pieces, const char* explosion, CancellationToken token) {
        pieces.UseParentLayer = false;
        const Ref<VfxHolder> wreck = co_await pieces.CreateVFXHolderAsync(token);
        // If no wreck was made, the ship has not been hidden yet and stays in view.
        if (!wreck) co_return;
        _destroyVfxHolder = wreck;
        // Comes only after the wreck exists, so the ship does not blink out while it loads.
        SetSelfActive(false);
        Explode(explosion, &wreck->ObjWptr->GetTransform(), token);
        _phisXParts = wreck->ObjWptr->GetComponent<TolvanePhisxExplosionParts>();
        if (!Piece(0)) co_return;

        const Handle<FallingShipDestroyHelper> helper = Piece(0)->transform->GetComponent<FallingShipDestroyHelper>();
        // Holds the helper by reference, which works because both live in this coroutine. It does
        // not test the helper, so each caller must.
        const auto tint = [&](float value) {
            SetOnRenderer(helper->DecalRenderer, ShaderPropertyIDHolder::TintColor(), _look.DecalTint(value));
        };
        // Done before the break-up, since the hull can report its landing only to a receiver it
        // knows. The mark starts at full strength.
        if (helper) {
            helper->ObjectToSendCallMessage = &GetSceneObject();
            tint(1);
        }
        // 0 is the hull's own index and means that no wing is joined.
        _wingJointIndex = 0;
        if (auto* joint = Piece(0)->transform->GetComponent<FixedJoint>()) {
            // Picks one of two neighbouring pieces: 2 or 3 for the Imperator, 1 or 2 for the
            // repair ship.
            _wingJointIndex = _look.FirstWing + size_t(Random::Range(0, 2));
            // The joint ties this wing to the hull, so it falls with it; it must be connected
            // before BreakApart sets the pieces loose.
            if (auto* wing = Piece(_wingJointIndex); wing && wing->RBody()) joint->SetConnectedBody(wing->RBody());
        }
        co_await _phisXParts->BreakApart(ExplosionCustomForces, ModelRootOf(*this), token);
        // The fade begins when the break-up is over. The helper is tested on each step, as it may
        // go away meanwhile.
        co_await Ramp(_look.DECAL_ANIMATION_INCENERATION_TIME, token, [&](float share) {
            if (helper) tint(helper->DecalFadeOutAnimationCurve.Evaluate(share));
        });
    }

private:
    // Null when there is no wreck, when the index is past the last piece or when the piece has
    // lost its transform. Callers rely on this instead of checking the array.
    TolvanePhisxExplosionParts::BreakPart* Piece(size_t index) const {
        const bool exists =
            _phisXParts && index < _phisXParts->BreakPartArray.size() && _phisXParts->BreakPartArray[index].transform;
        return exists ? &_phisXParts->BreakPartArray[index] : nullptr;
    }

    // Only the engines and the renderers of the body, at all detail levels, are switched. The
    // view's own object stays as it is.
    void SetSelfActive(bool active) {
        for (const Handle<Transform>& engine : {EngineCenter, EngineL, EngineR}) Switch(engine, active);
        orvanta::EnableRenderers(LODScript::AllLevelsOf(MainBody), active);
    }

    Look _look;
    RunSlot _destroyTask;
    Handle<TolvanePhisxExplosionParts> _phisXParts;
    Ref<VfxHolder> _destroyVfxHolder;
    size_t _wingJointIndex = 0;

    // CollisionEvent has to be listed here, since the hull's helper calls it by name.
    BOOST_DESCRIBE_CLASS(FallingShipViewController, (UnitViewControllerBase),
                         (ExplosionCustomForces, EngineCenter, EngineL, EngineR, CollisionEvent), (), ())
};

class ImperatorViewController : public FallingShipViewController {
public:
    ImperatorViewController()
        : FallingShipViewController({"ImperatorExplosionGroundVfx", 2, 5, [](float value) {
                                         // The colour stays and the value goes into alpha alone,
                                         // so the mark fades by transparency.
                                         return Color{1.168f, 0.957f, 0.957f, value};
                                     }}) {}

    VfxInstantiateProperties DestroyVfxDesc;

private:
    // The ship stays visible through both explosions and the half second between them, because it
    // is Fall that hides it.
    Task<> DestroyTask(CancellationToken token) override {
        Explode("ImperatorPreExplosionAirVfx", ModelRootOf(*this), token);
        co_await WaitSeconds(0.5f, token);
        Explode("ImperatorExplosionAirVfx", ModelRootOf(*this), token);
        co_await Fall(DestroyVfxDesc, "", token);
    }

    BOOST_DESCRIBE_CLASS(ImperatorViewController, (FallingShipViewController), (DestroyVfxDesc), (), ())
};

class RepairShipViewController : public FallingShipViewController { // While it lives, it heals with a ray.
public:
    RepairShipViewController()
        : FallingShipViewController({"RepairShipExplosionVfx_2", 1, 4, [](float value) {
                                         // All four channels follow the value: at 0.5 the mark is
                                         // half as bright and half as opaque.
                                         return Color{value, value, value, value};
                                     }}) {}

    VfxInstantiatePropertiesHolderWithTr RayVfx;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        FallingShipViewController::AfterInstantiateImpl(parentLogicObject);
        // Outside battle, or without the effect or its place, no worker is made. That is why each
        // method below tests for it.
        if (!ParentLogicObj() || !ParentLogicObj()->IsBattleOrReplay() || !RayVfx.Holder || !RayVfx.Tr) return;
        // A copy, so the parent and user set here do not end up in the holder's description.
        VfxInstantiateProperties ray = RayVfx.Holder->Desc;
        ray.ParentTransform = RayVfx.Tr;
        ray.VfxUser = &GetSceneObject();
        _rayVcWorker.emplace(ray, As<AttackerBattleMapObject>(parentLogicObject), LifetimeToken());
    }

    void OnReleaseImpl() override {
        _rayVcWorker.reset();
        FallingShipViewController::OnReleaseImpl();
    }

    void OnDestroyImpl() override {
        // The ray is put out before the wreck takes the ship's place.
        StopAttackContinuousffectsImpl();
        FallingShipViewController::OnDestroyImpl();
    }

    void OnTargetChangeImpl(AttackerBattleMapObject* attacker) override {
        if (_rayVcWorker) _rayVcWorker->OnChangeTarget(Target());
    }

    void StartAttackRepeatableEffectsImpl() override {
        if (_rayVcWorker) _rayVcWorker->OnStartRepeatAttack();
    }

    void StopAttackContinuousffectsImpl() override {
        if (_rayVcWorker) _rayVcWorker->StopWorkAndHide();
    }

    void OnInstantiateDamageEffectImpl() override {
        if (_rayVcWorker) _rayVcWorker->OnCulmination();
    }

private:
    Task<> DestroyTask(CancellationToken token) override {
        // Fall takes the description by value, so it stays alive in that coroutine after this
        // function has returned.
        return Fall({.Name = "RepairShipDestroyVfx",
                     .ParentTransform = ModelRootOf(*this),
                     .LinkToParent = true,
                     .UseParentOrientation = true,
                     .UseAutoDisable = false},
                    "RepairShipExplosionVfx_1", token);
    }

    std::optional<RayVcWorkerWithBattleMapObjectTarget> _rayVcWorker;

    BOOST_DESCRIBE_CLASS(RepairShipViewController, (FallingShipViewController), (RayVfx), (), ())
};

static const AllRegistered<FallingShipDestroyHelper, ImperatorDestroyHelper, RepairShipDestroyHelper,
                           FallingShipViewController, ImperatorViewController, RepairShipViewController>
    registered;

} // namespace orvanta
