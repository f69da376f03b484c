/*
 * Turns taps on the battle map and clicks on the deploy bar into landings, perks and hero orders.
 * The input handlers check and queue, and PerformDeploy later empties the queues. An ordinary tap
 * then runs through Deploy, Decide, Place and Book, and its Result goes out as a signal. The lists
 * _units and _perks must have been filled by InitUnits and InitPerks, since their entries hold the
 * counts that are spent here.
 */
#include "tools/deploy/DeployTool.h"

#include "battle/combat/DeployHeroControlResult.h"
#include "battle/heroes/Hero.h"
#include "battle/objects/MapObject.h"
#include "battle/perks/Perk.h"
#include "config/ClassIds.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/texts/ObjectsManipulationStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "features/deploy/PerksDeployHelper.h"
#include "localisation/L10N.h"
#include "model/modifiers/ModifierValues.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "render/pools/MasterAudioHelper.h"
#include "tools/chain/ToolForms.h"
#include "ui/battle/UIFormBattleButtons.h"
#include "ui/deploy/DeployUnitsInfo.h"
#include "ui/deploy/UIFormDeployUnits.h"
#include "ui/deploy/UIFormDeployUnitsSwitchable.h"
#include "ui/forms/UIHelper.h"
#include "views/battle/BattleMapView.h"
#include "views/battle/DeployUnitType.h"
#include "views/map/MapView.h"
#include "visuals/camera/TapticManager.h"

namespace orvanta {

using namespace GlobalConstants;
using Messages = ObjectsManipulationStrings;
using Result = DeployUnitResult;

void DeployTool::OnRaycastHit(const Vector3& hit) {
    const UIFormDeployBase* form = GetFormDeploy();
    if (!CameraCallbacksCheck() || _guiBlocked || _battleMapView->BattleEnded() || !form || !form->SelectedData())
        return;
    const int32_t classId = form->SelectedData()->ClassId();
    // The focus perk needs an army to direct, so it is refused before the tap is queued.
    if (classId == PerksClassIds::FocusPerk && !_battleMapView->HasDeployedAliveUnits())
        return ShowMessage(Messages::NoArmyForFocus);
    const Hero* hero = _battleMapView->FindAttackerHero(classId);
    const bool isOnMap = hero && hero->IsDeployed();
    // This hero is on the map with his ability unused and takes no orders. His ability is cast
    // from his card, so a tap on the ground ends in a hint.
    if (isOnMap && hero->PerkCode() > 0 && !hero->UsedPerk() && !hero->CanPerformUserControl())
        return ShowMessage(Messages::SelectHeroAbility);
    // The class is stored with the point, so the order reaches this hero even if another card is
    // selected before PerformDeploy runs. A newer order replaces the older one, while ordinary
    // taps pile up in order.
    if (isOnMap && _heroControlActive && ConfigConstants::hero_control == 1)
        _heroControlTap = HeroControlTap{hit, classId};
    else
        _deployTaps.push_back(hit);
}

void DeployTool::PerformDeploy() {
    // Each queue is swapped for an empty one before its items are handled. What a handler adds
    // meanwhile waits for the next call, and no loop walks a vector that grows under it.
    if (const auto tap = std::exchange(_heroControlTap, std::nullopt)) DeployHeroControlTap(*tap);
    for (const Ref<DeployItemData>& hero : std::exchange(_heroPerksDeployQueue, {}))
        DeployHeroPerk(hero, /*byTap=*/true);
    for (const Ref<DeployItemData>& hero : std::exchange(_dueHeroPerks, {})) DeployHeroPerk(hero, /*byTap=*/false);
    for (const Vector3& hit : std::exchange(_deployTaps, {})) Deploy(hit, /*autoDeploy=*/false);
}

void DeployTool::Deploy(const Vector3& hit, bool autoDeploy) {
    // No card has been looked up at this point, so class and cell are both sent as -1.
    if (!View() || !View()->ActiveTool())
        return _signalBus.Fire(OnDeployUnitSignal{Result::FailedViewIsDestroyed, autoDeploy, -1, -1});
    SetupFormDeploy([this, hit, autoDeploy](UIFormDeployBase& form) {
        // This Ref keeps naming the item that was decided on, even if the bar's selection changes
        // during the landing.
        const Ref<DeployItemData> selected = form.SelectedData();
        const Result result = selected
                                  ? Decide(*selected, hit)
                                  : Refuse(Result::FailedUserHasNoSelectedUnitsToDeploy, Messages::SelectUnitToDeploy);
        // None comes from Book when the view took the landing but no entry with a count stood
        // behind it. Listeners hear nothing then.
        if (result == Result::None) return;
        if (result == Result::Success && !autoDeploy && !_libModel.TutorialCompleted())
            _signalBus.Fire<UnitDeployedSignal>();
        _signalBus.Fire(OnDeployUnitSignal{result, autoDeploy, selected ? selected->ClassId() : -1,
                                           selected ? selected->CellId : -1});
    });
}

// Picks the path for the selected card and returns the first refusal, with its message already
// shown. The entry's count is not spent before Place has succeeded.
Result DeployTool::Decide(const DeployItemData& selected, const Vector3& hit) {
    const int32_t classId = selected.ClassId(),
                  code = _libModel.GetCodeFromUpgradesSectionByClass(classId, /*ourWorld=*/true);
    // Special perks leave here, so the energy and count checks below do not apply to them.
    if (Holder::LibProcessor->IsSpecialPerkByCode(std::to_string(code))) return UseSpecialPerk(hit, classId, code);

    // A class that is both a perk and a hero counts as a hero here and skips CheckPerk.
    const bool isHero = UIHelper::GetSortedHeroesIndex(classId) >= 0, isPerk = bool(FindDeployItem(_perks, classId));
    if (const Result verdict = isPerk && !isHero ? CheckPerk(classId, code) : Result::Success;
        verdict != Result::Success)
        return verdict;
    // Zerg entries carry a cell as well as a class, so the search takes both. A missing entry does
    // not stop the landing; Book deals with it.
    const Ref<DeployItemData> entry = FindDeployItem(isPerk ? _perks : _units, classId, selected.CellId);
    if (entry && !isHero && entry->Count == 0) {
        const bool isAllGone = NoMoreUnits();
        ShowMessage(isAllGone ? Messages::NoMoreUnits : Messages::NoMoreUnitsOfType);
        return isAllGone ? Result::FailedNoMoreUnits : Result::FailedNoMoreUnitsOfThisType;
    }
    const Result placed = Place(selected, code, Int2::CreateFromFloat(hit.x, hit.z, /*specialRound=*/true));
    return placed == Result::Success ? Book(selected, entry.get(), isPerk) : placed;
}

Result DeployTool::UseSpecialPerk(const Vector3& hit, int32_t perkClass, int32_t code) {
    if (!Perk::PerkIsAvailable(code, Holder::SyncQueue->ServerTime()))
        return Refuse(Result::FailedPerkUnavailableByCooldown, perkClass == PerksClassIds::FocusPerk
                                                                   ? Messages::PerkCooldownActiveTryLater
                                                                   : Messages::PerkCooldownActive);
    DeploySpecialPerk(hit, perkClass);
    TapticManager::OnCardActived();
    return Result::Success;
}

Result DeployTool::CheckPerk(int32_t perkClass, int32_t code) {
    // Energy equal to the price is enough: at a price of 10, 10 passes and 9 is refused. This
    // refusal comes without the taptic signal that Refuse gives.
    if (Holder::UserInfo->energy < PerksDeployHelper::get_energy_for_deploy_perk(perkClass)) {
        ShowMessage(Messages::NotEnoughEnergy);
        return Result::FailedPerkNotEnoughEnergy;
    }
    // While a perk is on its way the cooldown is not known yet; the view checks it when this one's time comes.
    if (_battleMapView->NewPerkCanBeDeployed() && !Perk::PerkIsAvailable(code, Holder::SyncQueue->ServerTime()))
        return Refuse(Result::FailedPerkUnavailableByCooldown, Messages::PerkCooldownActive);
    return Result::Success;
}

Result DeployTool::Place(const DeployItemData& selected, int32_t code, Int2 cell) {
    BattleMapView& view = *_battleMapView;
    Hero* hero = nullptr;
    const DeployUnitType type = view.GetDeployUnitType(code, selected.ClassId(), selected.CellId, hero);
    // Units, heroes and zergs are refused on a cell that is not available. Other types are not
    // refused for their cell, which goes through the border helper instead.
    if (type != DeployUnitType::Unit && type != DeployUnitType::Hero && type != DeployUnitType::Zerg)
        MapView::SetPositionWithinDeployableBorders(cell);
    else if (!view.CheckPositionDeployAvailability(cell, /*resetMesh=*/view.BattleBegan()))
        return ShowMessageIfCantDeploy(Result::FailedChosenPositionToDeployNotAvailable);
    if (view.DeployUnit(selected.ClassId(), cell, /*ignoreOnlineLimit=*/false, selected.CellId)) return Result::Success;
    // The reason is worked out after the failure, and retreat is asked first, so a battle both
    // called off and ended reports the retreat. The player sees the same message each time; the
    // difference is in the Result.
    if (view.RetreatingCalled()) return ShowMessageIfCantDeploy(Result::FailedRetreatingCalled);
    return ShowMessageIfCantDeploy(view.BattleEnded() ? Result::FailedBattleEnded : Result::FailedUnknownReason);
}

// Runs once the view has accepted the landing, and brings counts and bar in line with it. The
// housing label is updated before the early return, so it follows a landing without an entry too.
Result DeployTool::Book(const DeployItemData& selected, DeployItemData* entry, bool isPerk) {
    const int32_t classId = selected.ClassId();
    if (_battleMapView->ReplayPausedByUser()) PlayHandler();
    // Heroes and the squad add no housing space here. A unit with HousingSpace 5 that lands three
    // times adds 15.
    if (selected.UnitType() == UnitsTypes::Units && classId != ObjectsClassIds::Squad && !selected.IsHero)
        if (const Dictionary* config = _queries.GetConfigAllUnitsByCode(CodeOf(classId)))
            _unitsDeployedHousingSpace += rules::Int(*config, "HousingSpace", 0);
    UpdateDeployedUnitHousingSpaceInfo();
    if (!entry || entry->Count < 1) return Result::None;
    // Asked after the landing, so it sees the hero as he now stands. If his ability is still
    // unused he keeps his count of 1, without which DeployHeroPerk would stop before updating the
    // bar.
    if (NotHeroOrUsedPerk(classId)) entry->Deploy();
    ControlSquadUnitsWasDeployed(classId);
    DeployUnitOfType(isPerk);
    TapticManager::OnDeployed();
    return Result::Success;
}

void DeployTool::ControlSquadUnitsWasDeployed(int32_t classId) {
    if (classId == ObjectsClassIds::Squad) _squadUnitsWasDeployed = true;
}

// Hands the result back unchanged, so that a caller can refuse in a single return.
Result DeployTool::Refuse(Result result, std::string_view message) {
    ShowMessage(message);
    TapticManager::OnDeployedFailed();
    return result;
}

Result DeployTool::ShowMessageIfCantDeploy(Result result) {
    MasterAudioHelper::Play2DSound("units", "placed_denied");
    _battleMapView->ShowDeployZone();
    return Refuse(result, Messages::CanNotDeployHere);
}

void DeployTool::DeployUnitOfType(bool perkToDeploy) {
    SetupFormDeploy([perkToDeploy](UIFormDeployBase& form) {
        form.DeployUnit(perkToDeploy);
        form.HideTutorialHelpText();
    });
}

// A hero keeps his count while he has an ability or an order left.
bool DeployTool::NotHeroOrUsedPerk(int32_t selectedUnitClass) const {
    const Hero* hero = _battleMapView->FindAttackerHero(selectedUnitClass);
    return !hero || (hero->UsedPerk() && !hero->CanPerformUserControl());
}

// One hero who is off the map, or on it with his ability unused, means that something is left.
// Otherwise the totals decide: 40 deployed of 40 is the end, 39 is not.
bool DeployTool::NoMoreUnits() const {
    for (const Ref<MapObject>& object : _battleMapView->AttackerHeroes)
        if (const auto hero = As<Hero>(object); hero && !(hero->IsDeployed() && hero->UsedPerk())) return false;
    return _battleMapView->GetTotalDeployedUnits() >= _battleMapView->GettotalAvailableUnitsAtStart();
}

void DeployTool::ShowControlResult(DeployHeroControlResult result) {
    ShowMessage(L10N::GetLocalizedEnumDeployHeroControlResult(result));
}

void DeployTool::DeploySpecialPerk(const Vector3& hit, int32_t perkClass) {
    switch (_battleMapView->DeployFocusPerkByClass(hit, perkClass)) {
    case DeployFocusPerkResult::NoObjectsAtPosition:
        return ShowControlResult(DeployHeroControlResult::NoObjectsAtPosition);
    case DeployFocusPerkResult::CooldownIsActive:
        return ShowMessage(Messages::PerkCooldownActive);
    case DeployFocusPerkResult::Fail:
        return ShowControlResult(DeployHeroControlResult::Fail);
    case DeployFocusPerkResult::Success:
        break;
    }
    // The failures above have returned, so the refresh and the flag belong to a success. Because
    // of the |=, another special perk used later does not clear the flag.
    RefreshItemByClassId(perkClass, /*heroSkinClassIdChanged=*/false);
    HideFormCursorMarkerIfFocusPerkHelpWasShown();
    _focusPerkUsed |= perkClass == PerksClassIds::FocusPerk;
}

void DeployTool::DeployHeroControlTap(const HeroControlTap& tap) {
    const DeployHeroControlResult result = _battleMapView->DeployHeroControlByClass(tap.Hit, tap.HeroClass);
    if (result != DeployHeroControlResult::Success) return ShowControlResult(result);
    RefreshItemByClassId(tap.HeroClass, /*heroSkinClassIdChanged=*/false);
}

// Casts the ability by deploying the hero's class once more. Both queues are filled for heroes
// already on the map, so there is no tapped cell to pass.
void DeployTool::DeployHeroPerk(const Ref<DeployItemData>& itemToDeploy, bool byTap) {
    if (!itemToDeploy) return zoLog::Error(this, "DeployHeroPerk -> itemToDeploy == null");
    const int32_t classId = itemToDeploy->ClassId();
    if (!_battleMapView->DeployUnit(classId, {0, 0}, /*ignoreOnlineLimit=*/false)) {
        // A cast the player asked for gets an answer. An automatic one fails silently, and a later
        // hit on the hero can queue it again.
        if (byTap) ShowControlResult(DeployHeroControlResult::HeroIsBusy);
        return;
    }
    const Ref<DeployItemData> entry = FindDeployItem(_units, classId);
    if (!entry || entry->Count < 1) return;
    if (NotHeroOrUsedPerk(classId)) entry->Deploy();
    DeployUnitOfType(/*perkToDeploy=*/false);
}

// Heroes of the defence raise this event too, and must not spend the ability of the attacker's.
void DeployTool::HeroReceiveDamageHandler(Hero& hero) {
    if (&hero != _battleMapView->FindAttackerHero(hero.ClassId()) || !hero.IsDeployed() || hero.HP() < 1 ||
        hero.UsedPerk())
        return;
    // The product is taken in 64 bits because HP times 100 may not fit in 32, and max(1, ...)
    // prevents a division by zero. The quotient is cut down: with a threshold of 30, 299 of 1000
    // gives 29 and casts, 300 gives 30 and does not.
    if (int64_t(hero.HP()) * 100 / std::max(1, hero.HPMax()) >= ConfigConstants::hero_ability_autocast) return;
    const Ref<DeployItemData> entry = FindDeployItem(_units, hero.ClassId());
    // Several hits can arrive before PerformDeploy runs. Searching both queues keeps the hero from
    // being queued twice, also when the player has already clicked his card.
    if (entry && !std::ranges::count(_heroPerksDeployQueue, entry) && !std::ranges::count(_dueHeroPerks, entry))
        _dueHeroPerks.push_back(entry);
}

void DeployTool::HeroDestroyedHandler(MapObject& hero) {
    if (hero.IsOpponent()) return;
    // A fallen hero has no further use for the count he was allowed to keep, so it is spent here.
    // The class id is copied, and the callback does not touch the destroyed object.
    SetupFormDeploy([this, classId = hero.ClassId()](UIFormDeployBase& form) {
        if (const Ref<DeployItemData> entry = FindDeployItem(_units, classId); entry && entry->Count > 0)
            entry->Deploy();
        form.LockHeroPerkIfDied(classId);
    });
}

void DeployTool::SelectedItemChangedHandler(UIDeployUnitWidget* widget) {
    const DeployUnitsInfo* record = widget->DeployUnitInfo.get();
    // OnRaycastHit reads this flag to tell an order from a landing. An empty card clears it.
    _heroControlActive = record && record->Hero && record->UseLeftCount > 0;
}

void DeployTool::DeployUnitItemClickedHandler(UIFormDeployBase::CardClick click) {
    const Ref<DeployUnitsInfo> record = click.Widget->DeployUnitInfo;
    if (!record) return;
    if (record->HeroCurrentState == DeployUnitsInfo::HeroState::HeroDeployed && record->HeroHasAndCanPerkToDeploy()) {
        // The click that selects the card does not cast. The ability is queued by a click on a
        // card that was selected already and stays so.
        if (click.StateBefore == DeployWidgetState::Selected && click.StateAfter == DeployWidgetState::Selected)
            _heroPerksDeployQueue.push_back(GetFormDeploy()->SelectedData());
    } else if (record->IsZegsHolder()) {
        // The popup is not awaited, so the click signal below goes out before the player has
        // chosen.
        ShowChooseZergPopupAsync(click.Widget).Forget();
    }
    _signalBus.Fire(OnDeployGuiItemClickedSignal{click.Widget->UnitClass, click.Widget->CellId, click.StateBefore,
                                                 click.StateAfter});
}

void DeployTool::RefreshItemByClassId(int32_t classId, bool heroSkinClassIdChanged) {
    SetupFormDeploy([=](UIFormDeployBase& form) { form.RefreshItemByClassId(classId, heroSkinClassIdChanged); });
}

void DeployTool::PerksCooldownChanged(bool cooldownIsActive) {
    SetupFormDeploy([=](UIFormDeployBase& form) { form.UpdatePerksCooldown(cooldownIsActive); });
}

void DeployTool::BlockGUI() {
    // From here on OnRaycastHit drops new taps. Both kinds of bar are hidden, so it does not
    // matter which is in use.
    _guiBlocked = true;
    HideUIForm<UIFormDeployUnits>();
    HideUIForm<UIFormDeployUnitsSwitchable>();
    SetupUIForm<UIFormBattleButtons>(
        [](UIFormBattleButtons& form) { form.SetButtonState(form.EndBattleButton, false); });
}

} // namespace orvanta
