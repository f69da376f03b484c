#pragma once

#include "engine/base/Maths.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/SceneObject.h"

namespace orvanta {

class SplashScreenUtilities { // the ships behind the loading screen and the blur screen
public:
    struct ShipPlace {
        Vector3 Position, Rotation; // local; degrees
    };
    // The callback gets the ship alone; when there is none, nothing is called. "" is the player's own ship.
    static Task<Handle<SceneObject>> SetupShip(bool isPreloader, bool isBlurScreen, bool longTrail,
                                               int32_t shipCodeOverride, std::string shipTemplateName, ShipPlace place,
                                               CancellationToken token, Callback<void(SceneObject*)> callback);
    static void ReleaseShip(SceneObject* ship, bool in_getShipEnvObjFromPool);
};

} // namespace orvanta
