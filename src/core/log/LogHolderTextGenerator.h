#pragma once

#include "engine/base/DateTime.h"

namespace orvanta {

class LogHolderProcessor;

// Builds the text that goes with support requests and crash reports.
class LogHolderTextGenerator {
public:
    explicit LogHolderTextGenerator(const LogHolderProcessor& holder) : _holder(holder) {}

    // The caller's own header lines are appended by `headerAppender`.
    std::string BuildLogsString(const std::function<void(std::string&)>& headerAppender = {}) const;
    static std::string SystemInfoData(); // the device's facts in one line

    static DateTime CreationDate(); // when the game started: the first call, which the log pipeline makes

private:
    const LogHolderProcessor& _holder;
};

} // namespace orvanta
