#pragma once

#include "engine/base/Log.h"

namespace orvanta {

// The latest lines of the log as a text for the screen: errors in red, warnings in orange. Listens while it lives.
class ScreenLog : public LogSink {
public:
    // Counts characters.
    static constexpr size_t DebugTextMaxLength = 4000;
    ScreenLog();
    ~ScreenLog() override;
    void Write(const LogRecord& record) override;
    // Gives the whole text when it is another one than the last time.
    std::optional<std::string> TakeNews();

private:
    std::mutex _mutex;
    std::u32string _text;
    bool _hasNews = false;
};

} // namespace orvanta
