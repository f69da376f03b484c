/*
 * Keeps the one reference that tells whether a feedback window is open: showing fills it, hiding
 * empties it, and IsToolActive compares it with null.
 */
#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class FeedbackTool;

class FeedbackManager { // at most one feedback window
public:
    FeedbackManager(LoggerOf<FeedbackManager>& logger, Container& container);
    ~FeedbackManager();

    bool IsToolActive() const { return _feedbackTool != nullptr; }
    Ref<FeedbackTool> ShowZoFeedbackWindow();
    void HideZoFeedbackWindow();

private:
    LoggerOf<FeedbackManager>& _logger;
    Container& _container;
    Ref<FeedbackTool> _feedbackTool;
};

} // namespace orvanta
