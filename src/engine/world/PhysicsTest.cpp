/*
 * Checks rays, falling bodies, joints and triggers through the public components, with frames of a
 * chosen length instead of real time. Rays need no frame in between, since a cast brings the
 * colliders up to date itself; bodies move only while Frames runs. Expected places follow from
 * simple sums of speed and time, with tolerances for what the simulation rounds or smooths.
 */
#include "engine/world/Physics.h"

#include "engine/draw/Mesh.h"
#include "engine/motion/FrameOfTest.h"
#include "engine/scene/Transform.h"
#include "engine/world/Collider.h"
#include "engine/world/Rigidbody.h"

namespace orvanta {

namespace {

struct PhysicsTest : testing::Test {
    FrameOfTest Frames;
    // The place is set after the object has its parent, and as a world position, so a child stands
    // where the test says whatever its parent does.
    template <class T> T& Put(const char* name, const Vector3& place, Transform* parent = nullptr) {
        T& made = SceneObject::Create(name, parent).AddComponent<T>();
        made.GetTransform().SetPosition(place);
        return made;
    }
    // Puts a space after every name, the last one too, so the expected strings end with one.
    static std::string NamesAlong(const Ray& ray, int32_t layers = Physics::AllLayers) {
        std::string names;
        for (const RaycastHit& hit : Physics::RaycastAll(ray, Physics::Unlimited, layers)) {
            names += hit.HitCollider->Name() + " ";
        }
        return names;
    }
    const Ray Down{{0, 100, 0}, {0, -1, 0}};
};

} // namespace

TEST_F(PhysicsTest, RaysSeeCollidersAsTheyAreNow) {
    auto& low = Put<BoxCollider>("low", {0, 1, 0});
    auto& high = Put<SphereCollider>("high", {0, 20, 0});
    auto& middle = Put<CapsuleCollider>("middle", {0, 10, 0});
    high.SetIsTrigger(true);
    EXPECT_EQ(NamesAlong(Down), "high middle low ");
    std::optional<RaycastHit> hit = Physics::RaycastNearest(Down);
    ASSERT_TRUE(hit);
    // The ray starts at 100 and the top of the sphere is at 20 + 0.5, which leaves 79.5.
    EXPECT_NEAR(hit->Distance, 79.5f, 0.01f);
    EXPECT_NEAR(hit->Point.y, 20.5f, 0.01f);

    high.GetTransform().SetPosition({0, 5, 0});
    middle.SetEnabled(false);
    EXPECT_EQ(NamesAlong(Down), "high low ");
    // The box is now 30 high around its centre at 1 and reaches up to 16, above the sphere's top
    // at 5.5, so the order turns round.
    low.GetTransform().SetLocalScale({1, 30, 1});
    EXPECT_EQ(NamesAlong(Down), "low high ");
    low.GetTransform().SetLocalScale({0, 0, 0}); // hidden
    EXPECT_EQ(NamesAlong(Down), "high ");
    low.GetTransform().SetLocalScale({1, 1, 1});
    // The layer is read while the ray is cast, so the change counts without any move of the
    // object.
    low.GetSceneObject().SetLayer(3);
    EXPECT_EQ(NamesAlong(Down, 1 << 3), "low ");
    DestroyObject(&low.GetSceneObject());
    EXPECT_EQ(NamesAlong(Down), "high ");
    // This ray ends at a height of 50, long before the sphere at 5.
    EXPECT_FALSE(Physics::Raycast(Down, 50));
}

TEST_F(PhysicsTest, TheNearestHitsThatFitComeInOrder) {
    // Added out of order on purpose: the ray comes from above, so 9, 7 and 5 are the nearest and 3
    // and 1 find no room.
    for (float y : {3.0f, 9.0f, 1.0f, 7.0f, 5.0f}) Put<BoxCollider>(std::to_string(int(y)).c_str(), {0, y, 0});
    std::array<RaycastHit, 3> hits;
    ASSERT_EQ(Physics::RaycastInto(hits, Down), 3);
    EXPECT_EQ(hits[0].HitCollider->Name() + hits[1].HitCollider->Name() + hits[2].HitCollider->Name(), "975");
    EXPECT_EQ(Physics::RaycastInto(hits, {{50, 0, 0}, {0, 1, 0}}), 0);
}

TEST_F(PhysicsTest, AMeshColliderFollowsItsScale) {
    Mesh& mesh = Frames.Own(*Mesh::Make("Slope"));
    mesh.SetPositions(std::array<Vector3, 3>{{{-1, 0, -1}, {1, 0, -1}, {0, 0, 1}}});
    mesh.SetTriangles(std::array<int32_t, 3>{0, 2, 1});
    auto& collider = Put<MeshCollider>("slope", {0, 2, 0});
    collider.SetSharedMesh(&mesh);
    // At x = 3 the ray misses the triangle, which reaches to x = 1. Scaled by 5 it has its corners
    // at (-5, -5), (5, -5) and (0, 5) on the map, and at z = -2 it is 3.5 wide to each side, so
    // the same ray hits.
    const Ray beside{{3, 10, -2}, {0, -1, 0}};
    EXPECT_FALSE(Physics::Raycast(beside));
    collider.GetTransform().SetLocalScale({5, 1, 5});
    EXPECT_TRUE(Physics::Raycast(beside));
    EXPECT_EQ(collider.WorldBounds().extents, (Vector3{5, 0, 5}));
}

TEST_F(PhysicsTest, PiecesFallToTheGroundAndNotOnEachOther) {
    auto& ground = Put<BoxCollider>("ground", {0, -0.5f, 0});
    ground.SetSize({50, 1, 50});
    SceneObject& tower = SceneObject::Create("Tower");
    std::vector<Rigidbody*> pieces;
    for (int32_t i = 0; i < 3; ++i) {
        // The three pieces stand in the same place. If falling bodies met each other, they would
        // be pushed apart or come to rest on top of one another.
        auto& piece = Put<Rigidbody>("piece", {0, 2, 0}, &tower.GetTransform());
        piece.GetSceneObject().AddComponent<BoxCollider>();
        piece.SetKinematic(true);
        pieces.push_back(&piece);
    }
    Frames.Run(0.1f, 5);
    EXPECT_EQ(pieces[0]->GetTransform().Position(), (Vector3{0, 2, 0}));

    // All change in one frame, and it counts in the next step.
    for (Rigidbody* piece : pieces) {
        piece->SetKinematic(false);
        piece->GetTransform().SetParent(nullptr, true);
    }
    pieces[1]->SetVelocity({3, 0, 0});
    pieces[1]->AddVelocity({1, 0, 0});
    // The blast starts at x = 1, to the right of the piece at x = 0, and so drives it to the left.
    pieces[2]->AddBlast(8, {1, 2, 0}, 2);
    Frames.Run(0.1f, 2);
    EXPECT_GT(pieces[1]->GetTransform().Position().x, 0.3f);
    EXPECT_LT(pieces[2]->GetTransform().Position().x, -0.3f);
    Frames.Run(0.05f, 100);
    // Five seconds are enough to land. The ground's top is at 0, so each box rests with its centre
    // at half its height.
    for (Rigidbody* piece : pieces) EXPECT_NEAR(piece->GetTransform().Position().y, 0.5f, 0.06f);
    EXPECT_LT(Length(pieces[0]->Velocity()), 0.01f);

    // Once kinematic, the piece has to stay where code puts it; a body left over in the simulation
    // would pull it down again.
    pieces[1]->SetKinematic(true);
    pieces[1]->GetTransform().SetParent(&tower.GetTransform(), true);
    pieces[1]->GetTransform().SetLocalPosition({0, 2, 0});
    Frames.Run(0.05f, 3);
    EXPECT_EQ(pieces[1]->GetTransform().LocalPosition(), (Vector3{0, 2, 0}));
}

TEST_F(PhysicsTest, AFallIsSmoothHoweverFastTheFrames) {
    for (const float rate : {10.0f, 60.0f, 144.0f}) {
        auto& piece = Put<Rigidbody>("piece", {0, 50, 0});
        piece.SetGravity(false);
        piece.SetVelocity({3, 0, 0});
        // After a few frames to get going, each frame has to show 3 / rate of way: 0.3 at 10
        // frames a second, about 0.021 at 144, where many frames have no step of their own.
        Frames.Run(1 / rate, 4);
        float place = piece.GetTransform().Position().x;
        for (int32_t i = 0; i < 20; ++i) {
            // Who turns it meanwhile neither hurries nor holds it up.
            piece.GetTransform().SetLocalEuler({0, float(i), 0});
            Frames.Run(1 / rate);
            EXPECT_NEAR(piece.GetTransform().Position().x - place, 3 / rate, 1e-3f) << rate;
            place = piece.GetTransform().Position().x;
        }
    }
}

TEST_F(PhysicsTest, AJointHoldsTwoBodiesAsTheyStand) {
    auto& hull = Put<Rigidbody>("hull", {0, 50, 0});
    auto& wing = Put<Rigidbody>("wing", {2, 50, 0}, &hull.GetTransform());
    for (Rigidbody* body : {&hull, &wing}) body->GetSceneObject().AddComponent<BoxCollider>();
    auto& joint = hull.GetSceneObject().AddComponent<FixedJoint>();
    joint.SetConnectedBody(&wing);
    // The spin has to carry the wing round with the hull. The wing is also the hull's child, so
    // its local place shows whether the parent's move was counted twice.
    hull.AddSpin({0, 0, 1});
    Frames.Run(0.05f, 20);
    Vector3 between = wing.GetTransform().Position() - hull.GetTransform().Position();
    EXPECT_NEAR(Length(between), 2, 0.1f);
    EXPECT_LT(hull.GetTransform().Position().y, 49);
    EXPECT_NEAR(Length(wing.GetTransform().LocalPosition() - Vector3{2, 0, 0}), 0, 0.2f);

    DestroyObject(&joint);
    // Half a second at a speed of 20 takes the wing about 10 away, unless something of the joint
    // is left.
    wing.SetVelocity({20, 0, 0});
    Frames.Run(0.05f, 10);
    EXPECT_GT(Length(wing.GetTransform().Position() - hull.GetTransform().Position()), 5);
}

TEST_F(PhysicsTest, APieceThatHasLeftItsFallingBodyMayGoBeforeOrAfterIt) {
    for (const bool isFirst : {true, false}) {
        auto& wreck = Put<Rigidbody>("wreck", {0, 50, 0});
        wreck.GetSceneObject().AddComponent<BoxCollider>();
        auto& piece = Put<BoxCollider>("piece", {0, 51, 0}, &wreck.GetTransform());
        Frames.Run(0.1f, 2);
        // The piece has no body above it any more, but the falling wreck still lists it among its
        // parts. Removing the piece must therefore find the wreck through that list.
        piece.GetTransform().SetParent(nullptr, true);
        auto& other = Put<Rigidbody>("other", {9, 50, 0}); // Now all look again whom they belong to.
        Frames.Run(0.1f, 2);
        DestroyObject(isFirst ? &piece.GetSceneObject() : &wreck.GetSceneObject());
        Frames.Run(0.1f, 2);
        EXPECT_LT((isFirst ? wreck : other).GetTransform().Position().y, 50);
        DestroyObject(isFirst ? &wreck.GetSceneObject() : &piece.GetSceneObject());
        DestroyObject(&other.GetSceneObject());
    }
}

TEST_F(PhysicsTest, ATriggerOfAFallingWreckTellsItsFirstContactOnce) {
    auto& ground = Put<BoxCollider>("BoxCollider", {0, -0.5f, 0});
    ground.SetSize({50, 1, 50});
    auto& wreck = Put<Rigidbody>("wreck", {0, 3, 0});
    wreck.GetSceneObject().AddComponent<BoxCollider>();
    auto& trigger = wreck.GetSceneObject().AddComponent<BoxCollider>();
    trigger.SetIsTrigger(true);
    std::string met;
    // Names are strung together, so a second report of the ground, or one of the wreck's own solid
    // box, would show in the text.
    trigger.TriggerEntered.Add([&](Collider& other) { met += other.Name(); });
    // In 0.3 seconds the wreck falls less than half a unit, and its lower side starts 2.5 above
    // the ground.
    Frames.Run(0.1f, 3);
    EXPECT_EQ(met, "");
    Frames.Run(0.1f, 20);
    EXPECT_EQ(met, "BoxCollider");
}

} // namespace orvanta
