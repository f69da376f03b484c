/*
 * Declares the view of a selected object's outer and inner range rings, and a variant that uses
 * moving markers for the inner one. Callers use the public functions of the base class; setup,
 * scaling and release go on to protected virtual hooks, which is where the variant differs.
 * Opacity and switching are not virtual and work the same for both. OnSetupRadiusSelect should
 * come before anything that uses the diameters, and OnRelease stops what the setup has started.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"

namespace orvanta {

class MapObject;
class Renderer;

// The rings of a selected tower's range and dead zone. The tool that selects plays their curves.
class ObjectSelectionViewController : public Component {
public:
    enum class RING_TYPE_ENUM : int32_t { INNER = 0, OUTER = 1 };

    ~ObjectSelectionViewController() override;

    Handle<SceneObject> MaxRadiusObj, MinRadiusObj;
    AnimationCurve MaxRadiusCurve, MinRadiusCurve;
    Color InnerRadiusColor, OuterRadiusColor;
    // Being one unit across, a ring scaled to 12 is 12 units wide, so the scale is a diameter and
    // not a radius.
    Handle<Transform> InnerRadiusTransform, OuterRadiusTransform; // one unit across
    Handle<Renderer> InnerRadiusRenderer, OuterRadiusRenderer;
    // Filled by OnSetupRadiusSelect, and left out of the described fields below.
    float MinDiameter = 0, MaxDiameter = 0;

    // A null object is allowed and sets both diameters to zero.
    void OnSetupRadiusSelect(const MapObject* object);
    void ApplyScale(float scale, RING_TYPE_ENUM ring) { ApplyScaleImpl(scale, ring); }
    // Throws ArgumentError for a value that is neither ring.
    void ApplyOpacity(float opacity, RING_TYPE_ENUM ring);
    void SetActive(bool active, RING_TYPE_ENUM ring);
    void SetActiveForAllElements(bool active);
    void OnRelease() { OnReleaseImpl(); }

protected:
    virtual void OnSetupRadiusSelectImpl() {}
    virtual void ApplyScaleImpl(float scale, RING_TYPE_ENUM ring);
    virtual void OnReleaseImpl() {}

private:
    struct SubRenderHelper { // a part below a ring, which fades with it
        Handle<Renderer> _SubRenderer;
        // The shader property that this part's material has, as it differs between materials.
        int32_t _ColorProperty = 0;
        Color _StartColor;
    };
    using SubRenderHelpers = std::vector<SubRenderHelper>;

    static SubRenderHelpers FillSubRenderHelpers(const Handle<Transform>& parent);

    // Unset means not searched yet; an empty list means searched and nothing found, so the search
    // is not repeated.
    std::optional<SubRenderHelpers> _subRenderHelpersOuter, _subRenderHelpersInner;

    BOOST_DESCRIBE_CLASS(ObjectSelectionViewController, (Component),
                         (MaxRadiusObj, MinRadiusObj, MaxRadiusCurve, MinRadiusCurve, InnerRadiusColor,
                          OuterRadiusColor, InnerRadiusTransform, OuterRadiusTransform, InnerRadiusRenderer,
                          OuterRadiusRenderer),
                         (), ())
};

// In place of the inner ring it shows where shots may fall: markers that move to other places every few seconds.
class ObjectSelectionVC_InnerMultipleHit : public ObjectSelectionViewController {
public:
    ~ObjectSelectionVC_InnerMultipleHit() override;

    // Null entries are allowed and skipped, but they still take a share of the circle.
    std::vector<Handle<Transform>> HitRadiusTrList;
    // The nearest distance and the largest deviation in degrees, then a margin kept inside the
    // outer radius.
    float MinRangeRadius = 2, AngleRangeRadiusMax = 5, RadiusOffsetFromMax = 0.5f;
    // In seconds: the wait in game time, then the lengths of the two fades.
    float WaitTimeBetweenUpdates = 2, FadeInDuration = 0.5f, FadeOutDuration = 1;

    void UpdateHitPoinPositions();
    // Uses nothing but its arguments and the random generator, so it can be called without a
    // component.
    static std::vector<Vector3> GenerateHitPoints(int32_t count, float ringMin, float ringMax, float smallR,
                                                  float angleOffsetMax, float radiusOffsetMax);

private:
    void OnSetupRadiusSelectImpl() override;
    void ApplyScaleImpl(float scale, RING_TYPE_ENUM ring) override;
    // Without this the marker loop would go on after the release, until the component is
    // destroyed.
    void OnReleaseImpl() override { _changeHitPoints.Cancel(); }
    Task<> StartHitPointsUpdateLoop(CancellationToken token);
    Task<> FadeHitPoints(float startOpacity, float targetOpacity, float duration, CancellationToken token);

    // Holds the current run of the loop, so that a new setup restarts it and does not add a second
    // one.
    RunSlot _changeHitPoints;

    BOOST_DESCRIBE_CLASS(ObjectSelectionVC_InnerMultipleHit, (ObjectSelectionViewController),
                         (HitRadiusTrList, MinRangeRadius, AngleRangeRadiusMax, RadiusOffsetFromMax,
                          WaitTimeBetweenUpdates, FadeInDuration, FadeOutDuration),
                         (), ())
};

} // namespace orvanta
