#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class Material;
class Renderer;

class UniversalContainerHolder : public DataAsset { // what boxes and the seals on them can look like
public:
    ~UniversalContainerHolder() override;
    std::vector<Handle<Material>> ContainerMaterialsArr, TagMaterialsArr;

    // Both or none: a number without a material changes nothing.
    void SetupMaterials(Renderer* container, Renderer* tag, int32_t inContainerIndex, int32_t inTagIndex) const;

private:
    BOOST_DESCRIBE_CLASS(UniversalContainerHolder, (), (ContainerMaterialsArr, TagMaterialsArr), (), ())
};

class NotHarvesterUniversalContainer : public Component { // a box that nobody carries
public:
    ~NotHarvesterUniversalContainer() override;
    void SetupMaterials(int32_t inContainerIndex, int32_t inTagIndex);

private:
    Handle<orvanta::UniversalContainerHolder> UniversalContainerHolder;
    Handle<Renderer> ContainerRenderer, TagRenderer;
    BOOST_DESCRIBE_CLASS(NotHarvesterUniversalContainer, (Component), (), (),
                         (UniversalContainerHolder, ContainerRenderer, TagRenderer))
};

} // namespace orvanta
