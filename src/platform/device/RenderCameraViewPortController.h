#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

// Beside a camera: on screens narrower than 3:2 it draws on a band of that shape in the middle.
class RenderCameraViewPortController : public Component {
public:
    void OnCreate() override;
    void OnRemoved() override;
    void ApplyViewport();
};

// Hears when the scene's camera is switched on and off, and records nothing yet.
class GAHelper : public Component {
public:
    void OnCreate() override;

private:
    void OnSceneCameraRotated(bool active) {}
};

class Image;

class Activity : public Component {
public:
    Handle<Image> image;
    // The lamp turns green or red.
    void SetActivity(bool active);
    BOOST_DESCRIBE_CLASS(Activity, (), (image), (), ())
};

class FacebookCanvasUtilities {
public:
    // The web page stays where it is while the wheel turns over the game.
    static void InsertScrollLock();
};

} // namespace orvanta
