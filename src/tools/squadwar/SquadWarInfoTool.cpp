/*
 * Shows the squad war window and keeps it in step with newly loaded squad data and with who is
 * online. The sheet last looked at is static and outlives the tool; the constructor decides
 * whether it still fits. From then on RefreshForm pushes the sheet to the form, and
 * SheetChangedHandler takes the form's choice back and fills in the squad's data.
 */
#include "tools/squadwar/SquadWarInfoTool.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "features/squad/SquadDataLoaderHelper.h"
#include "features/squad/SquadHelper.h"
#include "model/world/LibModel.h"
#include "net/hub/HalvexSquadRoom.h"
#include "sync/records/SyncData.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/squad/SquadInfoTool.h"
#include "tools/squadwar/SquadWarTool.h"
#include "ui/replay/ReplayHelper.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = SquadWarInfoTool;

static const Registered<SquadWarInfoTool> registered;

SquadWarInfoTool::SquadWarInfoTool(MapView* view, SheetType openSheetType) : ToolBase(view) {
    const SheetType usual = GetDefaultSheetToOpen();
    // An explicit sheet wins. Otherwise the remembered one is kept, unless it is WarEvents and the
    // war is no longer active or showing results: then MySquadInfo opens instead.
    const bool isOutdated = _currentSheet == SheetType::WarEvents && usual != SheetType::WarEvents;
    if (openSheetType != SheetType::None)
        _currentSheet = openSheetType;
    else if (_currentSheet == SheetType::None || isOutdated)
        _currentSheet = usual;
}

// The data is ignored; None lets the constructor pick the sheet.
Ref<Tool> SquadWarInfoTool::GetTool(MapView* view, const Value&) {
    return FactorySlot<Tool>().Create(view, SheetType::None);
}

SquadWarInfoTool::SheetType SquadWarInfoTool::GetDefaultSheetToOpen() {
    const Ref<SquadBasicInfo>& squad = Holder::LibModel->m_ourSquadBasicInfo;
    return squad && SyncData::WarStateIsActiveOrResults(squad->squad_war_state) ? SheetType::WarEvents
                                                                                : SheetType::MySquadInfo;
}

// One list serves for both connecting and disconnecting, so the two cannot drift apart.
void SquadWarInfoTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(SquadDataLoaderHelper::Instance().SquadDataLoadingComplete, &Tool::SquadInfoLoaded);
    wire(SquadHelper::OnUserOnlineStateChangedEvent, &Tool::UpdateUserStatus);
}

// ---- The form

void SquadWarInfoTool::AddAllForms() {
    ShowFormModal<UIFormSquadsWarInfo>([this](UIFormSquadsWarInfo& form) {
        SubscribeToFormSquadWarInfoEvents(form);
        RefreshForm(form);
    });
}

UIFormSquadsWarInfo* SquadWarInfoTool::Form() const {
    return GetForm<UIFormSquadsWarInfo>();
}

Ref<SquadInfo> SquadWarInfoTool::ShownSquad() const {
    return Holder::LibModel->OurSquadInfo();
}

bool SquadWarInfoTool::ShowsWarEvents() const {
    return GetDefaultSheetToOpen() == SheetType::WarEvents;
}

void SquadWarInfoTool::SubscribeToFormSquadWarInfoEvents(UIFormSquadsWarInfo& form) {
    Subscribe(form.OnCloseEvent, [this](const UIEventArgs&) { Destroy(/*stopAllJobs=*/false); });
    Subscribe(form.CurrentSheetChangedEvent, &Tool::SheetChangedHandler);
    Subscribe(form.OnSquadInfoEvent, [this](Ref<SquadInfo> squad) {
        if (!squad) return;
        if (squad->IsOurSquad()) return AddSquadInfoTool(squad);
        // Of another squad the war tells only the fighters.
        AddChildTool(SquadInfoTool::Create(View(), squad->id)).Forget();
    });
    Subscribe(form.OnCommanderMessageEvent, &ToolBase::CommanderMessageHandler);
    Subscribe(form.OnMessageEvent, &ToolBase::CommanderMessageHandler);
    Subscribe(form.ReplayEvent, [](const std::string& ident) {
        ReplayHelper::instance().PlayReplay(ident, /*squadWar=*/true, /*skipAiVersionCheck=*/false);
    });
    Subscribe(form.ViewOnMapEvent, &Tool::ViewOnMap);
    Subscribe(form.VisitEvent, [this](Ref<SquadWarMember> member) {
        Visit(member->name, {}, /*isBot=*/false, /*squadwarBase=*/true, member->squad_id);
    });
}

void SquadWarInfoTool::RefreshForm(UIFormSquadsWarInfo& form) {
    // Hiding the war events can make the form change its sheet, and SheetChangedHandler would then
    // overwrite _currentSheet. The copy keeps the wanted one.
    const SheetType sheet = _currentSheet; // The next step may leave it.
    form.SetWarEventsIsVisible(ShowsWarEvents());
    form.SetCurrentSheet(sheet);
}

void SquadWarInfoTool::SquadInfoLoaded() {
    // Data may finish loading while there is no form; then there is nothing to refresh.
    if (UIFormSquadsWarInfo* form = Form()) RefreshForm(*form);
}

void SquadWarInfoTool::SheetChangedHandler() {
    UIFormSquadsWarInfo* form = Form();
    if (!form) return;
    _currentSheet = form->CurrentSheet();
    const Ref<SquadInfo> squad = ShownSquad();
    // Without a squad the window has nothing to show, so it closes.
    if (!squad) return Destroy(/*stopAllJobs=*/false);
    // The online marks are written into the members before the form reads them.
    UpdateSquadWarMembersStatus();
    form->UpdateSquadInfoData(squad);
}

void SquadWarInfoTool::ViewOnMap(Ref<SquadWarMember> member) {
    // The war map's tool is fetched before this one is destroyed, and without it the window stays
    // open. The member is held by value, so his name is still valid after Destroy.
    const auto map = As<SquadWarTool>(View()->ActiveTool());
    if (!map) return;
    Destroy(/*stopAllJobs=*/false);
    map->FindAsteroidAndShowOnMap(member->name);
}

// ---- Who of our squad is there

void SquadWarInfoTool::UpdateSquadWarMembersStatus() const {
    const Ref<SquadInfo> squad = ShownSquad();
    if (!squad) return;
    const auto& present = Holder::HalvexSquadRoom->UsersRepository();
    // Only our own side is marked. The room may know a user by name or by uid, so either one
    // counts as present.
    for (const Ref<SquadWarMember>& member : squad->squad_war)
        member->online_status = present.contains(member->name) || present.contains(member->uid);
}

void SquadWarInfoTool::UpdateUserStatus() {
    UpdateSquadWarMembersStatus();
    UIFormSquadsWarInfo* form = Form();
    // The marks are updated whatever sheet is open, but only the sheet with our squad is redrawn.
    if (form && form->CurrentSheet() == SheetType::MySquadInfo) form->RefreshScrollSquadInfo(/*ourSquad=*/true);
}

} // namespace orvanta
