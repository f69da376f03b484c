/*
 * Shows one factory's units as models on its spaceport, working from counts per class. Signals
 * about units or building parts record their news and then run one processing step. That step
 * folds pending changes into the counts, evens out the models with the units that stand, and
 * starts the gate task if units wait. While the factory or the military base is missing, it only
 * stops the gate task, and changes pile up. The gate task turns waiting units into standing ones,
 * makes their models in the gate and sends them off, polling two flags that the gate's animation
 * events clear.
 */
#include "visuals/army/SingleFactoryUnitsViewController.h"

#include "assets/prewarm/PrewarmDataHolder.h"
#include "assets/resources/ResourcesManager.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/zerg/ZergBaseCommonFactory.h"
#include "model/world/LibModel.h"
#include "visuals/army/UnitLifeControllerOnFactory.h"
#include "visuals/buildings/FactoryViewController.h"
#include "visuals/buildings/SpacePortViewController.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

// Holds the model from the request until Dispose. Loading is asynchronous, so the object and its
// controller may be missing when a method runs, and the methods test for them.
class UnitOnFactoryVisualHelper : public RefCounted { // the model of one unit
public:
    UnitOnFactoryVisualHelper(LibModel& libModel, int32_t classID, FactoryLocationType locationType,
                              Ref<SpaceportPlaceDesc> place)
        : _libModel(libModel)
        , _classID(classID)
        , _locationType(locationType)
        , _spaceportPlaceDesc(std::move(place)) {}

    // Its creation was cancelled, or it never came out of the gate.
    bool IsAbandoned() const { return _gateToken.IsCancelled(); }

    Task<> CreateOnBaseAsync() {
        co_await CreateUnitAsync(_spaceportPlaceDesc->GetRandomPointInWorldSpace(),
                                 AngleAxis(Random::Range(0.0f, 360.0f), {0, 1, 0}), {});
        // The controller is missing here if the load failed or Dispose ran during the wait.
        if (_unitLifeController) _unitLifeController->StartRoamingOnSpaceportPlace(_spaceportPlaceDesc);
    }

    Task<> CreateFromFactoryAsync(Handle<Transform> gate, CancellationToken token) {
        // While this token is held, cancelling the gate task marks the model as abandoned, and the
        // next sync throws it away.
        _gateToken = token;
        co_await CreateUnitAsync(gate->Position(), gate->Rotation(), token).Quietly();
        // The load can take many frames. Meanwhile the gate may vanish, the task may be cancelled
        // or Dispose may run, so each is tested again.
        if (_unitLifeController && gate && !token.IsCancelled()) _unitLifeController->OnCreateFromFactory(*gate, token);
    }

    void StartMoveToSpaceport() {
        // From here on the model is on its own: a later cancel of the gate task no longer makes it
        // abandoned.
        _gateToken = {};
        if (_unitLifeController) _unitLifeController->MoveAndStartRoamingOnSpaceportPlace(_spaceportPlaceDesc).Forget();
    }

    void Dispose() {
        // Cancelling comes first, so that a load still under way cannot add a model to a disposed
        // helper.
        _selfCreateCts.Cancel();
        _unitLifeController = nullptr;
        if (!_objHolder) return;
        // The controller must go while the object is still held. The exchange below then empties
        // the member, so a second Dispose returns early.
        if (_objHolder->Obj()) UnitLifeControllerFactory::RemoveUnitLifeController(_objHolder->Obj());
        std::exchange(_objHolder, nullptr)->Clear();
    }

private:
    using Holder = ZergBaseCommonFactory::Holder;

    // Shares its signature with the Zerg base function, so that CreateUnitAsync can pick either by
    // pointer. A failed request gives a null holder.
    static Task<Holder> CreateOnMainBase(std::string path, Vector3 position, Quaternion rotation,
                                         CancellationToken token) {
        const Handle<SceneObject> model = co_await ObjectsPool::instance().request_obj_instance_async(
            path, "", position, rotation, ObjectPrefabType::Unknown, token);
        if (!model) co_return nullptr;
        co_return std::make_shared<ObjectsPool::CreatedObjectHolder>(path, model.Get(), ObjectPrefabType::Unknown,
                                                                     /*in_forceDelete=*/true);
    }

    Task<> CreateUnitAsync(Vector3 position, Quaternion rotation, CancellationToken parent) {
        const CancellationToken token = _selfCreateCts.Restart({parent});
        // The code serves as the prewarm label and as part of the path: code 300 gives the label
        // "300" and the path "Units/300.1".
        const std::string code =
            std::to_string(_libModel.GetCodeFromUpgradesSectionByClass(_classID, /*ourWorld=*/true));
        const std::vector<std::string> labels{code};
        co_await StaticDependenciesHolder::ResourcesManager->CatalogPrewarmLabelsAsync(
            labels, PrewarmDataHolder::CurrentMapState(), token);
        if (token.IsCancelled()) co_return;
        const auto create = _locationType == FactoryLocationType::MainBase
                                ? &CreateOnMainBase
                                : &ZergBaseCommonFactory::CreateGameObjectOnZergBaseAsync;
        _objHolder = co_await create("Units/" + code + ".1", position, rotation, token);
        // Dispose may have run while the holder was still empty. The object that arrives late must
        // be given back here, or nobody would clear it.
        if (token.IsCancelled()) co_return Dispose();
        SceneObject* model = _objHolder ? _objHolder->Obj() : nullptr;
        // Without a model the helper stays in its list and still counts as one, so the sync does
        // not request the same unit again at every step.
        if (!model) co_return;
        if (const auto* properties = model->GetComponent<ObjectPropertiesCommon>())
            Switch(properties->ObjectTransform, true);
        _unitLifeController = UnitLifeControllerFactory::AddUnitLifeController<UnitLifeControllerOnFactory>(
            *model, _classID, _locationType);
    }

    LibModel& _libModel;
    int32_t _classID;
    FactoryLocationType _locationType;
    Ref<SpaceportPlaceDesc> _spaceportPlaceDesc;
    Holder _objHolder;
    RunSlot _selfCreateCts;
    CancellationToken _gateToken; // while it stands in the gate
    Handle<UnitLifeControllerOnFactory> _unitLifeController;
};

// ---- The counts

static int32_t CountOf(const OrderedMap<int32_t, int32_t>& counts, int32_t classId) {
    const int32_t* count = counts.Find(classId);
    return count ? *count : 0;
}

// Entries that reach 0 are removed: 3 and a change of -3 leave no key. Count() == 0 therefore
// means that nothing waits, which TakeNextWaiting and the start of the gate task rely on.
static void AddTo(OrderedMap<int32_t, int32_t>& counts, int32_t classId, int32_t change) {
    if (const int32_t sum = CountOf(counts, classId) + change; sum != 0)
        counts.Set(classId, sum);
    else
        counts.Remove(classId);
}

void FactoryUnitCounts::SetArmy(std::vector<SingleClassUnitsCountStruct> army) {
    // Changes received before the full army are dropped; those that come after it are applied on
    // top of it.
    _singleUnitSignalList.clear();
    _allArmySignal = std::move(army);
}

void FactoryUnitCounts::ProcessAllUnitSignals() {
    // The units of a full army count as standing at once, so their models appear on the spaceport
    // without passing the gate. Units still waiting are forgotten.
    if (const auto army = std::exchange(_allArmySignal, std::nullopt)) {
        LogicUnitsMap.Clear();
        LogicUnitsWaitingCreateAnimationMap.Clear();
        for (const SingleClassUnitsCountStruct& units : *army) AddTo(LogicUnitsMap, units.ClassId, units.Count);
    }
    // Changes are added up per class first, so opposite ones cancel out: +5 and -2 send three
    // units to the gate, +2 and -2 send none.
    OrderedMap<int32_t, int32_t> sums;
    for (const SingleClassUnitsCountStruct& units : std::exchange(_singleUnitSignalList, {}))
        AddTo(sums, units.ClassId, units.Count);
    for (const auto& [classId, sum] : sums) {
        if (sum > 0)
            AddTo(LogicUnitsWaitingCreateAnimationMap, classId, sum);
        else
            Remove(classId, -sum);
    }
}

void FactoryUnitCounts::Remove(int32_t classId, int32_t count) {
    // Units nobody has seen yet go first. With 2 waiting, 5 standing and 4 to remove, both waiting
    // ones go and 3 remain standing.
    const int32_t unseen = std::min(CountOf(LogicUnitsWaitingCreateAnimationMap, classId), count),
                  standing = CountOf(LogicUnitsMap, classId);
    AddTo(LogicUnitsWaitingCreateAnimationMap, classId, -unseen);
    // Logged only if some of the class stand. The removal below is capped at that number, so
    // removing 8 from 3 leaves 0.
    if (standing > 0 && count - unseen > standing)
        zoLog::Error(Format("Мы пытаемся удалить юнитов класса {0}, которых больш, чем есть фабрике ", classId));
    AddTo(LogicUnitsMap, classId, -std::min(count - unseen, standing));
}

std::optional<int32_t> FactoryUnitCounts::TakeNextWaiting() {
    if (LogicUnitsWaitingCreateAnimationMap.Count() == 0) return {};
    // The id is copied out, because AddTo may remove this very entry.
    const int32_t classId = LogicUnitsWaitingCreateAnimationMap.begin()->first;
    AddTo(LogicUnitsWaitingCreateAnimationMap, classId, -1);
    AddTo(LogicUnitsMap, classId, 1);
    return classId;
}

// ---- One factory

SingleFactoryUnitsViewController::SingleFactoryUnitsViewController(LibModel& libModel, FactoryLocationType locationType)
    : _libModel(libModel)
    , _locationType(locationType)
    , _spaceportPlaceDesc(New<SpaceportPlaceDesc>()) {}

SingleFactoryUnitsViewController::~SingleFactoryUnitsViewController() = default;

void SingleFactoryUnitsViewController::Dispose() {
    // The map is emptied before the loop, so a call made during it finds no models.
    for (const auto& [classId, models] : std::exchange(_unitsByClassMap, {}))
        for (const auto& model : models) model->Dispose();
    StopUnitsCreateAnimationTask();
}

void SingleFactoryUnitsViewController::OnSendFullArmySignal(std::vector<SingleClassUnitsCountStruct> army) {
    _counts.SetArmy(std::move(army));
    Process();
}

void SingleFactoryUnitsViewController::OnAddUnitsSignal(const SingleClassUnitsCountStruct& units) {
    _counts.Change(units);
    Process();
}

void SingleFactoryUnitsViewController::OnRemoveUnitsSignal(const SingleClassUnitsCountStruct& units) {
    _counts.Change(units);
    Process();
}

void SingleFactoryUnitsViewController::OnFactoryVisualPartChangeSignal(FactoryVisualPartType partType,
                                                                       FactoryVisualPartExistStateType existState,
                                                                       const Handle<SceneObject>& part) {
    // The state and the new part are stored before Process, which may place models at once and
    // needs the current spaceport.
    _visualPartExistStateMap[partType] = existState;
    if (existState == FactoryVisualPartExistStateType::Exist) {
        if (partType == FactoryVisualPartType::Factory) SetFactoryVC(part);
        if (partType == FactoryVisualPartType::MilitaryBase) UpdateSpaceportPlaceDesc(part);
    }
    Process();
}

void SingleFactoryUnitsViewController::SetFactoryVC(const Handle<SceneObject>& factory) {
    _factoryVcWptr = factory ? factory->GetComponent<FactoryViewController>() : nullptr;
}

void SingleFactoryUnitsViewController::UpdateSpaceportPlaceDesc(const Handle<SceneObject>& spaceport) {
    // Changed in place: the helpers hold a reference to this same object, so units sent off later
    // use the new place.
    if (const auto* view = spaceport ? spaceport->GetComponent<SpacePortViewController>() : nullptr)
        _spaceportPlaceDesc->UpdateDesc(view->GetTransform().Position(), view->GetTransform().Rotation(),
                                        view->UnitPlaceRect);
}

// Clears the flag that the gate task polls. An event other than OpenGateComplite counts as the end
// of closing.
void SingleFactoryUnitsViewController::OnFactoryAnimationEventSignal(FactoryAnimationEventType animationEvent) {
    (animationEvent == FactoryAnimationEventType::OpenGateComplite ? _waitOpenGateAnimationCompliteSignal
                                                                   : _waitCloseGateAnimationCompliteSignal) = false;
}

// ---- The gate

static FactoryViewController::UnitType UnitTypeByAreaGroupType(AreaGroupType areaGroupType) {
    using enum FactoryViewController::UnitType;
    return areaGroupType == AreaGroupType::Flying ? Air : Ground;
}

Transform* SingleFactoryUnitsViewController::GetUnitCreateTr(AreaGroupType areaGroupType) const {
    return _factoryVcWptr ? _factoryVcWptr->GetUnitTransform(UnitTypeByAreaGroupType(areaGroupType)) : nullptr;
}

void SingleFactoryUnitsViewController::StartOpenGateAnimation(AreaGroupType areaGroupType) {
    // Set before the animation starts, so that an end event raised during the call is not
    // overwritten.
    _waitOpenGateAnimationCompliteSignal = true;
    if (_factoryVcWptr) _factoryVcWptr->StartOpenGateAnimation(UnitTypeByAreaGroupType(areaGroupType));
}

void SingleFactoryUnitsViewController::StartCloseGateAnimation() {
    _waitCloseGateAnimationCompliteSignal = true;
    if (_factoryVcWptr) _factoryVcWptr->StartCloseGateAnimation();
}

// ---- The models

bool SingleFactoryUnitsViewController::IsAllPartsForUnitCreateAnimationExist() const {
    constexpr std::array AllPartsForUnitCreateAnimationMask{FactoryVisualPartType::Factory,
                                                            FactoryVisualPartType::MilitaryBase};
    return std::ranges::all_of(AllPartsForUnitCreateAnimationMask, [this](FactoryVisualPartType part) {
        // A part that was never reported counts as missing.
        const auto found = _visualPartExistStateMap.find(part);
        return found != _visualPartExistStateMap.end() && found->second == FactoryVisualPartExistStateType::Exist;
    });
}

void SingleFactoryUnitsViewController::Process() {
    // Pending changes and waiting units are kept, and the step that finds both parts present
    // carries on with them.
    if (!IsAllPartsForUnitCreateAnimationExist()) return StopUnitsCreateAnimationTask();
    _counts.ProcessAllUnitSignals();
    SyncLogicUnitsWithVisualUnitsOnSpaceport();
    StartUnitsCreateAnimationTaskIfNeed();
}

Ref<UnitOnFactoryVisualHelper> SingleFactoryUnitsViewController::AddModel(int32_t classId) {
    return _unitsByClassMap[classId].emplace_back(
        New<UnitOnFactoryVisualHelper>(_libModel, classId, _locationType, _spaceportPlaceDesc));
}

void SingleFactoryUnitsViewController::SyncLogicUnitsWithVisualUnitsOnSpaceport() {
    for (auto& [classId, models] : _unitsByClassMap) {
        // The gate task was cancelled while these stood in the gate. Their units already count as
        // standing, so the last loop makes new models for them on the spaceport, as far as the
        // counts still hold them.
        for (const auto& model : models)
            if (model->IsAbandoned()) model->Dispose();
        std::erase_if(models, [](const auto& model) { return model->IsAbandoned(); });
        // The newest go first: with four models and a count of 2, the last two are disposed. A
        // class without an entry loses all. The lower bound of 0 keeps the loop from popping an
        // empty list.
        for (; std::ssize(models) > std::max(CountOf(_counts.LogicUnitsMap, classId), 0); models.pop_back())
            models.back()->Dispose();
    }
    constexpr int32_t mostModels = 500; // of a class; no factory holds as many units
    for (const auto& [classId, count] : _counts.LogicUnitsMap) {
        const int32_t shown = std::min(count, mostModels);
        while (std::ssize(_unitsByClassMap[classId]) < shown) AddModel(classId)->CreateOnBaseAsync().Forget();
    }
}

void SingleFactoryUnitsViewController::StartUnitsCreateAnimationTaskIfNeed() {
    // A running task needs no second start, since it looks at the waiting units again after each
    // one.
    if (_counts.LogicUnitsWaitingCreateAnimationMap.Count() > 0 && !_unitsCreateAnimationTaskCts.IsRunning())
        UnitsCreateAnimationTask(_unitsCreateAnimationTaskCts.Restart()).Forget();
}

void SingleFactoryUnitsViewController::StopUnitsCreateAnimationTask() {
    _unitsCreateAnimationTaskCts.Cancel();
    // No task waits for the gate any more, so neither flag may stay up for the next run.
    _waitOpenGateAnimationCompliteSignal = _waitCloseGateAnimationCompliteSignal = false;
}

Task<> SingleFactoryUnitsViewController::CloseGate(CancellationToken token) {
    StartCloseGateAnimation();
    co_await Frame::Until([this] { return !_waitCloseGateAnimationCompliteSignal; }, token);
    co_await WaitSeconds(WaitAfterCloseGateAnimationCompliteInMS * 0.001f, token);
}

// The gate closes behind the last one who uses it.
Task<> SingleFactoryUnitsViewController::UnitsCreateAnimationTask(CancellationToken token) {
    std::optional<FactoryViewController::UnitType> open;
    while (const std::optional<int32_t> classId = _counts.TakeNextWaiting()) {
        const AreaGroupType areaGroupType = UnitLifeControllerFactory::GetAreaGroupTypeByUnitId(*classId);
        const auto unitType = UnitTypeByAreaGroupType(areaGroupType);
        // Ground and air units leave by different gates, so a change of type first closes the one
        // that is open.
        if (open && *open != unitType) {
            co_await CloseGate(token);
            open.reset();
        }
        Transform* gate = GetUnitCreateTr(areaGroupType);
        if (!gate) break; // The next processing shows it on the spaceport.
        // This reference keeps the helper alive through the waits, even if a sync disposes it and
        // drops it from the list. It then has no controller, and the calls below do nothing to it.
        const Ref<UnitOnFactoryVisualHelper> model = AddModel(*classId);
        co_await model->CreateFromFactoryAsync(gate, token);
        // The creation swallows a cancel, so it is raised here before the gate moves.
        token.ThrowIfCancelled();

        // Opens only for the first unit of a series; the following ones of the same type find the
        // gate open.
        if (!std::exchange(open, unitType)) {
            StartOpenGateAnimation(areaGroupType);
            co_await Frame::Until([this] { return !_waitOpenGateAnimationCompliteSignal; }, token);
        }
        model->StartMoveToSpaceport();
        // Three units of one type wait 0.7, 0.7 and 4 seconds. A unit that arrives during the long
        // wait is still taken by the loop, before the gate closes.
        const bool isLast = _counts.LogicUnitsWaitingCreateAnimationMap.Count() == 0;
        co_await WaitSeconds((isLast ? WaitAfterOpenGateAnimationCompliteInMS : WaitBetweenUnitsInMS) * 0.001f, token);
    }
    if (open) co_await CloseGate(token);
    // The slot must be free before the next line, which starts nothing while a run is active.
    _unitsCreateAnimationTaskCts.End(token);
    // If no gate was found, the others keep waiting for the next processing instead of being taken
    // one after another right here.
    if (open) StartUnitsCreateAnimationTaskIfNeed(); // Others may have come while it closed.
}

} // namespace orvanta
