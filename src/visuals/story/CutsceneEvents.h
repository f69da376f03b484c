/*
 * Declares the moments of a timeline that act on an actor, as data filled in by reflection plus a
 * Trigger. Events that change a transform derive from RevertibleEvent, which tells the timeline
 * what to record and whether to undo it; the others derive straight from ActorEvent and carry no
 * revert settings. A new field has to be named in its class's describe list to be seen by
 * reflection.
 */
#pragma once

#include "engine/motion/Cutscene.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/BombEffectsControllerBase.h"
#include "visuals/defences/TrapWithUnitsViewController.h"
#include "visuals/story/CutsceneActions.h"

namespace orvanta {

// What a cutscene does to its actors at one moment. Each leaves an actor alone that lacks what it needs.

class RevertibleEvent : public ActorEvent {
public:
    ~RevertibleEvent() override;
    RevertMode EditorRevertMode() const { return editorRevertMode; }
    RevertMode RuntimeRevertMode() const { return runtimeRevertMode; }
    // Picks one of the two modes by where the program runs, so a scene can be undone in the editor
    // and yet keep its result in the game, or the reverse.
    RevertMode PresentRevertMode() const override { return RevertModeHere(EditorRevertMode(), RuntimeRevertMode()); }
    // Position is the default. A derived event that changes anything else must override this, or
    // the wrong property is recorded and restored.
    std::vector<RevertRecord> RevertRecords() override { return RecordsOf(*this, {"position"}); }

    RevertMode editorRevertMode = RevertMode::Keep, runtimeRevertMode = RevertMode::Keep;

    BOOST_DESCRIBE_CLASS(RevertibleEvent, (ActorEvent), (editorRevertMode, runtimeRevertMode), (), ())
};

// Changes only the rotation, hence its own record.
class LookAtEvent : public RevertibleEvent {
public:
    ~LookAtEvent() override;
    void Trigger(Transform& actor) override;
    std::vector<RevertRecord> RevertRecords() override { return RecordsOf(*this, {"rotation"}); }

    std::string target;

    BOOST_DESCRIBE_CLASS(LookAtEvent, (RevertibleEvent), (target), (), ())
};

// Sets the actor once, at the target's position plus the offset; it doesn't follow a target that
// moves on.
class RelativePosition : public RevertibleEvent {
public:
    ~RelativePosition() override;
    void Trigger(Transform& actor) override;

    std::string target;
    Vector3 offset;

    BOOST_DESCRIBE_CLASS(RelativePosition, (RevertibleEvent), (target, offset), (), ())
};

// The direction is the whole step, taken at once and not multiplied by time: (0, 0, 5) moves the
// actor by five units.
class TranslateEvent : public RevertibleEvent {
public:
    ~TranslateEvent() override;
    void Trigger(Transform& actor) override { actor.Translate(direction, space); }

    Vector3 direction;
    Space space = Space::World;

    BOOST_DESCRIBE_CLASS(TranslateEvent, (RevertibleEvent), (direction, space), (), ())
};

class UpdateTransformEvent : public RevertibleEvent {
public:
    ~UpdateTransformEvent() override;
    void Trigger(Transform& actor) override;
    // Names all three properties that Trigger writes; the two lists must stay in step.
    std::vector<RevertRecord> RevertRecords() override {
        return RecordsOf(*this, {"position", "rotation", "localScale"});
    }

    // The rotation is held as Euler angles in degrees and converted when the event fires.
    Vector3 position, rotation, scale;

    BOOST_DESCRIBE_CLASS(UpdateTransformEvent, (RevertibleEvent), (position, rotation, scale), (), ())
};

class DragonFlyShotEvent : public ActorEvent {
public:
    ~DragonFlyShotEvent() override;
    void Trigger(Transform& actor) override;

    std::string target;

private:
    // Found at run time and left out of the describe list, so only the name in target is part of
    // the described data.
    Handle<Transform> _target;

    BOOST_DESCRIBE_CLASS(DragonFlyShotEvent, (ActorEvent), (target), (), ())
};

class PlayTrapAttackOrUnhideAnimation : public ActorEvent {
public:
    ~PlayTrapAttackOrUnhideAnimation() override;
    void Trigger(Transform& actor) override;

    // Braces give the enumerator of value zero until a mode is set.
    BombEffectsCommonControllerBase::PLAY_ANIMATOR_ENUM mode{};

    BOOST_DESCRIBE_CLASS(PlayTrapAttackOrUnhideAnimation, (ActorEvent), (mode), (), ())
};

class SetTrapMode : public ActorEvent {
public:
    ~SetTrapMode() override;
    void Trigger(Transform& actor) override;

    TrapWithUnitsViewController::TRAP_MODE_ENUM mode{};

    BOOST_DESCRIBE_CLASS(SetTrapMode, (ActorEvent), (mode), (), ())
};

class SetSliderValueEvent : public ActorEvent {
public:
    ~SetSliderValueEvent() override;
    void Trigger(Transform& actor) override;

    float value = 0;

    BOOST_DESCRIBE_CLASS(SetSliderValueEvent, (ActorEvent), (value), (), ())
};

class DeleteTrailRendererEvent : public ActorEvent {
public:
    ~DeleteTrailRendererEvent() override;
    void Trigger(Transform& actor) override;

    BOOST_DESCRIBE_CLASS(DeleteTrailRendererEvent, (ActorEvent), (), (), ())
};

class EnableTutorModeEvent : public ActorEvent {
public:
    ~EnableTutorModeEvent() override;
    void Trigger(Transform& actor) override;

    BOOST_DESCRIBE_CLASS(EnableTutorModeEvent, (ActorEvent), (), (), ())
};

class DisableTutorModeEvent : public ActorEvent {
public:
    ~DisableTutorModeEvent() override;
    void Trigger(Transform& actor) override;

    BOOST_DESCRIBE_CLASS(DisableTutorModeEvent, (ActorEvent), (), (), ())
};

// A global event takes no actor, and its Trigger is empty: firing it changes nothing by itself.
class EndCutsceneEvent : public GlobalEvent { // marks the end of a timeline
public:
    ~EndCutsceneEvent() override;
    void Trigger() override {}

    BOOST_DESCRIBE_CLASS(EndCutsceneEvent, (GlobalEvent), (), (), ())
};

} // namespace orvanta
