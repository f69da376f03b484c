/*
 * Puts single figures on the ziggurat and plays their scenes: the zerg that hunts and the units it
 * kills. Init starts an asynchronous load, which attaches a life controller to the model, lets the
 * derived class set it up and then reports the result. A hunt brings the zerg to the edge of its
 * victim, and its strike calls PlaySacrificeKill on that unit. Tokens tie the work to a lifetime:
 * each figure has its own, linked to that of the ziggurat, and the current scenario of the zerg
 * hangs on the zerg's.
 */
#include "features/zerg/UnitOnZiggurat.h"

#include "assets/resources/ResourcesManager.h"
#include "core/services/StaticDependenciesHolder.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/zerg/ZergBaseViews.h"

namespace orvanta {

using Base = UnitOnZigguratVisualHelperBase;
using Sacrifice = UnitOnZigguratVisualHelper_Sacrifice;

static constexpr Vector3 up{0, 1, 0}, forward{0, 0, 1};
static constexpr float Enlarged = 1.7f; // Here one looks at single figures, not at an army.

// ---- Any figure

UnitOnZigguratVisualHelperBase::~UnitOnZigguratVisualHelperBase() = default;

void UnitOnZigguratVisualHelperBase::Init(int32_t classID, int32_t unitCode, Vector3 position, Quaternion rotation,
                                          Loaded onCompliteLoadAction, CancellationToken zigguratLifetimeToken) {
    _classID = classID;
    // Ends with Dispose or with the ziggurat, whichever comes first.
    _lifetimeToken = _lifetime.Restart({std::move(zigguratLifetimeToken)});
    // Set before the load, so GetPositionAndRadius can answer while there is no model yet.
    // SacrificeHelper needs this to turn a new unit towards a zerg that is still loading.
    _lastUpdatedPosition = position;
    CreateUnitAsync(unitCode, rotation, std::move(onCompliteLoadAction)).Forget();
}

Task<> UnitOnZigguratVisualHelperBase::CreateUnitAsync(int32_t unitCode, Quaternion rotation,
                                                       Loaded onCompliteLoadAction) {
    const CancellationToken token = _lifetimeToken;
    // Quietly keeps a cancellation from being thrown here; the check below handles it.
    co_await Holder::ResourcesManager->CatalogPrewarmLabelsIntAsync({unitCode}, MapState::Builder, token).Quietly();
    if (token.IsCancelled()) co_return;
    // For unit code 3401 the name is "Units/3401.1".
    const auto model = co_await ZergBaseCommonFactory::CreateGameObjectOnZergBaseAsync(
        Format("Units/{0}.1", unitCode), _lastUpdatedPosition, rotation, token);
    // The model arrived after the end of the lifetime. Dispose cannot know it, since _objHolder is
    // not set yet, so it has to be cleared here.
    if (token.IsCancelled()) {
        if (model) model->Clear();
        co_return;
    }
    // Stored before the success is known, so Dispose also clears a model that got no life
    // controller.
    _objHolder = model;
    if (model && model->Obj()) {
        Transform& figure = model->Obj()->GetTransform();
        figure.SetLocalScale(figure.LocalScale() * Enlarged);
        _unitLifeController = AddLifeController(*model->Obj());
    }
    // Covers a load without a model, a model without an object and a missing controller alike.
    if (!_unitLifeController) co_return onCompliteLoadAction(LoadVisualResultType::Fail);
    // Radius and behaviour are set up before the callback, which may start a hunt at once.
    OnCompliteLoadSuccessfullyImpl();
    onCompliteLoadAction(LoadVisualResultType::Successfully);
}

void UnitOnZigguratVisualHelperBase::OnCompliteLoadSuccessfullyImpl() {
    // The figure is drawn larger, so its radius must grow too: 0.5 becomes 0.85. Hunts take their
    // distance from this value.
    _radius = _unitLifeController->Radius() * Enlarged;
    if (const UnitViewControllerBase* view = VC()) view->PlayDeploySoundOnZiggurat();
}

UnitViewControllerBase* UnitOnZigguratVisualHelperBase::VC() const {
    return _unitLifeController ? dynamic_cast<UnitViewControllerBase*>(_unitLifeController->VC()) : nullptr;
}

// Reads the place from the live controller if there is one and remembers it; otherwise the last
// known place is returned.
UnitOnZigguratVisualHelperBase::Place UnitOnZigguratVisualHelperBase::GetPositionAndRadius() {
    if (_unitLifeController) _lastUpdatedPosition = _unitLifeController->GetTransform().Position();
    return {_lastUpdatedPosition, _radius};
}

void UnitOnZigguratVisualHelperBase::Dispose() {
    // Stops a load still under way, whose later checks then clear its own model.
    _lifetime.Cancel();
    // Emptying the field first makes a second call harmless. The life controller is removed while
    // the object still exists, before the model is cleared.
    const ZergBaseCommonFactory::Holder model = std::exchange(_objHolder, nullptr);
    if (!model) return;
    if (model->Obj()) UnitLifeControllerFactory::RemoveUnitLifeController(model->Obj());
    model->Clear();
}

// ---- The zerg

UnitLifeControllerOnZigguratBase* UnitOnZigguratVisualHelper_Zerg::AddLifeController(SceneObject& model) {
    return UnitLifeControllerFactory::AddUnitLifeController<UnitLifeControllerOnZiggurat_Zerg>(
        model, _classID, FactoryLocationType::ZergBase);
}

// The cast holds because AddLifeController above creates exactly this type.
UnitLifeControllerOnZiggurat_Zerg* UnitOnZigguratVisualHelper_Zerg::UnitLifeController() const {
    return static_cast<UnitLifeControllerOnZiggurat_Zerg*>(_unitLifeController.Get());
}

void UnitOnZigguratVisualHelper_Zerg::OnCompliteLoadSuccessfullyImpl() {
    Base::OnCompliteLoadSuccessfullyImpl();
    constexpr int32_t flyingMother = 3700;
    if (_classID == flyingMother) UnitLifeController()->SetVerticalOffset(-2);
    UnitLifeController()->SetAgentAvoidancePriority(1);
    UnitLifeController()->PlayDeployAndIdle();
}

void UnitOnZigguratVisualHelper_Zerg::StartHuntToUnit(Sacrifice& unit, Callback<void()> onCompliteDeathAnimationAction,
                                                      Callback<void(ZergHuntResultType)> onHuntCompliteAction) {
    if (!IsAlive() || !UnitLifeController()) return;
    // Hunting and returning to the centre share one slot, so a new hunt takes the place of a walk
    // to the centre.
    const CancellationToken hunt = _zergCurrentScenario.Restart({_lifetimeToken});
    const auto [unitPosition, unitRadius] = unit.GetPositionAndRadius();
    const auto [ownPosition, ownRadius] = GetPositionAndRadius();
    // Both points are brought to height 0, so that the distance is measured along the ground even
    // for a figure that is higher up.
    const Vector3 target = AtHeight(unitPosition, 0);
    // Leads from the victim towards the zerg by the sum of both radii, so the two touch without
    // overlapping. With the victim at x = 0, the zerg at x = 4 and radii of 0.5 and 1.5, the zerg
    // stops at x = 2.
    const Vector3 aside = Normalized(AtHeight(ownPosition, 0) - target) * (unitRadius + ownRadius);
    // Holds a reference to the unit, which keeps it alive until the blow falls. The effects get
    // the lifetime of the zerg and not the token of this hunt, so the next scenario does not cut
    // them off.
    const auto kill = [unit = Ref(&unit), died = std::move(onCompliteDeathAnimationAction), alive = _lifetimeToken] {
        unit->PlaySacrificeKill(died, alive);
    };
    UnitLifeController()
        ->MoveToPointAndAttack(target + aside, target, kill, std::move(onHuntCompliteAction), hunt)
        .Forget();
}

void UnitOnZigguratVisualHelper_Zerg::ReturnToCenter() {
    if (!IsAlive() || !UnitLifeController()) return;
    // 180 degrees would look along -z; the random angle departs from that by up to 40 degrees to
    // either side.
    const Vector3 view = AngleAxis(Random::Range(140.0f, 220.0f), up) * forward;
    UnitLifeController()->MoveToCenterAndIdle({}, view, _zergCurrentScenario.Restart({_lifetimeToken})).Forget();
}

// ---- The sacrifice

UnitOnZigguratVisualHelper_Sacrifice::~UnitOnZigguratVisualHelper_Sacrifice() = default;

UnitLifeControllerOnZigguratBase* UnitOnZigguratVisualHelper_Sacrifice::AddLifeController(SceneObject& model) {
    return UnitLifeControllerFactory::AddUnitLifeController<UnitLifeControllerOnZiggurat_Sacrifice>(
        model, _classID, FactoryLocationType::ZergBase);
}

UnitLifeControllerOnZiggurat_Sacrifice* UnitOnZigguratVisualHelper_Sacrifice::UnitLifeController() const {
    return static_cast<UnitLifeControllerOnZiggurat_Sacrifice*>(_unitLifeController.Get());
}

// These classes spark while they stand and explode when killed; the others play a death animation.
// The effect names contain the class id, so a class added here needs effects of its own.
bool UnitOnZigguratVisualHelper_Sacrifice::IsTechnical() const {
    constexpr std::array technical{600, 800, 1000, 1100, 1500, 1900, 3000, 3900};
    return std::ranges::find(technical, _classID) != technical.end();
}

void UnitOnZigguratVisualHelper_Sacrifice::Dispose() {
    // The base cancels the lifetime first, which also stops sparks that are still being created;
    // then those already there are cleared.
    Base::Dispose();
    ClearVfx(_technicalUnitBodySparksVfxHolder);
}

void UnitOnZigguratVisualHelper_Sacrifice::OnCompliteLoadSuccessfullyImpl() {
    Base::OnCompliteLoadSuccessfullyImpl();
    UnitLifeController()->ChangeAgentLayerToGround();
    if (IsTechnical()) ShowTechnicalUnitBodySparks().Forget();
    MakeDeployDropSmokeVfx();
    UnitLifeController()->PlayDeployAndFear();
}

void UnitOnZigguratVisualHelper_Sacrifice::MakeDeployDropSmokeVfx() const {
    // Compared with the controller's own radius, without the factor Enlarged that _radius
    // contains.
    const bool isBig = _unitLifeController->Radius() >= DeployDropSmokeVfxSelectRadius;
    MakeVfx({.Name = Format("unitOnZiggurat_DeployDropSmokeVfx_{0}", isBig ? "big" : "little"),
             .ParentTransform = &_unitLifeController->GetTransform(),
             .UseParentOrientation = true,
             .UseParentScale = true,
             .ForceDelete = true},
            _lifetimeToken);
}

static VfxInstantiateProperties EffectOn(Component& unit, std::string name) {
    return {.Name = std::move(name),
            .ParentTransform = &unit.GetTransform(),
            .LinkToParent = true,
            .UseParentOrientation = true,
            .UseParentScale = true,
            .VfxUser = &unit.GetSceneObject(),
            .ForceDelete = true};
}

Task<> UnitOnZigguratVisualHelper_Sacrifice::ShowTechnicalUnitBodySparks() {
    VfxInstantiateProperties sparks =
        EffectOn(*_unitLifeController, Format("unitOnZiggurat_SparkOnBodyVfx_{0}", _classID));
    // The sparks last as long as the unit, so they are not switched off by themselves; Dispose
    // clears them.
    sparks.UseAutoDisable = false;
    const Task<Ref<VfxHolder>> made = sparks.CreateVFXHolderAsync(_lifetimeToken);
    if ((co_await made.Quietly()).Cancelled || !made.Result()) co_return;
    _technicalUnitBodySparksVfxHolder = made.Result();
    const Handle<SceneObject> effect = made.Result()->ObjWptr;
    auto* emitter = effect ? effect->GetComponent<UnitOnZigguratSparkVfxVC>() : nullptr;
    // The particles are set up from the main body of the figure. Without a view or an emitter the
    // effect stays as it was made.
    if (const UnitViewControllerBase* view = VC(); view && emitter)
        emitter->SetupRendererToParticles(view->MainBody.Get());
}

// A living unit ends in one of two ways. PlayDeath receives the callback and its animation plays
// first, while a technical unit explodes and calls back immediately.
void UnitOnZigguratVisualHelper_Sacrifice::PlaySacrificeKill(Callback<void()> onCompliteDeathAnimationAction,
                                                             CancellationToken zergLifetimeToken) {
    if (!IsAlive() || !UnitLifeController()) return;
    UnitLifeController()->MakeZergAttackHitVfx(zergLifetimeToken);
    if (UnitViewControllerBase* view = VC()) {
        view->PlayDeathSoundOnZiggurat();
        view->MakeDeathVfxOnZiggurat(zergLifetimeToken);
    }
    if (!IsTechnical()) return UnitLifeController()->PlayDeath(_classID, std::move(onCompliteDeathAnimationAction));
    VfxInstantiateProperties explosion =
        EffectOn(*_unitLifeController, Format("unitOnZiggurat_DeathExplosionVfx_{0}", _classID));
    explosion.LinkToParent = false; // The machine goes at once.
    // Uses the token of the zerg, because the callback below disposes this unit and thereby
    // cancels its own token. For the same reason the callback comes last.
    MakeVfx(explosion, zergLifetimeToken);
    onCompliteDeathAnimationAction();
}

} // namespace orvanta
