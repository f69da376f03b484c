#pragma once

#include "engine/base/Maths.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/SceneObject.h"

namespace orvanta {

// Makes the ships behind the loading screen and the blur screen.
class SplashScreenUtilities {
public:
    struct ShipPlace {
        // Both are local. The rotation counts degrees.
        Vector3 Position, Rotation;
    };
    // The callback gets the ship alone; when there is none, nothing is called. "" is the player's own ship.
    static Task<Handle<SceneObject>> SetupShip(bool isPreloader, bool isBlurScreen, bool longTrail,
                                               int32_t shipCodeOverride, std::string shipTemplateName, ShipPlace place,
                                               CancellationToken token, Callback<void(SceneObject*)> callback);
    static void ReleaseShip(SceneObject* ship, bool in_getShipEnvObjFromPool);
};

} // namespace orvanta
