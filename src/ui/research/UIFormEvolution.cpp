#include "ui/research/UIFormEvolution.h"

#include "config/texts/FormEvolutionConstants.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/widgets/UIPopupInfoTextWidget.h"

namespace orvanta {

static const Registered<UIDeckEvolutionWidgetHolder> deckEvolutionWidgetHolderClass;
static const Registered<UIFormEvolutionViewModelHolder> formEvolutionViewModelHolderClass;
static const Registered<UIFormEvolution> formEvolutionClass;
static const BindableViewModel<UIDeckEvolutionWidgetViewModel> deckMembers;
static const BindableViewModel<UIFormEvolutionViewModel> formMembers;

void UIFormEvolutionViewModel::UpdateStaticData() {
    Title.SetValue(GlobalConstants::FormEvolutionConstants::Title);
    DeckData.SetValue(Model.DeckViewModel);
}

const std::vector<Ref<EvolutionWidgetViewModel>>* UIFormEvolutionViewModel::GetDeckDataWidgetsViewModels() const {
    return DeckData.Value() ? &DeckData.Value()->Model.Items : nullptr;
}

void UIFormEvolutionViewModel::ShowInfoPopup(std::string text, RectTransform* position, float pivot,
                                             UIUniversalPopupWidget::ArrowPosition arrowPosition,
                                             Callback<void(UIPopupInfoTextWidget*)> setupCallback,
                                             Callback<void()> onHiddenCallback) {
    const auto popup = New<PopupTextData>();
    popup->Show = true;
    popup->Text = std::move(text);
    popup->Position = position;
    popup->Pivot = pivot;
    popup->ArrowPosition = arrowPosition;
    popup->OnSetupCallback = std::move(setupCallback);
    popup->OnHiddenCallback = std::move(onHiddenCallback);
    ShowHideInfoPopup.SetValue(popup);
}

} // namespace orvanta
