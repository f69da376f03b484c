/*
 * Declares the bay that buffs its surroundings and the size of the circle shown for its range.
 */
#pragma once

#include "battle/buildings/BuilderMapObject.h"

namespace orvanta {

class DronBayHpBuff;

class DronBayBuilderMapObject : public BuilderMapObject { // raises the hit points of what stands around it
public:
    static constexpr std::string_view SelectorPrefabCode = "DronBaySelector";
    // Defined in the source file, as the unique_ptr below needs the complete DronBayHpBuff there.
    DronBayBuilderMapObject();
    ~DronBayBuilderMapObject() override;

    void RemoveBuffsDivenToOtherObjects(int64_t time) override;
    void AddBuffsToOtherObjects(const MapObjectGrid& mapObjectsByPosition, int32_t lowBorder, int32_t highBorder,
                                int32_t mapOffset, int64_t time) override;
    // The range counts on both sides of the middle cell: a range of 3 gives 7.
    float GetMaxDiameter() const override { return static_cast<float>(DroneBayBuffRange() * 2 + 1); }
    float GetMinDiameter() const override { return 0; }
    std::string GetRadiusPrefabCode() const override { return std::string(SelectorPrefabCode); }

private:
    std::unique_ptr<DronBayHpBuff> _buff;
};

} // namespace orvanta
