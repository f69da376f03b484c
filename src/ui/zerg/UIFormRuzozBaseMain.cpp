/*
 * Sets the two button texts of the zerg base's main form and decides when the grow-up button
 * shows.
 */
#include "ui/zerg/UIFormRuzozBaseMain.h"

#include "config/texts/GuiButtons.h"
#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const Registered<FormRuzozBaseMainViewViewModelHolder> holder;
static const Registered<UIFormRuzozBaseMain> form;
static const BindableViewModel<FormRuzozBaseMainViewModel> members;

void FormRuzozBaseMainViewModel::UpdateStaticData() {
    HomeButtonText.SetValue(GlobalConstants::GuiButtons::AsteroidsHome);
    GrowUpButtonText.SetValue(GlobalConstants::GuiButtons::GrowUpText);
}

void FormRuzozBaseMainViewModel::SetupGrowUpButtonCounter(int32_t value, bool showNew, bool showExclamation) {
    // One mark is enough: a value of 0 with only the exclamation still shows the button.
    const bool isActive = showNew || value > 0 || showExclamation;
    GrowUpButtonIsActive.SetValue(isActive);
    // A hidden button keeps its last counter, which is replaced by a new object when it shows
    // again.
    if (!isActive) return;
    const auto counter = New<ButtonCounterData>();
    counter->Value = value;
    counter->ShowNew = showNew;
    counter->ShowExclamation = showExclamation;
    GrowUpButtonCounter.SetValue(counter);
}

} // namespace orvanta
