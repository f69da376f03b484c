#pragma once

#include "views/base/BuildingsHighlight.h"

namespace orvanta {

class Dictionary;
class GameCamera;
class LibModel;
class MapObject;
enum class CameraMode : int32_t;

// Whenever the player's eye returns to his base, it marks the buildings that carry a module for a few seconds.
class ModulesHighlight : public RefCounted {
public:
    enum class ModulesType : int32_t { AvailableForInstall = 0, HasInstalledModules = 1 };
    using MapObjects = std::map<int32_t, Ref<MapObject>>;
    static constexpr int32_t CHECKS_PER_FRAME = 10; // dry runs that fail, for one building

    ModulesHighlight(const MapObjects* mapObjects, LibModel& libModel, GameCamera& gameCamera,
                     BuildingsHighlight& highlighter);
    ~ModulesHighlight() override;

    void Start();
    void Dispose();
    Task<> ShowModulesNotification();
    void Clear();
    void DisableHighlightForBuilding(int32_t mapId); // for as long as this object lives

    static Task<std::vector<int32_t>> GetMapObjectsByModulesType(Ref<Dictionary> world, ModulesType type,
                                                                 CancellationToken token);
    static bool CanUpgradeModule(int32_t mapId);

private:
    void GameCameraOnCameraModeChanged(CameraMode mode);
    BuildingsHighlight::Items CollectItemsToHighlight(const std::vector<int32_t>& mapIds) const;
    std::optional<BuildingsHighlight::Item> GetItemByMapId(int32_t mapId) const;

    Handle<BuildingsHighlight> _highlighter;
    LibModel& _libModel;
    Handle<GameCamera> _gameCamera;
    const MapObjects& _mapObjects;
    std::vector<int32_t> _disabledMapIds;
    RunSlot _cancellationTokenSource;
};

} // namespace orvanta
