/*
 * Keeps the row of units that can be fed in step with fresh counts and with the player's choice.
 * The ItemToFeedZerg records hold the state: a method changes a record first and then calls
 * UpdateStaticData on its view model, which copies the record into the bound properties. The first
 * fill builds the view models from the whole list, while later ones write into the records already
 * shown. The selection is not stored apart; it is the item whose State is Selected.
 */
#include "ui/zerg/UIFormZergFeeding.h"

#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

using States = ItemToFeedZerg::States;

// Nothing below refers to these objects. They matter for what their construction does at start-up,
// so they must not be dropped as unused.
static const Registered<ItemToFeedZergViewViewModelHolder> itemHolder;
static const Registered<ZergFeedingViewViewModelHolder> listHolder;
static const Registered<UIItemToFeedZergWidget> widget;
static const Registered<UIFormZergFeeding> form;
static const BindableViewModel<ItemToFeedZergViewModel> itemMembers;
static const BindableViewModel<ZergFeedingViewModel> listMembers;

ItemToFeedZergViewModel::ItemToFeedZergViewModel(Ref<ItemToFeedZerg> item) {
    // The view passes its node in here and the view model keeps a handle to it.
    TransformGetter.SetValue(Owned(this, [this](orvanta::Transform* node) { Transform = node; }));
    SetModel(std::move(item));
}

ItemToFeedZergViewModel::~ItemToFeedZergViewModel() = default;

void ItemToFeedZergViewModel::UpdateStaticData() {
    const int32_t count = Model->ItemsCount();
    const bool isSelected = Model->State == States::Selected;
    IconId.SetValue(std::to_string(Model->class_id));
    // A count of 0 leaves the label blank, while 7 shows as "7".
    Count.SetValue(count == 0 ? "" : std::to_string(count));
    HousingSpace.SetValue(std::to_string(Model->HousingSpace));
    Level.SetValue(std::to_string(Model->level));
    Selected.SetValue(isSelected);
    // A new object is made on each update, even if the selection is the same as before, and it
    // asks for a motion instead of a jump.
    SelectedLiftData.SetValue(New<ShowInstantly::element_type>(isSelected, /*instantly=*/false));
    Locked.SetValue(Model->State == States::Locked);
}

ZergFeedingViewModel::ZergFeedingViewModel() {
    TransformGetter.SetValue(Owned(this, [this](orvanta::Transform* node) { Transform = node; }));
}

ZergFeedingViewModel::~ZergFeedingViewModel() = default;

void ZergFeedingViewModel::UpdateStaticData() {
    std::vector<Ref<ItemToFeedZergViewModel>> items;
    // Each view model shares its record with Model.Items, so a change made through one is seen
    // through the other. All view models are new after this, which is why UpdateItemsScroll avoids
    // coming here when it can.
    for (const Ref<ItemToFeedZerg>& item : Model.Items) items.push_back(New<ItemToFeedZergViewModel>(item));
    Items.SetRange(std::move(items));
}

void ZergFeedingViewModel::UpdateItemsScroll(const std::vector<Ref<ItemToFeedZerg>>& items) {
    // With nothing shown yet there are no view models to keep, so the list is taken as it is,
    // including the states and the order of its items.
    if (Model.Items.empty()) return SetModel({items});
    for (const Ref<ItemToFeedZergViewModel>& shown : Items) {
        ItemToFeedZerg& item = *shown->Model;
        // Matches by class and not by position, so the new list may come in another order.
        const auto found = std::ranges::find(items, item.class_id, &ItemToFeedZerg::class_id);
        // A class that is missing from the new list and one with a count of 0 are treated alike:
        // the item stays in its place, but with the text "0" and locked. If 1 and 2 are shown and
        // the list has only three of 1, then 1 gets its new text and 2 is locked.
        const bool hasSome = found != items.end() && (*found)->ItemsCount() != 0;
        // The level is taken over even when none are left, as long as the class is in the list.
        if (found != items.end()) item.level = (*found)->level;
        item.SetText(hasSome ? (*found)->Text() : "0");
        // The state comes from the new list too, so a selection lasts through an update only if
        // the caller's record says Selected.
        item.State = hasSome ? (*found)->State : States::Locked;
        shown->UpdateStaticData();
    }
    // Meanwhile the first of another kind may have finished his training.
    std::vector<Ref<ItemToFeedZerg>> all = Model.Items;
    // The search runs over the growing vector, so a class that comes twice is added once. New
    // classes go to the end: 1, 2 shown and 2, 3, 3 given make 1, 2, 3.
    for (const Ref<ItemToFeedZerg>& item : items)
        if (std::ranges::find(all, item->class_id, &ItemToFeedZerg::class_id) == all.end()) all.push_back(item);
    // Setting the model rebuilds the view models, so it is done only when a class was added.
    if (all.size() > Model.Items.size()) SetModel({std::move(all)});
}

void ZergFeedingViewModel::Select(int32_t classId) {
    for (const Ref<ItemToFeedZergViewModel>& shown : Items) {
        ItemToFeedZerg& item = *shown->Model;
        // A locked item keeps its state even if its class is the one asked for. An id that matches
        // no item just deselects the rest.
        if (item.State != States::Locked) item.State = item.class_id == classId ? States::Selected : States::Deselected;
        shown->UpdateStaticData();
    }
}

Ref<ItemToFeedZergViewModel> ZergFeedingViewModel::SelectedViewModelItem() const {
    const auto found =
        std::ranges::find_if(Items, [](const auto& item) { return item->Model->State == States::Selected; });
    return found == Items.end() ? nullptr : *found;
}

void ZergFeedingViewModel::ShowHideItems(bool show, bool instantly) {
    ShowHideItemsProperty.SetValue(New<ShowInstantly::element_type>(show, instantly));
}

} // namespace orvanta
