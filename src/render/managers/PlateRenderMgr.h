#pragma once

#include "core/values/Int2.h"
#include "engine/base/OrderedMap.h"
#include "engine/draw/Mesh.h"
#include "engine/scene/DataAsset.h"
#include "render/managers/SubsystemMgrBase.h"

namespace orvanta {

class MapObject;
class MergedMesh;

class WavePlatePropHolder : public DataAsset {
public:
    ~WavePlatePropHolder() override;
    Handle<Material> RepairPlateReferenceMaterial;
    std::vector<Handle<Mesh>> MeshHolder; // the first is for a width of 1
    float WavePulseSpeed = 1, WaveMaxScale = 1, WaveWide = 1;
    float FadeInSpeed = 1, FadeOutSpeed = 1; // opacity a second
    BOOST_DESCRIBE_CLASS(WavePlatePropHolder, (DataAsset),
                         (RepairPlateReferenceMaterial, MeshHolder, WavePulseSpeed, WaveMaxScale, WaveWide, FadeInSpeed,
                          FadeOutSpeed),
                         (), ())
};

// Plates under the objects that a support building reaches, as one mesh over which a wave spreads from that building.
class PlateRenderMgr {
public:
    void RegisterMapObject(MapObject& in_mapObject); // its plate stays where the object stands now
    void RegisterMapObjectWithPos(MapObject& in_mapObject, Int2 /*in_targetPos*/) { RegisterMapObject(in_mapObject); }
    void UnegisterMapObject(const MapObject& in_mapObject);
    void ClearAll();
    void Show(bool in_smooth = true); // Both always fade.
    void Hide(bool in_smooth = true);
    void UpdateWaveCenterPos(const MapObject& in_object, bool in_resetPhase);
    void UpdateWaveCenterPos(const Vector3& in_newPosition, bool in_resetPhase);
    void RebuildMesh();
    void Update(float deltaTime);

protected:
    struct RegisteredObjDescStruct {
        Handle<MapObject> object;
        MeshPart plate;
    };
    PlateRenderMgr();
    ~PlateRenderMgr();
    void Create(std::string_view assetName, std::string_view carrierName, std::string_view meshName);
    void ApplyOpacity(float opacity);

    OrderedMap<const MapObject*, RegisteredObjDescStruct> m_registeredForBacklayerObjectDict;

private:
    void Fade(float deltaTime);

    Ref<WavePlatePropHolder> m_propHolder;
    Handle<Material> m_repairpPateMaterial;
    std::unique_ptr<MergedMesh> m_mergedMesh; // none without the settings
    Color m_startFrameColor, m_startInearColor;
    Vector4 m_sysCircleTransform; // minus the centre's x and z, the phase, the width
    float m_currentOpasity = 1;
    bool m_needRebuildMesh = false, m_targetStateIsShow = false, m_targetStateReached = true;
};

// Under what a drone bay repairs
class SelectRepairPlateRenderMgr : public SubsystemMgrBase<SelectRepairPlateRenderMgr>, public PlateRenderMgr {
public:
    void SetOpacity(float in_opasity) { ApplyOpacity(in_opasity); }

protected:
    void OnMgrCreated() override;
};

// Under the towers whose damage a hero's aura raises
class IncreaseDamagePlateRenderMgr : public SubsystemMgrBase<IncreaseDamagePlateRenderMgr>, public PlateRenderMgr {
public:
    void SetOpasity(float in_opasity) { ApplyOpacity(in_opasity); }
    void ClearAll();

protected:
    void OnMgrCreated() override;
};

} // namespace orvanta
