/*
 * Keeps a list of texts that show a countdown and formats them anew from one shared job.
 * RegisterSprite adds a text once and starts the job; TimerRoutine then calls RefreshZoTexts
 * whenever REFRESH_TIME has passed, and ends by itself when the list is empty, until the next
 * registration.
 */
#include "ui/text/SpriteTimerManager.h"

#include "engine/base/tasks/Time.h"
#include "ui/text/ZoText.h"

namespace orvanta {

SpriteTimerManager& SpriteTimerManager::get() {
    static SpriteTimerManager manager;
    return manager;
}

void SpriteTimerManager::RegisterSprite(ZoText& text) {
    if (std::ranges::find(_zoTextsToRefresh, Handle<ZoText>(&text)) == _zoTextsToRefresh.end()) {
        _zoTextsToRefresh.emplace_back(&text);
        BeginTimer();
    }
}

void SpriteTimerManager::UnregisterSprite(ZoText& text) {
    std::erase(_zoTextsToRefresh, Handle<ZoText>(&text));
}

void SpriteTimerManager::BeginTimer() {
    // A second job beside a running one would refresh the same list twice.
    if (!JobHelper::is_running(_timerJob)) {
        _timerJob = Job::make(TimerRoutine());
    }
}

void SpriteTimerManager::StopTimer() {
    JobHelper::kill_job(_timerJob);
}

void SpriteTimerManager::RefreshZoTexts() {
    // The list is copied because a text may leave while it is rendered.
    const auto texts = _zoTextsToRefresh;
    for (const Handle<ZoText>& text : texts) {
        try {
            if (text) {
                text->UpdateText(true);
            }
        } catch (...) { // one bad text must not stop every countdown
            zoLog::Error("SpriteTimerManager", "A countdown text could not be refreshed", std::current_exception());
        }
    }
    // Handles whose text is gone are dropped here, else the list would never empty and the job
    // would run on.
    std::erase_if(_zoTextsToRefresh, [](const Handle<ZoText>& text) { return !text; });
}

Routine SpriteTimerManager::TimerRoutine() {
    float startedAt = 0;
    while (!_zoTextsToRefresh.empty()) {
        if (Time::Real() - startedAt > REFRESH_TIME) {
            RefreshZoTexts();
            startedAt = Time::Real();
        }
        co_yield Step();
    }
}

} // namespace orvanta
