#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class FakeSceneReplayStarter : public Component { // plays a replay in a scene that is only looked at
public:
    ~FakeSceneReplayStarter() override;
};

} // namespace orvanta
