/*
 * Offers a skip button and, when it is pressed, asks yes or no. A press only sets a flag, which
 * the waits poll.
 */
#include "tools/story/SkipTutorialTool.h"

#include "config/texts/DialogStrings.h"
#include "engine/base/tasks/Frame.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/story/UIFormSkipTutorial.h"

namespace orvanta {

using GlobalConstants::DialogStrings;

SkipTutorialTool::~SkipTutorialTool() = default;

void SkipTutorialTool::AddAllForms() {
    RegisterProxy<UIFormSkipTutorial>([this](UIFormSkipTutorial& form) {
        Subscribe(form.SkipTutorialEvent, &SkipTutorialTool::SkipTutorialClickedHandler);
    })->Show("TopCanvas");
}

void SkipTutorialTool::SkipTutorialClickedHandler() {
    _buttonClicked = true;
    const auto ask = [](UIFormMessageBox& box) {
        box.SetMessage(ButtonsSetup::YesNo, DialogStrings::SkipTutorialTitle, DialogStrings::SkipTutorialQuestion);
    };
    AddMessageBoxTool({.CanvasName = "TopCanvas",
                       .SetUp = ask,
                       .Yes = Owned(this, [this](const UIEventArgs&) { _yesClicked = true; }),
                       .No = Owned(this, [this](const UIEventArgs&) { _noClicked = true; })})
        .Forget();
}

Task<> SkipTutorialTool::WaitFor(bool& flag, CancellationToken token) {
    // Cleared first, so a press from before the wait does not count: the wait must begin before
    // the player can answer.
    flag = false;
    // The flag is a member held by reference, so the tool must outlive the wait. A cancelled wait
    // returns like a finished one; the caller has to check its token.
    co_await Frame::Until([&flag] { return flag; }, token).Quietly();
}

} // namespace orvanta
