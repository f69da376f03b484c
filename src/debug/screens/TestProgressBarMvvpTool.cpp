/*
 * Runs a form with progress bars that show different number formats. The tool makes the view
 * models in its constructor, then SetupForm subscribes to the buttons, binds the models to the
 * form's holders and starts a Tick loop for each bound bar but the first. Button presses travel
 * from the view model's actions through MoveFirst to the first bar; the last bar's own updates
 * choose its next format.
 */
#include "debug/screens/TestProgressBarMvvpTool.h"

#include "engine/base/Random.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "tools/chain/ToolForms.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const Registered<UIFormMVVMTestProgressBar> registered;
static const Registered<UIFormMvvmTestProgressBarViewModelHolder> registeredHolder;
static const BindableViewModel<FormMVVMTestProgressBarViewModel> registeredModel;

static std::string Signed(float value) {
    // Only a positive value needs a sign added, as a minus comes with the number: 10 gives "+10",
    // -10 gives "-10" and 0 gives "0".
    return (value > 0 ? "+" : "") + Format("{0:0}", value);
}

void FormMVVMTestProgressBarViewModel::UpdateStaticData() {
    Title.SetValue(Model.FormTitle);
    Increase.SetValue(Signed(Model.IncreaseValue));
    Decrease.SetValue(Signed(Model.DecreaseValue));
}

void FormMVVMTestProgressBarViewModel::Tell(UIAction<>& action) {
    action.ActionReference()(UIEventArgs(this));
}

TestProgressBarMvvpTool::TestProgressBarMvvpTool(MapView* view)
    : ToolBase(view)
    , _formViewModel(New<FormMVVMTestProgressBarViewModel>()) {
    _formViewModel->SetModel({.DecreaseValue = -10, .IncreaseValue = 10});
    const auto add = [this](float current, float min, float max) -> ProgressBarViewModel& {
        return *_progressBars.emplace_back(New<ProgressBarViewModel>(current, min, max));
    };
    add(0, 0, 100);
    add(0, 0, 100).ProgressFormat = [](const ProgressBarViewModel&, float value) {
        return Format("{0:0.0}/MAX", value);
    };
    add(30, 0, 100).ProgressFormat = [](const ProgressBarViewModel&, float value) { return Format("{0:0.00}", value); };
    // With 50 shown this gives "25<50<75"; SwitchFormat replaces it at the bar's first update.
    add(0, 25, 75).ProgressFormat = [](const ProgressBarViewModel& bar, float value) {
        return Format("{0:0}<{1:0}<{2:0}", bar.Min(), value, bar.Max());
    };
}

TestProgressBarMvvpTool::~TestProgressBarMvvpTool() = default;

void TestProgressBarMvvpTool::AddAllForms() {
    ShowFormModal<UIFormMVVMTestProgressBar>([this](UIFormMVVMTestProgressBar& form) { SetupForm(form); });
}

void TestProgressBarMvvpTool::SetupForm(UIFormMVVMTestProgressBar& form) {
    Subscribe(_formViewModel->OnCloseEvent, [this](const UIEventArgs&) { Destroy(false); });
    Subscribe(_formViewModel->OnDecreaseEvent,
              [this](const UIEventArgs&) { MoveFirst(_formViewModel->Model.DecreaseValue); });
    Subscribe(_formViewModel->OnIncreaseEvent,
              [this](const UIEventArgs&) { MoveFirst(_formViewModel->Model.IncreaseValue); });
    Subscribe(_progressBars.back()->OnUpdate, &TestProgressBarMvvpTool::SwitchFormat);
    form.SetViewModel(_formViewModel);
    // Stops at the shorter list, so with fewer holders the spare bars stay unbound and get no
    // Tick.
    for (size_t index = 0; index < std::min(_progressBars.size(), form.ProgressBarModelHolders.size()); ++index) {
        form.ProgressBarModelHolders[index]->SetViewModel(_progressBars[index]);
        if (index > 0) Tick(_progressBars[index], ToolCancellationToken()).Forget();
    }
}

void TestProgressBarMvvpTool::MoveFirst(float by) {
    _progressBars.front()->SetProgress(_progressBars.front()->Current() + by, /*isInstantly=*/false);
}

// The last bar says its end only while that is far.
void TestProgressBarMvvpTool::SwitchFormat(const UIEventArgs& args) {
    float value = 0;
    // A missing parameter counts as near. On the last bar, whose maximum is 75, a value of 40
    // gives "40/75" and 50 already gives "50/MAX".
    const bool isFar = UIEventArgsWithObj::GetParamFloat(args, value) && value < 50;
    _progressBars.back()->ProgressFormat = [isFar](const ProgressBarViewModel& bar, float shown) {
        return isFar ? Format("{0:0}/{1:0}", shown, bar.Max()) : Format("{0:0}/MAX", shown);
    };
}

Task<> TestProgressBarMvvpTool::Tick(Ref<ProgressBarViewModel> bar, CancellationToken token) {
    // Moves the bar at once, then again after each wait of one to two unscaled seconds, until the
    // token ends the wait. The task owns its Ref to the bar and uses nothing of the tool.
    do bar->SetProgress(bar->Current() + float(Random::Range(-50, 50)), /*isInstantly=*/false);
    while (!co_await Frame::Delay(Random::Range(1.0f, 2.0f), TimeKind::Unscaled, token).Quietly());
}

} // namespace orvanta
