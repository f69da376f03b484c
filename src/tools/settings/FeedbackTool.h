#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class UIFormZOFeedback;

class FeedbackTool : public ToolBase { // asks what the player thinks of the game, on top of everything
public:
    using ToolBase::ToolBase;
    Event<> NeverAskAgainEvent, MayBeLaterEvent, RateTheAppEvent, FeedbackEvent; // the answers
    Event<> DestroySelf; // After any of them, it wants to be closed.

protected:
    void AddAllForms() override;

private:
    void SetupFormZoFeedback(UIFormZOFeedback& form);
    void Answer(Event<>& answer);
    void OnNeverAgain() { Answer(NeverAskAgainEvent); }
    void OnMayBeLater() { Answer(MayBeLaterEvent); }
    void OnRateTheApp() { Answer(RateTheAppEvent); }
    void OnFeedback() { Answer(FeedbackEvent); }
};

} // namespace orvanta
