#pragma once

#include "scripting/lua/MapObjectValueSourceBase.h"

namespace orvanta {

class LuaFunctions;

class MapObjectValueSource : public MapObjectValueSourceBase { // asks the scripts at every read; the info cards use it
public:
    explicit MapObjectValueSource(LuaFunctions& luaFunctions) : _luaFunctions(luaFunctions) {}
    MapObjectCache LoadConfig(const MapObject& mapObject, bool raw) override;
    MapObjectCache LoadConfig(MapObjectValueRequest& request) override;

private:
    LuaFunctions& _luaFunctions;
};

} // namespace orvanta
