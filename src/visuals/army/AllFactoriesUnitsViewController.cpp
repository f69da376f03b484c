/*
 * Routes factory signals from the bus to the view of the one factory they concern, using its
 * address as the key. Two controllers do this side by side: one forwards unit changes and gate
 * events, the other keeps the work and fill state and passes it to the factory's visual parts.
 * Both subscribe in the constructor and need TryAddFactory before a factory's signals have any
 * effect. Dispose ends the subscriptions and drops the views.
 */
#include "visuals/army/AllFactoriesUnitsViewController.h"

#include "battle/buildings/FactoryBuilderMapObject.h"
#include "model/world/LibModel.h"
#include "visuals/army/AllFactoriesWorkAndFillStateViewController.h"
#include "visuals/army/SingleFactoryUnitsViewController.h"
#include "visuals/buildings/FactoryPartStates.h"

namespace orvanta {

// A null factory gives the default address, which equals that of main base factory 0, and a
// missing index also counts as 0. Callers that must tell these apart check FactoryIndex
// themselves, as both TryAddFactory methods do.
FactoryAddress FactoryAddress::GetFactoryAddress(const FactoryBuilderMapObject* factory) {
    if (!factory) return {};
    return {factory->IsZergBuilding() ? FactoryLocationType::ZergBase : FactoryLocationType::MainBase,
            factory->FactoryIndex().value_or(0)};
}

// ---- Units

using Units = AllFactoriesUnitsViewController;

AllFactoriesUnitsViewController::AllFactoriesUnitsViewController(SignalBus& signalBus, LibModel& libModel)
    : _signalBus(signalBus)
    , _libModel(libModel) {
    // The bus is given this object here, and Dispose, not the destructor, takes it off again, so
    // Dispose has to come before destruction.
    SubscrabeAll();
}

AllFactoriesUnitsViewController::~AllFactoriesUnitsViewController() = default;

// Each handler added here needs its counterpart in UnsubscrabeAll.
void AllFactoriesUnitsViewController::SubscrabeAll() {
    _signalBus.Subscribe(this, &Units::OnFullArmy);
    _signalBus.Subscribe(this, &Units::OnUnitsAdded);
    _signalBus.Subscribe(this, &Units::OnUnitsRemoved);
    _signalBus.Subscribe(this, &Units::OnPartChanged);
    _signalBus.Subscribe(this, &Units::OnGateEvent);
}

void AllFactoriesUnitsViewController::UnsubscrabeAll() {
    _signalBus.TryUnsubscribe(this, &Units::OnFullArmy);
    _signalBus.TryUnsubscribe(this, &Units::OnUnitsAdded);
    _signalBus.TryUnsubscribe(this, &Units::OnUnitsRemoved);
    _signalBus.TryUnsubscribe(this, &Units::OnPartChanged);
    _signalBus.TryUnsubscribe(this, &Units::OnGateEvent);
}

// Unsubscribing comes first, so no signal reaches a view that is being torn down. The map is
// emptied before the views are disposed, so a lookup made meanwhile finds nothing.
void AllFactoriesUnitsViewController::Dispose() {
    UnsubscrabeAll();
    for (const auto& [address, factory] : std::exchange(_factoriesVcMap, {})) factory->Dispose();
}

// A factory without an index is passed over. Adding one again keeps the existing view and with it
// the units it has counted so far.
void AllFactoriesUnitsViewController::TryAddFactory(FactoryBuilderMapObject& factory) {
    const FactoryAddress address = FactoryAddress::GetFactoryAddress(&factory);
    if (factory.FactoryIndex() && !Find(address))
        _factoriesVcMap[address] = New<SingleFactoryUnitsViewController>(_libModel, address._locationType);
}

// Null stands for a factory that was not added. Lookup goes through find because operator[] would
// insert an empty entry.
SingleFactoryUnitsViewController* AllFactoriesUnitsViewController::Find(const FactoryAddress& address) const {
    const auto found = _factoriesVcMap.find(address);
    return found == _factoriesVcMap.end() ? nullptr : found->second.get();
}

void AllFactoriesUnitsViewController::OnFullArmy(const Factory_SendFullArmySignal& signal) {
    if (auto* factory = Find(signal.location)) factory->OnSendFullArmySignal(signal.army);
}

void AllFactoriesUnitsViewController::OnUnitsAdded(const Factory_AddUnitsSignal& signal) {
    if (auto* factory = Find(signal.location)) factory->OnAddUnitsSignal(signal.units);
}

void AllFactoriesUnitsViewController::OnUnitsRemoved(const Factory_RemoveUnitsSignal& signal) {
    if (auto* factory = Find(signal.location)) factory->OnRemoveUnitsSignal(signal.units);
}

void AllFactoriesUnitsViewController::OnPartChanged(const Factory_FactoryVisualPartChangeSignal& signal) {
    if (auto* factory = Find(signal.location))
        factory->OnFactoryVisualPartChangeSignal(signal.partType, signal.existState, signal.gameObjWptr);
}

void AllFactoriesUnitsViewController::OnGateEvent(const Factory_OnFactoryGateAnimationEventSignal& signal) {
    if (auto* factory = Find(signal.location)) factory->OnFactoryAnimationEventSignal(signal.animationEventType);
}

// ---- Work and fill

using States = AllFactoriesWorkAndFillStateViewController;

AllFactoriesWorkAndFillStateViewController::AllFactoriesWorkAndFillStateViewController(SignalBus& signalBus)
    : _signalBus(signalBus) {
    SubscrabeAll();
}

AllFactoriesWorkAndFillStateViewController::~AllFactoriesWorkAndFillStateViewController() = default;

void AllFactoriesWorkAndFillStateViewController::SubscrabeAll() {
    _signalBus.Subscribe(this, &States::OnPartChanged);
    _signalBus.Subscribe(this, &States::OnWorkState);
    _signalBus.Subscribe(this, &States::OnFillState);
}

void AllFactoriesWorkAndFillStateViewController::UnsubscrabeAll() {
    _signalBus.TryUnsubscribe(this, &States::OnPartChanged);
    _signalBus.TryUnsubscribe(this, &States::OnWorkState);
    _signalBus.TryUnsubscribe(this, &States::OnFillState);
}

void AllFactoriesWorkAndFillStateViewController::Dispose() {
    UnsubscrabeAll();
    // The entries are plain values without a Dispose of their own, so clearing the map is enough.
    _factoriesVcMap.clear();
}

void AllFactoriesWorkAndFillStateViewController::TryAddFactory(FactoryBuilderMapObject& factory) {
    // The bare operator[] creates the entry with its default states, and leaves one that already
    // exists untouched, so adding twice loses nothing.
    if (factory.FactoryIndex()) _factoriesVcMap[FactoryAddress::GetFactoryAddress(&factory)];
}

// The pointer leads into the map's own node and stays valid while other factories are added, until
// Dispose clears the map.
SingleFactoryWorkAndFillStateViewController*
AllFactoriesWorkAndFillStateViewController::Find(const FactoryAddress& address) {
    const auto found = _factoriesVcMap.find(address);
    return found == _factoriesVcMap.end() ? nullptr : &found->second;
}

void AllFactoriesWorkAndFillStateViewController::OnPartChanged(const Factory_FactoryVisualPartChangeSignal& signal) {
    if (auto* factory = Find(signal.location))
        factory->OnFactoryVisualPartChangeSignal(signal.partType, signal.existState, signal.gameObjWptr);
}

void AllFactoriesWorkAndFillStateViewController::OnWorkState(const Factory_WorkStateChangeSignal& signal) {
    if (auto* factory = Find(signal.location)) factory->OnFactoryWorkStateChangeSignal(signal.workState);
}

void AllFactoriesWorkAndFillStateViewController::OnFillState(const Factory_FillStateChangeSignal& signal) {
    if (auto* factory = Find(signal.address)) factory->OnFactoryFillStateChangeSignal(signal.fillState);
}

// Stores the part and then repeats both current states, so a part that appears after the last
// state signal still shows the right look. A part reported as Empty replaces the old entry and is
// skipped from then on.
void SingleFactoryWorkAndFillStateViewController::OnFactoryVisualPartChangeSignal(
    FactoryVisualPartType partType, FactoryVisualPartExistStateType existState, const Handle<SceneObject>& part) {
    _visualPartExistStateMap[partType] = {existState, part};
    ProcessWorkState();
    ProcessFillState();
}

// The state is remembered even if no part exists yet; the parts get it when they arrive.
void SingleFactoryWorkAndFillStateViewController::OnFactoryWorkStateChangeSignal(FactoryWorkStateType workState) {
    _currentWorkState = workState;
    ProcessWorkState();
}

void SingleFactoryWorkAndFillStateViewController::OnFactoryFillStateChangeSignal(FactoryFillStateType fillState) {
    _currentFillState = fillState;
    ProcessFillState();
}

// Both conditions count: an entry marked Empty is skipped even if its handle is set, and one
// marked Exist is skipped without an object.
template <class T> T* SingleFactoryWorkAndFillStateViewController::TryGetVC(const VisualPartHelper& part) {
    const bool exists = part.state == FactoryVisualPartExistStateType::Exist && part.visualGameObjWptr;
    return exists ? part.visualGameObjWptr->GetComponent<T>() : nullptr;
}

void SingleFactoryWorkAndFillStateViewController::ProcessWorkState() const {
    using enum FactoryVisualPartType;
    // Lists which parts are busy in each state. With WorkWithTechLab the factory and its lab work,
    // while the military base, which is in none of the sets, is told false.
    static const std::map<FactoryWorkStateType, std::set<FactoryVisualPartType>> WokingPartByWorkingStateMask{
        {FactoryWorkStateType::Stay, {}},
        {FactoryWorkStateType::Work, {Factory}},
        {FactoryWorkStateType::WorkWithTechLab, {Factory, UnitTechLab}}};
    // The at call throws for a state without a row, so a new work state needs its entry in the
    // table.
    const std::set<FactoryVisualPartType>& working = WokingPartByWorkingStateMask.at(_currentWorkState);
    // Idle parts are told as well, so that one which was working stops when the state changes.
    for (const auto& [type, part] : _visualPartExistStateMap)
        if (auto* view = TryGetVC<IFactoryPartWithWorkState>(part)) view->SetFactoryWorkState(working.contains(type));
}

// Unlike the work state, the fill state goes unchanged to each part that can show it.
void SingleFactoryWorkAndFillStateViewController::ProcessFillState() const {
    for (const auto& [type, part] : _visualPartExistStateMap)
        if (auto* view = TryGetVC<IFactoryPartWithFillState>(part)) view->SetFactoryFillState(_currentFillState);
}

} // namespace orvanta
