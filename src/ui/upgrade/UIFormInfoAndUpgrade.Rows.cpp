// This file fills the rows of values and the bars on a card.

#include "ui/upgrade/UIFormInfoAndUpgrade.h"
#include "engine/ui/layout/Layout.h"
#include "features/upgrade/CardConfigs.h"
#include "ui/army/ShipInfoWidget.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/infolines/UIFieldInfoWidget.h"
#include "ui/infolines/UILineScaleWidget.h"
#include "ui/upgrade/UIRequiredItemWidget.h"

namespace orvanta {

using cards::Number;
using Helper = InfoUpgradeSetupHelper;

// The clearing is done on the data items that Setup lists for the selected object, not on the
// widgets, so the widget pools are left as they are.
void UIFormInfoAndUpgrade::ClearRememberedCountersValues() {
    if (!Setup) return;
    for (const auto& bar : Setup->GetLineScaleInfoDataList(SelectedObject())) bar->ClearRememberCountersValues();
    for (const auto& row : Setup->GetFieldInfoDataList(SelectedObject())) row->ClearRememberCountersValues();
}

void UIFormInfoAndUpgrade::ReSetupFieldsAndScaleInfoWidgets() {
    if (Setup) SetupFieldsAndScaleInfoWidgets(*CreateHelper());
}

void UIFormInfoAndUpgrade::RefreshScrollFieldsAndScaleInfoWidgetsForOpenedForm() {
    ReSetupFieldsAndScaleInfoWidgets();
    RefreshScrollItems();
}

// The order matters. The resets free the pooled widgets, then the helper writes values into the
// data items, and only then do widgets read them. Setup is used without a check, so a caller must
// make sure that it is there.
void UIFormInfoAndUpgrade::SetupFieldsAndScaleInfoWidgets(Helper& helper) {
    if (unitUpgradingMode()) return;
    ResetFieldsWidgets();
    ResetLineScaleWidget();
    const Info::Lines bars = Setup->GetLineScaleInfoDataList(SelectedObject());
    const Info::Fields rows = Setup->GetFieldInfoDataList(SelectedObject());
    helper.SetValuesToFieldInfoDataItems(rows);
    helper.SetValuesToLineScaleInfoDataItems(bars, /*setupZergBuffParamsInstantly=*/true, nullptr);
    RefreshFieldInfoWidgets(rows);
    // The inner call does two jobs: it sets the spacing of the rows and returns how many are
    // visible. That count decides the width of the bars, which must be written into them before
    // their widgets are refreshed.
    CheckLineScaleWidgetsWidthType(bars, SetupSpacingBetweenFieldInfo(rows));
    RefreshLineScaleWidgets(bars);
    SetupUnderFieldsInfoButton();
}

void UIFormInfoAndUpgrade::SetupUnderFieldsInfoButton() {
    SetShown(UnderFieldsInfoButton, Setup->ShowUnderFieldsInfoButton && !ForceHideUnderFieldsInfoButton);
    UnderFieldsInfoButton->SetText(Info::GetCustomLabelText(Setup->UnderFieldsInfoButtonText));
    ControlUnderFieldsInfoButtonGrayScale();
}

void UIFormInfoAndUpgrade::ControlUnderFieldsInfoButtonGrayScale() {
    UIExtentions::SetGrayScale(UnderFieldsInfoButton.Get(), GrayScaleUnderFieldsInfoButton);
}

void UIFormInfoAndUpgrade::ResetFieldsWidgets() {
    SetShown(FieldsLayout, false);
    // Clearing busy gives the widgets back to the pool. Without it the next refresh would find
    // each one taken and show no rows.
    for (const Handle<UIFieldInfoWidget>& widget : FieldsWidgetsPool) {
        SetShown(widget, false);
        widget->busy = false;
    }
}

void UIFormInfoAndUpgrade::ResetLineScaleWidget() {
    SetShown(LineScalesLayout, false);
    UILineScaleWidget::ResetLineScaleWidgets(LineScaleWidgetsPool);
    // On a ship card the bars sit in the pool of ShipInfo, so that pool is given back as well.
    // Other cards may have no ShipInfo.
    if (ShipInfo) UILineScaleWidget::ResetLineScaleWidgets(ShipInfo->LineScaleWidgetsPool);
}

// The pools never grow: what finds no widget does not show.
template <class Widget> static Widget* GetFromPoolNotBusy(const std::vector<Handle<Widget>>& pool) {
    for (const Handle<Widget>& widget : pool) {
        // The exchange tests and takes a widget in one step: it sets the flag and returns the old
        // one. With flags true, false, false the second widget is handed out and the flags become
        // true, true, false.
        if (std::exchange(widget->busy, true)) continue;
        widget->GetSceneObject().SetActive(true);
        return widget.Get();
    }
    return nullptr;
}

UIFieldInfoWidget* UIFormInfoAndUpgrade::GetFromPoolNotBusyFieldInfoWidget() const {
    return GetFromPoolNotBusy(FieldsWidgetsPool);
}

UILineScaleWidget* UIFormInfoAndUpgrade::GetFromPoolNotBusyLineScaleWidget() const {
    // In ship mode ShipInfo is read without a check, so such a card must have one.
    return GetFromPoolNotBusy(Setup->ShipMode ? ShipInfo->LineScaleWidgetsPool : LineScaleWidgetsPool);
}

void UIFormInfoAndUpgrade::RefreshFieldInfoWidgets(const Info::Fields& rows) {
    SetShown(FieldsLayout, !rows.empty());
    for (const Ref<FieldInfoData>& row : rows)
        if (UIFieldInfoWidget* widget = GetFromPoolNotBusyFieldInfoWidget()) widget->Refresh(*row);
}

int32_t UIFormInfoAndUpgrade::GetVisibleFieldsCount(const Info::Fields& rows) {
    return int32_t(std::ranges::count_if(rows, [](const auto& row) { return row->Visible; }));
}

int32_t UIFormInfoAndUpgrade::SetupSpacingBetweenFieldInfo(const Info::Fields& rows) {
    const int32_t count = GetVisibleFieldsCount(rows);
    // Five visible rows or fewer take the default, six have a spacing of their own, and seven or
    // more share the last one. An offset given by Setup wins over all three, even when it is 0,
    // because value_or asks only whether a value is present.
    const int32_t byCount = count < 6    ? DefaultSpacingBetweenFieldInfoWidgets
                            : count == 6 ? SpacingBetweenFieldsInfoWidgets6Fields
                                         : SpacingBetweenFieldsInfoWidgets7Fields;
    FieldsLayout->SetSpacing(float(Setup->OffsetBetweenFieldInfoWidgets.value_or(byCount)));
    return count;
}

void UIFormInfoAndUpgrade::CheckLineScaleWidgetsWidthType(const Info::Lines& bars, int32_t fieldsCount) {
    using Width = LineScaleInfoData::WidthType;
    // Any visible row makes the bars short, whatever the two flags say. With no rows and both
    // flags set, the result is false || (true && false), so the bars are long. Ship mode overrides
    // both widths.
    const bool isShort = fieldsCount > 0 || (Setup->LineScalesIsShort && !Setup->LineScalesIsLongIfFieldsCountZero);
    for (const Ref<LineScaleInfoData>& bar : bars)
        bar->Width = Setup->ShipMode ? Width::ShipMode : isShort ? Width::Short : Width::Long;
}

void UIFormInfoAndUpgrade::RefreshLineScaleWidgets(const Info::Lines& bars) {
    // The size counts all bars in the list, including those skipped below, so four bars with one
    // hidden still take the spacing for four.
    const int32_t byCount = bars.size() < 4 ? SpacingBetweenLineScaleWidgets : SpacingBetweenLineScaleWidgets4Lines;
    // ControlRequiredItems also shows or hides the required items, so it has to run on each
    // refresh and not just for the spacing.
    LineScalesLayout->SetSpacing(
        float(ControlRequiredItems() ? SpacingBetweenLineScaleWidgetsWithRequiredItems : byCount));
    // A ship card keeps this layout off, since its bars are drawn by widgets of ShipInfo.
    SetShown(LineScalesLayout, !Setup->ShipMode && !bars.empty());
    for (const Ref<LineScaleInfoData>& bar : bars) {
        // Skipped before a widget is asked for, so a hidden bar takes none from the pool. A cannon
        // bar passes when the cannon is there now or comes with the upgrade.
        if (bar->Hidden || (bar->CcCannonOnly && !CcCannon && !NextCcWithCannonInUpgrade)) continue;
        if (UILineScaleWidget* widget = GetFromPoolNotBusyLineScaleWidget()) widget->Refresh(bar, _shown.Info);
    }
}

bool UIFormInfoAndUpgrade::ControlRequiredItems() {
    const int32_t classId = Number(NextLevelItemConfig, "extractor_class"),
                  level = Number(NextLevelItemConfig, "min_extractor_lvl");
    // A zero class or a zero level means that nothing is required. An info card leaves the items
    // out even when the next level asks for them.
    const bool isShown = !_shown.Info && NeedToShowRequiredItemsLayout && classId != 0 && level != 0;
    SetShown(RequiredItemsLayout, isShown);
    if (isShown) RequiredItem->Refresh(New<RequiredItemData>(classId, level, RequiredLevelUpItemsCount));
    return isShown;
}

void UIFormInfoAndUpgrade::OnInfoButtonClickedEventHandler(UILineScaleWidget& sender) {
    // A click that arrives while the form is inactive or disabled is dropped.
    if (IsActiveAndEnabled()) Tell(OnInfoButtonItemClickedEvent, Ref(&sender));
}

void UIFormInfoAndUpgrade::OnSubInfoItemClickedEventHandler(UILineScaleWidget& sender) {
    Tell(OnSubInfoItemClickedEvent, Ref(&sender));
}

} // namespace orvanta
