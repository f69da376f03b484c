#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Maths.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class TolvanePhisxHandTuneForceDesc;

// What a building falls apart into. The pieces are named by their paths: the pool knows them under these.
class BuildingDestroyDescHolder : public DataAsset {
public:
    enum class JOLTING_PRESET_ENUM : int32_t { NONE = 0, LITTLE, MID, BIG };
    BOOST_DESCRIBE_NESTED_ENUM(JOLTING_PRESET_ENUM, NONE, LITTLE, MID, BIG)
    struct Tr {
        Vector3 Position, Rotation; // the second in degrees

        BOOST_DESCRIBE_CLASS(Tr, (), (Position, Rotation), (), ())
    };
    struct Parts {
        std::string PartTransformName, PartVfxAssetName;
        Tr PartVfxTr; // on its piece

        BOOST_DESCRIBE_CLASS(Parts, (), (PartTransformName, PartVfxAssetName, PartVfxTr), (), ())
    };
    struct JoltProperties {
        float effectTime, amplitude;
    };
    static constexpr std::array<JoltProperties, 4> JoltPropertiesVariantList{{{0, 0}, {1, 1}, {1, 2}, {1, 3}}};

    ~BuildingDestroyDescHolder() override;

    Handle<TolvanePhisxHandTuneForceDesc> PhysxForceDesc;
    std::string BaseAssetName, UpPartAssetName, ExplosionVfxAssetName; // ruin, debris, blast; each may be empty
    Tr ExplosionVfxTr;
    JOLTING_PRESET_ENUM JoltingPreset = JOLTING_PRESET_ENUM::NONE;
    std::vector<Parts> PartsFireTrailVfx; // one for each piece of debris

    BOOST_DESCRIBE_CLASS(BuildingDestroyDescHolder, (DataAsset),
                         (PhysxForceDesc, BaseAssetName, UpPartAssetName, ExplosionVfxAssetName, ExplosionVfxTr,
                          JoltingPreset, PartsFireTrailVfx),
                         (), ())
};

} // namespace orvanta
