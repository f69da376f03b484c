#include "battle/defences/WallMapObject.h"

#include "core/tasks/Job.h"

namespace orvanta {

WallMapObject::~WallMapObject() = default;

} // namespace orvanta
