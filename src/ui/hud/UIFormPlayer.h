/*
 * Declares the panel that names a map's owner, with one widget group for each display mode. The
 * caller runs Construct, hands in a Values set through SetupFormValues, and then calls
 * UpdateWidgets to show it. The private Show methods each write one part of the panel from that
 * stored set. The tournament score is refreshed separately and does not pass through Values.
 */
#pragma once

#include "sync/records/Badge.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class Image;
class SignalBus;
class SquadEventHelper;
class UIBadgeWidget;
class UIProgressWidgetCircle;
class ZO_Btn;
class ZoText;

class UIFormPlayer : public UIForm { // It names the owner of the map that is shown, with his level and fame.
public:
    enum class Mode : int32_t { Normal = 0, CampaignBattle = 1, BattlePVP = 2 };
    // A plain copy of what the panel shows, so the form can present any player and not just the
    // one who is logged in.
    struct Values {
        Mode mode = Mode::Normal;
        // The two level bounds and currentExp are totals on one scale; the circle shows where
        // currentExp lies between the bounds.
        int32_t nextLevelExp = 0, prevLevelExp = 0, currentExp = 0, currentLvl = 0, fame = 0;
        std::string userName;
        // Null means that there is no badge, and the form then shows the icon without a circle.
        Ref<Badge> badge;
        std::string squadName;
        int32_t squadLevel = 0;
        bool noClipForPlayerName = false, isSquadWarVisit = false;
        // A subscription code of 0 stands for none.
        int32_t ccLevel = 0, activeStoreSubscriptionCode = 0;
    };

    // Both objects are kept by address and not owned, so they must outlive the form's use of them.
    void Construct(SquadEventHelper& squadEventHelper, SignalBus& signalBus);
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

    UIAction<> OnIconLvlClicked, OnIconFameClicked, OnIconTournamentScoreClicked, ViewProfileEvent;

    void SetupFormValues(Values values); // UpdateWidgets shows them.
    void UpdateWidgets();
    void RefreshTournamentData();
    Vector2 GetTopOffset() const; // What stands below the panel makes so much room for the tournament's score.
    // Changes nothing on the screen; it only makes the next experience value appear without
    // animation.
    void ResetForm() { m_firstInit = true; }
    void UpdatePlayerName();
    Mode CurrentMode() const { return _values.mode; }
    // Switches the visible group at once, with no call to UpdateWidgets needed.
    void SetCurrentMode(Mode mode);

    // The empty title makes ShowLevelHint use its standard one with the level in it.
    void IconLevelClicked() { ShowLevelHint(""); }
    void ShowLevelHint(const std::string& customTitle);
    void IconFameClicked();
    void IconTournamentScoreClicked();
    void ViewProfileClicked() { InvokeUIAction(ViewProfileEvent); }

    Handle<SceneObject> CityModeGroupWidget, CampaignModeGroupWidget, BattleModeGroupWidget,
        SquadLevelCounterGroupBattleMode, IconWithCircleForBadgeGroupPvPBattle, LeftBoundMarkerWidget,
        RightBoundMarkerWidget;
    Handle<ZoText> LevelCounter, LevelCounterBattleMode, CCLevelText, PlayerName, PlayerNameBattleMode, CampaignName,
        SquadLevelCounterBattleMode, SquadNameBattleMode, FameCounterDefault, SquadWarBaseLabel,
        tournamentMedalsCounter;
    Handle<UIBadgeWidget> SquadBadgeBattleMode;
    Handle<Image> IconNoCircleForBadgePvPBattle, VipIcon;
    Handle<RectTransform> FameIconMarker; // Flying fame goes here.
    Handle<ZO_Btn> ViewProfileBtn;
    Handle<UIProgressWidgetCircle> CircleProgressBar;
    // The group with this ID is enabled while the tournament score is shown and disabled
    // otherwise.
    std::string tournamentGroupID;
    Vector2 topOffset;
    // The first flag chooses the number format for level and fame; the second lets OnLateFrame fit
    // the name between the two markers.
    bool ToDigitNumber = true, DynamicControlPlayersNameWidth = true;

private:
    void ShowProfileButton();
    void ShowName();
    void ShowSquad();
    void ShowExperience();
    void RefreshVipState();
    bool ShowsTournamentScore() const;
    void RaiseHint(const UIAction<>& action, std::string title, std::string message);

    // Null until Construct, and the tournament methods use both pointers without a check.
    SquadEventHelper* _squadEventHelper = nullptr;
    SignalBus* _signalBus = nullptr;
    Values _values;
    std::optional<std::tuple<int32_t, int32_t, float>> _nameFittedFor; // the screen's size, and the left marker's x
    // Compared with the next value to spot a drop. The starting 1 is not compared, since the first
    // update takes the m_firstInit path and overwrites it.
    float m_lastValue = 1;
    bool m_firstInit = true;

    // The click handlers are listed beside the widgets so that both can be found by name; private
    // state and helpers are left out.
    BOOST_DESCRIBE_CLASS(UIFormPlayer, (UIForm),
                         (CityModeGroupWidget, CampaignModeGroupWidget, BattleModeGroupWidget,
                          SquadLevelCounterGroupBattleMode, IconWithCircleForBadgeGroupPvPBattle, LeftBoundMarkerWidget,
                          RightBoundMarkerWidget, LevelCounter, LevelCounterBattleMode, CCLevelText, PlayerName,
                          PlayerNameBattleMode, CampaignName, SquadLevelCounterBattleMode, SquadNameBattleMode,
                          FameCounterDefault, SquadWarBaseLabel, tournamentMedalsCounter, SquadBadgeBattleMode,
                          IconNoCircleForBadgePvPBattle, VipIcon, FameIconMarker, ViewProfileBtn, CircleProgressBar,
                          tournamentGroupID, topOffset, ToDigitNumber, DynamicControlPlayersNameWidth, IconLevelClicked,
                          IconFameClicked, IconTournamentScoreClicked, ViewProfileClicked),
                         (), ())
};

} // namespace orvanta
