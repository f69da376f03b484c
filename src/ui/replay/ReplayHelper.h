#pragma once

#include "core/services/ClassSingleton.h"
#include "engine/base/Event.h"

namespace orvanta {

class Attack;

// Starts every replay that is known by its ident, and keeps the list of the player's own ones.
class ReplayHelper : public ClassSingleton<ReplayHelper> {
public:
    ReplayHelper();
    ~ReplayHelper();

    // Leaves for the replay as soon as the server has sent it. Ends this object: the next one has a fresh list.
    void PlayReplay(std::string_view replay_ident, bool squadWar, bool skipAiVersionCheck);

    void FetchReplays(); // when the list is dirty
    bool dirty() const { return _dirty; }
    void Set_dirty(bool value);
    const std::vector<Ref<Attack>>& Replays() const { return _replays; }
    void SetReplays(std::vector<Ref<Attack>> replays);
    void OnReplayFetched() { ReplaysFetchedCallback(); }
    Event<> ReplaysFetchedCallback;
    Ref<Attack> ActualReplay; // the one that is looked at

private:
    bool _dirty = true;
    std::vector<Ref<Attack>> _replays;
};

} // namespace orvanta
