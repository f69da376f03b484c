#pragma once

#include "ui/rewards/GuiVfxEffectBase.h"

namespace orvanta {

class UIBadgeWidget;
class ZoFontStyle;
class ZoText;

// It announces how a war has ended, and gives way to the results. The winner stands in front, and his badge stirs.
class SquadWarsVictoryDefeatScreenEffect : public GuiVfxEffectBase {
public:
    struct Side {
        Handle<ZoText> Name, Outcome;
        Handle<UIBadgeWidget> Badge;
        Handle<Transform> Place;
        BOOST_DESCRIBE_CLASS(Side, (), (Name, Outcome, Badge, Place), (), ())
    };

    ~SquadWarsVictoryDefeatScreenEffect() override;
    Side Ours, Enemy;
    Handle<ZoFontStyle> VictoryStyle, DefeatStyle;
    Vector2 IdleAnimationsDelayMinMax{0.4f, 1.2f};       // seconds
    float DelayAfterShow = 2.5f, DelayBeforeHide = 2.2f; // seconds until the results load, and on until it vanishes

private:
    bool Accept(const Ref<RefCounted>& parameters) override;
    void Play() override;
    void ResetEffect() override;
    void Show(const Side& side, const SquadInfo& squad, bool hasWon) const;
    Task<> Run();
    Task<> Stir(Handle<UIBadgeWidget> badge, CancellationToken token) const;

    Ref<GuiVfxEffectController::ParametersSquadWarsResultEffectData> _effectParams;
    BOOST_DESCRIBE_CLASS(SquadWarsVictoryDefeatScreenEffect, (GuiVfxEffectBase),
                         (Ours, Enemy, VictoryStyle, DefeatStyle, IdleAnimationsDelayMinMax, DelayAfterShow,
                          DelayBeforeHide),
                         (), ())
};

} // namespace orvanta
