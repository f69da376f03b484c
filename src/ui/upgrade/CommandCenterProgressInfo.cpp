/*
 * Fills the view models of the command center screen from their models and keeps the chosen tab,
 * the dimming of entries and the scroll position in step with a level. UpdateStaticData of the
 * whole screen builds the tabs and entries and offers SelectCommandCenterItem as a callback. The
 * player's level comes separately through SetCurrentCommandCenterLevel, which needs the entries to
 * be there already.
 */
#include "ui/upgrade/CommandCenterProgressInfo.h"

#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "localisation/L10N.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

using Entry = CommandCenterProgressInfoItemViewModel;
using Level = CommandCenterLevelProgressInfoViewModel;
using Progress = CommandCenterProgressInfoViewModel;

// Nothing below refers to these objects; they are here for what their constructors do when the
// program's static objects are set up.
static const BindableViewModel<Level> bindableLevel;
static const BindableViewModel<Entry> bindableEntry;
static const BindableViewModel<Progress> bindableProgress;
static const Registered<UICommandCenterLevelProgressInfoViewModelHolder> levelHolder;
static const Registered<UICommandCenterProgressInfoItemViewModelHolder> entryHolder;
static const Registered<UICommandCenterProgressInfoHolder> progressHolder;
static const Registered<UICommandCenterLevelProgressWidget> levelWidget;
static const Registered<UICommandCenterProgressInfoItemWidget> entryWidget;
static const Registered<UIFormCommandCenterProgressInfo> form;

void UIFormCommandCenterProgressInfo::FormOpened() {
    UIForm::FormOpened();
    // Raised after the base class has done its part, so listeners meet a form that has been
    // through its own opening.
    InvokeUIAction(FormOpenedEvent);
}

void CommandCenterLevelProgressInfoViewModel::UpdateStaticData() {
    IconId.SetValue(Model.iconId);
    Title.SetValue(Model.title.Text());
}

void CommandCenterProgressInfoItemViewModel::UpdateStaticData() {
    const bool isLong = Model->backType == ColonistBackType::Long;
    const int32_t side = isLong ? 15 : 37;
    Title.SetValue(Model->title.Text());
    Code.SetValue(Model->code);
    Icon.SetValue(Model->icon);
    Description.SetValue(Model->description.Text());
    Texture2dUrl.SetValue(New<MvvmParam<std::string, bool>>(Model->icon));
    BackId.SetValue(Model->backId);
    BackOffsets.SetValue({.Top = isLong ? 0 : 50});
    IconOffsets.SetValue({.Left = side, .Right = side, .Top = isLong ? 90 : 87, .Bottom = 114});
    // The colour depends on the model's level too, so a new model needs it worked out again.
    Dim();
}

void CommandCenterProgressInfoItemViewModel::SetCurrentCcLevel(int32_t level) {
    CurrentCcLevel.SetValue(level);
    Dim();
}

void CommandCenterProgressInfoItemViewModel::Dim() {
    // At level 5 an entry for level 6 is drawn half transparent, and one for level 5 fully.
    BackImageColor.SetValue({1, 1, 1, CurrentCcLevel.Value() < Model->ccLevel ? 0.5f : 1});
}

template <class Shown> static std::vector<Ref<Shown>> ViewModelsOf(const auto& models) {
    std::vector<Ref<Shown>> shown;
    // emplace_back returns the stored element, so each view model gets its model in place, in the
    // order of the models.
    for (const auto& model : models) shown.emplace_back(New<Shown>())->SetModel(model);
    return shown;
}

void CommandCenterProgressInfoViewModel::UpdateStaticData() {
    Title.SetValue(Model.title.Text());
    UpdateCcItems();
    UpdateItems();
    CcLevelChangedProperty.SetValue({this, &Progress::SelectCommandCenterItem});
}

void CommandCenterProgressInfoViewModel::UpdateCcItems() {
    CcItems.SetRange(ViewModelsOf<Level>(Model.ccItems));
}

void CommandCenterProgressInfoViewModel::UpdateItems() {
    // The new entries do not know the player's level yet, so SetCurrentCommandCenterLevel has to
    // follow.
    Items.SetRange(ViewModelsOf<Entry>(Model.items));
}

void CommandCenterProgressInfoViewModel::SelectCommandCenterItem(int32_t level) {
    // Levels count from 1. One outside the strip changes nothing, and the earlier title and choice
    // remain.
    if (level < 1 || level > int32_t(Model.ccItems.size())) return;
    CommandCenterLevelTitle.SetValue(
        FormatOrAsIs(L10N::GetLocalizedL10NInfo(Model.commandCenterTitleFormatKey), level));
    int32_t number = 0;
    for (const Ref<Level>& tab : CcItems) {
        // Every tab is set, not just the chosen one, so the former choice is cleared in the same
        // pass. For level 3 the third tab gets true and the others false.
        tab->SelectToggle(++number == level);
        if (number == level) SelectedCommandCenter.SetValue(tab);
    }
}

void CommandCenterProgressInfoViewModel::SetCurrentCommandCenterLevel(int32_t level) {
    for (const Ref<Entry>& entry : Items) entry->SetCurrentCcLevel(level);
    ScrollToCurrentCommandCenter(level, /*smooth=*/false);
}

void CommandCenterProgressInfoViewModel::ScrollToCurrentCommandCenter(int32_t level, bool smooth) {
    CurrentCommandCenterLevel.SetValue(level);
    const auto first = std::ranges::find(Items, level, [](const Ref<Entry>& entry) { return entry->Model->ccLevel; });
    // Several entries may share a level, and the first of them gets the focus. Without a match the
    // list stays where it is, though CurrentCommandCenterLevel has already changed.
    if (first != Items.end()) Items.FocusItem(first->get(), smooth);
}

} // namespace orvanta
