#pragma once

#include "ui/mvvm/IViewModel.h"
#include "ui/mvvm/Property.h"

namespace orvanta {

// Turns a model record into properties that views follow. M is what its tool hands over.
template <class M> class ViewModel : public RefCounted, public IViewModel {
public:
    static constexpr bool IsData = false; // described for bindings
    virtual void SetModel(M model) {
        Model = std::move(model);
        UpdateStaticData();
    }
    M Model{};
};

class ISelectable {
public:
    virtual ~ISelectable();
    virtual void Select() = 0;
    virtual void Deselect() = 0;
};

class SelectableViewModel : public RefCounted, public IViewModel, public ISelectable {
public:
    static constexpr bool IsData = false;
    Callback<void(bool)> OnSelectEvent; // also when it was selected before
    Property<bool> Selected;
    void Select() override;
    void Deselect() override;

private:
    BOOST_DESCRIBE_CLASS(SelectableViewModel, (), (Selected), (), ())
};

} // namespace orvanta
