#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Gui.h"

namespace orvanta {

class FlyBy;
class GameCamera;

class WaypointHUD : public Component, public IGuiPass { // Its buttons help a developer to write the camera's flights.
public:
    inline static bool showWaypointHUD = false;
    bool IsFlyBy = true;

    void Construct(GameCamera& gameCamera, FlyBy& flyBy);
    void OnGui() override;

private:
    GameCamera* _gameCamera = nullptr;
    FlyBy* _flyBy = nullptr;
};

} // namespace orvanta
