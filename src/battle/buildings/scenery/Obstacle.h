/*
 * A map object of the Obstacle type with an empty level text, which asks to be left out of the
 * resource change sound.
 */
#pragma once

#include "battle/buildings/BuilderMapObject.h"

namespace orvanta {

class Obstacle : public BuilderMapObject {
public:
    ~Obstacle() override;
    MapObjectType GetObjectType() const override { return MapObjectType::Obstacle; }
    ObjectPrefabType GetPrefabType() const override;
    void UpdateProgressBubble() override;
    std::string GetStringLevel() const override { return {}; }
    bool IgnoreResChangedSound() const override { return true; }
};

} // namespace orvanta
