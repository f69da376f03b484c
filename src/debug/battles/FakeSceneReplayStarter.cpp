/*
 * Draws a debug overlay for playing stored replays and for changing speed, detail level and
 * preview prefabs. Replays are read once at the start, and a click hands a copy to PlayReplay,
 * which plays it, on success asks for the world again, and then waits for home. The _cityLoaded
 * flag links the two sides: it is cleared when playback begins and set once home is back, and in
 * between the switches and the replay list do not respond. With m_singleAttack on, a generated
 * deployment around the map edge replaces the recorded one.
 */
#include "debug/battles/FakeSceneReplayStarter.h"

#include "app/managers/BlurScreenManager.h"
#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "app/signals/SyncSignals.h"
#include "config/GlobalConstants.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Screen.h"
#include "model/modifiers/ModifierValues.h"
#include "render/pools/LookCamera.h"
#include "render/pools/ObjectsPool.h"
#include "render/quality/PerformanceMonitor.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"
#include "views/battle/BattleMapView.h"

namespace orvanta {

static const GuiStyle blackText{.TextColor = {0, 0, 0, 1}, .Centered = true};

static Handle<Texture> PlainTexture(Color color) {
    const Handle<Texture2D> texture = Texture2D::Make(1, 1);
    texture->SetPixels({&color, 1});
    return texture;
}

FakeSceneReplayStarter::~FakeSceneReplayStarter() = default;

void FakeSceneReplayStarter::OnStart() {
    m_greenVoidTexture = PlainTexture({0, 1, 0, 1});
    m_redVoidTexture = PlainTexture({1, 0, 0, 1});
    if (const Value file = ReadText("Tests/replays"); file.AsDictionary())
        _replays = (*file.AsDictionary())["Replays"].AsList();
    OfferReplaysAtHome(DestroyToken()).Forget();
}

Task<> FakeSceneReplayStarter::OfferReplaysAtHome(CancellationToken token) {
    co_await WaitForHome(token);
    _cityLoaded = true;
}

void FakeSceneReplayStarter::ReturnHomeButtonClicked() {
    // Time left stopped is resumed here, since the flag would otherwise carry over into the next
    // replay.
    if (_serverTimeStoped) ToggleServerTime();
    OfferReplaysAtHome(DestroyToken()).Forget();
}

void FakeSceneReplayStarter::OnGui() {
    const bool isReplay = Holder::AppGlobalState->AppState == AppState::Replay;
    if (!_cityLoaded && !isReplay) return;
    DrawSwitches();
    DrawBattleControls();
    if (_cityLoaded && !isReplay && m_showFakeAttack && _replays) DrawReplays();
}

bool FakeSceneReplayStarter::Switch(int32_t place, std::string_view text, bool isGreen) {
    GuiStyle style = blackText;
    style.Background = isGreen ? m_greenVoidTexture : m_redVoidTexture;
    // The button is drawn before the flag is tested, so it stays visible but ignores clicks while
    // _cityLoaded is false.
    return Gui::Button({120.0f * static_cast<float>(place), 0, 120, 50}, text, style) && _cityLoaded;
}

void FakeSceneReplayStarter::DrawSwitches() {
    const bool isPreview = ObjectsPool::instance().ReplacePrefabsFromPreviewFolder();
    if (Switch(0, isPreview ? "Preview On" : "Preview Off", !isPreview)) {
        ObjectsPool::instance().SetReplacePrefabsFromPreviewFolder(!isPreview);
        App::ResetObjectsPool = true;
        Holder::Signals->Fire(RestartAppSignal{});
        if (Holder::AppGlobalState->AppState == AppState::Battle)
            Holder::App->ReReceiveLastResponse(/*lastNeedWorld=*/false, /*lastOpponent=*/false);
    }
    if (Switch(1, m_singleAttack ? "Mass Battle Off" : "Mass Battle On", !m_singleAttack))
        m_singleAttack = !m_singleAttack;
    if (Switch(2, m_showFakeAttack ? "Hide Replays" : "Show Replays", m_showFakeAttack))
        m_showFakeAttack = !m_showFakeAttack;
}

void FakeSceneReplayStarter::DrawBattleControls() {
    const auto button = [](std::string_view text, float fromRight, float width = Width) {
        const auto right = static_cast<float>(Screen::Width()), bottom = static_cast<float>(Screen::Height());
        return Gui::Button({right - fromRight, bottom - Height - Padding, width, Height}, text, blackText);
    };
    if (button("Stop Server Time", 5 * Width + 180, 2 * Width)) ToggleServerTime();
    if (button("Look camera", 7.3f * Width + 203)) {
        if (auto* camera = SceneObject::FindComponent<LookCamera>(Search::WithInactive))
            camera->Enable(SceneObject::Find("6001.1(Clone)"));
    }
    if (button("Pause", 6.2f * Width + 192)) {
        AppGlobalState& state = *Holder::AppGlobalState;
        const int32_t speed = state.Speed();
        // Only a running speed is remembered: from 10 the first press stores 10 and sets 0, and
        // the next press brings 10 back.
        if (speed > 0) _speedBeforeZero = speed;
        state.SetSpeed(speed > 0 ? 0 : _speedBeforeZero);
    }
    for (int32_t status = PerformanceStatus::High; status <= PerformanceStatus::Low; ++status) {
        if (!button("Lod" + std::to_string(status), 3 * Width + 160 - static_cast<float>(status) * (Width + Padding)))
            continue;
        Holder::PerformanceMonitor->ChangeStatusInUpdateStatus = false;
        Holder::PerformanceMonitor->SetCurrentStatus(status);
    }
}

void FakeSceneReplayStarter::ToggleServerTime() {
    BattleMapView* view = Holder::AppViews->BattleMapView();
    // Without a view nothing is paused or resumed, so the flag is left as it is.
    if (!view) return;
    if (_serverTimeStoped)
        view->ResumeReplayTESTONLY();
    else
        view->PauseReplayTESTONLY();
    _serverTimeStoped = !_serverTimeStoped;
}

void FakeSceneReplayStarter::DrawReplays() {
    for (int32_t i = 0; i < _replays->Count(); ++i) {
        const Value* name = FindPath((*_replays)[i].AsDictionary(), {"system", "name"});
        // Four buttons to a row: index 5 goes to column 1 of row 1, both counted from 0.
        const auto column = static_cast<float>(i % 4), row = static_cast<float>(i / 4);
        const Rect place{Left + column * (Width + Padding), Top + Height + row * (Height + Padding), Width, Height};
        // PlayReplay writes into the response, so it gets a deep copy and the stored replay can be
        // played again unchanged.
        if (Gui::Button(place, name && !name->ToText().empty() ? name->ToText() : std::to_string(i + 1), blackText))
            PlayReplay(SyncData::FromValue((*_replays)[i].DeepCopy()), DestroyToken()).Forget();
    }
}

Task<> FakeSceneReplayStarter::PlayReplay(Ref<SyncData> response, CancellationToken token) {
    // Leaves before _cityLoaded is cleared, so an unusable replay does not block the overlay.
    if (!response || !response->system) co_return;
    _cityLoaded = false;
    response->system->replay_length = ReplayLength;
    response->system->session_id = "new_session";
    const DeployUnitsParametersTesting marines{.UnitClassNamePref = "10",
                                               .DeployInterval = 500,
                                               .IntervalBetweenDifferentLevelsUnitsDeploy = 20000,
                                               .DeployXYInterval = 40};
    if (m_singleAttack) response->deployed_units = CreateDeploys(50000, {&marines, 1});
    if (co_await Play(response, token)) {
        Holder::AppViews->DisableViews();
        Holder::BlurScreenManager->SetBlurScreen(GlobalConstants::LoadingTextStrings::Loading, /*showButton=*/false,
                                                 /*isScan=*/false);
        // One frame passes before the request, so the blur screen set above can be drawn first.
        co_await Frame::Next(token);
        Holder::App->SendNeedWorldRequest(/*loadActionsFromDisc=*/false, /*tellAboutSavedCommands=*/false).Forget();
    }
    // Reached whether or not playback succeeded, otherwise the switches would stay dead.
    co_await OfferReplaysAtHome(token);
}

// Walks the four edges of a square centred on (0, 0) and takes a cell every step. Were MapOffset
// 43, low would be -20 and high 20, and a step of 40 would leave just the four corners.
static std::vector<Int2> CellsAroundTheMap(int32_t step) {
    const int32_t low = (3 - std::abs(MapGeometry::MapOffset)) / 2, high = -low;
    std::vector<Int2> cells;
    const auto walk = [&](Int2 start, Int2 direction) {
        // A step below 1 counts as 1, otherwise the loop would never end.
        for (int32_t way = 0; way <= high - low; way += std::max(step, 1)) {
            const Int2 cell(start.x + direction.x * way, start.y + direction.y * way);
            // A corner can end one edge and start the next, and it must be taken only once.
            if (std::ranges::none_of(cells, [&](const Int2& used) { return Int2::Equals(used, cell); }))
                cells.push_back(cell);
        }
    };
    walk({high, low}, {0, 1});
    walk({high, high}, {-1, 0});
    walk({low, high}, {0, -1});
    walk({low, low}, {1, 0});
    return cells;
}

Ref<Dictionary> FakeSceneReplayStarter::CreateDeploys(int32_t intervalBetweenClasses,
                                                      std::span<const DeployUnitsParametersTesting> parameters) {
    const auto deploys = New<Dictionary>();
    int32_t at = 0;
    for (const DeployUnitsParametersTesting& units : parameters) {
        for (int32_t level = units.MinUnitLevel; level <= units.MaxUnitLevel; ++level) {
            // Levels are padded to two digits when the highest is 10 or more: prefix 10 gives 1001
            // for level 1 and 1010 for level 10.
            const std::string code =
                units.UnitClassNamePref + (units.MaxUnitLevel >= 10 && level <= 9 ? "0" : "") + std::to_string(level);
            deploys->Add(code, New<List>());
            for (const Int2& cell : CellsAroundTheMap(units.DeployXYInterval)) {
                (*deploys)[code].AsList()->Add(rules::Record({{"at", at}, {"x", cell.x}, {"y", cell.y}}));
                at += units.DeployInterval;
            }
            // The last cell already added a DeployInterval, which is taken back here. With 500,
            // 20000 and four cells the times are 0 to 1500, and the next level starts at 2000 +
            // 19500 = 21500, which is 20000 after the last cell.
            at += units.IntervalBetweenDifferentLevelsUnitsDeploy - units.DeployInterval;
        }
        // In the same way the gap between levels is swapped for the one between classes: 21500 +
        // 30000 = 51500, which is 50000 after that cell.
        at += intervalBetweenClasses - units.IntervalBetweenDifferentLevelsUnitsDeploy;
    }
    return deploys;
}

static const Registered<FakeSceneReplayStarter> registered;

} // namespace orvanta
