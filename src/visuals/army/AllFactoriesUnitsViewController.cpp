#include "visuals/army/AllFactoriesUnitsViewController.h"

#include "battle/buildings/FactoryBuilderMapObject.h"
#include "model/world/LibModel.h"
#include "visuals/army/AllFactoriesWorkAndFillStateViewController.h"
#include "visuals/army/SingleFactoryUnitsViewController.h"
#include "visuals/buildings/FactoryPartStates.h"

namespace orvanta {

FactoryAddress FactoryAddress::GetFactoryAddress(const FactoryBuilderMapObject* factory) {
    if (!factory) return {};
    return {factory->IsZergBuilding() ? FactoryLocationType::ZergBase : FactoryLocationType::MainBase,
            factory->FactoryIndex().value_or(0)};
}

// ---- Units

using Units = AllFactoriesUnitsViewController;

Units::AllFactoriesUnitsViewController(SignalBus& signalBus, LibModel& libModel)
    : _signalBus(signalBus)
    , _libModel(libModel) {
    SubscrabeAll();
}

Units::~AllFactoriesUnitsViewController() = default;

void Units::SubscrabeAll() {
    _signalBus.Subscribe(this, &Units::OnFullArmy);
    _signalBus.Subscribe(this, &Units::OnUnitsAdded);
    _signalBus.Subscribe(this, &Units::OnUnitsRemoved);
    _signalBus.Subscribe(this, &Units::OnPartChanged);
    _signalBus.Subscribe(this, &Units::OnGateEvent);
}

void Units::UnsubscrabeAll() {
    _signalBus.TryUnsubscribe(this, &Units::OnFullArmy);
    _signalBus.TryUnsubscribe(this, &Units::OnUnitsAdded);
    _signalBus.TryUnsubscribe(this, &Units::OnUnitsRemoved);
    _signalBus.TryUnsubscribe(this, &Units::OnPartChanged);
    _signalBus.TryUnsubscribe(this, &Units::OnGateEvent);
}

void Units::Dispose() {
    UnsubscrabeAll();
    for (const auto& [address, factory] : std::exchange(_factoriesVcMap, {})) factory->Dispose();
}

void Units::TryAddFactory(FactoryBuilderMapObject& factory) {
    const FactoryAddress address = FactoryAddress::GetFactoryAddress(&factory);
    if (factory.FactoryIndex() && !Find(address))
        _factoriesVcMap[address] = New<SingleFactoryUnitsViewController>(_libModel, address._locationType);
}

SingleFactoryUnitsViewController* Units::Find(const FactoryAddress& address) const {
    const auto found = _factoriesVcMap.find(address);
    return found == _factoriesVcMap.end() ? nullptr : found->second.get();
}

void Units::OnFullArmy(const Factory_SendFullArmySignal& signal) {
    if (auto* factory = Find(signal.location)) factory->OnSendFullArmySignal(signal.army);
}

void Units::OnUnitsAdded(const Factory_AddUnitsSignal& signal) {
    if (auto* factory = Find(signal.location)) factory->OnAddUnitsSignal(signal.units);
}

void Units::OnUnitsRemoved(const Factory_RemoveUnitsSignal& signal) {
    if (auto* factory = Find(signal.location)) factory->OnRemoveUnitsSignal(signal.units);
}

void Units::OnPartChanged(const Factory_FactoryVisualPartChangeSignal& signal) {
    if (auto* factory = Find(signal.location))
        factory->OnFactoryVisualPartChangeSignal(signal.partType, signal.existState, signal.gameObjWptr);
}

void Units::OnGateEvent(const Factory_OnFactoryGateAnimationEventSignal& signal) {
    if (auto* factory = Find(signal.location)) factory->OnFactoryAnimationEventSignal(signal.animationEventType);
}

// ---- Work and fill

using States = AllFactoriesWorkAndFillStateViewController;

States::AllFactoriesWorkAndFillStateViewController(SignalBus& signalBus) : _signalBus(signalBus) {
    SubscrabeAll();
}

States::~AllFactoriesWorkAndFillStateViewController() = default;

void States::SubscrabeAll() {
    _signalBus.Subscribe(this, &States::OnPartChanged);
    _signalBus.Subscribe(this, &States::OnWorkState);
    _signalBus.Subscribe(this, &States::OnFillState);
}

void States::UnsubscrabeAll() {
    _signalBus.TryUnsubscribe(this, &States::OnPartChanged);
    _signalBus.TryUnsubscribe(this, &States::OnWorkState);
    _signalBus.TryUnsubscribe(this, &States::OnFillState);
}

void States::Dispose() {
    UnsubscrabeAll();
    _factoriesVcMap.clear();
}

void States::TryAddFactory(FactoryBuilderMapObject& factory) {
    if (factory.FactoryIndex()) _factoriesVcMap[FactoryAddress::GetFactoryAddress(&factory)];
}

SingleFactoryWorkAndFillStateViewController* States::Find(const FactoryAddress& address) {
    const auto found = _factoriesVcMap.find(address);
    return found == _factoriesVcMap.end() ? nullptr : &found->second;
}

void States::OnPartChanged(const Factory_FactoryVisualPartChangeSignal& signal) {
    if (auto* factory = Find(signal.location))
        factory->OnFactoryVisualPartChangeSignal(signal.partType, signal.existState, signal.gameObjWptr);
}

void States::OnWorkState(const Factory_WorkStateChangeSignal& signal) {
    if (auto* factory = Find(signal.location)) factory->OnFactoryWorkStateChangeSignal(signal.workState);
}

void States::OnFillState(const Factory_FillStateChangeSignal& signal) {
    if (auto* factory = Find(signal.address)) factory->OnFactoryFillStateChangeSignal(signal.fillState);
}

using State = SingleFactoryWorkAndFillStateViewController;

void State::OnFactoryVisualPartChangeSignal(FactoryVisualPartType partType, FactoryVisualPartExistStateType existState,
                                            const Handle<SceneObject>& part) {
    _visualPartExistStateMap[partType] = {existState, part};
    ProcessWorkState();
    ProcessFillState();
}

void State::OnFactoryWorkStateChangeSignal(FactoryWorkStateType workState) {
    _currentWorkState = workState;
    ProcessWorkState();
}

void State::OnFactoryFillStateChangeSignal(FactoryFillStateType fillState) {
    _currentFillState = fillState;
    ProcessFillState();
}

template <class T> T* State::TryGetVC(const VisualPartHelper& part) {
    const bool exists = part.state == FactoryVisualPartExistStateType::Exist && part.visualGameObjWptr;
    return exists ? part.visualGameObjWptr->GetComponent<T>() : nullptr;
}

void State::ProcessWorkState() const {
    using enum FactoryVisualPartType;
    static const std::map<FactoryWorkStateType, std::set<FactoryVisualPartType>> WokingPartByWorkingStateMask{
        {FactoryWorkStateType::Stay, {}},
        {FactoryWorkStateType::Work, {Factory}},
        {FactoryWorkStateType::WorkWithTechLab, {Factory, UnitTechLab}}};
    const std::set<FactoryVisualPartType>& working = WokingPartByWorkingStateMask.at(_currentWorkState);
    for (const auto& [type, part] : _visualPartExistStateMap)
        if (auto* view = TryGetVC<IFactoryPartWithWorkState>(part)) view->SetFactoryWorkState(working.contains(type));
}

void State::ProcessFillState() const {
    for (const auto& [type, part] : _visualPartExistStateMap)
        if (auto* view = TryGetVC<IFactoryPartWithFillState>(part)) view->SetFactoryFillState(_currentFillState);
}

} // namespace orvanta
