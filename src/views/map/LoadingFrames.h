#pragma once

#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"

namespace orvanta {

// A map is made in many small pieces of work. They share frames, so that the player waits for the work alone, while
// the picture that covers it keeps moving.
class LoadingFrames {
public:
    Task<bool> Next(CancellationToken token) { // after a piece; whether the load has been cancelled
        constexpr float longest = 1 / 60.0f;   // seconds
        if (Time::Real() - _began < longest) co_return token.IsCancelled();
        const bool isCancelled = co_await Frame::Next(token).Quietly();
        _began = Time::Real();
        co_return isCancelled;
    }

private:
    float _began = Time::Real();
};

} // namespace orvanta
