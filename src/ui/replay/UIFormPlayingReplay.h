/*
 * Declares the two forms around a battle replay and the block that names one side. Control leaves
 * through UIAction members: a button handler does nothing but raise the action of its form, and
 * the subscriber decides what follows. State comes in the other way, through public fields and
 * methods that the owner writes and calls. The describe macros list handles and handlers by name
 * with Boost.Describe, so they can be found by name as well as from C++.
 */
#pragma once

#include "engine/base/Ref.h"
#include "sync/records/DeployedUnits.h"
#include "ui/battle/LootAnimation.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

// Forward declarations are enough while these types stand only inside Handle and Ref. Code that
// reaches through a handle needs the full header.
class Badge;
class CounterSpriteAnimation;
class SceneObject;
class UIAttackTimer;
class UIBadgeWidget;
class UILostUnitWidget;
class UIMaskableGraphicAnimator;
class UISmoothTextCounter;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

class UIReplaySide : public Component { // It names a player of the battle, and his squad.
public:
    Handle<SceneObject> Squad;
    Handle<ZoText> PlayerName, SquadName, SquadLevel;
    Handle<UIBadgeWidget> SquadBadge;

    // Player and squad have the same type, so swapped arguments still compile. Both are views:
    // their text has to outlive the call.
    void Show(std::string_view player, std::string_view squad, const Ref<Badge>& badge, int32_t level);

    // The lists after the bases are public, protected and private members. A member left out still
    // compiles but can't be found through the description, so a new handle belongs here too.
    BOOST_DESCRIBE_CLASS(UIReplaySide, (Component), (Squad, PlayerName, SquadName, SquadLevel, SquadBadge), (), ())
};

// It stands over a battle that is played back or watched live. The tool writes the figures and calls UpdateWidgets.
class UIFormPlayingReplay : public UIForm {
public:
    void OnEnable() override;
    void OnDisable() override;

    // None of these carries an argument; the subscriber learns which button was pressed and
    // nothing more.
    UIAction<> OnExitEvent, OnSpeedEvent, OnShareEvent, OnPauseEvent, RunInCheckerEvent, SaveTimeEvent, LoadTimeEvent;
    // Plain integers: assigning one redraws nothing by itself.
    int32_t AvailableMinerals = 0, AvailableUranium = 0, AvailableGoldOre = 0, LootBuff = 0;
    int32_t GainedMinerals = 0, GainedUranium = 0, GainedGoldOre = 0, Stars = 0, DamageDone = 0;
    // Independent flags: setting one changes neither of the others.
    bool ReturnHomeButtonAlwaysVisible = false, DontShowReturnHomeButton = false, LockEnableSpeedUpButton = false;

    Handle<ZO_Btn> SpeedButton, PauseButton, ReturnHomeButton, ShareButton;
    Handle<SceneObject> PauseIcon, ResumeIcon, LiveMessage, LoadingMessage, CheckerDataGroup, LostUnitsLabel,
        LostUnitsGrid, DefenceBonusesGroup, AttackBonusesGroup;
    Handle<ZoText> SpeedText, LoadText, LootLabel;
    Handle<UIReplaySide> Attacker, Defender;
    Handle<CounterSpriteAnimation> LootAnimation;
    Handle<ZoText> DefenceBonusesLabel, DefenceBonusesList, AttackBonusesLabel, AttackBonusesList;
    Handle<UISmoothTextCounter> MineralsLeft, UraniumLeft, GoldOreLeft, MineralsGained, UraniumGained, GoldOreGained,
        DamageCounter;
    Handle<ZoFontStyle> NormalCounterStyle, BuffCounterStyle;
    Handle<UIAttackTimer> AttackTimer;
    Handle<UIMaskableGraphicAnimator> StarsAnimator;
    Handle<UILostUnitWidget> LostUnitTemplate;

    void UpdateWidgets();
    void UpdateStars();
    void SetPaused(bool paused);
    void SetActiveReturnHomeButton(bool active);
    void ShowButtons();
    void SetupFormForDemo(); // A demonstration is neither left nor shared.
    void HideButtons();
    void HideTimerAndButtons();
    void ShowTimerAndReturnHomeButton();
    void ShowOrHideSynchronizingText(bool show);
    void ShowOrHideLiveText(bool show);
    void SetLoadBtnText(std::string_view text);
    void SetEnableSmoothForCounters(bool value);
    void SetPlayerNames(bool isInvasion);
    // Attacker first, then defender. Both are plain pointers of one type, so a swap compiles and
    // no ownership is expressed.
    void RefreshBonuses(Dictionary* attacker, Dictionary* defender);
    // The const covers the vector and its Refs, not the records behind them, which stay shared
    // with the caller.
    void ShowLostUnits(const std::vector<Ref<DeployedUnits>>& army);
    void RefreshOneLostItemWidget(const Ref<DeployedUnits>& item);
    void HideLostUnits();

    void ReturnHome() { InvokeUIAction(OnExitEvent); }
    void Share() { InvokeUIAction(OnShareEvent); }
    void Pause() { InvokeUIAction(OnPauseEvent); }
    void SpeedChangeButtonClicked() { InvokeUIAction(OnSpeedEvent); }
    void RunInChecker() { InvokeUIAction(RunInCheckerEvent); }
    void SaveTime() { InvokeUIAction(SaveTimeEvent); }
    void LoadTime() { InvokeUIAction(LoadTimeEvent); }

private:
    std::vector<Handle<UILostUnitWidget>> _lostUnits;
    // The namespace is spelled out because the handle LootAnimation above hides the type of the
    // same name inside this class. Without it the declaration doesn't compile.
    orvanta::LootAnimation _lootAnimation;
    // Events, figures and flags are left out, and so are the two private members, whose list is
    // empty.
    BOOST_DESCRIBE_CLASS(UIFormPlayingReplay, (UIForm),
                         (SpeedButton, PauseButton, ReturnHomeButton, ShareButton, PauseIcon, ResumeIcon, LiveMessage,
                          LoadingMessage, CheckerDataGroup, LostUnitsLabel, LostUnitsGrid, DefenceBonusesGroup,
                          AttackBonusesGroup, SpeedText, Attacker, Defender, LootAnimation, LoadText, LootLabel,
                          DefenceBonusesLabel, DefenceBonusesList, AttackBonusesLabel, AttackBonusesList, MineralsLeft,
                          UraniumLeft, GoldOreLeft, MineralsGained, UraniumGained, GoldOreGained, DamageCounter,
                          NormalCounterStyle, BuffCounterStyle, AttackTimer, StarsAnimator, LostUnitTemplate,
                          ReturnHome, Share, Pause, SpeedChangeButtonClicked, RunInChecker, SaveTime, LoadTime),
                         (), ())
};

// It holds no battle, and its actions carry none, so the subscriber has to know which replay to
// start again or share.
class UIFormPlayAgain : public UIForm { // It comes at the end of a replay.
public:
    UIAction<> ReplayCallback, ReturnHomeCallback, ShareCallback;
    Handle<ZoText> CheckerText;

    void ReplayButtonClicked() { InvokeUIAction(ReplayCallback); }
    void ReturnHomeButtonClicked() { InvokeUIAction(ReturnHomeCallback); }
    void Share() { InvokeUIAction(ShareCallback); }
    BOOST_DESCRIBE_CLASS(UIFormPlayAgain, (UIForm), (CheckerText, ReplayButtonClicked, ReturnHomeButtonClicked, Share),
                         (), ())
};

} // namespace orvanta
