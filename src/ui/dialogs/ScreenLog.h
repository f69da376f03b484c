#pragma once

#include "engine/base/Log.h"

namespace orvanta {

// The latest lines of the log as a text for the screen: errors in red, warnings in orange. Listens while it lives.
class ScreenLog : public LogSink {
public:
    static constexpr size_t DebugTextMaxLength = 4000; // characters
    ScreenLog();
    ~ScreenLog() override;
    void Write(const LogRecord& record) override;
    std::optional<std::string> TakeNews(); // the whole text, when it is another one than the last time

private:
    std::mutex _mutex;
    std::u32string _text;
    bool _hasNews = false;
};

} // namespace orvanta
