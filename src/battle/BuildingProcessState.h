#pragma once

#include "battle/ObjectStateBase.h"

namespace orvanta {

class BuildingProcessState : public ObjectStateBase {}; // it is under construction

} // namespace orvanta
