/*
 * Loads asset labels on demand, starts the jobs that write prewarm lists, runs the asset checks,
 * and can load many labels together with the black hole. Loading goes through PrewarmLabels, which
 * keeps its cancellation source in _ctsPrewarm. List jobs share the handle running, so one runs at
 * a time, and statistics stay off from its start until its completed event. Checks hand their
 * findings to CheckAssets, which logs the assets and shows the counts.
 */
#include "debug/console/DebugTool.h"
#include "app/managers/MessagesManager.h"
#include "assets/prewarm/PrewarmDataHolder.h"
#include "assets/prewarm/PrewarmMakeList.h"
#include "assets/resources/ResourcesManager.h"
#include "config/ClassIds.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/benchmarks/PrewarmProfiler.h"
#include "debug/console/DebugMenu.h"
#include "engine/base/Container.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Resources.h"
#include "features/skins/SkinsHelper.h"
#include "features/zerg/RuzozHelper.h"
#include "platform/statistics/StatSenderTransport.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

// ---- Labels of the asset catalogue

Task<> DebugTool::PrewarmLabels(std::vector<std::string> labels) {
    // Every call puts a new source into the member, so the coroutine keeps its own token: after
    // the wait, _ctsPrewarm may already belong to a later call.
    _ctsPrewarm = CancellationSource::Create();
    const CancellationToken token = _ctsPrewarm.Token();
    co_await Holder::ResourcesManager->CatalogPrewarmLabelsAsync(std::move(labels), MapState::Both, token,
                                                                 /*showDownloadSpinner=*/true);
    // A cancelled load ends without the message, which would otherwise claim that the labels were
    // loaded.
    if (token.IsCancelled()) co_return;
    ShowMessage("Labels was loaded");
    zoLog::Info(this, "PrewarmAllLabels completed");
}

Task<> DebugTool::PrewarmAllLabels() {
    // Not a coroutine itself: it gathers the names and returns the task of PrewarmLabels. If the
    // resource cannot be loaded, the list is empty and PrewarmLabels is called all the same.
    std::vector<std::string> labels;
    if (const auto* lists = Resources::Load<PrewarmDataHolder>("PrewarmDataHolder"))
        for (const PrewarmUnit& unit : lists->Units) labels.push_back(unit.Name);
    return PrewarmLabels(std::move(labels));
}

void DebugTool::ClearCacheAllLabelsHandler() {
    Holder::ResourcesManager->CatalogClearDependencyCache();
    CloseForm();
}

static std::vector<std::string> SkinLabels() {
    // Goes from hero to card classes to cards, and turns each matching card into a label: code 31
    // gives "skin_31". Nothing removes duplicates, so a card class listed for two heroes yields
    // its labels twice.
    std::vector<std::string> labels;
    const Dictionary* cards = Holder::ConfigQueryHelpers->GetConfigCards();
    if (!cards) return labels;
    for (const int32_t hero : GlobalConstants::HeroesClassIds::IdsList) {
        for (const int32_t cardClass : SkinsHelper::CardsClassIdsForHero(hero)) {
            for (const auto& [key, value] : *cards) {
                const Dictionary* card = value.AsDictionary();
                if (card && DictionaryUtils::GetIntOrDefault(card, "class_id", 0) == cardClass)
                    labels.push_back(Format("skin_{0}", DictionaryUtils::GetIntOrDefault(card, "code", 0)));
            }
        }
    }
    return labels;
}

// ---- Lists of what each entity needs, written into the working directory

static Handle<PrewarmMakeList> running; // one at a time

static void PrewarmMakeListCompletedEventHandler() {
    // The handle is emptied before the object is destroyed, so running never points at a destroyed
    // job and StartList can accept the next one.
    if (running) DestroyObject(&std::exchange(running, {})->GetSceneObject());
    StatSenderTransport::DisableStats = false;
}

static void StartList(Container& services, void (PrewarmMakeList::*start)()) {
    // A press during a running job is ignored. Starting another would overwrite the handle, and
    // the first object could no longer be destroyed through it.
    if (running) return;
    // Statistics are switched back on by the completed handler alone, so a start function that
    // never raises CompletedEvent would leave them off and block further jobs.
    StatSenderTransport::DisableStats = true;
    running = services.Get<Factory<PrewarmMakeList>>().Create();
    // The handler is added before the start, so that a job that completes at once is not missed.
    running->CompletedEvent.Add(&PrewarmMakeListCompletedEventHandler);
    (running.Get()->*start)();
}

static int32_t SearchClassConfig(int32_t code, std::string_view section) {
    // Searches the section from the front and takes the first entry with this code. Zero covers a
    // missing section, an unknown code and an entry without a class, so callers treat 0 as "not
    // found".
    const Value entries = Holder::ConfigLoader->Value({section});
    if (!entries.AsDictionary()) return 0;
    for (const auto& [key, entry] : *entries.AsDictionary())
        if (DictionaryUtils::GetIntOrDefault(entry.AsDictionary(), "code", 0) == code)
            return DictionaryUtils::GetIntOrDefault(entry.AsDictionary(), "class_id", 0);
    return 0;
}

static int32_t SearchClassCardItemConfig(int32_t cardClass) { // the hero or the object that wears it
    const Dictionary* cards = Holder::ConfigQueryHelpers->GetConfigCards();
    if (!cards) return 0;
    for (const auto& [key, card] : *cards) {
        // The first card of the class decides, even if a later card of that class names another
        // wearer.
        if (DictionaryUtils::GetIntOrDefault(card.AsDictionary(), "class_id", 0) != cardClass) continue;
        const int32_t hero = DictionaryUtils::GetIntOrDefault(card.AsDictionary(), "hero_class_id", 0);
        // The hero has precedence: hero_class_id 0 and obj_class_id 40 give 40, but with
        // hero_class_id 5 the result is 5.
        return hero > 0 ? hero : DictionaryUtils::GetIntOrDefault(card.AsDictionary(), "obj_class_id", 0);
    }
    return 0;
}

static int32_t ClassOf(const std::string& name, int32_t number) {
    // The longer prefix must be tested first, because "skin_class_12" also starts with "skin_" and
    // its 12 would then be taken for a card code instead of a card class.
    if (name.starts_with("skin_class_")) return SearchClassCardItemConfig(number);
    if (name.starts_with("skin_")) return SearchClassConfig(number, "cards");
    // The sections are tried in this order and the first class above 0 wins, so a code found in
    // both units and items resolves to the unit.
    for (const std::string_view section : {"units", "heroes", "items"})
        if (const int32_t classId = SearchClassConfig(number, section); classId > 0) return classId;
    return 0;
}

static void FillEntityClass() {
    // The pointer is not const because the classes are written straight into the loaded object.
    auto* lists = Resources::Load<PrewarmDataHolder>("PrewarmDataHolder");
    if (!lists) return;
    for (PrewarmUnit& unit : lists->Units) {
        // Names with "common" anywhere in them belong to no single entity and keep the Class they
        // have.
        if (unit.Name.find("common") != std::string::npos) continue;
        // Takes what follows the last underscore: "skin_class_12" gives "12". Without an
        // underscore, rfind returns npos, adding 1 wraps to 0, and the whole name is used.
        const std::string text = unit.Name.substr(unit.Name.rfind('_') + 1);
        const std::optional<int32_t> number = Strings::ParseInt(text);
        const int32_t classId = number ? ClassOf(unit.Name, *number) : 0;
        // This is tested before the class, because classId is 0 here too and the wrong warning
        // would be logged. After either warning the unit keeps its old Class.
        if (!number)
            zoLog::Warn("DebugTool", "Enity " + text + " not int!");
        else if (classId < 1)
            zoLog::Warn("DebugTool", "Enity " + unit.Name + " class not found!");
        else
            unit.Class = std::to_string(classId);
    }
    zoLog::Info("DebugTool", "Fill entity class completed");
}

// The log tells of each asset, and a message how many there are. The last world that was checked stays on the screen,
// and sends no commands, until the tester restarts the game.
using Check = Task<PrewarmProfiler::Findings> (PrewarmProfiler::*)(CancellationToken token);

static Task<> CheckAssets(Ref<DebugTool> tool, Check check) {
    using enum PrewarmProfiler::Error;
    // The check gets an empty token, not the tool's own, so closing the tool does not cancel it.
    // The tool is held by a Ref, and so can still show the summary afterwards.
    const PrewarmProfiler::Findings found = co_await (Holder::PrewarmProfiler.Get()->*check)({});
    std::string summary;
    // The findings are gone through once per kind of error, which keeps the log lines grouped by
    // kind.
    for (const auto& [error, words] :
         {std::pair(NotFound, "not found"), std::pair(LatePrewarm, "loaded late"), std::pair(Unused, "unused")}) {
        int32_t count = 0;
        for (const auto& [address, asset] : found) {
            // An asset with two errors is counted under both. Of 10 assets, one that is both late
            // and unused adds 1 to each of those lines, while the total stays 10; that total also
            // includes assets without errors.
            if (!asset.HasError(error)) continue;
            ++count;
            zoLog::Info(tool.get(), Format("{0}: {1} ({2})", words, address, asset.Label));
        }
        summary += Format("{0}: {1}\n", words, count);
    }
    tool->ShowMessage(Format("{0} assets\n{1}", int32_t(found.size()), summary));
}

void DebugTool::AddPrewarmMenu() {
    constexpr std::string_view menu = DebugMenu::PrewarmMenu;
    // The setting stores "disabled" but the box shows "enabled", hence the negation when it is
    // read and again when it is flipped.
    AddCheckBox(menu, "Filter prewarm", !PrewarmFilterSetting::Disabled(),
                [] { PrewarmFilterSetting::SetDisabled(!PrewarmFilterSetting::Disabled()); });
    AddSwitch(menu, "Add to lists of a former run", UnionWithExistPrewarmDataFile);
    using List = PrewarmMakeList;
    // A new kind of list needs just a row here: the loop below makes its button and passes the
    // member function to StartList.
    const std::pair<std::string_view, void (List::*)()> lists[] = {
        {"units", &List::StartPrewarmUnits},
        {"perk units", &List::StartPrewarmPerkUnits},
        {"heroes", &List::StartPrewarmHeroes},
        {"cards of heroes", &List::StartPrewarmCardsHeroes},
        {"buildings in battle", &List::StartPrewarmBuilding},
        {"buildings at home", &List::StartPrewarmBuildingBuilder},
        {"factories at home", &List::StartPrewarmFactoryBuildingBuilder},
        {"obstacles at home", &List::StartPrewarmObstacleBuildingBuilder},
        {"ships", &List::StartPrewarmShipBuilding}};
    for (const auto& [kind, start] : lists) {
        // The handler copies the member pointer, because the table is local and gone when the
        // button is pressed.
        AddButton(menu, Format("Write list: {0}", kind), [this, start = start] {
            CloseForm();
            StartList(_services, start);
        });
    }
    using Profiler = PrewarmProfiler;
    // The rows must fit the Check type, so that CheckAssets can run them all in the same way.
    const std::pair<std::string_view, Check> checks[] = {{"buildings in battle", &Profiler::CheckBuildingsInBattle},
                                                         {"buildings at home", &Profiler::CheckBuildingsInBuilder},
                                                         {"heroes in battle", &Profiler::CheckHeroesInBattle},
                                                         {"heroes at home", &Profiler::CheckHeroesInBuilder},
                                                         {"units in battle", &Profiler::CheckUnitsInBattle},
                                                         {"units at home", &Profiler::CheckUnitsInBuilder}};
    for (const auto& [kind, check] : checks) {
        AddButton(menu, Format("Check assets: {0}", kind), [this, check = check] {
            CloseForm();
            CheckAssets(this, check).Forget();
        });
    }
    AddButton(menu, "Find the class of each entity", [] { FillEntityClass(); });
}

void DebugTool::AddAddressablesMenu() {
    constexpr std::string_view menu = DebugMenu::AddressablesMenu;
    AddSwitch(menu, "Show/Hide addressables logs extended", ShowAddressablesLogs);
    AddSwitch(menu, "Show/Hide buildings destroys log", ShowDestroysLogs);
    AddSwitch(menu, "Enable async instantiate units", EnableAsyncInstantiateUnits);
    AddButton(menu, "Prewarm all labels", [this] { PrewarmAllLabels().Forget(); });
    AddButton(menu, "Clear cache for labels", {this, &DebugTool::ClearCacheAllLabelsHandler});
}

// ---- What used to freeze the game: many loads at once, and the black hole with them

template <class LoadLabels> static void LoadWithBlackHole(BuilderMapView* home, LoadLabels loadLabels) {
    // Without a home map nothing happens, not even the loading. That is why the loader arrives as
    // a function and not as a task already begun.
    if (!home) return;
    Holder::RuzozHelper->SetBuilderBlackHoleStateTest(BuilderBlackHoleStates::CampaignAvailable);
    // The load is not awaited, so it overlaps with the making of the black hole, which is the
    // situation to be tested. The log line at the end therefore says nothing about the labels
    // being loaded.
    loadLabels().Forget();
    home->CreateRuzozCampaignObjectsControllerTest();
    zoLog::Info("DebugTool", "Load Black Hole complete");
}

void DebugTool::LoadAllLabelsAddressablesAndBlackHole() {
    LoadWithBlackHole(Home(), [this] { return PrewarmAllLabels(); });
}

void DebugTool::LoadSkinUnitsLabelsAddressablesAndBlackHole() {
    // SkinLabels runs inside the lambda, so the cards are searched only once the home map is known
    // to exist.
    LoadWithBlackHole(Home(), [this] { return PrewarmLabels(SkinLabels()); });
}

void DebugTool::AddTestGameFreezeMenu() {
    constexpr std::string_view menu = DebugMenu::TestGameFreezeMenu;
    AddSwitch(menu, "Test mode Black Hole", BuilderBlackHoleStateChangeTest);
    AddSwitch(menu, "Mode Addressables Prewarm Labels Request By One Async",
              AddressablesPrewarmLabelsRequestByOneAsyncTest);
    AddSwitch(menu, "Mode Addressables Prewarm Label Assets Request By One Async",
              AddressablesPrewarmLabelAssetsRequestByOneAsyncTest);
    // A box with its own handler, because turning this mode on must also turn off the release at
    // once: the two contradict each other.
    AddCheckBox(menu, "Mode Addressables Prewarm Label LocationHandle No Release",
                AddressablesPrewarmLabelLocationHandleNoRelease, [] {
                    bool& isOn = AddressablesPrewarmLabelLocationHandleNoRelease;
                    isOn = !isOn;
                    if (isOn) AddressablesPrewarmLabelLocationHandleAtOnceRelease = false;
                });
    AddSwitch(menu, "Mode Addressables Prewarm Label LocationHandle At Once Release",
              AddressablesPrewarmLabelLocationHandleAtOnceRelease);
    AddButton(menu, "Load ALL labels addressables and Black Hole",
              {this, &DebugTool::LoadAllLabelsAddressablesAndBlackHole});
    AddButton(menu, "Load SKIN UNITS addressables and Black Hole",
              {this, &DebugTool::LoadSkinUnitsLabelsAddressablesAndBlackHole});
}

} // namespace orvanta
