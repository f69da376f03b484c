#pragma once

#include "engine/draw/particles/Particles.h"
#include "visuals/animation/IUnscaleTimeSourceUser.h"
#include "visuals/animation/ParticleBuffer.h"

namespace orvanta {

// Lets one particle system emit from many points: at a period, in bursts, or when asked.
class EmitPartcleByTransforms : public UnscalableComponent {
public:
    enum class EmitTypeEnum : int32_t { EmitInSameTime = 0, EmitSeparate, EmitSeparateRandom };
    BOOST_DESCRIBE_NESTED_ENUM(EmitTypeEnum, EmitInSameTime, EmitSeparate, EmitSeparateRandom)
    enum class EmitBurstTypeEnum : int32_t {
        EmitBurstInSameTime = 0,
        EmitBurstFromTransformInOrder,
        EmitBurstFromRandomTransform,
        EmitBurstRandom
    };
    BOOST_DESCRIBE_NESTED_ENUM(EmitBurstTypeEnum, EmitBurstInSameTime, EmitBurstFromTransformInOrder,
                               EmitBurstFromRandomTransform, EmitBurstRandom)
    struct Burst {
        float time = 0; // of the system
        int32_t minCount = 0, maxCount = 0;
        Handle<Transform> overrideTransform;
        bool complete = false;

        BOOST_DESCRIBE_CLASS(Burst, (), (time, minCount, maxCount, overrideTransform), (), ())
    };

    static constexpr int32_t NUM_PARTICLES_TO_EMIT = 1; // at once: each has values of its own

    ~EmitPartcleByTransforms() override;
    void OnEnable() override;
    void OnFrame() override;

    Handle<ParticleSystem> PS;
    bool IsEmit = false, randomEmitPeriod = false;
    float EmitPeriodInSec = 0, EmitPeriodMin = 0, EmitPeriodMax = 0; // a period of 0 is none
    std::vector<Burst> bursts;
    std::vector<Handle<Transform>> EmitTransforms;
    EmitTypeEnum EmitType{};
    EmitBurstTypeEnum EmitBurstType{};
    bool useTransformScale = false, emitOnlyFromActiveTransforms = false;
    bool overridePsSettigns = false;            // each point has a system of its own, whose start values count
    bool applyShapeToTransformRotation = false; // the system's shape places the particle, turned to the point

    void Initialize();
    void Reset(); // the bursts come again
    void Emit();
    void EmitParticles(int32_t count); // goes on where the last call ended
    void EmitBurst(int32_t minCount, int32_t maxCount, Transform* overrideTransform = nullptr);
    void EmitBurstFromTransform(int32_t minCount, int32_t maxCount, Transform* point);
    void EmitFromTransform(Transform* point);
    void EmitFromTransform(Transform* point, float startSpeed, bool isWorldSpace);

private:
    struct ParticleSystemStartSettings {
        ParticleSystem::MainSettings Main;
        ParticleSystem::ShapeSettings Shape;
    };

    static ParticleSystemStartSettings ReadPsSettingsFromPS(const ParticleSystem& particleSystem);
    void AddUniqueTransformToStartSettigns(const Transform* point);
    float RelativeTime() const { return PS->Time() / _start->Duration; }
    void EmitDueBursts();
    void EmitPeriodically();
    void RandomizeEmitPeriodInSec();
    Transform* NextBurstPoint(bool shuffled);
    const ParticleSystem::MainSettings& StartValuesOf(const Transform& point) const;
    void OverrideWithSettingsFromTransform(const Transform& point);
    void ApplyShapeToTransformRotation(const Transform& point, bool isWorldSpace);

    std::optional<ParticleSystem::MainSettings> _start; // as the system had them at first
    std::unordered_map<const Transform*, ParticleSystemStartSettings> particleSystemStartSettings;
    std::vector<size_t> m_randomTransformIndexArray, m_randomTransformIndexArrayBursts;
    size_t transformsCount = 0, m_lastEmitTransformIndex = 0, m_burstTransformIndex = 0;
    bool m_isWorldSpace = false;
    bool m_sizeIsCurveValue = false, m_lifetimeIsCurveValue = false, m_colorIsGradientValue = false; // of the start
    float m_currentTime = 0, m_delayTime = 0, m_timePreviousValue = 0;
    ParticleBuffer _buffer;

    BOOST_DESCRIBE_CLASS(EmitPartcleByTransforms, (UnscalableComponent),
                         (PS, IsEmit, randomEmitPeriod, EmitPeriodInSec, EmitPeriodMin, EmitPeriodMax, bursts,
                          EmitTransforms, EmitType, EmitBurstType, useTransformScale, emitOnlyFromActiveTransforms,
                          overridePsSettigns, applyShapeToTransformRotation, Emit),
                         (), ())
};

} // namespace orvanta
