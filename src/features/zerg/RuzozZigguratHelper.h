#pragma once

#include "core/tasks/OneByOne.h"
#include "engine/base/tasks/Cancellation.h"
#include "features/zerg/UnitOnZiggurat.h"

namespace orvanta {

class Scene;
class SignalBus;
class Ziggurat_ZergFeedSignal;
class Ziggurat_ZergSelectedSignal;

// The chosen zerg stands on the ziggurat, and kills what it is fed: one unit after the other.
class SacrificeHelper {
public:
    SacrificeHelper(int32_t zergClassId, int32_t zergCode);
    ~SacrificeHelper();
    void AddUnitToSacrifice(int32_t unitClassId, int32_t unitCode, Vector3 unitPosition);

private:
    using Unit = Ref<UnitOnZigguratVisualHelper_Sacrifice>;
    using LoadResult = UnitOnZigguratVisualHelperBase::LoadVisualResultType;
    void OnZergLoadCompliteHandler(LoadResult result);
    void OnUnitLoadCompliteHandler(const Unit& unit, LoadResult result);
    void OnHuntCompliteActionHandler();
    void Process();
    void OnCompliteDeathAnimationActionHandler(const Unit& unit);

    RunSlot _lifetime;
    const CancellationToken _lifetimeToken = _lifetime.Restart();
    const Ref<UnitOnZigguratVisualHelper_Zerg> _zerg;
    std::vector<Unit> _unitsToSacrifice, _readyToSacrifice; // the second: there, and not yet hunted
    bool _zergVisualExist = false, _zergHuntNow = false;
};

class RuzozZigguratHelper { // The ziggurat is a scene that takes the place of the zerg base.
public:
    static constexpr std::string_view ZergZigguratScenePath = "Scenes/Game/ZergZiggurat";

    explicit RuzozZigguratHelper(SignalBus& signalBus);
    ~RuzozZigguratHelper();
    Task<> LoadZergZigguratAsync(CancellationToken token);
    Task<> UnloadZergZigguratAsync();

private:
    Task<> Load(CancellationToken token);
    Task<> Unload();
    void Listen(bool listen);
    void OnZergSelected(const Ziggurat_ZergSelectedSignal& signal);
    void OnZergFed(const Ziggurat_ZergFeedSignal& signal);

    SignalBus& _signalBus;
    OneByOne _changes;
    Handle<Scene> _scene;
    std::unique_ptr<SacrificeHelper> _sacrificeHelper; // while a zerg is chosen
};

} // namespace orvanta
