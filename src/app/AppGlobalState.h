/*
 * Holds which state the app is in, with Loading as the first.
 */
#pragma once

namespace orvanta {

enum class AppState : int32_t {
    Loading = 0,
    FatalError = 1,
    Builder = 2,
    Battle = 3,
    Replay = 4,
    Visit = 5,
    BaseEditor = 6
};

class AppGlobalState {
public:
    orvanta::AppState AppState = orvanta::AppState::Loading;
};

} // namespace orvanta
