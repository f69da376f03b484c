/*
 * Turns the stage of loading into a status text and a bar position for those who listen to its
 * events. SetState takes both from a table, ignores a step back and announces the end. Refresh
 * sends the last accepted stage through the same path again.
 */
#include "assets/resources/LoadingProgressState.h"

#include "engine/base/Container.h"
#include "localisation/L10N.h"

namespace orvanta {

namespace {

struct Stage {
    std::string_view Text; // key of the status line
    int32_t Percentage;
};

// Indexed by the value of PreloaderState, so the order must match: DownloadingAssets is 4 and
// finds "assets" with 98.
constexpr std::array<Stage, 7> stages{{
    {"init", 20},
    {"gui", 30},
    {"data", 50},
    {"config", 70},
    {"assets", 98},
    {"scene", 99},
    {"done", 100},
}};

} // namespace

void LoadingProgressState::SetState(PreloaderState state) {
    const auto place = static_cast<size_t>(state);
    if (place >= stages.size()) return;
    const float fraction = static_cast<float>(stages[place].Percentage) * 0.01f;
    // An equal share passes, which lets Refresh repeat the current stage.
    if (fraction < Progress) return;

    _lastState = state;
    Status = L10N::GetLocalizedL10NInfo(stages[place].Text, false, false);
    Progress = fraction;
    OnStatusChanged(Status);
    OnProgressChanged(Progress);
    if (state != PreloaderState::Final) return;
    Finished = true;
    OnFinish();
    // The next loading begins from the bottom.
    Progress = 0;
}

void LoadingProgressState::Refresh() {
    SetState(_lastState);
}

void LoadingProgressState::SetLoadingText(const std::string& text) {
    OnStatusChanged(text);
}

static const RegisteredService<LoadingProgressState> service;

} // namespace orvanta
