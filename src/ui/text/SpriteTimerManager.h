#pragma once

#include "core/tasks/Job.h"

namespace orvanta {

class ZoText;

// Renders the texts that show a countdown anew once a second, while there are any.
class SpriteTimerManager {
public:
    static constexpr float REFRESH_TIME = 1;

    static SpriteTimerManager& get();

    void RegisterSprite(ZoText& text);
    void UnregisterSprite(ZoText& text);
    void BeginTimer();
    void StopTimer();
    void RefreshZoTexts();

private:
    Routine TimerRoutine();

    std::vector<Handle<ZoText>> _zoTextsToRefresh;
    Ref<Job> _timerJob;
};

} // namespace orvanta
