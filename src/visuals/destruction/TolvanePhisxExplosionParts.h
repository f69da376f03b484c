#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class Animator;
class Rigidbody;

// All forces here are changes of velocity, whatever the mass. An "optional" one is the range of a random addition.
class TolvanePhisxHandTuneForceDesc : public DataAsset { // the pushes that single pieces of debris get
public:
    enum class ForceRelativeType : int32_t { RELATIVE_TO_PARENT = 0, RELATIVE_TO_ROOT, WORLD };
    BOOST_DESCRIBE_NESTED_ENUM(ForceRelativeType, RELATIVE_TO_PARENT, RELATIVE_TO_ROOT, WORLD)

    struct SinglePartForce {
        std::string transformName;
        ForceRelativeType linearForceType{}, angleForceType{};
        Vector3 linearForce, linearForceOptional, angleForce, angleForceOptional;

        BOOST_DESCRIBE_CLASS(SinglePartForce, (),
                             (transformName, linearForceType, angleForceType, linearForce, linearForceOptional,
                              angleForce, angleForceOptional),
                             (), ())
    };

    ~TolvanePhisxHandTuneForceDesc() override;

    std::vector<SinglePartForce> ForcesList;

    BOOST_DESCRIBE_CLASS(TolvanePhisxHandTuneForceDesc, (DataAsset), (ForcesList), (), ())
};

// The pieces into which a model breaks. Its user calls OnInstantiate, StartSimulate, and OnRelease, which mends it.
class TolvanePhisxExplosionParts : public Component {
public:
    enum class ApplayHandTuneForcesEnum : int32_t { NO = 0, YES = 1 };
    enum class SIMULATION_STATE_ENUM : int32_t { DISABLE = 0, ENABLE = 1 };

    // A free piece leaves the model while it simulates; one that a joint holds stays in it. Both find back.
    class BreakPart {
    public:
        Handle<Transform> transform;
        // Pushes, in its own axes
        Vector3 explosionForce, explosionForceOptional, explosionAngleForce, explosionAngleForceOptional;
        bool IgnoreInertia = false;

        bool RBodyExist();
        Rigidbody* RBody(); // or none
        bool HasLeft() const;
        void OnSimulationChange(SIMULATION_STATE_ENUM state);

    private:
        void TryInit();

        SIMULATION_STATE_ENUM m_simulationState = SIMULATION_STATE_ENUM::DISABLE;
        bool m_isInit = false, m_needBreakLink = false;
        Handle<Rigidbody> _rBody;
        Vector3 m_positionBeforePhisXStart, m_scaleBeforePhisXStart; // below its parent
        Quaternion m_rotationBeforePhisXStart;
        Handle<Transform> m_parentTransform;

        BOOST_DESCRIBE_CLASS(BreakPart, (),
                             (transform, explosionForce, explosionForceOptional, explosionAngleForce,
                              explosionAngleForceOptional, IgnoreInertia),
                             (), ())
    };

    ~TolvanePhisxExplosionParts() override;
    void OnDisable() override { StopInertiaCalc(); }
    void OnRemoved() override;

    Handle<Animator> TurnOffAnimator;
    bool UseInertia = false; // The pieces fly on as the model moved.
    float InertiaMul = 1;
    std::vector<BreakPart> BreakPartArray;

    std::vector<Transform*> PartTransforms() const; // in the order of its parts; none for a part without one
    void OnInstantiate();
    void StartSimulate(ApplayHandTuneForcesEnum applayHandForces);
    void OnRelease() { OnStopSimulation(); }
    // A wreck that has just been made: it lies still for a frame, and then flies apart with all its pushes.
    Task<> BreakApart(Handle<TolvanePhisxHandTuneForceDesc> forces, Handle<Transform> root, CancellationToken token);
    void OnStartSimulation();
    void OnStopSimulation();
    void StartInertiaCalc();
    void StopInertiaCalc();
    void SyncPartsPositions(std::span<const Handle<Transform>> sources);

    // These act only while it simulates.
    bool IsCanApplayForceState() const { return m_simulationState == SIMULATION_STATE_ENUM::ENABLE; }
    void ApplayHandTuneForces();
    void AddCustomHandTuneForces(TolvanePhisxHandTuneForceDesc* desc, Transform* rootTransform);
    void AddWorldVelocity(const Vector3& velocity);
    void AddExplosion(float strength, const Vector3& position, float radius);
    static void AddTangentInertiaForce(TolvanePhisxExplosionParts* debris, std::span<const int32_t> partIndices,
                                       float radius, float degreesPerSecond, const Vector3& direction);

    static void SetRBodySimulationEnable(BreakPart& part, bool enable);
    static Vector3 GetRandomForceVector(const Vector3& base, const Vector3& range);

private:
    struct PartInertiaInfoStruct {
        Vector3 posOnLastUpdatedFrame, posDelta;
    };

    Task<> TrackInertia(CancellationToken token);

    SIMULATION_STATE_ENUM m_simulationState = SIMULATION_STATE_ENUM::DISABLE;
    bool m_turnOffAnimatorStateBeforeSimulation = false;
    // Of each piece that inherits the model's motion
    std::vector<Handle<Transform>> m_inertiaTransformArray;
    std::vector<size_t> m_inertiaBreakPartIndexArray;
    std::vector<PartInertiaInfoStruct> m_inertiaInfoArray;
    float m_inertiaDeltaTime = 0; // seconds of the last frame
    RunSlot _inertia;

    BOOST_DESCRIBE_CLASS(TolvanePhisxExplosionParts, (Component),
                         (TurnOffAnimator, UseInertia, InertiaMul, BreakPartArray), (), ())
};

} // namespace orvanta
