/*
 * Replaces the world on screen with a generated one that shows buildings, and can also load and
 * show all units. The preview functions choose classes and offsets, PreviewMap turns them into a
 * world, and LoadPreviewWorld passes that off as the last server response, which the app then
 * receives again. From then on the sync queue stays paused, as nothing here resumes it.
 */
#include "debug/console/DebugTool.h"
#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "assets/prewarm/PrewarmDataHolder.h"
#include "assets/resources/ResourcesManager.h"
#include "config/ClassIds.h"
#include "config/ConfigLoader.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugMenu.h"
#include "debug/sections/PreviewMap.h"
#include "model/world/LibModel.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SyncData.h"

namespace orvanta {

void DebugTool::LoadPreviewWorld(const PreviewMap::Levels& levels, const PreviewMap::Offsets& offsets) {
    CloseForm();
    PreviewMap map(*Holder::ConfigQueryHelpers);
    // The player's current world is the input here, so this must run before the last response is
    // replaced.
    const Ref<Dictionary> world = map.GenerateMapForPreview(*Holder::LibModel->world, levels, offsets);
    world->Set("preview", true);
    Holder::SyncQueue->Set__DebugPause(true); // No command of this world may reach the server.
    // The order matters: the queue is already paused, and the response must hold the new world
    // before the app is told to receive it again.
    Holder::AppGlobalState->LastResponse->world = world;
    Holder::App->ReReceiveLastResponse(/*lastNeedWorld=*/false, /*lastOpponent=*/false);
}

// Some units are downloaded only when an army has them.
static Task<> ShowUnits(CancellationToken token) {
    // The keys of the "units" section double as catalogue labels. Without that section the list
    // stays empty, and the units are still shown after the call.
    std::vector<std::string> codes;
    const Value units = Holder::ConfigLoader->Value({"units"});
    if (units.AsDictionary())
        for (const auto& [code, unit] : *units.AsDictionary()) codes.push_back(code);
    co_await Holder::ResourcesManager->CatalogPrewarmLabelsAsync(std::move(codes), MapState::Both, token);
    // After a cancelled load the units are not shown.
    if (!token.IsCancelled()) Holder::App->OnShowUnits();
}

using Class = GlobalConstants::ObjectsClassIds;

void DebugTool::LoadPreview1() {
    // Passes no offsets of its own, unlike LoadPreview3.
    LoadPreviewWorld(PreviewMap(*Holder::ConfigQueryHelpers)
                         .AllLevels({Class::CommandCenter, Class::UraniumReactor, Class::UraniumCollector,
                                     Class::MineralExtractor, Class::MineralStorage, Class::GoldOreExtractor,
                                     Class::GoldOreStorage, Class::Cannon, Class::LaserTower}));
}

void DebugTool::LoadPreview3() {
    // Offsets are keyed by number, so 50100 gets Int2(2, 4). They travel unchanged through
    // LoadPreviewWorld to the map generator.
    const PreviewMap::Offsets offsets{
        {50100, Int2(2, 4)}, {60101, Int2(2, 0)}, {60102, Int2(2, 0)}, {60103, Int2(2, 2)}, {60104, Int2(2, 2)},
        {60105, Int2(2, 2)}, {60106, Int2(2, 2)}, {60107, Int2(2, 2)}, {60108, Int2(2, 4)}, {60109, Int2(2, 4)},
        {60110, Int2(2, 6)}, {50201, Int2(2, 4)}, {50200, Int2(2, 2)}, {90301, Int2(4, 4)}, {90302, Int2(4, 4)},
        {90303, Int2(4, 6)}, {90304, Int2(4, 6)}};
    LoadPreviewWorld(PreviewMap(*Holder::ConfigQueryHelpers)
                         .AllLevels({Class::Factory, Class::MilitaryBase, Class::UnitsLab, Class::Aurora}),
                     offsets);
}

void DebugTool::AddPreviewMenu() {
    constexpr std::string_view menu = DebugMenu::PreviewMenu;
    // The token is fetched at the press, not while the menu is being built.
    AddButton(menu, "ALL UNITS", [this] { ShowUnits(ToolCancellationToken()).Forget(); });
    AddButton(menu, "Show Preview1", {this, &DebugTool::LoadPreview1});
    AddButton(menu, "Show Preview3", {this, &DebugTool::LoadPreview3});
    AddSwitch(menu, "Show Bubbles in Preview", SHOW_HP_IN_PREVIEW);
}

} // namespace orvanta
