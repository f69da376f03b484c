/*
 * Builds the extra contents on the cards of the genetic lab and the evolution chamber. The card
 * calls RefreshBase with its InfoSetupData; that makes a new view model from it, whose constructor
 * asks RuzozBaseHelper for the items, wraps each in a view model of its own and fills the lists.
 * The contents are worked out once, in the constructor, so a change of level shows only after
 * another RefreshBase.
 */
#include "ui/zerg/ZergCardContents.h"

#include "battle/objects/MapObject.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBaseEditorConstants.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "features/upgrade/InfoSetupData.h"
#include "features/zerg/RuzozBaseHelper.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/mvvm/views/InfoPopup.h"

namespace orvanta {

using Texts = GlobalConstants::FormBuildingUpgradeConstants;

// Each widget, holder and view model of this group needs its line here; a new one has to be added
// by hand.
static const Registered<UIRuzozGeneticLabInfoContentWidget> labContent;
static const Registered<UIRuzozGeneticLabUnderBordersInfoContentWidget> labNews;
static const Registered<UIRuzozEvolutionChamberInfoContentWidget> chamberContent;
static const Registered<UIRuzozGeneticLabItemWidget> labItem;
static const Registered<UIRuzozGeneticLabUnlockedWidget> labUnlocked;
static const Registered<UIRuzozGeneticLabInfoContentWidgetViewModelHolder> labContentHolder;
static const Registered<UIRuzozGeneticLabUnderBordersInfoViewModelHolder> labNewsHolder;
static const Registered<UIRuzozEvolutionChamberInfoContentWidgetViewModelHolder> chamberContentHolder;
static const Registered<UIRuzozGeneticLabItemWidgetViewModelHolder> labItemHolder;
static const Registered<UIRuzozGeneticLabUnlockedWidgetViewModelHolder> labUnlockedHolder;
static const BindableViewModel<GeneticLabItemViewModel> itemMembers;
static const BindableViewModel<GeneticLabUnlockedViewModel> unlockedMembers;
static const BindableViewModel<RuzozGeneticLabInfoContentViewModel> labMembers;
static const BindableViewModel<RuzozGeneticLabUnderBordersInfoContentViewModel> newsMembers;
static const BindableViewModel<RuzozEvolutionChamberInfoContentViewModel> chamberMembers;

// ---- Items

void GeneticLabItemViewModel::UpdateStaticData() {
    IconIdProperty.SetValue(RuzozBaseHelper::GetGeneticLabLevelItemIconId(Model.ItemType));
    NameIsVisibleProperty.SetValue(Model.ShowName);
    // The name is looked up only when it will be seen; otherwise the property is left as it was,
    // with NameIsVisibleProperty false.
    if (Model.ShowName) NameProperty.SetValue(RuzozBaseHelper::GetGeneticLabLevelItemName(Model.ItemType));
    AvailableProperty.SetValue(Model.Available);
    LevelProperty.SetValue(FormatOrAsIs(Texts::CounterLevelText.Text(), Model.GeneticLabLevel));
    // An available item has no use for the level it needs, so that text is left unset.
    if (!Model.Available)
        WillBecomeAvailableAtLevelProperty.SetValue(
            RuzozBaseHelper::GetGeneticLabLevelRequiredText(Model.GeneticLabLevel));
}

void GeneticLabItemViewModel::OnButtonInfoClickedHandler(const Value& button) {
    // Without a target there is nothing to place the popup at, so the click is dropped and no
    // event is raised.
    if (RectTransform* target = InfoPopup::TargetOf(button))
        OnInfoEvent(*target, RuzozBaseHelper::GetGeneticLabLevelItemDescription(Model.ItemType));
}

void GeneticLabUnlockedViewModel::UpdateStaticData() {
    IconIdProperty.SetValue(std::to_string(Model.ClassId));
    // Something new gets the label for a new unit, and anything else the level that it reaches.
    IsNewLevelLabelProperty.SetValue(
        Model.New() ? std::string(GlobalConstants::DialogStrings::NewUnit.Text())
                    : FormatOrAsIs(GlobalConstants::FormBaseEditorConstants::LevShot.Text(), Model.Level));
}

// ---- Contents

template <class T, class Item> static std::vector<Ref<T>> ViewModelsOf(std::vector<Item> items) {
    std::vector<Ref<T>> viewModels;
    for (Item& item : items) viewModels.push_back(New<T>(std::move(item)));
    return viewModels;
}

static Ref<GeneticLabItemViewModel> NamedItem(std::optional<GeneticLabItem> item) {
    if (!item) return nullptr;
    // Both items of an upgrade are shown as available and with their names, the first unavailable
    // one too, so neither gets the text about a required level. The change is made to a copy, and
    // the helper's data stay as they are.
    item->Available = item->ShowName = true;
    return New<GeneticLabItemViewModel>(*item);
}

RuzozGeneticLabInfoContentViewModel::RuzozGeneticLabInfoContentViewModel(const InfoSetupData& setup) {
    // Without a selected object the lab counts as level 0.
    const int32_t level = setup.SelectedObject ? setup.SelectedObject->GetLevel() : 0;
    InfoModeProperty.SetValue(setup.Info);
    // The two modes fill different properties: info fills the list and leaves here, while an
    // upgrade fills the pair of items and leaves the list empty. The view tells them apart by
    // InfoModeProperty.
    if (setup.Info) {
        ItemsLabelProperty.SetValue(Texts::GeneticLabItemsLabel);
        ItemsProperty.SetRange(
            ViewModelsOf<GeneticLabItemViewModel>(Holder::RuzozBaseHelper->GetGeneticLabItems(level)));
        return;
    }
    // The order of the pair matters: first the last item already available, then the first that is
    // not. Either may be missing and then becomes null.
    const auto [last, first] = Holder::RuzozBaseHelper->GetGeneticLabUpgradeItemsInfo(level);
    NewResearchLabelProperty.SetValue(Texts::GeneticLabItemsLabelNewResearch);
    LastAvailableItem.SetValue(NamedItem(last));
    FirstUnavailableItem.SetValue(NamedItem(first));
}

RuzozGeneticLabUnderBordersInfoContentViewModel::RuzozGeneticLabUnderBordersInfoContentViewModel(
    const InfoSetupData& setup) {
    // Takes the level from the config of the next level, not from the selected object, since the
    // news is about what the upgrade will unlock. A config without a level counts as 0.
    const int32_t nextLevel = DictionaryUtils::GetIntOrDefault(setup.ConfigNextLevel.get(), "level", 0);
    ScrollLabelProperty.SetValue(Texts::NewTechnologyLabelText);
    ItemsProperty.SetRange(ViewModelsOf<GeneticLabUnlockedViewModel>(
        Holder::RuzozBaseHelper->GetUnlockedItemsForGeneticLabUpgrade(nextLevel)));
}

RuzozEvolutionChamberInfoContentViewModel::RuzozEvolutionChamberInfoContentViewModel(const InfoSetupData& setup) {
    const auto items = Holder::RuzozBaseHelper->GetEvolutionChamberInfoItemsData(setup);
    // The label is set only when there is something under it; an empty list is reported through
    // IsEmpty instead.
    if (!items.empty()) ItemsLabelProperty.SetValue(Texts::EvolutionChamberItemsLabel);
    IsEmpty.SetValue(items.empty());
    ItemsProperty.SetRange(ViewModelsOf<EvolutionWidgetViewModel>(items));
}

// The holder is sought through its base class, so the same body serves each kind of content.
template <class T> void ZergCardContent<T>::RefreshBase(std::span<const Value> parameters) {
    auto* holder = GetComponent<ViewModelHolderBase>();
    // A widget without a holder has nowhere to put a view model and is skipped without a message.
    if (!holder) return;
    const auto* setup = parameters.empty() ? nullptr : parameters.front().AsBoxed<InfoSetupData>();
    // No parameters, or a first one that is not an InfoSetupData, is logged, and the holder keeps
    // the view model it had.
    if (!setup) return zoLog::Error(this, "RefreshBase -> !GetFirstParam");
    holder->SetViewModel(New<T>(*setup));
}

// The body of RefreshBase is in this file, so each content type used with ZergCardContent must be
// instantiated here, or its widget will not link.
template class ZergCardContent<RuzozGeneticLabInfoContentViewModel>;
template class ZergCardContent<RuzozGeneticLabUnderBordersInfoContentViewModel>;
template class ZergCardContent<RuzozEvolutionChamberInfoContentViewModel>;

} // namespace orvanta
