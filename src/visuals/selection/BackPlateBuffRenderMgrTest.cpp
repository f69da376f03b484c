/*
 * Checks how many drawn objects the plates of two buildings need as their buffs and destroy state
 * change. It works on the helpers directly, without map objects, and counts scene objects by the
 * start of their name.
 */
#include "visuals/selection/BackPlateBuffRenderMgr.h"

#include "app/signals/BattleSignals.h"
#include "engine/scene/ContentTest.h"
#include "model/rules/TestGame.h"

namespace orvanta {
namespace {

class BuffPlates : public ContentTest {
protected:
    // Each material has one drawn object, however many buildings show it.
    static size_t Drawn() {
        size_t count = 0;
        for (const auto* filter : SceneObject::FindComponents<MeshFilter>(Search::WithInactive))
            count += filter->GetSceneObject().Name().starts_with("BackPlateBuff(");
        return count;
    }
};

TEST_F(BuffPlates, AllOfOneMaterialAreOneObjectAndADestroyedBuildingHasItsOwnLook) {
    // Both looks share one mesh and differ in material alone, so the counts below depend on
    // materials only.
    Write("settings/Other/BackPlateBuffDescHolder.json", R"({ "Class": "BackPlateBuffDescHolder",
        "BackplateCategoryList": [{ "CategoryName": "3x3", "BackplateBuffGroupList": [{ "Name": "damage",
            "Default": { "MeshRef": "Plate", "MaterialRef": "Gold" },
            "Destroyed": { "MeshRef": "Plate", "MaterialRef": "Soot" } }] }] })");
    Open();
    TestGame game("{}");
    game.signals.Declare<NewNotPoolGameObjectsSignal>();
    BackPlateBuffRenderMgr manager(game.queries);
    ASSERT_TRUE(manager.Holder());
    PlateBuffsHelper first("3x3", {}), second("3x3", {5, 0, 0});
    first.ValidateBuffs({"damage", "damage"}, manager);
    // No group is called "unknown", so it adds no drawn object: three filled slots on two
    // buildings still make one.
    second.ValidateBuffs({"damage", "unknown"}, manager);
    EXPECT_EQ(Drawn(), 1u);

    // The second building moves to Soot while the first keeps Gold, which makes two objects.
    second.OnChangeDestroyState(DESTROY_STATE_ENUM::DESTROYED, manager);
    EXPECT_EQ(Drawn(), 2u);
    // An empty list clears the first building, the last user of Gold, so only Soot is left.
    first.ValidateBuffs({}, manager);
    EXPECT_EQ(Drawn(), 1u);
    // The slots are emptied without the manager here, so the empty group is disposed by a call of
    // its own.
    second.RemoveAllBuffFromSlots();
    manager.DisposeEmptyGroups();
    EXPECT_EQ(Drawn(), 0u);
}

} // namespace
} // namespace orvanta
