/*
 * Declares a component that ties two renderers to the prop holder that dresses them. The handles
 * are private but listed in the class description, so code that reads it can reach them by name.
 */
#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class Renderer;
class UniversalContainerPropHolder;

class NotHarvesterUniversalContainer : public Component { // a box that nobody carries
public:
    ~NotHarvesterUniversalContainer() override;
    void SetupMaterials(int32_t inContainerIndex, int32_t inTagIndex);

private:
    Handle<UniversalContainerPropHolder> UniversalContainerHolder;
    Handle<Renderer> ContainerRenderer, TagRenderer;
    BOOST_DESCRIBE_CLASS(NotHarvesterUniversalContainer, (Component), (), (),
                         (UniversalContainerHolder, ContainerRenderer, TagRenderer))
};

} // namespace orvanta
