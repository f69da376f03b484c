/*
 * Animates the harvester from its own motion: each frame it derives a velocity from the change in
 * position, scales the flames by it and turns the engine pods. ShowFlyMode and ShowLandMode only
 * decide whether OnFrame may drive the flames; the pods turn in both modes. MovedOnPath separately
 * sets the ship's scale along a path, and UpdateShadows picks between a cast shadow and a flat
 * quad.
 */
#include "battle/buildings/EnginesScaler.h"
#include "core/services/StaticDependenciesHolder.h"
#include "render/quality/GraphicSettingsMgr.h"
#include "ui/motion/Easing.h"
#include "visuals/animation/Levitation.h"
#include "visuals/campaign/HarvesterViewControllerBase.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

// Its engines point up while it hovers and back while it cruises. Near its depot it is small.
class HarvesterViewController : public HarvesterViewControllerBase {
public:
    static constexpr float SHADOW_Z_FIGHT_FIX = 0.1f, MIN_SCALE = 0.1f, SCALE_DISTANCE = 10, MostFlame = 1.2f;

    EnginesScaler BackEngines, LandingEngines;
    std::vector<Handle<SceneObject>> EnginesRotation;
    Handle<orvanta::Levitation> Levitation;
    Handle<Transform> ShadowQuadTransform;
    std::vector<Handle<Renderer>> GeometryRenders;
    bool NeedShadow = false;

    void OnCreate() override {
        // Without this the first frame would measure a jump from the default position and see a
        // huge velocity.
        _lastPosition = GetTransform().Position();
        TurnEngines(Upwards());
        SetIdleAnimationActive(false);
    }

    void OnFrame() override {
        if (ShadowQuadTransform)
            ShadowQuadTransform->SetPosition(AtHeight(ShadowQuadTransform->Position(), SHADOW_Z_FIGHT_FIX));
        const float step = Time::UnscaledDelta();
        // Velocity is divided by the step. Leaving before _lastPosition is replaced also means
        // that the movement is counted in the next frame with time in it.
        if (step <= 0) return;
        const Vector3 position = GetTransform().Position(), nose = GetTransform().Forward();
        const Vector3 velocity = (position - std::exchange(_lastPosition, position)) / step;
        if (_enginesEnabled) {
            const auto thrust = [&](const Vector3& along) { return std::abs(Dot(velocity, along)) / MaxSpeed; };
            BackEngines.SetFlamesScale(Maths::Lerp(0, MostFlame, thrust(nose)));
            // The landing flames idle at 0.5 and reach MostFlame at two thirds of MaxSpeed: a
            // thrust of 0.4 gives 0.5 + 0.7 * 0.6 = 0.92. The rotation used is that of the
            // previous frame, as TurnEngines runs afterwards.
            LandingEngines.SetFlamesScale(Maths::Lerp(0.5f, MostFlame, 1.5f * thrust(_lastEnginesRotation * nose)));
        }
        TurnEngines(
            Slerp(_lastEnginesRotation, Lerp(Upwards(), Quaternion(), Dot(nose, Normalized(velocity))), step * 3));
    }

    // Scale depends on the distance from the path's small end, its start if forward and its finish
    // if not. With a pathLength of 40, part 0.125 is 5 units out, so away is 0.5 and the scale
    // 0.55; from part 0.25 on it is 1. A path shorter than SCALE_DISTANCE does not reach full
    // size.
    Task<> MovedOnPath(TimePeriod period, bool forward, float pathLength, CancellationToken cancel) override {
        const auto grow = [ship = Handle<Transform>(&GetTransform()), forward, pathLength](float part) {
            const float away = Maths::Clamp01(pathLength * (forward ? part : 1 - part) / SCALE_DISTANCE);
            if (ship)
                ship->SetLocalScale(Uniform(Maths::Lerp(MIN_SCALE, 1, Easing::EaseInOut(away, EasingType::Quadratic))));
        };
        co_await period.Play(grow, cancel);
    }

    void ShowFlyMode() override { _enginesEnabled = true; }

    void ShowLandMode() override {
        // Cleared so that the next OnFrame does not light the flames again.
        _enginesEnabled = false;
        BackEngines.SetFlamesScale(0);
        LandingEngines.SetFlamesScale(0);
    }

    void SetupForLocalMap() override {
        HarvesterViewControllerBase::SetupForLocalMap();
        NeedShadow = true;
        UpdateShadows();
    }

    // At most one kind of shadow shows: the renderers cast one if the shadow map is enabled,
    // otherwise the quad stands in. With NeedShadow false both are off, which is why
    // SetupForLocalMap sets it first.
    void UpdateShadows() override {
        const bool isReal = NeedShadow && StaticDependenciesHolder::GraphicSettingsMgr->ShadowmapEnable();
        for (const Handle<Renderer>& part : GeometryRenders)
            if (part) part->SetCastsShadows(isReal ? ShadowCasting::On : ShadowCasting::Off);
        Switch(ShadowQuadTransform, NeedShadow && !isReal);
    }

    void SetIdleAnimationActive(bool active) override {
        if (Levitation) Levitation->SetEnabled(active);
    }

private:
    static Quaternion Upwards() { return AngleAxis(-90, {1, 0, 0}); }

    void TurnEngines(const Quaternion& rotation) {
        _lastEnginesRotation = rotation;
        for (const Handle<SceneObject>& pod : EnginesRotation)
            if (pod) pod->GetTransform().SetLocalRotation(rotation);
    }

    Quaternion _lastEnginesRotation;
    Vector3 _lastPosition;
    bool _enginesEnabled = false;

    BOOST_DESCRIBE_CLASS(HarvesterViewController, (Component),
                         (MaxSpeed, BackEngines, LandingEngines, EnginesRotation, Levitation, ShadowQuadTransform,
                          GeometryRenders, NeedShadow),
                         (), ())
};

static const Registered<HarvesterViewController> registered;

} // namespace orvanta
