// Many small pictures or meshes that are born, fly and fade: by themselves, or written one by one by the game.
#pragma once

#include "engine/draw/Renderer.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/motion/Gradient.h"

namespace orvanta {

enum class CurveMode : int32_t { Constant, Curve, TwoCurves, TwoConstants };
BOOST_DESCRIBE_ENUM(CurveMode, Constant, Curve, TwoCurves, TwoConstants)
struct MinMaxCurve { // a single value is the `Max` one
    MinMaxCurve() = default;
    MinMaxCurve(float constant) : ConstantMax(constant) {}

    CurveMode Mode = CurveMode::Constant;
    float ConstantMin = 0, ConstantMax = 0, Multiplier = 1;
    AnimationCurve CurveMin, CurveMax;
    float Evaluate(float time, float random = 0) const;
};

enum class GradientMode : int32_t { Color, Gradient, TwoColors, TwoGradients, RandomColor };
BOOST_DESCRIBE_ENUM(GradientMode, Color, Gradient, TwoColors, TwoGradients, RandomColor)
struct MinMaxGradient {
    MinMaxGradient() = default;
    MinMaxGradient(const Color& color) : ColorMax(color) {}

    GradientMode Mode = GradientMode::Color;
    Color ColorMin{1, 1, 1, 1}, ColorMax{1, 1, 1, 1};
    Gradient GradientMin, GradientMax;
    Color Evaluate(float time, float random = 0) const;
};

struct Particle {
    Vector3 Position, Velocity;                     // in the system's simulation space
    float RemainingLifetime = 0, StartLifetime = 0; // seconds
    Vector3 StartSize3D{1, 1, 1};
    Vector3 Rotation3D, AngularVelocity3D; // degrees, degrees per second
    Vector3 AxisOfRotation{0, 0, 1};
    Color32 StartColor;
    uint32_t RandomSeed = 0;
    int32_t MeshIndex = 0;

    float StartSize() const { return StartSize3D.x; }
    void SetStartSize(float size) { StartSize3D = {size, size, size}; } // all three axes
    float Rotation() const { return Rotation3D.z; }
    void SetRotation(float degrees) { Rotation3D.z = degrees; } // z of Rotation3D
    float AngularVelocity() const { return AngularVelocity3D.z; }
    void SetAngularVelocity(float degrees) { AngularVelocity3D.z = degrees; }
};

struct EmitParameters { // what is not set comes from the system
    std::optional<Vector3> Position, Velocity, StartSize3D, Rotation3D, AngularVelocity3D, AxisOfRotation;
    std::optional<float> StartLifetime, StartSize, Rotation, AngularVelocity;
    std::optional<Color32> StartColor;
    std::optional<uint32_t> RandomSeed;
};

enum class SimulationSpace : uint8_t { Local, World };
BOOST_DESCRIBE_ENUM(SimulationSpace, Local, World)
enum class ShapeType : int32_t {
    Point,
    Sphere,
    Hemisphere,
    Cone,
    Box,
    Circle,
    Line,
    MeshRenderer,
    SkinnedMeshRenderer
};
BOOST_DESCRIBE_ENUM(ShapeType, Point, Sphere, Hemisphere, Cone, Box, Circle, Line, MeshRenderer, SkinnedMeshRenderer)

class ParticleSimulation;

class ParticleSystem final : public Component { // brings its ParticleRenderer along
public:
    struct MainSettings {
        float Duration = 5, SimulationSpeed = 1;
        bool Looping = true, PlayOnAwake = true, UsesUnscaledTime = false, SeparateSizes = false;
        SimulationSpace Space = SimulationSpace::Local;
        bool ScalesWithHierarchy = false; // else only the own local scale counts
        int32_t MaxParticles = 1000;
        MinMaxCurve StartDelay, StartLifetime = 5, StartSpeed = 5, StartSize = 1, StartSizeY = 1, StartSizeZ = 1,
                                StartRotation, GravityFactor;
        MinMaxGradient StartColor;
    };
    struct Burst {
        float Time = 0;
        MinMaxCurve Count;
    };
    struct EmissionSettings {
        bool Enabled = true;
        MinMaxCurve RateOverTime = 10;
        std::vector<Burst> Bursts;
    };
    struct ShapeSettings {
        ShapeType Type = ShapeType::Cone;
        float Angle = 25, Radius = 1, Length = 5, Arc = 360;
        Vector3 Scale{1, 1, 1};
        Handle<Renderer> Source; // for the two renderer types
    };
    struct LifetimeSettings { // over the share of life already lived, 0..1
        bool ColorEnabled = false;
        MinMaxGradient ColorOverLifetime;
        bool SizeEnabled = false;
        MinMaxCurve SizeOverLifetime = 1;
        bool SpinEnabled = false;
        MinMaxCurve SpinOverLifetime; // degrees per second about z
    };
    struct SheetSettings {
        bool Enabled = false, SingleRow = false, RunsOverLifetime = true; // else the seed picks the picture
        int32_t TilesX = 1, TilesY = 1, Row = 0;
    };
    struct CollisionSettings {
        bool Enabled = false;
        std::array<Handle<Transform>, 6> Planes; // solid below their own up axis
        bool HitsSpheres = false;                // sphere colliders of the physics world
        float Bounce = 0, LifetimeLoss = 0;
    };

    ~ParticleSystem() override;
    ParticleSystem();

    // All may be changed at any time, also on templates; births after the change use it.
    MainSettings& Main() const;
    EmissionSettings& Emission() const;
    ShapeSettings& Shape() const;
    LifetimeSettings& OverLifetime() const;
    SheetSettings& TextureSheet() const;
    CollisionSettings& Collision() const;
    void SetMain(const MainSettings& settings) { Main() = settings; }
    void SetEmission(const EmissionSettings& settings) { Emission() = settings; }
    void SetShape(const ShapeSettings& settings) { Shape() = settings; }
    void SetOverLifetime(const LifetimeSettings& settings) { OverLifetime() = settings; }
    void SetTextureSheet(const SheetSettings& settings) { TextureSheet() = settings; }
    void SetCollision(const CollisionSettings& settings) { Collision() = settings; }
    std::span<const Handle<ParticleSystem>> SubEmitters() const;
    void SetSubEmitters(std::span<const Handle<ParticleSystem>> systems);

    void Play(bool withChildren = true);
    void Pause(bool withChildren = true);
    void Stop(bool withChildren = true, bool clear = false);
    void Clear(bool withChildren = true);
    bool IsPlaying() const;
    bool IsPaused() const;
    float Time() const;
    void SetTime(float seconds);

    void Emit(int32_t count);
    void Emit(const EmitParameters& parameters, int32_t count);
    int32_t ParticleCount() const;
    int32_t GetParticles(std::span<Particle> into) const;   // how many were written
    void SetParticles(std::span<const Particle> particles); // replaces all
    void Simulate(float seconds, bool withChildren = true, bool restart = true);
    void TriggerSubEmitter(int32_t index); // from every living particle
    void TriggerSubEmitter(int32_t index, const Particle& from);

    void OnAfterDeserialize() override;
    void EngineSwitched(bool on) override;
    void Step(); // for this folder: once a frame, after the late updates
    const ParticleSimulation& State() const { return *_simulation; } // for its renderer

private:
    void ForEachSystem(bool withChildren, void (ParticleSimulation::*action)());
    std::unique_ptr<ParticleSimulation> _simulation;
};

class ParticleRenderer final : public Renderer {
public:
    enum class Style : uint8_t { Billboard, Stretched, Flat, Mesh }; // Flat lies on the ground plane
    BOOST_DESCRIBE_NESTED_ENUM(Style, Billboard, Stretched, Flat, Mesh)

    ~ParticleRenderer() override;
    ParticleRenderer();

    void BakeMesh(Mesh& into, const Camera& seenFrom) const; // in the renderer's own space

    Style GetStyle() const { return _style; }
    void SetStyle(Style style) { _style = style; }
    std::span<const Handle<Mesh>> Meshes() const { return _meshes; } // by Particle::MeshIndex
    void SetMeshes(std::span<const Handle<Mesh>> meshes) { _meshes.assign(meshes.begin(), meshes.end()); }
    float LengthScale() const { return _lengthScale; } // of stretched ones: in widths
    void SetLengthScale(float widths) { _lengthScale = widths; }
    float SpeedScale() const { return _speedScale; } // of stretched ones: seconds of flight added to the length
    void SetSpeedScale(float seconds) { _speedScale = seconds; }

    Bounds WorldBounds() const override;
    void Collect(const Camera& camera, DrawList& into) override;

private:
    Material* MissingMaterial() const override;

    Style _style = Style::Billboard;
    std::vector<Handle<Mesh>> _meshes;
    float _lengthScale = 2, _speedScale = 0;
    Ref<Mesh> _quads;
};

} // namespace orvanta
