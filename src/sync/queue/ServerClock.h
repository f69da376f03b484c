#pragma once

namespace orvanta {

// The server's time, on which all rules run. An answer sets it; in between it follows the device's own counter, faster
// in a replay that is played faster. Before the first answer it is the time since the program started.
class ServerClock {
public:
    virtual ~ServerClock();
    // Counts milliseconds.
    int64_t ServerTime() const { return _lastServerTime + _timeSinceLastSync2; }
    int32_t ServerTimeSec() const { return static_cast<int32_t>(ServerTime() / 1000); }
    // The result is negative when the moment is past.
    int32_t secondsFrom(int32_t at) const { return at - ServerTimeSec(); }

    // It is called once a frame.
    void IncrementServerTime();
    // Counts the real milliseconds between the last two of these calls.
    int64_t ServerDeltaTime() const { return _difference; }
    void UpdateServerTime(int64_t time);
    // It sets the time whatever the switch says.
    void UpdateServerTimeTESTONLY(int64_t time);
    void ResetSyncTime();
    static inline bool DontUpdateServerTimeTESTONLY = false;

protected:
    virtual int32_t GameSpeed() const = 0;

private:
    int64_t _lastServerTime = 0;
    // Counts seconds of real time.
    float _lastSyncTime = 0;
    // They count real milliseconds.
    int64_t _timeSinceLastSync = 0, _previousTimeSinceLastSync = 0, _difference = 0;
    // Counts game milliseconds.
    int64_t _timeSinceLastSync2 = 0;
};

} // namespace orvanta
