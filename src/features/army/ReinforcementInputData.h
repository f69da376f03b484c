#pragma once

#include "engine/base/Event.h"

namespace orvanta {

struct ReinforcementInputData { // what the army's management is opened for
    enum class VisualMode : int32_t { None = 0, SquadWar = 1 };
    enum class DestroyType : int32_t { None = 0, Attack = 1 };

    VisualMode Mode = VisualMode::None;
    Callback<void(DestroyType)> DestroyCallback;
};

} // namespace orvanta
