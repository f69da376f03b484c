#pragma once

#include "engine/scene/DataAsset.h"
#include "scripting/lua/MapObjectValueRequest.h"

namespace orvanta {

// Holds questions to try in the development tools.
class LuaRequestsHolder : public DataAsset {
public:
    ~LuaRequestsHolder() override;
    MapObjectValueRequest MapObjectRequest;
    HeroValueRequest HeroRequest;
    ZergValueRequest ZergRequest;
    BOOST_DESCRIBE_CLASS(LuaRequestsHolder, (), (MapObjectRequest, HeroRequest, ZergRequest), (), ())
};

} // namespace orvanta
