// For tests that wait for real sockets: frames whose clock follows the machine's.
#pragma once

#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"

namespace orvanta {

class LiveFrames {
public:
    // In seconds. With a sanitizer a crowded machine needs more than ten to read all rules anew.
    static constexpr double Patience = 60;

    // Runs frames until the condition holds; false when that takes longer than the limit.
    template <class Condition> bool Until(Condition condition, double seconds = Patience) {
        const auto start = std::chrono::steady_clock::now();
        for (auto last = start; !condition();) {
            const auto now = std::chrono::steady_clock::now();
            if (now - start > std::chrono::duration<double>(seconds)) return false;
            _time.RunFrame(std::chrono::duration<float>(now - last).count());
            last = now;
            // This leaves the core to the other threads.
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
        return true;
    }

    template <class T> T Await(Task<T> task, double seconds = Patience) {
        if (!Until([&] { return !task.IsPending(); }, seconds)) throw TimeoutError("the test waited in vain");
        return task.Result();
    }

    void Run(int32_t frames, float seconds = 0.01f) { // each of them
        while (frames-- > 0) _time.RunFrame(seconds);
    }

private:
    ManualTime _time;
};

} // namespace orvanta
