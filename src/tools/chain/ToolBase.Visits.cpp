/*
 * Turns a request to visit another base into an action and runs it; once that succeeds, it saves
 * the tool chain, makes the app expect a map and lets Visit destroy the tool, which otherwise
 * stays alive.
 */
#include "tools/chain/ToolBase.h"

#include "app/root/App.h"
#include "config/ConfigConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Ref.h"
#include "engine/base/text/Format.h"
#include "model/world/LibModel.h"
#include "net/messages/SquadWarMessages.h"
#include "sync/commands/RaidActions.h"
#include "sync/commands/SquadWarActions.h"
#include "sync/queue/ActionBase.h"
#include "sync/records/SyncData.h"
#include "tools/chain/Tools.h"

namespace orvanta {

static Ref<ActionBase> WarVisit(std::string_view uid) {
    const auto& wars = Holder::LibModel->SquadWar();
    // The current war wins and the last one stands in when there is none; with neither, or without
    // war data, Visit gets null and logs an error.
    const auto war = !wars ? nullptr : wars->current ? wars->current : wars->last;
    return war ? New<SquadWarVisitAction>(war->id, uid) : nullptr;
}

void ToolBase::Visit(std::string_view uid, std::string_view name, bool isBot, bool squadwarBase, int32_t squad_id) {
    const bool isInWar = squadwarBase && ConfigConstants::squad_war_version == 2;
    const Ref<ActionBase> visit = isInWar ? WarVisit(uid) : New<VisitAction>(uid, name, isBot, squadwarBase, squad_id);
    if (!visit) return zoLog::Error(this, Format("Error executing visit to {0}, squadWarId is NULL", uid));
    if (VisitByAction(visit, squadwarBase)) return Destroy(false);
    zoLog::Error(this, Format("Error executing visit to uid {0}, name {1}", uid, name));
}

bool ToolBase::VisitByAction(Ref<ActionBase> action, bool squadwarBase) {
    if (!ExecuteAction(action, /*showMessage=*/true)) return false;
    // The chain is saved while this tool is still in it, since Visit destroys the tool after this
    // call returns.
    Holder::ToolsRoot->SaveHierarchy();
    Holder::LibModel->SquadWarVisit = squadwarBase;
    ShowLoading();
    Holder::App->ExpectMap();
    return true;
}

} // namespace orvanta
