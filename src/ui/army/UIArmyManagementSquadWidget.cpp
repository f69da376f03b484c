/*
 * Shows how full the squad base is, pages through its units, and lets the player ask for more or
 * mark some for removal. Refresh stores the data, lays units and buttons, and starts a job that
 * renews the request price while the wait lasts. A mark made on a tile arrives in
 * RemoveAvailableTechnologyItem, and LayButtons then swaps the usual buttons for those that remove
 * or cancel.
 */
#include "ui/army/UIArmyManagementSquadWidget.h"

#include "battle/buildings/SquadBuilderMapObject.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/texts/FormReinforceConfirmationConstants.h"
#include "config/texts/FormSearchJoinCreateSquadConstants.h"
#include "config/texts/FormSelectedObjectConstants.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "model/world/CostValueType.h"
#include "sync/commands/SquadWarActions.h"
#include "tools/chain/CommandOn.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using namespace objects;
using Texts = GlobalConstants::FormReinforceConfirmationConstants;

static const Registered<UIArmyManagementSquadWidget> registered;

void UIArmyManagementSquadWidget::OnEnable() {
    UIBase::OnEnable();
    SquadBaseText->SetText(Format("{0}: ", GlobalConstants::FormSearchJoinCreateSquadConstants::SquadInformation));
    FilledText->SetText(Texts::SquadFilled);
    NotFilled->SetText(Texts::SquadNotFilled);
    GoButton->SetText(Texts::FindText);
    RequestButton->SetText(GlobalConstants::FormSelectedObjectConstants::ButtonRequest);
    CancelButton->SetText(Texts::CancelText);
    RemoveUnitsButton->SetText(Texts::RemoveUnitsText);
}

void UIArmyManagementSquadWidget::Refresh(Ref<SquadManagementData> data) {
    _data = std::move(data);
    const int32_t used = SquadBuilderMapObject::SquadCurrentArmyHousingSpace(),
                  limit = SquadBuilderMapObject::SquadDonateLimit();
    Progress->SetText(Format("{0}/{1}", used, limit));
    // A limit of 0 gives an empty bar instead of a division by zero; 15 of 30 gives 0.5.
    SliderImage->SetFillAmount(limit > 0 ? float(used) / float(limit) : 0);
    const bool isFull = _data->Squad->Full();
    SetShown(FilledText, isFull);
    SetShown(NotFilled, !isFull);
    LayUnits();

    // Cancelled before the early return below, so that no loop from the former data runs on when
    // the squad is full or has no wait.
    _requestJob.Cancel();
    const int32_t wait = _data->Squad->GetLastRequestTime();
    SetShown(TimerText, wait > 0 && !isFull);
    if (wait < 1 || isFull) return;
    FollowRequest(_requestJob.Restart({DestroyToken()})).Forget();
    // The wait is counted from now, so the sum is the moment at which it ends: 60 seconds at
    // server time 1000 give 1060.
    TimerText->SetText(FormatOrAsIs(Texts::RequestFormat, wait + ServerTimeSec()));
}

void UIArmyManagementSquadWidget::LayUnits(int32_t pagesOn) {
    // The marks go onto the records before the tiles are laid from them.
    unitsToRemove.PutOn(_data->Units);
    _pages.Turn(pagesOn);
    _pages.Lay(Units, _data->Units, LeftScrollButton, RightScrollButton);
    LayButtons();
}

void UIArmyManagementSquadWidget::LayButtons() {
    if (!_data->Squad) return;
    // Any mark shows only remove and cancel. Without marks, a full squad shows the go button and
    // checkbox, and one with room shows the request button.
    const bool isMarked = RemovalMarks::AnyIn(_data->Units), isFull = _data->Squad->Full();
    SetShown(GoButton, !isMarked && isFull);
    SetShown(Checkbox, !isMarked && isFull);
    SetShown(RequestButton, !isMarked && !isFull);
    SetShown(RemoveUnitsButton, isMarked);
    SetShown(CancelButton, isMarked);
    RefreshCosts();
}

void UIArmyManagementSquadWidget::RefreshCosts() {
    // A full squad has no price, so cost is null and the layout below is hidden.
    const Ref<CostValueType> cost =
        _data->Squad->Full() ? nullptr : TriedOn<RequestNowAction>(*_data->Squad)->RequestCost();
    SetShown(CostLayout, cost && cost->Value > 0 && unitsToRemove.IsEmpty());
    if (cost) CostCounter->SetText(PriceText(*cost));
}

Task<> UIArmyManagementSquadWidget::FollowRequest(CancellationToken token) {
    // Squad and time are read again after each wait, and once the time is no longer above 0 the
    // price and timer are hidden.
    while (_data->Squad && _data->Squad->GetLastRequestTime() > 0) {
        RefreshCosts();
        co_await Frame::Delay(RequestCostUpdateInterval, TimeKind::Real, token);
    }
    SetShown(CostLayout, false);
    SetShown(TimerText, false);
}

void UIArmyManagementSquadWidget::RemoveAvailableTechnologyItem(const Value& sender) {
    unitsToRemove.Note(sender);
    LayButtons();
}

void UIArmyManagementSquadWidget::CancelClick() {
    // Must come before LayUnits, which puts these marks onto the records.
    unitsToRemove.Clear();
    LayUnits();
}

void UIArmyManagementSquadWidget::RemoveClick() {
    // Raised before the marks are cleared, because listeners learn from them what to remove.
    RemoveSquadUnitsEvent();
    unitsToRemove.Clear();
}

} // namespace orvanta
