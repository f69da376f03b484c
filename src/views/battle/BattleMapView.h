#pragma once

#include "engine/base/Container.h"
#include "views/map/MapView.h"

namespace orvanta {

class ISimulatedBattle;
class LibModel;
class PrewarmBattleMapViewLoader;

class BattleMapView : public MapView {
public:
    BattleMapView();
    ~BattleMapView() override;
    void Construct(Factory<PrewarmBattleMapViewLoader, Ref<ILandSkinHelper>>& prewarmLoaderFactory, LibModel& libModel);
    std::shared_ptr<IPrewarmLoader> GetPrewarmLoader() override;
    Ref<ILandSkinHelper> GetLandSkinHelper() override;
    Task<> Init() override;
    Task<PrepareFirstToolResult> PrepareFirstTool(Token token) override;
    Task<> CreateObjectsCleanHelper(Token token) override;
    Ref<ISimulatedBattle> Simulation(); // for development: what a run may do to this battle
    void Dispose();
    bool BattleBegan() const;
    bool BattleIsRunning() const;
    int32_t MissionCode() const; // 0: no mission
    bool PVP = false;            // against another player
    int32_t GetAttackerShipSkinCode() const;

private:
    Factory<PrewarmBattleMapViewLoader, Ref<ILandSkinHelper>>* _prewarmLoaderFactory = nullptr;
    LibModel* _libModel = nullptr;
    Ref<ILandSkinHelper> _landSkinHelper;
    std::shared_ptr<IPrewarmLoader> _prewarmLoader; // the last one
};

} // namespace orvanta
