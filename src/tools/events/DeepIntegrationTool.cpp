/*
 * Shows the goals of a partner's game, pays their rewards and leads to that game. The status is
 * read once, in the constructor, and each later redraw uses that stored data. MaintenanceMode
 * changes the course of nearly every step: how the form is shown, whether a claim is tried, and
 * what the form displays. It is a public field and not a constructor argument, so it must be set
 * before the forms are added.
 */
#include "tools/events/DeepIntegrationTool.h"

#include "app/managers/BrowserManager.h"
#include "app/managers/DeepIntegrationManager.h"
#include "app/managers/MessagesManager.h"
#include "app/signals/SyncSignals.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "features/events/DeepIntegrationHelper.h"
#include "localisation/L10N.h"
#include "sync/commands/PassActions.h"
#include "tools/chain/ToolForms.h"
#include "ui/events/UIFormDeepIntegration.h"
#include "ui/forms/UIEventArgs.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = DeepIntegrationTool;

DeepIntegrationTool::DeepIntegrationTool(MapView* view, std::string gameRecipient, std::string goURL,
                                         DeepIntegrationHelper& helper)
    : ToolBase(view)
    , _game{std::move(gameRecipient), std::move(goURL)} {
    // Uses the field because the parameter has already been moved from. Without a status _data
    // stays null, and the form is updated with that null pointer.
    const auto status = helper.GetIntegrationStatusData(_game.GameRecipient);
    if (status)
        _data = std::make_unique<DeepIntegrationData>(
            DeepIntegrationData{status->Name, status->Status, _game.GameRecipient, status->Goals});
}

DeepIntegrationTool::~DeepIntegrationTool() = default;

void DeepIntegrationTool::OpenGame(const IntegrationUrlData& game) {
    if (game.GoUrl.empty()) return;
    IntegrationUrlGenerator::GenerateUrl(
        game, [](const std::string& url) { Holder::BrowserManager->OpenURLInExternalBrowser(url); });
}

void DeepIntegrationTool::AddAllForms() {
    const auto proxy = RegisterProxy<UIFormDeepIntegration>(std::bind_front(&Tool::SetupFormDeepIntegration, this));
    if (MaintenanceMode)
        proxy->Show("TopCanvas");
    else
        proxy->ShowModal();
}

void DeepIntegrationTool::SetupFormDeepIntegration(UIFormDeepIntegration& form) {
    Subscribe(form.CloseEvent, &Tool::CloseHandler);
    Subscribe(form.ClaimEvent, &Tool::ClaimRewardHandler);
    Subscribe(form.GoEvent, &Tool::GoToTheGameHandler);
    form.UpdateForm(_data.get(), MaintenanceMode);
}

void DeepIntegrationTool::ShowGoals(bool maintenance) {
    GetUIForm<UIFormDeepIntegration>([&](auto& form) { form.UpdateForm(_data.get(), maintenance); });
}

// A claim ends in one of three ways: a message during maintenance, a plain redraw if the action
// fails, or an animation followed by a redraw. Events without a row or a goal are dropped.
void DeepIntegrationTool::ClaimRewardHandler(const UIEventArgs& args) {
    UIDeepIntegrationItemWidget* row = nullptr;
    if (!UIEventArgsWithObj::GetParamT(args, row) || !row->Goal()) return;
    const Ref<DeepIntegrationGoal> goal = row->Goal();
    // Must come before the action, since the code below it uses the view and there is no map in
    // this mode.
    if (MaintenanceMode) {
        ShowMessage(L10N::GetLocalizedL10NInfo("claim_integration_reward"), MessageDetailsType::Critical);
        return ShowGoals(/*maintenance=*/true);
    }
    const bool isPaid = ExecuteAction(New<GetIntegrationRewardAction>(goal->reward, goal->goal, _game.GameRecipient),
                                      /*showMessage=*/true);
    if (!isPaid) return ShowGoals(/*maintenance=*/false);
    View()->SendActions(/*notifyNow=*/true);
    // The status is set here at once, so the goal already counts as completed when the animation
    // ends.
    goal->status = DeepIntegrationGoal::GOAL_STATUS_COMPLETED;
    // The tool may be gone before the animation ends, so the callback holds a handle and tests it
    // first.
    row->AnimateClaim([self = Handle(this)] {
        if (self) self->ShowGoals(/*maintenance=*/false);
    });
}

// With a view this is an ordinary close. Without one the manager removes the form, and then the
// signal restarts the app.
void DeepIntegrationTool::CloseHandler() {
    if (View()) return Destroy(/*stopAllJobs=*/false);
    Holder::DeepIntegrationManager->DestroyFormDeepIntegration();
    Holder::Signals->Fire(RestartAppSignal{});
}

} // namespace orvanta
