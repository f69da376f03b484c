/*
 * Checks Transform through its public calls, against places worked out by hand and against places
 * read before a change. Make builds small trees and ExpectNear compares vectors with a tolerance;
 * where a value must stay exactly as it was, the tests compare bits or whole floats instead. The
 * cases cover world and local places, moves between parents, scale 0, revisions, the order of
 * children, and the exchange of a Transform for a derived one. Several tests lean on what the
 * steps before them left in the tree, so their order matters.
 */
#include "engine/scene/SceneTest.h"

namespace orvanta {

namespace {

class TransformTest : public SceneTest {
protected:
    // Every object made here is called "node" until a test renames it; the search for
    // "node/b/deep" further down counts on that.
    Transform& Make(Transform* parent, Vector3 position, Vector3 euler = {}, Vector3 scale = {1, 1, 1}) {
        Transform& made = SceneObject::Create("node", parent).GetTransform();
        made.SetLocalPosition(position);
        made.SetLocalEuler(euler);
        made.SetLocalScale(scale);
        return made;
    }
    // The limit is on the length of the difference, not on each axis, and it is absolute: 0.0001
    // units whatever the size of the values.
    static void ExpectNear(const Vector3& actual, const Vector3& expected, const char* what) {
        EXPECT_LT(Length(actual - expected), 1e-4f) << what << ": " << actual.x << " " << actual.y << " " << actual.z;
    }
};

} // namespace

TEST_F(TransformTest, PlacesAgreeWithHandMadeOnes) {
    struct Case {
        const char* What;
        Vector3 Position, Euler, Scale; // of the parent
        Vector3 Point, World;           // in a child that stands at (1, 0, 0)
        Vector3 ChildScale;             // as the world sees it
    };
    // The row "scaled" by hand: the point (1, 1, 1) in a child at (1, 0, 0) is (2, 1, 1) for the
    // parent; times (2, 3, 4) gives (4, 3, 4), and the parent's own (0, 1, 0) makes it (4, 4, 4).
    const Case cases[] = {
        {"moved", {5, 0, 0}, {}, {1, 1, 1}, {0, 0, 1}, {6, 0, 1}, {1, 1, 1}},
        {"turned about y, z to x", {0, 0, 0}, {0, 90, 0}, {1, 1, 1}, {0, 0, 1}, {1, 0, -1}, {1, 1, 1}},
        {"scaled", {0, 1, 0}, {}, {2, 3, 4}, {1, 1, 1}, {4, 4, 4}, {2, 3, 4}},
        {"mirrored", {0, 0, 0}, {}, {-1, 1, 1}, {1, 1, 0}, {-2, 1, 0}, {-1, 1, 1}},
        {"flat", {0, 0, 0}, {}, {1, 1, 0}, {0, 0, 5}, {1, 0, 0}, {1, 1, 0}},
    };
    for (const Case& one : cases) {
        Transform& parent = Make(nullptr, one.Position, one.Euler, one.Scale);
        Transform& child = Make(&parent, {1, 0, 0});
        ExpectNear(child.ToWorldPoint(one.Point), one.World, one.What);
        ExpectNear(child.WorldScale(), one.ChildScale, one.What);
        // A flat parent loses z for good: the 5 became 0, and no inverse can bring it back.
        if (one.Scale.z != 0) ExpectNear(child.ToLocalPoint(one.World), one.Point, one.What);
    }
}

TEST_F(TransformTest, MovingBetweenParentsKeepsTheWorldPlace) {
    Transform& mirrored = Make(nullptr, {1, 2, 3}, {0, 30, 0}, {-2, 2, 2});
    Transform& turned = Make(&mirrored, {0, 1, 0}, {0, 0, 90});
    Transform& node = Make(&turned, {1, 1, 1}, {10, 20, 30}, {1, 2, 3});
    // Position and scale alone would not show a wrong rotation; the corner (1, 1, 1) does.
    const Vector3 position = node.Position(), scale = node.WorldScale(), corner = node.ToWorldPoint({1, 1, 1});
    // The node starts under turned, so this goes to the root, to the mirrored parent and back. The
    // parents' scales are equal in size on all axes, so a rotation and a scale can still express
    // each result without skew.
    for (Transform* parent : {static_cast<Transform*>(nullptr), &mirrored, &turned}) {
        node.SetParent(parent, true);
        ExpectNear(node.Position(), position, "position");
        ExpectNear(node.WorldScale(), scale, "scale");
        ExpectNear(node.ToWorldPoint({1, 1, 1}), corner, "corner");
    }
    const Vector3 local = node.LocalPosition();
    node.SetParent(nullptr, false);
    // At the root nothing stands above the node, so its world place must be the kept local one,
    // without rounding.
    EXPECT_TRUE(SameBits(node.Position(), local));
}

TEST_F(TransformTest, ScaleZeroComesBack) {
    Transform& hidden = Make(nullptr, {1, 0, 0}, {}, {0, 0, 0});
    Transform& child = Make(&hidden, {2, 0, 0});
    Transform& guest = Make(nullptr, {5, 5, 5});
    // Scale 0 counts as 1 in the inverse, so the guest is stored at (5, 5, 5) - (1, 0, 0) = (4, 5,
    // 5), and the child below at (3, 0, 0). Both show their places again once the scale is 1.
    guest.SetParent(&hidden, true);
    child.SetPosition({4, 0, 0});
    const Vector3 local = child.ToLocalPoint({7, 8, 9});
    EXPECT_TRUE(std::isfinite(local.x) && std::isfinite(local.y) && std::isfinite(local.z));
    hidden.SetLocalScale({1, 1, 1});
    ExpectNear(child.Position(), {4, 0, 0}, "child");
    ExpectNear(guest.Position(), {5, 5, 5}, "guest");
    ExpectNear(guest.WorldScale(), {1, 1, 1}, "guest's scale");
    hidden.SetLocalScale({0, 0, 0});
    // It leaves while the parent is at 0 again; its own scale must not be taken for 0.
    guest.SetParent(nullptr, true);
    ExpectNear(guest.LocalScale(), {1, 1, 1}, "guest that left");
}

TEST_F(TransformTest, WhatWasNotWrittenStaysBitForBit) {
    Transform& ground = Make(nullptr, {3.3f, 0, 7.7f}, {0, 33, 0}, {1.1f, 1.1f, 1.1f});
    Transform& wall = Make(&ground, {0.1f, 0, 0.7f}, {0, 77, 0});
    EXPECT_EQ(wall.Position().y, 0.0f);
    const Quaternion before = wall.LocalRotation();
    wall.SetPosition({0.1f, 0, 0.3f});
    EXPECT_EQ(wall.Position().y, 0.0f);
    EXPECT_TRUE(SameBits(wall.LocalRotation(), before));
    // Four zeros are no rotation; the setter has to store one with w = 1 instead.
    wall.SetLocalRotation({0, 0, 0, 0});
    EXPECT_EQ(wall.LocalRotation().w, 1.0f);
}

TEST_F(TransformTest, RevisionTellsEveryMoveToEveryReader) {
    Transform& top = Make(nullptr, {});
    // A node without a name stands between the two, so the news of a move has to pass through it.
    Transform& node = Make(&Make(&top, {}), {});
    uint32_t seen = node.Revision();
    EXPECT_EQ(node.Revision(), seen);
    for (int32_t i = 1; i < 4; ++i) {
        top.SetLocalPosition({float(i), 0, 0});
        EXPECT_NE(node.Revision(), seen);
        seen = node.Revision();
    }
    // The loop ended at x = 3, so this writes the place that is there already and must not count
    // as a move.
    top.SetLocalPosition({3, 0, 0});
    EXPECT_EQ(node.Revision(), seen);
}

TEST_F(TransformTest, TreesKeepOrderAndRefuseCircles) {
    Transform& top = Make(nullptr, {});
    Transform& a = Make(&top, {});
    Transform& b = Make(&top, {});
    a.GetSceneObject().SetName("a");
    b.GetSceneObject().SetName("b");
    Transform& deep = Make(&b, {});
    deep.GetSceneObject().SetName("deep");
    // An index below 0 means the first place: a, b becomes b, a.
    b.SetSiblingIndex(-5);
    EXPECT_EQ(&top.Child(0), &b);
    a.SetFirstSibling();
    EXPECT_EQ(b.SiblingIndex(), 1);
    EXPECT_EQ(top.FindChild("b/deep"), &deep);
    EXPECT_EQ(top.FindChild("deep"), nullptr);
    EXPECT_EQ(top.FindBelow("deep"), &deep);
    EXPECT_EQ(SceneObject::Find("node/b/deep"), &deep.GetSceneObject());
    b.GetSceneObject().SetActive(false);
    // The search over the scene passes over inactive objects, here by an inactive parent.
    EXPECT_EQ(SceneObject::Find("deep"), nullptr);
    // deep stands below top, so this would close a circle; it is refused with one line in the log.
    top.SetParent(&deep, false);
    EXPECT_EQ(top.Parent(), nullptr);
    EXPECT_EQ(log.Lines.size(), 1u);
    top.DetachChildren();
    EXPECT_EQ(top.ChildCount(), 0);
    EXPECT_EQ(b.Parent(), nullptr);
}

namespace {
class TestRectTransform : public Transform {};
} // namespace

TEST_F(TransformTest, TurnsIntoADerivedClassInPlace) {
    Transform& parent = Make(nullptr, {});
    Transform& plain = Make(&parent, {1, 2, 3});
    Transform& child = Make(&plain, {});
    // A sibling behind plain, so that a successor put at the end of the list would not be found at
    // Child(0).
    Make(&parent, {});
    const Handle<Transform> handle = &plain;
    const int32_t id = plain.InstanceId();
    // Taken before the exchange, since plain is not to be used after it.
    SceneObject& object = plain.GetSceneObject();
    auto& turned = Transform::TurnInto<TestRectTransform>(object);
    EXPECT_EQ(handle.Get(), &turned);
    EXPECT_EQ(turned.InstanceId(), id);
    EXPECT_EQ(&parent.Child(0), &turned);
    EXPECT_EQ(child.Parent(), &turned);
    EXPECT_EQ(&object.GetTransform(), &turned);
    EXPECT_EQ(object.GetComponent<Transform>(), &turned);
    ExpectNear(child.Position(), {1, 2, 3}, "child");
    Frame();
    EXPECT_TRUE(turned.IsActiveAndEnabled());
}

} // namespace orvanta
