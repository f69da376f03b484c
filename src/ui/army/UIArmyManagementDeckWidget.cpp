/*
 * Fills the sheet of the main base together with its hero and zerg blocks. The sheet splits its
 * record by data type and hides each block whose part is missing. The hero block keeps its heroes,
 * lays their skins into slots and runs a job that renews the prices while there is something to
 * heal or upgrade. Clicks are traced back to a hero's place or a cell and leave as static events.
 */
#include "ui/army/UIArmyManagementDeckWidget.h"

#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/heroes/Hero.h"
#include "battle/objects/MapObject.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormReinforceConfirmationConstants.h"
#include "config/texts/FormSelectedObjectConstants.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "model/world/CostValueType.h"
#include "model/world/ResourceType.h"
#include "sync/commands/BuildingActions.h"
#include "tools/chain/CommandOn.h"
#include "ui/army/UIArmyManagementSquadWidget.h"
#include "ui/army/UIAvailableTechnologyWidget.h"
#include "ui/army/UIUnitsManagementWIdget.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::FormReinforceConfirmationConstants;
using VisualMode = ReinforcementInputData::VisualMode;

static const Registered<UIArmyManagementHeroWidget> armyManagementHeroWidgetClass;
static const Registered<UIArmyManagementRuzozWidget> armyManagementRuzozWidgetClass;
static const Registered<UIArmyManagementDeckWidget> armyManagementDeckWidgetClass;

void UIArmyManagementDeckWidget::Refresh(const Ref<IScrollItemData>& record) {
    using enum ArmyManagementData::DataType;
    UIScrollItem::Refresh(record);
    const auto data = As<ArmyManagementData>(record);
    // A record of another type leaves the child blocks as they were.
    if (!data) return;
    const auto units = data->Find<ArmyOrEnergyData>(army), ship = data->Find<ArmyOrEnergyData>(energy);
    const auto champions = data->Find<ArmyManagementHeroes>(heroes);
    const auto gifts = data->Find<SquadManagementData>(squad);
    SetShown(UnitsManagementWidget, bool(units));
    if (units) UnitsManagementWidget->Refresh(units);
    SetShown(EnergyManagementWidget, bool(ship));
    if (ship) EnergyManagementWidget->Refresh(ship);
    SetShown(HeroesWidget, bool(champions));
    // The visual mode travels with the energy part, so without that part the heroes get None and
    // the squad war warning stays hidden.
    if (champions) HeroesWidget->Refresh(champions->HeroesData, ship ? ship->VisualMode : VisualMode::None);
    // The part alone is not enough: the squad block's Refresh dereferences Squad without a check.
    SetShown(SquadManagementWidget, gifts && gifts->Squad);
    if (gifts && gifts->Squad) SquadManagementWidget->Refresh(gifts);
}

// ---- Heroes

static Ref<SkinItem> SkinUnder(const Value& sender) {
    // The sender sits inside a slot, so the search goes up to the slot and takes the skin from its
    // record. Without such a slot the result is null.
    const auto* widget = FormUtility::FindParentObject<UIHeroSkinItemWidget>(sender.AsObject<Component>());
    return widget ? As<SkinItem>(widget->ScrollItemData) : nullptr;
}

static MapObject* PlaceOf(const Ref<SkinItem>& skin) {
    return skin ? skin->TryGetHeroplace() : nullptr;
}

void UIArmyManagementHeroWidget::OnEnable() {
    UIBase::OnEnable();
    TitleText->SetText(Texts::HeroesText);
    FinishNowButton->SetText(GlobalConstants::FormSelectedObjectConstants::ButtonTextFinishNow);
}

void UIArmyManagementHeroWidget::Refresh(std::vector<Ref<ArmyManagementHeroData>> heroes, VisualMode visualMode) {
    // The list must be stored first, because both LayHeroes and RefreshCosts read _heroes.
    _heroes = std::move(heroes);
    LayHeroes();
    SetShown(FinishNowButton, std::ranges::any_of(_heroes, [](const auto& hero) {
                 return hero->Heroplace && hero->Heroplace->IsRegen();
             }));
    SetShown(NoPlaces, std::ranges::none_of(_heroes, [](const auto& hero) { return bool(hero->Heroplace); }));
    const auto ready = int32_t(std::ranges::count_if(_heroes, [](const auto& hero) { return hero->isReady(); }));
    CountText->SetText(FillText(ready, int32_t(_heroes.size())));
    // On an empty list 0 equals 0, so the checkbox shows, and NoPlaces shows too, since none_of is
    // true for an empty range.
    SetShown(Checkbox, ready == std::ssize(_heroes));
    SetShown(AttentionText, visualMode == VisualMode::SquadWar);
    AttentionText->SetText(GlobalConstants::DialogStrings::SquadWarAttackAttentionHeroes);
    // A later Refresh restarts this slot, so the price loop goes on with the new heroes; the
    // destroy token ties it to the widget's life.
    FollowCosts(_costJob.Restart({DestroyToken()})).Forget();
}

void UIArmyManagementHeroWidget::LayHeroes() {
    // Hiding all slots first keeps those hidden that get no hero below.
    for (const auto& slot : Skins) SetShown(slot, false);
    for (size_t i = 0; i < std::min(_heroes.size(), Skins.size()); ++i) {
        const auto& looks = _heroes[i]->SkinData;
        // The first skin in the list that is active or a fake item stands for the hero. A hero
        // with neither leaves his slot hidden, and the heroes after him do not move up.
        const auto worn =
            std::ranges::find_if(looks, [](const auto& skin) { return skin->ActiveSkin || skin->FakeItem; });
        if (worn == looks.end()) continue;
        (*worn)->IsPreviewItem = true;
        SetShown(Skins[i], true);
        Skins[i]->RefreshBase(*worn);
    }
}

// The prices are renewed before each wait, and the loop ends by itself once healing costs nothing
// and no upgrade is running.
Task<> UIArmyManagementHeroWidget::FollowCosts(CancellationToken token) {
    while (RefreshCosts()) co_await Frame::Delay(CostUpdateInterval, TimeKind::Real, token);
}

// The block's button heals all heroes; an upgrade is finished on its hero's slot.
bool UIArmyManagementHeroWidget::RefreshCosts() {
    int32_t healing = 0;
    bool anyUpgrades = false;
    for (const auto& hero : _heroes) {
        const HeroplaceBuilderMapObject* place = hero->Heroplace.Get();
        if (!place) continue;
        // A hero who is ready costs nothing, so the action is asked for its price only for the
        // others.
        const int32_t spice = hero->isReady() ? 0 : TriedOn<FinishNowAction>(*place)->SpiceNeeded();
        const bool heals = place->IsRegen();
        if (heals) healing += spice;
        // Healing goes before upgrading: a place that does both counts as healing only.
        anyUpgrades = anyUpgrades || (!heals && place->IsUpgrade());
        // Slots are matched by place, not by index. If one place heals for 30 spice and another
        // upgrades for 50, their slots get 0 and 50, while the block's own price is 30.
        for (const auto& slot : Skins)
            if (PlaceOf(As<SkinItem>(slot->ScrollItemData)) == place) slot->UpdateUpgradeButton(heals ? 0 : spice);
    }
    Cost->SetText(PriceText(*New<CostValueType>(healing, ResourceType::spice)));
    SetShown(CostLayout, healing > 0);
    // A running upgrade keeps the loop alive even when healing is 0, because the price on its slot
    // still has to be renewed.
    return healing > 0 || anyUpgrades;
}

void UIArmyManagementHeroWidget::FinishHeroNow(const Value& sender) {
    if (MapObject* place = PlaceOf(SkinUnder(sender))) FinishHeroClickEvent(place);
}

void UIArmyManagementHeroWidget::OnSkinClick(const Value& sender) {
    const Ref<SkinItem> skin = SkinUnder(sender);
    // A fake skin is tested first and leaves on its own event, so it does not reach the lookup of
    // the place.
    if (skin && skin->FakeItem) return OnFakeSkinItemClickEvent(skin.get());
    if (MapObject* place = PlaceOf(skin)) SkinClickEvent(place, skin->ClassId);
}

// ---- Zergs

void UIArmyManagementRuzozWidget::OnEnable() {
    UIBase::OnEnable();
    Title->SetText(Texts::RuzozText);
    GoButton->SetText(Texts::FindText);
    // The event is static and shared by all zerg tiles, so OnDisable has to take this handler off
    // again.
    UIAvailableZergWidget::OnWidgetClickedEvent.Add(this, &UIArmyManagementRuzozWidget::OnCellClicked);
}

void UIArmyManagementRuzozWidget::OnDisable() {
    UIAvailableZergWidget::OnWidgetClickedEvent.Remove(this, &UIArmyManagementRuzozWidget::OnCellClicked);
    UIBase::OnDisable();
}

void UIArmyManagementRuzozWidget::Refresh(Ref<ArmyManagementRuzoz> data) {
    _data = std::move(data);
    const auto& cells = _data->ZergData;
    // Only busy cells count as filled: 3 busy cells out of 8 give FillText(3, 8).
    const auto busy =
        std::ranges::count_if(cells, [](const auto& cell) { return cell->State == ZergCellData::States::Busy; });
    Progress->SetText(FillText(int32_t(busy), int32_t(cells.size())));
    for (size_t i = 0; i < std::min(cells.size(), Ruzoz.size()); ++i) {
        SetShown(Ruzoz[i], true);
        Ruzoz[i]->RefreshBase(cells[i]);
    }
}

void UIArmyManagementRuzozWidget::OnCellClicked(UIScrollItem& item) {
    // The click may come from a tile outside this block, so its address is compared with the
    // block's own tiles before the cell is passed on.
    if (std::ranges::any_of(Ruzoz, [&](const auto& cell) { return cell.Get() == &item; }))
        OnZergClickedEvent(As<ZergCellData>(item.ScrollItemData).get());
}

} // namespace orvanta
