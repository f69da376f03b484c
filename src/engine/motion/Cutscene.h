/*
 * Arranges timed items below a cutscene that calls them as its playhead passes. Groups and tracks
 * give the items structure and actors, but the playing cutscene collects items directly from
 * everything below it. Actor items turn each call into one for every present actor of the group
 * above them, while global items forward theirs once. The actor and global bases seal the calls
 * that they forward, so new kinds of items override Trigger, UpdateActor and End instead.
 */
#pragma once
// A timeline. It is a tree of scene objects: the Cutscene, below it the groups, below them the tracks, below them the
// items, each a component whose object name is its name and whose sibling order is its order.
#include "engine/base/Event.h"
#include "engine/base/Maths.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"

namespace orvanta {

class AnimationClip;
class Camera;
class Cutscene;
class SceneObject;
class TimelineItem;
class Transform;

// Paused keeps the run and its items; Inactive means that the next Play starts from 0.
enum class CutsceneState : int32_t { Inactive, Playing, Paused };
enum class RevertMode : int32_t { Keep, Revert };
BOOST_DESCRIBE_ENUM(CutsceneState, Inactive, Playing, Paused)
BOOST_DESCRIBE_ENUM(RevertMode, Keep, Revert)

struct RevertRecord {
    Handle<TimelineItem> Item;
    Handle<Object> Target; // a transform or a component
    std::string Member;    // "position", "rotation", "localScale", "value"
    // The type held decides how it is written back: a vector or quaternion needs a transform as
    // target, a float goes to a numeric field.
    std::variant<float, Vector3, Quaternion> Value;
};

// Start and duration are read when Play begins a run, so changes made during the run count from
// the next one.
class TimelineItem : public Component {
public:
    ~TimelineItem() override;
    float StartTime() const { return _startTime; } // seconds
    void SetStartTime(float seconds) { _startTime = seconds; }
    // With 0 the item is entered and left at the same moment, without a Move between.
    virtual float Duration() const { return 0; }

    // Comes before the first run reads the times, so it may still set them. Inactive items get it
    // too.
    virtual void OnPrepare(Cutscene& cutscene) {}
    // Asked for just before Enter, and only in the mode Revert; it should return the values as
    // they are then.
    virtual std::vector<RevertRecord> RevertRecords() { return {}; }
    virtual RevertMode PresentRevertMode() const { return RevertMode::Keep; }

    Cutscene* GetCutscene() const;          // the one above, or none
    std::vector<Transform*> Actors() const; // present ones of the group above

    // The cutscene calls these; they reach the kinds of items below.
    virtual void Enter() {}
    // The time counts from the item's start. An item with a length gets a last call at its full
    // length, with a delta of 0, before Leave.
    virtual void Move(float time, float delta) {}
    virtual void Leave() {}

private:
    BOOST_DESCRIBE_CLASS(TimelineItem, (Component), (StartTime, SetStartTime), (), ())
    float _startTime = 0;
};

// Happens at one moment: Trigger runs once for each present actor when the playhead reaches the
// start.
class ActorEvent : public TimelineItem {
public:
    ~ActorEvent() override;
    virtual void Trigger(Transform& actor) = 0;
    void Enter() final;

private:
    BOOST_DESCRIBE_CLASS(ActorEvent, (TimelineItem), (), (), ())
};

// The actors are looked up anew for each call, so one that joins the group during the action can
// get UpdateActor and End without Trigger.
class ActorAction : public TimelineItem {
public:
    ~ActorAction() override;
    float Duration() const override { return _duration; } // seconds
    void SetDuration(float seconds) { _duration = seconds; }
    virtual void Trigger(Transform& actor) {}
    virtual void UpdateActor(Transform& actor, float time, float delta) {}
    virtual void End(Transform& actor) {}
    void Enter() final;
    void Move(float time, float delta) final;
    void Leave() final;

private:
    BOOST_DESCRIBE_CLASS(ActorAction, (TimelineItem), (Duration, SetDuration), (), ())
    float _duration = 0;
};

// Asks for no actors, so it works the same below any kind of group.
class GlobalEvent : public TimelineItem {
public:
    ~GlobalEvent() override;
    virtual void Trigger() = 0;
    void Enter() final { Trigger(); }

private:
    BOOST_DESCRIBE_CLASS(GlobalEvent, (TimelineItem), (), (), ())
};

// Unlike ActorAction it leaves Move open, for kinds that need a call in each frame.
class GlobalAction : public TimelineItem {
public:
    ~GlobalAction() override;
    float Duration() const override { return _duration; }
    void SetDuration(float seconds) { _duration = seconds; }
    virtual void Trigger() {}
    virtual void End() {}
    void Enter() final { Trigger(); }
    void Leave() final { End(); }

private:
    BOOST_DESCRIBE_CLASS(GlobalAction, (TimelineItem), (Duration, SetDuration), (), ())
    float _duration = 0;
};

// It keeps the default revert mode, so what the clip wrote stays after the cutscene.
class ClipAction : public ActorAction { // samples a clip on the actor
public:
    ~ClipAction() override;
    Handle<AnimationClip> Clip() const { return _clip; }
    void SetClip(Handle<AnimationClip> clip) { _clip = clip; }
    void UpdateActor(Transform& actor, float time, float delta) override;

private:
    BOOST_DESCRIBE_CLASS(ClipAction, (ActorAction), (Clip, SetClip), (), ())
    Handle<AnimationClip> _clip;
};

// It needs no revert records, as the cutscene itself notes and restores the enabled flags of shot
// cameras.
class Shot : public TimelineItem { // its camera is enabled while the playhead is in it
public:
    ~Shot() override;
    float Duration() const override { return _duration; }
    void SetDuration(float seconds) { _duration = seconds; }
    Handle<Camera> ShotCamera() const { return _camera; }
    void SetShotCamera(Handle<Camera> camera) { _camera = camera; }
    Handle<Camera> GetCamera() const { return _camera; } // the same, as the field is called
    void SetCamera(Handle<Camera> camera) { _camera = camera; }
    void Enter() override;
    void Leave() override;

private:
    BOOST_DESCRIBE_CLASS(Shot, (TimelineItem), (Duration, SetDuration, GetCamera, SetCamera), (), ())
    float _duration = 0;
    Handle<Camera> _camera;
};

// For looking items up. Playing checks the enabled flag of the items, not that of their tracks or
// groups.
class TimelineTrack : public Component {
public:
    ~TimelineTrack() override;
    const std::vector<TimelineItem*>& Items() const; // in sibling order

private:
    BOOST_DESCRIBE_CLASS(TimelineTrack, (Component), (), (), ())
    mutable std::vector<TimelineItem*> _items;
};

class TrackGroup : public Component {
public:
    ~TrackGroup() override;
    const std::vector<TimelineTrack*>& Tracks() const;
    TimelineTrack* Track(std::string_view name) const; // the first of that name, or none
    // Overrides leave out actors that no longer exist, so callers get no null pointers.
    virtual std::vector<Transform*> PresentActors() const { return {}; }

private:
    BOOST_DESCRIBE_CLASS(TrackGroup, (Component), (), (), ())
    mutable std::vector<TimelineTrack*> _tracks;
};

class ActorTrackGroup : public TrackGroup {
public:
    ~ActorTrackGroup() override;
    Handle<Transform> Actor() const { return _actor; }
    void SetActor(Handle<Transform> actor) { _actor = actor; }
    std::vector<Transform*> PresentActors() const override;

private:
    BOOST_DESCRIBE_CLASS(ActorTrackGroup, (TrackGroup), (Actor, SetActor), (), ())
    Handle<Transform> _actor;
};

// Its items act on each present actor in the order of the list.
class MultiActorTrackGroup : public TrackGroup {
public:
    ~MultiActorTrackGroup() override;
    std::vector<Handle<Transform>>& Actors() { return _actors; }
    const std::vector<Handle<Transform>>& GetActors() const { return _actors; }
    void SetActors(std::vector<Handle<Transform>> actors) { _actors = std::move(actors); }
    std::vector<Transform*> PresentActors() const override;

private:
    BOOST_DESCRIBE_CLASS(MultiActorTrackGroup, (TrackGroup), (GetActors, SetActors), (), ())
    std::vector<Handle<Transform>> _actors;
};

// Adds nothing to TrackGroup, and has no actors because shots work on cameras.
class ShotTrackGroup : public TrackGroup {
public:
    ~ShotTrackGroup() override;

private:
    BOOST_DESCRIBE_CLASS(ShotTrackGroup, (TrackGroup), (), (), ())
};

class GlobalTrackGroup : public TrackGroup {
public:
    ~GlobalTrackGroup() override;

private:
    BOOST_DESCRIBE_CLASS(GlobalTrackGroup, (TrackGroup), (), (), ())
};

class Cutscene : public Component {
public:
    ~Cutscene() override;
    // Finished is raised after the values are restored and the state is Inactive. A cutscene
    // destroyed during its run does not raise it.
    Event<> Started, Finished;

    // When it is 0 or less, Play replaces it with the latest end of the items.
    float Duration() const { return _duration; }
    void SetDuration(float seconds) { _duration = seconds; }
    // The names by which FindTarget looks up actors before it searches the scene.
    const OrderedMap<std::string, Handle<Transform>>& Actors() const { return _actors; }
    void SetActors(OrderedMap<std::string, Handle<Transform>> actors) { _actors = std::move(actors); }

    CutsceneState State() const { return _state; }
    // Optional: Play prepares the items itself if this has not been done.
    Task<> Prepare(CancellationToken token = {});
    void Play();
    void Pause();
    void Skip();                                    // to the end
    TrackGroup* Group(std::string_view name) const; // the first of that name, or none
    SceneObject* FindTarget(std::string_view name) const;

    void OnFrame() override;
    void EngineSwitched(bool on) override;

private:
    BOOST_DESCRIBE_CLASS(Cutscene, (Component), (Duration, SetDuration, Actors, SetActors), (), ())
    struct Entry {
        Handle<TimelineItem> Item;
        // Cutscene time in seconds, already limited to the range from 0 to the duration.
        float Start, End;
        // An item is running while Entered is set and Left is not; both stay set once it is over.
        bool Entered = false, Left = false;
    };
    void PrepareItems();
    void CollectItems();
    void RunDue(float time); // what begins and ends up to then, in order of time
    void MoveTo(float time, float delta);
    void Enter(Entry& entry);
    void Leave(Entry& entry);
    void Finish();
    void Revert();

    float _duration = 0, _time = 0;
    OrderedMap<std::string, Handle<Transform>> _actors;
    CutsceneState _state = CutsceneState::Inactive;
    // _prepared lasts as long as the cutscene, while _fresh is set anew for each run.
    bool _prepared = false, _fresh = true;
    int32_t _run = 0; // an item may end this run or start another one
    std::vector<Entry> _items;
    // In the order in which the items were entered, which Revert needs to undo them backwards.
    std::vector<RevertRecord> _reverts;
    std::vector<std::pair<Handle<Camera>, bool>> _cameras; // with the enabled flag that each had before
};

} // namespace orvanta
