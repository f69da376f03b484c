/*
 * Builds, sizes and refreshes the perk cards of the plain bar. InitializePerksItems splits the
 * items into rows, takes cards from a pool that only grows, gives each card a record and then fits
 * the column count. The grid layout is switched on for that and stays on until the reveal, when
 * SwitchOffPerksLayouts measures the result, pins it and turns the layout off. Later changes of
 * count go through RefreshPerksItemWidgets, which leaves cards in place and keeps their cooldowns.
 */
#include "ui/deploy/UIFormDeployUnits.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/layout/GridLayoutGroup.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/layout/LayoutElement.h"
#include "features/deploy/DeployItemData.h"
#include "ui/controls/RectTransformExtensions.h"
#include "ui/deploy/UIDeployUnitWidget.h"
#include "ui/forms/Shown.h"

namespace orvanta {

// With 6 columns, 8 perks give rows of 6 and 2, but 7 perks give one row of 7, since the last perk
// never opens a row. The rows hold copies, so Perks() keeps its own order.
UIFormDeployUnits::PerkRows UIFormDeployUnits::GetSortedPerkItemsByRowsForGridLayout() const {
    const size_t columns = AllPerksGridLayout->ConstraintCount(), count = Perks().size();
    PerkRows rows;
    for (size_t i = 0; i < count; ++i) {
        if (rows.empty() || (i % columns == 0 && i != count - 1)) rows.emplace_back(); // The last opens no row.
        rows.back().push_back({Perks()[i]->ClassId(), Perks()[i]->Count});
    }
    // Sorts from the highest Id down and within a row only: 3, 9, 5 becomes 9, 5, 3, and no perk
    // moves to another row.
    for (std::vector<PerkInfo>& row : rows) std::ranges::sort(row, std::greater(), &PerkInfo::Id);
    return rows;
}

void UIFormDeployUnits::InitializePerksItems() {
    SetShown(AllPerksGridLayout, HasPerkItems());
    if (!HasPerkItems()) return;
    SwitchOnPerksLayouts();
    // Every card goes off before any is filled, so cards beyond the new count stay hidden. Going
    // from 5 perks to 3 leaves two spare cards in the pool.
    SwitchOffPerksWidgets();
    int32_t placed = 0;
    for (const std::vector<PerkInfo>& row : GetSortedPerkItemsByRowsForGridLayout()) {
        for (const PerkInfo& perk : row) {
            // Here placed is both the number of cards in use and the index of the next one; once
            // it equals the pool size, a new card is needed.
            if (placed == std::ssize(_perksList)) _perksList.emplace_back(CreateNewPerkWidget());
            UIDeployUnitWidget& widget = *_perksList[placed];
            widget.GetSceneObject().SetActive(true);
            // Rows run from the highest Id down while these flags count from the other end: in 9,
            // 5, 3 the card of 3 is first and that of 9 is last. A perk alone in its row is both.
            widget.first = &perk == &row.back();
            widget.last = &perk == &row.front();
            widget.index = placed++;
            RefreshPerkItemDeployInfoData(widget, perk.Id, perk.Count);
        }
    }
    // The grid keeps no empty columns, which would take room from the units.
    AllPerksGridLayout->SetConstraintCount(std::min(DefaultPerksGridLayoutConstraintCount, placed));
}

UIDeployUnitWidget* UIFormDeployUnits::CreateNewPerkWidget() {
    UIDeployUnitWidget* widget = SceneObject::Instantiate(*PerkWidgetPrefab, AllPerksGridLayout->GetTransform());
    const Vector2 gap = AllPerksGridLayout->Spacing(); // A finger between two cards must not deploy behind them.
    // Negative offsets push the touch area outwards, by a whole gap on each side: a spacing of 10
    // reaches 10 past the card.
    if (widget->Trigger) RectTransformExtensions::SetOffsets(*widget->Trigger, -gap.x, -gap.y, -gap.x, -gap.y);
    return widget;
}

// A refresh makes a new record, which would lose a cooldown in progress, so both cooldown fields
// are copied from the former one. They are copied only if the card still shows the same perk;
// another perk must not inherit them.
void UIFormDeployUnits::RefreshPerkItemDeployInfoData(UIDeployUnitWidget& item, int32_t perkId, int32_t count) {
    const Ref<DeployUnitsInfo> record = GetRefreshedDeployUnitsInfoData(perkId, count, -1);
    if (const DeployUnitsInfo* before = item.DeployUnitInfo.get(); before && before->ClassId == perkId) {
        record->perkCooldownPeriod = before->perkCooldownPeriod;
        record->perkCooldownAt = before->perkCooldownAt;
    }
    // Runs after the copy, to work on the carried values, and before RefreshBase, so that the card
    // gets the finished record.
    ControlPerkCooldownValues(*record);
    item.RefreshBase(record);
}

// Matches by the class on the card and not by position, because cards are sorted within their rows
// and Perks() is not. A card without a matching item is left alone.
void UIFormDeployUnits::RefreshPerksItemWidgets() {
    for (const Handle<UIDeployUnitWidget>& widget : _perksList)
        if (const Ref<DeployItemData> perk = FindDeployItem(Perks(), widget->UnitClass))
            RefreshPerkItemDeployInfoData(*widget, perk->ClassId(), perk->Count);
}

UIDeployUnitWidget* UIFormDeployUnits::GetPerkWidget(int32_t classId) const {
    for (const Handle<UIDeployUnitWidget>& widget : _perksList)
        if (widget->UnitClass == classId) return widget.Get();
    return nullptr;
}

// Jumps to the farther end: a position of 0.3 goes to 1, while 0.5 or more goes back to 0.
// Stopping first keeps leftover scroll speed from carrying the cards away from there.
void UIFormDeployUnits::ShowOtherPerks() {
    PerksScroll->StopMovement();
    PerksScroll->SetNormalizedPosition(Axis::Horizontal, PerksScroll->NormalizedPosition().x < 0.5f ? 1 : 0);
}

void UIFormDeployUnits::SetPerksInteractable(bool interactable) {
    for (const Handle<UIDeployUnitWidget>& widget : _perksList) widget->SetInteractable(interactable);
    SetShown(HelpReadyHint, interactable);
    SetShown(HelpLaterHint, !interactable);
}

void UIFormDeployUnits::SwitchOffPerksWidgets() {
    for (const Handle<UIDeployUnitWidget>& widget : _perksList) {
        widget->first = widget->last = false;
        SetShown(widget, false);
        widget->Clear();
    }
}

void UIFormDeployUnits::SwitchOnPerksLayouts() {
    // The size pinned for the former cards is lifted before the grid is enabled, or it would still
    // bind the new ones.
    FixPerksSize({-1, -1});
    AllPerksGridLayout->SetEnabled(true);
}

void UIFormDeployUnits::SwitchOffPerksLayouts() {
    // A grid that is already off was measured before, and its pinned size still holds.
    if (!AllPerksGridLayout->Enabled()) return;
    const RectTransform& grid = AllPerksGridLayout->Rectangle();
    Layout::RebuildNow(AllPerksGridLayout->Rectangle()); // Cards that came in this frame have no place yet,
    // and the group around them may not have given them room.
    FixPerksSize({Layout::PreferredSize(grid, Axis::Horizontal), Layout::PreferredSize(grid, Axis::Vertical)});
    AllPerksGridLayout->SetEnabled(false);
}

// The grid keeps its full size while the view in front is capped. With a share of 0.5 and a group
// 1000 wide, at most 500 is shown: a grid of 620 with 20 of padding has cards of 600, so the view
// gets 500 and the frames appear. A grid of 320 gets 300 and no frames. In Perks mode the cap is
// the whole width.
void UIFormDeployUnits::FixPerksSize(Vector2 size) {
    AllPerksGridLayoutElement->SetMinWidth(size.x);
    AllPerksGridLayoutElement->SetPreferredWidth(size.x);
    AllPerksGridLayoutElement->SetMinHeight(size.y);
    AllPerksGridLayoutElement->SetPreferredHeight(size.y);
    // The units keep their part of the bar, and the perks scroll.
    const float share = FormMode() == Mode::Perks ? 1 : PerksShare,
                most = share * ScrollAndPerksGroup->Rectangle().LocalRect().width;
    const float cards = size.x - static_cast<float>(AllPerksGridLayout->GetPadding().Horizontal());
    SetShown(PerksFrames, cards > most);
    PerksView->SetMinWidth(std::min(cards, most));
    PerksView->SetPreferredWidth(std::min(cards, most));
    PerksView->SetMinHeight(size.y);
    PerksView->SetPreferredHeight(size.y);
}

} // namespace orvanta
