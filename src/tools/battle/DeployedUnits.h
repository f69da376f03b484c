#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class DeployedUnits : public RefCounted {}; // one row of the unit lists: a kind of unit, how many went and how many fell

} // namespace orvanta
