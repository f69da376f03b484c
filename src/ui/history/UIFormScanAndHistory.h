/*
 * Declares the form that offers a scan and lists past battles. Other code pushes state in through
 * the Update and Setup methods, SetInfo and RefreshAttacks, and learns what the player asks for
 * from the UIAction events. The form decides nothing about scans or visits itself; it only reports
 * the click, with the attack where one is concerned.
 */
#pragma once

#include "engine/base/Ref.h"
#include "sync/records/Attack.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class Component;
class SceneObject;
class UIButtonsMenu;
class UIScrollList;
class ZOBtnStyle;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

enum class AttackHistoryMode : int32_t { Defence = 0, Attack = 1 };

// It shows the player's fame, the price of a scan, and the log of defences or of attacks.
class UIFormScanAndHistory : public UIForm {
public:
    void OnCreate() override;

    UIAction<> CloseEvent, DefenceLogButtonClickEvent, AttackLogButtonClickEvent, ScanEvent;
    // Each of these carries the attack of the row pressed, or of the row whose menu is open.
    UIAction<Ref<Attack>> ReplayEvent, RevengeEvent, VisitEvent, OnProfileEvent, ViewSquadEvent, ShareReplayEvent;
    Handle<ZoText> Fame, ScanCost, Info, UnderShieldCounter;
    Handle<SceneObject> UnderShieldLayout;
    Handle<ZoFontStyle> AvailableStyle, UnavailableStyle;
    Handle<ZO_Btn> DefenceLogButton, AttackLogButton;
    Handle<ZOBtnStyle> ChosenModeStyle, OtherModeStyle;
    Handle<UIScrollList> List;
    Handle<UIButtonsMenu> Menu;

    void UpdateFame(int32_t fame);
    // The style is chosen by the minerals held at the time of the call, so a change in them shows
    // only after another call.
    void UpdateScanCost(int32_t cost);
    // A cutTime of 0 or less hides the layout.
    void SetupUnderShieldAttack(int32_t cutTime);
    void SetupHistoryModeButtons(AttackHistoryMode mode);
    void SetInfo(std::string_view text); // in place of the rows
    void RefreshAttacks(const std::vector<Ref<Attack>>& attacks);

    void OnClose() { InvokeUIAction(CloseEvent); }
    void OnDefenceLogButtonClick() { InvokeUIAction(DefenceLogButtonClickEvent); }
    void OnAttackLogButtonClick() { InvokeUIAction(AttackLogButtonClickEvent); }
    void OnScanButtonClick() { InvokeUIAction(ScanEvent); }
    // The names of this handler and the next two must match the strings that the rows pass to
    // Tell, as the call goes by name.
    void OnReplayHandler(Component* row);
    void OnRevengeHandler(Component* row);
    void OnMenuHandler(Component* row);
    // The sender must hold a ZO_Btn, whose text tells which entry was chosen.
    void MenuItemClicked(Component* sender);

private:
    void OnScrollMoved(UIScrollList& list);
    void OnMouseWheel(UIScrollList&);
    void CloseMenu(bool animation);

    // It is set when the menu opens and cleared by CloseMenu; null means that there is nothing to
    // close.
    Ref<Attack> _menuAttack;
    BOOST_DESCRIBE_CLASS(UIFormScanAndHistory, (UIForm),
                         (Fame, ScanCost, Info, UnderShieldCounter, UnderShieldLayout, AvailableStyle, UnavailableStyle,
                          DefenceLogButton, AttackLogButton, ChosenModeStyle, OtherModeStyle, List, Menu, OnClose,
                          OnDefenceLogButtonClick, OnAttackLogButtonClick, OnScanButtonClick, OnReplayHandler,
                          OnRevengeHandler, OnMenuHandler, MenuItemClicked),
                         (), ())
};

} // namespace orvanta
