/*
 * Checks that a squad war map shows the planes of the regions that have a member and hides the
 * other planes of that side. It builds a small scene with some odd names, runs Init once, then
 * hands over member lists of changing length and looks at which objects are active.
 */
#include "visuals/squadwar/SquadWarRegionsVC.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/SceneTest.h"
#include "engine/scene/TextAsset.h"
#include "engine/scene/Transform.h"
#include "sync/records/SquadWarMember.h"
#include "visuals/squadwar/SquadWarAsteroid.h"

namespace orvanta {
namespace {

class SquadWarRegionsVCTest : public SceneTest {};

TEST_F(SquadWarRegionsVCTest, RegionsWithoutAMemberAreHidden) {
    SceneObject& root = SceneObject::Create("map");
    for (const char* name : {"region_0_plane", "region_0_vertical", "region_1_plane", "region_2_plane",
                             "region_enemy_0_plane", "region_broken", "lamp"})
        SceneObject::Create(name, &root.GetTransform()).AddComponent<MeshRenderer>();
    auto& map = root.AddComponent<SquadWarRegionsVC>();
    map.RegionRootTr = &root.GetTransform();
    // Region 1 has a centre with a single coordinate and region 2 has none, yet region 1 must
    // still be shown once it has a member.
    const std::string centres = R"({"regions": [{"pointIndex": 0, "pos": [1, 2, 3]}, {"pointIndex": 1, "pos": [1]}],
                                    "enemy_regions": []})";
    map.RegionCenterConfigTxt = &NewObject<TextAsset>(Bytes(centres.begin(), centres.end()));
    map.Init();

    const std::vector<SquadWarRegionsVC::Member> members(2, {New<SquadWarMember>(), nullptr});
    // The lists grow and shrink again, so region 1 has to go off, on and off.
    for (const size_t count : {1, 2, 1}) {
        map.InitOneSideRegionData({}, std::span(members).first(count), SquadWarRegionsVC::Side::ALLY);
        for (size_t i = 0; i < 3; ++i)
            EXPECT_EQ(
                root.GetTransform().FindChild("region_" + std::to_string(i) + "_plane")->GetSceneObject().ActiveSelf(),
                i < count);
    }
    EXPECT_TRUE(root.GetTransform().FindChild("region_enemy_0_plane")->GetSceneObject().ActiveSelf());
    EXPECT_FALSE(root.GetTransform().FindChild("region_0_vertical")->GetSceneObject().ActiveSelf());
    DestroyObject(map.RegionCenterConfigTxt);
}

} // namespace
} // namespace orvanta
