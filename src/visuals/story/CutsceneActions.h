/*
 * Declares the actions a cutscene can run, in layers. The base adds to an actor action what is
 * needed to revert it and an eased share of its time; a second layer finds a target by name; the
 * concrete classes on top override Trigger, UpdateActor and End as far as they need. The fields
 * listed in the describe macros are the settings, while starts and targets found at run time are
 * left out of them. The last class works without actors and stands apart from these layers.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/motion/Cutscene.h"
#include "engine/scene/Transform.h"
#include "ui/motion/Easing.h"

namespace orvanta {

BOOST_DESCRIBE_ENUM(Space, Own, World)

// What a cutscene does to its actors over a time. Each leaves an actor alone when its target is missing.

// Notes these members of all actors of the item: "position", "rotation", "localScale", or a slider's "value".
std::vector<RevertRecord> RecordsOf(TimelineItem& item, std::initializer_list<std::string_view> members);
Transform* TargetOf(const TimelineItem& item, std::string_view name);
// Picks the first mode in the editor and the second elsewhere.
RevertMode RevertModeHere(RevertMode inEditor, RevertMode atRuntime); // of the program that runs

// By default position and rotation are noted for reverting. A subclass that changes something
// else, or only one of them, overrides RevertRecords to name just that, as SliderValueAction does
// with "value".
class RevertibleAction : public ActorAction {
public:
    ~RevertibleAction() override;
    RevertMode EditorRevertMode() const { return editorRevertMode; }
    RevertMode RuntimeRevertMode() const { return runtimeRevertMode; }
    RevertMode PresentRevertMode() const override { return RevertModeHere(EditorRevertMode(), RuntimeRevertMode()); }
    std::vector<RevertRecord> RevertRecords() override { return RecordsOf(*this, {"position", "rotation"}); }

    RevertMode editorRevertMode = RevertMode::Keep, runtimeRevertMode = RevertMode::Keep;

protected:
    float ShareAt(float time, EasingType easing) const;

    BOOST_DESCRIBE_CLASS(RevertibleAction, (ActorAction), (editorRevertMode, runtimeRevertMode), (), ())
};

// The name is looked up again at each Trigger, so the object may appear after the cutscene was
// prepared.
class TargetedAction : public RevertibleAction {
public:
    ~TargetedAction() override;
    void Trigger(Transform& actor) override { _target = TargetOf(*this, target); }

    std::string target;

protected:
    // One target serves all actors of the item. A subclass that overrides Trigger without calling
    // this one has to fill it elsewhere, as MoveToTargetAction does in OnPrepare.
    Handle<Transform> _target;

    BOOST_DESCRIBE_CLASS(TargetedAction, (RevertibleAction), (target), (), ())
};

// Turns the actor towards the target anew at each update, so it keeps facing one that moves. The
// position is never touched and so is not noted.
class LookAtAction : public TargetedAction {
public:
    ~LookAtAction() override;
    void OnPrepare(Cutscene& cutscene) override { _target = TargetOf(*this, target); }
    void Trigger(Transform& actor) override;
    void UpdateActor(Transform& actor, float time, float delta) override;
    std::vector<RevertRecord> RevertRecords() override { return RecordsOf(*this, {"rotation"}); }

    BOOST_DESCRIBE_CLASS(LookAtAction, (TargetedAction), (), (), ())
};

class MoveToTargetAction : public TargetedAction { // into the target's pose, also when that moves
public:
    ~MoveToTargetAction() override;
    void OnPrepare(Cutscene& cutscene) override { _target = TargetOf(*this, target); }
    // This replaces the inherited lookup, so the target is the one found in OnPrepare. A later
    // Trigger overwrites the earlier start.
    void Trigger(Transform& actor) override { _starts[&actor] = {actor.Position(), actor.Rotation()}; }
    void UpdateActor(Transform& actor, float time, float delta) override;
    void End(Transform& actor) override;

    EasingType easingType = EasingType::Linear;

protected:
    // Kept by actor, because one action can drive several from different places.
    std::map<Transform*, std::pair<Vector3, Quaternion>> _starts;

    BOOST_DESCRIBE_CLASS(MoveToTargetAction, (TargetedAction), (easingType), (), ())
};

// It shares the starts and the target with its base but sets the rotation from the line of flight,
// with the actor's z axis taken as its front.
class ZOGAMES_MoveBulletToTargetAction : public MoveToTargetAction { // with its tip ahead
public:
    ~ZOGAMES_MoveBulletToTargetAction() override;
    void Trigger(Transform& actor) override;
    void UpdateActor(Transform& actor, float time, float delta) override;
    void End(Transform& actor) override;

    BOOST_DESCRIBE_CLASS(ZOGAMES_MoveBulletToTargetAction, (MoveToTargetAction), (), (), ())
};

// Keeps the actor at a fixed distance from the target. The offset is not turned with the target:
// one at (10, 0, 0) with offset (0, 5, 0) puts the actor at (10, 5, 0).
class RelativeTranslateAction : public TargetedAction {
public:
    ~RelativeTranslateAction() override;
    void UpdateActor(Transform& actor, float time, float delta) override;
    std::vector<RevertRecord> RevertRecords() override { return RecordsOf(*this, {"position"}); }

    Vector3 offset;

    BOOST_DESCRIBE_CLASS(RelativeTranslateAction, (TargetedAction), (offset), (), ())
};

// Swings the actor round the target's present position. It keeps the inherited records, since such
// a swing can change both place and rotation.
class RotateAroundAction : public TargetedAction {
public:
    ~RotateAroundAction() override;
    void UpdateActor(Transform& actor, float time, float delta) override;

    Vector3 axis;
    float speed = 0; // degrees a second

    BOOST_DESCRIBE_CLASS(RotateAroundAction, (TargetedAction), (axis, speed), (), ())
};

// Turns the actor without a goal: the total is the speed times the sum of the deltas, so speed 30
// over deltas adding up to 2 gives 60.
class RotateAction : public RevertibleAction {
public:
    ~RotateAction() override;
    void UpdateActor(Transform& actor, float time, float delta) override { actor.Rotate(axis, speed * delta); }
    std::vector<RevertRecord> RevertRecords() override { return RecordsOf(*this, {"rotation"}); }

    Vector3 axis;
    float speed = 0;

    BOOST_DESCRIBE_CLASS(RotateAction, (RevertibleAction), (axis, speed), (), ())
};

// Goes from the rotation each actor has at Trigger to a fixed one, in contrast to RotateAction,
// which has no end to reach.
class RotateToAction : public RevertibleAction {
public:
    ~RotateToAction() override;
    void Trigger(Transform& actor) override { _from[&actor] = actor.Rotation(); }
    void UpdateActor(Transform& actor, float time, float delta) override;
    std::vector<RevertRecord> RevertRecords() override { return RecordsOf(*this, {"rotation"}); }

    // Euler angles, made into a quaternion at each update.
    Vector3 toRotation;
    EasingType easingType = EasingType::Linear;

private:
    std::map<Transform*, Quaternion> _from;

    BOOST_DESCRIBE_CLASS(RotateToAction, (RevertibleAction), (toRotation, easingType), (), ())
};

class TranslateAction : public RevertibleAction {
public:
    ~TranslateAction() override;
    // The direction is not normalised, so its length counts as well: (0, 0, 2) with speed 3 and a
    // delta of 0.5 moves the actor by 3 along z.
    void UpdateActor(Transform& actor, float time, float delta) override {
        actor.Translate(direction * speed * delta, space);
    }
    std::vector<RevertRecord> RevertRecords() override { return RecordsOf(*this, {"position"}); }

    Vector3 direction;
    float speed = 0;
    // Decides whether the direction is read along the actor's own axes or those of the world.
    Space space = Space::World;

    BOOST_DESCRIBE_CLASS(TranslateAction, (RevertibleAction), (direction, speed, space), (), ())
};

class TranslateToAction : public RevertibleAction {
public:
    ~TranslateToAction() override;
    void Trigger(Transform& actor) override;
    void UpdateActor(Transform& actor, float time, float delta) override;
    std::vector<RevertRecord> RevertRecords() override { return RecordsOf(*this, {"position"}); }

    Vector3 to; // below its parent
    bool lookAtTarget = true;
    EasingType easingType = EasingType::Linear;

private:
    // Local positions at Trigger, one for each actor, as the goal is local too.
    std::map<Transform*, Vector3> _from;

    BOOST_DESCRIBE_CLASS(TranslateToAction, (RevertibleAction), (to, lookAtTarget, easingType), (), ())
};

// Needs a Slider on the actor itself; for an actor without one nothing is noted and nothing
// changes.
class SliderValueAction : public RevertibleAction {
public:
    ~SliderValueAction() override;
    void UpdateActor(Transform& actor, float time, float delta) override;
    std::vector<RevertRecord> RevertRecords() override { return RecordsOf(*this, {"value"}); }

    // The slider is set from startValue at the first update, whatever it showed before.
    float startValue = 0, endValue = 0;

    BOOST_DESCRIBE_CLASS(SliderValueAction, (RevertibleAction), (startValue, endValue), (), ())
};

class DronesActivityAction : public GlobalAction { // the base's drones and bots are hidden while it lasts
public:
    ~DronesActivityAction() override;
    // End is what brings the drones back, so each Trigger needs its End.
    void Trigger() override { SetActive(false); }
    void End() override { SetActive(true); }

private:
    static void SetActive(bool active);

    BOOST_DESCRIBE_CLASS(DronesActivityAction, (GlobalAction), (), (), ())
};

} // namespace orvanta
