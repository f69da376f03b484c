/*
 * Shows the state of a running load through one view model and passes its end on to the creator.
 * Initialize ties the handlers to LoadingProgressState; each status change then replaces the whole
 * model. Because events tell only of later changes, SetupTool also reads the current state once
 * the form is there.
 */
#include "tools/loading/LoadingStateTool.h"

#include "assets/resources/LoadingProgressState.h"
#include "localisation/L10N.h"
#include "tools/chain/ToolForms.h"
#include "ui/loading/UIFormLoadingState.h"

namespace orvanta {

LoadingStateTool::LoadingStateTool(Callback<void()> onProgressStateFinishCallback, LoadingProgressState& loadingState)
    : _onProgressStateFinishCallback(std::move(onProgressStateFinishCallback))
    , _loadingState(loadingState)
    , _loadingStateViewModel(New<LoadingStateViewModel>()) {}

LoadingStateTool::~LoadingStateTool() = default;

Task<> LoadingStateTool::SetupTool(CancellationToken token) {
    co_await ToolBase::SetupTool(token);
    // The base setup may have taken time, so the token is checked again before a form is asked
    // for.
    if (token.IsCancelled()) co_return;
    const Handle<UIFormLoadingState> form = co_await ShowForm<UIFormLoadingState>("TopCanvas", token);
    if (!form) co_return;
    form->SetViewModel(_loadingStateViewModel);
    if (_loadingState.Finished)
        OnFinish();
    else
        OnStatusChanged(_loadingState.Status);
}

void LoadingStateTool::Initialize() {
    _loadingState.OnStatusChanged.Add(this, &LoadingStateTool::OnStatusChanged);
    _loadingState.OnFinish.Add(this, &LoadingStateTool::OnFinish);
}

void LoadingStateTool::UnsubscribeToEvents() {
    _loadingState.OnStatusChanged.Remove(this, &LoadingStateTool::OnStatusChanged);
    _loadingState.OnFinish.Remove(this, &LoadingStateTool::OnFinish);
}

void LoadingStateTool::OnStatusChanged(const std::string& status) {
    _loadingStateViewModel->SetModel(
        {.Title = L10N::GetLocalizedL10NInfo("hint_lts_loading"), .Status = status, .AnimateTitle = true});
}

void LoadingStateTool::OnFinish() {
    // Status is left at its default here, so the last loading step does not stay beside the
    // closing title.
    _loadingStateViewModel->SetModel({.Title = L10N::GetLocalizedL10NInfo("done"), .AnimateTitle = true});
    _onProgressStateFinishCallback();
}

void LoadingStateTool::Destroy(bool stopAllJobs) {
    // Drops the callback, and with it whatever the creator captured, before the base class tears
    // down.
    _onProgressStateFinishCallback = {};
    ToolBase::Destroy(stopAllJobs);
}

} // namespace orvanta
