#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

// They turn their object to the map's camera. With UnscaledDeltaTime, it is the one that draws models for forms.

// Gives none while there is no such camera.
const Transform* ViewerOf(bool inForms);

// Keeps its object parallel to the screen.
class LookAtTransform : public Component {
public:
    ~LookAtTransform() override;
    void OnFrame() override;

    bool UnscaledDeltaTime = false;

    void SetGuiMode(bool enable) { UnscaledDeltaTime = enable; }

    BOOST_DESCRIBE_CLASS(LookAtTransform, (Component), (UnscaledDeltaTime), (), ())
};

// Turns its object about the vertical.
class BillboardTransform : public Component {
public:
    ~BillboardTransform() override;
    void OnFrame() override;

    bool UnscaledDeltaTime = false;

    BOOST_DESCRIBE_CLASS(BillboardTransform, (Component), (UnscaledDeltaTime), (), ())
};

// Turns its object about its own length, as beams need it.
class BillboardByAxisZTransform : public Component {
public:
    ~BillboardByAxisZTransform() override;
    void OnFrame() override;

    bool UnscaledDeltaTime = false, UseLocalRotation = false;

    BOOST_DESCRIBE_CLASS(BillboardByAxisZTransform, (Component), (UnscaledDeltaTime, UseLocalRotation), (), ())
};

// Is an eye that turns about the parent's up axis.
class LookAtSingleAxis : public Component {
public:
    ~LookAtSingleAxis() override;
    void OnFrame() override;

    Handle<Transform> TrEye, TrParent;

    BOOST_DESCRIBE_CLASS(LookAtSingleAxis, (Component), (TrEye, TrParent), (), ())
};

} // namespace orvanta
