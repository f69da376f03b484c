#pragma once

#include "scripting/lua/MapObjectValueSourceBase.h"

namespace orvanta {

class LuaFunctions;

// Asks the scripts at every read, as the info cards need it.
class MapObjectValueSource : public MapObjectValueSourceBase {
public:
    explicit MapObjectValueSource(LuaFunctions& luaFunctions) : _luaFunctions(luaFunctions) {}
    MapObjectCache LoadConfig(const MapObject& mapObject, bool raw) override;
    MapObjectCache LoadConfig(MapObjectValueRequest& request) override;

private:
    LuaFunctions& _luaFunctions;
};

} // namespace orvanta
