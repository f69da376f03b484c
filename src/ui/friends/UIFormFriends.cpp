/*
 * Fills the settings window and turns taps into events for its tool. The tool pushes values, rows
 * and the chosen tab in through the public setters. Login states first come from the user's record
 * and are later replaced by the answers of the social services, which arrive in coroutines that
 * may outlast the window. A single popup menu serves both lists: _friend or _favoriteSquad
 * remembers whose menu is open, and MenuItemClicked turns the tapped entry into an event for that
 * friend or squad.
 */
#include "ui/friends/UIFormFriends.h"

#include "config/Feature.h"
#include "config/texts/FormSettingsConstants.h"
#include "config/texts/FormSquadControlConstants.h"
#include "config/texts/SelectedItemMenuConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/BuildSettingsAsset.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "features/chat/ChatMuteHelper.h"
#include "localisation/L10N.h"
#include "localisation/LocaleManager.h"
#include "model/world/LibModel.h"
#include "platform/social/Social.h"
#include "sync/records/SquadInfo.h"
#include "ui/controls/ZOBtnStyle.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/friends/UIFriend.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/squad/UIFavoriteSquadMVVMWidget.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIButtonsMenu.h"

namespace orvanta {

using Texts = GlobalConstants::FormSettingsConstants;
using Entries = GlobalConstants::SelectedItemMenuConstants;
using SquadTexts = GlobalConstants::FormSquadControlConstants;

static const Registered<UIFormFriends> registered;

void UIFormFriends::OnCreate() {
    UIForm::OnCreate();
    platform = PlatformHelper::currentPlatform();
    DisableAllLogicalGroups();
    EnableLogicalGroup(NameOf(platform));
    // Read before UpdateFbButtonActivity first changes the button, so it keeps what the platform's
    // groups decided. Without a button it stays empty.
    if (fbInviteButton) _fbInviteButtonIsActiveByPlatform = fbInviteButton->GetSceneObject().ActiveSelf();
    UpdateFbButtonActivity();
    for (const Handle<UIScrollList>& list : {friendsScroll, squadsScroll}) {
        // The menu is aligned to a row, so it is closed as soon as the row moves away under it.
        list->ScrollMoved.Add(this, &UIFormFriends::ScrollMoved);
        list->MouseWheelHappend.Add(this, &UIFormFriends::ScrollMoved);
    }
}

void UIFormFriends::OnEnable() {
    UIForm::OnEnable();
    CloseMenu(/*animation=*/false);
    ShowText(GameVersionValue, Format("{0} {1}", Texts::SettingsGameVersion.Text(), Holder::BuildSettings->version));
    // The record answers at once, so the buttons have captions before AskForLogins has heard from
    // the services.
    const Ref<User> user = Holder::Social->GetUser();
    UpdateFBState(user->HasFacebook());
    UpdateGoogleState(user->HasGooglePlayGameServices());
    SetPlatformText();
    FormUtility::SetImageFromAtlas(Flag.Get(), Holder::LocaleManager->GetCurrentLocaleNotSafe());
    SetShown(CouponButton, Feature::CouponEnabled());
}

void UIFormFriends::SetPlatformText() {
    using enum Platforms;
    const auto isOneOf = [this](std::initializer_list<Platforms> some) {
        return std::ranges::count(some, platform) > 0;
    };
    // An iphone gets the account description and no YouArePlayingText; the editor gets the
    // reverse; win8, amazon and samsung get neither.
    const bool asksForAccount = isOneOf({iphone, android, tstore, iphone_kakao, android_kakao, app_bazar, rustore});
    ShowText(PlatformDependentText,
             asksForAccount ? L10N::GetLocalizedL10NInfo("account_isLogin_description") : std::string());
    SetShown(YouArePlayingText, !asksForAccount && !isOneOf({win8, amazon, samsung}));
}

// ---- What its tool sets

void UIFormFriends::SetMusicVolume(float value) {
    MusicSlider->SetValue(value);
}

void UIFormFriends::SetSFXVolume(float value) {
    SFXSlider->SetValue(value);
}

void UIFormFriends::SetupUIDeployToggleItem(bool separateDeployControl) {
    if (UIDeployToggle) UIDeployToggle->SetIsOn(separateDeployControl);
}

void UIFormFriends::SetActiveGameVersionButton(bool value) {
    SetShown(gameVersionButton, value);
}

void UIFormFriends::SetupTabModeButtons(FriendsTabMode mode) {
    // Styles one button and shows or hides its content, so the three calls below leave exactly the
    // content of the given mode visible.
    const auto show = [&](FriendsTabMode tab, ZO_Btn& button, const Handle<SceneObject>& content) {
        button.SetStyle(tab == mode ? ChosenTabStyle : OtherTabStyle);
        SetShown(content, tab == mode);
    };
    show(FriendsTabMode::friends, *friendsTabButton, friendsTab);
    show(FriendsTabMode::squads, *squadsTabButton, squadsTab);
    show(FriendsTabMode::settings, *settingsTabButton, settingsTab);
    // The open menu may belong to a row of the tab that has just been hidden.
    CloseMenu(/*animation=*/true);
}

void UIFormFriends::RefreshFriendsScroll(ScrollItems rows) {
    SetShown(friendsLoadingText, false);
    friendsScroll->Refresh(std::move(rows));
}

void UIFormFriends::RefreshSquadsScroll(ScrollItems rows) {
    // An empty list is a normal answer here: the text takes the place of the rows.
    SetShown(noFavoriteSquadsText, rows.empty());
    squadsScroll->Refresh(std::move(rows));
}

// ---- Accounts

Task<> UIFormFriends::AskForLogins() {
    // Taken before the first wait, because the window may be destroyed while a service answers.
    // After each co_await the token is checked before any member is touched.
    const CancellationToken token = DestroyToken();
    const bool games = (co_await Holder::Social->IsGameCenterOrGooglePlayGameServicesLoggedIn()).Any();
    if (token.IsCancelled()) co_return;
    // Kept apart from the account logins: IsLoggedIn does not count it.
    _loggedInState.GameCenterOrGooglePlayGameServicesLoggedIn = games;
    const bool facebook = co_await Holder::Social->IsFacebookLoggedIn();
    if (token.IsCancelled()) co_return;
    _loggedInState.FacebookLoggedIn = facebook;
    SetShown(gpIcon, !games);
    SetShown(gpGamepadIcon, games);
    UpdateFBState(facebook);
    UpdateGoogleState(games);
    // Must come after FacebookLoggedIn is stored, since both the status texts and the invite
    // button are worked out from it.
    UpdateFbButtonActivity();
    // Starts a separate coroutine, so this one ends without waiting for Apple's answer.
    UpdateSignInWithAppleButton();
}

Task<> UIFormFriends::AskForAppleLogin() {
    const CancellationToken token = DestroyToken();
    SetShown(signInWithAppleButton, Holder::Social->IsSignInWithAppleAvailable());
    // Locked while the answer is awaited, and unlocked below only for a player who is not signed
    // in yet.
    signInWithAppleButton->SetInteractable(false);
    const bool signedIn = co_await Holder::Social->IsSignInWithAppleLoggedIn();
    if (token.IsCancelled()) co_return;
    zoLog::Debug(this, Format("Updating SWA button with state {0}", signedIn ? "True" : "False"));
    _loggedInState.AppleLoggedIn = signedIn;
    // The Apple login counts for the status too, so the texts set by AskForLogins may change once
    // more here.
    SetAccountLogInStatusText(_loggedInState.IsLoggedIn());
    signInWithAppleButton->SetInteractable(!signedIn);
    signInWithAppleButton->SetText(signedIn ? Texts::AlreadySignedInText : Texts::SignInWithAppleText);
}

// Shows the invite button only if three things agree: the platform has it, Facebook is logged in
// and the feature is not disabled. With the first two true and DisableFbInvites() true, it is
// hidden.
void UIFormFriends::UpdateFbButtonActivity() {
    SetAccountLogInStatusText(_loggedInState.IsLoggedIn());
    if (_fbInviteButtonIsActiveByPlatform)
        SetShown(fbInviteButton,
                 *_fbInviteButtonIsActiveByPlatform && _loggedInState.FacebookLoggedIn && !Feature::DisableFbInvites());
}

void UIFormFriends::SetAccountLogInStatusText(bool isLogIn) {
    SetShown(SocialStatusIsLogInText, isLogIn);
    SetShown(SocialStatusIsNotLogInText, !isLogIn);
    // The hint about logging in is of use only to those who have not done so.
    SetShown(PlatformDependentText, !isLogIn);
}

void UIFormFriends::UpdateFBState(bool has_fb) {
    facebookButton->SetText(has_fb ? Texts::LogoutButtonText : Texts::ConnectToFacebookButtonText);
}

void UIFormFriends::UpdateGoogleState(bool connected) {
    gpButton->SetText(connected ? Texts::DisconnectButtonText : Texts::SignInWithGoogleButtonText);
}

// ---- Menus. A second tap on the same row closes its menu.

void UIFormFriends::ShowMenu(RectTransform& row, UIScrollList& list, const std::vector<std::string>& entries) {
    ButtonsMenu->SetupButtonsWithAutoAlignment(&row, &list, entries, /*pinToEdges=*/true);
    ButtonsMenu->Show();
}

void UIFormFriends::OnMenu(Component* sender) {
    // The tap comes from a control inside the row, so the row is searched for upwards from it.
    const auto* row = sender->GetSceneObject().GetComponentAbove<UIFriend>();
    if (!row || row->Friend == _friend) return CloseMenu(/*animation=*/true);
    // Has to precede the assignment, as CloseMenu clears both _friend and _favoriteSquad. That
    // also keeps at most one of them set.
    CloseMenu(/*animation=*/false);
    _friend = row->Friend;
    const LibModel& model = *Holder::LibModel;
    std::vector<std::string> entries{std::string(Entries::Visit)};
    if (Feature::UserProfile()) entries.push_back(SquadTexts::Profile);
    // Zero stands for no squad, so such a friend gets no entry for viewing one.
    if (_friend->SquadId > 0) entries.push_back(Entries::ViewSquad);
    // If the player is in squad 7, a friend from squad 7 gets no invitation entry; one from squad
    // 9 or without a squad gets it, unless already invited.
    if (model.IsInSquad() && model.squadId != _friend->SquadId && !InviteToSquadHelper::IsInvited(_friend->Name))
        entries.push_back(Entries::InviteToSquad);
    ShowMenu(row->Rectangle(), *friendsScroll, entries);
}

void UIFormFriends::OnSquadMenu(Component* sender) {
    const auto* row = sender->GetSceneObject().GetComponentAbove<UIFavoriteSquadMVVMWidget>();
    // Compares the data object and not the row.
    if (!row || row->Data() == _favoriteSquad.get()) return CloseMenu(/*animation=*/true);
    CloseMenu(/*animation=*/false);
    _favoriteSquad = row->Data();
    ShowMenu(row->Rectangle(), *squadsScroll, {Entries::ViewSquad});
}

void UIFormFriends::MenuItemClicked(Component* sender) {
    const auto* button = sender->GetComponent<ZO_Btn>();
    if (!button) return;
    // Entries are told apart by their text, so the comparisons below must use the same constants
    // that OnMenu and OnSquadMenu put into the menu.
    const std::string entry = button->ContentString;
    // The friend and the squad's id are copied first, because CloseMenu forgets both and the
    // events are raised after it.
    const Ref<Friend> chosen = _friend;
    // A friend's menu gives his squad, a squad's menu its own id, and no open menu gives 0.
    const int32_t squadId = chosen ? chosen->SquadId : _favoriteSquad ? _favoriteSquad->id : 0;
    CloseMenu(/*animation=*/false);
    // The one entry both menus share, so it is handled before the check that a friend was chosen.
    if (entry == Entries::ViewSquad.Text()) return InvokeUIAction(ViewSquadEvent, squadId);
    if (!chosen) return;
    if (entry == std::string(Entries::Visit)) return InvokeUIAction(VisitEvent, chosen);
    if (entry == SquadTexts::Profile.Text()) return InvokeUIAction(OnProfileEvent, chosen->Name);
    if (entry == Entries::InviteToSquad.Text()) InvokeUIAction(InviteEvent, chosen);
}

// Hides the menu and forgets its owner. Without the latter, the next tap on the same row would be
// taken for a second one and would not open the menu.
void UIFormFriends::CloseMenu(bool animation) {
    ButtonsMenu->Hide(animation);
    _friend = nullptr;
    _favoriteSquad = nullptr;
}

} // namespace orvanta
