/*
 * Opens a dialog with a text field and passes the typed line to Apply. The options given to Init
 * drive it all: how it is shown, what fills it and what each button calls. Cancel, Optional and
 * the back button end it after their callback, Apply only if DestroyOnYes is set.
 */
#include "tools/dialogs/MessageInputYesNoTool.h"

#include "tools/chain/ToolForms.h"
#include "ui/dialogs/UIFormMessageInputYesNo.h"
#include "ui/forms/UIEventArgs.h"

namespace orvanta {

MessageInputYesNoTool::~MessageInputYesNoTool() = default;

void MessageInputYesNoTool::AddAllForms() {
    const auto proxy = RegisterProxy<UIFormMessageInputYesNo>([this](auto& form) { SetupForm(form); });
    if (_options.Modal)
        proxy->ShowModal();
    else
        proxy->Show(_options.CanvasName);
}

void MessageInputYesNoTool::SetupForm(UIFormMessageInputYesNo& form) {
    Subscribe(form.OnApplyCallback, &MessageInputYesNoTool::OnApply);
    Subscribe(form.OnCancelCallback, &MessageInputYesNoTool::OnCancelled);
    Subscribe(form.OnOptionalCallback, &MessageInputYesNoTool::OnOptional);
    _options.SetUp(form);
}

void MessageInputYesNoTool::OnApply(const UIEventArgs& args) {
    const MessageInputOptions options = _options; // The answer may open another dialog, which ends this one.
    std::string text;
    UIEventArgsWithObj::GetParamString(args, text);
    options.Apply(text);
    // Read from the copy, as the member is already emptied if Apply ended the tool.
    if (options.DestroyOnYes) Destroy(false);
}

void MessageInputYesNoTool::OnCancelled() {
    _options.Cancel();
    Destroy(false);
}

void MessageInputYesNoTool::OnOptional() {
    _options.Optional();
    Destroy(false);
}

void MessageInputYesNoTool::Destroy(bool stopAllJobs) {
    // Drops the callbacks together with whatever they captured.
    _options = {};
    ToolBase::Destroy(stopAllJobs);
}

} // namespace orvanta
