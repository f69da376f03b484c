#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Event.h"
#include "sync/records/TVAttack.h"

namespace orvanta {

class ToolBase;
class UIOrvantaTVWidget;

// What the TV does, in its own window and on its sheet of the leaderboards. Its tool makes it when the form is there.
class TvSheet {
public:
    TvSheet(ToolBase& tool, UIOrvantaTVWidget& widget);
    ~TvSheet();
    TvSheet(const TvSheet&) = delete;

    void Open(); // asks for the battles of the level that was watched last, at first the player's own

private:
    using AttackList = std::vector<Ref<TVAttack>>;
    void ReplayFetchedHandler(int32_t ccLevel, const AttackList* attacks);
    void SwipeEndHandler(int32_t direction);
    void ReplayHandler(const Ref<TVAttack>& attack);
    void ShareHandler(const Ref<TVAttack>& attack);
    void VisitHandler(const std::string& name);
    void OnProfileEventHandler(const std::string& name);
    void ViewSquadHandler(int32_t squadId);

    inline static int32_t _currentCcLevel = -1; // outlives the window
    ToolBase& _tool;
    Handle<UIOrvantaTVWidget> _widget;
};

} // namespace orvanta
