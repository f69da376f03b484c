#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class GUISwitcher : public Component { // two taps hide the interface and free the camera, two more bring both back
public:
    ~GUISwitcher() override;
    void OnCreate() override;
    float DoubleTapInterval = 0.4f; // seconds
    void Tap();
    void GUISwitch();

private:
    float _dragLerpSpeed = 0.5f, _pinchSpeed = 0.0005f; // of the camera, without interface
    std::optional<float> _originalDragLerpSpeed, _originalPinchSpeed;
    float _lastTap = 0;
    BOOST_DESCRIBE_CLASS(GUISwitcher, (Component), (DoubleTapInterval, Tap), (), (_dragLerpSpeed, _pinchSpeed))
};

} // namespace orvanta
