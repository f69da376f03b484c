/*
 * Puts a question on the top canvas and passes the answer on as a bool through DestroySelf. The
 * buttons only raise that event; closing the tool is left to the listener.
 */
#include "tools/settings/ExitTool.h"

#include "config/texts/DialogStrings.h"
#include "tools/chain/ToolForms.h"
#include "ui/dialogs/UIFormMessageBox.h"

namespace orvanta {

using Texts = GlobalConstants::DialogStrings;

ExitTool::ExitTool(MapView* view, ButtonsSetup buttons, std::string title, std::string message)
    : ToolBase(view)
    , _buttonSetup(buttons)
    , _title(std::move(title))
    , _message(std::move(message)) {
    // IsAsking reads this handle, so the question counts as open from construction on, before its
    // form is shown.
    _open = this;
}

void ExitTool::AddAllForms() {
    RegisterProxy<UIFormMessageBox>([this](UIFormMessageBox& form) { SetupFormMessageBox(form); })->Show("TopCanvas");
}

void ExitTool::StayOnTop() {
    // Without a form there is nothing to raise, and the call does nothing.
    if (const auto* form = GetForm<UIFormMessageBox>()) form->GetTransform().SetLastSibling();
}

void ExitTool::SetupFormMessageBox(UIFormMessageBox& form) {
    form.SetMessage(_buttonSetup, _title.empty() ? Texts::AreYouSure.Text() : _title,
                    _message.empty() ? Texts::ExitApplication.Text() : _message);
    Subscribe(form.YesClickEvent, &ExitTool::OnYesClicked);
    Subscribe(form.NoClickEvent, &ExitTool::OnNoClicked);
}

} // namespace orvanta
