#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "ui/mvvm/IViewModel.h"

namespace orvanta {

class Binding;
class RectTransform;

// Sits at the root of a form or widget and holds the view model that the views and callbacks below it follow.
class ViewModelHolderBase : public Component {
public:
    ViewModelHolderBase();
    ~ViewModelHolderBase() override;
    void OnRemoved() override;

    virtual Ref<IViewModel> ViewModel() const; // stays until another is written, none included
    // Tells always, also of the same one again. An error of a view below reaches the caller; the new one stays.
    virtual void SetViewModel(Ref<IViewModel> value, bool withoutOnModelChangedEvent = false);
    virtual const std::type_info& ModelType() const = 0; // what it is meant for; nobody checks it
    RectTransform& Rectangle() const;
    Event<> OnModelChanged;

    // Bindings live as long as their holder, also when their views are gone.
    void Keep(Ref<Binding> binding);
    void LetGo(const Binding* binding);

private:
    Ref<IViewModel> _viewModel;
    std::vector<Ref<Binding>> _bindings;
    BOOST_DESCRIBE_CLASS(ViewModelHolderBase, (Component), (), (), ())
};

} // namespace orvanta
