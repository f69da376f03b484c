/*
 * A building that reports the Resource object type and otherwise behaves as its base.
 */
#pragma once

#include "battle/buildings/BuilderMapObject.h"

namespace orvanta {

class StorageBuilderMapObject : public BuilderMapObject {
public:
    ~StorageBuilderMapObject() override;
    MapObjectType GetObjectType() const override { return MapObjectType::Resource; }
};

} // namespace orvanta
