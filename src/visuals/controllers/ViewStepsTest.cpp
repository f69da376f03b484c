/*
 * Checks small rules that the building views rely on: how a fill share picks a model stage, how a
 * level becomes a cannon's prefab name, how a seed shapes a bolt, and how the next clip is drawn.
 */
#include "visuals/controllers/ViewSteps.h"

#include "engine/scene/ContentTest.h"
#include "visuals/buildings/ResourceFillLevelObjectSpawner.h"
#include "visuals/cannon/CCWithCannonModuleVC.h"
#include "visuals/cannon/Lightning.h"

namespace orvanta {
namespace {

class BuildingViewsTest : public ContentTest {};

TEST_F(BuildingViewsTest, TheFillChoosesAStage) {
    // With three stages each covers a third, so 0.32 is still stage 0 and 0.34 is stage 1. Shares
    // outside 0 to 1 end at the first or last stage.
    for (const auto& [fill, stage] : {std::pair(-1.0f, 0), {0.32f, 0}, {0.34f, 1}, {0.99f, 2}, {1.0f, 2}, {7.0f, 2}})
        EXPECT_EQ(ResourceFillLevelObjectSpawner::StageOf(fill, 3), stage) << fill;
}

TEST_F(BuildingViewsTest, ALevelNamesItsCannon) {
    const auto names = New<CCModuleScriptableObjectPropHolder>();
    names->CCCannonModulePrefabNames = {"", "Own", ""};
    // An empty entry (0) or a level past the list (5) falls back to a name built from the level; a
    // negative level gives none.
    for (const auto& [level, name] : {std::pair(-1, ""), {0, "CCCannonModule_0"}, {1, "Own"}, {5, "CCCannonModule_5"}})
        EXPECT_EQ(names->GetModulePrefabNameByLevel(level), name);
    EXPECT_EQ(names->GetModuleInfoPrefabNameByLevel(1), "Own_forInfo");
}

TEST_F(BuildingViewsTest, ABoltOfOneSeedOnlyStretches) {
    const auto look = New<LightningPropertiesHolder>();
    look->Randomness = {1, 1, 0};
    look->CurveRandomness.AddKey(0, 1);
    Lightning& bolt = SceneObject::Create("Bolt").AddComponent<Lightning>();
    bolt.Properties = look.get();
    // Only the length differs, so point 2 lies halfway along each bolt, at 4 of 8 for the far one.
    const auto near = bolt.CalculateRandomPositions(7, 4, 4, 1), far = bolt.CalculateRandomPositions(7, 4, 8, 1);
    EXPECT_EQ(near.back(), (Vector3{0, 0, 4}));
    EXPECT_EQ(far[2], (Vector3{near[2].x, near[2].y, 4}));
    EXPECT_NE(near[2].x, bolt.CalculateRandomPositions(8, 4, 4, 1)[2].x);
}

TEST_F(BuildingViewsTest, AClipIsRepeatedOnlyWhereThereIsNoOther) {
    int32_t last = 3;
    EXPECT_EQ(PickAnother(3, 3, last), 3);
    for (const int32_t next : {4, 3, 4, 3}) EXPECT_EQ(PickAnother(3, 4, last), next);
}

} // namespace
} // namespace orvanta
