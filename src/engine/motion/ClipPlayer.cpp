/*
 * Steps all clip players that are switched on and raises the events their clips passed. Events go
 * through one shared list: a caller marks its end, players add to it with NoteEvents while they
 * advance, and RaiseEvents calls the handlers from the mark on and cuts the list back to it. Thus
 * handlers run after the poses are written, and one that evaluates another player works on its own
 * tail of the list.
 */
#include "engine/motion/ClipPlayer.h"

#include "engine/base/Log.h"
#include "engine/motion/ActiveList.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/ClipPose.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<ClipPlayer> registered;

namespace {

struct DueEvent {
    Handle<ClipPlayer> Player;
    uint32_t Run = 0; // dropped when the player has started anew since
    Handle<AnimationClip> Clip;
    size_t Index = 0;
    double After = 0;
};

ActiveList<ClipPlayer> players;
std::vector<Handle<ClipPlayer>> newPlayers; // since the last step
std::vector<DueEvent> due;                  // its memory is kept from frame to frame

// A count of 0 is a method without parameters and does count as heard; a negative one means the
// component has no such method.
bool IsHeard(const SceneObject& object, std::string_view method) {
    for (Component* component : object.GetComponents<Component>()) {
        if (ClassInfo::Of(*component).ParameterCount(method) >= 0) return true;
    }
    return false;
}

} // namespace

ClipPlayer::~ClipPlayer() = default;

void ClipPlayer::SwitchPlayer(bool on) {
    if (on)
        players.Add(*this);
    else
        players.Remove(*this);
    // Switching off leaves the entry in place, so ShowNew has to check each one again.
    if (on) newPlayers.push_back(this);
}

// An exception is logged here, so one failing player does not keep the others from their step.
void ClipPlayer::Step(ClipPlayer& player) {
    try {
        player.Advance();
    } catch (...) {
        Log::Write(std::current_exception(), &player);
    }
}

void ClipPlayer::StepAll() {
    size_t mark = MarkEvents();
    // This step covers whoever was waiting, so ShowNew is left with those switched on later, for
    // example by an event handler.
    newPlayers.clear();
    players.ForEach(&Step);
    RaiseEvents(mark);
}

void ClipPlayer::ShowNew() {
    if (newPlayers.empty()) return;
    size_t mark = MarkEvents();
    // The list is taken out first, because a step may switch on further players, which would then
    // grow the list being walked.
    for (const Handle<ClipPlayer>& player : std::exchange(newPlayers, {})) {
        if (player && player->IsActiveAndEnabled()) Step(*player);
    }
    RaiseEvents(mark);
}

size_t ClipPlayer::MarkEvents() {
    return due.size();
}

// A stretch holds its end but not its start, so an event on the border of two stretches is noted
// once. In a loop of 1 second, an event at 0.9 and a stretch from 0.8 to 2.1 at speed 2, rounds 0
// to 2 give 0.9, 1.9 and 2.9; the first two are due, 0.05 and 0.55 seconds into it.
void ClipPlayer::NoteEvents(const Handle<AnimationClip>& handle, const Stretch& stretch) {
    const AnimationClip* clip = handle.Get();
    if (!clip || clip->Events().empty()) return;
    const std::vector<ClipEvent>& events = clip->Events();
    double length = clip->Length();
    bool loop = stretch.Loop && length > 0;
    auto note = [&](double round) {
        for (size_t i = 0; i < events.size(); ++i) {
            double time = std::clamp(double(events[i].Time), 0.0, length);
            double at = time + round * length;
            bool passed = stretch.To >= stretch.From ? at > stretch.From && at <= stretch.To
                                                     : at < stretch.From && at >= stretch.To;
            // Where a loop begins anew, the end belongs to the round before.
            if (!passed && !(stretch.WithStart && at == stretch.From && !(loop && time == length))) continue;
            double after = stretch.Speed != 0 ? std::abs((at - stretch.From) / stretch.Speed) : 0;
            due.push_back({this, _run, handle, i, stretch.After + after});
        }
    };
    if (!loop) return note(0);
    double last = std::floor(std::max(stretch.From, stretch.To) / length);
    for (double round = std::floor(std::min(stretch.From, stretch.To) / length); round <= last; ++round) note(round);
}

void ClipPlayer::SortEvents(size_t mark) {
    if (due.size() - mark < 2) return;
    // Events due at the same moment keep the order in which they were noted.
    std::stable_sort(due.begin() + mark, due.end(),
                     [](const DueEvent& a, const DueEvent& b) { return a.After < b.After; });
}

void ClipPlayer::RaiseEvents(size_t mark) {
    for (size_t i = mark; i < due.size(); ++i) {
        // Handlers may evaluate other players, and the list moves.
        DueEvent event = due[i];
        ClipPlayer* player = event.Player.Get();
        // A handler called earlier in this loop may have destroyed the player or started something
        // else, so each event is checked just before its call.
        if (!player || !event.Clip || player->_run != event.Run || player->IsEnding()) continue;
        SceneObject& object = player->GetSceneObject();
        if (!object.ActiveInHierarchy() || event.Index >= event.Clip->Events().size()) continue;
        ClipEvent call = event.Clip->Events()[event.Index];
        if (!IsHeard(object, call.Method)) {
            event.Clip->Plan()->ReportUnheard(call.Method, *event.Clip.Get(), object);
            continue;
        }
        try {
            object.CallByName(call.Method, call.Argument);
        } catch (...) {
            Log::Write(std::current_exception(), &object);
        }
    }
    due.resize(std::min(mark, due.size()));
}

} // namespace orvanta
