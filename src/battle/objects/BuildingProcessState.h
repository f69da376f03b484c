#pragma once

#include "battle/ai/ObjectStateBase.h"

namespace orvanta {

class BuildingProcessState : public ObjectStateBase {}; // it is under construction

} // namespace orvanta
