#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class Material;
class ParticlesPositions;

class UIRewardItemsParticlesPositionsParameters : public DataAsset { // radii in world units, times in seconds
public:
    bool UseExactNumRewardItems = true;       // Otherwise the number is drawn from the range below.
    int32_t NumItemsMin = 0, NumItemsMax = 0; // The second is excluded.
    Vector2 RadiusStartMinMax, RadiusMinMax{100, 115};
    float WidthToHeightK = 1.1f;
    float AngleD = 11; // Each direction is off by up to so many degrees.
    float DelayBetweenInstantiateItems = 0.052f, ScatterDuration = 0.3f;
    Ease ScatterEase = Ease::Unset;
    float ShakeDuration = 1.5f, ShakeStrength = 3;
    int32_t ShakeVibrato = 4;
    float ShakeRandomness = 90;
    bool ShakeSnapping = true, ShakeFadeOut = true;
    float FlyAwayDelay = 0.55f, FlyAwayDuration = 0.4f;
    Ease FlyAwayEase = Ease::Unset, FlyAwayFadeOutEase = Ease::InCirc;
    float TargetVFXDelay = 0.4f;
    BOOST_DESCRIBE_CLASS(UIRewardItemsParticlesPositionsParameters, (DataAsset),
                         (UseExactNumRewardItems, NumItemsMin, NumItemsMax, RadiusStartMinMax, RadiusMinMax,
                          WidthToHeightK, AngleD, DelayBetweenInstantiateItems, ScatterDuration, ScatterEase,
                          ShakeDuration, ShakeStrength, ShakeVibrato, ShakeRandomness, ShakeSnapping, ShakeFadeOut,
                          FlyAwayDelay, FlyAwayDuration, FlyAwayEase, FlyAwayFadeOutEase, TargetVFXDelay),
                         (), ())
};

struct UIRewardItemsParticlesPositionsSettings { // The last one that applies to a flight's number of items counts.
    int32_t ApplyToNumItemsFrom = 0, ApplyToNumItemsTo = 0;
    Handle<UIRewardItemsParticlesPositionsParameters> Params;
    Handle<SceneObject> VFX; // shown during the flight
    bool IsApplicable(int32_t numItems) const {
        return ApplyToNumItemsFrom <= numItems && numItems <= ApplyToNumItemsTo;
    }
    BOOST_DESCRIBE_CLASS(UIRewardItemsParticlesPositionsSettings, (),
                         (ApplyToNumItemsFrom, ApplyToNumItemsTo, Params, VFX), (), ())
};

// A handful of items burst out around a point, hover, and fly into a target, in real time. Each place is moved, and its
// first child shakes: an item is drawn there, by a picture of its own or by particles that follow it.
class UIRewardItemsFlyToPosition : public Component {
public:
    using Parameters = UIRewardItemsParticlesPositionsParameters;
    ~UIRewardItemsFlyToPosition() override;

    std::vector<UIRewardItemsParticlesPositionsSettings> Settings;
    Handle<SceneObject> Items, VFX_Target; // The first holds the places; the second flashes at the target.
    int32_t MaxItems = 5;
    std::vector<Handle<ParticlesPositions>> PSPoss;
    Handle<Transform> TrTarget;
    std::vector<Handle<Transform>> Places;

    void Play(int32_t numItems, Vector3 targetPos) { Play(numItems, targetPos, GetTransform().Position()); }
    void Play(int32_t numItems, Vector3 targetPos, Vector3 startPos) { Fly(numItems, targetPos, startPos).Forget(); }
    // It ends a second after the arrival, or as cancelled with Stop.
    Task<> Fly(int32_t numItems, Vector3 targetPos, Vector3 startPos, Callback<void()> onArrived = {});
    void Stop();
    const UIRewardItemsParticlesPositionsSettings& SettingsFor(int32_t numItems) const;

private:
    static std::vector<Vector3> Directions(const Parameters& parameters, int32_t count); // in a random order
    void Launch(int32_t index, Vector3 start, Vector3 direction, const Parameters& parameters);
    void FlyAway(int32_t count, const Parameters& parameters);
    Task<> FlashLater(float seconds, CancellationToken token);
    void ReleasePlaces();
    std::vector<Material*> TrailMaterials() const;

    RunSlot _flight;
    int32_t _launched = 0;
    BOOST_DESCRIBE_CLASS(UIRewardItemsFlyToPosition, (Component),
                         (Settings, Items, VFX_Target, MaxItems, PSPoss, TrTarget, Places), (), ())
};

} // namespace orvanta
