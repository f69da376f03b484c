#pragma once

#include "engine/base/Describe.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Material;

// Stands on the base's ground, and shows its grid while objects are moved.
class SceneChessViewController : public Component {
public:
    enum class ChessViewState_ENUM : int32_t { DISABLE = 0, FADE_IN, ENABLE, FADE_OUT };

    ~SceneChessViewController() override;
    void OnEnable() override { HideChess(/*smooth=*/false); }
    void OnFrame() override;
    void OnDisable() override { StopJobIfExistAndRun(); }

    // They run over seconds.
    AnimationCurve ChessSampleBrightFadeInCurve, ChessSampleBrightFadeOutCurve;
    Handle<Material> DefaultMaterial, ChessMaterial;

    void ShowChess(bool smooth);
    void HideChess(bool smooth);
    bool FeatureAvalible() const { return m_featureAvalible; }
    // With true the grid is hidden.
    void SetFeatureAvalible(bool value);
    ChessViewState_ENUM CurrentState() const { return m_currentState; }

private:
    void SetCurrentState(ChessViewState_ENUM state);
    void SetBrightness(float share);
    // A fade that runs jumps to its end.
    void StopJobIfExistAndRun();

    ChessViewState_ENUM m_currentState = ChessViewState_ENUM::ENABLE;
    float _elapsed = 0;
    bool m_featureAvalible = false;

    BOOST_DESCRIBE_CLASS(SceneChessViewController, (Component),
                         (ChessSampleBrightFadeInCurve, ChessSampleBrightFadeOutCurve, DefaultMaterial, ChessMaterial),
                         (), ())
};

} // namespace orvanta
