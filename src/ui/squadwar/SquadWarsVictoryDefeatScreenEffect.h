#pragma once

#include "engine/draw/Lighting.h"
#include "ui/rewards/GuiVfxEffectBase.h"

namespace orvanta {

class Badge;
class ZoText;

// It announces how a war has ended, on a stage of its own in front of closed gates. The winner's podium stands on the
// player's side of the stage, so a defeat is shown mirrored. Then the gates open on the results.
class SquadWarsVictoryDefeatScreenEffect : public GuiVfxEffectBase {
public:
    static constexpr std::string_view ANIM_TRIGGER_DO = "DO";
    static constexpr int32_t ANIM_PARAM_ACTION_SHOW = 10, ANIM_PARAM_ACTION_HIDE = 50;
    using Parts = std::vector<Handle<Transform>>;

    SquadWarsVictoryDefeatScreenEffect();
    ~SquadWarsVictoryDefeatScreenEffect() override;
    void StopEffect() override { Hide(); }
    void StartSparking();   // called by the clip "Show"
    void OnHiddenHandler(); // called by the clip "Hide" at its end

    Handle<Transform> TrMirror;
    Handle<SceneObject> LabelPlayerSquadVictory, LabelPlayerSquadDefeat, LabelEnemySquadVictory, LabelEnemySquadDefeat;
    Handle<ZoText> TxtPlayerSquadNameVictory, TxtPlayerSquadNameDefeat, TxtEnemySquadNameVictory,
        TxtEnemySquadNameDefeat, TxtVictory, TxtDefeat;
    Parts BadgesVictory, BadgesDefeat; // by the number of their picture, from 1
    Parts DontMirror;                  // unreadable in a mirror
    bool DontMirrorBadges = true;
    orvanta::AmbientMode AmbientMode = orvanta::AmbientMode::Flat;
    Color AmbientColor{0.176f, 0.176f, 0.176f, 1};
    float ReflectionIntensity = 1;
    std::vector<Handle<orvanta::Animator>> IdleAnimators; // Now and then one of them moves.
    Vector2 IdleAnimationsDelayMinMax{0.4f, 1.2f};        // seconds
    int32_t IdleAnimationMaxRepetitions = 0;
    int32_t DelayAfterShow = 0, DelayBeforeHide = 0; // seconds until the results load, and on until the gates open

private:
    bool Accept(const Ref<RefCounted>& parameters) override;
    void Play() override;
    void ResetEffect() override;
    void ChangeLight();
    void Arrange(bool playerVictory);
    void ShowBadge(const Parts& badges, const Ref<Badge>& badge, bool isMirrored) const;
    static int32_t NumberOf(const Ref<Badge>& badge);
    void Hide();
    Task<> Run(CancellationToken token);
    Task<> Stir(CancellationToken token);

    Ref<GuiVfxEffectController::ParametersSquadWarsResultEffectData> _effectParams;
    std::vector<Vector3> _dontMirrorDefaultScale, _badgesDefeatDefaultScale;
    std::optional<RenderSettings> _sceneLight;
    RunSlot _idle;
    int32_t _previousIdleAnim = 0;

    BOOST_DESCRIBE_CLASS(SquadWarsVictoryDefeatScreenEffect, (GuiVfxEffectBase),
                         (TrMirror, LabelPlayerSquadVictory, LabelPlayerSquadDefeat, LabelEnemySquadVictory,
                          LabelEnemySquadDefeat, TxtPlayerSquadNameVictory, TxtPlayerSquadNameDefeat,
                          TxtEnemySquadNameVictory, TxtEnemySquadNameDefeat, TxtVictory, TxtDefeat, BadgesVictory,
                          BadgesDefeat, DontMirror, DontMirrorBadges, AmbientMode, AmbientColor, ReflectionIntensity,
                          IdleAnimators, IdleAnimationsDelayMinMax, IdleAnimationMaxRepetitions, DelayAfterShow,
                          DelayBeforeHide, StartSparking, OnHiddenHandler),
                         (), ())
};

} // namespace orvanta
