/*
 * Keeps what is seen of a building in step with its MapObjectWrapper: the model, the highlight and
 * the upgrade scaffold. After a change, OnUpdateLogicObj first handles a new level and then sets
 * the upgrade state. Models load asynchronously, so a load checks its token afterwards and gives
 * back a model that came too late. Factory parts also announce their model on the signal bus,
 * while the incubator keeps one model and refreshes its view. Dispose, not the destructor, runs
 * the teardown.
 */
#include "features/zerg/ZergBaseObjectHelper.h"

#include "app/signals/EconomySignals.h"
#include "app/signals/FactorySignals.h"
#include "app/signals/ZergBaseSignals.h"
#include "assets/resources/ResourcesManager.h"
#include "battle/objects/MapObject.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "engine/world/Collider.h"
#include "engine/world/Physics.h"
#include "features/zerg/MapObjectWrapper.h"
#include "render/managers/HighlightOnSelectMgr.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/zerg/ZergBaseViews.h"

namespace orvanta {

using Helper = ZergBaseObjectHelper;

// The level is read through the member, since the parameter has been moved from. This relies on
// _wrapperObj being declared before _currentLvl. OnVisualObjectInstantiated is not called here,
// because a virtual call in a constructor would not reach the subclass.
ZergBaseObjectHelper::ZergBaseObjectHelper(Ref<MapObjectWrapper> wrapperObj, Holder model, Place place)
    : _wrapperObj(std::move(wrapperObj))
    , _place(place)
    , _currentLvl(_wrapperObj->Level())
    , _gameObjHolder(std::move(model)) {}

ZergBaseObjectHelper::~ZergBaseObjectHelper() = default;

SceneObject* ZergBaseObjectHelper::GameObj() const {
    return _gameObjHolder ? _gameObjHolder->Obj() : nullptr;
}

EffectsControllerBase* ZergBaseObjectHelper::VC() const {
    return GameObj() ? GameObj()->GetComponent<EffectsControllerBase>() : nullptr;
}

// Until this has run, the collider list is empty and CheckObjectByRaycastHit matches nothing.
void ZergBaseObjectHelper::OnVisualObjectInstantiated() {
    UpdateColliders();
    EffectsControllerBaseHelper::AfterInstantiate(VC(), _wrapperObj->MapObject.get());
}

void ZergBaseObjectHelper::Dispose() {
    // Keeps the helper alive to the end of this method, even if a listener drops the last other
    // reference meanwhile.
    const Ref self(this);
    // The subclass goes first, while the model is still there.
    DisposeImpl();
    ClearVisualObject();
    ClearUpgradeGameObj();
}

void ZergBaseObjectHelper::ClearVisualObject() {
    // The highlight and the view controller are both reached through the model, so they must be
    // dealt with before the holder is given up.
    SetSelectionState(SelectionStateEnum::NONE);
    EffectsControllerBaseHelper::OnRelease(VC());
    // The member is emptied before Clear runs, so a call that comes back in here finds no model
    // and cannot clear it twice.
    if (_gameObjHolder) std::exchange(_gameObjHolder, nullptr)->Clear();
    _colliders.clear();
}

// ---- Selection

void ZergBaseObjectHelper::UpdateColliders() {
    SceneObject* model = GameObj();
    if (!model) return;
    _colliders.clear();
    for (Collider* collider : model->GetComponentsBelow<Collider>(Search::WithInactive))
        _colliders.emplace_back(collider);
    if (!_colliders.empty()) return;

    // A model without colliders could not be picked by a ray, so it gets a box. With size 3 the
    // centre lies at height 1.5, so the box stands on the model's origin and reaches up to 3.
    constexpr float size = 3;
    SceneObject& child = SceneObject::Create("collider(generated)");
    child.SetLayer(ZergBaseCommonFactory::ZergBaseLayer());
    child.GetTransform().SetParent(&model->GetTransform(), /*keepWorld=*/false);
    BoxCollider& box = child.AddComponent<BoxCollider>();
    box.SetSize({size, size, size});
    box.SetCenter({0, size / 2, 0});
    _colliders.emplace_back(&box);
}

bool ZergBaseObjectHelper::CheckObjectByRaycastHit(const RaycastHit& hit) const {
    return std::ranges::find(_colliders, hit.HitCollider) != _colliders.end();
}

void ZergBaseObjectHelper::SetSelectionState(SelectionStateEnum state) {
    // The new state is stored even when there is no model. Asking for the state already held does
    // nothing, so a highlight is not started twice.
    if (std::exchange(_selectionState, state) == state || !GameObj()) return;
    HighlightOnSelectMgr& highlights = HighlightOnSelectMgr::instance();
    if (state == SelectionStateEnum::SELECTED)
        highlights.StartHiglightSelectForObject(GameObj());
    else
        highlights.StopHiglightSelectForObject(GameObj());
}

// ---- Levels and upgrades

Task<> ZergBaseObjectHelper::OnUpdateLogicObj(CancellationToken token) {
    // exchange stores the new level and returns the old one: going from 2 to 3 compares 2 with 3
    // and swaps the model. The level is stored before the wait, so another update during the load
    // does not start a second swap for the same level.
    if (std::exchange(_currentLvl, _wrapperObj->Level()) != _wrapperObj->Level()) {
        co_await OnLvlChangedImpl(token);
        if (token.IsCancelled()) co_return;
    }
    ShowUpgrade(/*withAnimation=*/true, token);
}

Task<> ZergBaseObjectHelper::OnLvlChangedImpl(CancellationToken token) {
    const Ref<MapObject>& mapObject = _wrapperObj->MapObject;
    if (mapObject) {
        co_await StaticDependenciesHolder::ResourcesManager->CatalogPrewarmLabelsAsync(
            mapObject->GetPrewarmLabels(), MapState::Builder, token, /*showDownloadSpinner=*/false);
        if (token.IsCancelled()) co_return;
    }
    const Holder model = co_await ZergBaseCommonFactory::CreateZergBaseGameObject(
        _place.ObjectType, _wrapperObj->Level(), _place.Position, _place.Rotation, token);
    if (token.IsCancelled()) {
        // Nothing else refers to this model yet, so it must be given back here.
        if (model) model->Clear();
        co_return;
    }
    // The old model is kept until the wait is over, so the building does not vanish while the new
    // one loads.
    ClearVisualObject();
    _gameObjHolder = model;
    if (mapObject) mapObject->SetObjectTransformOverridenForBubbles(GameObj());
    // ClearVisualObject has set the state to NONE, so SELECTED counts as a change and lights the
    // new model. Without that reset the call would return early.
    SetSelectionState(mapObject && mapObject->Selected() ? SelectionStateEnum::SELECTED : SelectionStateEnum::NONE);
    OnVisualObjectInstantiated();
}

void ZergBaseObjectHelper::ShowUpgrade(bool withAnimation, CancellationToken token) {
    TrySetUpgradeState(_wrapperObj->IsUpgading() ? UpgradeStateEnum::UPGRADING : UpgradeStateEnum::NONE, withAnimation,
                       std::move(token));
}

void ZergBaseObjectHelper::TrySetUpgradeState(UpgradeStateEnum state, bool withAnimation, CancellationToken token) {
    // A repeated state ends here, so it neither restarts a running animation nor fires the signal
    // again.
    if (std::exchange(_upgradeState, state) == state) return;
    if (state == UpgradeStateEnum::UPGRADING) {
        // Must come before Restart, because it cancels _upgradeRun and would otherwise stop the
        // run just begun.
        ClearUpgradeGameObj();
        CreateUpgradeGameObj(withAnimation, _upgradeRun.Restart({token})).Forget();
    } else if (withAnimation) {
        PlayEndUpgradeAnimationAndClear(_upgradeRun.Restart({token})).Forget();
    } else {
        ClearUpgradeGameObj();
    }
    // Fired without waiting for the tasks started above, so a listener must not count on the
    // scaffold being there, or being gone.
    _wrapperObj->SignalBus.Fire(ZergObjectOnChangeUpgradeSignal{_place.PlaceType, state, _currentLvl, token});
}

UpgradeObjectViewControllerBase* ZergBaseObjectHelper::UpgradeObjVC() const {
    const SceneObject* scaffold = _upgradeGameObjHolder ? _upgradeGameObjHolder->Obj() : nullptr;
    return scaffold ? scaffold->GetComponent<UpgradeObjectViewControllerBase>() : nullptr;
}

Task<> ZergBaseObjectHelper::CreateUpgradeGameObj(bool withAnimation, CancellationToken token) {
    const Holder scaffold = co_await ZergBaseCommonFactory::CreateZergBaseUpgradeAsync(
        _place.ObjectType, _wrapperObj->Level(), _place.Position, _place.Rotation, token);
    // Tested before the token, since without a scaffold there is nothing to give back.
    if (!scaffold) co_return;
    if (token.IsCancelled()) co_return scaffold->Clear(); // The upgrade has ended meanwhile, or another has begun.
    _upgradeGameObjHolder = scaffold;
    UpgradeObjectViewControllerBase* view = UpgradeObjVC();
    EffectsControllerBaseHelper::AfterInstantiate(view, nullptr);
    if (view) view->SetUpgradeState(UpgradeStateEnum::UPGRADING, withAnimation);
}

Task<> ZergBaseObjectHelper::PlayEndUpgradeAnimationAndClear(CancellationToken token) {
    // The wait used when no view tells its own length. The cast to float below matters: a view
    // with 800 gives 0.8 seconds, where whole-number division would give 0.
    int32_t milliseconds = 1500;
    if (UpgradeObjectViewControllerBase* view = UpgradeObjVC()) {
        view->SetUpgradeState(UpgradeStateEnum::NONE, /*withAnimation=*/true);
        milliseconds = view->CompliteAnimationTimelenghtMS;
    }
    co_await WaitSeconds(float(milliseconds) / 1000, token);
    ClearUpgradeGameObj();
}

void ZergBaseObjectHelper::ClearUpgradeGameObj() {
    // Cancelled first, so a scaffold that is still loading is not stored after this cleanup. The
    // view is then released while the holder can still reach it.
    _upgradeRun.Cancel();
    EffectsControllerBaseHelper::OnRelease(UpgradeObjVC());
    if (_upgradeGameObjHolder) std::exchange(_upgradeGameObjHolder, nullptr)->Clear();
}

// ---- Boosts

void ZergBaseObjectHelper::ShowBoost() {
    // A value of 0 or less means no boost, and hides one shown earlier; 1 or more registers it.
    if (_wrapperObj->MapObject->BoostTill() < 1) return HideBoost();
    _wrapperObj->MapObject->RegisterBoost(/*fade=*/false);
}

void ZergBaseObjectHelper::HideBoost() {
    _wrapperObj->MapObject->UnregisterBoost(/*fade=*/false);
}

// ---- Factories

ZergBaseFactoryObjectHelper::ZergBaseFactoryObjectHelper(Ref<MapObjectWrapper> wrapperObj, Holder model, Place place,
                                                         FactoryAddress address)
    : Helper(std::move(wrapperObj), std::move(model), place)
    , _factoryAddress(address) {}

void ZergBaseFactoryObjectHelper::OnVisualObjectInstantiated() {
    Helper::OnVisualObjectInstantiated();
    // Runs again after a model swap, with no Empty in between, so listeners must take a repeated
    // Exist as a replacement of the object.
    FireFactoryPart(FactoryVisualPartExistStateType::Exist);
}

void ZergBaseFactoryObjectHelper::CheckBoost() {
    // The military base and the unit lab use this helper too, but do not show a boost of their
    // own.
    if (_wrapperObj->ObjectType == ZergBaseObjectType::Factory) ShowBoost();
}

void ZergBaseFactoryObjectHelper::DisposeImpl() {
    HideBoost();
    FireFactoryPart(FactoryVisualPartExistStateType::Empty);
}

static FactoryVisualPartType PartOf(ZergBaseObjectType type) {
    switch (type) {
    case ZergBaseObjectType::Factory:
        return FactoryVisualPartType::Factory;
    case ZergBaseObjectType::MilitaryBase:
        return FactoryVisualPartType::MilitaryBase;
    case ZergBaseObjectType::UnitLab:
        return FactoryVisualPartType::UnitTechLab;
    default:
        throw ArgumentError("objType", "it is no part of a factory");
    }
}

void ZergBaseFactoryObjectHelper::FireFactoryPart(FactoryVisualPartExistStateType partExistState) {
    const bool exists = partExistState == FactoryVisualPartExistStateType::Exist;
    // Exist is dropped when there is no model to show, but Empty goes out regardless, with a null
    // object, so that listeners can forget the part.
    if (exists && !GameObj()) return;
    _wrapperObj->SignalBus.Fire(Factory_FactoryVisualPartChangeSignal{_factoryAddress, PartOf(_wrapperObj->ObjectType),
                                                                      partExistState, exists ? GameObj() : nullptr});
}

// ---- The incubator

using IncubatorHelper = ZergBaseIncubatorObjectHelper;

ZergBaseIncubatorObjectHelper::ZergBaseIncubatorObjectHelper(Ref<MapObjectWrapper> wrapperObj, Holder model,
                                                             Place place)
    : Helper(std::move(wrapperObj), std::move(model), place) {
    // Paired with the unsubscribe in DisposeImpl, so an incubator helper must be disposed before
    // it is let go.
    _wrapperObj->SignalBus.Subscribe<ResourcesChangedSignal>(this, &IncubatorHelper::OnSignalReceived);
}

void ZergBaseIncubatorObjectHelper::OnVisualObjectInstantiated() {
    Helper::OnVisualObjectInstantiated();
    // The cast gives null both for a missing model and for another kind of view, and either is
    // skipped.
    if (auto* view = dynamic_cast<IncubatorViewController*>(VC())) view->SyncIncubatorGroupPartsToLvl();
}

void ZergBaseIncubatorObjectHelper::DisposeImpl() {
    _wrapperObj->SignalBus.TryUnsubscribe<ResourcesChangedSignal>(this, &IncubatorHelper::OnSignalReceived);
    HideBoost();
}

// Replaces the model swap of the base class: the incubator's path is the same at all levels, so
// only its parts are adjusted. The model, its colliders and its highlight stay as they are.
Task<> ZergBaseIncubatorObjectHelper::OnLvlChangedImpl(CancellationToken) {
    if (auto* view = dynamic_cast<IncubatorViewController*>(VC())) view->SyncIncubatorGroupPartsToLvl();
    return {};
}

void ZergBaseIncubatorObjectHelper::OnSignalReceived(const ResourcesChangedSignal&) {
    // The signal's content is not used; it only prompts the view to bring its fill level up to
    // date.
    if (auto* view = dynamic_cast<IncubatorViewController*>(VC())) view->SyncFillLevel();
}

} // namespace orvanta
