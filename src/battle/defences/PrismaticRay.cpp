#include "battle/defences/PrismaticRay.h"

#include "core/tasks/Job.h"

namespace orvanta {

PrismaticRay::~PrismaticRay() = default;

} // namespace orvanta
