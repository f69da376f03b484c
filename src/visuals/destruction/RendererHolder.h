#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Renderer;

class RendererHolder : public Component { // on the models of a ruin: what turns like the turret did, and what burns
public:
    ~RendererHolder() override;

    Handle<Transform> RootTransform, VerticalRotationTransform;
    std::vector<Handle<Renderer>> AllRenderers;

    void Init(); // lists the active renderers below it

    BOOST_DESCRIBE_CLASS(RendererHolder, (Component), (RootTransform, VerticalRotationTransform, AllRenderers), (), ())
};

} // namespace orvanta
