#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

class MapObject;

class BackPlateBuffRenderMgr { // plates under buffed buildings
public:
    void ValidateBackplateBuff(MapObject& mapObject); // makes its plates match its modules
    void UnRegisterBackplateBuff(MapObject& mapObject);
    std::vector<std::pair<std::string, Quaternion>> TryGetBackPlateBuffPrefabNameAndRotation(MapObject* mapObject);
    void ClearAll();
};

} // namespace orvanta
