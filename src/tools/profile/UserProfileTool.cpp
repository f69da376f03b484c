/*
 * Shows a player's profile and leads on to his army's cards, squads, rankings, invitations and the
 * gift of a pass token. The opened window requests the profile; its arrival fills _profile, looks
 * up the squad or asks for it, and each arrival redraws through RefreshForm. What draws a profile
 * reads the global model, so InProfileWorld puts his world there for the length of a redraw, and a
 * ShownWorld does so for as long as a card is open. Until an answer has come, _profile is null.
 */
#include "tools/profile/UserProfileTool.h"

#include "app/managers/MessagesManager.h"
#include "app/root/AppGlobalState.h"
#include "app/signals/EconomySignals.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "battle/heroes/Hero.h"
#include "battle/objects/MapObject.h"
#include "config/ClassIds.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormFriendsStrings.h"
#include "config/texts/PassConstants.h"
#include "config/texts/ShopStrings.h"
#include "config/texts/UIFormUserProfileConstants.h"
#include "config/texts/UnlockersConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugInfo.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/RectTransform.h"
#include "features/chat/ChatMuteHelper.h"
#include "features/profile/ProfileArmyData.h"
#include "features/profile/UserProfileHelper.h"
#include "features/quests/UnlockersHelper.h"
#include "features/skins/SkinsHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "model/world/ShopCategory.h"
#include "model/world/ShownWorld.h"
#include "platform/account/UserInfo.h"
#include "sync/commands/DonationActions.h"
#include "sync/commands/SquadActions.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/TVAttack.h"
#include "sync/records/UserParams.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/leaderboards/TopTool.h"
#include "tools/squad/FameToSquadInfoTool.h"
#include "tools/squad/SquadInfoTool.h"
#include "tools/squad/SquadTool.h"
#include "tools/upgrade/UpgradeBuildingTool.h"
#include "ui/army/UIAvailableTechnologyWidget.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/mvvm/views/InfoPopup.h"
#include "ui/profile/ProfileCommandCenterViewModel.h"
#include "ui/profile/UIFormCommandCenter.h"
#include "ui/profile/UIFormUserProfile.h"
#include "ui/profile/UISquadTournamentWidget.h"
#include "ui/profile/UIUserProfileItemWidget.h"
#include "ui/profile/UserProfileViews.h"
#include "ui/skins/UIHeroSkinItemWidget.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIPopupInfoTextWidget.h"
#include "views/map/MapObjectFactory.h"
#include "views/map/MapView.h"

namespace orvanta {

using namespace GlobalConstants;

// The largest int32_t serves as the id of buildings that are made only for a card and stand on no
// base.
static constexpr int32_t shipClass = 90100, standInId = std::numeric_limits<int32_t>::max();

UserProfileTool::UserProfileTool(MapView* view, std::string userName, std::string userUid, bool showViewSquadButton)
    : ToolBase(view)
    , _userName(std::move(userName))
    , _userUid(std::move(userUid))
    , _showViewSquadButton(showViewSquadButton)
    , _commandCenter(New<ProfileCommandCenterViewModel>()) {
    _supportOwnBackHandler = true;
}

// The link is cut only if it still leads to this tool's view model: another window on the same
// profile may have put its own there, and that one must stay. Without the cut, profile and view
// model would hold on to each other.
UserProfileTool::~UserProfileTool() {
    // The view model leads back to the profile.
    if (_profile && _profile->CommandCenterViewModel == _commandCenter) _profile->CommandCenterViewModel = nullptr;
}

Ref<UserProfileTool> UserProfileTool::Create(MapView* view, std::string userName, std::string userUid,
                                             bool showViewSquadButton) {
    return Holder::UserProfileToolFactory.Create(view, std::move(userName), std::move(userUid), showViewSquadButton);
}

// Defined here as a member of ToolBase, so that other tools can open a profile without knowing
// this class. The tool is returned at once, while its addition to the chain may still be under
// way.
Ref<UserProfileTool> ToolBase::AddProfileTool(std::string userName, std::string userUid, bool showViewSquadButton) {
    const Ref<UserProfileTool> tool =
        UserProfileTool::Create(View(), std::move(userName), std::move(userUid), showViewSquadButton);
    AddChildTool(tool).Forget();
    return tool;
}

void ToolBase::AddProfileToolForUs() {
    const UserInfo& us = *Holder::UserInfo;
    AddProfileTool(us.userName(), us.uniqueIdentifier(), /*showViewSquadButton=*/true);
}

// ---- The window

void UserProfileTool::AddAllForms() {
    ShowFormModal<UIFormUserProfile>([this](UIFormUserProfile& form) { SetupFormUserProfile(form); });
}

void UserProfileTool::Initialize() {
    // What is added by hand here, the two events and the signal, is taken back in
    // UnsubscribeToEvents. A new subscription of this kind needs its line there too.
    Holder::UserProfileHelper->ProfileReceivedEvent.Add(this, &UserProfileTool::ProfileReceivedEventHandler);
    Holder::LibModel->OnSquadInfoReceivedEvent.Add(this, &UserProfileTool::OnSquadInfoReceivedEventHandler);
    // These events belong to the widget classes and not to one window, so two open profiles share
    // them. That is why they go through HearOnTop.
    HearOnTop(this, UISquadTournamentMedalWidget::OnClickedEvent, &UserProfileTool::ShowMedal);
    HearOnTop(this, UIArmyUnitProfileItem::OnUnlockerTimerClicked, &UserProfileTool::ShowUnlockerTimer);
    HearOnTop(this, UserProfileDronesView::DroneClicked, &UserProfileTool::OpenDrone);
    HearOnTop(this, UIUserProfileItemWidget::OnInviteToSquadEvent, &UserProfileTool::InviteToSquadEventHandler);
    HearOnTop(this, UIUserProfileItemWidget::OnDonateTokenEvent, &UserProfileTool::OnDonateTokenEventEventHandler);
    HearOnTop(this, UIUserProfileItemWidget::OnLoyaltyInfoClickedEvent,
              &UserProfileTool::OnLoyaltyInfoClickedEventHandler);
    HearOnTop(this, UIUserProfileItemWidget::OnPlayerItemLevelIconClickedEvent, &UserProfileTool::OpenDebugMenu);
    Holder::Signals->Subscribe<UnlockerLifeTimeElapsedSignal>(this, &UserProfileTool::OnUnlockerLifeTimeElapsed);
}

void UserProfileTool::UnsubscribeToEvents() {
    Holder::UserProfileHelper->ProfileReceivedEvent.Remove(this, &UserProfileTool::ProfileReceivedEventHandler);
    Holder::LibModel->OnSquadInfoReceivedEvent.Remove(this, &UserProfileTool::OnSquadInfoReceivedEventHandler);
    Holder::Signals->TryUnsubscribe<UnlockerLifeTimeElapsedSignal>(this, &UserProfileTool::OnUnlockerLifeTimeElapsed);
}

void UserProfileTool::OpenDebugMenu() { // testers only: the level's icon is no button for others
    auto* opener = SceneObject::FindComponent<DebugInfo>(Search::WithInactive);
    // The profile closes only if the debug menu has really opened.
    if (opener && opener->TryOpenDebug()) CloseSoon().Forget();
}

Task<> UserProfileTool::CloseSoon() {
    // Quietly gives true when the wait was cancelled, and then there is nothing left to close.
    if (co_await Frame::Delay(0.3f, TimeKind::Game, ToolCancellationToken()).Quietly()) co_return;
    if (!IsDestroying()) Destroy(false);
}

void UserProfileTool::SetupFormUserProfile(UIFormUserProfile& form) {
    using Args = const UIEventArgs&;
    // Makes a handler for each ranking. The sheet is captured by copy, and the ranking's tool is
    // created at the tap, not now.
    const auto openTop = [this](UIFormTop::SheetType sheet) -> UIAction<>::Handler {
        return Owned(this, [this, sheet](Args) { AddChildTool(TopTool::Create(View(), sheet)).Forget(); });
    };
    Subscribe(form.CloseEvent, [this](Args) { Destroy(false); });
    // The request starts once the window has opened. Until the answer comes, the call at the end
    // of this method leaves it in its loading state.
    Subscribe(form.FormOpenedEvent,
              [this](Args) { Holder::UserProfileHelper->RequestUserProfile(_userName, _userUid); });
    Subscribe(form.ViewSquadEvent, &UserProfileTool::ViewSquad);
    Subscribe(form.ViewTopPlayersEvent, openTop(UIFormTop::SheetType::TopPlayers));
    Subscribe(form.ViewTopSquadsEvent, openTop(UIFormTop::SheetType::TopSquads));
    Subscribe(form.JoinSquadEvent, &UserProfileTool::JoinSquad);
    Subscribe(form.ViewSearchSquadEvent, &UserProfileTool::SearchSquad);
    Subscribe(form.ArmyUnitProfileItemClickedEvent,
              [this](const Ref<ProfileArmyData>& entry) { OpenUpgradeTool(entry); });
    Subscribe(form.ArmySkinClickedEvent, [this](const Ref<SkinItem>& skin) { OpenSkin(skin); });
    Subscribe(_commandCenter->OnClickedEvent, &UserProfileTool::OpenCommandCenter);
    form.RefreshUserProfileInfo(nullptr, /*showLoadingIfNullProfile=*/true, {});
}

// ---- What it shows

void UserProfileTool::ProfileReceivedEventHandler(const std::string& key) {
    // An open child, such as a card, still works with the present profile, so a new one must not
    // replace it underneath.
    if (ChildTool()) return;
    // The helper's event tells of any profile, by name or by id, so either key is accepted. The
    // test for an empty key is needed too: if the tool was opened by id alone, an empty key would
    // equal the empty _userName.
    if (key.empty() || (key != _userName && key != _userUid)) {
        zoLog::Warn(this, "ProfileReceivedEventHandler -> (string.IsNullOrEmpty(key) || (key != _userName && key != "
                          "_userUid)) is true -> key: " +
                              key);
        return;
    }
    _profile = Holder::UserProfileHelper->ProfileOf(key);
    if (!_profile) return RefreshForm(UIFormUserProfileConstants::ProfileNotFound);
    _commandCenter->SetModel(_profile);
    // Set before the redraw, so that a squad already known appears at once.
    _profile->Squad = KnownSquad();
    RefreshForm();
    // The profile is drawn first without its squad; the answer to this request leads to a second
    // redraw.
    if (!_profile->Squad) RequestSquadInfo();
}

Ref<SquadInfo> UserProfileTool::KnownSquad() const {
    const auto& squads = Holder::LibModel->Squads();
    if (!squads || !_profile->squad_info) return nullptr;
    // The squads are stored under their id as text, so id 42 is found as "42".
    const Ref<SquadInfo>* squad = squads->Find(std::to_string(_profile->squad_info->id));
    return squad ? *squad : nullptr;
}

bool UserProfileTool::RequestSquadInfo() {
    // A profile without squad_info and one whose squad id is 0 are treated alike: he has no squad
    // and nothing is asked.
    const int32_t squadId = _profile->squad_info ? _profile->squad_info->id : 0;
    if (squadId == 0) return false;
    // The action is sent in the name of the command center on the shown map. Without one the
    // method returns false and shows no message.
    const MapObject* center = View()->CommandCenter.get();
    return center && ExecuteAction(New<SquadsGetInfoAction>(ActionBase::GlobalCode, ActionBase::AnyState,
                                                            center->ObjectId(), squadId, std::nullopt, false),
                                   /*showMessage=*/true);
}

void UserProfileTool::OnSquadInfoReceivedEventHandler() {
    // The event does not say which squad has come, so his is looked up again. If it is still
    // missing, the squad was another one.
    const Ref<SquadInfo> squad = _profile ? KnownSquad() : nullptr;
    if (!squad) return;
    _profile->Squad = squad;
    RefreshForm();
}

void UserProfileTool::RefreshForm(std::string_view loadingMessage) {
    UIFormUserProfile* form = GetForm<UIFormUserProfile>();
    if (!form) return;
    if (!_profile) return form->RefreshUserProfileInfo(nullptr, /*showLoadingIfNullProfile=*/true, loadingMessage);
    // Lasts until the method ends, so the level, the tokens and the squad read below are the
    // player's own and not those of the profile.
    const ShownWorld::Pause ours; // The card of one of his heroes may be open.
    // Another window may show the same profile.
    _profile->ShowViewSquadButton = _showViewSquadButton;
    _profile->CommandCenterViewModel = _commandCenter;
    // The button is offered only to a member of a squad, and only while this player has not been
    // invited yet.
    _profile->InviteToSquadButtonIsAvailable =
        Holder::LibModel->IsInSquad() && !InviteToSquadHelper::IsInvited(_profile->name);
    _profile->YouHavePassTokenCount = OrvantaPassHelper::GetBoughtTokensCount();
    _profile->CanDonatePassToken = OrvantaPassHelper::CanDonatePassToken(_profile->cc_level);
    const Dictionary* port = Holder::ConfigQueryHelpers->GetConfigItemByClassId(32100, 1);
    // Gifts are off on the player's own profile, without a port in the config, and below the level
    // the port asks for: if that is 8, level 7 is too low and 8 is enough. A port that names no
    // level counts as 0. The null test stands before the read and must stay there.
    _profile->DonateTokensUnavailable =
        _profile->name == Holder::UserInfo->userName() || !port ||
        Holder::LibModel->GetCommandCenterLevel() < DictionaryUtils::GetIntOrDefault(port, "CommandCenterLevel", 0);
    // Only the drawing runs in his world; what concerns the player himself has been worked out
    // above.
    InProfileWorld([&] { form->RefreshUserProfileInfo(_profile, /*showLoadingIfNullProfile=*/true, loadingMessage); });
}

// Within the call, whatever reads a world reads his.
void UserProfileTool::InProfileWorld(const std::function<void()>& action) const {
    // Puts the old world back in its destructor, so the game returns to it even if the action
    // throws.
    struct Switch {
        Ref<Dictionary>& place;
        const Ref<Dictionary> before;
        ~Switch() { place = before; }
    };
    LibModel& model = *Holder::LibModel;
    const Ref<Dictionary>& world = _profile->Data;
    // exchange sets his world and hands the old one to the Switch in one step. Both places are
    // changed because code may read either, and they are restored in reverse order.
    const Switch our{model.our_world, std::exchange(model.our_world, world)};
    const Switch visited{model.visit_world, std::exchange(model.visit_world, world)};
    model.ExecuteOnWorld(world, action);
}

// ---- What opens from it

// The object that a hero's or ship's card is about: his own is on his base, so this one stands in for it.
struct UserProfileTool::StandIn {
    Ref<MapObject> Building;
    // Kept beside the building so that both live equally long; the card's closing callback holds a
    // copy of the pair.
    Ref<Unit> Hero;
};

// Gives an empty pair if the class makes no hero's building, and the building alone if the unit is
// no hero. A hero missing from HeroesFullInfo is still shown, but without an id or a skin.
UserProfileTool::StandIn UserProfileTool::MakeHeroplace(int32_t code, int32_t classId, int32_t skinClass) const {
    const Dictionary data{{"code", HeroesClassIds::GetHeroPlaceCode(classId)}};
    StandIn made{Holder::MapObjectFactory->CreateBuilding(data.Copy(), standInId), nullptr};
    auto* place = As<HeroplaceBuilderMapObject>(made.Building.get());
    if (!place) return {};
    made.Hero = Holder::MapObjectFactory->CreateUnit(code);
    Hero* hero = As<Hero>(made.Hero.get());
    if (!hero) return made;
    // Linked both ways, so that the card gets from the building to the hero and back.
    place->LinkedHero = hero;
    hero->Heroplace = place;
    const auto& heroes = _profile->HeroesFullInfo;
    const auto known = std::ranges::find(heroes, code, &HeroData::code);
    if (known == heroes.end()) return made;
    // A skin picked by the player comes before the one the hero wears: 0 keeps his own, a class
    // above 0 replaces it.
    const int32_t skin = skinClass > 0 ? skinClass : (*known)->skin;
    hero->SetObjectId((*known)->hero_id);
    hero->SetSkinCode(skin, Holder::LibModel->Get(WorldSections::Cards, IntKey(skin), "code"),
                      /*raiseSkinChanged=*/false);
    return made;
}

UserProfileTool::StandIn UserProfileTool::MakeShip(int32_t code, int32_t skinClass) const {
    const Ref<MapObject> ship = Holder::MapObjectFactory->CreateBuilding(Dictionary{{"code", code}}.Copy(), standInId);
    // An empty pair makes the caller open a card without a building.
    if (!As<ShipBuilderMapObject>(ship.get())) return {};
    ship->SetSkinCode(skinClass, SkinsHelper::GetSkinCode(skinClass, /*returnFirstLevelIfZero=*/false, true),
                      /*raiseSkinChanged=*/true);
    return {ship, nullptr};
}

// The card of a hero or ship reads his world for as long as it is open.
void UserProfileTool::OpenUpgradeTool(const Ref<ProfileArmyData>& entry, int32_t skinClass) {
    // A card already open blocks a second one. The code below is class plus level, with 1 as the
    // lowest level: 90100 gives 90105 at level 5 and 90101 at level 0.
    if (!entry || !_profile || ChildTool()) return;
    using Mode = UpgradeBuildingTool::OpenMode;
    // What is locked shows its first level.
    const int32_t code = entry->ClassId + std::max(1, entry->Level);
    // Stays empty for whatever is neither hero nor ship. Such a unit needs no object and opens in
    // the mode for units and perks.
    StandIn shown;
    if (HeroesClassIds::GetHeroPlaceCode(entry->ClassId) != 0)
        shown = MakeHeroplace(code, entry->ClassId, skinClass);
    else if (entry->ClassId == shipClass)
        shown = MakeShip(code, skinClass);

    // While the player is visiting this very base, the world of the visit is used instead of the
    // one in the profile.
    const bool isVisited =
        Holder::AppGlobalState->AppState == AppState::Visit && _profile->name == Holder::UserInfo->visitUserName;
    const auto hisWorld =
        !shown.Building ? nullptr : New<ShownWorld>(isVisited ? Holder::LibModel->visit_world : _profile->Data);
    // shown is captured although the body does not use it: the card gets only a plain pointer to
    // the building, and this copy keeps building and hero alive. The world is ended here by hand,
    // for otherwise the game would go on reading his after the card has closed.
    const auto close = [shown, hisWorld] {
        if (hisWorld) hisWorld->End();
    };
    AddChildTool(UpgradeBuildingTool::Create(View(), shown.Building.get(),
                                             shown.Building ? Mode::BuildingInfo : Mode::UnitPerkInfo,
                                             {.UnitOrPerkCode = code,
                                              .ForProfile = true,
                                              .IsOurProfile = _userName == Holder::UserInfo->userName(),
                                              .CompletedCallback = close}))
        .Forget();
}

void UserProfileTool::OpenDrone(const Ref<ProfileArmyData>& drone) {
    OpenUpgradeTool(drone);
}

void UserProfileTool::OpenSkin(const Ref<SkinItem>& skin) {
    // A skin does not say whose it is, so heroes and then ships are searched for the entry that
    // lists it. The entry gives unit and level, and the skin's class is passed on to be shown in
    // place of the one worn. If nobody lists it, nothing opens.
    for (const auto* entries : {&_profile->heroes_info, &_profile->ship_info}) {
        for (const Ref<ProfileArmyData>& entry : *entries)
            if (std::ranges::count(entry->Skins, skin) > 0) return OpenUpgradeTool(entry, skin->ClassId);
    }
}

void UserProfileTool::BackHandler() { // The Command Centre's window lies over the profile.
    UIFormProxy* center = GetFormProxy<UIFormCommandCenter>();
    // The proxy can still be there after its window has closed, so IsClosed is asked as well.
    // Otherwise Back would close the same window again and never the profile.
    if (!center || center->IsClosed()) return Destroy(/*stopAllJobs=*/false);
    center->Close().Forget();
}

void UserProfileTool::OpenCommandCenter() {
    ShowFormModal<UIFormCommandCenter>([this](UIFormCommandCenter& form) {
        Subscribe(_commandCenter->OnCloseEvent,
                  [this](const UIEventArgs&) { GetFormProxy<UIFormCommandCenter>()->Close().Forget(); });
        form.SetViewModel(_commandCenter);
    });
}

void UserProfileTool::ViewSquad() {
    // Takes the id from squad_info, which comes with the profile, so the button works even before
    // the squad's own record has arrived.
    if (_profile && _profile->squad_info)
        AddChildTool(SquadInfoTool::Create(View(), _profile->squad_info->id)).Forget();
}

// Home knows what a player still needs for a squad.
void UserProfileTool::JoinSquad() {
    // Works only while the home tool is active; elsewhere, on a visit for instance, the button
    // does nothing.
    if (const auto home = As<MainBuilderTool>(View()->ActiveTool())) home->OnSquadHandler();
}

void UserProfileTool::SearchSquad() {
    MapObject* hall = View()->FindSquad();
    // Without a squad building there is nothing to search from, so the tap is treated like a wish
    // to join.
    if (!hall) return JoinSquad();
    AddChildTool(SquadTool::Create(View(), hall, {.Sheet = UIFormSearchJoinCreateSquad::SheetType::SearchSquad}))
        .Forget();
}

void UserProfileTool::OnLoyaltyInfoClickedEventHandler(UIUserProfileItemWidget&) {
    if (_profile) AddChildTool(FactorySlot<FameToSquadInfoTool>().Create(View(), _profile)).Forget();
}

// A second tap closes it.
void UserProfileTool::ShowInfoPopup(std::string text, RectTransform* place, std::optional<ArrowPosition> arrow) {
    UIFormUserProfile* form = GetForm<UIFormUserProfile>();
    if (!form || !place) return;
    // Whichever popup is open, the tap only hides it; a popup for another place needs one more
    // tap.
    if (form->InfoPopupIsShown()) return form->HideInfoPopup();
    const InfoPopup::Look look = InfoPopup::LookFor(*place);
    // The pivot always follows from the place, while the arrow does so only if the caller has not
    // chosen one.
    form->ShowInfoPopup(std::move(text), *place, look.Pivot, arrow.value_or(look.Arrow));
}

void UserProfileTool::ShowMedal(UISquadTournamentMedalWidget& widget) {
    if (widget.Data())
        ShowInfoPopup(UserProfileHelper::GetTournamentRewardDescription(widget.Data()->RewardType),
                      widget.PopupMarker.Get(), ArrowPosition::top);
}

void UserProfileTool::ShowUnlockerTimer(RectTransform* place, int32_t unlockerCode) {
    // Empty when no timer is running for this code; the popup then says that it has finished.
    const std::optional<int32_t> till = Holder::UnlockersHelper->GetTimerActiveTill(unlockerCode);
    UIFormUserProfile* form = GetForm<UIFormUserProfile>();
    if (!form) return;
    if (form->InfoPopupIsShown()) return form->HideInfoPopup();
    form->ShowInfoPopupAt(till ? FormatOrAsIs(UnlockersConstants::UnlockerTimerActiveTill.Text(), *till)
                               : std::string(UnlockersConstants::UnlockerTimerFinished),
                          place, [](UIPopupInfoTextWidget& content) { // The text has its own "in".
                              // Inactive objects are searched too, since the popup's content may
                              // not be switched on yet. The text must exist, for it is used
                              // without a test.
                              ZoText& text = *content.GetSceneObject().GetComponentBelow<ZoText>(Search::WithInactive);
                              text.TimeFormat = TimeFormatType::DHMSFirstTwoValuesNoZerosIncludeSeconds;
                              text.SetEmptyTimeFormatStrings();
                          });
}

void UserProfileTool::OnUnlockerLifeTimeElapsed() {
    UIFormUserProfile* form = GetForm<UIFormUserProfile>();
    if (!form || !_profile) return;
    // Hidden before the redraw, because its text still speaks of the timer that has just run out.
    form->HideInfoPopup();
    RefreshForm();
}

// ---- A pass token as a gift

// Only the player's own base has a shop.
static Task<> GoShoppingForTokens(Handle<MapView> view) {
    constexpr int32_t framesToClose = 10;
    // The message box and the profile need some frames to close. Only then can the home tool be
    // the active one, and the map is tested again because it may have gone meanwhile.
    co_await Frame::Skip(framesToClose);
    if (const auto home = As<MainBuilderTool>(view ? view->ActiveTool() : nullptr))
        home->OpenShopCategory(ShopCategory::Supply);
}

void UserProfileTool::OnDonateTokenEventEventHandler(UIUserProfileItemWidget& widget) {
    const Ref<UserProfileData> profile = widget.Data();
    if (!profile) return;
    // A missing verdict does not stop the gift here; only a clear no does, with its own error
    // text.
    if (profile->CanDonatePassToken && !profile->CanDonatePassToken->result)
        return ShowMessage(profile->CanDonatePassToken->error.Text(), MessageDetailsType::Critical);
    // Counted anew instead of read from the profile, whose number dates from the last redraw.
    if (OrvantaPassHelper::GetBoughtTokensCount() == 0) {
        const auto setUp = [](UIFormMessageBox& form) {
            form.SetMessage(ButtonsSetup::YesNo, DialogStrings::PassTokenGiftTitle,
                            DialogStrings::PassTokenGiftMessageNoTokens);
            form.SetupButtonsTexts(DialogStrings::EnterShop, PassConstants::UnderstoodButtonText);
        };
        // The answer waits until the tool is destroyed, so that the shop does not open beneath a
        // window.
        AddMessageBoxTool(
            {.Modal = true,
             .SetUp = setUp,
             .Yes = Owned(this, [this](const UIEventArgs&) { GoShoppingForTokens(Handle(View())).Forget(); }),
             .YesCallbackAfterToolDestroyed = true})
            .Forget();
        return;
    }
    if (!OrvantaPassHelper::CanDonateByCooldown(profile->name))
        return ShowMessage(ShopStrings::UserAlreadyTokenDonated);
    // When his parameters have not come along, this test is passed over.
    if (profile->user_params && profile->user_params->hasGoldenPass)
        return ShowMessage(ActionsErrorsCodes::GetLocalizedValue(ActionsErrorsCodes::AlreadyHasGoldenPass));
    const auto setUp = [profile](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesNo, DialogStrings::PassTokenGiftTitle,
                        FormatOrAsIs(DialogStrings::PassTokenGiftMessageAreYouSure.Text(), profile->name));
    };
    // The profile is kept alive by its Ref because the action needs it. The widget is held by a
    // Handle, as it may be gone before he answers.
    const auto give = [this, profile, shown = Handle<UIUserProfileItemWidget>(&widget)](const UIEventArgs&) {
        // Everything below depends on this: after a failed action no cooldown starts and the
        // number shown stays as it was.
        if (!ExecuteAction(New<DonatePassToken>(profile->name, profile->cc_level), /*showMessage=*/true)) return;
        Holder::LibProcessor->ProcessRequests(true);
        // Read again after the action, so the token just given is no longer counted, and stored
        // before the widget draws it.
        profile->YouHavePassTokenCount = OrvantaPassHelper::GetBoughtTokensCount();
        OrvantaPassHelper::SetDonateCooldown(profile->name);
        if (shown) shown->SetupDonateLayout(*profile);
    };
    AddMessageBoxTool({.Modal = true, .SetUp = setUp, .Yes = Owned(this, give)}).Forget();
}

void UserProfileTool::InviteToSquadEventHandler(UIUserProfileItemWidget& widget) {
    const Ref<UserProfileData> profile = widget.Data();
    const MapObject* squad = View()->FindSquad();
    if (!profile) return;
    // Both are needed: the invitation is sent in the name of the squad building, and only a member
    // may invite.
    if (!squad || !Holder::LibModel->IsInSquad())
        return ShowMessage(ActionsErrorsCodes::GetLocalizedValue(ActionsErrorsCodes::NotInSquad),
                           MessageDetailsType::Critical);
    // For someone already invited no second action is sent, but the message below appears all the
    // same, so a repeated tap gets the same answer as the first.
    if (!InviteToSquadHelper::IsInvited(profile->name)) {
        const auto invitation = New<SquadInviteFriend>(squad->Code(), squad->State(), squad->ObjectId(), profile->name);
        if (!ExecuteAction(invitation, /*showMessage=*/true)) return;
        // Noted only after the action has gone through, so that a failed invitation can be tried
        // again.
        InviteToSquadHelper::SendInvitation(profile->name);
        // RefreshForm would work out the same value, but without a redraw the open widget has to
        // be told here.
        profile->InviteToSquadButtonIsAvailable = false;
        widget.ControlInviteToSquadButtonGrayScale(*profile);
    }
    ShowMessage(FormFriendsStrings::InvitationHasBeenSent);
}

} // namespace orvanta
