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

class GAHelper : public Component { // hears when the scene's camera is switched on and off; nothing is recorded yet
public:
    void OnCreate() override;

private:
    void OnSceneCameraRotated(bool active) {}
};

class Image;

class Activity : public Component { // a lamp of the debug widgets
public:
    Handle<Image> image;
    void SetActivity(bool active); // green or red
    BOOST_DESCRIBE_CLASS(Activity, (), (image), (), ())
};

class FacebookCanvasUtilities {
public:
    static void InsertScrollLock(); // the web page stays where it is while the wheel turns over the game
};

} // namespace orvanta
