/*
 * Renders a record to its final text, files it by level into one of two rings and stamps it with
 * the time and frame last read on the main thread. Records copies both rings out under the same
 * lock.
 */
#include "core/log/LogHolderProcessor.h"

#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"

namespace orvanta {

LogHolderProcessor::LogHolderProcessor(const LoggerFactory& factory, const LogHolderOptions& options)
    : _factory(factory)
    , _minInterestingLogLevel(options.MinInterestingLogLevel)
    , _logsBuffer(options.LogLimit)
    , _interestingLogsBuffer(options.InterestingLogLimit) {}

void LogHolderProcessor::Write(const LogRecord& record) {
    // Rendered before the lock is taken, so threads wait for each other only while a line is
    // stored.
    std::string message = _factory.Render(record);
    const std::lock_guard guard(_lock);
    // Lines from other threads take the stamp of the main thread's latest line, or zeros before
    // there is one.
    if (Frame::IsMainThread()) {
        _lastSeconds = Time::Real();
        _lastFrame = Time::FrameNumber();
    }
    auto& ring = record.level < _minInterestingLogLevel ? _logsBuffer : _interestingLogsBuffer;
    ring.Enqueue({_lastSeconds, std::move(message), _lastFrame});
}

std::vector<LogRec> LogHolderProcessor::Records() const {
    const std::lock_guard guard(_lock);
    std::vector<LogRec> records;
    records.reserve(static_cast<size_t>(_logsBuffer.Count() + _interestingLogsBuffer.Count()));
    for (const auto* ring : {&_logsBuffer, &_interestingLogsBuffer}) {
        for (const LogRec& record : *ring) {
            records.push_back(record);
        }
    }
    return records;
}

} // namespace orvanta
