/*
 * Shows the feedback form on the top canvas and turns each of its answers into an event of the
 * tool, followed by DestroySelf.
 */
#include "tools/settings/FeedbackTool.h"

#include "tools/chain/ToolForms.h"
#include "ui/settings/UIFormZOFeedback.h"

namespace orvanta {

void FeedbackTool::AddAllForms() {
    RegisterProxy<UIFormZOFeedback>([this](UIFormZOFeedback& form) { SetupFormZoFeedback(form); })->Show("TopCanvas");
}

void FeedbackTool::SetupFormZoFeedback(UIFormZOFeedback& form) {
    Subscribe(form.NeverAgainEvent, &FeedbackTool::OnNeverAgain);
    Subscribe(form.MayBeLaterEvent, &FeedbackTool::OnMayBeLater);
    Subscribe(form.RateTheAppEvent, &FeedbackTool::OnRateTheApp);
    Subscribe(form.FeedbackEvent, &FeedbackTool::OnFeedback);
}

void FeedbackTool::Answer(Event<>& answer) {
    // A listener may drop the last reference to the tool during answer(); self keeps it alive
    // until DestroySelf has been raised.
    const Ref self(this);
    answer();
    DestroySelf();
}

} // namespace orvanta
