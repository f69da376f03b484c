/*
 * Shows a card, alone or in a building's slot, as properties for views, and reports clicks
 * together with the place on screen where they belong. The views hand in their transforms through
 * callbacks, and the click handlers use these later. A slot adds an empty state and a selection
 * animation: Select publishes the animation's data, a view plays it, and its completion callback
 * makes the slot clickable again if it ended unselected.
 */
#include "ui/skins/CardItemViewModelBase.h"

#include "config/texts/FormBuildingUpgradeConstants.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Transform.h"
#include "ui/mvvm/views/ControlViews.h"

namespace orvanta {

CardItemViewModelBase::CardItemViewModelBase() {
    Interactable.SetValue(true);
}
CardItemViewModelBase::~CardItemViewModelBase() = default;

void CardItemViewModelBase::ListenToTransforms() {
    // Each property carries a callback, not a transform: a view that binds to it calls back with
    // its own transform, which the handlers below then pass on.
    GetTransform.SetValue({this, &CardItemViewModelBase::SetItemTransform});
    GetInfoTransform.SetValue({this, &CardItemViewModelBase::SetInfoTransform});
    GetUpgradeTransform.SetValue({this, &CardItemViewModelBase::SetUpgradeTransform});
}

void CardItemViewModelBase::UpdateStaticData() {
    // Without a card the properties stay as they were; the slot handles its empty state before it
    // comes here.
    if (!Model) return;
    const CardItem& card = *Model;
    // Info and upgrade exclude each other. A card that can be activated but not upgraded shows
    // upgrade; a locked one that can do neither shows no button.
    const bool canGrow = card.CanUpgrade || card.CanBeActivated;
    RarityLogicalGroupId.SetValue(NameOf(card.Rarity));
    IconId.SetValue(card.IconId);
    BorderIconId.SetValue(std::string(EnumUtils::GetBorderSpriteId(card.Rarity)));
    LevelBackIconId.SetValue(std::string(EnumUtils::GetLevelBackSpriteId(card.Rarity)));
    OwnerExists.SetValue(card.OwnerExists());
    OwnerIconIsActive.SetValue(!card.OwnerIconId.empty());
    // The old icon id stays when there is no owner icon, as OwnerIconIsActive has already been set
    // to false.
    if (!card.OwnerIconId.empty()) OwnerIconId.SetValue(card.OwnerIconId);
    CardName.SetValue(card.Name.Text());
    Description.SetValue(card.Description.Text());
    Level.SetValue(std::to_string(card.Level));
    InfoButtonIsVisible.SetValue(!card.Locked && !canGrow);
    UpgradeButtonIsVisible.SetValue(canGrow);
    Locked.SetValue(card.Locked);
    LockedReason.SetValue(card.LockedReason.Text());
    GrayScaled.SetValue(card.Locked);
    LevelIsMaxed.SetValue(card.LevelMaxed());
    // A virtual call: a slot that is selected or still moving stays blocked even when its card is
    // refreshed.
    SetInteractable();
    ListenToTransforms();
}

std::string CardItemViewModelBase::Name() const {
    // The name is built once and kept, so it stays the same when the item gets another card. Class
    // 41 gives "card_41".
    if (_name.empty()) _name = "card_" + (Model ? std::to_string(Model->ClassId) : "");
    return _name;
}

static Value PlaceOr(const Handle<Transform>& place, const Value& sender) {
    // The sender stands in when no view has reported a transform or the reported one is gone.
    return place ? Value(place.Lock()) : sender;
}

void CardItemViewModelBase::OnClickedHandler(const Value& sender) {
    OnClickedEvent(*this, PlaceOr(ItemTransform, sender));
}

void CardItemViewModelBase::OnInfoClickedHandler(const Value& sender) {
    OnInfoClickedEvent(*this, PlaceOr(ItemInfoTransform, sender));
}

void CardItemViewModelBase::OnUpgradeClickedHandler(const Value& sender) {
    OnUpgradeClickedEvent(*this, PlaceOr(ItemUpgradeTransform, sender));
}

SetModuleViewModelBase::SetModuleViewModelBase() {
    auto unselected = New<ModuleSelectData>();
    // A new slot starts unselected without a visible movement, so a view that binds to it has a
    // state to show at once.
    unselected->Instantly = true;
    SelectAnimation.SetValue(unselected);
    // A handle and not a Ref, as a slot that owned itself would not be freed.
    ModuleWidgetViewModel.SetValue(static_cast<IViewModel*>(this));
}
SetModuleViewModelBase::~SetModuleViewModelBase() = default;

void SetModuleViewModelBase::UpdateStaticData() {
    Empty.SetValue(!Model);
    // The slot still tells where it is.
    if (!Model) {
        ListenToTransforms();
        return Interactable.SetValue(true);
    }
    CardItemViewModelBase::UpdateStaticData();
    InformationButtonText.SetValue(GlobalConstants::FormBuildingUpgradeConstants::InformationButton);
    ReplaceButtonText.SetValue(GlobalConstants::FormBuildingUpgradeConstants::ReplaceButton);
    ResetButtonText.SetValue(GlobalConstants::FormBuildingUpgradeConstants::ResetButton);
}

void SetModuleViewModelBase::SetInteractable() {
    const Ref<ModuleSelectData>& selection = SelectAnimation.Value();
    Interactable.SetValue(!SelectAnimationIsRunning && (!selection || !selection->Select));
}

// Blocks the slot, then publishes the animation. After Select(true, ...) ends, the running flag is
// off but Select is still true, so the slot stays blocked; after Select(false, ...) it opens.
void SetModuleViewModelBase::Select(bool select, bool instantly, Callback<void()> completedCallback) {
    SelectAnimationIsRunning = true;
    SetInteractable();
    auto data = New<ModuleSelectData>();
    data->Select = select;
    data->Instantly = instantly;
    // The handle lets the animation outlast the slot: its state is then left alone, but the caller
    // is still told of the end.
    data->CompletedCallback = [slot = Handle<SetModuleViewModelBase>(this), completedCallback] {
        if (slot) {
            slot->SelectAnimationIsRunning = false;
            slot->SetInteractable();
        }
        completedCallback();
    };
    // This comes last because an instant animation can finish inside this call; a flag set
    // afterwards would block the slot for good.
    SelectAnimation.SetValue(data);
}

} // namespace orvanta
