/*
 * Moves, turns and otherwise changes the actors of a cutscene while its actions last. Actions that
 * go from one state to another note each actor's start in Trigger, blend from it in UpdateActor by
 * the share of the time that has passed, and some set the exact goal in End. Others add a little
 * with each delta or follow their target directly. The free functions at the top serve all of them
 * with revert records, target lookup and the choice of revert mode.
 */
#include "visuals/story/CutsceneActions.h"

#include "app/root/AppViews.h"
#include "battle/objects/MapObject.h"
#include "battle/paths/MapTables.h"
#include "battle/units/Unit.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Slider.h"
#include "render/managers/ShadowRenderPSMgr.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

static const Registered<RevertibleAction> registeredRevertibleAction;
static const Registered<TargetedAction> registeredTargetedAction;
static const Registered<LookAtAction> registeredLookAtAction;
static const Registered<MoveToTargetAction> registeredMoveToTargetAction;
static const Registered<ZOGAMES_MoveBulletToTargetAction> registeredZOGAMES_MoveBulletToTargetAction;
static const Registered<RelativeTranslateAction> registeredRelativeTranslateAction;
static const Registered<RotateAroundAction> registeredRotateAroundAction;
static const Registered<RotateAction> registeredRotateAction;
static const Registered<RotateToAction> registeredRotateToAction;
static const Registered<TranslateAction> registeredTranslateAction;
static const Registered<TranslateToAction> registeredTranslateToAction;
static const Registered<SliderValueAction> registeredSliderValueAction;
static const Registered<DronesActivityAction> registeredDronesActivityAction;

RevertibleAction::~RevertibleAction() = default;
TargetedAction::~TargetedAction() = default;
LookAtAction::~LookAtAction() = default;
MoveToTargetAction::~MoveToTargetAction() = default;
ZOGAMES_MoveBulletToTargetAction::~ZOGAMES_MoveBulletToTargetAction() = default;
RelativeTranslateAction::~RelativeTranslateAction() = default;
RotateAroundAction::~RotateAroundAction() = default;
RotateAction::~RotateAction() = default;
RotateToAction::~RotateToAction() = default;
TranslateAction::~TranslateAction() = default;
TranslateToAction::~TranslateToAction() = default;
SliderValueAction::~SliderValueAction() = default;
DronesActivityAction::~DronesActivityAction() = default;

// The values are those at the time of the call, so it has to come before the action changes its
// actors. A "value" record belongs to the slider instead of the transform, and an actor without a
// slider gets none.
std::vector<RevertRecord> RecordsOf(TimelineItem& item, std::initializer_list<std::string_view> members) {
    std::vector<RevertRecord> records;
    for (Transform* actor : item.Actors()) {
        Slider* slider = actor->GetComponent<Slider>();
        for (const std::string_view member : members) {
            if (member == "position") records.push_back({&item, actor, "position", actor->Position()});
            if (member == "rotation") records.push_back({&item, actor, "rotation", actor->Rotation()});
            if (member == "localScale") records.push_back({&item, actor, "localScale", actor->LocalScale()});
            if (member == "value" && slider) records.push_back({&item, slider, "value", slider->Value()});
        }
    }
    return records;
}

// Gives null when the item is in no cutscene or the cutscene finds nothing by that name; the
// callers test for it before they use the target.
Transform* TargetOf(const TimelineItem& item, std::string_view name) {
    const SceneObject* found = item.GetCutscene() ? item.GetCutscene()->FindTarget(name) : nullptr;
    return found ? &found->GetTransform() : nullptr;
}

RevertMode RevertModeHere(RevertMode inEditor, RevertMode atRuntime) {
    return PlatformHelper::IsEditor() ? inEditor : atRuntime;
}

// A quarter of the way, such as time 1 of 4, hands 0.25 to the easing. Without a duration the
// share is that of the end, which also avoids a division by zero.
float RevertibleAction::ShareAt(float time, EasingType easing) const {
    return Easing::EaseInOut(Duration() > 0 ? time / Duration() : 1, easing);
}

// The target found in OnPrepare is kept; the name is looked up again only if there was none.
void LookAtAction::Trigger(Transform& actor) {
    if (!_target) TargetedAction::Trigger(actor);
}

void LookAtAction::UpdateActor(Transform& actor, float time, float delta) {
    if (_target) actor.LookAt(_target->Position());
}

// The start stays as Trigger noted it, while the target's pose is read anew at each update.
// Trigger has to come first, or the map would make an empty start for this actor.
void MoveToTargetAction::UpdateActor(Transform& actor, float time, float delta) {
    const auto& [position, rotation] = _starts[&actor];
    const float share = ShareAt(time, easingType);
    if (_target)
        actor.SetPositionAndRotation(Lerp(position, _target->Position(), share),
                                     Lerp(rotation, _target->Rotation(), share));
}

// The last update may fall short of the full duration, so the end pose is set outright.
void MoveToTargetAction::End(Transform& actor) {
    if (_target) actor.SetPositionAndRotation(_target->Position(), _target->Rotation());
}

// The start must be noted before the update reads it. The update at time 0 turns the bullet
// towards its target at once, not a frame later.
void ZOGAMES_MoveBulletToTargetAction::Trigger(Transform& actor) {
    MoveToTargetAction::Trigger(actor);
    UpdateActor(actor, 0, 0);
}

void ZOGAMES_MoveBulletToTargetAction::UpdateActor(Transform& actor, float time, float delta) {
    if (!_target) return;
    actor.SetPosition(Lerp(_starts[&actor].first, _target->Position(), ShareAt(time, easingType)));
    // At the target there is no direction left to turn to, so the bullet keeps its last rotation.
    if (actor.Position() != _target->Position())
        actor.SetRotation(FromTo({0, 0, 1}, _target->Position() - actor.Position()));
}

// Unlike the inherited End, this leaves the rotation alone, so the bullet does not take on that of
// its target.
void ZOGAMES_MoveBulletToTargetAction::End(Transform& actor) {
    if (_target) actor.SetPosition(_target->Position());
}

void RelativeTranslateAction::UpdateActor(Transform& actor, float time, float delta) {
    if (_target) actor.SetPosition(_target->Position() + offset);
}

// The angle adds up over the updates: speed 90 and a delta of 0.5 give 45 degrees.
void RotateAroundAction::UpdateActor(Transform& actor, float time, float delta) {
    if (_target) actor.RotateAround(_target->Position(), axis, speed * delta);
}

void RotateToAction::UpdateActor(Transform& actor, float time, float delta) {
    actor.SetRotation(Lerp(_from[&actor], FromEuler(toRotation), ShareAt(time, easingType)));
}

void TranslateToAction::Trigger(Transform& actor) {
    _from[&actor] = actor.LocalPosition();
    if (lookAtTarget) actor.LookAt(to);
}

// Start and goal are both local positions, so the actor goes along when its parent moves.
void TranslateToAction::UpdateActor(Transform& actor, float time, float delta) {
    actor.SetLocalPosition(Lerp(_from[&actor], to, ShareAt(time, easingType)));
}

// The blend runs between the two fields and not from the slider's own value: from 2 to 10, half
// the time gives 6.
void SliderValueAction::UpdateActor(Transform& actor, float time, float delta) {
    if (Slider* slider = actor.GetComponent<Slider>())
        slider->SetValue(Maths::Lerp(startValue, endValue, ShareAt(time, EasingType::Linear)));
}

// Does nothing while there is no base view, and passes over drones that have no object.
void DronesActivityAction::SetActive(bool active) {
    const BuilderMapView* base =
        StaticDependenciesHolder::AppViews ? StaticDependenciesHolder::AppViews->CityMapView() : nullptr;
    if (!base) return;
    for (const MapObjectList* list : {&base->Drones, &base->Bots}) {
        for (const Ref<MapObject>& drone : *list) {
            if (!drone->GameObject()) continue;
            drone->GameObject()->SetActive(active);
            // A unit's shadow is registered with the shadow manager apart from its object, so it
            // is taken out at once on hiding and checked again on showing.
            if (Unit* unit = AsUnit(drone.get())) {
                if (active)
                    unit->CheckShadowImpl();
                else
                    ShadowRenderPSMgr::instance().UnregisterShadow(unit, /*in_smoothly=*/false);
            }
        }
    }
}

} // namespace orvanta
