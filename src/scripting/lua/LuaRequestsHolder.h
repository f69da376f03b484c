#pragma once

#include "engine/scene/DataAsset.h"
#include "scripting/lua/MapObjectValueRequest.h"

namespace orvanta {

class LuaRequestsHolder : public DataAsset { // questions to try in the development tools
public:
    ~LuaRequestsHolder() override;
    MapObjectValueRequest MapObjectRequest;
    HeroValueRequest HeroRequest;
    ZergValueRequest ZergRequest;
    BOOST_DESCRIBE_CLASS(LuaRequestsHolder, (), (MapObjectRequest, HeroRequest, ZergRequest), (), ())
};

} // namespace orvanta
