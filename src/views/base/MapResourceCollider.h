#pragma once

#include "engine/scene/Component.h"
#include "visuals/camera/ISelectableSceneObject.h"

namespace orvanta {

// A tap on a field of minerals or uranium beside the home base tells about that resource.
class MapResourceCollider : public Component, public ISelectableSceneObject {
public:
    enum class Resource : int32_t { Mineral = 0, Uranium = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(Resource, Mineral, Uranium)

    bool OnHit() override;

private:
    Resource _resource = Resource::Mineral;
    BOOST_DESCRIBE_CLASS(MapResourceCollider, (Component), (), (), (_resource))
};

} // namespace orvanta
