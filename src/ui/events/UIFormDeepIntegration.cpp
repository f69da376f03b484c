/*
 * Fills a form with the goals of a partner's game and passes on claims for their rewards.
 * UpdateForm stores the maintenance flag before it refreshes the list, because the rows read it
 * when they draw. A claim climbs from the row to the form, which sends the row's widget out with
 * ClaimEvent.
 */
#include "ui/events/UIFormDeepIntegration.h"

#include "config/texts/DialogStrings.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "localisation/L10N.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/UIResourceSprite.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Row = UIDeepIntegrationItemWidget;
using Form = UIFormDeepIntegration;

static const Registered<Row> row;
static const Registered<Form> form;

UIDeepIntegrationItemWidget::~UIDeepIntegrationItemWidget() = default;
UIFormDeepIntegration::~UIFormDeepIntegration() = default;

void UIDeepIntegrationItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const Ref<DeepIntegrationGoal> goal = Goal();
    if (!goal) return;
    const bool isClaimed = goal->status == DeepIntegrationGoal::GOAL_STATUS_COMPLETED;
    const std::string reward = Format("{0} <sprite name=deduva>", goal->reward);
    DescriptionText->SetText(goal->name);
    RewardCounterText->SetText(reward);
    RewardCounterPopupText->SetText(reward);
    SetShown(ClaimButton, goal->status == DeepIntegrationGoal::GOAL_STATUS_NOT_REWARDED);
    SetShown(CompletedText, isClaimed);
    SetShown(RewardLayout, !isClaimed);
    // Relies on the order of the status values: each one above NOT_COMPLETE gets the mark, so a
    // goal has it before its reward is claimed.
    SetShown(DoneMark, goal->status > DeepIntegrationGoal::GOAL_STATUS_NOT_COMPLETE);
    UIExtentions::SetGrayScale(ClaimButton.Get(), Form::Maintenance);
}

void UIDeepIntegrationItemWidget::OnClaim() {
    // Hidden at once, so a second press can't send the same claim. A later Refresh shows it again
    // if the status is still NOT_REWARDED.
    SetShown(ClaimButton, false);
    // The handler is found by name, so this string must match the form's OnClaimClicked.
    GetSceneObject().CallUpwards("OnClaimClicked", Value(Ref<Component>(this)));
}

void UIDeepIntegrationItemWidget::AnimateClaim(Callback<void()> complete) {
    // Without a controller there is nothing to play, so complete runs at once and the caller's
    // next step still happens.
    if (!ClaimController) return complete();
    ClaimController->Animate(std::move(complete));
}

// An unknown code comes back unchanged. That view points into the argument, so the caller's string
// must outlive it.
static std::string_view NameOfGame(std::string_view code) {
    return code == "tolvane" ? "Tolvane" : code == "wex" ? "Wexmoor" : code == "ov" ? "Orvanta" : code;
}

void UIFormDeepIntegration::UpdateForm(const DeepIntegrationData* data, bool maintenance) {
    Maintenance = maintenance;
    // Without data the form keeps its old contents, but the flag above has already changed.
    if (!data) return;
    GoButtonText->SetText(maintenance ? L10N::GetLocalizedL10NInfo("go_button_text")
                                      : std::string(GlobalConstants::DialogStrings::GoButtonText.Text()));
    FormTitle->SetText(data->name);
    StatusText->SetText(maintenance
                            ? L10N::Format("mainenance_status_text", {std::string(NameOfGame(data->game_recepient))})
                            : data->status);
    // Builds a new list from the goals, because the scroll list takes general items and not goals.
    scroll->Refresh({data->goals.begin(), data->goals.end()});
    scroll->Lock();
}

void UIFormDeepIntegration::OnClaimClicked(Component* widget) {
    // ClaimEvent has no typed argument, so the widget travels inside the event arguments as a
    // Value.
    InvokeUIAction(ClaimEvent, New<UIEventArgsWithObj>(this, Value(Ref<Component>(widget))));
}

} // namespace orvanta
