#pragma once

#include "engine/scene/DataAsset.h"

namespace orvanta {

class Material;
class Renderer;

class UniversalContainerPropHolder : public DataAsset { // what boxes and the seals on them can look like
public:
    ~UniversalContainerPropHolder() override;
    std::vector<Handle<Material>> TagMaterialsArr, ContainerMaterialsArr;

    // Both or none: a number without a material changes nothing.
    void SetupMaterials(Renderer* container, Renderer* tag, int32_t inContainerIndex, int32_t inTagIndex) const;

private:
    BOOST_DESCRIBE_CLASS(UniversalContainerPropHolder, (DataAsset), (TagMaterialsArr, ContainerMaterialsArr), (), ())
};

} // namespace orvanta
