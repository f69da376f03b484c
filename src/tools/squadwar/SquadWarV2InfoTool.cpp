/*
 * Shows the info form of a war from the squad record and war state that its opener handed over.
 * AddAllForms opens the form modally and fills it, while ShownSquad, Form and ShowsWarEvents
 * direct the base's shared logic to that given data. A click on an efficiency trigger in a member
 * row arrives through a widget event wired in Listen, and opens or closes an explanatory bubble on
 * the same form.
 */
#include "tools/squadwar/SquadWarV2InfoTool.h"

#include "config/texts/FormSquadsWarInfoConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/ui/RectTransform.h"
#include "features/squadwar/SquadWarHelper.h"
#include "platform/account/UserInfo.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "ui/squadwar/SquadWarRows.h"
#include "ui/widgets/UIPopupInfoTextWidget.h"

namespace orvanta {

using Tool = SquadWarV2InfoTool;

// The base is initialised before _input, so OpenSheetType is read before the data is moved away.
SquadWarV2InfoTool::SquadWarV2InfoTool(MapView* view, ToolInputData toolInputData)
    : SquadWarInfoTool(view, toolInputData.OpenSheetType)
    , _input(std::move(toolInputData)) {}

void SquadWarV2InfoTool::Listen(bool listen) {
    SquadWarInfoTool::Listen(listen);
    Wiring(this, listen)(UISquadWarV2MemberInfoWidget::OnEfficiencyTriggerClicked, &Tool::OnEfficiencyTriggerClicked);
}

void SquadWarV2InfoTool::AddAllForms() {
    ShowFormModal<UIFormSquadsWarV2Info>([this](UIFormSquadsWarV2Info& form) {
        // The record may have no entry for the player. own is then null and the form is set up as
        // for someone who is not the commander.
        const Ref<SquadMember> own = _input.SquadInfo->GetSquadMember(Holder::UserInfo->userName());
        form.SetCommander(own && own->type == static_cast<int32_t>(SquadMemberRole::commander));
        SubscribeToFormSquadWarInfoEvents(form);
        RefreshForm(form);
    });
}

UIFormSquadsWarInfo* SquadWarV2InfoTool::Form() const {
    return GetForm<UIFormSquadsWarV2Info>();
}

// The rows ask the squad whether there are events.
bool SquadWarV2InfoTool::ShowsWarEvents() const {
    const bool isFought = SquadWarHelper::WarEventsIsVisible(_input.VisualState);
    // _input is const but the record behind its Ref is not, so this call changes an object that
    // the opener shares.
    _input.SquadInfo->SquadWarEventsIsVisible = isFought;
    return isFought;
}

// ---- What a member's efficiency is

void SquadWarV2InfoTool::OnEfficiencyTriggerClicked(Handle<RectTransform> trigger) {
    // Each click restarts the slot under the tool's own token, so an older click that is still
    // loading gives way to the newer one, and the end of the tool stops both.
    EfficiencyTriggerClickedAsync(trigger, _showEfficiencyPopup.Restart({ToolCancellationToken()})).Forget();
}

Task<> SquadWarV2InfoTool::EfficiencyTriggerClickedAsync(Handle<RectTransform> trigger, CancellationToken token) {
    const auto* form = GetForm<UIFormSquadsWarV2Info>();
    const Handle<UIUniversalPopupWidget> popup = form ? form->InfoPopup : nullptr;
    if (!popup) co_return;
    // A click while the bubble is open closes it, whichever trigger was clicked.
    if (popup->GetSceneObject().ActiveInHierarchy()) co_return popup->Hide();
    const auto content = co_await popup->GetInvariantContentObject<UIPopupInfoTextWidget>(token);
    // The content may take several frames to come. By then the row with the trigger may be gone or
    // a newer click may have taken over, so all three are checked again before anything is shown.
    if (!content || !trigger || token.IsCancelled()) co_return;
    content->Refresh(GlobalConstants::FormSquadsWarInfoConstants::EfficiencyInfoBubbleText.Text());
    popup->Show(UIUniversalPopupWidget::ArrowPosition::bottom, *trigger, /*pivot=*/0.8f);
}

} // namespace orvanta
