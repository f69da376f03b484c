/*
 * Runs the war map: our asteroids and the enemy's, the main form over them and the camera.
 * SetupTool asks for the squad, and the answer comes to SquadInfoLoaded, which builds the
 * asteroids and shows the form the first time and refreshes them afterwards; SetupTool waits until
 * Ready before it moves the camera. The selected asteroid is the shared state behind the buttons
 * and the attack paths, and a change of it starts with DeselectSelectedAsteroid. LastWaypoint
 * holds the camera's place for the next stay on the map, unless ReturnHomeHandler has it reset.
 */
#include "tools/squadwar/SquadWarTool.h"

#include "app/root/AppViews.h"
#include "config/ConfigConstants.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormSquadWarMainConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "features/squad/SquadDataLoaderHelper.h"
#include "features/squadwar/SquadWarHelper.h"
#include "model/world/LibModel.h"
#include "net/messages/SquadWarMessages.h"
#include "platform/account/UserInfo.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SyncData.h"
#include "tools/campaign/AsteroidSelectTool.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/squadwar/SquadWarFAQTool.h"
#include "tools/squadwar/SquadWarInfoTool.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/motion/UISmoothTextCounter.h"
#include "ui/squadwar/UIFormSquadWarMain.h"
#include "views/base/BuilderMapView.h"
#include "visuals/camera/CameraModeChangeHelper.h"
#include "visuals/camera/CameraRaycastControl.h"
#include "visuals/camera/CameraTracks.h"
#include "visuals/camera/FlyBy.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/ISelectableSceneObject.h"
#include "visuals/camera/TargetWatcher.h"
#include "visuals/campaign/AsteroidViewController.h"
#include "visuals/squadwar/SquadWarAsteroid.h"

namespace orvanta {

using Tool = SquadWarTool;
using Texts = GlobalConstants::DialogStrings;

static const Registered<SquadWarTool> registered;

static constexpr std::string_view SQUAD_WAR_PLAYER_ASTEROID_CODE = "500101", SQUAD_WAR_ASTEROID_POSTFIX = ".sw";
static constexpr int32_t ASTEROID_PREFAB_COUNT = 9;
static constexpr Vector3 AsteroidsGroupOffset{27.5f, 0, 27.5f}; // The enemy's group stands there, and ours opposite.

SquadWarTool::SquadWarTool(MapView* view, CameraModeChangeHelper& cameraModeChangeHelper)
    : ToolBase(view)
    , _cameraModeChangeHelper(cameraModeChangeHelper) {
    _supportOwnBackHandler = true;
    if (!Base()) return;
    view->Mode = BuilderMode::squad_war;
    view->SaveNewTotalSquadwarEvents();
}

SquadWarTool::~SquadWarTool() = default;

BuilderMapView* SquadWarTool::Base() const {
    return dynamic_cast<BuilderMapView*>(View());
}

CameraMode SquadWarTool::GetToolCameraMode() const {
    return CameraMode::SquadWar;
}

Task<> SquadWarTool::SetupTool(CancellationToken cancellationToken) {
    // Checked after every wait, since the tool can be closed in the meantime and the steps that
    // follow work on the shared camera.
    const auto isOver = [&] { return cancellationToken.IsCancelled() || IsDestroying(); };
    co_await ToolBase::SetupTool(cancellationToken);
    if (isOver()) co_return;
    RequestSquadInfo();
    co_await Frame::Until([&] { return Ready() || isOver(); }, cancellationToken).Quietly();
    if (isOver()) co_return;
    co_await _cameraModeChangeHelper.SwitchGameCameraMode(GetToolCameraMode(), cancellationToken);
    if (isOver()) co_return;
    Holder::AppViews->DisablePreloaderAndBlur();
    _cameraModeChangeHelper.SetCameraTargetHeightScale(1);
    // Just one of these two acts: with a remembered waypoint the camera goes back to it, without
    // one SetSquadWarZoom flies to a starting point.
    RestoreCameraPosition();
    SetSquadWarZoom();
}

void SquadWarTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(Holder::GameCamera->RaycastControl()->OnRaycastHit, &Tool::OnRaycastHit);
    wire(Holder::GameCamera->BeforeCameraModeChanged, &Tool::BeforeCameraModeChangedHandler);
    wire(SquadDataLoaderHelper::Instance().SquadDataLoadingComplete, &Tool::SquadInfoLoaded);
    if (!Base()) return;
    wire(Base()->OnlineUpdatedForUid, &Tool::OnlineUpdatedHandler);
    wire(Base()->SquadWarStateChangedCallback, &Tool::SquadWarStateChangedHandler);
    wire(Base()->SquadWarBattleCallback, &Tool::SquadWarBattle);
}

void SquadWarTool::Destroy(bool stopAllJobs) {
    // The steps below run once and before the base call. The selection is dropped while its
    // asteroid still exists, and only then are the asteroids destroyed.
    if (IsDestroying()) return;
    if (View()) View()->SaveNewTotalSquadwarEvents();
    if (_resetWaypoint) ResetLastWaypoint();
    DeselectSelectedAsteroid();
    DestroyAsteroids();
    Holder::TargetWatcher->Stop();
    ClearAllMessages();
    ClearLivePathes();
    ToolBase::Destroy(stopAllJobs);
}

// ---- The squad whose war is shown

Ref<SquadInfo> SquadWarTool::ShownSquad() const {
    return Holder::LibModel->OurSquadInfo();
}

void SquadWarTool::RequestSquadInfo() {
    SquadDataLoaderHelper::Instance().GetSquadInfo(/*force=*/false, {});
}

void SquadWarTool::SquadInfoLoaded() {
    const Ref<SquadInfo> squad = ShownSquad();
    if (!squad && SquadDataLoaderHelper::Instance().IsLoading()) return; // A newer request has taken its place.
    const bool isAtWar = squad && SyncData::WarStateIsActiveOrPreparingOrResults(squad->squad_war_state);
    // Outside the active, preparing and results states there is no war to show, so the player is
    // taken home, as when there is no squad.
    if (!isAtWar || !Holder::LibModel->IsInSquad()) {
        zoLog::Warn(this, "_libModel.OurSquadInfo is null or state none or search");
        return ReturnHomeHandler();
    }
    // False means that the tool has destroyed itself, so nothing more may be started.
    if (!RefreshAfterSquadInfoReceived()) return;
    _squadInfoReceived = true;
    CheckLivePathes();
}

bool SquadWarTool::RefreshAfterSquadInfoReceived() {
    if (!GetFormProxy<UIFormSquadWarMain>()) {
        zoLog::Warn(this, "proxy of UIFormSquadWarMain is null");
        Destroy(/*stopAllJobs=*/false);
        return false;
    }
    if (_squadInfoReceived) {
        SquadInfoChangedHandler();
        return true;
    }
    // Only the first answer gets here. The two sides are started without waiting for them, so the
    // form can show before the asteroids do.
    for (const bool isEnemy : {false, true}) CreateAsteroids(isEnemy).Forget();
    RefreshMainForm();
    ShowUIForm<UIFormSquadWarMain>("MainCanvas");
    return true;
}

void SquadWarTool::SquadInfoChangedHandler() {
    const Ref<SquadInfo> squad = ShownSquad();
    if (!squad) return zoLog::Warn(this, "_libModel.OurSquadInfo is null");
    RefreshAsteroids(_ourAsteroids, squad->squad_war);
    RefreshAsteroids(_enemyAsteroids, squad->squad_war_enemy);
    BeginShowPathJob();
    RefreshMainForm();
}

void SquadWarTool::OnlineUpdatedHandler(const std::string& uid) {
    // The live paths are built again whoever the update is about; a bubble is updated only if the
    // player is one of ours.
    CheckLivePathes();
    for (const Ref<SquadWarAsteroid>& asteroid : _ourAsteroids)
        if (asteroid->Uid() == uid) asteroid->UpdateBubble();
}

void SquadWarTool::SquadWarStateChangedHandler() {
    if (!Ready()) return;
    const Ref<SquadBasicInfo>& squad = Holder::LibModel->m_ourSquadBasicInfo;
    // This comparison relies on the order of the enum: a state up to and including searching leads
    // home.
    if (!squad || squad->squad_war_state <= SquadWarState::searching) return ReturnHomeHandler();
    ClearAsteroidSelection();
    SquadInfoChangedHandler();
    ToolBase::SquadWarStateChangedHandler();
}

void SquadWarTool::SquadWarBattle(const Halvex::SquadWarBattleResponse& response) {
    const std::string attacker = response.AttackerName.ToString();
    // The player's own attack and the end of a battle bring no message.
    if (response.BattleOver || attacker == Holder::UserInfo->userName()) return;
    ShowMessage(FormatOrAsIs(Texts::SquadwarBattle.Text(), attacker, response.AttackerSquadName.ToString(),
                             response.DefenderName.ToString(), response.DefenderSquadName.ToString()));
}

void SquadWarTool::ReturnHomeHandler() {
    if (!Base()) return;
    // Must be set before the mode changes: BeforeCameraModeChangedHandler then resets the camera's
    // place instead of remembering it.
    _resetWaypoint = true;
    Base()->BackToMainBuilderMode();
}

// ---- Asteroids

std::vector<std::string> SquadWarTool::AsteroidCodes(const WarMembers& members) {
    std::vector<std::string> codes;
    int32_t kind = 0;
    for (const Ref<SquadWarMember>& member : members) {
        const bool isPlayer = Holder::UserInfo->CheckOurNameOrUid(member->name);
        // The player's asteroid has a code of its own and uses up no number. Another member, the
        // player and a third give 1.sw, 500101.sw and 2.sw; the tenth of the others has kind 9 and
        // starts again at 1.sw.
        codes.push_back((isPlayer ? std::string(SQUAD_WAR_PLAYER_ASTEROID_CODE)
                                  : std::to_string(kind++ % ASTEROID_PREFAB_COUNT + 1)) +
                        std::string(SQUAD_WAR_ASTEROID_POSTFIX));
    }
    return codes;
}

static Vector3 PlaceInGroup(size_t index) {
    // Index 0 reads the constant asteroid_0, so the order of the members decides their places.
    const Dictionary* constant =
        Holder::ConfigQueryHelpers->GetConfigConstantByCode("asteroid_" + std::to_string(index));
    return ConfigConstants::ConvertStringToVector(ConfigLoader::GetValueFromConfig<std::string>(constant, "value"));
}

// The enemy's group is ours, turned by half a turn about the middle.
Task<> SquadWarTool::CreateAsteroids(bool isEnemy) {
    const Ref<SquadInfo> squad = ShownSquad();
    // A reference into the squad, which the Ref above keeps alive across the waits. There must be
    // a squad here; SquadInfoLoaded turns away earlier when there is none.
    const WarMembers& members = isEnemy ? squad->squad_war_enemy : squad->squad_war;
    if (members.empty()) co_return zoLog::Warn(this, "squad war data is empty");
    const std::vector<std::string> codes = AsteroidCodes(members);
    Asteroids side;
    for (size_t i = 0; i < members.size(); ++i) {
        // A place of (30, 1, 20) becomes (2.5, 1, -7.5) for us and (-2.5, 1, 7.5) for the enemy.
        // The height is the same on both sides.
        const Vector3 place = PlaceInGroup(i), ours = place - AsteroidsGroupOffset;
        const Vector3 position = isEnemy ? Vector3{-ours.x, place.y, -ours.z} : Vector3{ours.x, place.y, ours.z};
        side.push_back(New<SquadWarAsteroid>(members[i], codes[i], isEnemy, position));
    }
    (isEnemy ? _enemyAsteroids : _ourAsteroids) = side;
    // The whole side is stored before the first wait, so a Destroy in between reaches every
    // asteroid and lookups find those not yet loaded. The loop runs over the local copy.
    for (const Ref<SquadWarAsteroid>& asteroid : side) {
        co_await asteroid->Instantiate(ToolCancellationToken());
        if (IsDestroying()) co_return;
    }
    // Paths need the asteroids' views, so the live battles are drawn again once this side is
    // complete.
    CheckLivePathes();
}

void SquadWarTool::DestroyAsteroids() {
    for (const Asteroids* side : {&_ourAsteroids, &_enemyAsteroids})
        for (const Ref<SquadWarAsteroid>& asteroid : *side) asteroid->Destroy();
}

void SquadWarTool::RefreshAsteroids(const Asteroids& asteroids, const WarMembers& members) const {
    for (const Ref<SquadWarMember>& member : members) {
        // The member's name is matched against the asteroid's Uid. A member with no asteroid is
        // passed over, as a refresh creates none.
        const auto found = std::ranges::find(asteroids, member->name, &SquadWarAsteroid::Uid);
        if (found != asteroids.end()) (*found)->RefreshData(member);
    }
}

// Null is a normal answer, for a name that has no asteroid here.
SquadWarAsteroid* SquadWarTool::FindAsteroidByMember(std::string_view name) const {
    for (const Asteroids* side : {&_ourAsteroids, &_enemyAsteroids})
        for (const Ref<SquadWarAsteroid>& asteroid : *side)
            if (asteroid->Uid() == name) return asteroid.get();
    return nullptr;
}

void SquadWarTool::ShowOnMap(const SquadWarAsteroid* asteroid) {
    if (asteroid && asteroid->AsteroidObj())
        Holder::TargetWatcher->SetTarget(&asteroid->AsteroidObj()->GetTransform(), /*shouldStart=*/true,
                                         /*persistent=*/false, /*speed=*/1.5f);
}

void SquadWarTool::ShowCentralAsteroid(const Asteroids& side) const {
    if (!side.empty()) ShowOnMap(side.front().get());
}

void SquadWarTool::RestoreAsteroidSelection(const SquadWarAsteroid& asteroid) {
    // The search goes by Uid, so the given asteroid need not be one of the present objects. The
    // touch toggles: calling this while that asteroid is selected takes the selection away.
    if (SquadWarAsteroid* found = FindAsteroidByMember(asteroid.Uid())) AsteroidTouchHandler(*found);
}

void SquadWarTool::OnRaycastHit(const Ray& ray, float /*distance*/) {
    for (ISelectableSceneObject* selectable : CameraRaycastControl::CastSelectable(ray)) {
        // The first object that accepts the hit ends the search, whether or not it is an asteroid.
        // The selection is dropped when none accepts it.
        if (!selectable->OnHit()) continue;
        const auto* view = dynamic_cast<AsteroidViewController*>(selectable);
        if (auto* asteroid = view ? dynamic_cast<SquadWarAsteroid*>(view->ParentObject()) : nullptr)
            AsteroidTouchHandler(*asteroid);
        return;
    }
    DeselectSelectedAsteroid();
}

void SquadWarTool::AsteroidTouchHandler(SquadWarAsteroid& asteroid) {
    // The Refs keep both asteroids alive while the selection is cleared. The old one has to be
    // read first, since DeselectSelectedAsteroid sets _selectedAsteroid to null; a second touch on
    // the same asteroid then only takes the mark away.
    const Ref<SquadWarAsteroid> touched(&asteroid), selected = _selectedAsteroid;
    DeselectSelectedAsteroid();
    if (touched == selected) return;
    touched->Select();
    _selectedAsteroid = touched;
    if (!touched->AvailableActions().empty())
        AddChildTool(FactorySlot<AsteroidSelectTool>().Create(View(), touched)).Forget();
    BeginShowPathJob();
}

void SquadWarTool::DeselectSelectedAsteroid() {
    // Removing the child can lead back here through OnBeforeChildRemoved. The exchange leaves the
    // asteroid to just one of the calls and the other finds null, so Deselect runs once.
    RemoveChildTool(/*stopAllJobs=*/false);
    const Ref<SquadWarAsteroid> selected = std::exchange(_selectedAsteroid, nullptr);
    BeginShowPathJob();
    if (selected) selected->Deselect();
}

// Whoever closes its buttons, as the back key does, takes the mark from the asteroid.
void SquadWarTool::OnBeforeChildRemoved(ToolBase& child) {
    if (!IsDestroying() && dynamic_cast<AsteroidSelectTool*>(&child)) DeselectSelectedAsteroid();
}

void SquadWarTool::ClearAsteroidSelection() {
    ClearLivePathes();
    DeselectSelectedAsteroid();
}

// ---- The form

void SquadWarTool::AddAllForms() {
    // Only registers the form; it opens with the first answer, in RefreshAfterSquadInfoReceived.
    RegisterProxy<UIFormSquadWarMain>([this](const UIFormSquadWarMain& form) { SubscribeToMap(form); });
}

static std::string_view GetStateString(SquadWarState state) {
    using Texts = GlobalConstants::FormSquadWarMainConstants;
    switch (state) {
    case SquadWarState::preparing:
        return Texts::PreparationLabelText;
    case SquadWarState::active:
        return Texts::ActiveLabelText;
    case SquadWarState::results:
        return Texts::ResultsLabelText;
    default:
        return "";
    }
}

void SquadWarTool::RefreshMainForm() {
    SetupUIForm<UIFormSquadWarMain>([this](UIFormSquadWarMain& form) {
        const Ref<SquadInfo> squad = ShownSquad();
        if (!squad || !squad->enemy_squad) return;
        // May be none, when we have no member record in this war: the loot then shows 0 and the
        // attack counter is left alone.
        const Ref<SquadWarMember> own = Holder::LibModel->GetOurSquadWarMemberData();
        form.UpdateMyStarsProgress(squad->GetOurSquadCurrentStars(), squad->GetOurSquadMaxStars());
        form.UpdateMySquadBadge(squad->badge);
        form.UpdateMySquadName(squad->name);
        form.UpdateMySquadLevel(squad->lvl);
        form.WarInfoLootMineralsCounter->SetCounterValue(own ? own->mineral_total_loot() : 0);
        form.WarInfoLootUraniumCounter->SetCounterValue(own ? own->uranium_total_loot() : 0);
        form.WarInfoLootGoldOreCounter->SetCounterValue(own ? own->gold_ore_total_loot() : 0);
        const SquadWarState state = squad->squad_war_state;
        // The cooldown is a server second, not a length. At 1000 with a cooldown of 1300 the timer
        // shows in preparing and active, but not in results; from 1300 on it is hidden.
        form.SetPreparationTimerActive(Holder::SyncQueue->ServerTimeSec() < squad->squad_war_cooldown &&
                                       (state == SquadWarState::preparing || state == SquadWarState::active));
        form.UpdatePreparationTimeCounter(Format("#@{0}##", squad->squad_war_cooldown));
        form.SetPreparationLabel(GetStateString(state));
        form.UpdateMyWinsCounter(squad->GetOurTotalAttacks(), squad->GetOurMaxAttacks());
        form.CheckAttackRemainingCounterAndWarInfoLootGroupActive();
        form.SetupYouAreNotWarMemberLabelText();
        if (own) form.UpdateAttackRemaingCounter(own->attacks_left(), ConfigConstants::squad_war_max_attacks_count);
        const SquadInfo& enemy = *squad->enemy_squad;
        form.UpdateEnemyStarsProgress(squad->GetEnemySquadCurrentStars(), squad->GetEnemySquadMaxStars());
        form.UpdateEnemySquadBadge(enemy.badge);
        form.UpdateEnemySquadName(enemy.name);
        form.UpdateEnemyWinsCounter(squad->GetEnemyTotalAttacks(), squad->GetEnemyMaxAttacks());
        form.UpdateEnemySquadLevel(enemy.lvl);
    });
}

void SquadWarTool::SquadWarInfoHandler(const UIEventArgs& args) {
    auto sheet = SquadWarInfoTool::SheetType::None;
    UIEventArgsWithObj::GetParamEnum(args, sheet);
    // This removes the current child, so it must come before the new one is added.
    DeselectSelectedAsteroid();
    AddChildTool(FactorySlot<SquadWarInfoTool>().Create(View(), sheet)).Forget();
}

void SquadWarTool::FAQHandler() {
    DeselectSelectedAsteroid();
    AddChildTool(FactorySlot<SquadWarFAQTool>().Create(View())).Forget();
}

// ---- The camera. After a visit or a battle it is where it was.

void SquadWarTool::BeforeCameraModeChangedHandler(CameraMode oldMode, CameraMode /*newMode*/) {
    // On the way home the place is reset. Otherwise only a switch out of SquadWar mode is
    // remembered; SetupTool's switch into it from another mode would replace the place that
    // RestoreCameraPosition needs.
    if (_resetWaypoint) return ResetLastWaypoint();
    if (oldMode != CameraMode::SquadWar) return;
    LastWaypoint = CameraPlayer::GetCurrentWaypoint(*Holder::GameCamera);
    zoLog::Debug("RememberLastWaypoint", "LastWaypoint : pos = " + LastWaypoint->ToString());
}

void SquadWarTool::RestoreCameraPosition() {
    if (LastWaypoint) Track::SetCameraToTheTargetPosition(*Holder::GameCamera, LastWaypoint);
}

void SquadWarTool::SetSquadWarZoom() {
    if (LastWaypoint) return;
    // For a first place of (10, 0, 12) the camera's target is (-20, 0, -24).
    const Vector3 first = PlaceInGroup(0);
    Holder::FlyBy->CameraZoomIn({-2 * first.x, 0, -2 * first.z}, /*endPercent=*/100).Forget();
}

} // namespace orvanta
