// Components that keep parts of a model moving by themselves.
#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/Camera.h"
#include "visuals/animation/IUnscaleTimeSourceUser.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/cannon/Lightning.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

// Reads all three axes at one phase, so any difference between them comes from the curves alone.
static Vector3 Sampled(const AnimationCurve& x, const AnimationCurve& y, const AnimationCurve& z, float phase) {
    return {x.Evaluate(phase), y.Evaluate(phase), z.Evaluate(phase)};
}

// With fromOne the amplitude scales only the departure from 1, otherwise the whole factor. A
// factor of 1.2 with amplitude 0.5 gives 0.2 * 0.5 + 1 = 1.1 in the first case and 0.6 in the
// second.
static Vector3 Amplified(const Vector3& factor, const Vector3& amplitude, bool fromOne) {
    return fromOne ? Scaled(factor - Uniform(1), amplitude) + Uniform(1) : Scaled(factor, amplitude);
}

// Gives null while there is no game camera or it has no main camera, so callers must test the
// result.
static Transform* MainEye() {
    const Camera* camera =
        StaticDependenciesHolder::GameCamera ? StaticDependenciesHolder::GameCamera->MainCamera() : nullptr;
    return camera ? &camera->GetTransform() : nullptr;
}

// One phase drives every part. OnCreate stores the rest pose of each, and OnFrame builds the new
// pose from that, never from the last frame's, so nothing drifts.
class AnimTransforms : public UnscalableComponent { // They rock and throb together.
public:
    std::vector<Handle<Transform>> transforms;
    // t is a share of the cycle, not seconds; period is the length of the cycle in seconds.
    float period = 1, t = 0;
    AnimationCurve curveRotX, curveRotY, curveRotZ, curveScaleX, curveScaleY, curveScaleZ;
    Vector3 ampRot{1, 1, 1}, ampScale{1, 1, 1};
    bool ampFromOne = false;

    void OnCreate() override {
        // The rest pose is taken once. Empty handles are left out, and a transform put into the
        // list later is not animated.
        for (const Handle<Transform>& part : transforms)
            if (part) animTransforms.push_back({part, part->LocalEuler(), part->LocalScale()});
    }

    void OnFrame() override {
        // The period divides below, so zero or less leaves the parts as they are.
        if (period <= 0) return;
        // With a period of 2, a frame of 0.5 seconds moves the phase on by 0.25.
        t = WrapAboveOne(t + FrameTime(UseUnscaleTimeSource()) / period);
        const Vector3 turn = Scaled(Sampled(curveRotX, curveRotY, curveRotZ, t), ampRot);
        const Vector3 size = Amplified(Sampled(curveScaleX, curveScaleY, curveScaleZ, t), ampScale, ampFromOne);
        for (const AnimatableTransform& part : animTransforms) {
            // A handle that was filled in OnCreate may have lost its transform since.
            if (!part.transform) continue;
            // The turn is added to the resting Euler angles axis by axis, not composed as a
            // rotation.
            part.transform->SetLocalEuler(part.rotDefault + turn);
            // The size is a factor on the resting scale: with ampFromOne, curves at 1 leave a part
            // at its own size whatever ampScale is.
            part.transform->SetLocalScale(Scaled(part.scaleDefault, size));
        }
    }

private:
    struct AnimatableTransform {
        Handle<Transform> transform;
        Vector3 rotDefault, scaleDefault;
    };

    std::vector<AnimatableTransform> animTransforms;

    BOOST_DESCRIBE_CLASS(AnimTransforms, (UnscalableComponent),
                         (transforms, period, t, curveRotX, curveRotY, curveRotZ, curveScaleX, curveScaleY, curveScaleZ,
                          ampRot, ampScale, ampFromOne),
                         (), ())
};

// Every part carries its own two phases and resting scale, while curves, periods and amplitudes
// are shared by all of them.
class AnimMultipleScale : public Component { // Each throbs in its own phase, with a faster tremble on top.
public:
    struct AnimScaleDescriptor {
        Handle<Transform> tr;
        // Both are shares of a cycle. Different starting values keep the parts out of step, since
        // all phases advance at the same rate.
        float phase = 0, phaseAdditional = 0;
        // Filled in by OnCreate from the transform, hence not among the described members.
        Vector3 scaleDefault;

        BOOST_DESCRIBE_CLASS(AnimScaleDescriptor, (), (tr, phase, phaseAdditional), (), ())
    };

    std::vector<AnimScaleDescriptor> descriptors;
    AnimationCurve curveScaleX, curveScaleY, curveScaleZ, curveAddScaleX, curveAddScaleY, curveAddScaleZ;
    float periodScale = 1, periodAddScale = 0.1f;
    Vector3 ampScale{1, 1, 1}, ampAddScale{1, 1, 1};
    // Applies to the throb only; the tremble is always multiplied by its amplitude in full.
    bool useRelativeAmpScale = false;

    void OnCreate() override {
        for (AnimScaleDescriptor& part : descriptors)
            if (part.tr) part.scaleDefault = part.tr->LocalScale();
    }

    void OnFrame() override {
        for (AnimScaleDescriptor& part : descriptors) {
            // Both periods are divisors, so a bad value in either one stops the throb and the
            // tremble together.
            if (!part.tr || periodScale <= 0 || periodAddScale <= 0) continue;
            part.phase = WrapAboveOne(part.phase + Time::Delta() / periodScale);
            part.phaseAdditional = WrapAboveOne(part.phaseAdditional + Time::Delta() / periodAddScale);
            const Vector3 throb = Sampled(curveScaleX, curveScaleY, curveScaleZ, part.phase);
            const Vector3 tremble = Sampled(curveAddScaleX, curveAddScaleY, curveAddScaleZ, part.phaseAdditional);
            // The tremble is added to the throb before the resting scale is applied, so it grows
            // with the part. A throb of 1.1 and a tremble of 0.05 on a resting scale of 2 give
            // 2.3. Curves for the tremble should therefore lie around 0, not around 1.
            part.tr->SetLocalScale(Scaled(part.scaleDefault, Amplified(throb, ampScale, useRelativeAmpScale) +
                                                                 Scaled(tremble, ampAddScale)));
        }
    }

    BOOST_DESCRIBE_CLASS(AnimMultipleScale, (Component),
                         (descriptors, curveScaleX, curveScaleY, curveScaleZ, curveAddScaleX, curveAddScaleY,
                          curveAddScaleZ, periodScale, periodAddScale, ampScale, ampAddScale, useRelativeAmpScale),
                         (), ())
};

// The motion returns smoothly only if CurvePos does: a curve that merely climbs from 0 to 1 makes
// the transform jump back to posA when the phase wraps.
class AnimPos : public Component { // to and fro between two places
public:
    Handle<Transform> Tr;
    bool UseUnscaledTime = false;
    AnimationCurve CurvePos;
    float period = 1;
    Vector3 posA, posB;

    void OnFrame() override {
        if (!Tr || period <= 0) return;
        m_t = WrapAboveOne(m_t + FrameTime(UseUnscaledTime) / period);
        // The curve value is the share of the way, in local space: 0 is posA, 1 is posB, 0.5 the
        // middle. Values outside 0 to 1 overshoot the ends.
        Tr->SetLocalPosition(posA + (posB - posA) * CurvePos.Evaluate(m_t));
    }

private:
    float m_t = 0;

    BOOST_DESCRIBE_CLASS(AnimPos, (Component), (Tr, UseUnscaledTime, CurvePos, period, posA, posB), (), ())
};

// MoveTimelenght is the seconds one full bob takes, and m_currentTime runs within it. The start
// position is the middle of the bob.
struct AsteroidSatelliteDesc {
    Handle<Transform> SatelliteTransform;
    float MoveAmplitude = 0, MoveTimelenght = 1;
    float m_currentTime = 0;
    Vector3 m_startPosition;

    BOOST_DESCRIBE_CLASS(AsteroidSatelliteDesc, (), (SatelliteTransform, MoveAmplitude, MoveTimelenght), (), ())
};

class AsteroidMotion : public Component { // Its satellites bob.
public:
    std::vector<AsteroidSatelliteDesc> SatelliteDescArray;

    void OnCreate() override {
        // Empty entries go first, because the loop below uses each transform without a test.
        std::erase_if(SatelliteDescArray, [](const AsteroidSatelliteDesc& rock) { return !rock.SatelliteTransform; });
        for (AsteroidSatelliteDesc& rock : SatelliteDescArray) {
            // It serves as divisor in OnFrame, also for std::fmod, where zero would yield a NaN
            // that then stays in the time and the position.
            if (rock.MoveTimelenght <= 0) rock.MoveTimelenght = 1;
            // A random start within the bob keeps the satellites from rising and sinking in
            // unison.
            rock.m_currentTime = Random::Range(0.0f, rock.MoveTimelenght);
            rock.m_startPosition = rock.SatelliteTransform->LocalPosition();
        }
    }

    void OnFrame() override {
        for (AsteroidSatelliteDesc& rock : SatelliteDescArray) {
            rock.m_currentTime = std::fmod(rock.m_currentTime + Time::Delta(), rock.MoveTimelenght);
            // One sine wave per MoveTimelenght: with amplitude 2 and length 4, the height is 2
            // after 1 second, 0 after 2 and -2 after 3.
            const float height =
                rock.MoveAmplitude * std::sin(rock.m_currentTime / rock.MoveTimelenght * 2 * Maths::Pi);
            // The transform may have gone since OnCreate; the time runs on regardless.
            if (rock.SatelliteTransform)
                rock.SatelliteTransform->SetLocalPosition(rock.m_startPosition + Vector3{0, height, 0});
        }
    }

    BOOST_DESCRIBE_CLASS(AsteroidMotion, (Component), (SatelliteDescArray), (), ())
};

// BeginTurn draws the angle, duration and delay of a turn, OnFrame plays it and then calls
// BeginTurn again, for as long as the component is enabled.
class RandomRotation : public Component { // It looks around in turns of random size and speed.
public:
    // A speed is the angle covered in a second. The delays are seconds of rest before a turn.
    float RotationMin = 90, RotationMax = 180, SpeedMin = 30, SpeedMax = 270, DelayMin = 0, DelayMax = 0;
    bool RandomDirection = true, UnscaledTime = false;
    AnimationCurve EaseCurve; // without keys: linear

    // Starts afresh from the present heading, so a turn that was cut short by disabling is not
    // finished.
    void OnEnable() override { BeginTurn(); }

    void OnFrame() override {
        // The time is negative during the delay, which the clamp turns into a share of 0, so the
        // object waits at its starting angle.
        const float share = Maths::Clamp01((_time += FrameTime(UnscaledTime)) / _seconds);
        // Only the y angle is kept; x and z are set to 0 in each frame. An ease curve should run
        // from 0 to 1, or the heading jumps at the start or misses the drawn angle at the end.
        GetTransform().SetLocalEuler(
            {0, _from + _angle * (LengthOf(EaseCurve) > 0 ? EaseCurve.Evaluate(share) : share), 0});
        // The clamp yields exactly 1 once the time is up, so the comparison of floats is reliable
        // here.
        if (share == 1) BeginTurn();
    }

private:
    void BeginTurn() {
        // Reading the heading back lets the new turn go on from where the last one really ended.
        _from = GetTransform().LocalEuler().y;
        _angle = Random::Range(RotationMin, RotationMax) * (RandomDirection && Random::Range(0, 2) == 0 ? -1 : 1);
        // The duration follows from the angle: 90 at a speed of 30 takes 3 seconds. The lower
        // bound keeps OnFrame from dividing by zero when the angle is 0.
        _seconds = std::max(std::abs(_angle) / Random::Range(SpeedMin, SpeedMax), 0.001f);
        // A delay of 0.5 starts the clock at -0.5, so the turn itself begins half a second later.
        _time = -Random::Range(DelayMin, DelayMax);
    }

    float _from = 0, _angle = 0, _seconds = 1, _time = 0;

    BOOST_DESCRIBE_CLASS(RandomRotation, (Component),
                         (RotationMin, RotationMax, SpeedMin, SpeedMax, DelayMin, DelayMax, RandomDirection,
                          UnscaledTime, EaseCurve),
                         (), ())
};

// Turns steadily by 50 a second about the world's vertical, however its parent is tilted.
class GlobalSmoothRotation : public Component {
public:
    void OnFrame() override { GetTransform().Rotate({0, 1, 0}, 50 * Time::Delta(), Space::World); }

    BOOST_DESCRIBE_CLASS(GlobalSmoothRotation, (Component), (), (), ())
};

// Copies the rotation of the camera instead of aiming at it, so the object stays parallel to the
// picture plane even at the edge of the view.
class RotateParallelToCameraPlane : public Component {
public:
    Handle<Transform> TrEye;

    void OnFrame() override {
        // The camera is looked up in each frame, so a change of the main camera is followed.
        // Without one the rotation stays as it was.
        if (const Transform* eye = TrEye ? MainEye() : nullptr) TrEye->SetRotation(eye->Rotation());
    }

    BOOST_DESCRIBE_CLASS(RotateParallelToCameraPlane, (Component), (TrEye), (), ())
};

// OnStart settles the target and switches the component off if it can't work; OnLateFrame then
// turns the object after the frame's ordinary updates.
class ParentAlignedBillboardHelper : public Component { // It turns about an axis of its parent, to face its target.
public:
    enum class ParentAxis : int32_t { Forward_Z = 0, Up_Y, Right_X };
    BOOST_DESCRIBE_NESTED_ENUM(ParentAxis, Forward_Z, Up_Y, Right_X)

    Handle<Transform> lookAtTarget; // none: the main camera
    ParentAxis parentAlignmentAxis{};
    Vector3 rotationCorrection;

    void OnStart() override {
        // The main camera is taken once. If another takes its place later, this component still
        // faces the first.
        if (!lookAtTarget) lookAtTarget = MainEye();
        if (GetTransform().Parent() && lookAtTarget) return;
        // The message depends on what is lacking: with a parent present it must be the target,
        // otherwise it is the parent.
        zoLog::Error(this, GetTransform().Parent()
                               ? "Скрипт 'ParentAlignedBillboardHelper' Цель не назначена, а основная камера "
                                 "(mainCamera) не найдена! "
                               : "Скрипт 'ParentAlignedBillboardHelper' должен находиться на дочернем объекте!");
        SetEnabled(false);
    }

    void OnLateFrame() override {
        const Transform* parent = GetTransform().Parent();
        // Either may disappear after OnStart has found it.
        if (!parent || !lookAtTarget) return;
        const bool isUpright = parentAlignmentAxis == ParentAxis::Up_Y;
        const Vector3 axis = isUpright                                    ? parent->Up()
                             : parentAlignmentAxis == ParentAxis::Right_X ? parent->Right()
                                                                          : parent->Forward();
        Vector3 face = lookAtTarget->Position() - GetTransform().Position();
        // Removes the part of the direction that runs along the axis, leaving what a turn about it
        // can reach. For the axis (0, 1, 0), a target at (3, 4, 0) from here gives (3, 0, 0).
        face = face - axis * Dot(face, axis);
        // A target nearly in line with the axis, less than 0.01 off it, gives no usable direction.
        // Another axis of the parent, at right angles to the first, stands in.
        if (Dot(face, face) < 1e-4f) face = isUpright ? parent->Forward() : parent->Up();
        // The correction is multiplied on the right, so it applies within the frame already turned
        // to the target.
        GetTransform().SetRotation(LookRotation(axis, face) * FromEuler(rotationCorrection));
    }

    BOOST_DESCRIBE_CLASS(ParentAlignedBillboardHelper, (Component),
                         (lookAtTarget, parentAlignmentAxis, rotationCorrection), (), ())
};

// OnFrame ages the charges that are showing and counts down to the next bolt. A burst uses up the
// charges from a high index to 0, one bolt at a time, with short pauses within it and a long one
// after.
class LightningCharges : public Component { // It throws bursts of bolts at the ground around it.
public:
    struct Charge {
        Handle<SceneObject> GoCharge;
        Handle<Transform> TrHit, TrLightning;
        Handle<orvanta::Lightning> Lightning;
        // The place of the hit in world space, drawn anew by Strike.
        Vector3 m_posTarget;
        float m_remainingLifetime = 0;

        BOOST_DESCRIBE_CLASS(Charge, (), (GoCharge, TrHit, TrLightning, Lightning), (), ())
    };

    // Each pair holds the two ends of a range to draw from. The radii and heights of the hit are
    // measured from this object, those of the origin in the local space of TrLightning.
    Vector2 RadiusMinMax{3, 5}, HeightMinMax{0.5f, 1}, OriginRadiusMinMax{3, 5}, OriginHeightMinMax{0.5f, 1},
        ChargesPeriodMinMax{0.4f, 7}, ChargesTimeOffsetMinMax{0.1f, 0.2f}, LifetimeMinMax{0.5f, 1.5f},
        numChargesSimultaneouslyMinMax{2, 3};
    std::vector<Charge> Charges;

    void OnEnable() override {
        // Drops the rest of an interrupted burst, so the component begins with a full pause.
        m_chargesLeftInSequence = 0;
        m_waitTime = Draw(ChargesPeriodMinMax);
    }

    void OnFrame() override {
        for (Charge& charge : Charges) {
            // The lifetime goes on falling after it has run out, so a spent charge is switched off
            // again in each frame until Strike renews it.
            if ((charge.m_remainingLifetime -= Time::Delta()) < 0)
                Switch(charge.GoCharge, false);
            else if (charge.TrHit)
                charge.TrHit->SetPosition(charge.m_posTarget);
        }
        // At most one bolt falls in a frame, however long the frame was.
        if ((m_waitTime -= Time::Delta()) > 0) return;
        // The size of a burst is capped by the number of charges, which keeps the index below
        // valid. With no charges it stays 0 and only the wait is drawn again.
        if (m_chargesLeftInSequence <= 0)
            m_chargesLeftInSequence = std::min(
                Vector2ExtensionMethods::GetRandomInRangeInt(numChargesSimultaneouslyMinMax), int32_t(Charges.size()));
        // Counting down before the access makes a burst of 3 use the charges 2, 1 and 0, so none
        // is used twice in it.
        if (m_chargesLeftInSequence > 0) Strike(Charges[size_t(--m_chargesLeftInSequence)]);
        // Bolts still to come wait the short offset; after the last one the long period applies.
        m_waitTime = Draw(m_chargesLeftInSequence > 0 ? ChargesTimeOffsetMinMax : ChargesPeriodMinMax);
    }

private:
    static constexpr auto Draw = Vector2ExtensionMethods::GetRandomInRange;

    void Strike(Charge& charge) const {
        const Vector2 drawn = Random::InsideUnitCircle();
        const Vector3 way = Normalized(Vector3{drawn.x, 0, drawn.y});
        charge.m_posTarget = GetTransform().Position() + AtHeight(way * Draw(RadiusMinMax), Draw(HeightMinMax));
        // A charge that is still showing is simply moved and given a new lifetime.
        charge.m_remainingLifetime = Draw(LifetimeMinMax);
        Switch(charge.GoCharge, true);
        if (charge.TrHit) charge.TrHit->SetPosition(charge.m_posTarget);
        // The origin lies in the same drawn direction as the hit, but with its own radius and
        // height and as a local position.
        if (charge.TrLightning)
            charge.TrLightning->SetLocalPosition(AtHeight(way * Draw(OriginRadiusMinMax), Draw(OriginHeightMinMax)));
        if (charge.Lightning) charge.Lightning->Setup(charge.m_posTarget);
        PlaySoundAt("hero_Haron_ability_hit", charge.m_posTarget);
    }

    int32_t m_chargesLeftInSequence = 0;
    float m_waitTime = 0;

    BOOST_DESCRIBE_CLASS(LightningCharges, (Component),
                         (RadiusMinMax, HeightMinMax, OriginRadiusMinMax, OriginHeightMinMax, ChargesPeriodMinMax,
                          ChargesTimeOffsetMinMax, LifetimeMinMax, numChargesSimultaneouslyMinMax, Charges),
                         (), ())
};

class AnimationEventCall : public Component { // It passes the events of a clip on to another object.
public:
    Handle<SceneObject> ObjectToSendCallMessage;

    // The name is looked up on the other object, not on this one; without an object the event is
    // dropped.
    void SendCallMessage(const std::string& name) {
        if (ObjectToSendCallMessage) ObjectToSendCallMessage->CallByName(name);
    }

    BOOST_DESCRIBE_CLASS(AnimationEventCall, (Component), (ObjectToSendCallMessage, SendCallMessage), (), ())
};

static const AllRegistered<AnimTransforms, AnimMultipleScale, AnimPos, AsteroidMotion, RandomRotation,
                           GlobalSmoothRotation, RotateParallelToCameraPlane, ParentAlignedBillboardHelper,
                           LightningCharges, AnimationEventCall>
    registered;

} // namespace orvanta
