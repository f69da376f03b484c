/*
 * Lays a rim colour over a model's renderers through a property block and takes it back on
 * release. The component ties this to being enabled: enabling builds the controller from the code,
 * disabling releases and drops it, so a changed RimCode shows only after the next enable.
 */
#include "visuals/controllers/UnitRimColorController.h"

#include "core/scene/ShaderPropertyIDHolder.h"
#include "engine/scene/Fields.h"
#include "render/managers/GameObjectMaterialSwitchMgr.h"
#include "render/managers/MaterialEffectsShaderMapHolder.h"
#include "render/managers/MaterialPropertyBlockHolder.h"

namespace orvanta {

UnitRimColorController::UnitRimColorController(int32_t rimCode, SceneObject& model) {
    constexpr std::array<Color, 2> RIM_COLORS{{{1, 0.29f, 0.01f, 0.8f}, {1, 1, 1, 1}}};
    // Codes count from 1: code 2 reads RIM_COLORS[1], while 0 or 3 leaves the controller empty.
    if (rimCode < 1 || rimCode > std::ssize(RIM_COLORS)) return;
    m_skinRenderList = GameObjectMaterialSwitchMgr::instance().GetRendersWithShadersAvalibleForThisEffect(
        &model, EFFECT_TYPE_ENUM::HIGHLIGHT, /*in_withAlredyUsedByAnotherEffects=*/true);
    if (m_skinRenderList.empty()) return;
    m_gameObjWPtr = &model;
    MaterialPropertyBlockHolder::TakeMPB(model, ShaderPropertyIDHolder::RimColor(), m_skinRenderList, m_MPB);
    m_MPB->SetColor(ShaderPropertyIDHolder::RimColor(), RIM_COLORS[rimCode - 1]);
    MaterialPropertyBlockHolder::Apply(*m_MPB, m_skinRenderList);
}

static const Registered<UnitRimHolder> registered;

UnitRimHolder::~UnitRimHolder() = default;

void UnitRimHolder::OnDisable() {
    if (_rim) _rim->Release();
    _rim.reset();
}

void UnitRimColorController::Release() {
    // The exchange empties the handle, so a second release does nothing, nor does one after a
    // constructor that returned early.
    SceneObject* model = std::exchange(m_gameObjWPtr, {}).Get();
    if (model && MaterialPropertyBlockHolder::TakeBackMPB(model, ShaderPropertyIDHolder::RimColor(), m_skinRenderList))
        m_MPB->SetColor(ShaderPropertyIDHolder::RimColor(), {0, 0, 0, 0});
}

} // namespace orvanta
