#pragma once

#include "engine/base/Describe.h"

namespace orvanta {

// Which map the camera shows. SplashScreen is the scene behind the loading screen.
enum class CameraMode : int32_t {
    Normal = 0,
    Asteroids,
    RuzozAsteroids,
    SquadWar,
    RuzozBase,
    RuzozZiggurat,
    Space,
    SplashScreen,
    Preloader
};
BOOST_DESCRIBE_ENUM(CameraMode, Normal, Asteroids, RuzozAsteroids, SquadWar, RuzozBase, RuzozZiggurat, Space,
                    SplashScreen, Preloader)

} // namespace orvanta
