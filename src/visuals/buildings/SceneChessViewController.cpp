/*
 * Switches the ground between its plain material and the grid material, with optional fades.
 * Showing and hiding first finish a fade that is still running and then move on from a settled
 * state. A state change sets the material and the starting brightness, and the frame update
 * carries a fade along its curve until it ends.
 */
#include "visuals/buildings/SceneChessViewController.h"

#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/Tint.h"

namespace orvanta {

static const Registered<SceneChessViewController> registered;

SceneChessViewController::~SceneChessViewController() = default;

using enum SceneChessViewController::ChessViewState_ENUM;

void SceneChessViewController::SetCurrentState(ChessViewState_ENUM state) {
    // An unchanged state returns early, so a running fade keeps its elapsed time.
    if (std::exchange(m_currentState, state) == state) return;
    _elapsed = 0;
    Renderer& ground = *GetComponent<Renderer>();
    ground.SetSharedMaterial(state == DISABLE ? DefaultMaterial : ChessMaterial);
    // Drops the brightness override along with the grid material it was meant for.
    if (state == DISABLE) return ground.SetPropertyBlock(nullptr);
    // A fade-in starts from the curve's first value, or the grid would flash at full brightness
    // for a frame.
    SetBrightness(state == FADE_IN ? ChessSampleBrightFadeInCurve.Evaluate(0) : 1);
}

void SceneChessViewController::SetBrightness(float share) {
    static const int32_t bright = Shader::PropertyId("_ChessSampleBright");
    // The share multiplies the material's own value, which is not written to, so the shares of
    // successive frames do not pile up.
    SetOnRenderer(GetComponent<Renderer>(), bright, ChessMaterial->GetFloat(bright) * share);
}

void SceneChessViewController::StopJobIfExistAndRun() {
    if (m_currentState == FADE_OUT) SetCurrentState(DISABLE);
    if (m_currentState == FADE_IN) SetCurrentState(ENABLE);
}

// Called during a fade-out, it first jumps to DISABLE and then starts a fade-in from its
// beginning.
void SceneChessViewController::ShowChess(bool smooth) {
    StopJobIfExistAndRun();
    if (m_currentState == DISABLE) SetCurrentState(smooth ? FADE_IN : ENABLE);
}

void SceneChessViewController::HideChess(bool smooth) {
    StopJobIfExistAndRun();
    if (IsActiveAndEnabled() && m_currentState == ENABLE) SetCurrentState(smooth ? FADE_OUT : DISABLE);
}

void SceneChessViewController::SetFeatureAvalible(bool value) {
    m_featureAvalible = value;
    if (value)
        HideChess(/*smooth=*/false);
    else
        ShowChess(/*smooth=*/false);
}

void SceneChessViewController::OnFrame() {
    if (m_currentState != FADE_IN && m_currentState != FADE_OUT) return;
    const AnimationCurve& curve =
        m_currentState == FADE_IN ? ChessSampleBrightFadeInCurve : ChessSampleBrightFadeOutCurve;
    _elapsed += Time::SmoothDelta();
    // Reaching the curve's length settles the fade: FADE_IN becomes ENABLE, and FADE_OUT becomes
    // DISABLE.
    if (_elapsed < curve.Length())
        SetBrightness(curve.Evaluate(_elapsed));
    else
        StopJobIfExistAndRun();
}

} // namespace orvanta
