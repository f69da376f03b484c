#pragma once

#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Value.h"
#include "model/ChangeValue.h"

namespace orvanta {

class SquadBasicInfo;
class SquadInfo;

struct LogValue { // one path of a change set
    std::string p1, p2, p3;
    int32_t v0 = 0; // before the first change
    int32_t v1 = 0; // first written
};
using TLog = OrderedMap<std::string, LogValue>; // by "section,object,key"

// The client's copy of the player's state: whole numbers under section, object and key. 0 means absent. In dry mode
// writes go into a copy that reads look at first, so a command can be tried without changing anything.
class LibModel {
public:
    Ref<Dictionary> world; // the current one: what Get, Set and every rule work on
    Ref<Dictionary> our_world, opponent, visit_world;
    bool DryMode = false;
    bool PreviewMode = false;
    OrderedMap<std::string, std::string> RemoteConfig, RemoteConfigReadCache;

    int32_t Get(std::string_view p1, std::string_view p2, std::string_view p3);
    int32_t DryGet(std::string_view p1, std::string_view p2, std::string_view p3);
    int32_t GetFromWorld(std::string_view p1, std::string_view p2, std::string_view p3, const Dictionary* fromWorld,
                         bool& found);
    int32_t GetFromOurWorldNoDry(std::string_view p1, std::string_view p2, std::string_view p3);
    int32_t GetFromVisitWorldNoDry(std::string_view p1, std::string_view p2, std::string_view p3);
    int32_t GetFromOpponentWorldNoDry(std::string_view p1, std::string_view p2, std::string_view p3);
    void Set(std::string_view p1, std::string_view p2, std::string_view p3, int32_t v);
    // Without p3 the whole object, without p2 the whole section.
    void RemoveKey(std::string_view p1, std::string_view p2, std::string_view p3, bool make_changes);
    bool OurWorldLoaded() const;

    // The change log
    Changes GetChangesForLog(const TLog& log, bool dry);
    Changes GetChangesForView();
    std::string GetChangesForServer();
    Changes Commit(bool clear, bool saveChangesToApply);
    Changes DryCommit(bool clear);
    void Rollback();
    void Rollback(const Changes& changes);
    void ApplyChangesToLog(const Changes& changes);
    void NotifyAboutAllChanges();
    Event<const Changes&> ModelChangedCallback;

    // Records that the server sends beside the worlds
    std::optional<OrderedMap<std::string, int32_t>> battle_trophies;
    int32_t squadId = 0;
    Ref<SquadBasicInfo> OurSquadBasicInfo() const; // none without a squad
    Ref<SquadInfo> OurSquadInfo() const;           // none until it was asked for

    bool IsInSquad() const;
    bool TutorialCompleted();
    int32_t GetCommandCenterLevel();
    int32_t GetFirstRunAt(bool fromOurWorld);
};

} // namespace orvanta
