/*
 * Declares the form for a finished war and the row component that sets one figure of both squads
 * side by side. Callers hand over no figures: they switch between loading message and content and
 * ask for an update, and the form reads the rest itself. Presses leave as three actions.
 */
#pragma once

#include "sync/records/SquadInfo.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class CostValueType;
class UIBadgeWidget;
class UISmoothTextCounter;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

class UISquadWarResultRow : public Component { // one figure of both squads
public:
    Handle<ZoText> Mine, Label, Enemys;
    BOOST_DESCRIBE_CLASS(UISquadWarResultRow, (Component), (Mine, Label, Enemys), (), ())
};

// How a war of the older kind has ended. It reads that from the squad's record.
class UIFormSquadWarResult : public UIForm {
public:
    void OnEnable() override;

    UIAction<> CloseEvent, ViewMapEvent, StartWarEvent;

    void SetStartWarButtonState(bool active);
    // Also clears the title, which only UpdateResultsFromModel writes again.
    void HideContentShowLoadingMessage();
    void ShowContentHideLoadingMessage();
    // Needs both our squad and its enemy in the model; otherwise the call changes nothing.
    void UpdateResultsFromModel();

    Handle<ZoText> TitleSprite, MySquadNameCounter, EnemySquadNameCounter, MySquadLevelCounter, EnemySquadLevelCounter,
        WarReportLabel, EarnedExpLabel, SmoothCountersLabel, LoadingTextCounter;
    Handle<ZoFontStyle> TitleVictoryColorStyle, TitleDefeatColorStyle;
    Handle<SceneObject> BlueTitleBack, GreenTitleBack, RedTitleBack, MySquadLevelCounterGroup,
        EnemySquadLevelCounterGroup, SmoothCountersLayout;
    Handle<UIBadgeWidget> MySquadBadge, EnemySquadBadge;
    // Their order decides which figure each row gets: five are supplied for the report and four
    // for the experience.
    std::vector<Handle<UISquadWarResultRow>> ReportRows, ExperienceRows;
    // The first three take the loot, and an update hides any beyond them.
    std::vector<Handle<UISmoothTextCounter>> SmoothCounters;
    // The spelling VeiwMapButton is repeated in the description below and is the name that
    // reflection reports, so both places have to change together.
    Handle<ZO_Btn> VeiwMapButton, StartWarButton;

    void Close() { InvokeUIAction(CloseEvent); }
    void ViewMap() { InvokeUIAction(ViewMapEvent); }
    void StartWar() { InvokeUIAction(StartWarEvent); }

private:
    void ShowOutcome(std::optional<ButtleResult> result);
    void ShowReport(const SquadInfo& squad);
    void ShowExperience(const SquadInfo& squad);
    void ShowLoot(const SquadInfo& squad);

    BOOST_DESCRIBE_CLASS(UIFormSquadWarResult, (UIForm),
                         (TitleSprite, MySquadNameCounter, EnemySquadNameCounter, MySquadLevelCounter,
                          EnemySquadLevelCounter, WarReportLabel, EarnedExpLabel, SmoothCountersLabel,
                          LoadingTextCounter, TitleVictoryColorStyle, TitleDefeatColorStyle, BlueTitleBack,
                          GreenTitleBack, RedTitleBack, MySquadLevelCounterGroup, EnemySquadLevelCounterGroup,
                          SmoothCountersLayout, MySquadBadge, EnemySquadBadge, ReportRows, ExperienceRows,
                          SmoothCounters, VeiwMapButton, StartWarButton, Close, ViewMap, StartWar),
                         (), ())
};

} // namespace orvanta
