#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"

namespace orvanta {

class FlyBy : public Component { // the flight over the base that begins the game
public:
    Task<> LoadCutscene(std::string name, CancellationToken token);
    Task<> PlayAsync(CancellationToken token);
};

} // namespace orvanta
