/*
 * Keeps the latest work and fill state per factory and replays them to its visual parts. The outer
 * controller finds the factory by address; the inner one stores the state and passes it to those
 * parts that have a matching view. Signals about parts and about states can therefore come in
 * either order.
 */
#pragma once

#include "app/signals/FactorySignals.h"

namespace orvanta {

class FactoryBuilderMapObject;

class SingleFactoryWorkAndFillStateViewController { // tells the parts of a factory's group, also those that come later
public:
    void OnFactoryVisualPartChangeSignal(FactoryVisualPartType partType, FactoryVisualPartExistStateType existState,
                                         const Handle<SceneObject>& part);
    void OnFactoryWorkStateChangeSignal(FactoryWorkStateType workState);
    void OnFactoryFillStateChangeSignal(FactoryFillStateType fillState);

private:
    struct VisualPartHelper {
        // Starts as Empty, so an entry counts as absent until a signal says otherwise.
        FactoryVisualPartExistStateType state{};
        Handle<SceneObject> visualGameObjWptr;
    };

    template <class T> static T* TryGetVC(const VisualPartHelper& part); // none: it is not there, or no such view
    void ProcessWorkState() const;
    void ProcessFillState() const;

    // One entry per kind of part, so a newer object of the same kind replaces the older one.
    std::map<FactoryVisualPartType, VisualPartHelper> _visualPartExistStateMap;
    // Parts that arrive before the first state signal are shown as idle, with the gray fill state.
    FactoryWorkStateType _currentWorkState = FactoryWorkStateType::Stay;
    FactoryFillStateType _currentFillState = FactoryFillStateType::Default_Gray;
};

// Remembers whether each factory works and how full it is.
class AllFactoriesWorkAndFillStateViewController : public RefCounted {
public:
    explicit AllFactoriesWorkAndFillStateViewController(SignalBus& signalBus);
    ~AllFactoriesWorkAndFillStateViewController() override;

    void TryAddFactory(FactoryBuilderMapObject& factory);
    void Dispose();

private:
    void SubscrabeAll();
    void UnsubscrabeAll();
    SingleFactoryWorkAndFillStateViewController* Find(const FactoryAddress& address);
    void OnPartChanged(const Factory_FactoryVisualPartChangeSignal& signal);
    void OnWorkState(const Factory_WorkStateChangeSignal& signal);
    void OnFillState(const Factory_FillStateChangeSignal& signal);

    SignalBus& _signalBus;
    // Holds the controllers by value; Find hands out pointers to them.
    std::map<FactoryAddress, SingleFactoryWorkAndFillStateViewController> _factoriesVcMap;
};

} // namespace orvanta
