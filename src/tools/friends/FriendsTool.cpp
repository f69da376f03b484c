/*
 * Runs the window with the tabs for friends, squads and settings, and opens the tools that its
 * buttons lead to. Setup connects the form's events, fills in the stored settings and then starts
 * RefreshScrolls, which fills both lists later, once the friends have been bound. Login results
 * arrive through the Social events and end in UpdateSocialState, which redraws the account
 * buttons. Code that runs after a wait fetches the form again and doesn't keep a reference to it.
 */
#include "tools/friends/FriendsTool.h"

#include "app/managers/BrowserManager.h"
#include "battle/buildings/SquadBuilderMapObject.h"
#include "config/ConfigConstants.h"
#include "config/texts/FormEngineerConstants.h"
#include "config/texts/FormFriendsStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/BuildSettingsAsset.h"
#include "core/settings/PlatformHelper.h"
#include "features/chat/ChatMuteHelper.h"
#include "features/deploy/DeploySettingsHelper.h"
#include "features/squad/FavouriteSquads.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/friends/FriendsManager.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/social/Social.h"
#include "platform/social/SocialConnectionHelper.h"
#include "platform/social/SocialHelpers.h"
#include "platform/support/SupportManager.h"
#include "render/pools/MasterAudioHelper.h"
#include "sync/commands/SquadActions.h"
#include "sync/records/SquadInfo.h"
#include "tools/chain/CommandOn.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/profile/UserProfileTool.h"
#include "tools/settings/AccountSwitch.h"
#include "tools/settings/ContentSettingsTool.h"
#include "tools/settings/GraphicSettingsTool.h"
#include "tools/settings/LanguageSelectTool.h"
#include "tools/shop/TStoreCouponTool.h"
#include "tools/squad/SquadInfoTool.h"
#include "tools/squad/SquadTool.h"
#include "tools/story/EngineerTool.h"
#include "ui/friends/UIFriend.h"
#include "ui/story/EngineerItems.h"
#include "views/map/MapView.h"
#include "visuals/audio/MusicManager.h"

namespace orvanta {

using News = GlobalConstants::FormEngineerConstants;

FriendsTool::FriendsTool(MapView* view, TabMode tab, PlayerPrefsManager& prefs,
                         DeploySettingsHelper& deploySettingsHelper)
    : ToolBase(view)
    , _prefs(prefs)
    , _deploySettingsHelper(deploySettingsHelper) {
    _tabMode = tab;
}

FriendsTool::~FriendsTool() = default;

Ref<FriendsTool> FriendsTool::Create(MapView* view, TabMode tab) {
    return Holder::FriendsToolFactoryWithObject.Create(view, tab);
}

// Builds the tool from stored data: an empty value means no tool, so callers must expect null. The
// number is cast to a tab without a range check, so it has to be a valid TabMode.
Ref<FriendsTool> FriendsTool::GetTool(MapView* view, const Value& data) {
    return data.IsNone() ? nullptr : Create(view, static_cast<TabMode>(data.ToInt()));
}

// Each kind of login has a pair of events, one for failure and one for success. Both matter to the
// window, because the buttons must show the real state after a failed attempt too.
void FriendsTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(Social::FacebookLoginFailed, &FriendsTool::FacebookFailedHandler);
    wire(Social::FacebookLoggedIn, &FriendsTool::FacebookInitializedHandler);
    wire(Social::GooglePlayOrGameCenterLoginFailed, &FriendsTool::GoogleFailedHandler);
    wire(Social::GooglePlayOrGameCenterLoggedIn, &FriendsTool::GoogleInitializedHandler);
    wire(Social::SignInWithAppleLoginFailed, &FriendsTool::SwaFailedHandler);
    wire(Social::SignInWithAppleLoggedIn, &FriendsTool::SwaInitializedHandler);
}

// The guard makes a repeated call harmless to the saved volume. Saving comes before the base class
// takes the tool down.
void FriendsTool::Destroy(bool stopAllJobs) {
    if (IsDestroying()) return;
    MusicManager::SaveVolume();
    ToolBase::Destroy(stopAllJobs);
}

// ---- The window

void FriendsTool::AddAllForms() {
    ShowFormModal<UIFormFriends>([this](UIFormFriends& form) { SetupFormFriends(form); });
}

void FriendsTool::SetupFormFriends(UIFormFriends& form) {
    Subscribe(form.CloseEvent, [this](const UIEventArgs&) { Destroy(false); });
    Subscribe(form.FriendsTabEvent, [this](const UIEventArgs&) { ShowTab(TabMode::friends); });
    Subscribe(form.SquadsTabEvent, [this](const UIEventArgs&) { ShowTab(TabMode::squads); });
    Subscribe(form.SettingsTabEvent, [this](const UIEventArgs&) { ShowTab(TabMode::settings); });
    Subscribe(form.VisitEvent, &FriendsTool::VisitHandler);
    Subscribe(form.OnProfileEvent, &FriendsTool::OnProfileEventHandler);
    Subscribe(form.ViewSquadEvent, &FriendsTool::ViewSquadHandler);
    Subscribe(form.InviteEvent, &FriendsTool::InviteHandler);
    ListenToSettings(form);
    // 1 is the value used for a volume that hasn't been stored yet.
    form.SetMusicVolume(_prefs.GetFloat(MusicManager::MUSIC_VOLUME_KEY, 1));
    form.SetSFXVolume(_prefs.GetFloat(MusicManager::SFX_VOLUME_KEY, 1));
    form.SetupUIDeployToggleItem(_deploySettingsHelper.IsSeparateDeployControl());
    form.UpdateWidgets();
    form.SetupTabModeButtons(_tabMode);
    // The button needs both a news text and a Discord address, since the page it opens shows the
    // one and links to the other.
    form.SetActiveGameVersionButton(News::UpdateText() != L10N::Empty() && !ConfigConstants::discord_url.empty());
    // Not awaited: the window appears at once, and the lists follow when the friends have been
    // bound.
    RefreshScrolls().Forget();
}

void FriendsTool::ListenToSettings(UIFormFriends& form) {
    // Turns a factory slot into a click handler. The tool is created on each click and not here,
    // so opening the same settings twice gives two separate tools, one after the other.
    const auto open = [this](auto slot) -> UIAction<>::Handler {
        return Owned(this, [this, slot](const UIEventArgs&) { AddChildTool(slot.Create(View())).Forget(); });
    };
    Subscribe(form.GraphicSettingsEvent, open(FactorySlot<GraphicSettingsTool>()));
    Subscribe(form.ContentSettingsEvent, open(FactorySlot<ContentSettingsTool>()));
    Subscribe(form.LanguageSelectEvent, open(FactorySlot<LanguageSelectTool>()));
    Subscribe(form.CouponEvent, open(FactorySlot<TStoreCouponTool>()));
    Subscribe(form.GameVersionClickEvent, [this](const UIEventArgs&) { ShowWhatsNew(); });
    Subscribe(form.AchievementsEvent, [this](const UIEventArgs&) { AchievementsHandler(); });
    Subscribe(form.SupportClickEvent, [this](const UIEventArgs&) {
        Holder::SupportManager
            ->ComposeSupportMessage(/*withoutDialog=*/false, "", "", "", /*isModal=*/true, ToolCancellationToken())
            .Forget();
    });
    // The name is captured as a view, so pass only text that outlives the form, such as the
    // literals below. The usual address is copied into the handler.
    const auto browse = [](std::string_view name, const std::string& usual) {
        return [name, usual](const UIEventArgs&) { Holder::BrowserManager->OpenUrlFromSettings(name, usual); };
    };
    Subscribe(form.FAQClickEvent, [](const UIEventArgs&) {
        Holder::BrowserManager->OpenUrlFromSettings("faq", {"ru", "en"}, "en", Holder::BuildSettings->faqUrl);
    });
    Subscribe(form.TOSButtonClickEvent, browse("tos", Holder::BuildSettings->termsOfServiceUrl));
    Subscribe(form.PrivacyButtonClickEvent, browse("privacy", Holder::BuildSettings->privacyPolicyUrl));
    Subscribe(form.OnDeployUITypeToggleEvent,
              [this](bool isSeparate) { _deploySettingsHelper.SetSeparateDeployControl(isSeparate); });
    Subscribe(form.MusicValueChangedEvent, &FriendsTool::MusicVolumeChangedHandler);
    Subscribe(form.SFXValueChangedEvent, &FriendsTool::SFXVolumeChangedHandler);
    // The switch is started by the click and its task is handed to Disconnected, which waits for
    // the answer. Facebook and Google differ only in the task they pass.
    Subscribe(form.FacebookButtonClickEvent,
              [this](const UIEventArgs&) { Disconnected(AccountSwitch::Facebook(*this)).Forget(); });
    Subscribe(form.GooglePlusButtonClickEvent,
              [this](const UIEventArgs&) { Disconnected(AccountSwitch::Google(*this)).Forget(); });
    Subscribe(form.SignInWithAppleClickEvent, [this](const UIEventArgs&) { SignInWithApple().Forget(); });
}

// A click on the open tab does nothing. The new tab is stored and compared with the old one in one
// step: going from friends to squads yields friends, which differs, so the form is updated.
void FriendsTool::ShowTab(TabMode tab) {
    if (std::exchange(_tabMode, tab) == tab) return;
    GetUIForm<UIFormFriends>([tab](UIFormFriends& form) {
        form.SetupTabModeButtons(tab);
        if (tab != TabMode::squads) return;
        // The favourites are read again whenever this tab is entered, as they may have changed
        // since the window opened. The friends list is left as it is, because renewing it means
        // binding again.
        const auto squads = FavouriteSquads::Instance().Squads();
        form.RefreshSquadsScroll({squads.begin(), squads.end()});
    });
}

// ---- Friends and squads

Task<> FriendsTool::RefreshScrolls() {
    const CancellationToken token = ToolCancellationToken();
    try {
        co_await Holder::FriendsManager->BindFriendsWithTimeout(token);
        // The wait can end normally although the tool was cancelled meanwhile, so the token is
        // tested before the form is touched.
        if (token.IsCancelled()) co_return;
        GetUIForm<UIFormFriends>([](UIFormFriends& form) {
            const auto friends = GetFriends(Holder::FriendsManager->UniqueFriends(), Holder::UserInfo->userName());
            const auto squads = FavouriteSquads::Instance().Squads();
            form.RefreshFriendsScroll({friends.begin(), friends.end()});
            form.RefreshSquadsScroll({squads.begin(), squads.end()});
        });
    } catch (const CancelledError& cancelled) {
        zoLog::Warn(this, std::string("Bind friends was cancelled") + cancelled.what());
    } catch (const std::exception& error) {
        zoLog::Error(this, error.what());
    }
}

// Packs the friends into rows of two, leaving out those who aren't bound and the player himself.
// Three friends A, B and C give the rows A, B and C, empty. Order is kept, and no friends give no
// rows.
std::vector<Ref<PairOfFriends>> FriendsTool::GetFriends(const std::vector<Ref<Friend>>& known,
                                                        std::string_view ownName) {
    std::vector<Ref<PairOfFriends>> rows;
    for (const Ref<Friend>& one : known) {
        if (!one->IsBinded || one->Name == ownName) continue;
        // A new row starts only if there is none yet or the last one has its second place taken.
        // Rows are thus never empty, and only the last can be half full.
        if (rows.empty() || rows.back()->Friend2) rows.push_back(New<PairOfFriends>());
        (rows.back()->Friend1 ? rows.back()->Friend2 : rows.back()->Friend1) = one;
    }
    return rows;
}

void FriendsTool::VisitHandler(Ref<Friend> host) {
    Visit(host->Name, host->Name, /*isBot=*/false, /*squadwarBase=*/false, /*squad_id=*/-1);
}

void FriendsTool::OnProfileEventHandler(std::string name) {
    AddProfileTool(std::move(name), "", /*showViewSquadButton=*/true);
}

// Our own squad opens the full squad tool, on condition that its building is there and has reached
// level one. In all other cases, our own squad without such a building included, the information
// tool is used.
void FriendsTool::ViewSquadHandler(int32_t squadId) {
    const Ref<ToolBase> root = View()->ActiveTool();
    MapObject* building = View()->FindSquad();
    const bool isOurs = squadId == Holder::LibModel->squadId;
    if (isOurs && root && building && SquadBuilderMapObject::AtLeastSquadLevelOneBuilt()) {
        // The squad tool is put under the root and not under this window, so the root's present
        // child is removed first. The local reference keeps the root alive during the change.
        root->RemoveChildTool(false);
        return root->AddChildTool(SquadTool::Create(root->View(), building)).Forget();
    }
    // The former child goes before the login check, so it is gone even if the check then refuses
    // or the root isn't a MainBuilderTool.
    RemoveChildTool(false);
    const Ref<MainBuilderTool> home = As<MainBuilderTool>(root);
    if (home && home->OpenLoginCheck()) AddChildTool(SquadInfoTool::Create(View(), squadId)).Forget();
}

// Nothing happens without a guest or a squad building, or if this guest has already been invited.
// The order of the tests matters, because the last one reads the guest's name.
void FriendsTool::InviteHandler(Ref<Friend> guest) {
    const MapObject* squad = View()->FindSquad();
    if (!guest || !squad || InviteToSquadHelper::IsInvited(guest->Name)) return;
    if (ExecuteAction(CommandOn<SquadInviteFriend>(*squad, guest->Name), /*showMessage=*/true)) {
        // The invitation is sent only after the action has succeeded, so a refused guest can be
        // invited again later.
        InviteToSquadHelper::SendInvitation(guest->Name);
        ShowMessage(GlobalConstants::FormFriendsStrings::InvitationHasBeenSent);
    }
    // The menu closes whether or not the action succeeded; only the early return above leaves it
    // open.
    GetUIForm<UIFormFriends>([](UIFormFriends& form) { form.CloseMenu(/*animation=*/true); });
}

// ---- Settings

void FriendsTool::AchievementsHandler() {
    SocialConnectionHelper& connections = *Holder::SocialConnectionHelper;
    if (connections.CheckConnection(SocialType::gc)) Holder::Social->ShowAchievementsGuiPlatformDependant();
    connections.ShowConnectionDialogIfNeeded();
}

// Shows the news as a single page in the engineer's dialog, with the view model filled completely
// before it is handed over.
void FriendsTool::ShowWhatsNew() {
    const auto news = New<EngineerWhatIsNewDeckViewModel>();
    news->SetInfoText(std::string(News::UpdateText()));
    news->TitleProperty.SetValue(News::UpdateTitle);
    news->SubTitleProperty.SetValue(std::string(News::UpdateMiniTitle()));
    news->DetailsLabelProperty.SetValue(News::ReadMoreAtLabel);
    news->ButtonTextProperty.SetValue(News::ButtonGoLabel);
    // The link is hidden on WebGL, where the page then shows only its text.
    news->IsDiscordLinkVisibleProperty.SetValue(!PlatformHelper::IsWebGl);
    // The address is read when the button is pressed, not when the page is built.
    news->OnGoEvent = [] { Holder::BrowserManager->OpenURL(ConfigConstants::discord_url, /*webView=*/false); };
    const std::vector<Ref<EngineerData>> dialogs{New<EngineerData>(news)};
    AddChildTool(FactorySlot<EngineerTool>().Create(View(), dialogs, /*modal=*/true, false)).Forget();
}

// SaveVolume takes no volume, so the new one must be set before the call. This runs for each
// change event of the slider, so the setting is kept even if the window isn't closed in the usual
// way.
void FriendsTool::MusicVolumeChangedHandler(float volume) {
    MasterAudioHelper::SetMusicVolume(volume);
    MusicManager::SaveVolume();
}

void FriendsTool::SFXVolumeChangedHandler(float volume) {
    MasterAudioHelper::SetGlobalSFXValue(volume);
    MusicManager::SaveVolume();
}

// ---- Accounts

void FriendsTool::UpdateSocialState() {
    GetUIForm<UIFormFriends>([](UIFormFriends& form) {
        const Ref<User> user = Holder::Social->GetUser();
        form.UpdateWidgets();
        form.UpdateFBState(user->HasFacebook());
        form.UpdateGoogleState(user->HasGameCenterOrGooglePlayGameServices());
    });
}

// The failed login is logged as a warning and the buttons are redrawn, so that one changed by the
// attempt returns to the true state.
void FriendsTool::FacebookFailedHandler(const SocialCallbackResult& result) {
    zoLog::Warn(this, "[FriendsTool] Facebook connection failed " + result.ErrorString);
    UpdateSocialState();
}

void FriendsTool::GoogleFailedHandler(const SocialCallbackResult& result) {
    zoLog::Warn(this, "[FriendsTool] Google connection failed " + result.ErrorString);
    UpdateSocialState();
}

void FriendsTool::SwaFailedHandler(const SocialCallbackResult& result) {
    zoLog::Warn(this, "[FriendsTool] Swa connection failed: " + result.ErrorString);
    UpdateSocialState();
}

void FriendsTool::FacebookInitializedHandler() {
    zoLog::Debug(this, "[FriendsTool] Facebook initialized");
    UpdateSocialState();
}

void FriendsTool::GoogleInitializedHandler() {
    zoLog::Debug(this, "[FriendsTool] Google Initialized");
    UpdateSocialState();
}

void FriendsTool::SwaInitializedHandler() {
    zoLog::Debug(this, "[FriendsTool] Swa Initialized");
    UpdateSocialState();
}

// Waits for the result of an account switch. On false nothing is changed, since the account is
// still as it was. On true the buttons are redrawn and the friends are loaded again, because they
// depend on the connected accounts.
Task<> FriendsTool::Disconnected(Task<bool> disconnect) {
    if (!co_await disconnect) co_return;
    zoLog::Debug(this, "Disconnected]");
    UpdateSocialState();
    // The reload isn't awaited, so the next step starts while the friends may still be binding.
    RefreshScrolls().Forget();
    AccountSwitch::AskForFacebookCredentialsAnew();
}

// Waits until the login attempt is over and then renews only the Apple button, whatever the
// outcome. The form is fetched after the wait because the player may have closed the window
// meanwhile.
Task<> FriendsTool::SignInWithApple() {
    zoLog::Warn(this, "Before SignInWithAppleEventHandler");
    co_await Holder::SocialHelpers->LoginToSignInWithAppleAndSendSocialStatus();
    GetUIForm<UIFormFriends>([](UIFormFriends& form) { form.UpdateSignInWithAppleButton(); });
}

} // namespace orvanta
