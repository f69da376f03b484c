/*
 * Shows the battles of one command center level in a widget and carries out what the player taps
 * there. Open and a swipe settle the level and ask TVHelper for its list without waiting. The
 * answer comes back through the ReplaysFetched event, and it reaches the widget if its level is
 * still the current one. The level is static, so it is shared between sheets. The other handlers
 * start a replay or open further tools on the tool that was passed in.
 */
#include "tools/replay/TvSheet.h"

#include "battle/buildings/SquadBuilderMapObject.h"
#include "config/ConfigConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/replay/TvHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/ConfigSearchHelper.h"
#include "model/world/LibModel.h"
#include "platform/friends/ShareReplayParams.h"
#include "tools/chain/ToolForms.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/profile/UserProfileTool.h"
#include "tools/replay/ShareReplayTool.h"
#include "tools/squad/SquadInfoTool.h"
#include "tools/squad/SquadTool.h"
#include "ui/replay/ReplayHelper.h"
#include "ui/replay/UIOrvantaTVWidget.h"
#include "views/map/MapView.h"

namespace orvanta {

TvSheet::TvSheet(ToolBase& tool, UIOrvantaTVWidget& widget) : _tool(tool), _widget(&widget) {
    using Row = const Ref<TVAttack>&;
    using Name = const std::string&;
    // This event belongs to TvHelper and not to the form, so the destructor has to take the
    // handler off by hand.
    TvHelper::ReplaysFetched.Add(this, &TvSheet::ReplayFetchedHandler);
    tool.Subscribe(widget.ReplayEvent, [this](Row attack) { ReplayHandler(attack); });
    tool.Subscribe(widget.ShareEvent, [this](Row attack) { ShareHandler(attack); });
    tool.Subscribe(widget.VisitEvent, [this](Name name) { VisitHandler(name); });
    tool.Subscribe(widget.OnProfileEvent, [this](Name name) { OnProfileEventHandler(name); });
    tool.Subscribe(widget.ViewSquadEvent, [this](int32_t squadId) { ViewSquadHandler(squadId); });
    tool.Subscribe(widget.SwipeInTheMiddleEvent, [this](int32_t direction) { SwipeEndHandler(direction); });
}

TvSheet::~TvSheet() {
    // Without this the event would go on calling a sheet that is gone.
    TvHelper::ReplaysFetched.Remove(this, &TvSheet::ReplayFetchedHandler);
}

void TvSheet::Open() {
    // A negative level means that none was chosen yet. The player's own level is then brought into
    // the range: if that were 3 to 15, a player at level 2 would start at 3.
    if (_currentCcLevel < 0)
        _currentCcLevel =
            std::clamp(Holder::LibProcessor->cc_level(/*ourWorld=*/true), ConfigConstants::battle_min_cc_lvl,
                       ConfigSearchHelper::GetCommandCenterMaxLevel());
    _widget->SetLevelText(_currentCcLevel);
    Holder::TVHelper->FetchReplays(_currentCcLevel).Forget();
}

// Behind the last level comes the first.
void TvSheet::SwipeEndHandler(int32_t direction) {
    const int32_t first = ConfigConstants::battle_min_cc_lvl, last = ConfigSearchHelper::GetCommandCenterMaxLevel();
    // With levels 3 to 15, a step of 1 from 15 gives 16 and so 3, and a step of -1 from 3 gives 2
    // and so 15.
    _currentCcLevel += direction;
    if (_currentCcLevel < first) _currentCcLevel = last;
    if (_currentCcLevel > last) _currentCcLevel = first;
    Open();
}

// Every open sheet hears of every list.
void TvSheet::ReplayFetchedHandler(int32_t ccLevel, const AttackList* attacks) {
    // After quick swipes an answer may arrive for a level that was already left, and it must not
    // replace the present list. The widget's handle can be empty by then.
    if (ccLevel != _currentCcLevel || !_widget) return;
    // After a failed request the list that was there before stays.
    const AttackList* known = attacks ? attacks : Holder::TVHelper->Attacks.Find(ccLevel);
    // If no list is known either, an empty one clears the rows of the previous level.
    _widget->RefreshScroll(known ? *known : AttackList());
    // A failed request leaves the timestamp as it was.
    if (attacks) Holder::TVHelper->SaveTimestamp();
}

void TvSheet::ReplayHandler(const Ref<TVAttack>& attack) {
    ReplayHelper::instance().PlayReplay(attack->ident, /*squadWar=*/false, /*skipAiVersionCheck=*/false);
    Holder::TVHelper->SaveIdent(attack->ident);
}

void TvSheet::VisitHandler(const std::string& name) {
    _tool.Visit(name, name, /*isBot=*/false, /*squadwarBase=*/false, /*squad_id=*/-1);
}

void TvSheet::OnProfileEventHandler(const std::string& name) {
    _tool.AddProfileTool(name, "", /*showViewSquadButton=*/true);
}

void TvSheet::ShareHandler(const Ref<TVAttack>& attack) {
    const ShareReplayParams replay{.attacker_name = attack->attacker_name,
                                   .defender_name = attack->defender_name,
                                   .attacker_user_params = attack->attacker_user_params,
                                   .defender_user_params = attack->defender_user_params,
                                   .replay_ident = attack->ident,
                                   .stars = attack->stars,
                                   .fame_count = attack->fame,
                                   .damage_percent = attack->damage_percent};
    // The callback holds the widget's handle and not the sheet, so it may run after the sheet is
    // gone.
    const auto shared = [widget = _widget] {
        if (widget) widget->RefreshScroll();
    };
    _tool.AddChildTool(ShareReplayTool::Create(_tool.View(), replay, shared)).Forget();
}

void TvSheet::ViewSquadHandler(int32_t squadId) {
    const Ref<ToolBase> tool(&_tool);
    // If the view's active tool is not the main builder tool, the tap does nothing.
    const Ref<MainBuilderTool> root = As<MainBuilderTool>(_tool.View()->ActiveTool());
    MapObject* squad = _tool.View()->FindSquad();
    if (!root) return;
    // The player's own squad opens in SquadTool if its building is on the map and has been built.
    // Otherwise even the own squad goes the way of a foreign one, through the login check to the
    // info tool.
    if (squadId == Holder::LibModel->squadId && squad && SquadBuilderMapObject::AtLeastSquadLevelOneBuilt())
        tool->AddChildTool(SquadTool::Create(tool->View(), squad)).Forget();
    else if (root->OpenLoginCheck())
        tool->AddChildTool(SquadInfoTool::Create(tool->View(), squadId)).Forget();
}

} // namespace orvanta
