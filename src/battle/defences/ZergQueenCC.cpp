#include "battle/defences/ZergQueenCC.h"

#include "core/tasks/Job.h"

namespace orvanta {

ZergQueenCC::~ZergQueenCC() = default;

} // namespace orvanta
