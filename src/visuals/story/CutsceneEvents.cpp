/*
 * Carries out the events of a timeline on the actor they are given. Events either write the
 * actor's transform or look up one component on it and pass the call on; without that component
 * nothing happens. Targets are named by text and resolved through TargetOf when the event fires,
 * so they need not exist earlier.
 */
#include "visuals/story/CutsceneEvents.h"

#include "engine/draw/Lines.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Slider.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/units/DragonflyViewController.h"

namespace orvanta {

static const Registered<RevertibleEvent> registeredRevertibleEvent;
static const Registered<LookAtEvent> registeredLookAtEvent;
static const Registered<RelativePosition> registeredRelativePosition;
static const Registered<TranslateEvent> registeredTranslateEvent;
static const Registered<UpdateTransformEvent> registeredUpdateTransformEvent;
static const Registered<DragonFlyShotEvent> registeredDragonFlyShotEvent;
static const Registered<PlayTrapAttackOrUnhideAnimation> registeredPlayTrapAttackOrUnhideAnimation;
static const Registered<SetTrapMode> registeredSetTrapMode;
static const Registered<SetSliderValueEvent> registeredSetSliderValueEvent;
static const Registered<DeleteTrailRendererEvent> registeredDeleteTrailRendererEvent;
static const Registered<EnableTutorModeEvent> registeredEnableTutorModeEvent;
static const Registered<DisableTutorModeEvent> registeredDisableTutorModeEvent;
static const Registered<EndCutsceneEvent> registeredEndCutsceneEvent;

RevertibleEvent::~RevertibleEvent() = default;
LookAtEvent::~LookAtEvent() = default;
RelativePosition::~RelativePosition() = default;
TranslateEvent::~TranslateEvent() = default;
UpdateTransformEvent::~UpdateTransformEvent() = default;
DragonFlyShotEvent::~DragonFlyShotEvent() = default;
PlayTrapAttackOrUnhideAnimation::~PlayTrapAttackOrUnhideAnimation() = default;
SetTrapMode::~SetTrapMode() = default;
SetSliderValueEvent::~SetSliderValueEvent() = default;
DeleteTrailRendererEvent::~DeleteTrailRendererEvent() = default;
EnableTutorModeEvent::~EnableTutorModeEvent() = default;
DisableTutorModeEvent::~DisableTutorModeEvent() = default;
EndCutsceneEvent::~EndCutsceneEvent() = default;

// Turns the actor on the spot; with no target found, its rotation stays.
void LookAtEvent::Trigger(Transform& actor) {
    if (const Transform* found = TargetOf(*this, target)) actor.LookAt(found->Position());
}

void RelativePosition::Trigger(Transform& actor) {
    // The offset is added along world axes and isn't turned with the target: a target at (2, 0, 4)
    // facing along x and an offset of (1, 0, 0) give (3, 0, 4).
    if (const Transform* found = TargetOf(*this, target)) actor.SetPosition(found->Position() + offset);
}

void UpdateTransformEvent::Trigger(Transform& actor) {
    // Position and rotation are set in the world, with angles in degrees, while the scale below is
    // relative to the parent.
    actor.SetPositionAndRotation(position, FromEuler(rotation));
    actor.SetLocalScale(scale);
}

void DragonFlyShotEvent::Trigger(Transform& actor) {
    // The target is looked up at the first shot and kept for later ones; as long as none is held,
    // each trigger searches again.
    if (!_target) _target = TargetOf(*this, target);
    if (auto* view = actor.GetComponent<DragonflyViewController>()) view->DoShotToTargetTransform(_target.Get());
}

void PlayTrapAttackOrUnhideAnimation::Trigger(Transform& actor) {
    using enum BombEffectsCommonControllerBase::PLAY_ANIMATOR_ENUM;
    auto* view = actor.GetComponent<BombEffectsCommonControllerBase>();
    // The two modes exclude each other, and a mode other than these does nothing.
    if (view && mode == PLAY_ATTACK) view->OnEnterActivationStateImpl();
    if (view && mode == PLAY_UNHIDE) view->StartUnhideImp();
}

void SetTrapMode::Trigger(Transform& actor) {
    if (auto* view = actor.GetComponent<TrapWithUnitsViewController>()) view->SetTrapMode(mode);
}

void SetSliderValueEvent::Trigger(Transform& actor) {
    if (Slider* slider = actor.GetComponent<Slider>()) slider->SetValue(value);
}

void DeleteTrailRendererEvent::Trigger(Transform& actor) {
    // Hands over the component, not its object, so the actor itself remains.
    DestroyObject(actor.GetComponent<TrailRenderer>());
}

void EnableTutorModeEvent::Trigger(Transform& actor) {
    // The GameCamera must sit on the actor itself; its children aren't searched. The same holds
    // for the event that ends the mode.
    if (GameCamera* rig = actor.GetComponent<GameCamera>()) rig->EnableTutorMode();
}

void DisableTutorModeEvent::Trigger(Transform& actor) {
    if (GameCamera* rig = actor.GetComponent<GameCamera>()) rig->DisableTutorMode();
}

} // namespace orvanta
