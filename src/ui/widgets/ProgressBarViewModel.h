/*
 * Holds the state behind a progress bar and offers it to a view through one property. Each
 * publication hands over the model with a flag that tells whether to jump or to animate; the view
 * reads the numbers from the model and reports back through two actions.
 */
#pragma once

#include "ui/forms/UIActions.h"
#include "ui/mvvm/IViewModel.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModelHolder.h"

namespace orvanta {

class ProgressBarViewModel;

// It refers to the model and copies no numbers, so a late reader sees the values of that moment,
// while IsInstantly stays as it was when published.
struct ProgressBarChangeArgs : RefCounted {
    ProgressBarChangeArgs(ProgressBarViewModel* model, bool isInstantly);
    Handle<ProgressBarViewModel> Model;
    bool IsInstantly;
};

class ProgressBarViewModel : public RefCounted, public IViewModel { // It holds a value between two bounds.
public:
    static constexpr bool IsData = false;
    static constexpr std::string_view DefaultTextFormat = "{0:0}/{1:0}";

    ProgressBarViewModel(float current, float min, float max);
    ~ProgressBarViewModel() override;

    Property<Ref<ProgressBarChangeArgs>> Progress;
    UIAction<> OnComplete, OnUpdate; // The view raises them; OnUpdate carries the value that it shows.
    // The value is a separate argument, so a text can be made for a number other than Current(),
    // such as one on the way to it.
    Callback<std::string(const ProgressBarViewModel&, float value)> ProgressFormat;

    float Current() const { return _current; }
    void SetCurrent(float value); // It tells nobody.
    float Min() const { return _min; }
    void SetMin(float value) { SetBound(_min, value); } // A new bound leaves the value where it is.
    float Max() const { return _max; }
    void SetMax(float value) { SetBound(_max, value); }
    void SetProgress(float target, bool isInstantly);
    void UpdateStaticData() override;
    void OnValueChanged() { UpdateStaticData(); }

private:
    void SetBound(float& bound, float value);

    float _current = 0, _min, _max;
    // It starts as true, so the publication made in the constructor asks for no animation.
    bool _isInstantly = true;
    BOOST_DESCRIBE_CLASS(ProgressBarViewModel, (), (Progress), (), ())
};

class ProgressBarViewModelHolder : public ViewModelHolder<ProgressBarViewModel> {
    BOOST_DESCRIBE_CLASS(ProgressBarViewModelHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
