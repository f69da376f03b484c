#pragma once

#include "app/signals/FactorySignals.h"

namespace orvanta {

class FactoryBuilderMapObject;

// Remembers whether each factory works and how full it is, and tells the parts of its group, also those that come
// later.
class AllFactoriesWorkAndFillStateViewController : public RefCounted {
public:
    explicit AllFactoriesWorkAndFillStateViewController(SignalBus& signalBus);
    ~AllFactoriesWorkAndFillStateViewController() override;

    void TryAddFactory(FactoryBuilderMapObject& factory);
    void Dispose();

private:
    struct SingleFactoryWorkAndFillStateViewController {
        std::map<FactoryVisualPartType, Handle<SceneObject>> Parts; // those that exist
        FactoryWorkStateType WorkState{};
        FactoryFillStateType FillState{};

        void ProcessWorkState() const;
        void ProcessFillState() const;
    };

    SingleFactoryWorkAndFillStateViewController* Find(const FactoryAddress& address);
    void OnPartChanged(const Factory_FactoryVisualPartChangeSignal& signal);
    void OnWorkState(const Factory_WorkStateChangeSignal& signal);
    void OnFillState(const Factory_FillStateChangeSignal& signal);

    SignalBus& _signalBus;
    std::map<FactoryAddress, SingleFactoryWorkAndFillStateViewController> _factoriesVcMap;
};

} // namespace orvanta
