/*
 * Declares the settings window as a passive view between the scene's controls and its tool.
 * Controls call the private handlers, and these raise the public events. In the other direction
 * the tool calls the setters, which write into the controls held by the handles. The list of
 * described members at the end names the handles and handlers, so it has to be kept in step with
 * them.
 */
#pragma once

#include "core/settings/PlatformHelper.h"
#include "ui/forms/UIForm.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Friend;
class Image;
class RectTransform;
class Slider;
class SquadInfo;
class Toggle;
class UIButtonsMenu;
class UIScrollList;
class ZOBtnStyle;
class ZO_Btn;
class ZoText;

// The modes exclude each other: SetupTabModeButtons shows the content of one and hides the other
// two.
enum class FriendsTabMode : int32_t { friends = 0, squads = 1, settings = 2 };

// The older window of settings, with the player's friends and favourite squads. Its tool fills it.
class UIFormFriends : public UIForm {
public:
    // Raised through InvokeUIAction by the handlers below. The window does not act on these
    // itself, so a tap has no effect beyond what the listeners do.
    UIAction<> CloseEvent, AchievementsEvent, FbInviteEvent, GpInviteEvent, FriendsTabEvent, SquadsTabEvent;
    UIAction<> SettingsTabEvent, GraphicSettingsEvent, ContentSettingsEvent, GameVersionClickEvent, SupportClickEvent;
    UIAction<> FAQClickEvent, TOSButtonClickEvent, PrivacyButtonClickEvent, LanguageSelectEvent, CouponEvent;
    UIAction<> FacebookButtonClickEvent, GooglePlusButtonClickEvent, SignInWithAppleClickEvent;
    // Raised from the menu after it has closed, with the friend it was open for.
    UIAction<Ref<Friend>> VisitEvent, InviteEvent;
    UIAction<std::string> OnProfileEvent; // a player's name
    UIAction<int32_t> ViewSquadEvent;     // a squad's id
    // Carries the toggle's new value.
    UIAction<bool> OnDeployUITypeToggleEvent;
    UIAction<float> MusicValueChangedEvent, SFXValueChangedEvent;

    void OnCreate() override;
    void OnEnable() override;

    void SetMusicVolume(float value);
    void SetSFXVolume(float value);
    void SetupUIDeployToggleItem(bool separateDeployControl);
    void SetActiveGameVersionButton(bool value);
    // Also closes an open menu.
    void SetupTabModeButtons(FriendsTabMode mode);
    // Takes the rows over and hides the loading text, even if there are no rows.
    void RefreshFriendsScroll(ScrollItems rows);
    void RefreshSquadsScroll(ScrollItems rows);
    // Returns at once; the icons, captions and buttons change later, when the services have
    // answered. It includes the Apple button, so there is no need to call the next method as well.
    void UpdateWidgets() { AskForLogins().Forget(); }
    // Also returns at once, with the button locked until the answer comes.
    void UpdateSignInWithAppleButton() { AskForAppleLogin().Forget(); }
    void UpdateFBState(bool has_fb);
    void UpdateGoogleState(bool connected);
    // Does no harm when no menu is open: it then only clears what is already empty.
    void CloseMenu(bool animation);

    // Boost.Describe knows just the members it is given, so a new handle belongs into the list at
    // the end too.
    Handle<UIScrollList> friendsScroll, squadsScroll;
    Handle<SceneObject> friendsTab, squadsTab, settingsTab, gpIcon, gpGamepadIcon;
    Handle<ZO_Btn> friendsTabButton, squadsTabButton, settingsTabButton, gameVersionButton, CouponButton;
    // Only fbInviteButton may be missing for the login code; the other three are used without a
    // check.
    Handle<ZO_Btn> fbInviteButton, facebookButton, gpButton, signInWithAppleButton;
    Handle<ZoText> friendsLoadingText, noFavoriteSquadsText, PlatformDependentText, YouArePlayingText;
    Handle<ZoText> SocialStatusIsLogInText, SocialStatusIsNotLogInText, GameVersionValue;
    Handle<UIButtonsMenu> ButtonsMenu;
    // Both sliders are required, since the volume setters use them unchecked.
    Handle<Slider> MusicSlider, SFXSlider;
    // May be missing; SetupUIDeployToggleItem then does nothing.
    Handle<Toggle> UIDeployToggle;
    Handle<Image> Flag;
    Handle<ZOBtnStyle> ChosenTabStyle, OtherTabStyle;

private:
    // What the services last answered. All are false until then, so the window starts as logged
    // out.
    struct LoggedInStateInfo {
        bool AppleLoggedIn = false, FacebookLoggedIn = false, GameCenterOrGooglePlayGameServicesLoggedIn = false;
        // A login to the game service alone does not count: with only that flag set, the window
        // still shows the texts for a player without an account.
        bool IsLoggedIn() const { return AppleLoggedIn || FacebookLoggedIn; }
    };
    // Both coroutines resume on the window's members, so they check its destroy token after each
    // wait.
    Task<> AskForLogins();
    Task<> AskForAppleLogin();
    void UpdateFbButtonActivity();
    void SetAccountLogInStatusText(bool isLogIn);
    void SetPlatformText();
    // Serves dragging and the mouse wheel of both lists; which list moved does not matter, as
    // there is one menu.
    void ScrollMoved(UIScrollList&) { CloseMenu(/*animation=*/true); }
    void ShowMenu(RectTransform& row, UIScrollList& list, const std::vector<std::string>& entries);

    // The sender is the control that was tapped; the handler looks for the row above it.
    void OnMenu(Component* sender);
    void OnSquadMenu(Component* sender);
    // Here the sender must carry the ZO_Btn itself, as its text tells which entry was chosen.
    void MenuItemClicked(Component* sender);
    // From here on the handlers only pass the tap or the new value on.
    void OnMusicValueChanged(float value) { InvokeUIAction(MusicValueChangedEvent, value); }
    void OnSFXValueChanged(float value) { InvokeUIAction(SFXValueChangedEvent, value); }
    void OnUIDeployToggleItemValueChanged(bool value) { InvokeUIAction(OnDeployUITypeToggleEvent, value); }
    void CloseClicked() { InvokeUIAction(CloseEvent); }
    void AchievementsClicked() { InvokeUIAction(AchievementsEvent); }
    void FbInviteClicked() { InvokeUIAction(FbInviteEvent); }
    void FriendsTabClicked() { InvokeUIAction(FriendsTabEvent); }
    void SquadsTabClicked() { InvokeUIAction(SquadsTabEvent); }
    void SettingsTabClicked() { InvokeUIAction(SettingsTabEvent); }
    void GraphicSettingsClicked() { InvokeUIAction(GraphicSettingsEvent); }
    void ContentSettingsClicked() { InvokeUIAction(ContentSettingsEvent); }
    void GameVersionClicked() { InvokeUIAction(GameVersionClickEvent); }
    void SupportClicked() { InvokeUIAction(SupportClickEvent); }
    void FAQClicked() { InvokeUIAction(FAQClickEvent); }
    void TOSClicked() { InvokeUIAction(TOSButtonClickEvent); }
    void PrivacyClicked() { InvokeUIAction(PrivacyButtonClickEvent); }
    void LanguageClicked() { InvokeUIAction(LanguageSelectEvent); }
    void CouponClicked() { InvokeUIAction(CouponEvent); }
    void FacebookClicked() { InvokeUIAction(FacebookButtonClickEvent); }
    void GooglePlusClicked() { InvokeUIAction(GooglePlusButtonClickEvent); }
    void SignInWithAppleClicked() { InvokeUIAction(SignInWithAppleClickEvent); }

    // Holds the editor until OnCreate asks for the real platform.
    Platforms platform = Platforms::editor;
    LoggedInStateInfo _loggedInState;
    // Three states: empty means there is no invite button, false that the platform hides it for
    // good, true that the Facebook login and the feature decide.
    std::optional<bool> _fbInviteButtonIsActiveByPlatform;
    Ref<Friend> _friend; // whose menu is open
    // The squad whose menu is open. Never set together with _friend.
    Ref<SquadInfo> _favoriteSquad;
    BOOST_DESCRIBE_CLASS(
        UIFormFriends, (UIForm),
        (friendsScroll, squadsScroll, friendsTab, squadsTab, settingsTab, gpIcon, gpGamepadIcon, friendsTabButton,
         squadsTabButton, settingsTabButton, gameVersionButton, CouponButton, fbInviteButton, facebookButton, gpButton,
         signInWithAppleButton, friendsLoadingText, noFavoriteSquadsText, PlatformDependentText, YouArePlayingText,
         SocialStatusIsLogInText, SocialStatusIsNotLogInText, GameVersionValue, ButtonsMenu, MusicSlider, SFXSlider,
         UIDeployToggle, Flag, ChosenTabStyle, OtherTabStyle),
        (),
        (OnMenu, OnSquadMenu, MenuItemClicked, OnMusicValueChanged, OnSFXValueChanged, OnUIDeployToggleItemValueChanged,
         CloseClicked, AchievementsClicked, FbInviteClicked, FriendsTabClicked, SquadsTabClicked, SettingsTabClicked,
         GraphicSettingsClicked, ContentSettingsClicked, GameVersionClicked, SupportClicked, FAQClicked, TOSClicked,
         PrivacyClicked, LanguageClicked, CouponClicked, FacebookClicked, GooglePlusClicked, SignInWithAppleClicked))
};

} // namespace orvanta
