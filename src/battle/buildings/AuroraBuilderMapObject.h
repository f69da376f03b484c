/*
 * Declares a building whose site, bubble and rally point are placed by its own rules instead of
 * those of BuilderMapObject. The static functions take a level, so a site can be placed without an
 * object; the overrides feed them the current level.
 */
#pragma once

#include "battle/buildings/BuilderMapObject.h"

namespace orvanta {

class AuroraBuilderMapObject : public BuilderMapObject { // lets the ship build further perks
public:
    // Added to the building's fixed position, and not dependent on the level.
    static constexpr Vector3 UPGRADE_BUBBLE_POSIRION_OFFSET{1, 0.75f, 0.5f};
    ~AuroraBuilderMapObject() override;

    // Each level adds one part, and the building site stands around that part.
    static Vector3 GetAuroraBuildsiteScale(int32_t level);
    static Vector3 GetAuroraBuildsiteLocalOffset(int32_t level);
    static Vector3 GetAuroraBuildsiteLocalOffsetForStoreSubscription(const SceneObject* in_renderObj, int32_t level);
    std::optional<Names> GetAvailableUnits() const;
    bool CanBeUpgraded(); // a lack of resources does not count
    // Makes the next CanBeUpgraded run its check again.
    void ResetCanBeUpgraded() { _canBeUpgraded.reset(); }
    bool IsUpgraded() const { return NewLevelIsApplied(); }

    void ReleaseGameObject(bool immediate, bool forceDelete = false) override;
    bool CanBeAddedToConumeResourceObj() const override { return false; }
    Vector3 GetBSLocalScale() const override { return GetAuroraBuildsiteScale(GetLevel()); }
    Vector3 GetBSLocalOffset() const override { return GetAuroraBuildsiteLocalOffset(GetLevel()); }
    Vector3 GetUpgradeBubblePosition() const override { return GetFixedPosition() + UPGRADE_BUBBLE_POSIRION_OFFSET; }
    Int2 UpdateRallyPosition(Int2 rallyPosition, bool setWithinWalkableBorders) const override;
    std::string GetCodeForRendererInfo() const override { return CodeOfAppliedLevel(); }
    bool CanHaveSelection() const override { return false; }

private:
    // Empty until CanBeUpgraded is asked, and again after a reset. Empty means unknown, which is
    // not the same as false.
    std::optional<bool> _canBeUpgraded;
};

} // namespace orvanta
