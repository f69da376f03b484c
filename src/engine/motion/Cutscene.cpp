/*
 * Plays a timeline by turning a moving playhead into Enter, Move and Leave calls on its items.
 * Play gathers the active items into a flat list of start and end times. OnFrame advances the time
 * through MoveTo, where RunDue first handles what falls due and then the items still running are
 * moved. Enter gathers revert records, which Finish writes back before it raises Finished. Item
 * callbacks may stop or restart the cutscene, so the loops compare _run with a saved copy and
 * leave the entries alone once it differs.
 */
#include "engine/motion/Cutscene.h"

#include "engine/base/Log.h"
#include "engine/base/tasks/Time.h"
#include "engine/draw/Camera.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/ClipPose.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<TimelineItem> registeredItem;
static const Registered<ActorEvent> registeredActorEvent;
static const Registered<ActorAction> registeredActorAction;
static const Registered<GlobalEvent> registeredGlobalEvent;
static const Registered<GlobalAction> registeredGlobalAction;
static const Registered<ClipAction> registeredClipAction;
static const Registered<Shot> registeredShot;
static const Registered<TimelineTrack> registeredTrack;
static const Registered<TrackGroup> registeredGroup;
static const Registered<ActorTrackGroup> registeredActorGroup;
static const Registered<MultiActorTrackGroup> registeredMultiActorGroup;
static const Registered<ShotTrackGroup> registeredShotGroup;
static const Registered<GlobalTrackGroup> registeredGlobalGroup;
static const Registered<Cutscene> registered;

namespace {

// An item may destroy the actors still to come.
void ForEachActor(const TimelineItem& item, auto action) {
    // The raw pointers become handles before the first call, so an actor destroyed by an earlier
    // call is skipped.
    std::vector<Handle<Transform>> actors;
    for (Transform* actor : item.Actors()) actors.push_back(actor);
    for (const Handle<Transform>& actor : actors) {
        if (actor) action(*actor);
    }
}

template <class T> void FindInChildren(const Component& above, std::vector<T*>& found) {
    found.clear();
    const Transform& transform = above.GetTransform();
    // Only direct children are searched, in sibling order; a component nested deeper is not found.
    for (int32_t i = 0; i < transform.ChildCount(); ++i) {
        std::vector<T*> here = transform.Child(i).GetSceneObject().GetComponents<T>();
        found.insert(found.end(), here.begin(), here.end());
    }
}

template <class T> T* Named(const std::vector<T*>& items, std::string_view name) {
    for (T* item : items) {
        if (item->Name() == name) return item;
    }
    return nullptr;
}

void WriteBack(const RevertRecord& record) {
    Object* target = record.Target.Get();
    // The target may be gone by the end of the run, and then there is nothing to restore.
    if (!target) return;
    auto* transform = As<Transform>(target);
    if (const Vector3* vector = std::get_if<Vector3>(&record.Value); vector && transform) {
        // A vector for any member other than "localScale" is taken as a position.
        if (record.Member == "localScale")
            transform->SetLocalScale(*vector);
        else
            transform->SetPosition(*vector);
    } else if (const Quaternion* rotation = std::get_if<Quaternion>(&record.Value); rotation && transform) {
        transform->SetRotation(*rotation);
    } else if (const float* number = std::get_if<float>(&record.Value)) {
        std::string field = record.Member;
        // SetNumber gets the name with a capital first letter: "value" goes to the field "Value".
        if (!field.empty()) field[0] = char(std::toupper(field[0]));
        SetNumber(*target, field, *number);
    }
}

} // namespace

TimelineItem::~TimelineItem() = default;
ActorEvent::~ActorEvent() = default;
ActorAction::~ActorAction() = default;
GlobalEvent::~GlobalEvent() = default;
GlobalAction::~GlobalAction() = default;
ClipAction::~ClipAction() = default;
Shot::~Shot() = default;
TimelineTrack::~TimelineTrack() = default;
TrackGroup::~TrackGroup() = default;
ActorTrackGroup::~ActorTrackGroup() = default;
MultiActorTrackGroup::~MultiActorTrackGroup() = default;
ShotTrackGroup::~ShotTrackGroup() = default;
GlobalTrackGroup::~GlobalTrackGroup() = default;
Cutscene::~Cutscene() = default;

Cutscene* TimelineItem::GetCutscene() const {
    return GetSceneObject().GetComponentAbove<Cutscene>();
}

std::vector<Transform*> TimelineItem::Actors() const {
    const TrackGroup* group = GetSceneObject().GetComponentAbove<TrackGroup>();
    // Without a group above, or with one that names no actors, the list is empty and actor items
    // do nothing.
    return group ? group->PresentActors() : std::vector<Transform*>();
}

void ActorEvent::Enter() {
    ForEachActor(*this, [this](Transform& actor) { Trigger(actor); });
}

void ActorAction::Enter() {
    ForEachActor(*this, [this](Transform& actor) { Trigger(actor); });
}

void ActorAction::Move(float time, float delta) {
    ForEachActor(*this, [=, this](Transform& actor) { UpdateActor(actor, time, delta); });
}

void ActorAction::Leave() {
    ForEachActor(*this, [this](Transform& actor) { End(actor); });
}

void ClipAction::UpdateActor(Transform& actor, float time, float delta) {
    // The time counts from the start of the item: with a start of 2 and the playhead at 2.5, the
    // clip is sampled at 0.5.
    if (_clip) _clip->Sample(actor.GetSceneObject(), time);
}

void Shot::Enter() {
    if (_camera) _camera->SetEnabled(true);
}

void Shot::Leave() {
    if (_camera) _camera->SetEnabled(false);
}

const std::vector<TimelineItem*>& TimelineTrack::Items() const {
    // Rebuilt on each call, so a reference kept from an earlier call sees the new contents.
    FindInChildren(*this, _items);
    return _items;
}

const std::vector<TimelineTrack*>& TrackGroup::Tracks() const {
    FindInChildren(*this, _tracks);
    return _tracks;
}

TimelineTrack* TrackGroup::Track(std::string_view name) const {
    return Named(Tracks(), name);
}

std::vector<Transform*> ActorTrackGroup::PresentActors() const {
    return _actor ? std::vector<Transform*>{_actor.Get()} : std::vector<Transform*>();
}

std::vector<Transform*> MultiActorTrackGroup::PresentActors() const {
    std::vector<Transform*> present;
    for (const Handle<Transform>& actor : _actors) {
        if (actor) present.push_back(actor.Get());
    }
    return present;
}

TrackGroup* Cutscene::Group(std::string_view name) const {
    std::vector<TrackGroup*> groups;
    FindInChildren(*this, groups);
    return Named(groups, name);
}

SceneObject* Cutscene::FindTarget(std::string_view name) const {
    const Handle<Transform>* actor = _actors.Find(name);
    // The cutscene's own actors go first; a missing or empty entry falls back to a search by name.
    return actor && *actor ? &(*actor)->GetSceneObject() : SceneObject::Find(name);
}

Task<> Cutscene::Prepare(CancellationToken token) {
    // The work is done before the task is returned. A cancelled token skips it and leaves
    // _prepared unset, so Play still prepares the items.
    if (!token.IsCancelled()) PrepareItems();
    return Task<>::Done();
}

void Cutscene::PrepareItems() {
    // The flag is set before the loop, so a nested call from OnPrepare returns at once and no item
    // is prepared twice.
    if (std::exchange(_prepared, true)) return;
    for (TimelineItem* item : GetSceneObject().GetComponentsBelow<TimelineItem>(Search::WithInactive)) {
        item->OnPrepare(*this);
    }
}

void Cutscene::CollectItems() {
    _items.clear();
    _cameras.clear();
    float end = 0;
    for (TimelineItem* item : GetSceneObject().GetComponentsBelow<TimelineItem>(Search::ActiveOnly)) {
        if (!item->Enabled()) continue;
        // Negative starts and lengths count as 0, so an entry does not end before it starts.
        float start = std::max(0.0f, item->StartTime());
        _items.push_back({item, start, start + std::max(0.0f, item->Duration())});
        end = std::max(end, _items.back().End);
        auto* shot = As<Shot>(item);
        if (!shot || !shot->ShotCamera()) continue;
        auto known = std::find_if(_cameras.begin(), _cameras.end(),
                                  [&](const auto& entry) { return entry.first == shot->ShotCamera(); });
        // Each camera is noted once, even when several shots share it, and before the last loop
        // below switches the cameras off.
        if (known == _cameras.end()) _cameras.push_back({shot->ShotCamera(), shot->ShotCamera()->Enabled()});
    }
    // Without a set duration the latest end is used. It stays in the field, so later runs use it
    // too.
    if (_duration <= 0) _duration = end;
    // With a duration of 10, an item starting at 10.5 is dropped, one starting at 10 still runs,
    // and one from 8 to 12 is cut to end at 10.
    std::erase_if(_items, [this](const Entry& entry) { return entry.Start > _duration; });
    for (Entry& entry : _items) entry.End = std::min(entry.End, _duration);
    for (const auto& [camera, wasEnabled] : _cameras) camera->SetEnabled(false);
}

void Cutscene::Play() {
    // From Paused this only resumes: the items, the time and the run number stay, and Started is
    // not raised again.
    const bool isNew = _state == CutsceneState::Inactive;
    if (isNew) {
        PrepareItems();
        CollectItems();
        _time = 0;
        _fresh = true;
        ++_run;
    }
    _state = CutsceneState::Playing;
    if (isNew) Started();
}

void Cutscene::Pause() {
    if (_state == CutsceneState::Playing) _state = CutsceneState::Paused;
}

void Cutscene::Skip() {
    if (_state == CutsceneState::Inactive) return;
    Ref<Cutscene> self(this);
    int32_t run = _run;
    // Items not yet reached are entered and left in order, so their effects still happen. _run
    // tells whether one of them has already ended or restarted the run.
    RunDue(_duration);
    if (run == _run) Finish();
}

void Cutscene::OnFrame() {
    if (_state != CutsceneState::Playing) return;
    // The first frame has a delta of 0, so the playhead starts at exactly 0 instead of one frame
    // in.
    float delta = std::exchange(_fresh, false) ? 0 : Time::UnscaledDelta();
    MoveTo(std::min(_time + delta, _duration), delta);
}

void Cutscene::MoveTo(float time, float delta) {
    // Keeps the cutscene alive through the calls below, since an item may drop the last other
    // reference to it.
    Ref<Cutscene> self(this);
    int32_t run = _run;
    _time = time;
    RunDue(time);
    for (size_t i = 0; run == _run && i < _items.size(); ++i) {
        const Entry& entry = _items[i];
        Ref<TimelineItem> item = entry.Item.Lock();
        // Items that ended in this frame are skipped here, because Leave has already given them
        // their last Move.
        if (item && entry.Entered && !entry.Left) item->Move(time - entry.Start, delta);
    }
    if (run == _run && time >= _duration) Finish();
}

void Cutscene::RunDue(float time) {
    int32_t run = _run;
    // Each pass picks the earliest start or end still due and searches again, since a call may
    // change the entries. A shot from 0 to 2 is thus left before one from 2 to 4 is entered, so a
    // camera shared by both ends up enabled. Equal moments of the same kind keep the order of the
    // list.
    while (run == _run) {
        Entry* next = nullptr;
        float at = 0;
        for (Entry& entry : _items) {
            if (entry.Left) continue;
            float moment = entry.Entered ? entry.End : entry.Start;
            // What ends goes before what begins at the same moment.
            if (moment > time || (next && (moment > at || (moment == at && !(entry.Entered && !next->Entered)))))
                continue;
            next = &entry;
            at = moment;
        }
        if (!next) return;
        if (next->Entered)
            Leave(*next);
        else
            Enter(*next);
    }
}

void Cutscene::Enter(Entry& entry) {
    // Set before the call, and also when the item is gone, so that RunDue moves on and does not
    // pick this start again.
    entry.Entered = true;
    Ref<TimelineItem> item = entry.Item.Lock();
    if (!item) return;
    // The records are taken before Enter, while the item has not yet changed the values.
    if (item->PresentRevertMode() == RevertMode::Revert) {
        for (RevertRecord& record : item->RevertRecords()) _reverts.push_back(std::move(record));
    }
    item->Enter();
}

void Cutscene::Leave(Entry& entry) {
    entry.Left = true;
    Ref<TimelineItem> item = entry.Item.Lock();
    if (!item) return;
    int32_t run = _run;
    // Read before Move, which may end the run and clear the list that holds this entry.
    float length = entry.End - entry.Start;
    // The end is met exactly, however long the frame.
    if (length > 0) item->Move(length, 0);
    if (run == _run) item->Leave();
}

void Cutscene::Revert() {
    std::vector<RevertRecord> records = std::exchange(_reverts, {});
    // Last to first, so the oldest record wins: if one item noted 1 and a later one noted 5 for
    // the same value, it ends at 1.
    for (size_t i = records.size(); i-- > 0;) WriteBack(records[i]);
    for (const auto& [camera, wasEnabled] : std::exchange(_cameras, {})) {
        if (camera) camera->SetEnabled(wasEnabled);
    }
}

void Cutscene::Finish() {
    // Raising the number first stops the loops of callers further up the stack. Finished comes
    // last, so a handler sees restored values and may call Play.
    ++_run;
    _items.clear();
    _state = CutsceneState::Inactive;
    Revert();
    Finished();
}

void Cutscene::EngineSwitched(bool on) {
    // Merely disabling the cutscene keeps its run. Only when it or its object is ending are the
    // values restored, without raising Finished.
    if (on || (!IsEnding() && !GetSceneObject().IsEnding()) || _state == CutsceneState::Inactive) return;
    ++_run;
    _items.clear();
    _state = CutsceneState::Inactive;
    Revert();
}

} // namespace orvanta
