/*
 * Pairs a plain description of a button with a view model that has a property for each of its four
 * values. The description is held by Ref, so its holders share one object.
 */
#pragma once

#include "model/world/Label.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"

namespace orvanta {

class UIButtonModel : public RefCounted { // a button as scripts and tools describe it
public:
    Label Text;
    // A fresh model is invisible until this is set.
    bool IsVisible = false, Grayscale = false;
    std::string Style; // a button style's name
    BOOST_DESCRIBE_CLASS(UIButtonModel, (), (Text, IsVisible, Grayscale, Style), (), ())
};

class UIButtonViewModel : public ViewModel<Ref<UIButtonModel>> {
public:
    UIButtonViewModel();
    explicit UIButtonViewModel(const Ref<UIButtonModel>& model);
    ~UIButtonViewModel() override;
    Property<bool> IsVisible;
    Property<std::string> Text;
    Property<bool> Grayscale;
    Property<std::string> Style;

    void UpdateStaticData() override;
    // The base gives the model's text unchanged; a derived view model can override it to make
    // another caption.
    virtual std::string GetButtonText(const UIButtonModel& model) const { return model.Text.Text(); }

private:
    BOOST_DESCRIBE_CLASS(UIButtonViewModel, (), (IsVisible, Text, Grayscale, Style), (), ())
};

class UIButtonViewViewModelHolder : public ViewModelHolder<UIButtonViewModel> {
    BOOST_DESCRIBE_CLASS(UIButtonViewViewModelHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
