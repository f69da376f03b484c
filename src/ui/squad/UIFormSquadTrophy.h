/*
 * Declares a form with two sheets, the trophy funds and the top players, plus a popup laid over
 * them. The open sheet is the form's own state, and users of the form follow it through
 * CurrentSheetChangedEvent or CurrentSheet. The form does not fetch players: they are handed in
 * through UpdateTopPlayersData.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "ui/forms/UIForm.h"
#include "ui/leaderboards/TopPlayersItem.h"

namespace orvanta {

class UIScrollList;
class UITrophyFundInfoWidget;
class ZOBtnStyle;
class ZO_Btn;
class ZoText;

// What the squad wins together in an invasion: the fund's tables, and who has won most stars for it.
class UIFormSquadTrophy : public UIForm {
public:
    enum class SheetType : int32_t { TrophyFunds = 0, TopPlayers = 1 };

    ~UIFormSquadTrophy() override;
    void OnDisable() override;

    UIAction<> OnCloseEvent, TrophyFundsButtonClickedCallback, TopPlayersButtonClickedCallback,
        TopPlayerScrollPopulatedEvent, InfoClickedEvent, CurrentSheetChangedEvent;

    // SetCurrentSheet passes one of these to EnableLogicalGroup, so they must match the group
    // names used by the form's objects.
    std::string TrophyFundsSheetId, TopPlayersSheetId; // logical groups
    Handle<ZO_Btn> TrophyFundsButton, TopPlayersButton;
    Handle<UITrophyFundInfoWidget> TrophyFunsInfo;
    Handle<UIScrollList> TopPlayersScroll;
    Handle<ZoText> TopPlayersLoadingText;
    Handle<SceneObject> InfoPopup; // It covers the form until it is touched.
    // The two styles trade places between the buttons whenever the sheet changes.
    Handle<ZOBtnStyle> ChosenSheetStyle, OtherSheetStyle;

    SheetType CurrentSheet() const { return _currentSheet; }
    void SetCurrentSheet(SheetType sheet);
    void UpdateTopPlayersData(std::vector<Ref<TopPlayersItem>> data);
    void ShowInfoPopup() { SetShown(InfoPopup, true); }
    void OnPopupTrigger() { SetShown(InfoPopup, false); }

    void CloseButtonClicked() { InvokeUIAction(OnCloseEvent); }
    // Does not open the popup itself; a listener to InfoClickedEvent can do so through
    // ShowInfoPopup.
    void InfoButtonClicked() { InvokeUIAction(InfoClickedEvent); }
    void TrophyFundsSheetButtonClicked();
    void TopPlayersSheetButtonClicked();

private:
    void ChooseSheet(SheetType sheet, const UIAction<>& clicked);
    void OnScrollPopulated(UIScrollList& list);

    // Because this starts at TrophyFunds, a first click on that button is ignored as already
    // chosen. SetCurrentSheet has to be called once to draw the opening sheet.
    SheetType _currentSheet = SheetType::TrophyFunds;

    BOOST_DESCRIBE_CLASS(UIFormSquadTrophy, (UIForm),
                         (TrophyFundsSheetId, TopPlayersSheetId, TrophyFundsButton, TopPlayersButton, TrophyFunsInfo,
                          TopPlayersScroll, TopPlayersLoadingText, InfoPopup, ChosenSheetStyle, OtherSheetStyle,
                          OnPopupTrigger, CloseButtonClicked, InfoButtonClicked, TrophyFundsSheetButtonClicked,
                          TopPlayersSheetButtonClicked),
                         (), ())
};

} // namespace orvanta
