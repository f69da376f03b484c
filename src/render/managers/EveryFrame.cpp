/*
 * Calls the step once per frame until the token is cancelled; a std::exception is logged, anything
 * else thrown ends the loop.
 */
#include "render/managers/EveryFrame.h"

#include "core/log/zoLog.h"

namespace orvanta {

Task<> EveryFrame(Callback<void(float)> step, CancellationToken token, FramePhase phase) {
    while (!co_await Frame::Next(token, phase).Quietly() && !token.IsCancelled()) {
        try {
            step(Time::Delta());
        } catch (const std::exception&) {
            zoLog::Error(std::current_exception());
        }
    }
}

} // namespace orvanta
