/*
 * Fills the properties of the settings window from its model, the platform and the login services,
 * and turns input into actions for listeners. UpdateStaticData copies what is known at once and
 * starts the login queries, whose answers set the account buttons later. The favourite squads have
 * a menu of their own: FavoriteSquad remembers whose menu is open, and the scroll list, which
 * arrives through GetScrollProperty, both anchors the menu and closes it when moved.
 */
#include "ui/settings/FormSettingsViewModel.h"

#include "assets/resources/ResourcesQuality.h"
#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "config/texts/FormEngineerConstants.h"
#include "config/texts/FormSettingsConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/text/Format.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "platform/account/ZoIdWebGLLibHelper.h"
#include "platform/social/Social.h"
#include "sync/records/SquadInfo.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/squad/UIFavoriteSquadMVVMWidget.h"

namespace orvanta {

using Texts = GlobalConstants::FormSettingsConstants;

static const BindableViewModel<FormSettingsViewModel> members;

FormSettingsViewModel::FormSettingsViewModel() {
    // These buttons are shown until UpdateStaticData finds out whether the portal forbids them.
    for (auto* shown :
         {&SupportBtnVisibility, &FAQBtnVisibility, &TermsOfUseBtnVisibility, &PrivacyPoliceBtnVisibility})
        shown->SetValue(true);
    // Until the view has called this, _favoriteSquadsScroll is null and ShowFavoriteSquadMenu can
    // only log an error. The two subscriptions close an open menu, which would otherwise stay
    // behind while its row moves away.
    GetScrollProperty.SetValue(Owned(this, [this](UIScrollList* list) {
        _favoriteSquadsScroll = list;
        list->ScrollMoved.Add(this, &FormSettingsViewModel::SquadScrollMoved);
        list->MouseWheelHappend.Add(
            Callback<void(UIScrollList&)>::WithoutArguments(this, &FormSettingsViewModel::MouseWheelHappenedHandler));
    }));
}

FormSettingsViewModel::~FormSettingsViewModel() = default;

void FormSettingsViewModel::Raise(const UIAction<>& action) {
    action.ActionReference()(UIEventArgs(this));
}

void FormSettingsViewModel::RaiseWhenOn(bool toggle, const UIAction<>& action, bool state) {
    // Choosing one toggle of a pair also switches the other off. That second call comes with
    // toggle false and is dropped, so listeners hear of one change, with the state that was
    // chosen.
    if (toggle) action.ActionReference()(UIEventArgsWithObj(Value(state)));
}

void FormSettingsViewModel::UpdateStaticData() {
    // Null on other platforms, so each test below begins with "portal &&" and finds nothing
    // forbidden there.
    const ZoIdWebGLLibHelper* portal =
        PlatformHelper::IsZoIdWebGlPlatform() ? &*Holder::ZoIdWebGLLibHelper : nullptr; // It may forbid some of this.
    LogicalGroupString.SetValue(std::string(NameOf(PlatformHelper::currentPlatform())));
    UpdateWidgets();
    PlayerName.SetValue(Model.PlayerName);
    PlayerLevel.SetValue(Model.PlayerLevel);
    CurrentLanguageFlag.SetValue(Model.CurrentLocal);
    // Coupons need all three: the feature switched on, a device other than an iPhone, and a portal
    // that allows outside incentives.
    CouponBtnVisibility.SetValue(Feature::CouponEnabled() && !PlatformHelper::IPhonePlayer() &&
                                 !(portal && portal->ExternalIncentivesDisabled()));
    SupportBtnVisibility.SetValue(!(portal && portal->SupportDialogsDisabled()));
    for (auto* shown : {&FAQBtnVisibility, &TermsOfUseBtnVisibility, &PrivacyPoliceBtnVisibility})
        shown->SetValue(!(portal && portal->LegalDialogsDisabled()));
    ShowComunityBtn.SetValue(!PlatformHelper::IsWebGl);
    ShowSocialsSection.SetValue(!PlatformHelper::IsWebGl);
    RefreshSoundsButton();
    // Without an update text or an address to lead to, the button has no use and stays hidden.
    GameVersionBtnVisibility.SetValue(GlobalConstants::FormEngineerConstants::UpdateText() != L10N::Empty() &&
                                      !ConfigConstants::discord_url.empty());
    GameVersionValueText.SetValue(Format("{0} {1}", Texts::SettingsGameVersion.Text(), Model.GameVersion));

    IsSeparateArmyControlMode.SetValue(Model.OptionsTabData.IsSeparateControlArmyMode);
    IsDisplayEmoticonsInBattle.SetValue(Model.OptionsTabData.CanReceiveEmoticons);
    IsComposeSpecies.SetValue(Model.OptionsTabData.RuzozContainerMode);
    IsShipSkinChanged.SetValue(Model.OptionsTabData.ChangeShipSkinMode);
    SpeciesComposeTogglesVisibility.SetValue(Model.IsZergBaseAvailable);

    // The address decides whether the button works, the token only what it says: the inbox text
    // without one, "ds_open" with one.
    ZoIdButtonActive.SetValue(!Holder::LibModel->ZoIdUrl.empty());
    ZoIdButtonText.SetValue(
        L10N::GetLocalizedL10NInfo(Holder::LibModel->ZoIdToken.empty() ? "zoid_inbox_button_text" : "ds_open"));
}

void FormSettingsViewModel::RefreshSoundsButton() {
    SoundsBtnIsGrayScaled.SetValue(!Holder::ResourcesQuality->Current().IsSoundsOn());
}

void FormSettingsViewModel::SetupTabsVisibility(SettingsTabMode tabMode) {
    const auto tab = New<TabControlViewData>();
    tab->TabContentIdent = NameOf(tabMode);
    CurrentTab.SetValue(tab);
    // The squads are asked for on each visit to this tab, after it has become the current one.
    if (tabMode == SettingsTabMode::Favorites) Raise(NeedSquadsUpdateEvent);
}

// ---- Accounts

Task<> FormSettingsViewModel::AskForLogins() {
    // The services are asked one after the other. Whatever follows a co_await runs when the answer
    // is in, so the texts keep their former values until then.
    const GameServicesLoggedIn games = co_await Holder::Social->IsGameCenterOrGooglePlayGameServicesLoggedIn();
    SocialFbButtonVisibility.SetValue(Model.FacebookAvailable);
    const bool facebook = co_await Holder::Social->IsFacebookLoggedIn();
    const auto said = [](bool state) { return state ? "True" : "False"; };
    zoLog::Debug(this, Format("facebookLoggedIn: {0}, gameCenterLoggedIn: {1}, googlePlayGameServicesLoggedIn: {2}, "
                              "anyLoggedIn: {3}",
                              said(facebook), said(games.GameCenter), said(games.GooglePlay), said(games.Any())));
    // The answer is logged in any case, but the text is touched only where Facebook is offered.
    if (Model.FacebookAvailable) UpdateFBState(facebook);
    UpdateGoogleState(games.Any());
    UpdateSignInWithAppleButton();
}

void FormSettingsViewModel::UpdateFBState(bool has_fb) {
    SocialButtonFbText.SetValue(has_fb ? Texts::LogoutButtonText : Texts::ConnectToFacebookButtonText);
}

void FormSettingsViewModel::UpdateGoogleState(bool connected) {
    SocialButtonGoogleText.SetValue(connected ? Texts::DisconnectButtonText : Texts::SignInWithGoogleButtonText);
}

Task<> FormSettingsViewModel::AskForAppleLogin() {
    SocialButtonAppleIdVisibility.SetValue(Holder::Social->IsSignInWithAppleAvailable());
    // Blocks the button while the answer is pending. Signed in, it remains blocked with the text
    // that says so; otherwise it opens for the sign-in.
    SocialButtonAppleIdInteractable.SetValue(false);
    const bool signedIn = co_await Holder::Social->IsSignInWithAppleLoggedIn();
    zoLog::Debug(this, Format("Updating SWA button with state {0}", signedIn ? "True" : "False"));
    SocialButtonAppleIdInteractable.SetValue(!signedIn);
    SocialButtonAppleIdText.SetValue(signedIn ? Texts::AlreadySignedInText : Texts::SignInWithAppleText);
}

// ---- Favourite squads

void FormSettingsViewModel::SetupFavoriteSquadsScroll(const std::vector<Ref<SquadInfo>>& favoriteSquads) {
    FavoriteSquadsListEmptyTextVisibility.SetValue(favoriteSquads.empty());
    if (!favoriteSquads.empty()) Squads.SetRange(favoriteSquads);
}

void FormSettingsViewModel::ShowFavoriteSquadMenu(UIFavoriteSquadMVVMWidget* squadWidget) {
    if (!squadWidget) return zoLog::Error(this, "OnFavoriteSquadMenuClicked -> squadWidget is null");
    // Must be tested before FavoriteSquad is overwritten, or a second click on the same row could
    // not be told from a first one.
    if (squadWidget->Data() == FavoriteSquad.get()) return CloseMenu(/*hideWithAnimation=*/true);
    FavoriteSquad = squadWidget->Data();
    if (!_favoriteSquadsScroll) return zoLog::Error(this, "OnFavoriteSquadMenuClicked -> FavoriteSquadsScroll is null");
    const auto menu = New<ButtonsMenuParameters>();
    menu->Show = menu->HideWithAnimation = true;
    menu->ScrollList = _favoriteSquadsScroll;
    menu->Target = RectTransform::Of(&squadWidget->GetTransform());
    menu->Offset = SquadsButtonMenuOffset;
    // The menu's only entry. A click reports the entry's text and no index, so a listener has to
    // compare with this same localised string.
    menu->Content = {L10N::GetLocalizedL10NInfo("sim_view_squad")};
    ButtonsMenuDataProperty.SetValue(menu);
}

void FormSettingsViewModel::CloseMenu(bool hideWithAnimation) {
    const auto menu = New<ButtonsMenuParameters>();
    menu->HideWithAnimation = hideWithAnimation;
    ButtonsMenuDataProperty.SetValue(menu);
    // Forgetting the squad lets the next click on its row open the menu again instead of closing
    // it.
    FavoriteSquad = nullptr;
}

void FormSettingsViewModel::SquadScrollMoved(UIScrollList& list) {
    // Only a drag by the user closes the menu; a list that moves on its own, or with no menu open,
    // changes nothing. The mouse wheel has its own handler.
    if (FavoriteSquad && list.Dragging()) CloseMenu(/*hideWithAnimation=*/true);
}

void FormSettingsViewModel::OnUIMenuButtonsClick(ZO_Btn* button) {
    OnUIMenuButtonsClickEvent.ActionReference()(UIEventArgsWithObj(this, Value(button->ContentString)));
}

} // namespace orvanta
