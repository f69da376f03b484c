#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class UIScrollItem;

// A row of a list shrinks to nothing, and the rows below it move up. It has its height back when the task ends.
Task<> CollapseRow(Handle<UIScrollItem> row, CancellationToken token);

} // namespace orvanta
