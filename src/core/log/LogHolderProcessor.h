#pragma once

#include "core/collections/CircularBuffer.h"
#include "engine/base/Log.h"

namespace orvanta {

struct LogRec {
    float TimeFromStart = 0; // seconds, as last read on the main thread
    std::string Message;     // exactly the console's line
    int32_t Frames = 0;
};

struct LogHolderOptions {
    uint32_t LogLimit = 2000;
    uint32_t InterestingLogLimit = 2000;
    LogLevel MinInterestingLogLevel = LogLevel::Information;
};

// Keeps the latest lines in memory, debug lines apart: a burst of them never pushes out a warning.
class LogHolderProcessor : public LogSink {
public:
    LogHolderProcessor(const LoggerFactory& factory, const LogHolderOptions& options);
    void Write(const LogRecord& record) override;

    std::vector<LogRec> Records() const; // of both rings: the plain one first, each from old to new

private:
    const LoggerFactory& _factory;
    const LogLevel _minInterestingLogLevel;
    mutable std::mutex _lock;
    float _lastSeconds = 0;
    int32_t _lastFrame = 0;
    CircularBuffer<LogRec> _logsBuffer, _interestingLogsBuffer;
};

} // namespace orvanta
