/*
 * Shows, recolours and fades the ring around a selected asteroid. The helper loads the effect once
 * and keeps its controller; the controller moves a single clock between 0, fully shown, and its
 * total time, fully lifted and faded. When a fade-out ends, the controller raises an event, and
 * the helper then either brings the ring back in its new look or releases it. The wanted side and
 * type are kept in fields, so whichever path shows the ring reads the latest request.
 */
#include "visuals/campaign/SelectAsteroidHelper.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Layers.h"
#include "render/managers/SceneRenderMgr.h"
#include "visuals/campaign/GlobalMapEnvViewController.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

static const Registered<SelectAsteroidViewController> registered;

Task<> SelectAsteroidHelper::TurnOnSelectEffect(SelectSourceType in_sourceType, bool isEnemy, Vector3 position,
                                                std::string layer) {
    const bool changesSide = std::exchange(_prevIsEnemy, isEnemy) != isEnemy;
    _prevAsteroidSourceType = in_sourceType;
    // With a ring in place, a change of side first fades it out and leaves the new colour to the
    // fade-out event; otherwise the look is applied at once. Position and layer are used only when
    // a ring is loaded.
    if (_selectEffectController) {
        _needChangeStateOnly = changesSide;
        if (changesSide)
            _selectEffectController->SetStates(/*in_isForward=*/false);
        else
            ShowLook();
        co_return;
    }
    if (const auto* map = SceneRenderMgr::instance().GetGlobalMapEnvViewController())
        position.y = map->GetSelectXZPlaneYPositionImpl();
    if (!co_await _selectEffect.Load(SELECT_EFFECT_NAME, position) || !_selectEffect.Get()) co_return;
    _selectEffect.Get()->SetLayerOfAll(Layers::Index(layer));
    _selectEffectController = _selectEffect.Get()->GetComponent<SelectAsteroidViewController>();
    if (!_selectEffectController) co_return;
    // The reset comes before the look is applied, so the ring begins fully lifted even if the
    // object was used before.
    _selectEffectController->ResetOnStart();
    _selectEffectController->AnimationFadeoutCompliteEvent.Add(
        this, &SelectAsteroidHelper::OnSelectEffectAnimationFadeoutComplite);
    ShowLook();
}

void SelectAsteroidHelper::ShowLook() {
    _selectEffectController->SetStates(/*in_isForward=*/true);
    _selectEffectController->SetType(_prevAsteroidSourceType, _prevIsEnemy);
}

void SelectAsteroidHelper::OnSelectEffectAnimationFadeoutComplite() {
    // The flag is read and cleared in one step, so one change of side brings the ring back once
    // and the next fade-out releases it.
    if (std::exchange(_needChangeStateOnly, false)) return ShowLook();
    CleanupSelectEffect();
}

void SelectAsteroidHelper::TurnOffSelectEffect() {
    // Without this, a change of side still in progress would bring the ring back when the fade
    // ends.
    _needChangeStateOnly = false;
    if (!_selectEffectController) return _selectEffect.Release(); // It may still be on its way.
    _selectEffectController->SetStates(/*in_isForward=*/false);
}

void SelectAsteroidHelper::CleanupSelectEffect() {
    if (const auto ring = std::exchange(_selectEffectController, {}))
        ring->AnimationFadeoutCompliteEvent.Remove(this, &SelectAsteroidHelper::OnSelectEffectAnimationFadeoutComplite);
    _selectEffect.Release();
    _needChangeStateOnly = false;
}

// The part with the longest delay sets the length: delays of 0, 0.5 and 1 with a lift of 1 second
// give 2 seconds. With no parts it is the lift time alone.
float SelectAsteroidViewController::TotalTime() const {
    float delay = 0;
    for (const SelectAsteroidElement& part : ElementsArray) delay = std::max(delay, part.StartLiftDelay);
    return delay + LiftTimelenght;
}

void SelectAsteroidViewController::SetType(SelectAsteroidHelper::SelectSourceType in_asteroidType, bool in_isEnemy) {
    GetTransform().SetLocalScale(
        Uniform(in_asteroidType == SelectAsteroidHelper::SelectSourceType::ZergBlackHole ? 3 : 1));
    const auto found = std::ranges::find(ColorSchemes, in_asteroidType, &ColorScheme::SourceType);
    // A type without a scheme falls back to the default colours, green for an ally and red for an
    // enemy.
    const ColorScheme scheme = found == ColorSchemes.end() ? ColorScheme() : *found;
    _color = in_isEnemy ? scheme.EnemyColor : scheme.AllyColor;
    // A ring at rest skips its frames, so it has to be woken to be painted in the new colour.
    m_animationIsComplite = false;
}

void SelectAsteroidViewController::ResetOnStart() {
    m_currentTime = TotalTime();
    SetStates(/*in_isForward=*/true);
    // One step is run at once so that the parts are lifted and faded before the ring is first
    // drawn.
    OnFrame();
}

void SelectAsteroidViewController::SetStates(bool in_isForward) {
    m_isForward = in_isForward;
    m_animationIsComplite = false;
}

void SelectAsteroidViewController::OnFrame() {
    if (m_animationIsComplite) return;
    static const int32_t tint = Shader::PropertyId("_TintColor");
    const float total = TotalTime();
    m_currentTime = std::clamp(m_currentTime + (m_isForward ? -Time::Delta() : Time::Delta()), 0.0f, total);
    // The exact comparison works because clamp returns the bound itself once the clock reaches or
    // passes it.
    m_animationIsComplite = m_currentTime == (m_isForward ? 0 : total);
    for (const auto& [element, delay] : ElementsArray) {
        // At time 1.5, delay 1 and lift time 1 this is 0.5; squared it is 0.25, so with an offset
        // of 2 the part hangs at 0.5 and keeps 0.75 of its colour. The clock runs down while the
        // ring appears, so the part with the longest delay lands first. LiftTimelenght must not be
        // 0.
        const float lifted = Maths::Clamp01((m_currentTime - delay) / LiftTimelenght);
        element->GetTransform().SetLocalPosition({0, lifted * lifted * LiftUpOffset, 0});
        SetOnRenderer(element->GetComponent<Renderer>(), tint, Faded(_color, 1 - lifted * lifted));
    }
    // The event comes last because its handler may start the ring again, which clears
    // m_animationIsComplite; a later write here would undo that.
    if (m_animationIsComplite && !m_isForward) AnimationFadeoutCompliteEvent();
}

} // namespace orvanta
