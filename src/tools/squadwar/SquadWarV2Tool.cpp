/*
 * Runs the map of one squad war, either the present one or a past one chosen by id.
 * RequestSquadInfo picks the war and loads its squad record; TakeSquadInfo checks the answer and
 * lays it over the shared model. The first accepted answer builds asteroids and form, and later
 * ones refresh them. Moving to another war is not done in place: SwitchToSquadWar asks for a new
 * tool with another id. Destroy must take the overrides off the shared model again.
 */
#include "tools/squadwar/SquadWarV2Tool.h"

#include "app/managers/PauseManager.h"
#include "app/root/AppViews.h"
#include "app/signals/SquadSignals.h"
#include "battle/objects/MapObject.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/scene/SceneObject.h"
#include "features/squad/SquadDataLoaderHelper.h"
#include "features/squad/SquadMembersHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "sync/commands/SquadWarActions.h"
#include "sync/records/SyncData.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/squad/SquadLevelsTool.h"
#include "tools/squadwar/SquadWarFAQTool.h"
#include "tools/squadwar/SquadWarResultsMVVMTool.h"
#include "tools/squadwar/SquadWarV2InfoTool.h"
#include "tools/squadwar/StartSquadWarTool.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/mvvm/views/PopupViews.h"
#include "ui/squadwar/UIFormSquadWarMainMVVM.h"
#include "ui/widgets/UIPopupInfoTextWidget.h"
#include "views/base/BuilderMapView.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/squadwar/SquadWarAsteroid.h"
#include "visuals/squadwar/SquadWarRegionsVC.h"

namespace orvanta {

using Tool = SquadWarV2Tool;

static const Registered<SquadWarV2Tool> registered;

SquadWarV2Tool::SquadWarV2Tool(MapView* view, ToolInputData data, CameraModeChangeHelper& cameraModeChangeHelper)
    : SquadWarTool(view, cameraModeChangeHelper)
    , _data(data)
    , _squadWarMainViewModel(New<FormSquadWarMainMVVMViewModel>()) {}

SquadWarV2Tool::~SquadWarV2Tool() = default;

// Only the id is saved. An empty value means that no particular war was asked for, and
// RequestSquadInfo then chooses one.
Value SquadWarV2Tool::Save() {
    return _data.SquadWarId ? Value(*_data.SquadWarId) : Value();
}

void SquadWarV2Tool::Listen(bool listen) {
    SquadWarTool::Listen(listen);
    const Wiring wire(this, listen);
    wire(PauseManager::Paused, &Tool::PausedHandler);
    wire.Signal<CurrentSquadWarVisualStateChangedSignal>(*Holder::Signals,
                                                         &Tool::OnCurrentSquadWarVisualStateChangedSignalHandler);
}

void SquadWarV2Tool::Destroy(bool stopAllJobs) {
    // The steps below must run once only, so a repeated call ends here.
    if (IsDestroying()) return;
    // The overrides go first, so that KeepPresentWar asks the model for the squad's record with
    // none in place. The shown record is marked dirty only after its war has been taken over.
    ResetOverridenInfo();
    KeepPresentWar();
    if (_squadInfo) _squadInfo->Dirty = true;
    // The member is emptied before the effect is cleared, so nothing can reach the holder through
    // the tool while it goes away.
    VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(std::exchange(_squadWarRegionsMapHolder, nullptr));
    SquadWarTool::Destroy(stopAllJobs);
}

// Both values live in shared services and outlast the tool. If they stayed set, other code would
// go on seeing the war that was shown here. TakeSquadInfo sets them.
void SquadWarV2Tool::ResetOverridenInfo() {
    Holder::LibModel->OverridenSquadInfo = nullptr;
    Holder::SquadWarHelper->OverridenVisualState.reset();
}

// The squad's own record may have been loaded anew meanwhile, without the war. The editor of the war base needs it.
void SquadWarV2Tool::KeepPresentWar() const {
    const Ref<SquadInfo> own = Holder::LibModel->OurSquadInfo();
    // Nothing is copied when both are the same record, when a past war is shown, which must not
    // pass for the present one, or when the own record already has its war members.
    if (!own || !_squadInfo || own == _squadInfo || HistoryIsWatching() || !own->squad_war.empty()) return;
    own->squad_war_id = _squadInfo->squad_war_id;
    own->squad_war = _squadInfo->squad_war;
    own->squad_war_enemy = _squadInfo->squad_war_enemy;
    own->enemy_squad = _squadInfo->enemy_squad;
    // The lists hold references, so both records now share the same members. Their link back to
    // the squad is turned to the own record, which may outlive the one shown here.
    for (const WarMembers* side : {&own->squad_war, &own->squad_war_enemy})
        for (const Ref<SquadWarMember>& member : *side) member->SquadInfo = own.get();
}

// ---- The war that is shown

static const SquadWarInfo* CurrentWar() {
    // The result is borrowed from the response and is null when there is no response or no war in
    // progress. Use it at once rather than keep it.
    const Ref<SquadWarResponse>& wars = Holder::LibModel->SquadWar();
    return wars ? wars->current.get() : nullptr;
}

static std::optional<int32_t> LastWarId() {
    const Ref<SquadWarResponse>& wars = Holder::LibModel->SquadWar();
    return wars && wars->last ? std::optional(wars->last->id) : std::nullopt;
}

void SquadWarV2Tool::RequestSquadInfo() {
    const BuilderMapView* home = Holder::AppViews->CityMapView();
    if (IsDestroying() || !home) return;
    // An id given to the tool wins, then the war in progress, then the last one. With war 12 in
    // progress and 11 the last, a tool without an id asks for 12, and one given 11 asks for 11.
    // Once 12 is no longer current, a tool without an id asks for the last war.
    _requestedSquadWarId = _data.SquadWarId ? _data.SquadWarId
                           : CurrentWar()   ? std::optional(CurrentWar()->id)
                                            : LastWarId();
    if (!_requestedSquadWarId) {
        zoLog::Error(this, "RequestSquadInfo -> SquadWarId is null");
        return ReturnHomeHandler();
    }
    SquadDataLoaderHelper::GetSquadInfoData request;
    request.CommandCenterObjectId = home->CommandCenter ? home->CommandCenter->ObjectId() : 0;
    request.SquadId = Holder::LibModel->squadId;
    request.SquadWarId = _requestedSquadWarId;
    request.ControlSquadMembersCountBuySquadWarInfo = true;
    // The callback holds a reference, so the tool stays in memory until the answer comes, but it
    // may have ended by then. Such an answer is dropped.
    request.CompletedCallback = [self = Ref(this)](const Ref<SquadInfo>& squad, std::optional<int32_t>) {
        if (!self->IsDestroying()) self->TakeSquadInfo(squad);
    };
    SquadDataLoaderHelper::Instance().GetSquadInfo(std::move(request));
}

void SquadWarV2Tool::TakeSquadInfo(const Ref<SquadInfo>& squad) {
    // A past war is taken once. Later answers must not disturb the map that is already built from
    // it.
    if (HistoryIsWatching() && _squadInfoReceived) return;
    _squadInfo = squad;
    if (!_squadInfo || !Holder::LibModel->IsInSquad()) {
        zoLog::Warn(this, "_libModel.OurSquadInfo is null or state none or search");
        return ReturnHomeHandler();
    }
    // An answer about another war than the one requested would put the wrong members on the map,
    // so the tool goes home instead.
    if (_squadInfo->squad_war_id != _requestedSquadWarId) {
        zoLog::Warn(this, "SquadInfoLoaded -> _libModel.OurSquadInfo?.squad_war_id != _requestedSquadWarId");
        return ReturnHomeHandler();
    }
    _requestedSquadWarId.reset();
    Holder::LibModel->OverridenSquadInfo = _squadInfo;
    // Only a past war brings its own visual state. For the present war the override stays empty
    // and the live state counts.
    Holder::SquadWarHelper->OverridenVisualState =
        HistoryIsWatching() ? _squadInfo->OverridenVisualState : std::nullopt;
    // The flag is set after the call because RefreshAfterSquadInfoReceived reads it to tell the
    // first answer, which builds the map, from later ones, which refresh it.
    if (RefreshAfterSquadInfoReceived()) _squadInfoReceived = true;
}

bool SquadWarV2Tool::RefreshAfterSquadInfoReceived() {
    if (!GetFormProxy<UIFormSquadWarMainMVVM>()) {
        zoLog::Warn(this, "proxy of UIFormSquadWarMain is null");
        // The tool has ended once this returns false, so the caller must not mark it as ready.
        Destroy(/*stopAllJobs=*/false);
        return false;
    }
    if (_squadInfoReceived)
        SquadInfoChangedHandler();
    else
        CreateAsteroidsSetupFormSquadWarMain().Forget();
    return true;
}

void SquadWarV2Tool::SquadInfoChangedHandler() {
    if (HistoryIsWatching()) return;
    if (!_squadInfo) return zoLog::Warn(this, "_squadInfo is null");
    // The asteroids take the new member data first, since the paths drawn next run between them.
    RefreshAsteroids(_ourAsteroids, _squadInfo->squad_war);
    RefreshAsteroids(_enemyAsteroids, _squadInfo->squad_war_enemy);
    BeginShowPathJob();
    RefreshMainForm();
}

void SquadWarV2Tool::OnlineUpdatedHandler(const std::string& uid) {
    if (!HistoryIsWatching()) SquadWarTool::OnlineUpdatedHandler(uid);
}

bool SquadWarV2Tool::ShowsAttacks() const {
    return Holder::SquadWarHelper->WarEventsIsVisible();
}

void SquadWarV2Tool::OnCurrentSquadWarVisualStateChangedSignalHandler(const CurrentSquadWarVisualStateChangedSignal&) {
    if (HistoryIsWatching()) {
        // While a past war is watched, the view follows whichever war is the last. If 11 is shown
        // and 12 ends, the last id becomes 12 and the map switches to it; if the last is still 11,
        // nothing happens.
        if (_data.SquadWarId != LastWarId()) SwitchToSquadWar(LastWarId());
    } else if (_squadInfoReceived && _squadInfo) {
        ClearAsteroidSelection();
        // No id is passed, so the new tool picks the war by itself as RequestSquadInfo does.
        SwitchToSquadWar({});
    } // Else the map is still being built, and shows the war as it is by then.
}

void SquadWarV2Tool::PausedHandler(bool paused) {
    // On resuming, the same war is opened anew under the same id, so a past war stays a past war.
    // In the editor a pause changes nothing.
    if (!paused && !PlatformHelper::IsEditor()) SwitchToSquadWar(_data.SquadWarId);
}

// The view makes a new tool, which takes the place of this one.
void SquadWarV2Tool::SwitchToSquadWar(std::optional<int32_t> squadWarId) {
    // Set before the base call, because that call may end this tool. The call is qualified since
    // the plain name would lead back into this method.
    _resetWaypoint = true;
    ToolBase::SwitchToSquadWar(squadWarId);
}

// ---- Asteroids

// The numbers are seen by all who show these members.
SquadWarV2Tool::WarMembers SquadWarV2Tool::GetSquadWarMembersData(const SquadInfo& squad, bool our) {
    // The list is a copy, so sorting leaves the record's order alone, but its members are shared
    // and the numbers below are written into the record's own objects.
    WarMembers members = our ? squad.squad_war : squad.squad_war_enemy;
    // Highest first by command centre level, then defence, then rank; full ties keep their order.
    // Members with (10, 500, 3), (9, 900, 9) and (10, 700, 1) get the numbers 2, 3 and 1.
    std::ranges::stable_sort(members, std::greater(), [](const Ref<SquadWarMember>& member) {
        return std::tuple(member->cc_level, member->HealthDefence, member->member_rank);
    });
    int32_t number = 0;
    for (const Ref<SquadWarMember>& member : members) member->AsteroidNumber = ++number;
    return members;
}

Task<> SquadWarV2Tool::CreateAsteroidsSetupFormSquadWarMain() {
    const VfxInstantiateProperties map{.Name = "SquadWarRegionsMap_1",
                                       .Type = ObjectPrefabType::Unknown,
                                       .UseAutoDisable = false,
                                       .ForceDelete = true};
    // Quietly turns a cancellation into a result, so the code after it still runs and has to check
    // for it.
    const auto made = co_await map.CreateVFXHolderAsync(ToolCancellationToken()).Quietly();
    if (IsDestroying()) co_return;
    if (!made.Cancelled) _squadWarRegionsMapHolder = made.Value;
    SceneObject* object = _squadWarRegionsMapHolder ? _squadWarRegionsMapHolder->ObjWptr.Get() : nullptr;
    // Without the map object or its regions there are no asteroids, yet the form below is still
    // shown, so the player can leave.
    if (auto* regions = object ? object->GetComponentBelow<SquadWarRegionsVC>(Search::WithInactive) : nullptr) {
        regions->Init();
        for (const bool isEnemy : {false, true}) {
            co_await CreateAsteroids(*regions, isEnemy);
            // Destroy lets go of the map object, so regions must not be used again after a wait
            // without this check.
            if (IsDestroying()) co_return;
        }
    }
    constexpr float DelayAfterAsteroidsCreated = 0.1f;
    // The wait uses unscaled time, so a slowed or stopped game clock does not hold it up.
    if (co_await Frame::Delay(DelayAfterAsteroidsCreated, TimeKind::Unscaled, ToolCancellationToken()).Quietly())
        co_return;
    _toolIsReady = true;
    // The form is filled before it is shown, and a remembered selection is applied last, when
    // there are asteroids to find.
    RefreshMainForm();
    ShowUIForm<UIFormSquadWarMainMVVM>("MainCanvas");
    CheckAsteroidToSelect();
    CheckLivePathes();
}

Task<> SquadWarV2Tool::CreateAsteroids(SquadWarRegionsVC& regions, bool isEnemy) {
    const auto mode = SquadWarHelper::GetAsteroidsMode(Holder::SquadWarHelper->CurrentSquadWarVisualState());
    WarMembers members;
    // The own side is always filled. The enemy side stays empty unless the mode is Both, and its
    // region is then set up with no members.
    if (!isEnemy || mode == AsteroidsVisualModes::Both) members = GetSquadWarMembersData(*_squadInfo, !isEnemy);
    const std::vector<std::string> codes = AsteroidCodes(members);
    std::vector<SquadWarRegionsVC::Member> pairs;
    Asteroids& side = isEnemy ? _enemyAsteroids : _ourAsteroids;
    // codes, members and pairs run in the same order, so one index ties a code to its member and
    // asteroid.
    for (size_t i = 0; i < members.size(); ++i) {
        side.push_back(New<SquadWarAsteroid>(members[i], codes[i], isEnemy, Vector3()));
        pairs.push_back({members[i], side.back()});
    }
    regions.InitOneSideRegionData({this, &Tool::AsteroidTouchHandler}, pairs,
                                  isEnemy ? SquadWarRegionsVC::Side::ENEMY : SquadWarRegionsVC::Side::ALLY);
    // The loop runs over a copy, because the side's list may be cleared while a wait is pending.
    // The copy keeps both the iteration and the asteroids valid until the check below.
    for (const Ref<SquadWarAsteroid>& asteroid : Asteroids(side)) {
        co_await asteroid->Instantiate(ToolCancellationToken());
        if (IsDestroying()) co_return;
    }
}

void SquadWarV2Tool::OnRaycastHit(const Ray& ray, float distance) {
    // While the results are open above the map, taps do not reach the asteroids.
    if (!FindToolInHierarchy<SquadWarResultsMVVMTool>()) SquadWarTool::OnRaycastHit(ray, distance);
}

// A saved chain comes back before the asteroids do.
void SquadWarV2Tool::RestoreAsteroidSelection(const SquadWarAsteroid& asteroid) {
    // The given asteroid may belong to an earlier map, so it is matched by its member's uid. If
    // that one is not here yet, the uid is kept for CheckAsteroidToSelect.
    if (FindAsteroidByMember(asteroid.Uid())) return SquadWarTool::RestoreAsteroidSelection(asteroid);
    _asteroidUidToSelectOnSquadInfoLoaded = asteroid.Uid();
}

void SquadWarV2Tool::CheckAsteroidToSelect() {
    // The uid is taken out as it is read, so it selects once. A uid that matches no asteroid is
    // dropped without effect.
    const std::string uid = std::exchange(_asteroidUidToSelectOnSquadInfoLoaded, "");
    if (SquadWarAsteroid* asteroid = uid.empty() ? nullptr : FindAsteroidByMember(uid)) AsteroidTouchHandler(*asteroid);
}

// ---- The form

void SquadWarV2Tool::AddAllForms() {
    // RefreshAfterSquadInfoReceived ends the tool if it finds no proxy, so this registration has
    // to come before the squad's answer.
    RegisterProxy<UIFormSquadWarMainMVVM>([this](UIFormSquadWarMainMVVM& form) { SetupFormSquadWarMain(form); });
}

void SquadWarV2Tool::SetupFormSquadWarMain(UIFormSquadWarMainMVVM& form) {
    const FormSquadWarMainMVVMViewModel& model = *_squadWarMainViewModel;
    Subscribe(model.SquadPerksBtnClickedEvent, &Tool::OnSquadPerksBtnClickedHandler);
    Subscribe(model.ChooseFightersEvent,
              [this](const UIEventArgs&) { AddChildTool(FactorySlot<StartSquadWarTool>().Create(View())).Forget(); });
    Subscribe(model.LastSquadWarButtonClickedEvent, &Tool::OnLastSquadWarButtonClickedEventHandler);
    Subscribe(form.OnMedalsIconClicked, &Tool::OnMedalsIconCLikedHandler);
    // The view model offers the same callbacks as the older form, so the base's template fits it.
    // Its handlers call virtual methods and so reach the overrides in this class.
    SubscribeToMap(model);
    form.SetViewModel(_squadWarMainViewModel);
}

void SquadWarV2Tool::RefreshMainForm() {
    SetupUIForm<UIFormSquadWarMainMVVM>([this](UIFormSquadWarMainMVVM& form) {
        if (!_squadInfo) return zoLog::Error(this, "RefreshMainForm -> _squadInfo == null !!!");
        const SquadWarVisualStates state = Holder::SquadWarHelper->CurrentSquadWarVisualState();
        _squadWarMainViewModel->SetModel(FormSquadWarV2DataModel(_squadInfo, state, HistoryIsWatching()));
        const Ref<SquadBasicInfo> own = Holder::LibModel->OurSquadBasicInfo();
        // Fighters can be chosen only during a truce, on the present map, and by a member whose
        // role may start a war.
        _squadWarMainViewModel->ChooseFightersVisibility.SetValue(
            state == SquadWarVisualStates::Truce && !HistoryIsWatching() && own &&
            SquadMembersHelper::CanStartSquadWar(static_cast<SquadMemberRole>(own->role)));
        RefreshLastSquadWarButton();
        // The gain is taken out as it is read, so the animation plays once. With no squad record
        // the early return above leaves it for a later refresh.
        if (const auto gained = std::exchange(ClaimedSquadExp, std::nullopt)) form.PlayExpAnimation(*gained);
    });
}

void SquadWarV2Tool::RefreshLastSquadWarButton() {
    const bool canGoBack = CurrentWar() && !HistoryIsWatching();
    const bool isTruce = Holder::SquadWarHelper->CurrentSquadWarVisualState() == SquadWarVisualStates::Truce;
    // There must be a last war, and either a war in progress to switch away from or a truce, in
    // which the click opens the results. While a past war is watched, only the truce can show the
    // button.
    _squadWarMainViewModel->ShowLastSquadWarButton(LastWarId() && (canGoBack || isTruce));
}

// ---- What the player does

void SquadWarV2Tool::ReturnHomeHandler() {
    if (!Base()) return;
    ClearAsteroidSelection();
    // From a past war the way back leads to the present map first; only from there does it lead
    // home.
    if (HistoryIsWatching()) return SwitchToSquadWar({});
    SquadWarTool::ReturnHomeHandler();
}

void SquadWarV2Tool::SquadWarInfoHandler(const UIEventArgs& args) {
    if (!_squadInfo) return zoLog::Error(this, "SquadWarInfoHandler -> _squadInfo == null !!!");
    SquadWarV2InfoTool::ToolInputData input{.VisualState = Holder::SquadWarHelper->CurrentSquadWarVisualState(),
                                            .SquadInfo = _squadInfo};
    // The sheet is None until the arguments name one, since the value is passed by reference to be
    // filled in.
    UIEventArgsWithObj::GetParamEnum(args, input.OpenSheetType);
    DeselectSelectedAsteroid();
    AddChildTool(FactorySlot<SquadWarV2InfoTool>().Create(View(), input)).Forget();
}

void SquadWarV2Tool::FAQHandler() {
    DeselectSelectedAsteroid();
    AddChildTool(FactorySlot<SquadWarV2FaqTool>().Create(View(), SquadWarV2FaqTool::Tab::WhatIsWar)).Forget();
}

void SquadWarV2Tool::OnSquadPerksBtnClickedHandler() {
    if (_squadInfo) AddSquadLevelsTool(_squadInfo);
}

void SquadWarV2Tool::OnLastSquadWarButtonClickedEventHandler() {
    // With a war in progress the button changes the map to the last war. Otherwise it opens the
    // results above this map, and a second click adds no second results tool.
    if (CurrentWar() && !HistoryIsWatching()) {
        if (!LastWarId())
            return zoLog::Error(this, "OnLastSquadWarButtonClickedEventHandler -> _libModel.SquadWar?.last == null");
        ClearAsteroidSelection();
        return SwitchToSquadWar(LastWarId());
    }
    if (FindToolInHierarchy<SquadWarResultsMVVMTool>()) return;
    const SquadWarResultsMVVMTool::ToolInputData input{.ShowSquadWarMapButton = false, .SquadInfo = _squadInfo};
    AddChildTool(FactorySlot<SquadWarResultsMVVMTool>().Create(View(), input)).Forget();
}

void SquadWarV2Tool::OnMedalsIconCLikedHandler(Handle<RectTransform> icon) {
    Property<Ref<PopupTextData>>& popup = _squadWarMainViewModel->ShowHideInfoPopup;
    const auto next = New<PopupTextData>();
    // Each click turns the bubble over: the first finds no value and shows it, the second hides
    // it, the third shows it again. A new object is built each time, so the old value is still
    // there to be read.
    next->Show = !popup.Value() || !popup.Value()->Show;
    next->Position = icon;
    next->Text = L10N::GetLocalizedOrInputValue("sw_exp_battle_desc");
    next->OnSetupCallback = [](UIPopupInfoTextWidget* widget) { widget->SetWordWrap(true); };
    popup.SetValue(next);
}

void SquadWarV2Tool::Visit(std::string_view uid, std::string_view name, bool /*isBot*/, bool squadwarBase,
                           int32_t /*squad_id*/) {
    if (!_squadInfo) return zoLog::Error(this, Format("Error executing visit to {0}, squadWarId is NULL", uid));
    // The tool ends only if the visit has begun, and then without stopping all jobs. If it fails,
    // the map stays open and the failure is logged.
    if (VisitByAction(New<SquadWarVisitAction>(_squadInfo->squad_war_id, uid), squadwarBase)) return Destroy(false);
    zoLog::Error(this, Format("Error executing visit to uid {0} name {1}", uid, name));
}

} // namespace orvanta
