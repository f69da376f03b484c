/*
 * Checks the geometry of aiming and flying against numbers worked out by hand: where a shot meets
 * its target, how far a gun beside its axis turns, and how an arc follows a target that moves.
 */
#include "engine/scene/SceneTest.h"
#include "engine/scene/Transform.h"
#include "visuals/projectiles/RotateTransformToTargetHelper.h"
#include "visuals/projectiles/TargetPositionProvider.h"
#include "visuals/projectiles/TolvaneMovementAlgorithms.h"

namespace orvanta {
namespace {

class ProjectilesTest : public SceneTest {};

TEST_F(ProjectilesTest, ARayEndsAtTheSurface) {
    TargetSource_Point target({5, 0, 0}, 0.25f);
    // The radius is 0.25, so a shot from x = 15 ends at 5 + 0.25 = 5.25. A shooter at the very
    // centre has no side to come from and gets the centre.
    for (const auto& [shooter, aim] : {std::pair(Vector3{15, 0, 0}, Vector3{5.25f, 0, 0}),
                                       {Vector3{5, 0, -3}, Vector3{5, 0, -0.25f}},
                                       {Vector3{5, 0, 0}, Vector3{5, 0, 0}}})
        EXPECT_EQ(TargetingAlgorithm_RadiusSurface().GetPosition(target, shooter), aim) << shooter.x;
    EXPECT_EQ(TargetingAlgorithm_WorldPoint().GetPosition(target, {15, 0, 0}), (Vector3{5, 0, 0}));
}

TEST_F(ProjectilesTest, AGunBesideItsAxisAimsAtNearTargetsToo) {
    const Transform& gun = SceneObject::Create("gun").GetTransform();
    // Nearer than the offset of 1 no turn can hit exactly, but the result must still be a unit
    // quaternion.
    for (const float distance : {0.0f, 0.2f, 1.0f, 30.0f}) {
        const Quaternion aim = RotateTransformToTargetHelper::ToTargetRotation(gun, {0, 0, distance}, Vector3{1, 0, 0});
        EXPECT_NEAR(aim.x * aim.x + aim.y * aim.y + aim.z * aim.z + aim.w * aim.w, 1, 1e-4f) << distance;
    }
    const Quaternion far = RotateTransformToTargetHelper::ToTargetRotation(gun, {0, 0, 2}, Vector3{1, 0, 0});
    // 1 aside over 2 away is a sine of 0.5, a turn of 30 degrees.
    EXPECT_NEAR((far * Vector3{0, 0, 1}).x, 0.5f, 1e-4f);
}

TEST_F(ProjectilesTest, AnArcFollowsItsTargetAndEndsThere) {
    TolvaneMovementAlgorithmDescParabolic desc;
    desc.TargetPosition = {10, 0, 0};
    desc.HeightAmplitude = 4;
    desc.ReferenceDistance = 20;
    TolvaneMovementAlgorithmParabolicWithMoveOrientation arc(desc);
    TolvaneMovementAlgorithmBase& flight = arc;
    flight.UpdateMove({10, 0, 0}, 0.5f);
    EXPECT_NEAR(flight.GetPosition().x, 5, 1e-4f);
    EXPECT_NEAR(flight.GetPosition().y, 1, 1e-4f) << "half the distance, a quarter of the height";
    // The target moves 6 along z in mid-flight, and the arc has to end at the new place.
    flight.UpdateMove({10, 0, 6}, 0.75f);
    EXPECT_LT((flight.GetRotation() * Vector3{0, 0, 1}).y, 0) << "it looks where it flies";
    flight.UpdateMove({10, 0, 6}, 1);
    EXPECT_LT(Length(flight.GetPosition() - Vector3{10, 0, 6}), 1e-4f);
}

} // namespace
} // namespace orvanta
