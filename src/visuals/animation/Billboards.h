#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

// Components that turn their object to the map's camera, or with UnscaledDeltaTime to that of models in forms.

const Transform* ViewerOf(bool inForms); // none while there is no such camera

class LookAtTransform : public Component { // parallel to the screen
public:
    ~LookAtTransform() override;
    void OnFrame() override;

    bool UnscaledDeltaTime = false;

    void SetGuiMode(bool enable) { UnscaledDeltaTime = enable; }

    BOOST_DESCRIBE_CLASS(LookAtTransform, (Component), (UnscaledDeltaTime), (), ())
};

class BillboardTransform : public Component { // about the vertical
public:
    ~BillboardTransform() override;
    void OnFrame() override;

    bool UnscaledDeltaTime = false;

    BOOST_DESCRIBE_CLASS(BillboardTransform, (Component), (UnscaledDeltaTime), (), ())
};

class BillboardByAxisZTransform : public Component { // about its own length: for beams
public:
    ~BillboardByAxisZTransform() override;
    void OnFrame() override;

    bool UnscaledDeltaTime = false, UseLocalRotation = false;

    BOOST_DESCRIBE_CLASS(BillboardByAxisZTransform, (Component), (UnscaledDeltaTime, UseLocalRotation), (), ())
};

class LookAtSingleAxis : public Component { // the eye turns about the parent's up axis
public:
    ~LookAtSingleAxis() override;
    void OnFrame() override;

    Handle<Transform> TrEye, TrParent;

    BOOST_DESCRIBE_CLASS(LookAtSingleAxis, (Component), (TrEye, TrParent), (), ())
};

} // namespace orvanta
