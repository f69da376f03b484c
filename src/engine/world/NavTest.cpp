/*
 * Runs the navigation through its public calls: paths around obstacles, holes and areas, a map
 * that is removed and added again, and agents that walk, give way and stand on their surface. The
 * fixture registers one map per test through Build and takes it back when the test ends. Most
 * agent tests advance by frames, while path queries bring the mesh up to date themselves.
 */
#include "engine/motion/FrameOfTest.h"
#include "engine/scene/Transform.h"
#include "engine/world/NavAgent.h"
#include "engine/world/NavMesh.h"

namespace orvanta {

namespace {

NavOutline Square(const char* area, float half, float y = 0) {
    return {area, {{-half, y, -half}, {half, y, -half}, {half, y, half}, {-half, y, half}}};
}

struct NavTest : testing::Test {
    FrameOfTest Frames;
    int32_t Map = 0;
    std::vector<Vector3> Corners;

    NavData& Build(std::vector<NavOutline> outlines, std::vector<NavOutline> holes = {}) {
        NavData& data = Frames.Make<NavData>();
        data.SetOutlines(std::move(outlines));
        data.SetHoles(std::move(holes));
        // The number is kept for the destructor, so a second Build in one test would leave the
        // first map registered.
        Map = NavMesh::Add(&data);
        return data;
    }
    ~NavTest() override { NavMesh::Remove(Map); }

    NavAgent& Agent(const Vector3& place) {
        SceneObject& object = SceneObject::Create("Unit");
        object.GetTransform().SetPosition(place);
        NavAgent& agent = object.AddComponent<NavAgent>();
        agent.SetStoppingDistance(0.5f);
        return agent;
    }
    static float DistanceToLine(const Vector3& point, const Vector3& a, const Vector3& b) {
        Vector3 way = b - a;
        // The share is clamped to the piece between a and b, so a point beyond an end is measured
        // to that end. The lower bound avoids a division by zero when a and b coincide.
        float share = std::clamp(Dot(point - a, way) / std::max(Dot(way, way), 1e-6f), 0.0f, 1.0f);
        return Length(a + way * share - point);
    }
};

} // namespace

TEST_F(NavTest, PathsKeepClearOfManyNewObstaclesAndAreStraightWithoutThem) {
    Build({Square("GlobalMapNavigation", 60)});
    int32_t mask = 1 << NavMesh::AreaIndex("GlobalMapNavigation");
    std::vector<SceneObject*> obstacles;
    for (int32_t i = 0; i < 100; ++i) {
        SceneObject& object = SceneObject::Create("NAV_MASH_OBSTACLE");
        // Ten rows of ten, 8 apart, from -36 to 36: number 37 stands at x = 7 * 8 - 36 = 20 and z
        // = 3 * 8 - 36 = -12.
        object.GetTransform().SetPosition({float(i % 10) * 8 - 36, 0, float(i / 10) * 8 - 36});
        auto& obstacle = object.AddComponent<NavObstacle>();
        obstacle.SetRadius(1.5f);
        obstacle.SetHeight(4.5f);
        obstacles.push_back(&object);
    }
    Frames.Run(0.02f);
    const Vector3 from{-50, 0, -44}, to{50, 0, 41};
    ASSERT_TRUE(NavMesh::FindPath(from, to, mask, Corners));
    // Two corners would be a straight line, so more of them show that the path bends.
    EXPECT_GT(Corners.size(), 2u);
    EXPECT_LT(Length(Corners.front() - from), 0.01f);
    EXPECT_LT(Length(Corners.back() - to), 0.01f);
    for (SceneObject* obstacle : obstacles) {
        for (size_t i = 1; i < Corners.size(); ++i) {
            EXPECT_GT(DistanceToLine(obstacle->GetTransform().Position(), Corners[i - 1], Corners[i]), 1.5f);
        }
    }
    // A path that begins at half a unit from an obstacle does not begin in its hole.
    const Vector3 beside{-36 + 2, 0, -36};
    // The point is 2 from the centre of the first obstacle. The map is 120 wide, so its cells are
    // 0.12 and the cut reaches 1.5 + 0.5 - 0.24 = 1.76, which leaves the point on open ground.
    ASSERT_TRUE(NavMesh::FindPath(beside, to, mask, Corners));
    EXPECT_LT(Length(Corners.front() - beside), 0.05f);

    for (SceneObject* obstacle : obstacles) DestroyObject(obstacle);
    Frames.Run(0.02f);
    ASSERT_TRUE(NavMesh::FindPath(from, to, mask, Corners));
    // The tiles under the former obstacles have been rebuilt, and the straightened path keeps just
    // its two ends.
    EXPECT_EQ(Corners.size(), 2u);
}

TEST_F(NavTest, AreasAndHolesDecideWhereAPathLeads) {
    // The hole runs past the upper edge of the square, so the way round leads below z = -8. With
    // the agent radius of 0.5 taken from both sides, a strip from about -9.5 to -8.5 is left.
    Build({Square("DefaultBaseWalkable", 10), {"DefaultBaseRoad", {{10, 0, -1}, {20, 0, -1}, {20, 0, 1}, {10, 0, 1}}}},
          {{"", {{-1, 0, -8}, {1, 0, -8}, {1, 0, 20}, {-1, 0, 20}}}});
    int32_t walkable = 1 << NavMesh::AreaIndex("DefaultBaseWalkable"),
            road = 1 << NavMesh::AreaIndex("DefaultBaseRoad");
    ASSERT_TRUE(NavMesh::FindPath({-5, 0, 5}, {19, 0, 0}, walkable | road, Corners));
    EXPECT_GT(Corners.size(), 2u) << "around the hole";
    EXPECT_NEAR(Corners.back().x, 19, 0.1f);
    ASSERT_TRUE(NavMesh::FindPath({-5, 0, 5}, {19, 0, 0}, walkable, Corners));
    // The road is open ground too, so no margin is taken where it meets the square, and the
    // walkable part reaches to about x = 10.
    EXPECT_NEAR(Corners.back().x, 9.95f, 0.2f) << "the nearest point of what is allowed";
    // Neither area of this map has bit 20, so no start is found.
    EXPECT_FALSE(NavMesh::FindPath({0, 0, 0}, {1, 0, 0}, 1 << 20, Corners));
    EXPECT_EQ(NavMesh::AreaIndex("Sea"), -1);
    EXPECT_EQ(NavMesh::AgentTypeName(NavMesh::AgentTypeId(0)), "Humanoid");
}

TEST_F(NavTest, AMapThatComesBackKnowsTheObstaclesOfToday) {
    NavData& data = Build({Square("GlobalMapNavigation", 10)});
    SceneObject& rock = SceneObject::Create("Rock");
    rock.AddComponent<NavObstacle>().SetRadius(2);
    // No frame has to run in between, because the search updates the mesh first.
    ASSERT_TRUE(NavMesh::FindPath({-8, 0, 0}, {8, 0, 0}, -1, Corners));
    EXPECT_GT(Corners.size(), 2u);
    NavMesh::Remove(Map);
    DestroyObject(&rock);
    // This update runs while no map is registered, so the removal of the rock reaches no grid.
    // When the same grid comes back, it has to mark its former discs itself, or the hole would
    // remain.
    EXPECT_FALSE(NavMesh::FindPath({-8, 0, 0}, {8, 0, 0}, -1, Corners));
    Map = NavMesh::Add(&data);
    ASSERT_TRUE(NavMesh::FindPath({-8, 0, 0}, {8, 0, 0}, -1, Corners));
    EXPECT_EQ(Corners.size(), 2u);
}

TEST_F(NavTest, OfTwoAgentsHeadOnTheLowerNumberGoesAhead) {
    Build({Square("DefaultBaseWalkable", 10)});
    // The idle agent stands on the first one's line and keeps the default priority of 50, as does
    // the second.
    NavAgent &first = Agent({-6, 0, 0}), &second = Agent({6, 0, 0}), &idle = Agent({-2, 0, 0});
    first.SetAvoidancePriority(1);
    ASSERT_TRUE(first.GoTo({6, 0, 0}));
    ASSERT_TRUE(second.GoTo({-6, 0, 0}));
    float least = 100, aside = 0;
    // The limit of 400 steps of 0.02 is 8 seconds, while 11.5 units at a speed of 3.5 take a
    // little over 3.
    for (int32_t i = 0; i < 400 && (first.HasPath() || second.HasPath()); ++i) {
        Frames.Run(0.02f);
        least = std::min(least, Length(first.GetTransform().Position() - second.GetTransform().Position()));
        aside = std::max(aside, std::abs(first.GetTransform().Position().z));
    }
    EXPECT_FALSE(first.HasPath());
    EXPECT_FALSE(second.HasPath());
    // The goal at 6 less the stopping distance of 0.5.
    EXPECT_NEAR(first.GetTransform().Position().x, 5.5f, 0.1f);
    EXPECT_NEAR(second.GetTransform().Position().x, -5.5f, 0.3f);
    EXPECT_LT(aside, 0.05f) << "it goes straight on";
    EXPECT_GT(least, 0.8f);
    EXPECT_GT(std::abs(idle.GetTransform().Position().z), 0.5f) << "idle ones give way too";
}

TEST_F(NavTest, AnAgentStandsAboveItsOwnSurface) {
    Build({Square("DefaultBaseWalkable", 10), Square("DefaultBaseFlying", 10, 4)});
    // Both surfaces lie under this point, so the area mask is what picks the upper one.
    NavAgent& flyer = Agent({1, 6, 1});
    flyer.SetAreaMask(1 << NavMesh::AreaIndex("DefaultBaseFlying"));
    Frames.Run(0.02f);
    EXPECT_NEAR(flyer.GetTransform().Position().y, 4.0666f, 0.01f);
    flyer.SetBaseOffset(1.5f);
    flyer.GetTransform().SetEuler({0, 200, 0});
    Frames.Run(0.02f);
    // The base offset of 1.5 is added to the 4.0666 from before.
    EXPECT_NEAR(flyer.GetTransform().Position().y, 5.5666f, 0.01f);
    // Without a path the agent leaves the rotation as it was set.
    EXPECT_NEAR(flyer.GetTransform().Euler().y, 200, 0.01f);
    EXPECT_FALSE(flyer.GoTo({500, 0, 0}));

    // The goal has the height of the lower surface, yet the mask keeps the flyer on the upper one.
    ASSERT_TRUE(flyer.GoTo({1, 0, 9}));
    Time::SetScale(16);
    // Long steps end on the goal all the same.
    Frames.Run(0.3f, 4);
    EXPECT_FALSE(flyer.HasPath());
    // The goal at 9 less the stopping distance of 0.5; the way led along +z, which is a heading of
    // 0.
    EXPECT_NEAR(flyer.GetTransform().Position().z, 8.5f, 0.1f);
    EXPECT_NEAR(flyer.GetTransform().Euler().y, 0, 1);

    flyer.SetEnabled(false);
    flyer.GetTransform().SetPosition({0, 0, 0});
    Frames.Run(0.02f);
    // Once disabled, the agent is not lifted back to its surface and takes no goal.
    EXPECT_EQ(flyer.GetTransform().Position(), (Vector3{0, 0, 0}));
    EXPECT_FALSE(flyer.GoTo({1, 0, 1}));
}

} // namespace orvanta
