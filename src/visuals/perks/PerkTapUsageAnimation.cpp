/*
 * Plays a landing marker from curves over its share of EffectBaseTime, and a simpler blinking icon
 * from curves over seconds. OnEnable sets the clock to zero and draws at once; after that each
 * frame moves the clock, turns the parts to the viewer and applies the curves. The marker repeats
 * its middle by setting the clock back, up to LoopCount times. SetupBadgeWidget can fit that count
 * to a period and hand over a badge, which the marker then owns until it is disabled.
 */
#include "visuals/perks/PerkTapUsageAnimation.h"

#include "core/scene/ShaderPropertyIDHolder.h"
#include "core/scene/TransformHelper.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "ui/squad/UIBadgeWidget.h"
#include "visuals/animation/Billboards.h"
#include "visuals/controllers/Tint.h"

namespace orvanta {

static const Registered<PerkTapUsageAnimation> registeredPerkTapUsageAnimation;
static const Registered<PerkIconBlinkAndLookAt> registeredPerkIconBlinkAndLookAt;

PerkTapUsageAnimation::~PerkTapUsageAnimation() = default;
PerkIconBlinkAndLookAt::~PerkIconBlinkAndLookAt() = default;

// The same switch also chooses the viewer in FaceViewer, so clock and camera change together.
static float StepOf(bool unscaled) {
    return unscaled ? Time::UnscaledDelta() : Time::SmoothDelta();
}

static void FaceViewer(const Handle<Transform>& group, bool inForms) {
    // The group looks against the viewer's forward direction, which turns it parallel to the
    // screen instead of towards the camera's position.
    if (const Transform* viewer = ViewerOf(inForms); viewer && group)
        group->SetRotation(LookRotation(-viewer->Forward(), viewer->Up()));
}

static void Tint(const Handle<Renderer>& part, const Color& color) {
    SetOnRenderer(part, ShaderPropertyIDHolder::TintColor(), color);
}

static void FadeIcon(const Handle<Renderer>& icon, float share) {
    // Each fade starts from the shared material's colour and not from the last result, so that
    // fades do not multiply up from frame to frame.
    if (icon) Tint(icon, Faded(icon->SharedMaterial()->GetColor(ShaderPropertyIDHolder::TintColor()), share));
}

void PerkTapUsageAnimation::TryInitStartValues() {
    // The plates' offsets must be read once only, before Show first moves them. Read again on a
    // later enable, they would be the moved positions.
    if (std::exchange(m_isInited, true)) return;
    GetTransform().SetLocalPosition({0, GetTransform().LocalPosition().y, 0});
    for (const Handle<Renderer>& plate : PlaneObjects)
        m_startPlateOffsetsList.push_back(plate->GetTransform().LocalPosition());
}

void PerkTapUsageAnimation::OnEnable() {
    TryInitStartValues();
    _elapsed = 0;
    OnFrame();
}

void PerkTapUsageAnimation::OnDisable() {
    m_currentloop = 0;
    // The handle is emptied before the object is destroyed, so nothing here can reach the badge
    // through it any more.
    if (m_bageRootWidget) DestroyObject(&std::exchange(m_bageRootWidget, {})->GetSceneObject());
}

void PerkTapUsageAnimation::SetupBadgeWidget(UIBadgeWidget& widget, float periodSec) {
    if (!IconGroupObj) return;
    m_bageRootWidget = &widget;
    TransformHelper::LinkAndResetTransform(IconGroupObj.Get(), &widget.GetTransform());
    // Undoes the about-turn that FaceViewer gives the group, so the badge's forward runs along the
    // viewer's. It has to follow the reset in the line above, which would wipe it out.
    widget.GetTransform().SetLocalEuler({0, 180, 0});
    ObjectLayer::SetLayerForObject(widget.GetSceneObject(), IconGroupObj->GetSceneObject().Layer(),
                                   /*includeChilds=*/true);
    // The marker takes on the badge's colour but keeps its own alpha.
    if (widget.FrontSprite) MainColor = WithAlpha(widget.FrontSprite->GetColor(), MainColor.a);
    ShowBadge(0, 1);
    const float missing = periodSec - EffectBaseTime, loop = LoopEndTime - LoopStartTime;
    // Rounds up, so the effect does not end before the period does. For a period of 10, a base
    // time of 4 and a loop from 1 to 3, missing is 6, which takes 3 loops, and LoopCount becomes
    // 4. A loop of no length adds none.
    LoopCount = 1 + (missing > 0 && loop > 0 ? Maths::ToInt(std::ceil(missing / loop)) : 0);
}

void PerkTapUsageAnimation::OnFrame() {
    if (EffectBaseTime <= 0) return;
    const float step = StepOf(UnscaledDeltaTime);
    _elapsed += step;
    if (m_currentloop < LoopCount && _elapsed > LoopEndTime) {
        // Goes back by the loop's length instead of to its start, so the time past the end is not
        // lost: with a loop from 1 to 3, 3.1 becomes 1.1.
        _elapsed -= LoopEndTime - LoopStartTime;
        ++m_currentloop;
    }
    Turn(step);
    Show(_elapsed / EffectBaseTime);
}

void PerkTapUsageAnimation::Turn(float step) {
    FaceViewer(IconGroupObj, UnscaledDeltaTime);
    InearRingObj->GetTransform().Rotate({0, 0, 1}, step * InearRingRotationSpeed);
    OuterRingObj->GetTransform().Rotate({0, 0, 1}, step * OuterRingRotationSpeed);
    Transform& ray = RayLightObj->GetTransform();
    // The target is at the ray's own height, so the ray turns only about the vertical and stays
    // upright.
    if (const Transform* viewer = ViewerOf(UnscaledDeltaTime))
        ray.LookAt({viewer->Position().x, ray.Position().y, viewer->Position().z});
}

void PerkTapUsageAnimation::Show(float share) {
    RayLightObj->GetTransform().SetLocalScale({1, LightPlaneScaleCurve.Evaluate(share), 1});
    const Color ground = Faded(MainColor, GroundPlaneFadeCurve.Evaluate(share));
    for (size_t i = 0; i < PlaneObjects.size(); ++i) {
        // At 0 on the curve a plate is at its starting offset, at 1 it is in the centre.
        PlaneObjects[i]->GetTransform().SetLocalPosition(
            Lerp(m_startPlateOffsetsList[i], {}, GroundPlanePosOffsetCurve.Evaluate(share)));
        Tint(PlaneObjects[i], ground);
    }
    Tint(RayLightObj, ground);
    Tint(RayPointObj, ground);
    const float air = AirFadeCurve.Evaluate(share), icon = IconFadeCurve.Evaluate(share);
    Tint(InearRingObj, Faded(MainColor, air));
    Tint(OuterRingObj, Faded(MainColor, air));
    FadeIcon(IconObj, air * icon);
    ShowBadge(air, icon);
}

void PerkTapUsageAnimation::ShowBadge(float alpha, float scale) {
    if (!m_bageRootWidget) return;
    for (const Handle<Image>& part : {m_bageRootWidget->BackSprite, m_bageRootWidget->FrontSprite})
        if (part) part->SetColor(WithAlpha(part->GetColor(), alpha));
    m_bageRootWidget->GetTransform().SetLocalScale(Vector3{0.01f, 0.01f, 0.25f} * scale);
}

void PerkIconBlinkAndLookAt::OnEnable() {
    _elapsed = 0;
    OnFrame();
}

void PerkIconBlinkAndLookAt::OnFrame() {
    if (FadeCurve.IsEmpty() || SizeCurve.IsEmpty()) return;
    // Kept from the first run on, because the scale is overwritten below and a later reading would
    // already contain the curve.
    if (!m_startRenderObjScale) m_startRenderObjScale = m_renderObj->GetTransform().LocalScale();
    FaceViewer(m_groupTransform, UnscaledDeltaTime);
    _elapsed += StepOf(UnscaledDeltaTime);
    m_renderObj->GetTransform().SetLocalScale(*m_startRenderObjScale * SizeCurve.Evaluate(_elapsed));
    FadeIcon(m_renderObj, FadeCurve.Evaluate(_elapsed));
}

} // namespace orvanta
