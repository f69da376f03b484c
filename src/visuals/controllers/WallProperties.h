#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class WallSegmentPropHolder_Base;

class WallProperties : public Component { // the five parts of a wall, in the order of the bits of its mask
public:
    ~WallProperties() override;

    Handle<WallSegmentPropHolder_Base> Holder;
    Handle<Transform> Tower, WallX, WallZ, LongWallX, LongWallZ;

    BOOST_DESCRIBE_CLASS(WallProperties, (Component), (Holder, Tower, WallX, WallZ, LongWallX, LongWallZ), (), ())
};

} // namespace orvanta
