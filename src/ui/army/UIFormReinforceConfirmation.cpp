/*
 * Fills the confirmation with a title, the ordered units and their price, and keeps a loading text
 * up until the unit list has been populated. SetupForm drives it: it resets the price controls,
 * hands the units to ShowUnits, and then lets the mode decide how the price appears. The list
 * answers later through OnScrollPopulated, which ends the wait. _refreshing carries that wait, and
 * AfterFormOpened reads it too, so a setup made before the form has opened still gets its loading
 * text.
 */
#include "ui/army/UIFormReinforceConfirmation.h"

#include "config/texts/DialogStrings.h"
#include "config/texts/FormReinforceConfirmationConstants.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/layout/Layout.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/UIIconValueCostCounter.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/motion/UISmoothTextCounter.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Form = UIFormReinforceConfirmation;

static const Registered<UIFormReinforceConfirmation> registered;

void UIFormReinforceConfirmation::OnEnable() {
    UIForm::OnEnable();
    LoadingText->SetText(GlobalConstants::DialogStrings::Loading);
}

void UIFormReinforceConfirmation::OnDisable() {
    // A refresh may still be pending when the form goes, and its answer must not reach a disabled
    // form.
    if (UnitsList) UnitsList->ScrollPopulated.Remove(this, &Form::OnScrollPopulated);
    UIForm::OnDisable();
}

void UIFormReinforceConfirmation::AfterFormOpened() {
    UIForm::AfterFormOpened();
    EnableLogicalGroup(OverlaysGroupId);
    SetShown(LoadingText, _refreshing);
    SetShown(UnitsList, true);
}

void UIFormReinforceConfirmation::SetupForm(Mode formMode, std::string_view title, std::string_view reinforceButtonText,
                                            const Costs& reinforceCost, std::vector<Ref<DeployedUnits>> scrollData,
                                            bool changeButtonIsGray) {
    TitleText->SetText(title);
    ResetButtons();
    ShowText(ReinforceWord, reinforceButtonText, formMode == Mode::ScrollOneCostButton);
    ShowUnits(std::move(scrollData));
    std::vector<Ref<CostValueType>> costs;
    for (const auto& [resource, cost] : reinforceCost) costs.push_back(cost);
    // Without costs the price controls stay as ResetButtons left them; costs.front() below needs
    // at least one entry.
    if (costs.empty()) return;
    // Sorting by Type settles which counter each resource gets, and which cost is the one shown in
    // ScrollOneCostButton.
    std::ranges::sort(costs, {}, [](const Ref<CostValueType>& cost) { return cost->Type; });

    switch (formMode) {
    case Mode::ScrollOneCostButton:
        ReinforceButtonCounter->SetupCost(costs.front(), StyleFor(costs.front()->Enough()), /*iconFromRight=*/true,
                                          TextAnchor::MiddleCenter);
        return ReinforceButtonCounter->Show();
    case Mode::ScrollCostCounterTwoTextButtons:
        ShowChangeButton(changeButtonIsGray);
        [[fallthrough]];
    case Mode::ScrollCostCounterOneTextButton:
        // ShowCounters runs inside the argument: it fills the counters, and its answer picks the
        // style. With two costs of which one can't be paid, it returns false and the button takes
        // CostUnavailableStyle.
        ReinforceButtonCounter->SetupText(reinforceButtonText, StyleFor(ShowCounters(costs)));
        return ReinforceButtonCounter->Show();
    }
}

void UIFormReinforceConfirmation::ResetButtons() {
    ReinforceButtonCounter->ResetAll();
    UIExtentions::SetGrayScale(ChangeButton.Get(), false);
    SetShown(ChangeButton, false);
    for (const auto& counter : Counters) {
        counter->ResetCounter();
        SetShown(counter, false);
    }
    SetShown(CountersGroup, false);
}

bool UIFormReinforceConfirmation::ShowCounters(const std::vector<Ref<CostValueType>>& costs) {
    bool canPay = true;
    for (size_t i = 0; i < std::min(costs.size(), Counters.size()); ++i) {
        Counters[i]->SetCostValue(costs[i]);
        // If the style is not set, the counter keeps the font it has.
        if (const auto& style = StyleFor(costs[i]->Enough())) Counters[i]->SetFontStyle(style);
        SetShown(Counters[i], true);
        canPay = canPay && costs[i]->Enough();
    }
    SetShown(CountersGroup, true);
    return canPay;
}

void UIFormReinforceConfirmation::ShowChangeButton(bool isGray) {
    ChangeButton->SetText(GlobalConstants::FormReinforceConfirmationConstants::ChangeButtonText);
    ChangeButton->SetFontStyle(isGray ? WhiteButtonTextStyle : CostAvailableStyle);
    SetShown(ChangeButton, true);
    UIExtentions::SetGrayScale(ChangeButton.Get(), isGray);
}

void UIFormReinforceConfirmation::ShowUnits(std::vector<Ref<DeployedUnits>> units) {
    _refreshing = !units.empty();
    // While the list is not active the text stays hidden here, and AfterFormOpened shows it from
    // _refreshing.
    SetShown(LoadingText, _refreshing && UnitsList->GetSceneObject().ActiveSelf());
    if (units.empty()) return UnitsList->Clear();
    // Removing first keeps a single subscription when a second setup comes before the first list
    // was populated.
    UnitsList->ScrollPopulated.Remove(this, &Form::OnScrollPopulated);
    UnitsList->ScrollPopulated.Add(this, &Form::OnScrollPopulated);
    SetShown(ScrollButtonsGroup, false);
    // Units that compare as equal keep the order in which they came.
    std::ranges::stable_sort(units, [](const auto& one, const auto& other) { return one->CompareTo(other.get()) < 0; });
    UnitsList->Refresh({units.begin(), units.end()});
}

void UIFormReinforceConfirmation::OnScrollPopulated(UIScrollList& list) {
    _refreshing = false;
    CountersLayout->SetAlpha(1);
    // The handler serves one refresh; ShowUnits adds it again for the next.
    list.ScrollPopulated.Remove(this, &Form::OnScrollPopulated);
    // A list that fits is locked and gets no scroll buttons; a longer one gets both scrolling and
    // buttons.
    const bool fits = list.ContentSizeLessThenScrollSize();
    if (fits)
        list.Lock();
    else
        list.Unlock();
    SetShown(ScrollButtonsGroup, !fits);
    SetShown(LoadingText, false);
}

} // namespace orvanta
