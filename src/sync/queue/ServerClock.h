#pragma once

namespace orvanta {

// The server's time, on which all rules run. An answer sets it; in between it follows the device's own counter, faster
// in a replay that is played faster. Before the first answer it is the time since the program started.
class ServerClock {
public:
    virtual ~ServerClock();
    int64_t ServerTime() const { return _lastServerTime + _timeSinceLastSync2; } // milliseconds
    int32_t ServerTimeSec() const { return static_cast<int32_t>(ServerTime() / 1000); }
    int32_t secondsFrom(int32_t at) const { return at - ServerTimeSec(); } // negative when it is past

    void IncrementServerTime();                             // once a frame
    int64_t ServerDeltaTime() const { return _difference; } // real milliseconds between the last two of these
    void UpdateServerTime(int64_t time);
    void UpdateServerTimeTESTONLY(int64_t time); // whatever the switch says
    void ResetSyncTime();
    static inline bool DontUpdateServerTimeTESTONLY = false;

protected:
    virtual int32_t GameSpeed() const = 0;

private:
    int64_t _lastServerTime = 0;
    double _lastSyncTime = 0;                                                        // seconds of real time
    int64_t _timeSinceLastSync = 0, _previousTimeSinceLastSync = 0, _difference = 0; // real milliseconds
    int64_t _timeSinceLastSync2 = 0;                                                 // game milliseconds
};

} // namespace orvanta
