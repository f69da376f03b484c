/*
 * Declares the settings window's bindable state and the actions it raises. The owner fills a
 * FormSettingsDataModel, and UpdateStaticData spreads it over the properties that the views are
 * bound to. In the other direction, private handlers turn clicks into actions; the owner carries
 * them out and reports back through public methods such as SetupTabsVisibility,
 * RefreshSoundsButton or UpdateFBState. A click handler therefore changes no property by itself,
 * apart from the squad menu's.
 */
#pragma once

#include "ui/forms/UIActions.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/mvvm/views/ControlViews.h"

namespace orvanta {

class SquadInfo;
class UIFavoriteSquadMVVMWidget;
class UIScrollList;
class ZO_Btn;

// The enumerator's name is sent to the tab control as TabContentIdent, so renaming one also
// changes which content it asks for.
enum class SettingsTabMode : int32_t { Settings = 0, Favorites = 1, Options = 2 };
// Boost.Describe knows only the enumerators listed here, so a new tab has to be added in both
// places.
BOOST_DESCRIBE_ENUM(SettingsTabMode, Settings, Favorites, Options)

struct FormSettingsDataModel {
    // The stored choices as they were when the model was filled; UpdateStaticData copies each into
    // its own property.
    struct OptionsTabSettings {
        bool IsSeparateControlArmyMode = false, CanReceiveEmoticons = false, RuzozContainerMode = false,
             ChangeShipSkinMode = false;
    };
    // Ready to show, the level included. CurrentLocal selects the language flag, and GameVersion
    // is put behind a localised label.
    std::string PlayerName, PlayerLevel, CurrentLocal, GameVersion;
    // Without the Zerg base, the toggles for composing species are hidden; their value is copied
    // all the same.
    bool FacebookAvailable = false, IsZergBaseAvailable = false;
    OptionsTabSettings OptionsTabData;
};

// What the settings window shows. It keeps no preference: each change is told to the tool, which stores it.
class FormSettingsViewModel : public ViewModel<FormSettingsDataModel> {
public:
    // These carry the view model itself as argument. A tab click only asks for the tab: the window
    // changes when SetupTabsVisibility is called.
    UIAction<> OnCloseEvent, OnSettingsClickTabEvent, OnFavoritesClickTabEvent, OnOptionsClickEvent,
        OnGraphicSettingsClickEvent, OnChangePlayerNameClickEvent, OnSupportClickEvent, OnLanguageSelectClickEvent,
        OnSoundSettingsClickEvent, OnCommunityClickEvent, OnCouponClickEvent, OnGameVersionClickEvent,
        OnPrivacyBtnClickEvent, OnTermsOfUseBtnClickEvent, FAQClickEvent, OnDeleteAccountClickEvent,
        NeedSquadsUpdateEvent;
    // Raised whether the account is connected or not; the listener has to find out if the click
    // means login or logout.
    UIAction<> FacebookButtonClickEvent, GooglePlusButtonClickEvent, SignInWithAppleClickEvent, ZoIdClickEvent;
    UIAction<> OnUIMenuButtonsClickEvent; // with the chosen entry's text
    UIAction<> ArmyControlChangeModeClickEvent, ShowHideBattleEmotionsClickEvent, SetupSpeciesComposeClickEvent,
        SetupChangeShipSkinClickEvent; // with the new state

    Property<std::string> LogicalGroupString, PlayerName, PlayerLevel, CurrentLanguageFlag, GameVersionValueText;
    // Replaced by a new object on each SetupTabsVisibility.
    Property<Ref<TabControlViewData>> CurrentTab;
    // Grey means that the sounds are off. The visibilities depend on platform, portal and
    // configuration, not on the player.
    Property<bool> SoundsBtnIsGrayScaled, SupportBtnVisibility, FAQBtnVisibility, TermsOfUseBtnVisibility,
        PrivacyPoliceBtnVisibility, CouponBtnVisibility, ShowComunityBtn, ShowSocialsSection, GameVersionBtnVisibility;

    // The Apple button has two switches: whether the platform offers it, and whether it can be
    // pressed just now.
    Property<bool> SocialFbButtonVisibility, SocialButtonAppleIdVisibility, SocialButtonAppleIdInteractable,
        ZoIdButtonActive;
    Property<std::string> SocialButtonFbText, SocialButtonGoogleText, SocialButtonAppleIdText, ZoIdButtonText;

    ScrollItemDataViewList<SquadInfo> Squads;
    Property<bool> FavoriteSquadsListEmptyTextVisibility;
    Property<Callback<void(UIScrollList*)>> GetScrollProperty; // The list hands itself over.
    Property<Ref<ButtonsMenuParameters>> ButtonsMenuDataProperty;
    // Null while no menu is open; SquadScrollMoved relies on this to ignore ordinary scrolling.
    Ref<SquadInfo> FavoriteSquad; // whose menu is open

    // Copied from the model by UpdateStaticData. The toggle handlers don't write them, so they
    // follow a new choice only after the model has been refreshed.
    Property<bool> IsSeparateArmyControlMode, IsDisplayEmoticonsInBattle, IsComposeSpecies, IsShipSkinChanged,
        SpeciesComposeTogglesVisibility;

    FormSettingsViewModel();
    ~FormSettingsViewModel() override;
    void UpdateStaticData() override;
    void SetupTabsVisibility(SettingsTabMode tabMode);
    void RefreshSoundsButton();

    void UpdateWidgets() { AskForLogins().Forget(); } // the accounts' buttons; the answers come later
    // Lets the owner set the text directly once a login or logout has ended, without asking the
    // services again.
    void UpdateFBState(bool has_fb);
    void UpdateGoogleState(bool connected);
    void UpdateSignInWithAppleButton() { AskForAppleLogin().Forget(); }

    void SetupFavoriteSquadsScroll(const std::vector<Ref<SquadInfo>>& favoriteSquads); // none keeps the rows
    void ShowFavoriteSquadMenu(UIFavoriteSquadMVVMWidget* squadWidget); // a second call for the same squad closes it
    void CloseMenu(bool hideWithAnimation);
    void OnUIMenuButtonsClick(ZO_Btn* button);

private:
    // Shifts the menu sideways from the squad's row and leaves its height alone.
    static constexpr Vector2 SquadsButtonMenuOffset{371.5f, 0};

    void Raise(const UIAction<>& action);
    void RaiseWhenOn(bool toggle, const UIAction<>& action, bool state); // Of a pair, the toggle that went on speaks.
    // Both tasks are started without being awaited, so a caller must not expect the account
    // buttons to be up to date on return.
    Task<> AskForLogins();
    Task<> AskForAppleLogin();

    void OnClose() { Raise(OnCloseEvent); }
    void OnSettingsTabClick() { Raise(OnSettingsClickTabEvent); }
    void OnSquadsTabClick() { Raise(OnFavoritesClickTabEvent); }
    void OnOptionsTabClickHandler() { Raise(OnOptionsClickEvent); }
    void OnChangePlayerNameClick() { Raise(OnChangePlayerNameClickEvent); }
    void OnCouponBtnClick() { Raise(OnCouponClickEvent); }
    void OnChangeLanguageClick() { Raise(OnLanguageSelectClickEvent); }
    void OnGraphicSettingsClick() { Raise(OnGraphicSettingsClickEvent); }
    void OnSoundSettingsClick() { Raise(OnSoundSettingsClickEvent); }
    void OnSupportClick() { Raise(OnSupportClickEvent); }
    void OnFAQClick() { Raise(FAQClickEvent); }
    void OnComunityClick() { Raise(OnCommunityClickEvent); }
    void OnGameVersionClick() { Raise(OnGameVersionClickEvent); }
    void OnPrivacyBtnClick() { Raise(OnPrivacyBtnClickEvent); }
    void OnTermsOfUseBtnClick() { Raise(OnTermsOfUseBtnClickEvent); }
    void OnDeleteAccountClick() { Raise(OnDeleteAccountClickEvent); }
    void OnFacebookClick() { Raise(FacebookButtonClickEvent); }
    void OnGooglePlusClick() { Raise(GooglePlusButtonClickEvent); }
    void OnSignInWithAppleButtonClick() { Raise(SignInWithAppleClickEvent); }
    void OnZoIdButtonClick() { Raise(ZoIdClickEvent); }
    // From here on the handlers come in pairs that share an action and differ in the state they
    // send. If the player picks the join mode, its handler gets true and sends false, while the
    // separate mode's handler gets false and stays silent.
    void OnArmyControlSeparateModeClick(bool toggle) { RaiseWhenOn(toggle, ArmyControlChangeModeClickEvent, true); }
    void OnArmyControlJoinModeClick(bool toggle) { RaiseWhenOn(toggle, ArmyControlChangeModeClickEvent, false); }
    void OnShowEmotionsInBattleClick(bool toggle) { RaiseWhenOn(toggle, ShowHideBattleEmotionsClickEvent, true); }
    void OnHideEmotionsInBattleClick(bool toggle) { RaiseWhenOn(toggle, ShowHideBattleEmotionsClickEvent, false); }
    void OnSetupSpeciesComposeClick(bool toggle) { RaiseWhenOn(toggle, SetupSpeciesComposeClickEvent, true); }
    void OnSetupSpeciesDontComposeClick(bool toggle) { RaiseWhenOn(toggle, SetupSpeciesComposeClickEvent, false); }
    void OnSetupChangeShipSkinClick(bool toggle) { RaiseWhenOn(toggle, SetupChangeShipSkinClickEvent, true); }
    void OnSetupDontChangeShipSkinClick(bool toggle) { RaiseWhenOn(toggle, SetupChangeShipSkinClickEvent, false); }
    void SquadScrollMoved(UIScrollList& list);
    // Needs no check for an open menu: closing without one just hands over closing parameters
    // again.
    void MouseWheelHappenedHandler() { CloseMenu(/*hideWithAnimation=*/true); }

    // Comes from the view through GetScrollProperty; null before that.
    Handle<UIScrollList> _favoriteSquadsScroll;

    // Bound by name: a new property or click handler has to be listed here as well, or
    // Boost.Describe does not report it. The actions are left out, since listeners use them
    // directly.
    BOOST_DESCRIBE_CLASS(
        FormSettingsViewModel, (),
        (LogicalGroupString, PlayerName, PlayerLevel, CurrentLanguageFlag, GameVersionValueText, CurrentTab,
         SoundsBtnIsGrayScaled, SupportBtnVisibility, FAQBtnVisibility, TermsOfUseBtnVisibility,
         PrivacyPoliceBtnVisibility, CouponBtnVisibility, ShowComunityBtn, ShowSocialsSection, GameVersionBtnVisibility,
         SocialFbButtonVisibility, SocialButtonAppleIdVisibility, SocialButtonAppleIdInteractable, ZoIdButtonActive,
         SocialButtonFbText, SocialButtonGoogleText, SocialButtonAppleIdText, ZoIdButtonText, Squads,
         FavoriteSquadsListEmptyTextVisibility, GetScrollProperty, ButtonsMenuDataProperty, IsSeparateArmyControlMode,
         IsDisplayEmoticonsInBattle, IsComposeSpecies, IsShipSkinChanged, SpeciesComposeTogglesVisibility),
        (),
        (OnClose, OnSettingsTabClick, OnSquadsTabClick, OnOptionsTabClickHandler, OnChangePlayerNameClick,
         OnCouponBtnClick, OnChangeLanguageClick, OnGraphicSettingsClick, OnSoundSettingsClick, OnSupportClick,
         OnFAQClick, OnComunityClick, OnGameVersionClick, OnPrivacyBtnClick, OnTermsOfUseBtnClick, OnDeleteAccountClick,
         OnFacebookClick, OnGooglePlusClick, OnSignInWithAppleButtonClick, OnZoIdButtonClick,
         OnArmyControlSeparateModeClick, OnArmyControlJoinModeClick, OnShowEmotionsInBattleClick,
         OnHideEmotionsInBattleClick, OnSetupSpeciesComposeClick, OnSetupSpeciesDontComposeClick,
         OnSetupChangeShipSkinClick, OnSetupDontChangeShipSkinClick))
};

} // namespace orvanta
