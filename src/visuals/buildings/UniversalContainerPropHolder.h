#pragma once

#include "engine/scene/DataAsset.h"

namespace orvanta {

class Material;

class UniversalContainerPropHolder : public DataAsset { // The materials of containers, and of their emblems.
public:
    ~UniversalContainerPropHolder() override;

    std::vector<Handle<Material>> TagMaterialsArr, ContainerMaterialsArr;

    BOOST_DESCRIBE_CLASS(UniversalContainerPropHolder, (DataAsset), (TagMaterialsArr, ContainerMaterialsArr), (), ())
};

} // namespace orvanta
