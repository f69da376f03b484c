/*
 * Moves the home view between campaign maps and adds test rows for missions and zerg progress. Map
 * changes run as a coroutine: the camera switches first, then the home view enters its mode.
 * Mission rows are prepared when the menu is built, by joining the configured missions to the
 * asteroids on the map through their campaign id. Experience goes through an action that is
 * processed before the game restarts.
 */
#include "debug/console/DebugTool.h"
#include "app/managers/BlurScreenManager.h"
#include "app/root/AppViews.h"
#include "battle/asteroids/Asteroid.h"
#include "battle/buildings/GeneticLabBuilderMapObject.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugMenu.h"
#include "engine/base/text/Format.h"
#include "model/rules/LibProcessor.h"
#include "sync/commands/ProductionActions.h"
#include "sync/commands/RaidActions.h"
#include "views/base/BuilderMapView.h"
#include "visuals/camera/CameraModeChangeHelper.h"
#include "visuals/campaign/RuzozCampaignObjectsController.h"

namespace orvanta {

// The arguments are taken by value, since the coroutine goes on after the click handler has
// returned. enter is a plain function pointer, so the lambdas passed for it cannot capture.
static Task<> SwitchMap(CameraMode camera, void (*enter)(BuilderMapView& home), Callback<void()> done) {
    const Handle<BuilderMapView> home = Holder::AppViews->CityMapView();
    if (!home) co_return;
    co_await Holder::CameraModeChangeHelper->SwitchGameCameraMode(camera, {});
    // The view can disappear while the camera switches, so the handle is tested again. In that
    // case neither enter nor done runs.
    if (!home) co_return;
    enter(*home);
    done();
}

void DebugTool::AddCampaignpreviewMenu() {
    constexpr std::string_view menu = DebugMenu::CampaignPreviewMenu;
    AddButton(menu, "Show Ruzoz Asteroids Map", [this] {
        // The debug form closes at the end of the switch, through done. The two rows below pass no
        // callback and leave the form open.
        SwitchMap(CameraMode::RuzozAsteroids, [](BuilderMapView& home) { home.EnterRuzozCampaignMode(); },
                  {this, &DebugTool::CloseForm})
            .Forget();
    });
    AddButton(menu, "Show Asteroids Map", [] {
        SwitchMap(CameraMode::Asteroids, [](BuilderMapView& home) { home.EnterCampaignMode().Forget(); }, {}).Forget();
    });
    AddButton(menu, "Return To Game", [] {
        SwitchMap(CameraMode::Normal, [](BuilderMapView& home) { home.BackToMainBuilderMode(); }, {}).Forget();
    });
    AddButton(menu, "Complete campaign", [this] { RunAndRestart("debug_complete_zerg_campaign"); });
}

// The asteroid of each campaign; of several the last.
static OrderedMap<int32_t, int32_t> ZergAsteroidsByCampaign(const BuilderMapView& home) {
    OrderedMap<int32_t, int32_t> asteroids;
    for (const Ref<MapObject>& asteroid : home.Asteroids) {
        // Asteroids of other kinds share the list and are passed over.
        if (!dynamic_cast<const ZergAsteroid*>(asteroid.get())) continue;
        const Dictionary* item = Holder::ConfigQueryHelpers->GetConfigItemByCode(asteroid->Code());
        const int32_t campaign = DictionaryUtils::GetIntOrDefault(item, "campaign_id", 0);
        // 0 stands for no campaign and is never stored, so a mission without a campaign id finds
        // no asteroid later on.
        if (campaign != 0) asteroids.Set(campaign, asteroid->ObjectId());
    }
    return asteroids;
}

static void ScanMission(int32_t mission, int32_t asteroidId) {
    // The loading screen covers the view before the request goes out.
    Holder::BlurScreenManager->SetBlurScreen(GlobalConstants::LoadingTextStrings::Loading, /*showButton=*/false,
                                             /*isScan=*/false);
    const auto scan = New<ScanAction>(/*pvp=*/0, std::nullopt, /*check_shield=*/1, /*hijack_mode=*/false);
    // Both parameters have to be added before RealRun.
    scan->AddParameter("mission", mission);
    scan->AddParameter("asteroid_id", asteroidId);
    scan->RealRun();
}

void DebugTool::AddRuzozCampaignPreviewMenu() {
    const BuilderMapView* home = Home();
    const Dictionary* missions = Holder::ConfigLoader->Value({"campaign_missions"}).AsDictionary();
    if (!home || !missions) return;
    // A snapshot of the map taken while the menu is built; the rows do not follow later changes.
    const OrderedMap<int32_t, int32_t> asteroids = ZergAsteroidsByCampaign(*home);
    for (const auto& [key, value] : *missions) {
        const Dictionary* mission = value.AsDictionary();
        const int32_t code = DictionaryUtils::GetIntOrDefault(mission, "code", 0);
        const int32_t* asteroid = asteroids.Find(DictionaryUtils::GetIntOrDefault(mission, "campaign_id", 0));
        // A row needs both an asteroid and a code. If campaign 3 has asteroid 12, mission 7 of
        // that campaign scans with 7 and 12, while a mission of a campaign without an asteroid is
        // left out.
        if (!asteroid || code == 0) continue;
        // The id is copied out, because the pointer leads into a map that ends with this method.
        AddButton(DebugMenu::RuzozCampaignPreviewMenu, Format("Mission {0}", code), [this, code, id = *asteroid] {
            CloseForm();
            ScanMission(code, id);
        });
    }
}

void DebugTool::AddUnitExp(int32_t amount) {
    const Ref<GeneticLabBuilderMapObject> lab = Home() ? Home()->GeneticLabZergBuilding : nullptr;
    // The lab is tested first, since its code and id go into the action. If the action fails there
    // is no restart.
    if (!lab || !New<AddUnitExpAction>(lab->Code(), lab->ObjectId(), amount)->ExecuteAction()) return;
    // Has to come before the restart, so that the added experience is processed first.
    Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    Restart();
}

void DebugTool::ComposeRuzozSection() {
    constexpr std::string_view menu = DebugMenu::Ruzoz;
    AddButton(menu, "Blackhole/insector next day", [this] { RunAndRestart("debug_update_zerg_campaign_state"); });
    // The first pair fixes the type for the bare braces after it. Each handler keeps its own copy
    // of the amount.
    for (const auto& [label, amount] : {std::pair("Add 999 unit exp", 999),
                                        {"Add 9999 unit exp", 9999},
                                        {"Add 49999 unit exp", 49999},
                                        {"Add 99999 unit exp", 99999},
                                        {"Add 50000 unit exp", 50000},
                                        {"Add 500000 unit exp", 500000}})
        AddButton(menu, label, [this, amount = amount] { AddUnitExp(amount); });
    AddButton(menu, "Go to ZergBase", [] {
        BuilderMapView* home = Home();
        if (!home) return;
        // Not awaited, so the sound below does not wait for the base to be entered.
        home->EnterRuzozBaseMode().Forget();
        RuzozCampaignObjectsController::PlayZergCompaingEnterSound();
    });
}

} // namespace orvanta
