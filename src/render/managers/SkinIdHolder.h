#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class SkinIdHolder : public DataAsset { // names a hero's skin for the effect of its death
public:
    ~SkinIdHolder() override;

    int32_t ID = 0;

    BOOST_DESCRIBE_CLASS(SkinIdHolder, (DataAsset), (ID), (), ())
};

} // namespace orvanta
