/*
 * Sizes, fades and switches the two range rings of a selected object, and in the second class
 * replaces the scaling of the inner ring with that of scattered markers. OnSetupRadiusSelect reads
 * the diameters first and then calls the virtual hook, where the marker class places its markers
 * and starts a loop. That loop waits, fades the inner part out, moves the markers and fades it in
 * again, until its token is cancelled. Both classes fade through ApplyOpacity, which remembers the
 * parts below each ring.
 */
#include "visuals/selection/ObjectSelectionViewController.h"

#include "battle/objects/MapObject.h"
#include "core/scene/ShaderPropertyIDHolder.h"
#include "engine/base/Random.h"
#include "engine/base/tasks/Frame.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/Switch.h"
#include "visuals/controllers/Tint.h"

namespace orvanta {

static const Registered<ObjectSelectionViewController> registeredObjectSelectionViewController;
static const Registered<ObjectSelectionVC_InnerMultipleHit> registeredObjectSelectionVC_InnerMultipleHit;

ObjectSelectionViewController::~ObjectSelectionViewController() = default;
ObjectSelectionVC_InnerMultipleHit::~ObjectSelectionVC_InnerMultipleHit() = default;

void ObjectSelectionViewController::OnSetupRadiusSelect(const MapObject* object) {
    // No object means zero diameters and no turn, so the fields never keep values of the previous
    // selection.
    MaxDiameter = object ? object->GetMaxDiameter() : 0;
    MinDiameter = object ? object->GetMinDiameter() : 0;
    GetTransform().SetLocalRotation(AngleAxis(object ? object->GetForwardAngle() : 0, {0, 1, 0}));
    // The rings sit 0.01 above their parent's origin.
    for (const Handle<SceneObject>& ring : {MaxRadiusObj, MinRadiusObj})
        if (ring) ring->GetTransform().SetLocalPosition({0, 0.01f, 0});
    // The hook comes last because overrides read MaxDiameter and MinDiameter.
    OnSetupRadiusSelectImpl();
}

void ObjectSelectionViewController::ApplyScaleImpl(float scale, RING_TYPE_ENUM ring) {
    // Only x and z are scaled, so a ring grows flat and keeps its height.
    if (ring == RING_TYPE_ENUM::OUTER && OuterRadiusTransform) OuterRadiusTransform->SetLocalScale({scale, 1, scale});
    if (ring == RING_TYPE_ENUM::INNER && InnerRadiusTransform) InnerRadiusTransform->SetLocalScale({scale, 1, scale});
}

// Collects the renderers below a ring with the colour each starts from. Inactive ones are
// included, since the list is built once and a part may be switched on later.
ObjectSelectionViewController::SubRenderHelpers
ObjectSelectionViewController::FillSubRenderHelpers(const Handle<Transform>& parent) {
    SubRenderHelpers helpers;
    if (!parent) return helpers;
    const int32_t color = ShaderPropertyIDHolder::Color(), tint = ShaderPropertyIDHolder::TintColor();
    for (Renderer* renderer : parent->GetSceneObject().GetComponentsBelow<Renderer>(Search::WithInactive)) {
        const Handle<Material> look = renderer->SharedMaterial();
        // The renderer on the ring itself is left out: ApplyOpacity paints it separately with the
        // ring's configured colour.
        if (parent == &renderer->GetTransform() || !look) continue;
        // The plain colour property is preferred and the tint is the fallback; a material with
        // neither is skipped below.
        const int32_t property = look->HasProperty(color) ? color : tint;
        if (look->HasProperty(property)) helpers.push_back({renderer, property, look->GetColor(property)});
    }
    return helpers;
}

void ObjectSelectionViewController::ApplyOpacity(float opacity, RING_TYPE_ENUM ring) {
    const bool outer = ring == RING_TYPE_ENUM::OUTER;
    if (!outer && ring != RING_TYPE_ENUM::INNER) throw ArgumentError("ring", "neither the inner nor the outer one");
    SetOnRenderer(outer ? OuterRadiusRenderer : InnerRadiusRenderer, ShaderPropertyIDHolder::Color(),
                  Faded(outer ? OuterRadiusColor : InnerRadiusColor, opacity));
    std::optional<SubRenderHelpers>& parts = outer ? _subRenderHelpersOuter : _subRenderHelpersInner;
    // The list is filled at the first fade of a ring and then kept, so every later opacity is
    // applied to the same start colours and does not build on an earlier fade. Parts added below
    // the ring afterwards are not picked up.
    if (!parts) parts = FillSubRenderHelpers(outer ? OuterRadiusTransform : InnerRadiusTransform);
    for (const SubRenderHelper& part : *parts)
        SetOnRenderer(part._SubRenderer, part._ColorProperty, Faded(part._StartColor, opacity));
}

void ObjectSelectionViewController::SetActive(bool active, RING_TYPE_ENUM ring) {
    Switch(ring == RING_TYPE_ENUM::OUTER ? MaxRadiusObj : MinRadiusObj, active);
}

void ObjectSelectionViewController::SetActiveForAllElements(bool active) {
    Switch(MaxRadiusObj, active);
    Switch(MinRadiusObj, active);
}

// ---- With markers

void ObjectSelectionVC_InnerMultipleHit::OnSetupRadiusSelectImpl() {
    // The markers get their places at once, as the loop waits before its first move.
    UpdateHitPoinPositions();
    // The loop runs on the slot's token, made with the destroy token; OnReleaseImpl cancels the
    // same slot.
    StartHitPointsUpdateLoop(_changeHitPoints.Restart({DestroyToken()})).Forget();
}

void ObjectSelectionVC_InnerMultipleHit::ApplyScaleImpl(float scale, RING_TYPE_ENUM ring) {
    // The outer ring behaves as in the base class; the inner scale goes to the markers, evenly on
    // all three axes.
    if (ring == RING_TYPE_ENUM::OUTER) return ObjectSelectionViewController::ApplyScaleImpl(scale, ring);
    for (const Handle<Transform>& marker : HitRadiusTrList)
        if (marker) marker->SetLocalScale({scale, scale, scale});
}

void ObjectSelectionVC_InnerMultipleHit::UpdateHitPoinPositions() {
    // This class never scales the inner transform with the ring, so it is held at one; otherwise
    // any marker below it would have its local position stretched.
    if (InnerRadiusTransform) InnerRadiusTransform->SetLocalScale({1, 1, 1});
    const std::vector<Vector3> points =
        GenerateHitPoints(int32_t(HitRadiusTrList.size()), MinRangeRadius, MaxDiameter / 2, MinDiameter / 2,
                          AngleRangeRadiusMax, RadiusOffsetFromMax);
    for (size_t i = 0; i < points.size(); ++i)
        if (HitRadiusTrList[i]) HitRadiusTrList[i]->SetLocalPosition(points[i]);
}

std::vector<Vector3> ObjectSelectionVC_InnerMultipleHit::GenerateHitPoints(int32_t count, float ringMin, float ringMax,
                                                                           float smallR, float angleOffsetMax,
                                                                           float radiusOffsetMax) {
    std::vector<Vector3> points;
    // One random start angle turns the whole pattern, so the markers do not fall in the same
    // directions each time.
    const float base = Random::Range(0.0f, 360.0f);
    for (int32_t i = 0; i < count; ++i) {
        // The markers share the circle evenly, each with its own small deviation. With four
        // markers, a base of 30 and a limit of 5, the angles are 30, 120, 210 and 300, each up to
        // 5 degrees off. With no markers the loop, and so the division, is never reached.
        const float angle = base + 360.0f / float(count) * float(i) + Random::Range(-angleOffsetMax, angleOffsetMax);
        // The distance keeps smallR clear of both limits. With the default settings, a MaxDiameter
        // of 20 and a MinDiameter of 2, it lies between 2 + 1 = 3 and 10 - 1 - 0.5 = 8.5.
        points.push_back(AngleAxis(angle, {0, 1, 0}) *
                         Vector3{0, 0, Random::Range(ringMin + smallR, ringMax - smallR - radiusOffsetMax)});
    }
    return points;
}

Task<> ObjectSelectionVC_InnerMultipleHit::StartHitPointsUpdateLoop(CancellationToken token) {
    // There is no exit here; the loop ends only through the token. With the default times a round
    // takes about 2 + 1 + 0.5 = 3.5 seconds.
    for (;;) {
        co_await Frame::Delay(WaitTimeBetweenUpdates, TimeKind::Game, token);
        co_await FadeHitPoints(1, 0, FadeOutDuration, token);
        // The move must stand between the two fades, so that the jump happens while the opacity is
        // down.
        UpdateHitPoinPositions();
        co_await FadeHitPoints(0, 1, FadeInDuration, token);
    }
}

Task<> ObjectSelectionVC_InnerMultipleHit::FadeHitPoints(float startOpacity, float targetOpacity, float duration,
                                                         CancellationToken token) {
    for (float elapsed = 0; elapsed < duration; co_await Frame::Next(token)) {
        // Time is added before the opacity is set, so the last step is at or past the full
        // duration: frames of 0.4 seconds over one second give 0.4, 0.8 and 1.2. One more frame
        // passes before the caller goes on. A zero duration leaves the opacity as it was.
        elapsed += Time::Delta();
        ApplyOpacity(Maths::Lerp(startOpacity, targetOpacity, elapsed / duration), RING_TYPE_ENUM::INNER);
    }
}

} // namespace orvanta
