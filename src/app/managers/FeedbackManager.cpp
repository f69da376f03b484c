/*
 * Opens the feedback window and closes it, keeping at most one. Showing it again hands back the
 * window already open, and both the window's own DestroySelf event and outside callers close it
 * through HideZoFeedbackWindow.
 */
#include "app/managers/FeedbackManager.h"

#include "engine/base/Container.h"
#include "tools/settings/FeedbackTool.h"

namespace orvanta {

FeedbackManager::FeedbackManager(LoggerOf<FeedbackManager>& logger, Container& container)
    : _logger(logger)
    , _container(container) {}

FeedbackManager::~FeedbackManager() = default;

Ref<FeedbackTool> FeedbackManager::ShowZoFeedbackWindow() {
    if (_feedbackTool) {
        _logger.Write(LogLevel::Information, "Trying to show feedback form while it's already showing. Doing nothing");
        return _feedbackTool;
    }
    _feedbackTool = _container.Get<Factory<FeedbackTool, MapView*>>().Create(nullptr);
    _feedbackTool->DestroySelf.Add(this, &FeedbackManager::HideZoFeedbackWindow);
    _feedbackTool->SetupTool({}).Forget();
    return _feedbackTool;
}

void FeedbackManager::HideZoFeedbackWindow() {
    // Emptied first, so a repeated call stops at the check below. The listener is removed before
    // Destroy, so that closing does not lead back here.
    const Ref<FeedbackTool> tool = std::exchange(_feedbackTool, nullptr);
    if (!tool) return;
    tool->DestroySelf.Remove(this, &FeedbackManager::HideZoFeedbackWindow);
    tool->Destroy(true);
}

static const RegisteredService<FeedbackManager> service;

} // namespace orvanta
