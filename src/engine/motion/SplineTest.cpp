/*
 * Checks that a spline meets its nodes, looks along its path, follows its transform and measures
 * its length, also where handles or whole nodes coincide.
 */
#include "engine/motion/Spline.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace orvanta {

TEST(Spline, RunsThroughItsNodesAndLooksAlong) {
    Spline& spline = SceneObject::Create("Path").AddComponent<Spline>();
    spline.Nodes() = {{{0.1f, 0, 0}, {0.1f, 0, 0}}, {{0, 0, 3}, {0, 0, 4}}, {{3, 0, 7}, {3, 0, 7}}};
    EXPECT_TRUE(SameBits(spline.Sample(0).Location, {0.1f, 0, 0}));
    // Past the last node, at 2, the sample stays there.
    EXPECT_TRUE(SameBits(spline.Sample(2.5f).Location, {3, 0, 7}));
    EXPECT_EQ(spline.Sample(1).Location, (Vector3{0, 0, 3}));
    EXPECT_EQ(spline.Sample(1).Rotation * (Vector3{0, 0, 1}), (Vector3{0, 0, 1}));
    // Handles lie on their nodes here.
    for (float t : {0.0f, 1e-4f, 1.9999f, 2.0f}) {
        Quaternion rotation = spline.Sample(t).Rotation;
        // A direction of zero length would spoil the rotation, so its forward must keep length 1.
        EXPECT_NEAR(Length(rotation * Vector3{0, 0, 1}), 1, 1e-4f) << t;
    }
    spline.GetTransform().SetPositionAndRotation({10, 0, 0}, AngleAxis(90, {0, 1, 0}));
    // The turn takes (0, 0, 3) to (3, 0, 0), and the move adds 10.
    EXPECT_NEAR(Length(spline.SampleInWorld(1).Location - Vector3{13, 0, 0}), 0, 1e-4f);
    EXPECT_NEAR(Length(spline.SampleInWorld(1).Rotation * Vector3{0, 0, 1} - Vector3{1, 0, 0}), 0, 1e-4f);

    // No two points differ, so the direction falls back to z, which is no rotation.
    spline.Nodes() = {{{0, 0, 0}, {0, 0, 0}}, {{0, 0, 0}, {0, 0, 0}}};
    EXPECT_EQ(spline.Sample(0.5f).Rotation, Quaternion{});
}

TEST(Spline, KnowsItsLengthAndKeepsItsBends) {
    Spline& spline = SceneObject::Create("Path").AddComponent<Spline>();
    // The control points lie at z = 0, 1, 5 and 6: a straight line.
    spline.Nodes() = {{{0, 0, 0}, {0, 0, 1}}, {{0, 0, 6}, {0, 0, 7}}};
    EXPECT_NEAR(spline.Length(), 6, 1e-3f);
    spline.SetNodePosition(1, {4, 0, 6});
    EXPECT_EQ(spline.Nodes()[1].Direction, (Vector3{4, 0, 7}));
}

} // namespace orvanta
