/*
 * Draws plates for registered map objects as one merged mesh with a running wave, and fades them
 * in and out together. Registering or removing an object only marks the mesh as stale; Update,
 * started by Create, rebuilds it, moves the opacity towards what Show or Hide asked for and
 * advances the wave. All plates share one copied material, so opacity and wave centre apply to the
 * whole group. The derived managers supply their own asset and names.
 */
#include "render/managers/PlateRenderMgr.h"

#include "battle/objects/MapObject.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "model/world/LibModel.h"
#include "render/managers/EveryFrame.h"
#include "render/managers/MergedMesh.h"

namespace orvanta {

static const Registered<WavePlatePropHolder> registered;

constexpr int32_t SortingOrder = 11; // above the plates under the buildings

static int32_t InearColor() {
    static const int32_t id = Shader::PropertyId("_InearColor");
    return id;
}

WavePlatePropHolder::~WavePlatePropHolder() = default;
PlateRenderMgr::PlateRenderMgr() = default;
PlateRenderMgr::~PlateRenderMgr() = default;

void PlateRenderMgr::Create(std::string_view assetName, std::string_view carrierName, std::string_view meshName) {
    m_propHolder = Resources::Load<WavePlatePropHolder>(Format("Other/{0}", assetName));
    // Without the asset or its material neither mesh nor Update is set up. Objects can still
    // register, and the other methods check for what is missing.
    if (!m_propHolder || !m_propHolder->RepairPlateReferenceMaterial)
        return zoLog::Warn("PlateRenderMgr", Format("!!! Resource  {0} for BACK_LAYER not found !!!", assetName));
    // A copy, so that the fades do not write into the asset's own material. The start colours are
    // read before a fade changes them.
    m_repairpPateMaterial = m_propHolder->RepairPlateReferenceMaterial->Copy();
    m_startFrameColor = m_repairpPateMaterial->MainColor();
    m_startInearColor = m_repairpPateMaterial->GetColor(InearColor());
    // The vector carries the negated x and z of the centre in x and y, the phase in z and WaveWide
    // in w.
    m_sysCircleTransform.w = m_propHolder->WaveWide;

    m_mergedMesh = std::make_unique<MergedMesh>(std::string(carrierName), SortingOrder);
    m_mergedMesh->SetActive(false);
    m_mergedMesh->Carrier->KeepAcrossScenes();
    m_mergedMesh->Merged->SetName(meshName);
    m_mergedMesh->Drawer->SetReceivesShadows(false);
    m_mergedMesh->Drawer->SetSharedMaterial(m_repairpPateMaterial);
    EveryFrame({this, &PlateRenderMgr::Update}, m_mergedMesh->Carrier->DestroyToken()).Forget();
}

void PlateRenderMgr::RegisterMapObject(MapObject& in_mapObject) {
    const RegisteredObjDescStruct* present = m_registeredForBacklayerObjectDict.Find(&in_mapObject);
    // An entry whose object has ended is replaced, since its address may now belong to a new
    // object.
    if (present && present->object) return;
    const int32_t width = in_mapObject.Width();
    // The meshes are ordered by width from 1 up, so a width of 3 takes index 2. An object with a
    // width outside the array is registered without a mesh, and RebuildMesh leaves it out.
    const bool hasMesh = m_propHolder && width > 0 && width <= std::ssize(m_propHolder->MeshHolder);
    // The placement is taken once: an object that moves must be removed and registered again for
    // its plate to follow.
    m_registeredForBacklayerObjectDict.Set(&in_mapObject,
                                           {&in_mapObject,
                                            {hasMesh ? m_propHolder->MeshHolder[width - 1] : nullptr,
                                             Placement(in_mapObject.GetInstantiatePosition(), {}, {1, 1, 1})}});
    m_needRebuildMesh = true;
}

void PlateRenderMgr::UnegisterMapObject(const MapObject& in_mapObject) {
    // The result is or-ed in, so removing an unknown object does not cancel a rebuild that is
    // still due.
    m_needRebuildMesh |= m_registeredForBacklayerObjectDict.Remove(&in_mapObject);
}

void PlateRenderMgr::ClearAll() {
    m_registeredForBacklayerObjectDict.Clear();
    m_needRebuildMesh = true;
    // Empties the mesh at once instead of waiting for the next Update.
    RebuildMesh();
}

void PlateRenderMgr::RebuildMesh() {
    if (!std::exchange(m_needRebuildMesh, false) || !m_mergedMesh || !m_mergedMesh->Merged) return;
    std::vector<MeshPart> plates;
    for (const auto& [object, entry] : m_registeredForBacklayerObjectDict) {
        if (entry.plate.Source) plates.push_back(entry.plate);
    }
    m_mergedMesh->Merged->Combine(plates);
}

void PlateRenderMgr::Show(bool /*in_smooth*/) {
    if (!m_mergedMesh || !StaticDependenciesHolder::LibModel->TutorialCompleted()) return;
    m_mergedMesh->SetActive(true);
    m_targetStateIsShow = true;
    m_targetStateReached = false;
}

// Only sets the target. The carrier stays active until Fade reaches 0, and a Show before that goes
// on from the present opacity.
void PlateRenderMgr::Hide(bool /*in_smooth*/) {
    m_targetStateIsShow = false;
    m_targetStateReached = false;
}

void PlateRenderMgr::UpdateWaveCenterPos(const MapObject& in_object, bool in_resetPhase) {
    UpdateWaveCenterPos(in_object.GetFixedPosition(), in_resetPhase);
}

void PlateRenderMgr::UpdateWaveCenterPos(const Vector3& in_newPosition, bool in_resetPhase) {
    m_sysCircleTransform.x = -in_newPosition.x;
    m_sysCircleTransform.y = -in_newPosition.z;
    if (in_resetPhase) m_sysCircleTransform.z = 0;
}

void PlateRenderMgr::Update(float deltaTime) {
    static const int32_t circleTransform = Shader::PropertyId("_CircleTransform");
    if (!m_repairpPateMaterial) return;
    RebuildMesh();
    if (!m_targetStateReached) Fade(deltaTime);
    float& phase = m_sysCircleTransform.z += deltaTime * m_propHolder->WavePulseSpeed;
    // Subtracting keeps the surplus, so the wave does not lose time at the turn: with a
    // WaveMaxScale of 5, a phase of 5.2 becomes 0.2.
    if (phase > m_propHolder->WaveMaxScale) phase -= m_propHolder->WaveMaxScale;
    m_repairpPateMaterial->SetVector(circleTransform, m_sysCircleTransform);
}

void PlateRenderMgr::Fade(float deltaTime) {
    const float target = m_targetStateIsShow ? 1 : 0;
    const float speed = m_targetStateIsShow ? m_propHolder->FadeInSpeed : m_propHolder->FadeOutSpeed;
    m_currentOpasity = Maths::MoveTowards(m_currentOpasity, target, deltaTime * speed);
    // The exact comparison works because MoveTowards returns the target itself once it is within
    // one step.
    m_targetStateReached = m_currentOpasity == target;
    if (m_targetStateReached && !m_targetStateIsShow) m_mergedMesh->SetActive(false);
    ApplyOpacity(m_currentOpasity);
}

void PlateRenderMgr::ApplyOpacity(float opacity) {
    if (!m_repairpPateMaterial) return;
    // Scales the start colour and not the current one, or the factors would pile up from frame to
    // frame. A start alpha of 0.8 at an opacity of 0.5 gives 0.4.
    m_repairpPateMaterial->SetMainColor(m_startFrameColor * Color{1, 1, 1, opacity});
    m_repairpPateMaterial->SetColor(InearColor(), m_startInearColor * Color{1, 1, 1, opacity});
}

void SelectRepairPlateRenderMgr::OnMgrCreated() {
    Create("SelectRepairPlatePropHolder", "MergedRepairPlates(generated)", "RepairPlatesMesh(generated)");
}

void IncreaseDamagePlateRenderMgr::OnMgrCreated() {
    Create("IncreaseDamagePlatePropHolder", "IncreaseDamagePlates(generated)", "IncreaseDamagePlatesMesh(generated)");
}

void IncreaseDamagePlateRenderMgr::ClearAll() {
    // The flags are reset before the base class empties the list, as the objects cannot be reached
    // through it afterwards. Ended objects are passed over.
    for (const auto& [object, entry] : m_registeredForBacklayerObjectDict) {
        if (entry.object) entry.object->ResetUnderDroneBayBuffFlag();
    }
    PlateRenderMgr::ClearAll();
}

} // namespace orvanta
