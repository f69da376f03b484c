#pragma once

#include "engine/draw/Fwd.h"
#include "engine/scene/DataAsset.h"
#include "engine/scene/assets/AssetCatalogue.h"

namespace orvanta {

enum class BACKPLATE_TYPE_ENUM : int32_t { BASE = 0, HI_LVL_1 = 1, HI_LVL_2 = 2, HI_LVL_3 = 3 };
BOOST_DESCRIBE_ENUM(BACKPLATE_TYPE_ENUM, BASE, HI_LVL_1, HI_LVL_2, HI_LVL_3)

enum class BACKPLATE_STATE_ENUM : int32_t { DEFAULT = 0, DESTROYED = 1 };

struct BackplateDesc {
    AssetReference<Mesh> MeshRef;
    AssetReference<Material> MaterialRef, LowQualityMaterialRef;
};
BOOST_DESCRIBE_STRUCT(BackplateDesc, (), (MeshRef, MaterialRef, LowQualityMaterialRef))

struct BackplateGroup {
    BACKPLATE_TYPE_ENUM Type{};
    std::string PlatformPrefabName; // the building flies on it while it is dragged
    BackplateDesc Default, Destroyed;
    std::vector<BackplateDesc> DefaultAdditionalVariants, DestroyedAdditionalVariants; // used from two on
};
BOOST_DESCRIBE_STRUCT(BackplateGroup, (),
                      (Type, PlatformPrefabName, Default, Destroyed, DefaultAdditionalVariants,
                       DestroyedAdditionalVariants))

struct BackplateCategory {
    std::string CategoryName; // "3x3" for all objects of height 3
    std::vector<BackplateGroup> BackplateGroupList;
};
BOOST_DESCRIBE_STRUCT(BackplateCategory, (), (CategoryName, BackplateGroupList))

class BackPlateDescHolder : public DataAsset { // looks of the plates under the buildings of one land
public:
    using BACKPLATE_TYPE_ENUM = orvanta::BACKPLATE_TYPE_ENUM;
    using BACKPLATE_STATE_ENUM = orvanta::BACKPLATE_STATE_ENUM;
    ~BackPlateDescHolder() override;

    std::vector<BackplateCategory> BackplateCategoryList;
    Handle<TextAsset> CustomPlateMap; // lines such as "20100/Wall": a code or class id, and its category
    BOOST_DESCRIBE_CLASS(BackPlateDescHolder, (DataAsset), (BackplateCategoryList, CustomPlateMap), (), ())
};

} // namespace orvanta
