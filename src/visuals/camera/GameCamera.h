#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace orvanta {

class CameraViewControl;
class Camera;
class CameraDragControl;
class CameraHeightControl;

enum class CameraMode : int32_t {
    Normal = 0,
    Asteroids = 1,
    RuzozAsteroids = 2,
    SquadWar = 3,
    RuzozBase = 4,
    RuzozZiggurat = 5,
    Space = 6,
    SplashScreen = 7, // behind the loading screen
    Preloader = 8
};
BOOST_DESCRIBE_ENUM(CameraMode, Normal, Asteroids, RuzozAsteroids, SquadWar, RuzozBase, RuzozZiggurat, Space,
                    SplashScreen, Preloader)

class GameCamera : public Component { // the rig through which all maps are seen
public:
    CameraViewControl* ViewControl() const;
    CameraMode GameCameraMode() const;
    bool IsTutorMode() const; // a close view for scripted scenes
    void EnableTutorMode();
    void DisableTutorMode();
    void LockCamera(); // no touches reach it
    void UnlockCamera();
    Event<CameraMode, CameraMode> BeforeCameraModeChanged; // old, new
    CameraDragControl* DragControl() const;
    CameraHeightControl* HeightControl() const;
    Camera* MainCamera() const;
    Camera* BubblesCamera() const; // of the bubbles over the map
};

} // namespace orvanta
