/*
 * Shows the units a player can give to a chat request, one cell for each unit class, and reports a
 * click on a cell. UpdateUnitsInfo stores the list and refreshes all its cells and the sum;
 * RefreshOneUnit redoes a single cell from the stored list. RefreshCell hands the request's limits
 * to the cell, which then decides whether it is locked. The message passed in must not be null, as
 * it is dereferenced without a test.
 */
#include "ui/donations/UIFormDonateUnits.h"

#include "config/ConfigQueryHelpers.h"
#include "config/texts/FormDonateUnitsConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Maths.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/GridLayoutGroup.h"
#include "localisation/L10N.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::FormDonateUnitsConstants;

static const Registered<UIDonateUnitsItemWidget> registeredItem;
static const Registered<UIFormDonateUnits> registeredForm;

// ---- One kind

UIDonateUnitsItemWidget::~UIDonateUnitsItemWidget() = default;

void UIDonateUnitsItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    // The base takes the data first; Unit() below reads it back.
    UIScrollItem::Refresh(data);
    const Ref<UnitDetails> unit = Unit();
    if (!unit) return;
    const int32_t count = unit->CurrentCountWithDonateQueue();
    // One reason is enough to lock. With 3 units left, a HousingSpace() of 5 and a SpaceLeft of 4,
    // the cell is locked because not even one unit fits. SpaceLeft and CanDonate must therefore be
    // set before this method runs.
    Lock(count < 1 || SpaceLeft < unit->HousingSpace() || !CanDonate);
    // The count can be below zero when it gets here; it is shown as 0, while the lock above uses
    // it unchanged.
    ShowText(UnitsLeftSprite, Format("{0} {1}", std::max(0, count), Texts::LeftText.Text()));
    ShowText(LevelCounter, std::to_string(unit->Level));
    SetShown(UnitsInsideLayout, OnlineUnitsInside > 0);
    ShowText(UnitsInsideCounter, std::to_string(OnlineUnitsInside));
}

void UIDonateUnitsItemWidget::SetupIcon(int32_t unitClass) {
    // The class number is also the picture's name in the atlas and part of the text key: class 7
    // uses "7" and "unit_7". Without a picture the container is hidden.
    SetShown(IconContainer, FormUtility::SetImageFromAtlas(Icon.Get(), std::to_string(unitClass)));
    ShowText(NameText, L10N::GetLocalizedL10NInfo(Format("unit_{0}", unitClass)));
}

void UIDonateUnitsItemWidget::SetCanNotDonateReason(std::string_view reason) {
    // An empty reason hides the label, so a cell that may be donated again loses its old
    // explanation.
    ShowText(CanNotDonateReson, reason, !reason.empty());
}

void UIDonateUnitsItemWidget::Lock(bool locked) {
    _locked = locked;
    GlobalCanvasGroup->SetAlpha(locked ? LockedAlphaValue : 1);
    OrderButton->SetInteractable(!locked);
}

// ---- All of them

UIFormDonateUnits::~UIFormDonateUnits() = default;

void UIFormDonateUnits::OnEnable() {
    UIForm::OnEnable();
    ShowText(DonateUnitsLabelSprite, Texts::DonateUnitsLabelText.Text());
}

void UIFormDonateUnits::UpdateUnitsInfo(Units unitsInfo, const Counts& onlineUnitsInside,
                                        const Ref<ChatMessage>& message) {
    _unitsInfo = std::move(unitsInfo);
    Refresh(onlineUnitsInside, message);
}

void UIFormDonateUnits::OnLateFrame() { // The columns fill the window's width, which can change.
    constexpr float least = 150;
    auto& grid = *UnitsGroup->GetComponent<GridLayoutGroup>();
    // A row of n cells has n - 1 gaps. Adding one gap to the width lets every column count as a
    // cell plus a gap. With a width of 620 and a spacing of 10, 630 / 150 gives 4 columns, and
    // each cell is 630 / 4 - 10 = 147.5 wide; four of them and three gaps fill 620 again.
    const float width = grid.Rectangle().LocalRect().width + grid.Spacing().x;
    // At least one column, as the count is a divisor below and a very narrow window would give 0.
    const int32_t columns = std::max(1, Maths::ToInt(width / least));
    grid.SetConstraint(GridConstraint::FixedColumnCount);
    grid.SetConstraintCount(columns);
    grid.SetCellSize({width / static_cast<float>(columns) - grid.Spacing().x, grid.CellSize().y});
}

// Sums counts kept by unit code into counts by class, as the cells are kept by class. Two codes of
// class 3 with 2 and 4 units give 6. A code without a config is skipped, and one without a
// class_id counts under 0.
static std::map<int32_t, int32_t> ByClass(const UIFormDonateUnits::Counts& units) {
    std::map<int32_t, int32_t> counts;
    for (const auto& [code, count] : units)
        if (const Dictionary* unit =
                StaticDependenciesHolder::ConfigQueryHelpers->GetConfigUnitsOrBuildingsByCode(code))
            counts[DictionaryUtils::GetIntOrDefault(unit, "class_id", 0)] += count;
    return counts;
}

void UIFormDonateUnits::Refresh(const Counts& unitsInside, const Ref<ChatMessage>& message) {
    SetupUnitsParameters(unitsInside, *message);
    UpdateUnitsDonated(*message);
}

void UIFormDonateUnits::SetupUnitsParameters(const Counts& unitsInside, const ChatMessage& message) {
    std::map<int32_t, int32_t> inside = ByClass(unitsInside);
    for (const Ref<UnitDetails>& unit : _unitsInfo) {
        UIDonateUnitsItemWidget& cell = CellOf(*unit);
        // Indexing the map yields 0 for a class with nothing inside, which also resets the number
        // a reused cell showed before.
        cell.OnlineUnitsInside = inside[unit->ClassId];
        RefreshCell(cell, unit, message);
    }
}

UIDonateUnitsItemWidget& UIFormDonateUnits::CellOf(const UnitDetails& unit) {
    // A reference into the map: the index adds an empty handle for a new class, and the assignment
    // below fills that same entry. Later calls find the cell there and do not build a second one.
    Handle<UIDonateUnitsItemWidget>& cell = _allDonateUnits[unit.ClassId];
    if (cell) return *cell;
    cell = FormUtility::InstantiateItem<UIDonateUnitsItemWidget>(DonateUnitsPrefab->GetSceneObject());
    cell->GetTransform().SetParent(&UnitsGroup->GetTransform(), /*keepWorld=*/false);
    cell->ClassId = unit.ClassId;
    cell->SetupIcon(unit.ClassId);
    return *cell;
}

void UIFormDonateUnits::RefreshCell(UIDonateUnitsItemWidget& cell, const Ref<UnitDetails>& unit,
                                    const ChatMessage& message) {
    std::string reason;
    cell.SpaceLeft = message.limit_left();
    // Fills reason as well, so it has to run before the reason is shown. The refresh comes last
    // because it works out the lock from the two values set here.
    cell.CanDonate = message.CanDonate(*unit, reason);
    cell.SetCanNotDonateReason(reason);
    cell.Refresh(unit);
}

void UIFormDonateUnits::RefreshOneUnit(const std::string& code, const Ref<ChatMessage>& message) {
    const Dictionary* config = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigUnitsOrBuildingsByCode(code);
    const int32_t classId = DictionaryUtils::GetIntOrDefault(config, "class_id", 0);
    // The search goes by class, not by code, and a class outside the stored list changes nothing.
    // OnlineUnitsInside and the sum of donated units keep their last values here.
    const auto unit = std::ranges::find(_unitsInfo, classId, &UnitDetails::ClassId);
    if (unit != _unitsInfo.end()) RefreshCell(CellOf(**unit), *unit, *message);
}

void UIFormDonateUnits::UpdateUnitsDonated(const ChatMessage& message) {
    // In a squad war the request's own two numbers are shown. Otherwise user_limit() is what the
    // player may still give, so the given part is the difference: a maximum of 8 with 5 left shows
    // 3/8.
    const int32_t most = message.is_squad_war ? message.limit() : message.max_user_limit();
    const int32_t given = message.is_squad_war ? message.limit_donated() : most - message.user_limit();
    ShowText(DonateUnitsCounterSprite, std::to_string(given) + "/" + std::to_string(most));
}

void UIFormDonateUnits::OnDonateUnitClicked(Component* sender) {
    // The sender is a part of the cell, so the cell is looked for among its parents. A cell that
    // has no unit yet raises nothing.
    const auto* cell = FormUtility::FindParentObject<UIDonateUnitsItemWidget>(sender);
    if (cell && cell->Unit()) InvokeUIAction(OnDonateUnitClickedEvent, cell->Unit());
}

} // namespace orvanta
