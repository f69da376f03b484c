/*
 * Works out what is new to the player at his base and turns it into notices. ShowNewItemsAndRubin
 * gathers them through SeeNewItems, adds the ruby offer, and hands them to the active tool or,
 * before there is one, to the queue of MainBuilderTool. SeeNewItems compares the command centre's
 * reached level with the one before it, and skips what the model or the stored preferences hold as
 * seen. Looking also marks things as seen, so the call is not free of effects. The set
 * _builtClasses decides whether the cannon and the zerg unit are looked at.
 */
#include "views/base/HomeMapView.h"

#include "app/root/AppViews.h"
#include "app/signals/PassSignals.h"
#include "battle/buildings/GeneticLabBuilderMapObject.h"
#include "config/ClassIds.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Feature.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "config/texts/ShopStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugTool.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Strings.h"
#include "features/army/AllUnits.h"
#include "features/army/UnitDetails.h"
#include "features/upgrade/InfoUpgradeSetupHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/statistics/StatSender.h"
#include "sync/commands/BuildingActions.h"
#include "sync/queue/SyncQueue.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/notifications/FormNotifications.h"
#include "ui/shop/ShopItemDetails.h"

namespace orvanta {

namespace {

using GlobalConstants::DialogStrings;
using GlobalConstants::ObjectsClassIds;

int32_t Number(const Dictionary* item, std::string_view key, int32_t missing = 0) {
    return DictionaryUtils::GetIntOrDefault(item, key, missing);
}

OpenObjectSetupData Notice(std::string title) {
    return {.FadeInStartScale = 0.0f, .FadeInCompletedScale = 1.0f, .UpLabelText = std::move(title)};
}

// The form finds the name and the description by the item's code.
OpenObjectSetupData NoticeOfItem(std::string title, int32_t classId, int32_t code) {
    OpenObjectSetupData notice = Notice(std::move(title));
    notice.Renderer3DItemCode = std::to_string(code);
    notice.SetBottomTextAndDescriptionByItemCode = true;
    notice.FallbackTTSCode = std::to_string(classId);
    return notice;
}

std::string TitleOfBuilding(int32_t classId) {
    const bool bringsHero = std::ranges::any_of(GlobalConstants::HeroesToHeroplace::Mapping,
                                                [&](const auto& pair) { return pair.second == classId; });
    return bringsHero ? DialogStrings::ReceivedNewUnitCapital : DialogStrings::ReceivedNewBuildingCapital;
}

void AddShopButton(OpenObjectSetupData& notice, ShopCategory category, int32_t classId,
                   const ToolBase::ShopItemPredicate& wanted = {}) {
    notice.OptionalButtonText = DialogStrings::ShouldSee;
    // Captures by value, because the action runs after this call has returned. The view is looked
    // up at that moment, and without a home view or an active tool nothing happens.
    notice.OptionalButtonAction = [=] { // After a battle his base has another view.
        const BuilderMapView* home = StaticDependenciesHolder::AppViews->CityMapView();
        if (home && home->ActiveTool())
            home->ActiveTool()->OpenShopCategory(category, classId, ResourceType::none, wanted);
    };
}

} // namespace

HomeMapView::Notices HomeMapView::UntoldNews;

// The user's upgrades hold the code reached for a class; the configuration then gives the item of
// that code.
const Dictionary* HomeMapView::ReachedItem(int32_t classId) const {
    return _configQueryHelpers->GetConfigItemByCode(
        _libModel->GetFromOurWorldNoDry(WorldSections::User, "upgrades", IntKey(classId)));
}

HomeMapView::Notices HomeMapView::SeeNewItems(bool checkCcCannon) {
    Notices notices;
    SeeNewUnits(notices);
    const Dictionary* center = ReachedItem(ObjectsClassIds::CommandCenter);
    // A command centre with no level before it is compared with itself. A count cannot be zero and
    // not zero at once, so its first level yields no building kinds and no cannon.
    const Dictionary* previous = center && center->Contains("UpgradeFrom")
                                     ? _configQueryHelpers->GetConfigItemByCode(Number(center, "UpgradeFrom"))
                                     : center;
    if (checkCcCannon) ControlCcCannonItem(previous, center, notices);
    CheckGalacticPortNewObject(center, notices);
    SeeNewBuildingKinds(previous, center, notices);
    if (_libModel->TutorialCompleted()) AddUnlockedBuildings(notices);
    return notices;
}

void HomeMapView::SeeNewUnits(Notices& newObjectsToSee) {
    // A missing level counts as 1, so units that need only level 1 are allowed from the start.
    const int32_t factoryLevel = Number(ReachedItem(ObjectsClassIds::Factory), "level", 1);
    const int32_t labLevel = Number(ReachedItem(ObjectsClassIds::UnitsLab), "level", 1);
    for (const auto& unit : AllUnits::GetAllUnitsByType("units")) {
        if (unit->UnlockerCode >= 1 || _libModel->ClassIdSeen(IntKey(unit->ClassId))) continue;
        // Each unit answers to one building only. With the lab at 2 and the factory at 5, a lab
        // unit that requires 3 stays out, while a factory unit that requires 5 is allowed.
        const bool isAllowed =
            unit->LabUnit ? labLevel >= unit->RequiredUnitLabLevel : factoryLevel >= unit->RequiredFactoryLevel;
        if (!isAllowed || !New<SeeObjAction>(unit->ClassId)->ExecuteAction()) continue;
        newObjectsToSee.push_back(NoticeOfItem(DialogStrings::ReceivedNewUnitCapital, unit->ClassId, unit->Code));
        newObjectsToSee.back().ClassOrCode = unit->ClassId;
    }
}

// The buildings that the command centre tells of: those that the game knows, then what only the configuration adds.
static std::vector<int32_t> BuildingKinds(const Dictionary& ccConfig, const ConfigQueryHelpers& queries) {
    std::vector<int32_t> kinds(ObjectsClassIds::IdsList.begin(), ObjectsClassIds::IdsList.end());
    for (const auto& [key, count] : ccConfig) {
        // The command centre's entry mixes class ids with named fields such as level; keys that
        // are not numbers drop out here. For class 5000 the item looked at is code 5001.
        const std::optional<int32_t> classId = Strings::ParseInt(key);
        const Dictionary* item = classId ? queries.GetConfigItemByCode(*classId + 1) : nullptr;
        const bool isSold = item && !(*item)["ShopCategory"].IsNone();
        if (isSold && std::ranges::count(kinds, *classId) == 0) kinds.push_back(*classId);
    }
    return kinds;
}

void HomeMapView::SeeNewBuildingKinds(const Dictionary* previousItem, const Dictionary* ccConfig,
                                      Notices& newObjectsToSee) {
    if (!ccConfig) return;
    for (const int32_t classId : BuildingKinds(*ccConfig, *_configQueryHelpers)) {
        const IntKey key(classId);
        // New means allowed now and not at the level before: a count from 0 to 1 is news, from 1
        // to 2 is not.
        if (Number(ccConfig, key) == 0 || Number(previousItem, key) != 0 || _libModel->ClassIdSeen(key)) continue;
        // Takes the reached code, or the first one if none is reached: class 5000 with no upgrade
        // gives 5001. If that item has no CommandCenterLevel of at least 1, the notice shows 5002
        // instead.
        int32_t code = std::max(_libModel->GetFromOurWorldNoDry(WorldSections::User, "upgrades", key), classId + 1);
        const Dictionary* item = _configQueryHelpers->GetConfigItemByCode(code);
        if (!item) continue;
        // That level is only a foundation.
        if (Number(item, "CommandCenterLevel", -1) < 1) ++code;
        // Runs before the test for the port, so that the port is marked as seen too.
        if (!New<SeeObjAction>(classId)->ExecuteAction()) continue;
        if (classId == ObjectsClassIds::GalacticPort) continue; // It has a notice of its own.
        newObjectsToSee.push_back(NoticeOfItem(TitleOfBuilding(classId), classId, code));
        newObjectsToSee.back().ClassOrCode = classId;
    }
}

void HomeMapView::AddUnlockedBuildings(Notices& newObjectsToSee) {
    // Both exchanges clear the debug settings, so one request is carried out once. It comes before
    // the unlocked list is read below, so that the classes can show up in this same pass.
    if (std::exchange(DebugTool::UnlockShopItems, false)) {
        for (const auto& [classId, lock] : std::exchange(DebugTool::LockedShopItems, {}))
            _libModel->Debug_SetToWorldDirectly("buildings", "unlocked", classId, 1);
    }
    const Dictionary* unlocked = _libModel->GetUnlockedBuildings();
    if (!unlocked) return;
    const Dictionary* seen = _libModel->GetSeenUnlockedBuildings();
    const Dictionary* last = nullptr;
    for (const auto& [key, value] : *unlocked) {
        const std::optional<int32_t> classId = Strings::ParseInt(key);
        if (!classId || (seen && seen->Contains(key))) continue;
        const auto* codes = StaticDependenciesHolder::ConfigLoader->ClassIdToCode.Find(*classId);
        const Dictionary* item =
            codes && !codes->empty() ? _configQueryHelpers->GetConfigItemByCode(codes->front()) : nullptr;
        if (!item) continue;
        OpenObjectSetupData notice = Notice(GlobalConstants::ShopStrings::UnlockedShopItem);
        notice.SeenClassId = notice.ClassOrCode = Number(item, "class_id");
        notice.Renderer3DItemCode = std::to_string(Number(item, "code"));
        newObjectsToSee.push_back(std::move(notice));
        last = item;
    }
    // If nothing was added, the last notice may belong to another step and must stay as it is, or
    // the list may be empty. Otherwise back() is the notice made for last, and of the notices
    // added here only this one gets the text and the shop button.
    if (!last) return;
    const auto category = EnumNamed<ShopCategory>(DictionaryUtils::GetStringOrEmpty(last, "ShopCategory"));
    newObjectsToSee.back().SetBottomTextAndDescriptionByItemCode = true;
    AddShopButton(newObjectsToSee.back(), category.value_or(ShopCategory::Supply), Number(last, "class_id"));
}

void HomeMapView::ControlCcCannonItem(const Dictionary* previousItem, const Dictionary* currentItem,
                                      Notices& newObjectsToSee) {
    using Texts = GlobalConstants::FormBuildingUpgradeConstants;
    const int32_t code = Number(currentItem, "first_cc_cannon_code");
    // The cannon is news only at the level that brings its first code: none before, and at least 1
    // now.
    if (Number(previousItem, "first_cc_cannon_code") != 0 || code < 1) return;
    const Dictionary* cannon = InfoUpgradeSetupHelper::GetCcCannonConfig(code);
    if (Number(cannon, "class_id") == 0) return;
    OpenObjectSetupData notice = Notice(DialogStrings::ReceivedNewBuildingCapital);
    notice.Renderer3DItemCode = std::to_string(code);
    notice.Renderer3DPathForModel = Format("MapObjects/CCCannonModule_{0}_forInfo", Number(cannon, "level"));
    notice.BottomLabelText = Texts::InfoCcCannonTitleNewItemText;
    notice.DescriptionText = Texts::InfoCcCannonDescriptionNewItemText;
    notice.FallbackTTSCode = "fbu_info_cc_cannon_description_new_item";
    newObjectsToSee.push_back(std::move(notice));
}

void HomeMapView::CheckGalacticPortNewObject(const Dictionary* ccConfig, Notices& newObjectsToSee) {
    constexpr int32_t port = ObjectsClassIds::GalacticPort;
    PlayerPrefsManager& prefs = *StaticDependenciesHolder::StoredPrefsManager;
    // The port is remembered in the stored preferences under a key of its own, so the notice and
    // the signal come once for as long as the key is kept.
    if (!GalacticPortShouldBeShownAsNewItem(ccConfig) || prefs.HasKey(GalacticPortItemSeenKey)) return;
    prefs.SetInt(GalacticPortItemSeenKey, 1);
    newObjectsToSee.push_back(NoticeOfItem(TitleOfBuilding(port), port, port + 1));
    _signalBus->Fire<GalacticPortUnlockedSignal>();
}

void HomeMapView::AnnounceLevel(const Changes& changes) {
    OpenObjectSetupData news = GetLevelFormOpenObjectEffectUpData();
    // The gain, not the new amount: from 100 to 120 spice gives 20. Without a change of spice the
    // field stays as the form data had it.
    if (const Ref<ChangeValue> spice = changes.FindChange("user", "resources", "spice"))
        news.Deduvas = spice->Value - spice->OldValue;
    // Put in front, so that the level comes before the news already waiting.
    newObjects.insert(newObjects.begin(), std::move(news));
}

void HomeMapView::ShowNewItemsAndRubin() {
    // With the feature off nothing is marked as seen either, as SeeNewItems is not reached.
    if (!Feature::OpenObjectsEffect()) return;
    if (GeneticLabZergBuilding && _builtClasses.contains(GeneticLabZergBuilding->ClassId()))
        TryShowNewZergUnit(/*zergUnitExpChanged=*/false, /*upgradesChanged=*/true, GeneticLabZergBuilding->ObjectId(),
                           /*zergUnitExpChange=*/0);
    Notices notices = SeeNewItems(/*checkCcCannon=*/_builtClasses.contains(ObjectsClassIds::CommandCenter));
    // The ruby is added before the test for an empty list, so an offer alone is enough for a
    // notification.
    if (!AddRubinNotice(notices) || notices.empty()) return;
    // Made before notices is moved into the other notification, since it reads the same list.
    const auto newLevel = GetNewLevelNotification(notices);
    const auto news = New<NewObjectsNotification>(std::move(notices));
    if (const Ref<ToolBase> tool = ActiveTool()) {
        tool->SetNextNotification(newLevel);
        return tool->SetLastNotification(news);
    }
    // The base still loads, and its first tool comes after that.
    if (newLevel) MainBuilderTool::Notifications.push_back(newLevel);
    MainBuilderTool::Notifications.push_back(news);
}

bool HomeMapView::AddRubinNotice(Notices& newObjectsToSee) {
    const int32_t till = _libModel->GetFromOurWorldNoDry("rubin", "till", "val");
    // The end time itself tells offers apart. If 5000 is stored and till is 5000, the player has
    // been told; a later offer that ends at 9000 differs and is news. True here means only that
    // the other notices may go on.
    if (_syncQueue->ServerTimeSec() >= till || till == StaticDependenciesHolder::StoredPrefsManager->GetInt(RubinKey))
        return true;
    // Saved before the lookup, so a code that the configuration lacks is tried only once for the
    // same end time.
    SaveRubinTill();
    const int32_t code = _libModel->GetFromOurWorldNoDry("rubin", "code", "val");
    const Dictionary* rubin = _configQueryHelpers->GetConfigRubinByCode(code);
    if (!rubin) return false;
    OpenObjectSetupData notice = Notice(DialogStrings::RubyReceivedTitle);
    notice.DescriptionText = Format("{0}\n{1}", DialogStrings::RubyReceivedLabel,
                                    L10N::Format(DialogStrings::WorkingTillFormat, {std::to_string(till)}));
    notice.FallbackTTSCode = "ds_ruby_received_title";
    notice.Renderer3DPathForModel = (*rubin)["PrefabPath"].ToText();
    AddShopButton(notice, ShopCategory::Supply, /*classId=*/-1,
                  [](const ShopItemDetails& item) { return item.IsRubin; });
    newObjectsToSee.push_back(std::move(notice));
    StaticDependenciesHolder::StatSender->StatPresentOffer(code);
    return true;
}

void HomeMapView::SaveRubinTill() {
    StaticDependenciesHolder::StoredPrefsManager->SetInt(RubinKey,
                                                         _libModel->GetFromOurWorldNoDry("rubin", "till", "val"));
}

} // namespace orvanta
