// With these words a journey reads the card of any level, and what a command would do, without the way there.

#include "app/root/AppViews.h"
#include "config/ConfigLoader.h"
#include "config/Names.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/ScriptHost.h"
#include "features/army/UnitDetails.h"
#include "features/upgrade/CardConfigs.h"
#include "features/upgrade/InfoUpgradeSetup.h"
#include "model/world/LibModel.h"
#include "practice/journey/JourneyWords.h"
#include "practice/journey/ScreenChecks.h"
#include "scripting/lua/CacheHolder.h"
#include "scripting/lua/LuaHelper.h"
#include "scripting/lua/MapObjectValueRequest.h"
#include "sync/commands/BasicAction.h"
#include "sync/queue/SyncQueue.h"
#include "tools/upgrade/UpgradeBuildingTool.h"
#include "ui/army/AvailableTechnologyItem.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/infolines/UIFieldInfoWidget.h"
#include "ui/infolines/UILineScaleWidget.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"
#include "ui/upgrade/UIFormInfoAndUpgrade.h"
#include "ui/zerg/ZergCardContents.h"
#include "views/map/MapView.h"

namespace orvanta {

namespace {

using Mode = UpgradeBuildingTool::OpenMode;

// All levels of a section that lead to another, with a space before each. Buildings, units and perks need a card for
// it.
std::string LevelsOf(const std::string& section) {
    std::string found;
    const bool needsCard = section == "items" || section == "units";
    for (const auto& [key, entry] : *Holder::ConfigLoader->Section({section})) {
        const Dictionary* level = entry.AsDictionary();
        const bool hasCard = !needsCard || Holder::InfoUpgradeSetup->FindByConfig(level, /*info=*/false, false, false);
        if (hasCard && cards::Number(level, "UpgradeTo") != 0) found += Format(" {0}", key);
    }
    return found;
}

UIFormInfoAndUpgrade& Card() {
    return *ScreenChecks::Required("UIFormInfoAndUpgrade").GetComponent<UIFormInfoAndUpgrade>();
}

// What the open card shows, row by row. A longer bar and something new are "more".
std::string RowsOfCard() {
    const SceneObject& card = Card().GetSceneObject();
    std::string rows;
    const auto add = [&rows](std::string_view name, std::string_view value, bool isMore) {
        rows += Format("|{0}: {1}{2}", name, value, isMore ? " more" : "");
    };
    for (const auto* row : card.GetComponentsBelow<UILineScaleWidget>(Search::ActiveOnly)) {
        const LineScaleInfoData& data = *row->Data();
        add(row->RightUpperLabelTextSprite->GetText(), row->RightLowerCounterTextSprite->GetText(),
            !data.OppositeValueColorType && data.CounterNextValue > data.CounterValue);
    }
    for (const auto* row : card.GetComponentsBelow<UIFieldInfoWidget>(Search::ActiveOnly))
        add(row->Label->GetText(), row->Counter->GetText(), /*isMore=*/false);
    for (const auto* creature : card.GetComponentsBelow<UIEvolutionWidgetHolder>(Search::ActiveOnly))
        add(creature->GetSceneObject().Name(), "", /*isMore=*/true);
    for (const auto* list : card.GetComponentsBelow<UIScrollList>(Search::ActiveOnly)) {
        for (const Ref<IScrollItemData>& item : list->ItemsData() ? list->ItemsData()->Items() : ScrollItems()) {
            if (const auto* unit = dynamic_cast<const UnitDetails*>(item.get()))
                add(unit->Name(), "", unit->IsNew);
            else if (const auto* thing = dynamic_cast<const AvailableTechnologyItem*>(item.get()))
                add(std::to_string(thing->class_id), "", /*isMore=*/true);
            else if (const auto* unlocked = dynamic_cast<const GeneticLabUnlockedViewModel*>(item.get()))
                add(std::to_string(unlocked->Model.ClassId), "", /*isMore=*/true);
        }
    }
    return rows;
}

// The open card takes on an object, or a unit or perk that the object improves.
std::string FillCard(int32_t id, int32_t unitCode, bool info, bool ccCannon) {
    MapView* home = Holder::AppViews->GetCurrentMapView();
    const Mode mode = unitCode != 0 ? (info ? Mode::UnitPerkInfo : Mode::UnitPerkUpgrade)
                                    : (info ? Mode::BuildingInfo : Mode::BuildingUpgrade);
    UpgradeBuildingTool::Create(home, home->GetObjOrAsteroidById(id), mode,
                                {.UnitOrPerkCode = unitCode, .CcCannon = ccCannon})
        ->InitInfoAndUpgradeForm(Card(), /*setupRenderer=*/false);
    return RowsOfCard();
}

// Of the player's army or of his heroes, as a battle that begins now asks for them
std::string BattleValues(bool ofHeroes) {
    LibModel& model = *Holder::LibModel;
    std::string values;
    for (const std::string& key : model.GetKeys(ofHeroes ? WorldSections::Heroes : WorldSections::Army)) {
        const int32_t number = *Strings::ParseInt(key); // a hero's id, or the code of units
        if (!ofHeroes && model.Get(WorldSections::Army, key, "count") == 0) continue;
        const std::string skin = std::to_string(ofHeroes ? model.Get(WorldSections::Heroes, key, "skin") : 0);
        const Ref<MapObjectValueRequest> request = CacheHolder::CreateValueRequest(
            ofHeroes ? ConfigSections::heroes : ConfigSections::units,
            ofHeroes ? model.Get(WorldSections::Heroes, key, "code") : number, ofHeroes ? number : 0,
            /*isOpponent=*/false, /*modulesCodes=*/{}, /*disableWorldBuffs=*/false, /*raw=*/false,
            model.Get(WorldSections::Cards, skin, "code"), /*zergCellId=*/0);
        request->At = Holder::SyncQueue->ServerTimeSec();
        values += Json::Write(
            Holder::LuaHelper->CallFunction(request->LuaMethod(), LuaHelper::Twice(request->ToDictionary())));
    }
    return values;
}

// What using an item would change, and nothing of it happens. Some of it counts only when a battle reads it.
std::string EffectOf(int32_t itemCode, int32_t id, int32_t unitClass) {
    LibModel& model = *Holder::LibModel;
    const std::string object = std::to_string(id);
    const auto use =
        New<BasicAction>(id != 0 ? model.Get(WorldSections::Map, object, "code") : ActionBase::GlobalCode,
                         id != 0 ? id : ActionBase::GlobalObjectId,
                         id != 0 ? model.Get(WorldSections::Map, object, "state") : ActionBase::AnyState,
                         New<Dictionary>(Dictionary{{"inventory_item_code", itemCode}, {"unit_class_id", unitClass}}),
                         Holder::ConfigLoader->Value({"inventory", IntKey(itemCode), "action"}).ToText());
    use->Execute(/*dry=*/true, /*sendAndCommit=*/true, /*doNotLogGets=*/true, /*clearDryWorld=*/false);
    std::string effect;
    bool isForBattle = false;
    for (const Ref<ChangeValue>& change : use->DryChanges) {
        const bool isNote = change->Name == "army_boost" || change->Class == WorldSections::Heroes;
        isForBattle |= isNote;
        if (!isNote && change->Class != "inventory_general") effect += change->ToString();
    }
    const auto values = [] { return BattleValues(/*ofHeroes=*/false) + BattleValues(/*ofHeroes=*/true); };
    model.DryMode = true;
    const std::string after = isForBattle ? values() : "";
    model.DryCommit(/*clear=*/true);
    model.DryMode = false;
    if (use->GetFirstError()) return "refused";
    return isForBattle && after != values() ? "battle" + effect : effect;
}

const JourneyWords words([](ScriptHost& script) {
    script.SetFunction("levels_of", [](const std::string& section) { return LevelsOf(section); });
    script.SetFunction("rows_of_card", &RowsOfCard);
    script.SetFunction("fill_card", [](int32_t id, int32_t unitCode, bool info, bool ccCannon) {
        return FillCard(id, unitCode, info, ccCannon);
    });
    script.SetFunction("try_skin", [](int32_t classId) { // A tap on it does the same.
        Card().InvokeCallback(Card().HeroSkinItemWidgetClickedEvent.ActionReference(),
                              New<UIEventArgsWithObj>(&Card(), classId));
        return RowsOfCard();
    });
    script.SetFunction("battle_values", [](bool ofHeroes) { return BattleValues(ofHeroes); });
    script.SetFunction(
        "effect_of", [](int32_t itemCode, int32_t id, int32_t unitClass) { return EffectOf(itemCode, id, unitClass); });
    script.SetFunction("ask_script", [](const std::string& function, const std::string& question) {
        return Json::Write(Holder::LuaHelper->CallFunction(function, LuaHelper::Twice(Json::Read(question))));
    });
});

} // namespace

} // namespace orvanta
