/*
 * Moves a model frame by frame so that it reaches its destination at a given time in milliseconds.
 * Calculate takes the present position and rotation and returns the next ones, which the caller
 * feeds back in the following frame; a copy stays in CalculationResult. Progress turns the time
 * left into the share of the remaining way to cover now, and the classes differ in the path and
 * the turning they lay over that. They keep start values and the last clock reading between
 * frames, so Reset belongs before each new flight.
 */
#include "battle/paths/MovementAlgorithms.h"

#include "battle/ai/GameObjectState.h"
#include "core/services/StaticDependenciesHolder.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {
namespace {

constexpr Vector3 Forward{0, 0, 1};

// Compares the squared length, so ways shorter than about 0.00001 have no direction to look along.
bool IsZero(const Vector3& way) {
    return Dot(way, way) < 9.9999994e-11f;
}

Quaternion LookAlong(const Vector3& way, const Quaternion& otherwise) {
    return IsZero(way) ? otherwise : LookRotation(way);
}

// Gives every class the same function type, so that the table in Create can hold them.
template <class T> Ref<ModelMovementAlgorithm> Make() {
    return New<T>();
}

} // namespace

ModelMovementAlgorithm::~ModelMovementAlgorithm() = default;

int64_t ModelMovementAlgorithm::Now() const {
    return UseServerTime ? StaticDependenciesHolder::SyncQueue->ServerTime() : GameObjectState::Now();
}

// The time left is counted from the start of this frame, hence + delta. At 900 of 1000 with a
// frame of 100, remaining is 200 and the share 0.5; in the next frame it is 100 and the share 1.
// The comparison also covers times already past and keeps a remaining of 0 out of the division.
ModelMovementAlgorithm::Progress::Progress(int64_t at, int64_t now, float delta)
    : remaining(static_cast<float>(at - now) + delta)
    , share(remaining <= delta ? 1 : delta / remaining) {}

// A lastAt of 0 marks the first frame, for which the engine's frame time stands in, converted from
// seconds.
float ModelMovementAlgorithm::MeasureFrame(int64_t& lastAt) const {
    const int64_t now = Now(), before = std::exchange(lastAt, now);
    if (before == 0) return Time::Delta() * 1000;
    return static_cast<float>(std::max<int64_t>(now - before, 0)); // The end of a battle may set the clock back.
}

VectorQuaternionPair StayMovementAlgorithm::Calculate(int64_t, const Vector3&, const Vector3& position,
                                                      const Quaternion& rotation, bool, const Vector3&) {
    return CalculationResult = {position, rotation};
}

// Covering a share of what remains, not of the whole, keeps the speed even and follows a
// destination that moves. Arrival returns the destination itself, so no rounding error is left
// over.
VectorQuaternionPair LinearMovementAlgorithm::Calculate(int64_t at, const Vector3& destination, const Vector3& position,
                                                        const Quaternion& rotation, bool, const Vector3&) {
    const Progress progress(at, GameObjectState::Now(), MeasureFrame(_lastAt));
    const Vector3 way = destination - position;
    return CalculationResult = {progress.Arrives() ? destination : position + way * progress.share,
                                LookAlong(way, rotation)};
}

// Zero means not yet measured; the next Calculate fills these in from its first frame.
void ParabolicMovementAlgorithm::Reset() {
    _totalTime = _initialHeight = 0;
    _lastAt = 0;
}

VectorQuaternionPair ParabolicMovementAlgorithm::Calculate(int64_t at, const Vector3& destination,
                                                           const Vector3& position, const Quaternion& rotation,
                                                           bool useRotateTo, const Vector3& rotateTo) {
    // The arc peaks at Height, so a destination above that cannot be reached by it and is flown to
    // in a straight line.
    if (destination.y > Height) {
        return LinearMovementAlgorithm::Calculate(at, destination, position, rotation, useRotateTo, rotateTo);
    }
    const Progress progress(at, GameObjectState::Now(), MeasureFrame(_lastAt));
    if (_initialHeight == 0) _initialHeight = position.y;
    // The 1 keeps the division below from being by zero.
    if (_totalTime == 0) _totalTime = progress.remaining != 0 ? progress.remaining : 1;

    Vector3 next = destination;
    if (!progress.Arrives()) {
        const float done = Maths::Clamp01((_totalTime - progress.remaining) / _totalTime);
        next = position + (destination - position) * progress.share;
        // Height follows the time flown, not the share: from 2 with a Height of 10 it is 10
        // halfway and back near 2 at the end. The arrival frame then sets the destination's own
        // height.
        next.y = _initialHeight + std::sin(done * Maths::Pi) * (Height - _initialHeight);
    }
    return CalculationResult = {next, LookAlong(next - position, rotation)};
}

// The start time is taken here, so the flight counts from the call of Reset, not from the first
// Calculate.
void ParabolicMovementAlgorithmNew::Reset() {
    _lastAt = 0;
    m_startTime = m_currentTime = Now();
}

VectorQuaternionPair ParabolicMovementAlgorithmNew::Calculate(int64_t at, const Vector3& destination,
                                                              const Vector3& position, const Quaternion& rotation, bool,
                                                              const Vector3&) {
    m_endTime = at;
    // The flight adds up its own frames, which are never negative, so a clock that is set back
    // does not move the model back.
    m_currentTime += Maths::ToLong(MeasureFrame(_lastAt));
    const Vector3 next = GetNewPosition(destination), step = next - position;
    return CalculationResult = {next, IsZero(step) ? rotation : LookRotation(Normalized(step))};
}

// The arc is added on top of the straight line. From height 0 to 4 with an amplitude of 6, the
// model is at 2 + 6 = 8 halfway and at 4 in the end. An end time at or before the start counts as
// done, which also avoids dividing by zero.
Vector3 ParabolicMovementAlgorithmNew::GetNewPosition(const Vector3& destination) const {
    const int64_t flown = m_currentTime - m_startTime, total = m_endTime - m_startTime;
    const float done = flown > total || total == 0 ? 1 : static_cast<float>(flown) / static_cast<float>(total);
    Vector3 point = m_startPos + (destination - m_startPos) * Maths::Clamp01(done);
    point.y += std::sin(done * Maths::Pi) * m_amplitude;
    return point;
}

void QubicRootMovementAlgorithm::Reset() {
    _totalTime = 0;
    _inited = false;
    _lastAt = 0;
    _heightVector = {};
}

VectorQuaternionPair QubicRootMovementAlgorithm::Calculate(int64_t at, const Vector3& destination,
                                                           const Vector3& position, const Quaternion& rotation, bool,
                                                           const Vector3&) {
    const Progress progress(at, Now(), MeasureFrame(_lastAt));
    // Only the first frame knows where the flight starts: the point to climb to lies straight
    // above or below it, at a height derived from the destination.
    if (!std::exchange(_inited, true)) {
        _heightVector = {position.x, destination.y * HEIGHT_MULTIPLIER, position.z};
        _expectedPosition = position;
    }
    if (_totalTime == 0) _totalTime = progress.remaining != 0 ? progress.remaining : 1;

    // Until HALF_WAY of the time the model heads for that point, afterwards for the destination.
    const Vector3 target = (_totalTime - progress.remaining) / _totalTime < HALF_WAY ? _heightVector : destination;
    if (progress.Arrives()) return CalculationResult = {target, rotation};
    // The expected position moves evenly towards the target, and the model closes only the same
    // share of its gap to it. With a share of 0.25 both go a quarter of their way. The model thus
    // lags at first, which rounds the corner between the two legs, and catches up as the share
    // nears 1.
    _expectedPosition += (target - _expectedPosition) * progress.share;
    return CalculationResult = {Lerp(position, _expectedPosition, progress.share),
                                LookAlong(target - position, rotation)};
}

// The smooth modes turn even for small deviations and afterwards hold the rotation found, where
// Default looks along the way anew in each frame. Default does not switch the roll off again once
// a smooth mode has switched it on.
void LinearRotationMovementAlgorithm::SetMode(Modes mode) {
    _mode = mode;
    const bool smooth = mode != Modes::Default;
    UseLookRotationOnRotationCompleted = !smooth;
    ForceRotateOnFindNewRotation = smooth;
    UseRotationFromCurrentState = mode == Modes::SmoothFromCurrentRotation;
    if (smooth) UseRollRotation = true;
}

VectorQuaternionPair LinearRotationMovementAlgorithm::Calculate(int64_t at, const Vector3& destination,
                                                                const Vector3& position, const Quaternion& rotation,
                                                                bool useRotateTo, const Vector3& rotateTo) {
    const float delta = Time::Delta() * 1000;
    const Vector3& target = useRotateTo ? rotateTo : destination;
    // This comes before the given rotation is taken over: that one may contain the roll of the
    // last frame, while _currentPlaneRotation is still without it.
    if (_needFindRotation) FindNewRotation(target, position);
    _currentPlaneRotation = rotation;
    if (UseRotationFromCurrentState) _startPlaneRotation = rotation;

    const std::optional<Quaternion> turning = Turn(delta);
    const Quaternion facing = turning ? *turning : Face(target - position);
    const Vector3 next = IsZero(destination - position) ? position : GetNewPosition(at, destination, position, delta);
    return CalculationResult = {next, facing};
}

// Returns none when no turn is running or its time is up, and Face takes over. Since the elapsed
// time is below the length from here on, the division is never by zero.
std::optional<Quaternion> LinearRotationMovementAlgorithm::Turn(float delta) {
    if (!_isRotatingNow) return {};
    _currentRotationTime += delta;
    _isRotatingNow = _currentRotationTime < _rotationTimelenght;
    if (!_isRotatingNow) return {};

    const float eased = QubicInverse(_currentRotationTime / _rotationTimelenght);
    _currentPlaneRotation = Slerp(_startPlaneRotation, _targetPlaneRotation, eased);
    if (!UseRollRotation) return _currentPlaneRotation;
    // The roll swings out to its culmination in the first half and back to 0 in the second: eased
    // values of 0.25 and 0.75 are both halfway. Applied on the right, it turns the model about its
    // own forward axis.
    _currentRollValue = eased < 0.5f ? Maths::Lerp(_startRollValue, _culminationRollValue, 2 * eased)
                                     : Maths::Lerp(_culminationRollValue, 0, 2 * (eased - 0.5f));
    return _currentPlaneRotation * AngleAxis(_currentRollValue * MAX_ROLL_ROTATION_DEGREES, Forward);
}

// Closer than 0.1 to the target, the direction is too unsteady to follow, so the rotation given to
// Calculate stays.
Quaternion LinearRotationMovementAlgorithm::Face(const Vector3& way) {
    _currentRollValue = 0;
    if (Dot(way, way) > 0.01f) {
        _currentPlaneRotation =
            UseLookRotationOnRotationCompleted ? LookRotation(Normalized(way)) : _targetPlaneRotation;
    }
    return _currentPlaneRotation;
}

void LinearRotationMovementAlgorithm::FindNewRotation(const Vector3& target, const Vector3& position) {
    _needFindRotation = false;
    const Vector3 facing = _currentPlaneRotation * Forward, direction = Normalized(target - position);
    // Maps the angle to 0 for straight ahead, 0.5 for a right angle and 1 for straight behind.
    const float away = (1 - Dot(facing, direction)) * 0.5f;
    if (!ForceRotateOnFindNewRotation && away <= ROTATION_EPSILON) return;

    _isRotatingNow = true;
    _startPlaneRotation = _currentPlaneRotation;
    _targetPlaneRotation = LookRotation(direction);
    _currentRotationTime = 0;
    // A turn takes this long whatever its angle.
    _rotationTimelenght = Rotation180Time;
    if (!UseRollRotation) return;
    // Starting from the present roll avoids a jump when a new turn interrupts another. The wider
    // the turn, the stronger the roll, and the side of the target decides its sign.
    _startRollValue = _currentRollValue;
    _culminationRollValue = away * RollAmplitudeCoeff * (Cross(direction, facing).y > 0 ? 1.f : -1.f);
}

Vector3 LinearRotationMovementAlgorithm::GetNewPosition(int64_t at, const Vector3& destination, const Vector3& position,
                                                        float delta) {
    const Progress progress(at, Now(), delta);
    return progress.Arrives() ? destination : position + (destination - position) * progress.share;
}

void LinearRotationMovementAlgorithmAltitudeAcceleration::Reset() {
    _totalTime = 0;
    LinearRotationMovementAlgorithm::Reset();
}

Vector3 LinearRotationMovementAlgorithmAltitudeAcceleration::GetNewPosition(int64_t at, const Vector3& destination,
                                                                            const Vector3& position, float delta) {
    if (_totalTime == 0) _totalTime = at - Now();
    const Progress progress(at, Now(), delta);
    // If the time is already up in the first frame, this returns before _totalTime, then 0 or
    // less, becomes a divisor.
    if (progress.Arrives()) return destination;

    Vector3 step = (destination - position) * progress.share;
    // Only the height changes its pace; x and z stay even. A climb weakens with the square of the
    // time left, to a quarter at half time, while a descent uses the inverse. Whatever height is
    // still missing is made up on arrival.
    const float left = Maths::Clamp01(progress.remaining / static_cast<float>(_totalTime));
    const float pace = step.y > 0 ? left : InverseLinear(left);
    step.y *= _accelerationAmp * pace * pace;
    return position + step;
}

// Names must match exactly, and an unknown one gives null. A new algorithm can be created by name
// only after it is entered in this table.
Ref<ModelMovementAlgorithm> MovementAlgorithmsCreator::Create(std::string_view className) {
    static constexpr std::pair<std::string_view, Ref<ModelMovementAlgorithm> (*)()> known[] = {
        {"LinearMovementAlgorithm", Make<LinearMovementAlgorithm>},
        {"ParabolicMovementAlgorithm", Make<ParabolicMovementAlgorithm>},
        {"ParabolicMovementAlgorithmNew", Make<ParabolicMovementAlgorithmNew>},
        {"LinearRotationMovementAlgorithm", Make<LinearRotationMovementAlgorithm>},
        {"LinearRotationMovementAlgorithmAltitudeAcceleration",
         Make<LinearRotationMovementAlgorithmAltitudeAcceleration>},
        {"QubicRootMovementAlgorithm", Make<QubicRootMovementAlgorithm>},
        {"StayMovementAlgorithm", Make<StayMovementAlgorithm>}};
    for (const auto& [name, make] : known) {
        if (name == className) return make();
    }
    return nullptr;
}

} // namespace orvanta
