/*
 * Declares the model, view model, form and tool for trying progress bars. The view model turns the
 * model into bindable texts and passes presses on as actions, the form holds the places for bars,
 * and the tool owns the view models and answers the actions, so the view model knows nothing of
 * the tool.
 */
#pragma once

#include "tools/chain/ToolBase.h"
#include "ui/forms/UIForm.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/widgets/ProgressBarViewModel.h"

namespace orvanta {

struct FormMVVMProgressBarData {
    // Signed amounts that are added to the bar, so DecreaseValue has to be negative to lower it.
    float DecreaseValue = 0, IncreaseValue = 0;
    std::string FormTitle = "Progress bar";
};

class FormMVVMTestProgressBarViewModel : public ViewModel<FormMVVMProgressBarData> {
public:
    Property<std::string> Title, Increase, Decrease;
    UIAction<> OnCloseEvent, OnIncreaseEvent, OnDecreaseEvent;

    void UpdateStaticData() override;
    void OnClose() { Tell(OnCloseEvent); }
    void OnIncrease() { Tell(OnIncreaseEvent); }
    void OnDecrease() { Tell(OnDecreaseEvent); }

private:
    void Tell(UIAction<>& action);
    // Boost.Describe sees only the names listed here: the texts and the press methods, not the
    // actions behind them.
    BOOST_DESCRIBE_CLASS(FormMVVMTestProgressBarViewModel, (),
                         (Title, Increase, Decrease, OnClose, OnIncrease, OnDecrease), (), ())
};

class UIFormMvvmTestProgressBarViewModelHolder : public ViewModelHolder<FormMVVMTestProgressBarViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormMvvmTestProgressBarViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIFormMVVMTestProgressBar : public UIForm { // four bars, each with its own view model
public:
    std::vector<Handle<ProgressBarViewModelHolder>> ProgressBarModelHolders;
    BOOST_DESCRIBE_CLASS(UIFormMVVMTestProgressBar, (UIForm), (ProgressBarModelHolders), (), ())
};

// Tries progress bars: two buttons move the first, the others move by chance.
class TestProgressBarMvvpTool : public ToolBase {
public:
    explicit TestProgressBarMvvpTool(MapView* view);
    ~TestProgressBarMvvpTool() override;

protected:
    void AddAllForms() override;

private:
    void SetupForm(UIFormMVVMTestProgressBar& form);
    void MoveFirst(float by);
    void SwitchFormat(const UIEventArgs& args);
    static Task<> Tick(Ref<ProgressBarViewModel> bar, CancellationToken token);

    const Ref<FormMVVMTestProgressBarViewModel> _formViewModel;
    // Order matters: the first bar answers the buttons, the last one changes its format, and the
    // index pairs each bar with a holder.
    std::vector<Ref<ProgressBarViewModel>> _progressBars;
};

} // namespace orvanta
