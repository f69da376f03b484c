/*
 * Declares the component that shows or hides a grid on the renderer of its own object. It is a
 * small state machine with two settled states and a fade leading to each, and it is moved by show
 * and hide calls and by the frame update.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Material;

class SceneChessViewController : public Component { // on the base's ground: shows its grid while objects are moved
public:
    enum class ChessViewState_ENUM : int32_t { DISABLE = 0, FADE_IN, ENABLE, FADE_OUT };

    ~SceneChessViewController() override;
    void OnEnable() override { HideChess(/*smooth=*/false); }
    void OnFrame() override;
    // No frames come while it is disabled, so a fade is finished here instead of hanging halfway.
    void OnDisable() override { StopJobIfExistAndRun(); }

    AnimationCurve ChessSampleBrightFadeInCurve, ChessSampleBrightFadeOutCurve; // over seconds
    Handle<Material> DefaultMaterial, ChessMaterial;

    void ShowChess(bool smooth);
    void HideChess(bool smooth);
    bool FeatureAvalible() const { return m_featureAvalible; }
    void SetFeatureAvalible(bool value); // true hides the grid
    ChessViewState_ENUM CurrentState() const { return m_currentState; }

private:
    void SetCurrentState(ChessViewState_ENUM state);
    void SetBrightness(float share);
    void StopJobIfExistAndRun(); // a fade jumps to its end

    // Starts as ENABLE so that the hide in OnEnable counts as a change and really sets the default
    // material.
    ChessViewState_ENUM m_currentState = ChessViewState_ENUM::ENABLE;
    // Seconds since the last change of state; read only during a fade.
    float _elapsed = 0;
    bool m_featureAvalible = false;

    BOOST_DESCRIBE_CLASS(SceneChessViewController, (Component),
                         (ChessSampleBrightFadeInCurve, ChessSampleBrightFadeOutCurve, DefaultMaterial, ChessMaterial),
                         (), ())
};

} // namespace orvanta
