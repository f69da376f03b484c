#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

// Two taps hide the interface and free the camera, and two more bring both back.
class GUISwitcher : public Component {
public:
    ~GUISwitcher() override;
    void OnCreate() override;
    // Counts seconds.
    float DoubleTapInterval = 0.4f;
    void Tap();
    void GUISwitch();

private:
    // They hold for the camera while there is no interface.
    float _dragLerpSpeed = 0.5f, _pinchSpeed = 0.0005f;
    std::optional<float> _originalDragLerpSpeed, _originalPinchSpeed;
    float _lastTap = 0;
    BOOST_DESCRIBE_CLASS(GUISwitcher, (Component), (DoubleTapInterval, Tap), (), (_dragLerpSpeed, _pinchSpeed))
};

} // namespace orvanta
