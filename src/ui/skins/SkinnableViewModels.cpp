/*
 * Builds nested lists of skins from plain data and finds items in a strip by class id. A deck
 * makes a grid for each group, and a grid makes an item for each entry. These are new objects at
 * each refresh, so a pointer kept from before no longer means what is shown. The strip's methods
 * walk its Items list, so they find nothing until UpdateStaticData has filled it.
 */
#include "ui/skins/SkinnableViewModels.h"

#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "localisation/L10N.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/skins/SetModuleViewModel.h"

namespace orvanta {

static const BindableViewModel<CardItemViewModel> bindableCard;
// The view model and the holder of SetModuleViewModel.h are made known here along with this file's
// own classes.
static const BindableViewModel<SetModuleViewModel> bindableSlot;
static const BindableViewModel<SkinnableItemViewModel> bindableItem;
static const BindableViewModel<InfoSkinsViewModel> bindableStrip;
static const BindableViewModel<SkinnableGridViewModel> bindableGrid;
static const BindableViewModel<SkinnableDeckViewModel> bindableDeck;
static const Registered<CardItemViewModelHolder> cardHolder;
static const Registered<SetModuleViewModelHolder> slotHolder;
static const Registered<InfoSkinsHolder> stripHolder;
static const Registered<UISkinnableItemHolder> itemHolder;
static const Registered<UISkinnableGridHolder> gridHolder;
static const Registered<UISkinnableDeckWidgetHolder> deckHolder;
static const Registered<UISkinnableItemWidget> itemWidget;
static const Registered<UISkinnableGridWidget> gridWidget;
static const Registered<UISkinnableDeckWidget> deckWidget;

// An item shows either a bare object or a skin, and writes just the properties of that kind: a
// skin sets no level, icon id or stars, and a bare object sets no Item card.
void SkinnableItemViewModel::UpdateStaticData() {
    IsSkin.SetValue(!Model.NoSkinItem());
    ShowLock.SetValue(Model.ShowLock);
    IsActive.SetValue(Model.IsActive);
    // Checks that there is a skin before looking into it, so an item without one counts as
    // available.
    Unavailable.SetValue(Model.Skin && Model.Skin->Locked);
    const std::optional<NoSkinnItem>& bare = Model.Item;
    // The bare object is tested first, so it would win if the model had both.
    if (bare) {
        IconId.SetValue(bare->IconId);
        Level.SetValue(std::to_string(bare->Level));
        // A ship shows its level as stars as well as text; the other types leave the stars alone.
        if (bare->ObjectType == ConfigMapObjectType::ship) EnableStars(bare->Level);
        IsNoSkinItemInteractable.SetValue(bare->IsInteractable);
        const bool isHero = bare->ObjectType == ConfigMapObjectType::hero;
        // The prefix depends on the type: class id 7 gives unit_7 for a hero, but shop_item_7 for
        // a ship or a module.
        Title.SetValue(L10N::GetLocalizedL10NInfo(Format(isHero ? "unit_{0}" : "shop_item_{0}", bare->ClassId)));
    } else if (Model.Skin) {
        Title.SetValue(Model.Skin->Name.Text());
        Item.SetValue(New<CardItemViewModel>(*Model.Skin));
    }
    // Without a bare object all three flags are false, so a skin is told by IsSkin and not by the
    // type of its wearer.
    IsHero.SetValue(bare && bare->ObjectType == ConfigMapObjectType::hero);
    IsShip.SetValue(bare && bare->ObjectType == ConfigMapObjectType::ship);
    IsModule.SetValue(bare && bare->ObjectType == ConfigMapObjectType::common);
    // Gives the view a callback through which it can pass its transform back, so that GetTransform
    // can find the item's widget.
    GetTransformProperty.SetValue({this, &SkinnableItemViewModel::GetTransform});
}

// Counts down while it walks the stars. A count of 3 is tested as 3, 2, 1 and then 0 and below, so
// Star1 to Star3 are on and the rest off. Zero or less turns all off, and 12 or more turns all on.
void SkinnableItemViewModel::EnableStars(int32_t count) {
    for (auto* star :
         {&Star1, &Star2, &Star3, &Star4, &Star5, &Star6, &Star7, &Star8, &Star9, &Star10, &Star11, &Star12})
        star->SetValue(count-- > 0);
}

// A skin is named by its own Code and not by its class id, so this name can't stand in for the id
// that GetSkin expects.
std::string SkinnableItemViewModel::Name() const {
    return std::to_string(Model.Skin ? Model.Skin->Code : Model.ClassId());
}

// A null place leaves the Widget that was found before.
void SkinnableItemViewModel::GetTransform(Transform* place) {
    if (place) Widget = place->GetComponent<UISkinnableItemWidget>();
}

// Writes to each item, so the former choice is cleared in the same pass. An id that no item has
// clears them all, and items that share an id are marked together.
void InfoSkinsViewModel::SelectSkin(int32_t classId) {
    for (const auto& item : Items) item->IsSelected.SetValue(item->Model.ClassId() == classId);
}

// Independent of the selection. An item's own UpdateStaticData sets IsActive again from its model,
// but doesn't touch IsSelected.
void InfoSkinsViewModel::SetActiveSkin(int32_t classId) {
    for (const auto& item : Items) item->IsActive.SetValue(item->Model.ClassId() == classId);
}

// The first match wins. The pointer doesn't own the item, so it is good only while something still
// holds a reference to it.
SkinnableItemViewModel* InfoSkinsViewModel::GetSkin(int32_t classId) const {
    for (const auto& item : Items)
        if (item->Model.ClassId() == classId) return item.get();
    return nullptr;
}

// Null for an unknown id. Since Widget is filled by GetTransform, a known skin may have no widget
// yet either, so callers must check the result.
UISkinnableItemWidget* InfoSkinsViewModel::GetSkinWidget(int32_t classId) const {
    const SkinnableItemViewModel* skin = GetSkin(classId);
    return skin ? skin->Widget.Get() : nullptr;
}

// An unknown id leaves the scroll position alone.
void InfoSkinsViewModel::ScrollToSkinByClassId(int32_t classId, bool smooth) {
    if (const SkinnableItemViewModel* skin = GetSkin(classId)) Items.FocusItem(skin, smooth);
}

SkinnableDeckData::SkinnableDeckData(std::string description, std::vector<std::vector<SkinnableItem>> items)
    : Description(std::move(description)) {
    // The separator flag is worked out before the group is added to the member list. Three groups
    // get false, true and true, so separators stand between groups and not above the first.
    for (std::vector<SkinnableItem>& group : items)
        Items.push_back({.Items = std::move(group), .SeparatorEnabled = !Items.empty()});
}

void SkinnableGridViewModel::UpdateStaticData() {
    SeparatorEnabled.SetValue(Model.SeparatorEnabled);
    std::vector<Ref<SkinnableItemViewModel>> items;
    for (const SkinnableItem& item : Model.Items) items.push_back(New<SkinnableItemViewModel>(item));
    Items.SetRange(std::move(items));
}

void SkinnableDeckViewModel::UpdateStaticData() {
    Description.SetValue(Model.Description);
    DescriptionIsActive.SetValue(Model.Description.empty());
    // Room for the description, or none if there is no text to show.
    GroupPadding.SetValue({.Top = Model.Description.empty() ? 0 : 45});
    std::vector<Ref<SkinnableGridViewModel>> grids;
    // The grid is put into the list first and gets its model through the reference that
    // emplace_back returns.
    for (const SkinnableItemsGroup& group : Model.Items)
        grids.emplace_back(New<SkinnableGridViewModel>())->SetModel(group);
    Items.SetRange(std::move(grids));
}

} // namespace orvanta
