/*
 * Lets the player change the skins of heroes and the ship and pick a zerg unit, in one popup that
 * all three share. Each request gets its content from PreparePopup, fills it and then calls
 * ShowPopup. A chosen skin first runs as a command; only when that is accepted does time stop, and
 * the battle objects, their caches and the cards follow. PauseTime and ResumeTime enclose such a
 * change, while _isChanging turns away a second one. The skin class 0 means the bare look
 * throughout.
 */
#include "tools/deploy/DeployTool.h"

#include "app/root/AppViews.h"
#include "assets/prewarm/PrewarmDataHolder.h"
#include "assets/resources/ResourcesManager.h"
#include "battle/heroes/Hero.h"
#include "battle/objects/MapObject.h"
#include "config/ClassIds.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/IScrollItemData.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LineLayoutGroup.h"
#include "features/deploy/DeploySettingsHelper.h"
#include "features/skins/SkinsHelper.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/LibModel.h"
#include "scripting/lua/MapObjectCachedValueSource.h"
#include "sync/commands/InventoryActions.h"
#include "sync/queue/ActionBase.h"
#include "tools/chain/ToolForms.h"
#include "ui/army/UnitsInBattleConfigsHelper.h"
#include "ui/deploy/DeployUnitsInfo.h"
#include "ui/deploy/UIChooseHeroSkinPopupContentWidget.h"
#include "ui/deploy/UIChooseShipPopupContentWidget.h"
#include "ui/deploy/UIChooseZergPopupContentWidget.h"
#include "ui/hud/UIFormWait.h"
#include "ui/scroll/UILayout.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/widgets/UIPopupWidget.h"
#include "ui/widgets/UIUniversalPopupWidget.h"
#include "views/battle/BattleMapView.h"
#include "views/battle/BattleViewHelperBase.h"

namespace orvanta {

using namespace GlobalConstants;

Task<> DeployTool::PauseTime(CancellationToken token) {
    // Raised before the first wait, so that a tap in the meantime already finds the change under
    // way.
    _isChanging = true;
    _battleMapView->PauseTime();
    ShowUIForm<UIFormWait>("TopCanvas");
    // The change starts only once the wait form is really on the screen. Where that form isn't
    // allowed it would never appear, so the loop below doesn't wait for it then.
    const auto isShown = [this] {
        return GetForm<UIFormWait>() && GetForm<UIFormWait>()->GetSceneObject().ActiveSelf();
    };
    while (IsFormAllowed("UIFormWait") && !isShown()) co_await Frame::Next(token);
}

void DeployTool::ResumeTime() {
    _isChanging = false;
    _battleMapView->ResumeTime();
    HideUIForm<UIFormWait>();
}

// It gives none when the content cannot be had; a newer request cancels this one.
template <class Content> Task<Handle<Content>> DeployTool::PreparePopup() {
    // Linked to the tool's own token, so the loading also stops when the tool ends.
    const CancellationToken token = _showPopupCts.Restart({ToolCancellationToken()});
    const Handle<UIPopupWidget> popup = GetFormDeploy() ? GetFormDeploy()->ChooseHeroSkinPopup : nullptr;
    if (!popup) co_return nullptr;
    // Hidden while the new content loads, so the old one isn't seen in a popup that is about to
    // change.
    popup->GetSceneObject().SetActive(false);
    popup->HideOnTouchesEvent = true;
    co_return co_await popup->GetInvariantContentObject<Content>(token).With(token);
}

template <class Content> void DeployTool::ShowPopup(const RectTransform& marker, float pivot) {
    // The back key closes it, also where nothing leads home.
    const auto opened = [this](UIUniversalPopupWidget*) { _supportOwnBackHandler = true; };
    // The popup belongs to the form and can close after the tool is gone, hence the handle instead
    // of a bare pointer. The content is removed in either case, but only a living tool works out
    // its buttons and the back key anew.
    const auto closed = [self = Handle(this)](UIUniversalPopupWidget* popup) {
        popup->RemoveContent<Content>(/*destroy=*/true, nullptr);
        if (self && !self->IsDestroying()) self->UpdateEndBattleButtonAndResourcesWidgets();
    };
    GetFormDeploy()->ChooseHeroSkinPopup->Show(UIPopupWidget::ArrowPosition::bottom, marker, pivot, closed,
                                               Owned(this, opened));
}

// The answer tells the caller whether there was something to close, which is how BackHandler knows
// that the key has been used.
bool DeployTool::HideChooseHeroSkinPopupIfShown() {
    UIFormDeployBase* form = GetFormDeploy();
    const bool isShown = form && form->ChooseHeroSkinPopup && form->ChooseHeroSkinPopup->IsShown();
    if (isShown) form->HideChooseHeroSkinPopupInstantly();
    return isShown;
}

// The bubble begins at the left edge of the bar, unless its arrow would then lie beyond its middle.
float DeployTool::GetPopupPivotsX(UIDeployUnitWidget& card, size_t count, const HorizontalLayoutGroup& layout,
                                  Component& item) const {
    const UIFormDeployBase& form = *GetFormDeploy();
    const auto* size = item.GetSceneObject().GetComponent<LayoutElement>();
    const auto* frame =
        form.ChooseHeroSkinPopup->GetSceneObject().GetComponentBelow<VerticalLayoutGroup>(Search::WithInactive);
    // Without these parts the width can't be worked out, so a fixed pivot serves.
    if (!size || !frame) return DefaultPopupPivotX;
    const float index = float(form.GetUnitWidgetIndex(card.UnitClass)), items = float(count);
    // The distance from the left edge of the bar to the middle of the card. With spacing 10, cards
    // 100 wide and a shadow of 5, the card at index 2 gives 20 + 250 + 5 = 275.
    const float arrow = form.GetScroll()->ui_layout->spacing * index +
                        (index + 0.5f) * card.rectTransform().SizeDelta().x +
                        form.ChooseHeroSkinPopup->PopupBackgroundShadowWidth;
    // The width of the whole bubble, where n items have n - 1 gaps. Three items of 200, a spacing
    // of 10 and a padding of 30 make 600 + 20 + 30 = 650.
    const float width = std::max(size->PreferredWidth(), size->MinWidth()) * items + layout.Spacing() * (items - 1) +
                        float(layout.GetPadding().Horizontal() + frame->GetPadding().Horizontal());
    // The pivot is a share of the width: 275 / 650 is about 0.42. A card further right, at 495,
    // would give 0.76 and is held at 0.5.
    return std::min(arrow / width, 0.5f);
}

static std::vector<PopupChooseHeroSkinItem> GetHeroSkinsScrollData(int32_t heroClass) {
    const std::vector<int32_t> cards = SkinsHelper::CardsClassIdsForHero(heroClass);
    // A hero without skin cards gets no list at all, not even the bare look, and the caller then
    // opens no popup.
    if (cards.empty()) return {};
    const int32_t worn = DeployTool::GetActiveSkinClassId(heroClass);
    // The bare look stands first and is the active one when nothing is worn. With the cards 11 and
    // 12, both allowed and 12 worn, the list is bare, 11, 12, and the last is active.
    std::vector<PopupChooseHeroSkinItem> looks{{.HeroClassId = heroClass, .ActiveSkin = worn == 0, .NoSkinItem = true}};
    for (const int32_t card : cards)
        if (SkinsHelper::SkinCanBeSet(std::to_string(card)))
            looks.push_back({heroClass, card, card == worn, DeployTool::GetSkinLevel(card)});
    return looks;
}

void DeployTool::ShowChooseHeroSkinPopupEventHandler(UIDeployUnitWidget* card) {
    ShowChooseHeroSkinPopupAsync(card).Forget();
}

Task<> DeployTool::ShowChooseHeroSkinPopupAsync(Ref<UIDeployUnitWidget> card) {
    using Content = UIChooseHeroSkinPopupContentWidget;
    const std::vector<PopupChooseHeroSkinItem> looks = GetHeroSkinsScrollData(card->UnitClass);
    if (looks.empty()) co_return zoLog::Error(this, "ShowChooseHeroSkinPopup -> data == null || data.Count == 0");
    const Handle<Content> content = co_await PreparePopup<Content>();
    // Also the case when a newer request has cancelled this one, so the popup is left to that
    // request.
    if (!content)
        co_return zoLog::Error(
            this, "ShowChooseHeroSkinPopup -> popup.GetInvariantContentObject<UIChooseHeroSkinPopupContentWidget> -> "
                  "content == null || token.IsCancellationRequested");
    content->Refresh(looks);
    ShowPopup<Content>(card->GetChooseHeroSkinPopupMarker(),
                       GetPopupPivotsX(*card, looks.size(), *content->layout, *content->itemTemplate));
}

void DeployTool::ChooseHeroSkinWidgetClickedEventHandler(UIChooseHeroSkinWidget& sender) {
    // Copied, and the hero looked up, before the popup closes: closing destroys the content to
    // which the sender belongs.
    const std::optional<PopupChooseHeroSkinItem> look = sender.Data;
    // The look already worn, a change under way or a hero that isn't there leaves this null, and
    // the tap then merely closes the popup.
    Hero* hero =
        look && !look->ActiveSkin && !_isChanging ? _battleMapView->FindAttackerHero(look->HeroClassId) : nullptr;
    HideChooseHeroSkinPopupIfShown();
    if (hero) ChangeHeroSkinAsync(hero, look->SkinClassId).Forget();
}

Task<> DeployTool::ChangeHeroSkinAsync(Ref<Hero> hero, int32_t skinClass) {
    Ref<ActionBase> command = New<ResetHeroSkin>(hero->ObjectId());
    if (skinClass != 0) command = New<SetHeroSkin>(hero->ObjectId(), skinClass);
    // A refused command ends here, before time stops or the hero is touched.
    if (!ExecuteAction(command, /*showMessage=*/true)) co_return;
    const ResumesTime clock{*this};
    co_await PauseTime(ToolCancellationToken());
    BattleMapView& view = *_battleMapView;
    view.SendActions(/*notifyNow=*/true);
    // The cached values belong to the old skin, so they are dropped before the hero takes the new
    // one.
    factorySlotContainer->Get<MapObjectCachedValueSource>().ClearCache(*hero);
    _unitsInBattle.ResetCache();
    hero->SetSkinCode(skinClass, skinClass != 0 ? SkinsHelper::GetSkinCode(std::to_string(skinClass)) : 0,
                      /*raiseSkinChanged=*/true);
    view.RecreateHeroPathMap(hero.get());
    hero->SetDeployedUnitCode();
    hero->IncreaseUnitVersusUnitRange();
    // The card in the bar is renewed after the hero has its new skin, since it is to show that
    // one.
    RefreshItemByClassId(hero->ClassId(), /*heroSkinClassIdChanged=*/true);
    view.CacheUnitsConfigs();
    std::vector<std::string> labels = hero->GetPrewarmLabels();
    // The units that the hero can spawn are included, so that their resources are requested along
    // with his own.
    std::vector<int32_t> chain;
    for (const Ref<MapObject>& spawned : view.GetUnitsSpawnedBy(*hero, chain))
        std::ranges::copy(spawned->GetPrewarmLabels(), std::back_inserter(labels));
    // Not awaited, so time can run on while the resources load.
    Holder::ResourcesManager->CatalogPrewarmLabelsAsync(std::move(labels), MapState::Battle, ToolCancellationToken())
        .Forget();
}

void DeployTool::ShowChooseZergPopupEventHandler(UIDeployUnitWidget* card) {
    ShowChooseZergPopupAsync(card).Forget();
}

Task<> DeployTool::ShowChooseZergPopupAsync(Ref<UIDeployUnitWidget> card) {
    using Content = UIChooseZergPopupContentWidget;
    const Ref<DeployUnitsInfo> slot = card->DeployUnitInfo;
    // The slot holds its zergs weakly. The lock keeps the list alive through the wait below, and
    // an empty slot opens nothing.
    const auto zergs = slot && slot->Count != 0 ? slot->ZergUnitsInfo.lock() : nullptr;
    if (!zergs) co_return;
    const Handle<Content> content = co_await PreparePopup<Content>();
    if (!content) co_return;
    content->Refresh(*zergs, *card);
    // The card itself gives the width of an item here, where the hero popup takes it from its
    // template.
    ShowPopup<Content>(card->GetChooseZergPopUpMarker(),
                       GetPopupPivotsX(*card, zergs->size(), *content->layout, *card));
}

void DeployTool::OnPopupDeployUnitWidgetClickedEventHandler(UIPopupDeployUnitWidget& item) {
    const Handle<UIDeployUnitWidget> slot = item.ParentZergItem;
    const Ref<DeployUnitsInfo> zerg = item.DeployUnitInfo;
    if (!slot || !zerg) return;
    // The slot takes over the chosen zerg before the event goes out, so whoever hears of the
    // selection finds the new unit in it. Slot and zerg were fetched first because closing the
    // popup destroys the clicked item's content.
    zerg->State = DeployWidgetState::Selected;
    slot->RefreshBase(zerg);
    HideChooseHeroSkinPopupIfShown();
    slot->InvokeOnSelectedEvent();
}

bool DeployTool::ControlShipSkinIsAvailable() const {
    return !_battleMapView->DisablePerks() && _deploySettings.CanChangeShipSkin();
}

void DeployTool::SetControlShipSkin(bool controlAvailable) {
    SetupFormDeploy([this, controlAvailable](UIFormDeployBase& form) {
        const Ref<MapObject>& ship = _battleMapView->AttackerShip;
        if (_battleMapView->DisablePerks() || !ship) return;
        // The list is emptied in each case, so that false leaves no skins behind. A broken ship
        // gets none either.
        form.ShipSkins.clear();
        if (controlAvailable && ship->ClassId() != ObjectsClassIds::BrokenShip) form.ShipSkins = GetShipSkins();
        // The first entry is the bare ship, so there is a choice only from two entries on.
        form.RefreshShipSkinSelectWidget(form.ShipSkins.size() > 1);
    });
}

std::vector<Ref<SkinItem>> DeployTool::GetShipSkins() {
    const int32_t shipClass = _battleMapView->AttackerShip->ClassId(), worn = GetActiveShipSkinClassId();
    // Remembers the skin with which the ship came, which SkinPerkActive lets through even without
    // its perk, so the player can go back to it.
    if (_defaultActiveSkinClassId == 0) _defaultActiveSkinClassId = worn;
    std::vector<Ref<SkinItem>> skins;
    const auto add = [&](int32_t skinClass, int32_t level) {
        SkinItem& skin = *skins.emplace_back(New<SkinItem>());
        // The bare entry carries the class of the ship for display. SetShipSkinAsync therefore
        // goes by NoSkinItem and not by the class to find the 0.
        skin.ClassId = skinClass != 0 ? skinClass : shipClass;
        skin.NoSkinItem = skinClass == 0;
        skin.ActiveSkin = skinClass == worn;
        skin.Level = level;
        skin.HeroSkin = false;
        skin.Ship = true;
    };
    add(0, 0);
    for (const int32_t card : SkinsHelper::CardsClassIdsForObjectOfClass(shipClass)) {
        if (!SkinsHelper::SkinFirstLevelActivated(card) || !SkinPerkActive(card)) continue;
        const bool isOwned =
            SkinsHelper::GetSkinStateForObj(GetShipObjectId(), card) != SkinsHelper::SkinState::NotAvailable;
        // A skin that is usable but not owned is listed with level 0.
        add(card, isOwned ? SkinsHelper::GetSkinLevel(card) : 0);
    }
    return skins;
}

// A skin needs its perk among those brought along, unless it has none or is the one the ship came
// with.
bool DeployTool::SkinPerkActive(int32_t shipSkinClassId) const {
    const int32_t perk = SkinsHelper::GetPerkClassIdForSkin(shipSkinClassId);
    return shipSkinClassId == _defaultActiveSkinClassId || perk == 0 || FindDeployItem(_perks, perk);
}

int32_t DeployTool::GetShipObjectId() const {
    // The helper gives the id as text; if that is no number, the id of the object on the map
    // serves.
    return Strings::ParseInt(_battleMapView->ViewHelper->GetAttackerShipObjectId())
        .value_or(_battleMapView->AttackerShip->ObjectId());
}

Task<> DeployTool::ShowChooseShipSkinPopupAsync() {
    using Content = UIChooseShipPopupContentWidget;
    if (!GetFormDeploy() || !GetFormDeploy()->ChooseHeroSkinPopup)
        co_return zoLog::Error(this, "ShowChooseShipSkinPopupAsync -> popup == null");
    // A list of its own, because SetControlShipSkin may clear the one in the form while the
    // content loads.
    const ScrollItems skins(GetFormDeploy()->ShipSkins.begin(), GetFormDeploy()->ShipSkins.end());
    if (skins.empty()) co_return zoLog::Error(this, "ShowChooseShipSkinPopupAsync -> data.Count == 0");
    const Handle<Content> content = co_await PreparePopup<Content>();
    if (!content)
        co_return zoLog::Error(this,
                               "ShowChooseShipSkinPopupAsync -> content == null || token.IsCancellationRequested");
    content->Refresh(skins);
    // The pivot moves right with the number of columns: two skins give 1 - 0.3 = 0.7. Beyond
    // MaxHorizontalCount the popup gets no wider, so the value stays.
    ShowPopup<Content>(*GetFormDeploy()->ShipPopupTarget,
                       1 - 0.6f / float(std::min(int32_t(skins.size()), Content::MaxHorizontalCount)));
}

void DeployTool::ShipSkinItemWidgetClickedEventHandler(UIHeroSkinItemWidget* item) {
    SetShipSkinAsync(As<SkinItem>(item->ScrollItemData)).Forget();
}

Task<> DeployTool::SetShipSkinAsync(Ref<SkinItem> skin) {
    // The cast in the click handler gives null for an item of another kind, which ends here.
    if (!skin || _isChanging) co_return;
    const int32_t skinClass = skin->NoSkinItem ? 0 : skin->ClassId;
    // Choosing the skin already worn sends no command and stops no time.
    if (skinClass == GetActiveShipSkinClassId()) co_return;
    HideChooseHeroSkinPopupIfShown();
    Ref<ActionBase> command = New<ResetObjSkin>(GetShipObjectId());
    if (skinClass != 0) command = New<SetObjSkin>(GetShipObjectId(), skinClass);
    if (!ExecuteAction(command, /*showMessage=*/true)) co_return;
    const ResumesTime clock{*this};
    co_await PauseTime(ToolCancellationToken());
    BattleMapView& view = *_battleMapView;
    view.SendActions(/*notifyNow=*/true);
    // Awaited while time stands still, since the steps below read the ship with its new skin.
    co_await view.ReinitShipSkin(skinClass).With(ToolCancellationToken());
    // Builds the list again, so that the active mark moves to the new skin.
    SetControlShipSkin(ControlShipSkinIsAvailable());
    // Buffs come before the configs, so that what is cached for buildings and units already
    // includes them.
    view.RefreshBuffs(_libModel.visit_world);
    view.CacheBuildingsConfigs();
    view.CacheUnitsConfigs();
    _unitsInBattle.ResetCache();
}

// Outside a battle, or without this hero, the answer is 0. The skin is looked up by the id of the
// hero object, not by its class.
int32_t DeployTool::GetActiveSkinClassId(int32_t heroClassId) {
    const BattleMapView* view = Holder::AppViews->BattleMapView();
    const Hero* hero = view ? view->FindAttackerHero(heroClassId) : nullptr;
    return hero ? SkinsHelper::GetSkin(std::to_string(hero->ObjectId()), /*isHero=*/true) : 0;
}

int32_t DeployTool::GetActiveShipSkinClassId() {
    const BattleMapView* view = Holder::AppViews->BattleMapView();
    return view && view->AttackerShip ? view->AttackerShip->SkinClass : 0;
}

int32_t DeployTool::GetSkinLevel(int32_t skinClassId) {
    const Dictionary* card = Holder::ConfigQueryHelpers->GetConfigCardByCode(
        Holder::LibModel->GetOurOrVisitValue(WorldSections::Cards, std::to_string(skinClassId), "code"));
    // A skin without a card, or a card without a level, counts as level 0.
    return card ? rules::Int(*card, "level", 0) : 0;
}

} // namespace orvanta
