#pragma once

#include "app/signals/FactorySignals.h"

namespace orvanta {

class FactoryBuilderMapObject;
class LibModel;
class SingleFactoryUnitsViewController;

// Shows the units that stand at factories. Signals alone drive it; those of a factory that was not added are ignored.
class AllFactoriesUnitsViewController : public RefCounted {
public:
    AllFactoriesUnitsViewController(SignalBus& signalBus, LibModel& libModel);
    ~AllFactoriesUnitsViewController() override;

    void TryAddFactory(FactoryBuilderMapObject& factory);
    void Dispose();

private:
    SingleFactoryUnitsViewController* Find(const FactoryAddress& address) const;
    void SubscrabeAll();
    void UnsubscrabeAll();
    void OnFullArmy(const Factory_SendFullArmySignal& signal);
    void OnUnitsAdded(const Factory_AddUnitsSignal& signal);
    void OnUnitsRemoved(const Factory_RemoveUnitsSignal& signal);
    void OnPartChanged(const Factory_FactoryVisualPartChangeSignal& signal);
    void OnGateEvent(const Factory_OnFactoryGateAnimationEventSignal& signal);

    SignalBus& _signalBus;
    LibModel& _libModel;
    std::map<FactoryAddress, Ref<SingleFactoryUnitsViewController>> _factoriesVcMap;
};

} // namespace orvanta
