#pragma once

#include "engine/scene/assets/AssetCatalogue.h"
#include "render/managers/SubsystemMgrBase.h"

namespace orvanta {

class BoostPropHolder;
class MapObject;

// The glow of boosted buildings: a further material on their renderers fades in, pulses and fades out.
class BoostGameObjectRenderMgr : public SubsystemMgrBase<BoostGameObjectRenderMgr> {
public:
    static constexpr std::string_view BOOST_PROP_HOLDER_PATH_NAME = "Other/BoostPropHolder";

    BoostGameObjectRenderMgr();
    ~BoostGameObjectRenderMgr() override;

    void RegisterMapObject(MapObject& object, bool withFadeIn);
    void UnregisterMapObject(MapObject& object, bool withFadeout);
    void ClearAll();
    void BoostUpdate(float deltaTime);

protected:
    Task<> OnAfterInitAsync() override;

private:
    class BoostHelpInfo;

    AssetLoad<Handle<BoostPropHolder>> _load; // It keeps the asset.
    Handle<BoostPropHolder> _propHolder;
    std::unordered_map<const MapObject*, std::unique_ptr<BoostHelpInfo>> _boostHelperHashtable;
    RunSlot _updates;
};

} // namespace orvanta
