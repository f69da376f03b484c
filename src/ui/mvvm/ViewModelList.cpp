/*
 * Keeps the two answers to a bad list index out of the list templates: one throws an
 * ArgumentError, the other logs an error and returns to its caller.
 */
#include "ui/mvvm/ViewModelList.h"

#include "core/log/zoLog.h"
#include "engine/base/Error.h"
#include "engine/base/text/Format.h"

namespace orvanta {

void ThrowOutOfRange(int32_t index, int32_t count) {
    throw ArgumentError("index", Format("Index {0} is outside a list of {1}", index, count));
}

void LogFocusOutOfRange(int32_t index, int32_t count) {
    zoLog::Error("ScrollItemDataViewList",
                 Format("FocusItem -> Index out of range, index: {0}, count: {1}", index, count));
}

} // namespace orvanta
