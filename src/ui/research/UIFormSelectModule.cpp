/*
 * Turns the module selection model into bindable properties for either a loading view or a content
 * view. UpdateStaticData sets the shared heading first and then fills only the part that belongs
 * to the current state. The form adds an action that tells its owner when opening is done.
 */
#include "ui/research/UIFormSelectModule.h"

#include "config/texts/DialogStrings.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "engine/scene/Fields.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const Registered<SelectModuleDataViewModelHolder> selectModuleDataViewModelHolderClass;
static const Registered<ModuleItemsGroupViewModelHolder> moduleItemsGroupViewModelHolderClass;
static const Registered<UIModuleItemsGroupWidget> moduleItemsGroupWidgetClass;
static const Registered<UICardItemViewViewModelHolder> cardHolderClass;
static const Registered<UISetModuleItem> setModuleItemClass;
static const Registered<UIModuleItem> moduleItemClass;
static const Registered<UISelectModuleItem> selectModuleItemClass;
static const Registered<UIFormSelectModule> formSelectModuleClass;
static const BindableViewModel<SelectModuleDataViewModel> members;

void SelectModuleDataViewModel::UpdateStaticData() {
    const bool hasContent = Model.CurrentState == SelectModuleClassData::States::Content;
    // Any state other than Content is shown as "Loading".
    StateId.SetValue(hasContent ? "Content" : "Loading");
    Title.SetValue(Model.Title);
    Level.SetValue(Model.Level);
    IconId.SetValue(Model.IconId);
    // The early return leaves the module list and the empty label untouched, so they keep their
    // last values while loading is shown.
    if (!hasContent) return LoadingLabel.SetValue(GlobalConstants::DialogStrings::Loading);
    Modules.SetRange(Model.ModuleGroups);
    NoItemsLabelVisibility.SetValue(!HasModules());
    if (!HasModules()) NoItemsLabel.SetValue(GlobalConstants::FormBuildingUpgradeConstants::HasNoModules);
}

bool SelectModuleDataViewModel::HasModules() const {
    // Groups alone don't count: two groups with no items inside still give false, and so the label
    // appears. Each group is dereferenced, so none may be null.
    return std::ranges::any_of(Model.ModuleGroups, [](const auto& group) { return !group->Model.ModuleItems.empty(); });
}

void UIFormSelectModule::AfterFormOpened() {
    // The base class finishes its own opening work before listeners hear of it.
    UIForm::AfterFormOpened();
    InvokeUIAction(FormOpenedEvent);
}

} // namespace orvanta
