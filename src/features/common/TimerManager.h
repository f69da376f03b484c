#pragma once

#include "engine/base/Callback.h"

namespace orvanta {

class Job;

// Calls back when the server's clock has reached a second. Watches once a frame.
class TimerManager {
public:
    enum class TimerDataType : int32_t { unspecified = 0, quest = 1, inboxMsg = 2 };
    struct TimerData {
        int32_t Id = 0;
        int32_t At = 0; // server seconds
        Callback<void()> Cb;
        TimerDataType Type{};
    };

    static TimerManager& Instance();
    ~TimerManager();

    // The first of an id and type stays.
    void Register(int32_t id, int32_t at, Callback<void()> cb, TimerDataType type);
    void Unregister(int32_t id); // the first of that id
    void ClearOfType(TimerDataType type);
    void Clear();

private:
    TimerManager();
    void CallDue();

    std::vector<TimerData> _timers; // earliest first
    Ref<Job> _waitingJob;
};

} // namespace orvanta
