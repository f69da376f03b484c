/*
 * Drives particle systems through their public calls and checks counts, clock, phase and baked
 * vertices. Time moves in two ways: Simulate advances a system directly, DrawFrame runs a whole
 * frame. MakeSystem switches emission off, so particles come from Emit or SetParticles unless a
 * test sets the emission anew.
 */
#include "engine/draw/Camera.h"
#include "engine/draw/DrawTest.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/particles/Particles.h"
#include "engine/scene/Transform.h"

namespace orvanta {

namespace {

class ParticleSystemTest : public DrawTest {
protected:
    // The object is inactive while the component is added, so the system is switched on with
    // emission already off. PlayOnAwake is left at true, so it is playing when returned.
    static ParticleSystem& MakeSystem() {
        SceneObject& object = SceneObject::Create("Particles");
        object.SetActive(false);
        ParticleSystem& system = object.AddComponent<ParticleSystem>();
        system.Emission().Enabled = false;
        object.SetActive(true);
        return system;
    }
    static std::vector<Particle> Read(const ParticleSystem& system) {
        std::vector<Particle> particles(system.ParticleCount());
        system.GetParticles(particles);
        return particles;
    }
    // MeshIndex serves as a label here, to tell the particles apart and see their order.
    static std::vector<int32_t> Marks(const ParticleSystem& system) {
        std::vector<int32_t> marks;
        for (const Particle& particle : Read(system)) marks.push_back(particle.MeshIndex);
        return marks;
    }
};

TEST_F(ParticleSystemTest, OneIsEmittedReadAndMultipliedAndKeepsItsOrder) {
    ParticleSystem& system = MakeSystem();
    system.Main().StartSize = 3;
    system.Main().StartColor = Color{1, 0, 0, 1};
    // Emit works although emission is disabled, which holds back just the automatic births.
    system.Emit(1);
    ASSERT_EQ(system.ParticleCount(), 1);
    const Particle model = Read(system)[0];
    EXPECT_FLOAT_EQ(model.StartSize(), 3);
    EXPECT_EQ(model.StartColor, (Color32{255, 0, 0, 255}));
    EXPECT_FLOAT_EQ(model.RemainingLifetime, model.StartLifetime);

    std::vector<Particle> eight(8, model);
    for (int32_t i = 0; i < 8; ++i) eight[i].MeshIndex = i;
    system.SetParticles(eight);
    // Changing the vector after the first call must not reach the system, which has its own copy.
    // The second call replaces the eight, so the count stays 8 and does not become 16, and the
    // dead one is still among them.
    eight[2].RemainingLifetime = 0;
    system.SetParticles(eight);
    EXPECT_EQ(system.ParticleCount(), 8);
    // A frame of no length is enough to remove the dead one. The others must close up in order:
    // moving the last into the gap would give 0, 1, 7, 3 and so on.
    DrawFrame(0);
    EXPECT_EQ(Marks(system), (std::vector<int32_t>{0, 1, 3, 4, 5, 6, 7}));
}

TEST_F(ParticleSystemTest, WhatIsNotGivenComesFromTheSystem) {
    ParticleSystem& system = MakeSystem();
    system.Main().StartLifetime = 4;
    system.Main().MaxParticles = 3;
    system.Emit({.Position = Vector3{1, 2, 3}, .StartSize3D = Vector3{1, 5, 1}, .StartSize = 9, .RandomSeed = 42}, 2);
    // The second of the two is read, to show that the parameters hold for more than the first.
    const Particle particle = Read(system)[1];
    EXPECT_EQ(particle.Position, (Vector3{1, 2, 3}));
    EXPECT_EQ(particle.StartSize3D, (Vector3{1, 5, 1})) << "the 3D form wins";
    EXPECT_FLOAT_EQ(particle.StartLifetime, 4);
    EXPECT_EQ(particle.RandomSeed, 42u);
    // Two are living and MaxParticles is 3, so one of the ten is born.
    system.Emit(10);
    EXPECT_EQ(system.ParticleCount(), 3);
}

TEST_F(ParticleSystemTest, TenHoursAreSimulatedAtOnceAndChangeNoState) {
    ParticleSystem& system = MakeSystem();
    system.Emission().Enabled = true;
    system.Emission().RateOverTime = 20;
    system.Main().StartLifetime = 3;
    // At 20 a second and 3 s of life about 60 are alive at a time, and 20 s is long enough to
    // reach that.
    system.Simulate(20);
    const int32_t usual = system.ParticleCount();
    EXPECT_NEAR(usual, 60, 3);
    system.Simulate(36000);
    EXPECT_NEAR(system.ParticleCount(), usual, 3);
    EXPECT_TRUE(system.IsPlaying()) << "it played before";
    system.Pause();
    // With restart false it goes on from the present state. Simulate moves a paused system too and
    // leaves it paused.
    system.Simulate(0.5f, true, false);
    EXPECT_TRUE(system.IsPaused());
    EXPECT_NEAR(system.ParticleCount(), usual, 3);
}

TEST_F(ParticleSystemTest, TimeRunsToTheEndAndStops) {
    ParticleSystem& system = MakeSystem();
    // Assigning the whole struct also sets Enabled back to its default of true, undoing what
    // MakeSystem did.
    system.Emission() = {.RateOverTime = 0, .Bursts = {{.Time = 0.5f, .Count = 4}}};
    system.Main().Looping = false;
    system.Main().Duration = 1;
    // This is written after it was shown, in the same frame.
    system.Main().StartDelay = 0.3f;
    system.Main().StartLifetime = 1;
    // The clock runs 0.3 s behind the summed seconds because of the delay: -0.1 (read as 0), 0.1,
    // 0.6, 0.9, then 1.2 and 1.7, both held at 1. The burst at 0.5 lives until 1.5, so the system
    // still plays in the fifth step, past its duration, and ends in the sixth with its last
    // particle.
    const struct {
        float Seconds, Time;
        int32_t Count;
        bool IsPlaying;
    } steps[] = {{0.2f, 0, 0, true},    {0.2f, 0.1f, 0, true}, {0.5f, 0.6f, 4, true},
                 {0.3f, 0.9f, 4, true}, {0.3f, 1, 4, true},    {0.5f, 1, 0, false}};
    for (const auto& step : steps) {
        system.Simulate(step.Seconds, true, false);
        EXPECT_NEAR(system.Time(), step.Time, 1e-4f);
        EXPECT_EQ(system.ParticleCount(), step.Count) << "at " << step.Time;
        EXPECT_EQ(system.IsPlaying(), step.IsPlaying) << "at " << step.Time;
    }
    system.Play();
    EXPECT_FLOAT_EQ(system.Time(), 0);
}

TEST_F(ParticleSystemTest, ActivityRestartsAndStoppingLetsTheLivingPlayOut) {
    ParticleSystem& system = MakeSystem();
    system.Emission() = {.RateOverTime = 0, .Bursts = {{.Time = 0, .Count = 5}}};
    system.Main().StartLifetime = 1;
    DrawFrame();
    EXPECT_EQ(system.ParticleCount(), 5);
    system.GetSceneObject().SetActive(false);
    EXPECT_EQ(system.ParticleCount(), 0);
    system.GetSceneObject().SetActive(true);
    DrawFrame();
    EXPECT_EQ(system.ParticleCount(), 5);
    system.Stop();
    // Stopping ends the births but not the lives. The four frames below add 1.2 s, more than the
    // whole lifetime of 1 s.
    DrawFrame(0.3f);
    EXPECT_FALSE(system.IsPlaying());
    EXPECT_EQ(system.ParticleCount(), 5);
    for (int32_t i = 0; i < 4; ++i) DrawFrame(0.3f);
    EXPECT_EQ(system.ParticleCount(), 0);
}

TEST_F(ParticleSystemTest, InWorldSpaceTheyStayWhereTheyWereBorn) {
    ParticleSystem& system = MakeSystem();
    system.Main().Space = SimulationSpace::World;
    // Without speed and with a point as shape, the birth place is exactly the system's own
    // position.
    system.Main().StartSpeed = 0;
    system.Shape().Type = ShapeType::Point;
    system.GetTransform().SetPosition({5, 0, 0});
    system.Emit(1);
    system.GetTransform().SetPosition({9, 0, 0});
    EXPECT_EQ(Read(system)[0].Position, (Vector3{5, 0, 0}));
    // The bounds have to follow the particles at 5, not the transform at 9.
    EXPECT_NEAR(system.GetComponent<ParticleRenderer>()->WorldBounds().center.x, 5, 1e-4f);
}

TEST_F(ParticleSystemTest, PlanesAndLifetimeLossEndFlights) {
    ParticleSystem& system = MakeSystem();
    Transform& ground = SceneObject::Create("Ground").GetTransform();
    system.Main().Space = SimulationSpace::World;
    system.Collision() = {.Enabled = true, .Planes = {&ground}, .Bounce = 0.5f, .LifetimeLoss = 0.1f};
    system.Emit({.Position = Vector3{0, 0.5f, 0}, .Velocity = Vector3{0, -10, 0}, .StartLifetime = 10}, 1);
    // It falls 1 from a height of 0.5, to -0.5, and is put back on the plane. The speed of -10
    // turns into 5 by the bounce of 0.5. Life loses the 0.1 s that passed and a tenth of the 10 s
    // start lifetime.
    DrawFrame(0.1f);
    const Particle particle = Read(system)[0];
    EXPECT_NEAR(particle.Position.y, 0, 1e-4f);
    EXPECT_NEAR(particle.Velocity.y, 5, 1e-3f);
    EXPECT_NEAR(particle.RemainingLifetime, 10 - 0.1f - 1, 1e-3f);
    // The plane's handle now leads to a destroyed object, and the next frame has to get by with
    // that.
    DestroyObject(&ground.GetSceneObject());
    DrawFrame(0.1f);
}

TEST_F(ParticleSystemTest, TheBakedMeshHasFourCornersForEach) {
    ParticleSystem& system = MakeSystem();
    system.TextureSheet() = {.Enabled = true, .RunsOverLifetime = false, .TilesX = 5};
    // Seed 2 picks column 2 of 5, whose left edge is at 2 / 5 = 0.4. Size 2 puts the corners 1
    // away from the centre on both axes.
    system.Emit({.Position = Vector3{}, .StartSize = 2, .Rotation = 90, .RandomSeed = 2}, 3);
    const Handle<Mesh> baked = Mesh::Make();
    system.GetComponent<ParticleRenderer>()->BakeMesh(*baked, MakeCamera());
    ASSERT_EQ(baked->VertexCount(), 12);
    EXPECT_NEAR(baked->Uv(0)[0].x, 0.4f, 1e-5f) << "the seed picks the third of five pictures";
    EXPECT_EQ(baked->Uv(1).size(), 12u);
    EXPECT_LT(Length(baked->Positions()[0] - Vector3{1, -1, 0}), 1e-4f) << "turned by a quarter";
}

TEST_F(ParticleSystemTest, MeshesKeepTheirOwnColoursUnderTheParticles) {
    const Handle<Mesh> shard = Mesh::Make();
    shard->SetPositions(std::vector<Vector3>{{0, 0, 0}, {0, 1, 0}, {1, 0, 0}});
    shard->SetColors(std::vector<Color>(3, Color{1, 0.5f, 0, 1}));
    shard->SetUv(1, std::vector<Vector2>(3, Vector2{1, 0}));
    shard->SetTriangles(std::vector<int32_t>{0, 1, 2});
    ParticleSystem& system = MakeSystem();
    system.Main().StartColor = Color{0.4f, 1, 1, 0.6f};
    auto& renderer = *system.GetComponent<ParticleRenderer>();
    renderer.SetStyle(ParticleRenderer::Style::Mesh);
    renderer.SetMeshes(std::vector{shard});
    system.Emit(1);
    const Handle<Mesh> baked = Mesh::Make();
    // Vertex colour times start colour gives 1 * 0.4, 0.5 * 1 and 1 * 0.6. The tolerance of 0.01
    // leaves room for the start colour's rounding to 8 bits.
    renderer.BakeMesh(*baked, MakeCamera());
    ASSERT_EQ(baked->VertexCount(), 3);
    const Color color = baked->Colors()[2];
    EXPECT_NEAR(color.r, 0.4f, 0.01f);
    EXPECT_NEAR(color.g, 0.5f, 0.01f);
    EXPECT_NEAR(color.a, 0.6f, 0.01f);
    EXPECT_EQ(baked->Uv(1)[2].x, 1) << "what marks a lamp";
}

} // namespace

} // namespace orvanta
