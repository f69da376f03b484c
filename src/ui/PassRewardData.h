#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class PassRewardDataItem : public RefCounted {}; // one reward as screens show it
class PassRewardData : public RefCounted {};     // a step of a pass with its rewards

} // namespace orvanta
