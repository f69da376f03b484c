/*
 * Fills the view models of the fragment windows from their models and declares the forms, holders
 * and widgets through static objects. Each UpdateStaticData copies the current Model into
 * properties and lists, so a later change of the Model shows once it runs again. The request form
 * also keeps a current tab: its click handlers and its own refresh all go through SelectTab.
 */
#include "ui/skins/FragmentForms.h"

#include "config/texts/FormRequestCardFragmentsConstants.h"
#include "core/collections/EnumUtils.h"
#include "engine/base/Enums.h"
#include "engine/scene/Fields.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

using RequestViewModel = UIFormRequestCardFragmentsMVVMViewModel;

// Nothing below reads these constants; they matter for what their construction does during static
// initialisation. Forms, holders and widgets use Registered, while view models use
// BindableViewModel.
static const Registered<UIFormMVVMFragmentsInfo> formMVVMFragmentsInfoClass;
static const Registered<UIFormNucleotidsInfo> formNucleotidsInfoClass;
static const Registered<UIFormSelectFragments> formSelectFragmentsClass;
static const Registered<UIFormSelectFragmentsHolder> formSelectFragmentsHolderClass;
static const Registered<UIDeckRequestFragmentsWidgetHolder> deckRequestFragmentsWidgetHolderClass;
static const Registered<UIFormRequestCardFragmentsMVVMHolder> formRequestCardFragmentsMVVMHolderClass;
static const Registered<UIDeckRequestFragmentsWidget> deckRequestFragmentsWidgetClass;
static const Registered<DonateRequestCardFragmentWidget> donateRequestCardFragmentWidgetClass;
static const Registered<UIFormRequestCardFragmentsMVVM> formRequestCardFragmentsMVVMClass;
static const Registered<UIFormFragmentsInfoMvvmHolder> fragmentsInfoHolderClass;
static const BindableViewModel<FragmentsInfoDataViewModel> infoMembers;
static const BindableViewModel<FormFragmentsViewModel> fragmentsMembers;
static const BindableViewModel<UIDeckRequestFragmentsWidgetViewModel> deckMembers;
static const BindableViewModel<RequestViewModel> requestMembers;

void FragmentsInfoDataViewModel::UpdateStaticData() {
    Title.SetValue(Model.TitleText);
    FragmentsInfoDatas.SetRange(Model.FragmentsInfo);
}

void FormFragmentsViewModel::UpdateStaticData() {
    Title.SetValue(Model.Title.Text());
    ReturnText.SetValue(Model.ReturnText.Text());
    MainName.SetValue(Model.MainCard.Label.Text());
    MainIcon.SetValue(Model.MainCard.IconId);
    MainBorderIcon.SetValue(std::string(EnumUtils::GetBorderSpriteId(Model.MainCard.Rarity)));
    // The order matters: index i in the model's list goes to the property whose name ends in i.
    const std::array places{&Fragment0, &Fragment1, &Fragment2, &Fragment3, &Fragment4};
    // Both sizes limit the loop. Of seven cards the first five are used, and with three cards
    // Fragment0 to Fragment2 are set.
    for (size_t i = 0; i < std::min(places.size(), Model.FragmentedCards.size()); ++i)
        places[i]->SetValue(New<UIWidgetFragmentedCardViewModel>(Model.FragmentedCards[i]));
    IsMainFragment.SetValue(true);
}

void UIFormRequestCardFragmentsMVVMViewModel::UpdateStaticData() {
    using Texts = GlobalConstants::FormRequestCardFragmentsConstants;
    HeroesToggleText.SetValue(Texts::TabHeroesText);
    ShipToggleText.SetValue(Texts::TabShipsText);
    ModuleToggleText.SetValue(Texts::TabModulesText);
    HeroesDeckData.SetValue(Model.HeroesDeckViewModel);
    ShipsDeckData.SetValue(Model.ShipsDeckViewModel);
    ModulesDeckData.SetValue(Model.ModulesDeckViewModel);
    // Goes through the same handler as a click, so each refresh ends on the heroes tab, whichever
    // tab was chosen before.
    OnHeroesTabClicked();
}

// Publishes one choice in two forms, as text in CurrentTab and as an object in CurrentTabButton.
// Both must mean the same tab, so the handlers pass them in fixed pairs.
void UIFormRequestCardFragmentsMVVMViewModel::SelectTab(std::string_view tab, TabButtonMode mode) {
    CurrentTab.SetValue(std::string(tab));
    // The identifier is filled in before the object is published, so a reader of the property
    // doesn't meet a half-filled tab.
    const auto button = New<TabControlViewData>();
    button->TabContentIdent = NameOf(mode);
    CurrentTabButton.SetValue(button);
}

} // namespace orvanta
