/*
 * Runs the pet drones: it takes over each drone's view, keeps its DroneHolder under the class id
 * in _droneDict and starts both motions. A drone joins through AddDrone or DeployDrone; while the
 * laboratory has no view it waits in _waitingForLaboratory, and DronesLaboratoryGOChanged takes it
 * up later. After that, changes of hero_id in the model stop the flight and start it again around
 * a hero or the laboratory. Init and Release form a pair, and the tasks hang on the token of
 * _lifetimeCts, which Release cancels.
 */
#include "views/drones/HeroDronesManager.h"

#include "app/root/AppViews.h"
#include "app/signals/ApplyChangesSignal.h"
#include "battle/buildings/DronesLaboratoryBuilderMapObject.h"
#include "battle/units/Unit.h"
#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Transform.h"
#include "model/world/LibModel.h"
#include "views/base/BuilderMapView.h"
#include "views/drones/DroneFlight.h"
#include "views/drones/DroneHolder.h"
#include "views/drones/DroneTargetObserver.h"
#include "visuals/controllers/AnimatorViewController_OV_Wex.h"
#include "visuals/drones/DroneFactoryViewController.h"
#include "visuals/drones/PetDronesBaseViewController.h"

namespace orvanta {

namespace {

DroneFlight::Curves CurvesOf(const DroneFactoryViewController& laboratory) {
    return {laboratory.FlySpeedCurve, laboratory.RotationSpeedCurve};
}

Vector3 DeployPoint(const DroneFactoryViewController& laboratory) {
    return (laboratory.DeployFlyTr ? *laboratory.DeployFlyTr : laboratory.GetTransform()).Position();
}

// The source is left empty at the end, and ResumeFlight may call this again on one that
// InterruptFlight has already emptied.
void Stop(CancellationSource& source) {
    source.Cancel();
    source.Dispose();
    source = {};
}

} // namespace

HeroDronesManager::HeroDronesManager() = default;

HeroDronesManager::~HeroDronesManager() {
    _lifetimeCts.Cancel();
}

void HeroDronesManager::SetDronesLaboratory(DronesLaboratoryBuilderMapObject& laboratory) {
    // Leaving the former laboratory first keeps its later view changes from reaching this manager.
    if (_dronesLaboratory) _dronesLaboratory->GOChanged.Remove(this, &HeroDronesManager::DronesLaboratoryGOChanged);
    _dronesLaboratory = &laboratory;
    laboratory.GOChanged.Add(this, &HeroDronesManager::DronesLaboratoryGOChanged);
}

void HeroDronesManager::DronesLaboratoryGOChanged() {
    const SceneObject* view = _dronesLaboratory->GameObject();
    _droneFactoryViewController = view ? view->GetComponent<DroneFactoryViewController>() : nullptr;
    // The list is swapped out before the loop, because a drone is pushed into
    // _waitingForLaboratory again when there is still no view.
    for (const WaitingDrone& waiting : std::exchange(_waitingForLaboratory, {})) {
        if (!waiting.Drone) continue;
        // A drone that is not new has its hero looked up again here, since link changes are passed
        // over while the laboratory has no view.
        if (waiting.IsNew)
            DeployDroneInternal(*waiting.Drone);
        else
            AddDroneInternal(*waiting.Drone, GetLinkedHero(waiting.Drone->ClassId()));
    }
}

void HeroDronesManager::Init() {
    StaticDependenciesHolder::Signals->Subscribe<ApplyChangesSignal>(this, &HeroDronesManager::OnApplyChangesSignal);
}

void HeroDronesManager::Release() {
    StaticDependenciesHolder::Signals->TryUnsubscribe<ApplyChangesSignal>(this,
                                                                          &HeroDronesManager::OnApplyChangesSignal);
    // The motions are stopped before ClearAllDroneObjects puts the model's parts back; otherwise
    // they could write to them again.
    for (const auto& [classId, holder] : _droneDict) {
        StopLevitationCts(*holder);
        StopDronesFlyCts(*holder);
    }
    Stop(_lifetimeCts);
    if (_dronesLaboratory) _dronesLaboratory->GOChanged.Remove(this, &HeroDronesManager::DronesLaboratoryGOChanged);
    ClearAllDroneObjects();
}

void HeroDronesManager::ClearAllDroneObjects() {
    for (const auto& [classId, holder] : _droneDict) holder->Release();
    _droneDict.Clear();
    _waitingForLaboratory.clear();
}

CancellationToken HeroDronesManager::Lifetime() {
    // Stop leaves an empty source behind, so the first call after Release makes a new one and the
    // manager can be used again.
    if (!_lifetimeCts || _lifetimeCts.IsCancelled()) _lifetimeCts = CancellationSource::Create();
    return _lifetimeCts.Token();
}

// Taking drones over

Task<> HeroDronesManager::AddDrone(Ref<Unit> drone) {
    // The token is taken before the wait. If Release runs meanwhile, this one is cancelled and the
    // drone is dropped, even when a newer lifetime has begun.
    const CancellationToken lifetime = Lifetime();
    co_await drone->SetupUnitView(Int2(), lifetime);
    if (lifetime.IsCancelled()) co_return;
    AddDroneInternal(*drone, GetLinkedHero(drone->ClassId()));
    drone->UpdateHitpointsBubble();
}

Task<> HeroDronesManager::DeployDrone(Ref<Unit> drone) {
    const CancellationToken lifetime = Lifetime();
    co_await drone->SetupUnitView(Int2(), lifetime);
    if (lifetime.IsCancelled()) co_return;
    DeployDroneInternal(*drone);
    drone->UpdateHitpointsBubble();
}

void HeroDronesManager::AddDroneInternal(Unit& drone, MapObject* hero) {
    // Even a hero's drone flies by the curves of the laboratory.
    if (!_droneFactoryViewController) return _waitingForLaboratory.push_back({&drone, /*IsNew=*/false});
    const Ref<DroneHolder> holder = TakeOver(drone);
    if (!holder) return;
    // A hero without a view counts as no hero: the drone then starts at the laboratory's deploy
    // point.
    if (hero && hero->GameObject()) {
        holder->DroneState = DroneState_ENUM::Relink;
        holder->flyCurrentPos = hero->GameObject()->GetTransform().Position();
        SetHeroTarget(drone.ClassId(), hero);
    } else {
        holder->DroneState = DroneState_ENUM::FLY;
        holder->flyCurrentPos = DeployPoint(*_droneFactoryViewController);
        SetLaboratoryTarget(drone.ClassId());
    }
    holder->AnimatorTr->SetLocalPosition(holder->flyCurrentPos);
    StartMotion(holder);
}

void HeroDronesManager::DeployDroneInternal(Unit& drone) {
    if (!_droneFactoryViewController) return _waitingForLaboratory.push_back({&drone, /*IsNew=*/true});
    const Ref<DroneHolder> holder = TakeOver(drone);
    if (!holder) return;
    const Vector3 center = _droneFactoryViewController->GetTransform().Position();
    // DroneState stays EMPTY, so the flight begins with the way out. It runs level at the height
    // of the deploy point: with the centre at (10, 0, 10) and that point at (14, 3, 10), it leads
    // from (10, 3, 10) to (14, 3, 10).
    holder->flyTo = DeployPoint(*_droneFactoryViewController);
    holder->flyFrom = {center.x, holder->flyTo.y, center.z};
    SetLaboratoryTarget(drone.ClassId());
    StartMotion(holder);
}

Ref<DroneHolder> HeroDronesManager::TakeOver(Unit& drone) {
    // One drone of a class is flown at a time; a second call for the same class id gets null and
    // changes nothing here.
    if (_droneDict.Contains(drone.ClassId())) return nullptr;
    Ref<DroneHolder> holder = GetDroneHolder(drone.GameObject(), Lifetime());
    if (holder) _droneDict.Add(drone.ClassId(), holder);
    return holder;
}

Ref<DroneHolder> HeroDronesManager::GetDroneHolder(SceneObject* droneView, const CancellationToken& token) {
    const auto* view = droneView ? droneView->GetComponent<PetDronesBaseViewController>() : nullptr;
    if (!view || !view->AnimatorVC || !view->TargetingLocator) return nullptr;
    auto holder = New<DroneHolder>();
    // Each motion has its own source under the lifetime token, so a relink can stop the flight
    // while the hover goes on.
    holder->FlyCts = CancellationSource::Create({token});
    holder->LevitationCts = CancellationSource::Create({token});
    holder->AnimatorTr = &view->AnimatorVC->GetTransform();
    // Saved before the body is moved to zero, because DroneHolder::Release puts this value back.
    holder->AnimatorTrSaveLocalPos = holder->AnimatorTr->LocalPosition();
    holder->AnimatorTr->SetLocalPosition({});
    holder->LocalFlyTr = view->TargetingLocator;
    holder->LocalFlyTr->SetLocalPosition({});
    holder->LocalFlyTr->SetLocalRotation({});
    return holder;
}

void HeroDronesManager::StartMotion(const Ref<DroneHolder>& holder) {
    // The curves need the laboratory's view, which both callers have checked.
    const DroneFlight::Curves curves = CurvesOf(*_droneFactoryViewController);
    DroneFlight::LevitationAnimationTask(holder, curves, holder->LevitationCts.Token()).Forget();
    DroneFlight::DronesFlyTask(holder, curves, holder->FlyCts.Token()).Forget();
}

void HeroDronesManager::StopLevitationCts(DroneHolder& holder) {
    Stop(holder.LevitationCts);
}

void HeroDronesManager::StopDronesFlyCts(DroneHolder& holder) {
    Stop(holder.FlyCts);
}

// Links

void HeroDronesManager::SetHeroTarget(int32_t droneClassId, MapObject* hero) {
    const Ref<DroneHolder> holder = _droneDict.Get(droneClassId, nullptr);
    if (!holder || !hero) return;
    // Without a view the centre is null and SetTargetCenter keeps the present link; the observer
    // sets the centre when a view appears.
    holder->SetTargetCenter(DroneLink::ToHero(hero->GameObject() ? &hero->GameObject()->GetTransform() : nullptr));
    holder->SetTargetObserver(New<DroneTargetObserver>(*hero));
}

void HeroDronesManager::SetLaboratoryTarget(int32_t droneClassId) {
    const Ref<DroneHolder> holder = _droneDict.Get(droneClassId, nullptr);
    if (!holder || !_droneFactoryViewController || !_dronesLaboratory) return;
    holder->SetTargetCenter(DroneLink::ToLaboratory(&_droneFactoryViewController->GetTransform()));
    holder->SetTargetObserver(New<DroneTargetObserver>(*_dronesLaboratory));
}

MapObject* HeroDronesManager::GetLinkedHero(int32_t droneClassId) {
    const int32_t heroId = StaticDependenciesHolder::LibModel->Get("hero_drones", IntKey(droneClassId), "hero_id");
    return heroId != 0 ? FindHero(heroId) : nullptr;
}

MapObject* HeroDronesManager::FindHero(int32_t heroId) {
    const BuilderMapView* base = StaticDependenciesHolder::AppViews->CityMapView();
    if (!base) return nullptr;
    // The defenders are found by code, not by id, so the model translates one to the other. A hero
    // who is not among them gives null.
    const int32_t code = StaticDependenciesHolder::LibModel->Get(WorldSections::Heroes, IntKey(heroId), "code");
    const auto hero = std::ranges::find(base->DefenderHeroes, code, &MapObject::Code);
    return hero != base->DefenderHeroes.end() ? hero->get() : nullptr;
}

void HeroDronesManager::OnApplyChangesSignal(const ApplyChangesSignal& signal) {
    if (!_droneFactoryViewController) return;
    for (const Ref<ChangeValue>& change : signal.Changes) {
        int32_t heroId = 0;
        if (!IsDroneHeroLinkChanged(*change, heroId)) continue;
        if (const auto classId = Strings::ParseInt(change->Object)) RelinkDrone(*classId, heroId);
    }
}

bool HeroDronesManager::IsDroneHeroLinkChanged(const ChangeValue& change, int32_t& heroClassId) {
    const bool isLink = change.Class == "hero_drones" && change.Name == "hero_id";
    heroClassId = isLink ? change.Value : 0;
    return isLink;
}

void HeroDronesManager::RelinkDrone(int32_t droneClassId, int32_t connectedHero) {
    // An id below 1 sends the drone back to the laboratory.
    if (connectedHero < 1)
        LinkToLaboratory(droneClassId).Forget();
    else
        LinkToHero(droneClassId, FindHero(connectedHero)).Forget();
}

Task<> HeroDronesManager::LinkToHero(int32_t droneClassId, Ref<MapObject> hero) {
    // The hero is held by a Ref, so it outlives the frame of waiting inside.
    const Ref<DroneHolder> holder = co_await InterruptFlight(droneClassId);
    // Without its hero the drone hovers where it is.
    if (!holder || !hero) co_return;
    SetHeroTarget(droneClassId, hero.get());
    ResumeFlight(holder);
}

Task<> HeroDronesManager::LinkToLaboratory(int32_t droneClassId) {
    const Ref<DroneHolder> holder = co_await InterruptFlight(droneClassId);
    if (!holder) co_return;
    SetLaboratoryTarget(droneClassId);
    ResumeFlight(holder);
}

Task<Ref<DroneHolder>> HeroDronesManager::InterruptFlight(int32_t droneClassId) {
    const Ref<DroneHolder> holder = _droneDict.Get(droneClassId, nullptr);
    if (!holder) co_return nullptr;
    // Only the flight stops; the hover runs on, so the drone does not freeze.
    StopDronesFlyCts(*holder);
    // The old flight writes DroneState too, so it gets a frame to end before Relink is set here.
    co_await Frame::Next(_lifetimeCts.Token());
    holder->DroneState = DroneState_ENUM::Relink;
    co_return holder;
}

void HeroDronesManager::ResumeFlight(const Ref<DroneHolder>& holder) {
    // The laboratory's view may have gone during the wait; with no curves the drone goes on
    // hovering.
    if (!_droneFactoryViewController) return;
    // Two links in one frame must not leave two flights.
    StopDronesFlyCts(*holder);
    holder->FlyCts = CancellationSource::Create({_lifetimeCts.Token()});
    DroneFlight::DronesFlyTask(holder, CurvesOf(*_droneFactoryViewController), holder->FlyCts.Token()).Forget();
}

} // namespace orvanta
