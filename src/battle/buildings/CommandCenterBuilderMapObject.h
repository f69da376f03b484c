/*
 * A base building that differs from the plain one in the object type it reports.
 */
#pragma once

#include "battle/buildings/BuilderMapObject.h"

namespace orvanta {

class CommandCenterBuilderMapObject : public BuilderMapObject {
public:
    ~CommandCenterBuilderMapObject() override;
    MapObjectType GetObjectType() const override { return MapObjectType::CommandCenter; }
};

} // namespace orvanta
