/*
 * Copies the plain fields of a reward item into the properties that its view is bound to. Fill in
 * the fields first and then call UpdateStaticData, because a later change of a field does not
 * reach the properties by itself.
 */
#include "battle/results/BattleResultRewardItem.h"

#include "localisation/L10N.h"

namespace orvanta {

namespace {

// Counting starts at 1 or -1, so 250 runs from 1 to 250 in half a second. For 1, 0 and -1 start
// and end are equal, and the duration keeps its default.
Ref<CounterTextData> CountingUpTo(int32_t value, std::string format) {
    const int32_t sign = (value > 0) - (value < 0);
    auto counter = New<CounterTextData>();
    counter->FromValue = sign;
    counter->Value = value;
    if (sign != value) counter->Duration = 0.5f;
    counter->FormatStr = std::move(format);
    counter->SmallDigitsSeparator = true;
    return counter;
}

} // namespace

BattleResultRewardItem::BattleResultRewardItem() {
    RootActivity.SetValue(true);
    StartHighlightEnabled.SetValue(true);
    CountIsPositiveProperty.SetValue(true);
    IconOffsets.SetValue(Padding{.Left = 18, .Right = 18, .Top = 8, .Bottom = 28});
}

void BattleResultRewardItem::UpdateStaticData() {
    if (!ShowName) RefreshItemCount();
    RefreshItemName();
    RefreshItemIcon();
    TryGetPopupMarker();
}

void BattleResultRewardItem::RefreshItemCount() {
    CountProperty.SetValue(CountingUpTo(count, count > 0 ? PositiveCountValueMask : ""));
    CountIsPositiveProperty.SetValue(count > 0);
    // The count itself is marked as buffed only when no separate loot buff figure stands beside
    // it.
    if (count > 0) ShowCountBuffedProperty.SetValue(_hasBuff && LootBuff == 0);
    BuffIsVisibleProperty.SetValue(LootBuff > 0);
    if (HasBuff()) BuffProperty.SetValue(CountingUpTo(LootBuff, LootBuff < 0 ? "" : "#G+{0}##"));
    ShowResourceMultiplierProperty.SetValue(ShowResourceMultiplier);
    ResourceMultiplierProperty.SetValue(L10N::GetLocalizedL10NInfo("fbr_x_multiplier"));
}

void BattleResultRewardItem::RefreshItemName() {
    OnlyNameProperty.SetValue(ShowName);
    if (!ShowName) return NameIsVisibleProperty.SetValue(false);
    const std::string name = RewardName.empty() ? GetName() : RewardName;
    NameIsVisibleProperty.SetValue(!name.empty());
    NameProperty.SetValue(name);
}

void BattleResultRewardItem::RefreshItemIcon() {
    const std::string icon = IconId.empty() ? GetIconId().IconId : IconId;
    IconIdProperty.SetValue(icon);
    // Without a callback the padding set by the constructor is replaced by no value.
    IconOffsets.SetValue(GetIconsOffsets ? std::optional(GetIconsOffsets(icon)) : std::nullopt);
}

void BattleResultRewardItem::TryGetPopupMarker() {
    // The view calls this back with its marker, which OnItemClicked later hands to the listeners.
    if (!PopupMarker) PopupMarkerProperty.SetValue(Owned(this, [this](Transform* marker) { PopupMarker = marker; }));
}

void BattleResultRewardItem::OnItemClicked(const Value&) {
    OnClickedEvent(*New<UIEventArgsWithObj>(this, Value(Ref(PopupMarker.Get()))));
}

} // namespace orvanta
