/*
 * Runs the settings window: it fills one view model and turns clicks into child tools, web pages,
 * messages or stored options. SetupFormSettings creates the view model, subscribes to its events,
 * loads a snapshot from GetFormSettingsDataModel and only then gives it to the form. Listen adds
 * sources outside the window: social logins, the builder timer, the graphics quality signal and
 * the favourite squad rows. These can arrive while there is no view model, so the handlers here
 * check for it. Squads are reloaded after a child tool closes, as the list may have changed there.
 */
#include "tools/settings/SettingsTool.h"

#include "app/managers/BrowserManager.h"
#include "app/signals/AppSignals.h"
#include "assets/resources/ResourcesQuality.h"
#include "battle/buildings/SquadBuilderMapObject.h"
#include "config/texts/FormSettingsConstants.h"
#include "config/texts/GuiButtons.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/BuildSettingsAsset.h"
#include "features/deploy/DeploySettingsHelper.h"
#include "features/inbox/WhatsNewHelper.h"
#include "features/squad/FavouriteSquads.h"
#include "features/zerg/RuzozHelper.h"
#include "localisation/L10N.h"
#include "localisation/LocaleManager.h"
#include "localisation/TextHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/friends/FriendsManager.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/social/Social.h"
#include "platform/support/SupportManager.h"
#include "sync/records/SquadInfo.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/profile/LoginInputTool.h"
#include "tools/profile/SocialTool.h"
#include "tools/settings/GraphicSettingsWithContentTool.h"
#include "tools/settings/LanguageSelectTool.h"
#include "tools/settings/SoundSettingsTool.h"
#include "tools/shop/TStoreCouponTool.h"
#include "tools/squad/SquadInfoTool.h"
#include "tools/squad/SquadTool.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/settings/UIFormSettings.h"
#include "ui/squad/UIFavoriteSquadMVVMWidget.h"
#include "views/base/BuilderMapView.h"
#include "views/map/MapView.h"

namespace orvanta {

using Texts = GlobalConstants::FormSettingsConstants;

SettingsTool::SettingsTool(MapView* view, AddMessageInputToolHelper& addMessageInputToolHelper,
                           DeploySettingsHelper& deploySettingsHelper, WhatsNewHelper& whatsNewHelper)
    : ToolBase(view)
    , _addMessageInputToolHelper(addMessageInputToolHelper)
    , _deploySettingsHelper(deploySettingsHelper)
    , _whatsNewHelper(whatsNewHelper) {}

SettingsTool::~SettingsTool() = default;

// One list serves both directions: the flag goes to Wiring, so a handler added here needs no
// second line for its removal. Static events among the sources outlast the window, so a call with
// true needs its counterpart with false.
void SettingsTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(UIFavoriteSquadMVVMWidget::OnFavoriteSquadWidgetClickEvent, &SettingsTool::OnSquadButtonMenuPressed);
    wire(Social::FacebookLoginFailed, &SettingsTool::FacebookFailedHandler);
    wire(Social::FacebookLoggedIn, &SettingsTool::FacebookInitializedHandler);
    wire(Social::GooglePlayOrGameCenterLoginFailed, &SettingsTool::GoogleFailedHandler);
    wire(Social::GooglePlayOrGameCenterLoggedIn, &SettingsTool::GoogleInitializedHandler);
    wire(Social::SignInWithAppleLoginFailed, &SettingsTool::SwaFailedHandler);
    wire(Social::SignInWithAppleLoggedIn, &SettingsTool::SwaInitializedHandler);
    // The timer belongs to BuilderMapView. On another kind of view the cast gives null, and the
    // level stays as it was when the model was last loaded.
    if (auto* base = dynamic_cast<BuilderMapView*>(View())) wire(base->BuilderTimer, &SettingsTool::ShowLevel);
    wire.Signal<ResourcesQualityChangedSignal>(*Holder::Signals, &SettingsTool::OnGraphicQualityChangedSignalHandler);
}

void SettingsTool::Destroy(bool stopAllJobs) {
    // Keeps the save and the base teardown to one run if Destroy is reached again while the tool
    // is ending. The preferences are saved before the base starts to take the tool apart.
    if (IsDestroying()) return;
    Holder::StoredPrefsManager->Save();
    ToolBase::Destroy(stopAllJobs);
}

void SettingsTool::OnChildRemoved() {
    // Whichever child closed, the favourites are loaded again, since a squad window may have
    // changed them. If the tool itself is ending, UpdateFavoriteSquads returns at once.
    ToolBase::OnChildRemoved();
    UpdateFavoriteSquads().Forget();
}

// ---- The window

void SettingsTool::AddAllForms() {
    ShowFormModal<UIFormSettings>([this](UIFormSettings& form) { SetupFormSettings(form); });
}

void SettingsTool::SetupFormSettings(UIFormSettings& form) {
    _viewModel = New<FormSettingsViewModel>();
    Subscribe(_viewModel->OnCloseEvent, &SettingsTool::OnCloseEventHandler);
    Subscribe(_viewModel->OnSettingsClickTabEvent, &SettingsTool::OnSettingsClickTabEventHandler);
    Subscribe(_viewModel->OnFavoritesClickTabEvent, &SettingsTool::OnFavoritesClickTabEvent);
    Subscribe(_viewModel->OnOptionsClickEvent, &SettingsTool::OnOptionsClickEventHandler);
    ListenToPages();
    ListenToAccounts();
    ListenToOptions();
    // Tab and data are set before the form receives the view model, so the form starts from the
    // settings tab and real values instead of defaults.
    _viewModel->SetupTabsVisibility(TabMode::Settings);
    _viewModel->SetModel(GetFormSettingsDataModel());
    form.SetViewModel(_viewModel);
}

void SettingsTool::ListenToPages() {
    Subscribe(_viewModel->OnCouponClickEvent, &SettingsTool::OnCouponClickEventHandler);
    Subscribe(_viewModel->OnGraphicSettingsClickEvent, &SettingsTool::OnGraphicSettingsClickEventHandler);
    Subscribe(_viewModel->OnChangePlayerNameClickEvent, &SettingsTool::OnChangePlayerNameClickEventHandler);
    Subscribe(_viewModel->OnLanguageSelectClickEvent, &SettingsTool::OnLanguageSelectClickEventHandler);
    Subscribe(_viewModel->OnSoundSettingsClickEvent, &SettingsTool::OnSoundSettingsClickEventHandler);
    Subscribe(_viewModel->OnCommunityClickEvent, &SettingsTool::OnCommunityClickEventHandler);
    Subscribe(_viewModel->OnSupportClickEvent, &SettingsTool::OnSupportClickEventHandler);
    Subscribe(_viewModel->OnGameVersionClickEvent, &SettingsTool::OnGameVersionClickEventHandler);
    Subscribe(_viewModel->OnPrivacyBtnClickEvent, &SettingsTool::OnPrivacyBtnClickEventHandler);
    Subscribe(_viewModel->OnTermsOfUseBtnClickEvent, &SettingsTool::OnTermsOfUseBtnClickEventHandler);
    Subscribe(_viewModel->FAQClickEvent, &SettingsTool::FAQHandler);
}

void SettingsTool::ListenToAccounts() {
    Subscribe(_viewModel->ZoIdClickEvent, &SettingsTool::OnZoIdClickEvent);
    Subscribe(_viewModel->FacebookButtonClickEvent, &SettingsTool::FacebookClickHandler);
    Subscribe(_viewModel->GooglePlusButtonClickEvent, &SettingsTool::GooglePlusClickHandler);
    Subscribe(_viewModel->SignInWithAppleClickEvent, &SettingsTool::SignInWithAppleEventHandler);
    Subscribe(_viewModel->OnDeleteAccountClickEvent, &SettingsTool::OnDeleteAccountClickEventHandler);
}

void SettingsTool::ListenToOptions() {
    Subscribe(_viewModel->NeedSquadsUpdateEvent, &SettingsTool::NeedSquadsUpdateEventHandler);
    Subscribe(_viewModel->OnUIMenuButtonsClickEvent, &SettingsTool::OnUIMenuButtonsClickEventHandler);
    Subscribe(_viewModel->ArmyControlChangeModeClickEvent, &SettingsTool::ArmyControlChangeModeClickHandler);
    Subscribe(_viewModel->ShowHideBattleEmotionsClickEvent, &SettingsTool::ShowHideBattleEmotionsClickHandler);
    Subscribe(_viewModel->SetupSpeciesComposeClickEvent, &SettingsTool::SetupSpeciesComposeClickHandler);
    Subscribe(_viewModel->SetupChangeShipSkinClickEvent, &SettingsTool::SetupChangeShipSkinClickHandler);
}

std::string SettingsTool::PlayerNameOrNone() {
    return Holder::UserInfo->userName().empty() ? std::string(GlobalConstants::GuiButtons::NoNameText)
                                                : Holder::UserInfo->GetDisplayUserName();
}

void SettingsTool::ShowLevel() { // The player may reach the next one meanwhile.
    if (_viewModel) _viewModel->PlayerLevel.SetValue(TextHelper::ToDigitNumber(Holder::UserInfo->level));
}

FormSettingsDataModel SettingsTool::GetFormSettingsDataModel() const {
    // Reads the current state afresh on each call and keeps nothing, so loading the result again
    // brings the window up to date. The level must be formatted as in ShowLevel, or its look would
    // change at the next timer tick.
    return {.PlayerName = PlayerNameOrNone(),
            .PlayerLevel = TextHelper::ToDigitNumber(Holder::UserInfo->level),
            .CurrentLocal = Holder::LocaleManager->GetCurrentLocaleNotSafe(),
            .GameVersion = Holder::BuildSettings->version,
            .FacebookAvailable = Holder::LocaleManager->FacebookAvailable(),
            .IsZergBaseAvailable = Holder::RuzozHelper->IsZergBaseAvailable(),
            .OptionsTabData = {.IsSeparateControlArmyMode = _deploySettingsHelper.IsSeparateDeployControl(),
                               .CanReceiveEmoticons = _deploySettingsHelper.CanReceiveEmoticons(),
                               .RuzozContainerMode = _deploySettingsHelper.IsRuzozContainerMode(),
                               .ChangeShipSkinMode = _deploySettingsHelper.CanChangeShipSkin()}};
}

// ---- Pages and windows behind the buttons

void SettingsTool::OnCouponClickEventHandler() {
    AddChildTool(FactorySlot<TStoreCouponTool>().Create(View())).Forget();
}

void SettingsTool::OnGraphicSettingsClickEventHandler() {
    AddChildTool(FactorySlot<GraphicSettingsWithContentTool>().Create(View())).Forget();
}

void SettingsTool::OnChangePlayerNameClickEventHandler() {
    AddChildTool(Holder::LoginInputToolFactory.Create(View())).Forget();
}

void SettingsTool::OnLanguageSelectClickEventHandler() {
    AddChildTool(FactorySlot<LanguageSelectTool>().Create(View())).Forget();
}

void SettingsTool::OnSoundSettingsClickEventHandler() {
    // When the current quality has sounds switched off, volumes would have no use, so the player
    // gets a message and no child tool opens. OnGraphicQualityChangedSignalHandler refreshes the
    // button when the quality changes.
    if (!Holder::ResourcesQuality->Current().IsSoundsOn()) return ShowMessage(Texts::SoundsNotAvailableBySettings);
    AddChildTool(Holder::SoundSettingsToolFactory.Create(View())).Forget();
}

void SettingsTool::OnCommunityClickEventHandler() {
    AddChildTool(Holder::SocialToolFactory.Create(View())).Forget();
}

void SettingsTool::OnSupportClickEventHandler() {
    // A second click while a message is still being composed is ignored; once that task has ended,
    // the next click starts a new one. The tool's token goes along so that the work can be
    // cancelled with the tool.
    if (_composeTask.IsPending()) return;
    _composeTask = Holder::SupportManager->ComposeSupportMessage(/*withoutDialog=*/false, "", "", "", /*isModal=*/true,
                                                                 ToolCancellationToken());
}

void SettingsTool::OnGameVersionClickEventHandler() {
    _whatsNewHelper.ShowCurrentVersionInfo(Ref<ToolBase>(this), ToolCancellationToken()).Forget();
}

void SettingsTool::OnPrivacyBtnClickEventHandler() {
    Holder::BrowserManager->OpenUrlFromSettings("privacy", Holder::BuildSettings->privacyPolicyUrl);
}

void SettingsTool::OnTermsOfUseBtnClickEventHandler() {
    Holder::BrowserManager->OpenUrlFromSettings("tos", Holder::BuildSettings->termsOfServiceUrl);
}

void SettingsTool::FAQHandler() {
    Holder::BrowserManager->OpenUrlFromSettings("faq", {"ru", "en"}, "en", Holder::BuildSettings->faqUrl);
}

void SettingsTool::OnGraphicQualityChangedSignalHandler() {
    if (_viewModel) _viewModel->RefreshSoundsButton();
}

// ---- Options

static bool StateIn(const UIEventArgs& args) {
    // Starts as false, so arguments that carry no bool count as switched off.
    bool state = false;
    UIEventArgsWithObj::GetParamBool(args, state);
    return state;
}

void SettingsTool::ArmyControlChangeModeClickHandler(const UIEventArgs& args) {
    zoLog::Debug(this, StateIn(args) ? "switched control state True" : "switched control state False");
    // The mode is stored before the model is built, because GetFormSettingsDataModel reads it back
    // from the same helper. In the other order the window would show the old state. The other
    // three options store their value without loading the model again.
    _deploySettingsHelper.SetSeparateDeployControl(StateIn(args));
    _viewModel->SetModel(GetFormSettingsDataModel());
}

void SettingsTool::ShowHideBattleEmotionsClickHandler(const UIEventArgs& args) {
    _deploySettingsHelper.SetCanReceiveEmoticons(StateIn(args));
}

void SettingsTool::SetupSpeciesComposeClickHandler(const UIEventArgs& args) {
    _deploySettingsHelper.SetRuzozContainerMode(StateIn(args));
}

void SettingsTool::SetupChangeShipSkinClickHandler(const UIEventArgs& args) {
    _deploySettingsHelper.SetShipSkinChangeMode(StateIn(args));
}

// ---- Favourite squads

Task<> SettingsTool::UpdateFavoriteSquads() {
    // The callers forget this task, so failures end in the log here instead of reaching them. The
    // squads are handed over only after the friends are bound.
    if (IsDestroying()) co_return;
    const CancellationToken token = ToolCancellationToken();
    try {
        co_await Holder::FriendsManager->BindFriendsWithTimeout(token);
        // The wait may end after the tool was cancelled, so the token is asked again before the
        // view model is touched.
        if (!token.IsCancelled() && _viewModel)
            _viewModel->SetupFavoriteSquadsScroll(FavouriteSquads::Instance().Squads());
    } catch (const CancelledError& cancelled) {
        // Caught apart from other errors: a cancelled wait is ordinary when the window closes
        // early, and is logged as a warning.
        zoLog::Warn(this, "Bind friends was cancelled");
        zoLog::Warn(this, cancelled.what());
    } catch (const std::exception& error) {
        zoLog::Error(this, error.what());
    }
}

void SettingsTool::OnSquadButtonMenuPressed(UIFavoriteSquadMVVMWidget& row) {
    if (_viewModel) _viewModel->ShowFavoriteSquadMenu(&row);
}

void SettingsTool::OnUIMenuButtonsClickEventHandler(const UIEventArgs& args) {
    std::string entry;
    if (!UIEventArgsWithObj::GetParamString(args, entry)) return;
    // The id is read before CloseMenu, so the choice below does not depend on what closing does to
    // FavoriteSquad.
    const int32_t squadId = _viewModel->FavoriteSquad ? _viewModel->FavoriteSquad->id : 0;
    _viewModel->CloseMenu(/*hideWithAnimation=*/false);
    // The menu entry is recognised by its localised label, not by a fixed key. If the menu took
    // its label from another text, the click would end here without effect.
    if (entry != L10N::GetLocalizedL10NInfo("sim_view_squad")) return;
    if (squadId == Holder::LibModel->squadId)
        ShowOurSquad();
    else if (squadId > 0)
        ShowSquad(squadId);
}

void SettingsTool::ShowOurSquad() {
    // Everything needed later is fetched first. Removing the active tool's child can end this
    // window too, so from then on only the locals root and building are used. The own squad thus
    // takes the place of the settings, and nothing is removed when a condition fails.
    MapObject* building = View()->FindSquad();
    const Ref<ToolBase> root = View()->ActiveTool();
    if (!building || !root || !SquadBuilderMapObject::AtLeastSquadLevelOneBuilt()) return;
    root->RemoveChildTool(false);
    root->AddChildTool(SquadTool::Create(root->View(), building)).Forget();
}

void SettingsTool::ShowSquad(int32_t id) {
    // Unlike ShowOurSquad, this opens the squad as a child of the settings, so closing it
    // refreshes the favourites through OnChildRemoved. The current child is removed first, even if
    // the login check then fails and no new window opens.
    RemoveChildTool(false);
    const Ref<MainBuilderTool> root = As<MainBuilderTool>(View()->ActiveTool());
    if (root && root->OpenLoginCheck()) AddChildTool(SquadInfoTool::Create(View(), id)).Forget();
}

} // namespace orvanta
