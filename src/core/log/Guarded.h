#pragma once

#include "core/log/zoLog.h"
#include "engine/base/Error.h"

namespace orvanta {

// One turn of a loop over records that came from outside: an error in it is logged and costs only this record.
void Guarded(const LogTag& that, std::string_view record, const auto& turn) {
    try {
        turn();
    } catch (const std::exception&) {
        zoLog::Error(that, std::string(record) + " is left out: " + ErrorMessage(std::current_exception()));
    }
}

} // namespace orvanta
