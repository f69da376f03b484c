#pragma once

#include "debug/benchmarks/PrewarmProfiler.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

// Each loads worlds that hold everything of one kind, and tells which assets were not prewarmed as they should be. The
// game is left with the last of these worlds, and sends no more commands until its next start.
class PrewarmChecks {
public:
    using Findings = PrewarmProfiler::Findings;
    using Check = Task<> (*)(CancellationToken token);
    static const std::array<std::pair<std::string_view, Check>, 6> All;
    static Task<Findings> Run(Check check, CancellationToken token);
};

} // namespace orvanta
