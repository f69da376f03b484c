#pragma once

#include "ui/rewards/GuiVfxEffectBase.h"

namespace orvanta {

class UIBadgeWidget;
class ZoFontStyle;
class ZoText;

// It announces how a war has ended, and gives way to the results.
class SquadWarsVictoryDefeatScreenEffect : public GuiVfxEffectBase {
public:
    struct Side {
        Handle<ZoText> Name, Outcome;
        Handle<UIBadgeWidget> Badge;
        BOOST_DESCRIBE_CLASS(Side, (), (Name, Outcome, Badge), (), ())
    };

    ~SquadWarsVictoryDefeatScreenEffect() override;
    Side Ours, Enemy;
    Handle<ZoFontStyle> VictoryStyle, DefeatStyle;
    float DelayAfterShow = 2.5f, DelayBeforeHide = 2.2f; // seconds until the results load, and on until it vanishes

private:
    bool Accept(const Ref<RefCounted>& parameters) override;
    void Play() override;
    void ResetEffect() override;
    void Show(const Side& side, const SquadInfo& squad, bool hasWon) const;
    Task<> Run();

    Ref<GuiVfxEffectController::ParametersSquadWarsResultEffectData> _effectParams;
    BOOST_DESCRIBE_CLASS(SquadWarsVictoryDefeatScreenEffect, (GuiVfxEffectBase),
                         (Ours, Enemy, VictoryStyle, DefeatStyle, DelayAfterShow, DelayBeforeHide), (), ())
};

} // namespace orvanta
