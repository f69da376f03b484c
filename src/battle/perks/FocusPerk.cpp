#include "battle/perks/FocusPerk.h"

#include "core/tasks/Job.h"

namespace orvanta {

FocusPerk::~FocusPerk() = default;

} // namespace orvanta
