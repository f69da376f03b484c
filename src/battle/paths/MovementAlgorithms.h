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
    // Holds the last result.
    VectorQuaternionPair CalculationResult;

    // A new flight begins.
    virtual void Reset() {}
    virtual VectorQuaternionPair Calculate(int64_t at, const Vector3& destination, const Vector3& position,
                                           const Quaternion& rotation, bool useRotateTo, const Vector3& rotateTo) = 0;
    int64_t Now() const;

protected:
    // The progress of one frame, in milliseconds.
    struct Progress {
        Progress(int64_t at, int64_t now, float delta);
        // The time of this frame is still in it.
        float remaining;
        // The share of what is left, which is 1 at the end.
        float share;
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

// Flies an arc with a fixed peak.
class ParabolicMovementAlgorithm : public LinearMovementAlgorithm {
public:
    float Height = 3;
    void Reset() override;
    VectorQuaternionPair Calculate(int64_t at, const Vector3& destination, const Vector3& position,
                                   const Quaternion& rotation, bool useRotateTo, const Vector3& rotateTo) override;

private:
    float _totalTime = 0, _initialHeight = 0;
};

// Flies an arc that the time alone steers.
class ParabolicMovementAlgorithmNew : public LinearMovementAlgorithm {
public:
    // Set this after Reset.
    Vector3 m_startPos;
    float m_amplitude = 10.25f;
    void Reset() override;
    VectorQuaternionPair Calculate(int64_t at, const Vector3& destination, const Vector3& position,
                                   const Quaternion& rotation, bool useRotateTo, const Vector3& rotateTo) override;

private:
    Vector3 GetNewPosition(const Vector3& destination) const;
    int64_t m_startTime = 0, m_endTime = 0, m_currentTime = 0;
};

// Chases a point that climbs, then turns to the goal.
class QubicRootMovementAlgorithm : public ModelMovementAlgorithm {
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

// Flies straight, with timed and eased turns.
class LinearRotationMovementAlgorithm : public ModelMovementAlgorithm {
public:
    enum class Modes : int32_t { Default = 0, Smooth = 1, SmoothFromCurrentRotation = 2 };
    static constexpr float MAX_ROLL_ROTATION_DEGREES = 45, ROTATION_EPSILON = 0.05f;

    Modes Mode() const { return _mode; }
    // Sets the four switches below.
    void SetMode(Modes mode);
    bool UseLookRotationOnRotationCompleted = true, ForceRotateOnFindNewRotation = false;
    bool UseRotationFromCurrentState = false, UseRollRotation = false;
    // Every turn takes this time, however small it is.
    float Rotation180Time = 1000;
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
    // Gives none when no turn is in progress.
    std::optional<Quaternion> Turn(float delta);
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
    // Gives none for an unknown name.
    static Ref<ModelMovementAlgorithm> Create(std::string_view className);
};

} // namespace orvanta
