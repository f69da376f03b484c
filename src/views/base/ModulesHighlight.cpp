/*
 * Finds the buildings in the world whose slot_1 is filled and marks them through the highlighter
 * for five seconds. Start and the camera's change to Normal each begin a run of
 * ShowModulesNotification, which searches the map section, turns the ids into highlight items and
 * later hands over an empty list. Runs take their token from the one slot that Clear cancels, so
 * leaving Normal mode or calling Dispose stops a run at its next wait. The static functions judge
 * what is possible by dry runs of the commands.
 */
#include "views/base/ModulesHighlight.h"

#include "battle/objects/MapObject.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Strings.h"
#include "model/world/LibModel.h"
#include "sync/commands/BuildingActions.h"
#include "sync/commands/InventoryActions.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

namespace {

constexpr float SecondsShown = 5;

bool WouldSucceed(const Ref<ActionBase>& action) {
    return action->DryRun().empty();
}

const Dictionary* CardItemOf(const Dictionary& world, std::string_view cardId) {
    return StaticDependenciesHolder::ConfigQueryHelpers->GetConfigCardByCode(
        DictionaryUtils::Get(world, "cards", cardId, "code"));
}

// The classes of the cards that are activated and not installed, by the class of the building that they fit.
OrderedMap<int32_t, std::vector<int32_t>> FreeCardsByTarget(const Dictionary& world, const Dictionary& cards) {
    OrderedMap<int32_t, std::vector<int32_t>> byTarget;
    for (const auto& [id, record] : cards) {
        if (DictionaryUtils::Get(cards, id, "activated") == 0 || DictionaryUtils::Get(cards, id, "map_id") != 0)
            continue;
        const Dictionary* card = CardItemOf(world, id);
        // A free card with attach_target 5 and class_id 40 adds 40 to the list under 5. Two cards
        // of one class add it twice, and missing values count as 0.
        byTarget[DictionaryUtils::GetIntOrDefault(card, "attach_target", 0)].push_back(
            DictionaryUtils::GetIntOrDefault(card, "class_id", 0));
    }
    return byTarget;
}

// Stops at the first class that a dry run accepts. False can also mean that the token was
// cancelled, so the caller has to check the token itself. The list is taken by value so that it
// lives on in the coroutine across the waits.
Task<bool> CanInstallAny(int32_t mapId, std::vector<int32_t> cardClasses, CancellationToken token) {
    int32_t failures = 0;
    for (const int32_t cardClass : cardClasses) {
        if (WouldSucceed(New<SetObjModule>(mapId, cardClass, /*slot=*/1))) co_return true;
        // With 25 classes that all fail, it waits for a frame after the 10th and the 20th.
        if (++failures % ModulesHighlight::CHECKS_PER_FRAME == 0 && co_await Frame::Next(token).Quietly()) break;
    }
    co_return false;
}

} // namespace

// The model and the map of objects are kept by reference, so both must outlive this object, and
// mapObjects must not be null.
ModulesHighlight::ModulesHighlight(const MapObjects* mapObjects, LibModel& libModel, GameCamera& gameCamera,
                                   BuildingsHighlight& highlighter)
    : _highlighter(&highlighter)
    , _libModel(libModel)
    , _gameCamera(&gameCamera)
    , _mapObjects(*mapObjects) {}

ModulesHighlight::~ModulesHighlight() = default;

void ModulesHighlight::Start() {
    ShowModulesNotification().Forget();
    _gameCamera->CameraModeChanged.Add(this, &ModulesHighlight::GameCameraOnCameraModeChanged);
}

void ModulesHighlight::Dispose() {
    if (_gameCamera) _gameCamera->CameraModeChanged.Remove(this, &ModulesHighlight::GameCameraOnCameraModeChanged);
    Clear();
}

void ModulesHighlight::Clear() {
    // The run is cancelled before the marks go, or it could put them back when it wakes up.
    _cancellationTokenSource.Cancel();
    if (_highlighter) _highlighter->RemoveAll();
}

void ModulesHighlight::DisableHighlightForBuilding(int32_t mapId) {
    _disabledMapIds.push_back(mapId);
    _highlighter->HideInstantly(mapId);
}

void ModulesHighlight::GameCameraOnCameraModeChanged(CameraMode mode) {
    if (mode == CameraMode::Normal)
        ShowModulesNotification().Forget();
    else
        Clear();
}

Task<> ModulesHighlight::ShowModulesNotification() {
    const CancellationToken token = _cancellationTokenSource.Restart();
    const std::vector<int32_t> ids =
        co_await GetMapObjectsByModulesType(_libModel.world, ModulesType::HasInstalledModules, token);
    // A cancelled search may return just part of the ids, so they are dropped.
    if (token.IsCancelled()) co_return;
    const BuildingsHighlight::Items items = CollectItemsToHighlight(ids);
    if (co_await Frame::Next(token).Quietly()) co_return;
    co_await _highlighter->RefreshList(items, token);
    if (co_await Frame::Delay(SecondsShown, TimeKind::Game, token).Quietly()) co_return;
    co_await _highlighter->RefreshList({}, token);
}

Task<std::vector<int32_t>> ModulesHighlight::GetMapObjectsByModulesType(Ref<Dictionary> world, ModulesType type,
                                                                        CancellationToken token) {
    std::vector<int32_t> found;
    const Dictionary* map = DictionaryUtils::GetSection(world.get(), {"map"});
    const Dictionary* cards = DictionaryUtils::GetSection(world.get(), {"cards"});
    if (!map || !cards) co_return found;
    // Grouped into plain numbers before the first wait, so the cards section is not read again
    // afterwards.
    const auto freeCards = FreeCardsByTarget(*world, *cards);
    // The list is copied because commands may add objects while the search waits.
    const Ref<Dictionary> buildings = map->Copy();
    for (const auto& [id, record] : *buildings) {
        const std::optional<int32_t> mapId = Strings::ParseInt(id);
        const int32_t code = DictionaryUtils::Get(*buildings, id, "code");
        if (!mapId || code == 0) continue;
        // The slot holds the id of a card, and 0 means that it is empty.
        const bool hasModule = DictionaryUtils::Get(*buildings, id, "slot_1") >= 1;
        if (type == ModulesType::HasInstalledModules) {
            if (hasModule) found.push_back(*mapId);
        } else if (!hasModule) {
            const Dictionary* item = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(code);
            const int32_t classId = DictionaryUtils::GetIntOrDefault(item, "class_id", 0);
            if (co_await CanInstallAny(*mapId, freeCards.Get(classId, {}), token)) found.push_back(*mapId);
            if (token.IsCancelled()) break;
        }
    }
    co_return found;
}

// Follows the id in slot_1 to the card's record, and its code to the class that the dry run needs.
// It is static, so it takes the world from the shared model.
bool ModulesHighlight::CanUpgradeModule(int32_t mapId) {
    const Dictionary& world = *StaticDependenciesHolder::LibModel->world;
    const int32_t slot = DictionaryUtils::Get(world, "map", IntKey(mapId), "slot_1");
    if (slot == 0) return false;
    const int32_t cardClass = DictionaryUtils::GetIntOrDefault(CardItemOf(world, IntKey(slot)), "class_id", 0);
    return WouldSucceed(New<UpgradeCardAction>(cardClass));
}

BuildingsHighlight::Items ModulesHighlight::CollectItemsToHighlight(const std::vector<int32_t>& mapIds) const {
    BuildingsHighlight::Items items;
    for (const int32_t mapId : mapIds) {
        if (std::ranges::find(_disabledMapIds, mapId) != _disabledMapIds.end()) continue;
        if (const auto item = GetItemByMapId(mapId)) items.push_back(*item);
    }
    return items;
}

std::optional<BuildingsHighlight::Item> ModulesHighlight::GetItemByMapId(int32_t mapId) const {
    const auto found = _mapObjects.find(mapId);
    // An id from the world may have no object in the view; it is then left out of the list.
    if (found == _mapObjects.end()) return std::nullopt;
    return BuildingsHighlight::Item{mapId, found->second->Width(), found->second->GetFixedPosition()};
}

} // namespace orvanta
