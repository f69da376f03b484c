#pragma once
// How a model gets to where its object will be. Each frame it covers the share of the rest of the way that this frame
// is of the rest of the time, so it arrives when the action is due, at any frame rate. The rules never ask for it.

#include "engine/base/Maths.h"
#include "engine/base/Ref.h"

namespace orvanta {

struct VectorQuaternionPair {
    Vector3 Vector;
    orvanta::Quaternion Quaternion;
};

class ModelMovementAlgorithm : public RefCounted {
public:
    ~ModelMovementAlgorithm() override;
    bool UseServerTime = false;
    Vector3 StartPoint;
    VectorQuaternionPair CalculationResult; // the last one

    virtual void Reset() {} // a new flight begins
    virtual VectorQuaternionPair Calculate(int64_t at, const Vector3& destination, const Vector3& position,
                                           const Quaternion& rotation, bool useRotateTo, const Vector3& rotateTo) = 0;
    int64_t Now() const;

protected:
    struct Progress { // of one frame, in milliseconds
        Progress(int64_t at, int64_t now, float delta);
        float remaining; // with this frame
        float share;     // of what is left; 1 at the end
        bool Arrives() const { return share >= 1; }
    };
    float MeasureFrame(int64_t& lastAt) const;
};

class StayMovementAlgorithm : public ModelMovementAlgorithm {
public:
    VectorQuaternionPair Calculate(int64_t at, const Vector3& destination, const Vector3& position,
                                   const Quaternion& rotation, bool useRotateTo, const Vector3& rotateTo) override;
};

class LinearMovementAlgorithm : public ModelMovementAlgorithm {
public:
    VectorQuaternionPair Calculate(int64_t at, const Vector3& destination, const Vector3& position,
                                   const Quaternion& rotation, bool useRotateTo, const Vector3& rotateTo) override;

protected:
    int64_t _lastAt = 0;
};

class ParabolicMovementAlgorithm : public LinearMovementAlgorithm { // an arc with a fixed peak
public:
    float Height = 3;
    void Reset() override;
    VectorQuaternionPair Calculate(int64_t at, const Vector3& destination, const Vector3& position,
                                   const Quaternion& rotation, bool useRotateTo, const Vector3& rotateTo) override;

private:
    float _totalTime = 0, _initialHeight = 0;
};

class ParabolicMovementAlgorithmNew : public LinearMovementAlgorithm { // an arc that the time alone steers
public:
    Vector3 m_startPos; // set it after Reset
    float m_amplitude = 10.25f;
    void Reset() override;
    VectorQuaternionPair Calculate(int64_t at, const Vector3& destination, const Vector3& position,
                                   const Quaternion& rotation, bool useRotateTo, const Vector3& rotateTo) override;

private:
    Vector3 GetNewPosition(const Vector3& destination) const;
    int64_t m_startTime = 0, m_endTime = 0, m_currentTime = 0;
};

class QubicRootMovementAlgorithm : public ModelMovementAlgorithm { // chases a point that climbs, then turns to the goal
public:
    static constexpr float HALF_WAY = 0.6f, HEIGHT_MULTIPLIER = 5;
    void Reset() override;
    VectorQuaternionPair Calculate(int64_t at, const Vector3& destination, const Vector3& position,
                                   const Quaternion& rotation, bool useRotateTo, const Vector3& rotateTo) override;

private:
    int64_t _lastAt = 0;
    float _totalTime = 0;
    bool _inited = false;
    Vector3 _heightVector, _expectedPosition;
};

class LinearRotationMovementAlgorithm : public ModelMovementAlgorithm { // straight, with timed and eased turns
public:
    enum class Modes : int32_t { Default = 0, Smooth = 1, SmoothFromCurrentRotation = 2 };
    static constexpr float MAX_ROLL_ROTATION_DEGREES = 45, ROTATION_EPSILON = 0.05f;

    Modes Mode() const { return _mode; }
    void SetMode(Modes mode); // sets the four switches below
    bool UseLookRotationOnRotationCompleted = true, ForceRotateOnFindNewRotation = false;
    bool UseRotationFromCurrentState = false, UseRollRotation = false;
    float Rotation180Time = 1000; // of every turn, however small
    float RollAmplitudeCoeff = 0;

    float CurrentRotationTime() const { return _currentRotationTime; }
    float RotationTimeLenght() const { return _rotationTimelenght; }
    bool NeedFindRotation() const { return _needFindRotation; }
    static float QubicInverse(float v) { return 1 - (1 - v) * (1 - v) * (1 - v); }
    static float InverseLinear(float v) { return 1 - v; }

    void Reset() override { _needFindRotation = true; }
    VectorQuaternionPair Calculate(int64_t at, const Vector3& destination, const Vector3& position,
                                   const Quaternion& rotation, bool useRotateTo, const Vector3& rotateTo) override;

protected:
    virtual Vector3 GetNewPosition(int64_t at, const Vector3& destination, const Vector3& position, float delta);

private:
    void FindNewRotation(const Vector3& target, const Vector3& position);
    std::optional<Quaternion> Turn(float delta); // none: no turn is in progress
    Quaternion Face(const Vector3& way);

    Modes _mode = Modes::Default;
    bool _isRotatingNow = false, _needFindRotation = true;
    float _currentRotationTime = 0, _rotationTimelenght = 0;
    Quaternion _startPlaneRotation, _targetPlaneRotation, _currentPlaneRotation;
    float _startRollValue = 0, _culminationRollValue = 0, _currentRollValue = 0;
};

// Climbs fast at first, and falls slowly at first.
class LinearRotationMovementAlgorithmAltitudeAcceleration : public LinearRotationMovementAlgorithm {
public:
    void Reset() override;

protected:
    Vector3 GetNewPosition(int64_t at, const Vector3& destination, const Vector3& position, float delta) override;

private:
    float _accelerationAmp = 5;
    int64_t _totalTime = 0;
};

class MovementAlgorithmsCreator {
public:
    static Ref<ModelMovementAlgorithm> Create(std::string_view className); // none for an unknown name
};

} // namespace orvanta
