/*
 * A map object of the Decor type, with a prefab type of its own and an empty level text.
 */
#pragma once

#include "battle/buildings/BuilderMapObject.h"

namespace orvanta {

class Decor : public BuilderMapObject {
public:
    ~Decor() override;
    MapObjectType GetObjectType() const override { return MapObjectType::Decor; }
    ObjectPrefabType GetPrefabType() const override;
    std::string GetStringLevel() const override { return {}; }
};

} // namespace orvanta
