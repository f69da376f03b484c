#pragma once

#include "engine/scene/DataAsset.h"

namespace orvanta {

enum class BACKPLATE_TYPE_ENUM : int32_t { BASE = 0, HI_LVL_1 = 1, HI_LVL_2 = 2, HI_LVL_3 = 3 };
BOOST_DESCRIBE_ENUM(BACKPLATE_TYPE_ENUM, BASE, HI_LVL_1, HI_LVL_2, HI_LVL_3)

class BackPlateDescHolder : public DataAsset { // looks of the plates under buildings
public:
    using BACKPLATE_TYPE_ENUM = orvanta::BACKPLATE_TYPE_ENUM;
};

} // namespace orvanta
