#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class RendererVisibilityObserver : public Component { // tells when its collider enters or leaves the map's picture
public:
    ~RendererVisibilityObserver() override;
    void OnLateFrame() override;

    Event<bool> VisibleChanged;

    void SetVisible(bool visible);
    void OnVisibleChanged() { VisibleChanged(_visible); }

private:
    bool _visible = false;

    BOOST_DESCRIBE_CLASS(RendererVisibilityObserver, (Component), (), (), ())
};

} // namespace orvanta
