/*
 * Shows queued messages of the engineer one at a time in a single form. StartNextDialog moves the
 * front of the queue into the view model; when the player completes it, its id is reported and the
 * next one follows. With the queue empty the tool ends itself, unless it was told to stay.
 */
#include "tools/story/EngineerTool.h"

#include "app/managers/MessagesManager.h"
#include "core/log/zoLog.h"
#include "engine/base/ClassInfo.h"
#include "tools/chain/ToolForms.h"
#include "ui/story/EngineerDataViewModel.h"
#include "ui/story/UIFormEngineer.h"

namespace orvanta {

using Tool = EngineerTool;

EngineerTool::EngineerTool(MapView* view, std::vector<Ref<EngineerData>> dialogs, bool modal,
                           bool dontDestroyOnAllDialogsCompleted, MessagesManager& messagesManager)
    : ToolBase(view, /*logging=*/true)
    , _viewModel(New<EngineerDataViewModel>())
    , _dialogs(dialogs.begin(), dialogs.end())
    , _modal(modal)
    , _dontDestroyOnAllDialogsCompleted(dontDestroyOnAllDialogsCompleted)
    , _messagesManager(messagesManager) {
    _supportOwnBackHandler = true;
    // Counted from construction, before a form is up, and given back in Destroy, not in the
    // destructor; so the tool must be ended through Destroy.
    ++_activeCount;
}

EngineerTool::~EngineerTool() = default;

void EngineerTool::Initialize() {
    if (!_modal) _messagesManager.StopCurrentInboxNotification();
}

void EngineerTool::AddAllForms() {
    RegisterProxy<UIFormEngineer>([this](UIFormEngineer& form) { SetupForm(form); })->Show("TopCanvas");
}

void EngineerTool::SetupForm(UIFormEngineer& form) {
    form.SetViewModel(_viewModel, /*ifNotSetYet=*/true);
    StartNextDialog();
    Subscribe(_viewModel->OnContentChangedEvent, &Tool::OnContentChangedEventHandler);
    Subscribe(_viewModel->OnCompleteDialogEvent, &Tool::OnCompleteDialogEventHandler);
}

void EngineerTool::OnContentChangedEventHandler(Component* content) {
    if (!content)
        return zoLog::Error(this, "OnContentChangedEventHandler -> (args as UIEventArgsWithObj)?.param is null");
    zoLog::Debug(this, Format("OnContentChangedEventHandler -> content: {0}", ClassInfo::Of(*content).Name()));
}

void EngineerTool::StartNextDialog() {
    SetupUIForm<UIFormEngineer>([this](UIFormEngineer&) {
        if (_dialogs.empty()) {
            zoLog::Debug(this, "StartNextDialog -> dialogs completed");
            if (!_dontDestroyOnAllDialogsCompleted) Destroy(false);
            return;
        }
        const Ref<EngineerData> next = _dialogs.front();
        _dialogs.pop_front();
        // True just for the last message: with two queued, the first sets false and the second
        // true.
        _viewModel->ShouldHideDialogContentByAlphaOnCloseEvent = _dialogs.empty();
        _viewModel->SetModel(next);
    });
}

void EngineerTool::OnCompleteDialogEventHandler() {
    // The id has to be read before StartNextDialog puts another model in place.
    MessageDisplayedEvent(_viewModel->Model->MessageId);
    StartNextDialog();
}

void EngineerTool::BackHandler() {
    // With a message in the view model, back closes that message; with none, it ends the tool.
    if (_viewModel->Model)
        _viewModel->InvokeCloseEvent();
    else
        Destroy(false);
}

void EngineerTool::Destroy(bool stopAllJobs) {
    _viewModel->Dispose();
    // Must be asked before the base call, so that a repeated Destroy takes the tool off the count
    // just once.
    if (!IsDestroying()) --_activeCount;
    ToolBase::Destroy(stopAllJobs);
}

} // namespace orvanta
