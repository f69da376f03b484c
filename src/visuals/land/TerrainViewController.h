#pragma once

#include "app/root/AppGlobalState.h"
#include "engine/scene/Component.h"

namespace orvanta {

class BackPlateDescHolder;
class LightingDescriptionHolder;

// The root of a land. It switches what stands on the land between base and battle, and shows which places are taken.
class TerrainViewController : public Component {
public:
    TerrainViewController();
    ~TerrainViewController() override;

    Handle<SceneObject> MarkerStartPoint, BattleGroup, BuilderGroup;
    Handle<SceneObject> AuroraPlaceOn, AuroraPlaceOn_AO, AuroraPlaceOff, AuroraPlaceOff_AO;
    Handle<SceneObject> BuilderCargoShipPlaceOn, BuilderCargoShipPlaceOn_AO, BuilderCargoShipPlaceOff,
        BuilderCargoShipPlaceOff_AO;
    Handle<SceneObject> BattleCargoShipPlaceOn, BattleCargoShipPlaceOn_AO, BattleCargoShipPlaceOff,
        BattleCargoShipPlaceOff_AO;
    Handle<Transform> ChristmasTreeCargoShipPlaceOn, ChristmasTreeCargoShipPlaceOff;

    void Instantiate(); // Every place starts in its unavailable look.
    virtual void Release() {}
    void OnFrame() override;
    void OnAuroraAvailableChange(bool available);
    void OnCargoShipAvailableChange(bool available);
    void SetupMarkerStartPoint(bool enable);
    void SetParticlesActive(bool isActive);
    BackPlateDescHolder* BackplatesDescription() const;     // none: the default
    LightingDescriptionHolder* LightingDescription() const; // none: the default

protected:
    // Both run only when the application's state has changed.
    virtual void UpdateImpl() {}
    virtual void OnStateChangeImpl(AppState state) {}

private:
    void OnStateChange(AppState state);

    std::vector<Handle<SceneObject>> _particles;
    Handle<BackPlateDescHolder> _backplatesDescription;
    Handle<LightingDescriptionHolder> _lightingDescription;
    AppState _lastState = AppState::Loading;
    bool _lastAvailableAurora = false, _lastAvailableCargoShip = false;

    BOOST_DESCRIBE_CLASS(TerrainViewController, (Component),
                         (MarkerStartPoint, BattleGroup, BuilderGroup, AuroraPlaceOn, AuroraPlaceOn_AO, AuroraPlaceOff,
                          AuroraPlaceOff_AO, BuilderCargoShipPlaceOn, BuilderCargoShipPlaceOn_AO,
                          BuilderCargoShipPlaceOff, BuilderCargoShipPlaceOff_AO, BattleCargoShipPlaceOn,
                          BattleCargoShipPlaceOn_AO, BattleCargoShipPlaceOff, BattleCargoShipPlaceOff_AO,
                          ChristmasTreeCargoShipPlaceOn, ChristmasTreeCargoShipPlaceOff),
                         (), (_particles, _backplatesDescription, _lightingDescription))
};

} // namespace orvanta
