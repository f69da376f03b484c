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

template <class Signal> void Units::OnUnitsChanged(const Signal& signal) {
    if (auto* factory = Find(signal.location)) factory->OnUnitsChangeSignal(signal.units);
}

Units::AllFactoriesUnitsViewController(SignalBus& signalBus, LibModel& libModel)
    : _signalBus(signalBus)
    , _libModel(libModel) {
    _signalBus.Subscribe(this, &Units::OnFullArmy);
    _signalBus.Subscribe(this, &Units::OnUnitsChanged<Factory_AddUnitsSignal>);
    _signalBus.Subscribe(this, &Units::OnUnitsChanged<Factory_RemoveUnitsSignal>);
    _signalBus.Subscribe(this, &Units::OnPartChanged);
    _signalBus.Subscribe(this, &Units::OnGateEvent);
}

Units::~AllFactoriesUnitsViewController() = default;

void Units::Dispose() {
    _signalBus.TryUnsubscribe(this, &Units::OnFullArmy);
    _signalBus.TryUnsubscribe(this, &Units::OnUnitsChanged<Factory_AddUnitsSignal>);
    _signalBus.TryUnsubscribe(this, &Units::OnUnitsChanged<Factory_RemoveUnitsSignal>);
    _signalBus.TryUnsubscribe(this, &Units::OnPartChanged);
    _signalBus.TryUnsubscribe(this, &Units::OnGateEvent);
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
    _signalBus.Subscribe(this, &States::OnPartChanged);
    _signalBus.Subscribe(this, &States::OnWorkState);
    _signalBus.Subscribe(this, &States::OnFillState);
}

States::~AllFactoriesWorkAndFillStateViewController() = default;

void States::Dispose() {
    _signalBus.TryUnsubscribe(this, &States::OnPartChanged);
    _signalBus.TryUnsubscribe(this, &States::OnWorkState);
    _signalBus.TryUnsubscribe(this, &States::OnFillState);
    _factoriesVcMap.clear();
}

void States::TryAddFactory(FactoryBuilderMapObject& factory) {
    if (factory.FactoryIndex()) _factoriesVcMap[FactoryAddress::GetFactoryAddress(&factory)];
}

States::SingleFactoryWorkAndFillStateViewController* States::Find(const FactoryAddress& address) {
    const auto found = _factoriesVcMap.find(address);
    return found == _factoriesVcMap.end() ? nullptr : &found->second;
}

void States::OnPartChanged(const Factory_FactoryVisualPartChangeSignal& signal) {
    auto* factory = Find(signal.location);
    if (!factory) return;
    factory->Parts[signal.partType] =
        signal.existState == FactoryVisualPartExistStateType::Exist ? signal.gameObjWptr : nullptr;
    factory->ProcessWorkState();
    factory->ProcessFillState();
}

void States::OnWorkState(const Factory_WorkStateChangeSignal& signal) {
    auto* factory = Find(signal.location);
    if (!factory) return;
    factory->WorkState = signal.workState;
    factory->ProcessWorkState();
}

void States::OnFillState(const Factory_FillStateChangeSignal& signal) {
    auto* factory = Find(signal.address);
    if (!factory) return;
    factory->FillState = signal.fillState;
    factory->ProcessFillState();
}

void States::SingleFactoryWorkAndFillStateViewController::ProcessWorkState() const {
    for (const auto& [type, part] : Parts) {
        const bool works =
            type == FactoryVisualPartType::Factory
                ? WorkState != FactoryWorkStateType::Stay
                : type == FactoryVisualPartType::UnitTechLab && WorkState == FactoryWorkStateType::WorkWithTechLab;
        if (auto* view = part ? part->GetComponent<IFactoryPartWithWorkState>() : nullptr)
            view->SetFactoryWorkState(works);
    }
}

void States::SingleFactoryWorkAndFillStateViewController::ProcessFillState() const {
    for (const auto& [type, part] : Parts)
        if (auto* view = part ? part->GetComponent<IFactoryPartWithFillState>() : nullptr)
            view->SetFactoryFillState(FillState);
}

} // namespace orvanta
