/*
 * Turns the drone models into properties that views can bind to. The window's view model makes one
 * child for each drone, and the child copies its model, resolves the texts and derives a few
 * flags. A press on the hero button goes out as an event with the button's rectangle and the
 * drone's class.
 */
#include "ui/drones/UIFormHeroDrones.h"

#include "engine/base/Enums.h"
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "ui/drones/HeroDroneSelectorWidget.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const Registered<HeroDroneWidgetViewModelHolder> heroDroneWidgetViewModelHolderClass;
static const Registered<HeroDronesViewModelHolder> heroDronesViewModelHolderClass;
static const Registered<HeroDroneWidget> heroDroneWidgetClass;
static const Registered<UIFormHeroDrones> formHeroDronesClass;
static const BindableViewModel<HeroDroneWidgetViewModel> droneMembers;
static const BindableViewModel<HeroDronesViewModel> windowMembers;

void HeroDroneWidgetViewModel::UpdateStaticData() {
    Title.SetValue(Model.Title.Text());
    Icon.SetValue(Model.Icon);
    Level.SetValue(Model.Level);
    UpgradeLevel.SetValue(Model.UpgradeLevel);
    UpgradePrice.SetValue(Model.UpgradePrice.Text());
    // The state is published as the enumerator's name, so renaming an enumerator also changes the
    // text that views receive.
    State.SetValue(NameOf(Model.State));
    IsMaxLevel.SetValue(Model.IsMaxLevel);
    LockedText.SetValue(Model.LockedText.Text());
    UpgradeTime.SetValue(Model.UpgradeTime.Text());
    CanUpgrade.SetValue(Model.CanUpgrade);
    ConnectedHeroIcon.SetValue(Model.ConnectedHeroIcon);
    ShowSelectButton.SetValue(Model.ShowSelectButton);
    // An empty icon name stands for no connected hero.
    ShowHeroIcon.SetValue(!Model.ConnectedHeroIcon.empty());
    SelectHeroInteractable.SetValue(Model.State != HeroDroneWidgetState::Upgraded);
    // Each update makes a new button view model, so a reference kept from before doesn't see later
    // changes.
    InstantUpgradeButtonViewModel.SetValue(New<UIButtonViewModel>(Model.InstantUpgradeButton));
}

std::string HeroDroneWidgetViewModel::Name() const {
    const std::string title = Model.Title.Text();
    // Gives the item a name that is not empty even when the title has no text.
    return title.empty() ? "UnknownHeroDrone" : title;
}

void HeroDroneWidgetViewModel::OnSelectHeroClicked(const Value& button) {
    const auto* pressed = button.AsObject<Component>();
    // The sender may not be a component, or may have no RectTransform; in either case no event is
    // raised.
    if (RectTransform* place = pressed ? RectTransform::Of(&pressed->GetTransform()) : nullptr)
        SelectHeroClicked(*place, Model.ClassId);
}

void HeroDronesViewModel::UpdateStaticData() {
    Title.SetValue(Model.Title.Text());
    std::vector<Ref<HeroDroneWidgetViewModel>> rows;
    for (const HeroDroneWidgetModel& drone : Model.DroneWidgetModels)
        rows.push_back(New<HeroDroneWidgetViewModel>(drone));
    DroneWidgetViewModels.SetRange(std::move(rows));
}

} // namespace orvanta
