/*
 * Builds the skin rows from the configuration's cards and containers, and runs the commands behind
 * them. Two kinds of skin change exist side by side: the battle rows write a card code into a
 * static switch of DebugTool, while the other rows execute commands on the hero or ship standing
 * at home. Fragments, upgrades and containers are also commands, and several of these handlers
 * finish with SendAtOnce so that the requests are processed without delay. AddHeroesSkinsMenu is
 * the entry point and calls AddContainers and AddSkins.
 */
#include "debug/console/DebugTool.h"
#include "app/managers/MessagesManager.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "config/ClassIds.h"
#include "config/ConfigLoader.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugMenu.h"
#include "debug/screens/SkinsTestTool.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "features/skins/SkinsHelper.h"
#include "localisation/L10N.h"
#include "model/rules/LibProcessor.h"
#include "sync/commands/FragmentData.h"
#include "sync/commands/InventoryActions.h"
#include "sync/commands/ShopActions.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

namespace {

constexpr int32_t ShipClass = GlobalConstants::ObjectsClassIds::Ship;

// A missing number becomes 0, which the code below reads as "none".
struct CardLevel { // one entry of the configuration's "cards"
    explicit CardLevel(const Dictionary& entry)
        : Class(DictionaryUtils::GetIntOrDefault(&entry, "class_id", 0))
        , Level(DictionaryUtils::GetIntOrDefault(&entry, "level", 0))
        , Code(DictionaryUtils::GetIntOrDefault(&entry, "code", 0))
        , Hero(DictionaryUtils::GetIntOrDefault(&entry, "hero_class_id", 0))
        , Object(DictionaryUtils::GetIntOrDefault(&entry, "obj_class_id", 0))
        , IsModule(DictionaryUtils::GetStringOrEmpty(&entry, "type") == "module") {}
    // The hero comes first and the object second. A result below 1 means that the card belongs to
    // nobody, and AddSkins leaves it out.
    int32_t Owner() const { return Hero >= 1 ? Hero : Object; }

    int32_t Class, Level, Code, Hero, Object;
    bool IsModule;
};

// Returns copies, so the list does not depend on the configuration value after the call. A missing
// section gives an empty list, and entries that are not dictionaries are skipped.
std::vector<CardLevel> Cards() {
    std::vector<CardLevel> cards;
    const Value section = Holder::ConfigLoader->Value({"cards"});
    if (!section.AsDictionary()) return cards;
    for (const auto& [key, value] : *section.AsDictionary())
        if (const Dictionary* entry = value.AsDictionary()) cards.emplace_back(*entry);
    return cards;
}

// The switch of a hero or the ship for the next battle. Some heroes have none.
int32_t* BattleSkinOf(int32_t owner) {
    // The pointer leads to a static variable, so writing through it changes the setting for the
    // whole tool. Callers must expect null for an owner without a case here.
    switch (owner) {
    case GlobalConstants::HeroesClassIds::Atlas:
        return &DebugTool::ATLAS_SKIN;
    case GlobalConstants::HeroesClassIds::Kratos:
        return &DebugTool::KRATOS_SKIN;
    case GlobalConstants::HeroesClassIds::Voded:
        return &DebugTool::VODED_SKIN;
    case GlobalConstants::HeroesClassIds::Prometheus:
        return &DebugTool::PROMETHEUS_SKIN;
    case GlobalConstants::HeroesClassIds::Helios:
        return &DebugTool::HELIOS_SKIN;
    case ShipClass:
        return &DebugTool::SHIP_SKIN;
    default:
        return nullptr;
    }
}

Ref<MapObject> DefenderOf(const BuilderMapView& home, int32_t heroClass) {
    const auto& heroes = home.DefenderHeroes;
    // Heroes are matched by class, and the first match is taken. Null means that no such defender
    // is at home.
    const auto found = std::ranges::find(heroes, heroClass, [](const Ref<MapObject>& hero) { return hero->ClassId(); });
    return found != heroes.end() ? *found : nullptr;
}

void SendAtOnce() {
    Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
}

} // namespace

// ---- What the rows do

void DebugTool::AddFragment(int32_t cardClass, int32_t fragment) {
    int32_t code = SkinsHelper::GetSkinCode(cardClass, /*returnFirstLevelIfZero=*/false, /*checkVisit=*/true);
    // With no code for the card, the one of its level 1 entry in the configuration is used. The
    // test inside the loop keeps the first match. If there is none, the command goes out with code
    // 0.
    if (code == 0) {
        for (const CardLevel& card : Cards())
            if (code == 0 && card.Class == cardClass && card.Level == 1) code = card.Code;
    }
    ExecuteAction(
        TestCommand("add_fragment_test",
                    New<Dictionary>(Dictionary{{"card", cardClass}, {"fragment", fragment}, {"card_code", code}})),
        /*showMessage=*/true);
}

void DebugTool::FillMissingFragments(int32_t cardClass) {
    const auto kinds = int32_t(SkinsHelper::GetCardFragments(cardClass).size());
    // Fragment numbers start at 1, so the last one equals the number of kinds.
    for (int32_t fragment = 1; fragment <= kinds; ++fragment) {
        // Worked out once per kind, before any are added, so the loop's end does not move while
        // the count grows. If the next level takes 10 and 7 are there, three are added; with 12
        // the result is -2 and the loop does not run.
        const int32_t missing =
            SkinsHelper::GetFragmentsToNextLevel(cardClass) - SkinsHelper::GetFragmentsCount(cardClass, fragment);
        for (int32_t index = 0; index < missing; ++index) AddFragment(cardClass, fragment);
    }
    // One call after both loops covers the commands of all kinds, instead of one call per
    // fragment.
    SendAtOnce();
}

void DebugTool::UpgradeSkin(int32_t cardClass) {
    // The fragments have to come before the command below, which needs them to be there when it
    // executes.
    FillMissingFragments(cardClass);
    Ref<ActionBase> command;
    // A card whose first level is not active yet takes a different command from one that is being
    // raised.
    if (SkinsHelper::SkinFirstLevelActivated(cardClass))
        command = New<UpgradeCardAction>(cardClass);
    else
        command = New<FirstSkinActivationAction>(cardClass);
    // A refused command is not followed by a send.
    if (ExecuteAction(command, /*showMessage=*/true)) SendAtOnce();
}

void DebugTool::SetSkin(int32_t owner, int32_t cardClass) {
    // The owner is a class, but the commands need the id of an object at home. Defenders are
    // searched first, then the ship is compared. If neither matches, or there is no home, the form
    // just closes.
    const BuilderMapView* home = Home();
    const Ref<MapObject> hero = home ? DefenderOf(*home, owner) : nullptr;
    if (hero)
        ExecuteAction(New<SetHeroSkin>(hero->ObjectId(), cardClass), /*showMessage=*/true);
    else if (home && home->Ship && home->Ship->ClassId() == owner)
        ExecuteAction(New<SetObjSkin>(home->Ship->ObjectId(), cardClass), /*showMessage=*/true);
    CloseForm();
}

void DebugTool::ResetHeroSkin(int32_t heroClass) {
    const BuilderMapView* home = Home();
    // Inside this method the plain name ResetHeroSkin means the method itself, so the command
    // needs its namespace in front.
    if (const Ref<MapObject> hero = home ? DefenderOf(*home, heroClass) : nullptr)
        ExecuteAction(New<orvanta::ResetHeroSkin>(hero->ObjectId()), /*showMessage=*/true);
    CloseForm();
}

void DebugTool::ResetShipSkin() {
    const BuilderMapView* home = Home();
    if (home && home->Ship) ExecuteAction(New<ResetObjSkin>(home->Ship->ObjectId()), /*showMessage=*/true);
    CloseForm();
}

void DebugTool::AddContainer(const std::string& container) {
    ExecuteAction(TestCommand("add_container_test", New<Dictionary>(Dictionary{{"container", container}})),
                  /*showMessage=*/true);
    SendAtOnce();
}

void DebugTool::OpenContainer(const std::string& container) {
    // The container is added and sent first, so that there is one to open. Its code travels as
    // text here and as a number in the command below.
    AddContainer(container);
    const std::optional<int32_t> code = Strings::ParseInt(container);
    // A key that is not a number leaves the container added but unopened, and the form stays open.
    if (!code) return;
    const auto command = New<OpenContainerAction>(*code, /*restPoints=*/false);
    if (ExecuteAction(command, /*showMessage=*/true)) {
        // What was received is read from the command object after it has run, so this belongs
        // inside the success branch.
        for (const FragmentData& received : OpenContainerAction::GetFragmentsReceived(*command))
            ShowMessage(Format("#GReceive##: #Bclass:## {0} #Bfragment num:## {1} #Bcount:## {2}", received.CardClassId,
                               received.FragmentNum, received.Count));
    }
    CloseForm();
}

// ---- The rows

void DebugTool::AddHeroesSkinsMenu() {
    AddButton(DebugMenu::HeroesSkinsMenu, "SKINS DATA",
              [this] { OpenAtHome([](MapView* home) -> Ref<ToolBase> { return New<SkinsTestTool>(home); }); });
    AddContainers();
    using Hero = GlobalConstants::HeroesClassIds;
    constexpr std::array heroes{Hero::Atlas, Hero::Kratos, Hero::Voded, Hero::Prometheus, Hero::Helios};
    // Dereferences BattleSkinOf without a test, which holds because the owners passed below are
    // the five heroes and the ship, and each has a case there. A hero added to the array needs a
    // case as well.
    const auto addSkin = [this](int32_t owner, std::string label, int32_t skin) {
        AddButton(Format(DebugMenu::PatternBattleSkinMenu, owner), std::move(label), [this, owner, skin] {
            *BattleSkinOf(owner) = skin;
            CloseForm();
        });
    };
    for (const int32_t hero : heroes) {
        // Two special values go into the switch beside real card codes: -1 for "DONT USE" and 0
        // for "RESET". The ship gets just the second.
        addSkin(hero, "#RDONT USE##", -1);
        addSkin(hero, "#RRESET##", 0);
    }
    addSkin(ShipClass, "#RRESET##", 0);
    AddSkins();
    for (const int32_t hero : heroes)
        AddButton(Format(DebugMenu::PatternHeroesSkinsMenu, hero), "#RReset## skin",
                  [this, hero] { ResetHeroSkin(hero); });
    AddButton(Format(DebugMenu::PatternHeroesSkinsMenu, ShipClass), "#RReset## skin",
              {this, &DebugTool::ResetShipSkin});
}

void DebugTool::AddContainers() {
    constexpr std::string_view menu = DebugMenu::ContainersHeroesSkinsMenu;
    const Value containers = Holder::ConfigLoader->Value({"containers"});
    if (!containers.AsDictionary()) return;
    for (const auto& [container, entry] : *containers.AsDictionary()) {
        // The key is copied into the callback, because the configuration value read above is gone
        // by the time the row is pressed.
        AddButton(menu, "Open container. Code: " + container, [this, code = container] { OpenContainer(code); });
        AddButton(menu, "Add container. Code: " + container, [this, code = container] { AddContainer(code); });
    }
}

void DebugTool::AddSkins() {
    // The cards hold one entry per level. A class with levels 1 to 3 gets three battle rows, but
    // one row to set, one to upgrade and five for fragments.
    std::set<int32_t> seen;
    for (const CardLevel& card : Cards()) {
        if (card.Owner() < 1) continue;
        // The battle switch takes the code of one level, whereas SetSkin further down takes the
        // class of the card.
        AddButton(Format(DebugMenu::PatternBattleSkinMenu, card.Owner()),
                  Format("#GSet## Skin class: {0} lvl: {1}", card.Class, card.Level),
                  [this, owner = card.Owner(), code = card.Code] {
                      // An owner without a switch still gets the row; pressing it then just closes
                      // the form.
                      if (int32_t* skin = BattleSkinOf(owner)) *skin = code;
                      CloseForm();
                  });
        // Everything below is per class, so later levels of a class already seen stop here.
        if (!seen.insert(card.Class).second) continue;
        const std::string name = L10N::GetCardName(card.Class);
        const std::string section = Format(DebugMenu::PatternHeroesSkinsMenu, card.Owner());
        AddButton(section, Format("#GSet skin## #Y{0}## ({1})", card.Class, name),
                  [this, owner = card.Owner(), skin = card.Class] { SetSkin(owner, skin); });
        // Modules have their upgrade row in a shared section, while their row to set stays with
        // the owner.
        AddButton(card.IsModule ? std::string(DebugMenu::ModulesHeroesSkinsMenu) : section,
                  Format("#BUpgrade skin## #Y{0}## ({1})", card.Class, name),
                  [this, skin = card.Class] { UpgradeSkin(skin); });
        // The ship's name is stored under a shop item text, and a hero's under a unit text.
        const std::string owner = L10N::GetLocalizedL10NInfo(
            card.Object == ShipClass ? Format("shop_item_{0}", ShipClass) : Format("unit_{0}", card.Hero));
        for (int32_t fragment = 1; fragment <= 5; ++fragment)
            AddButton(DebugMenu::FragmentsHeroesSkinsMenu, Format("{0}({1}) #{2}", owner, name, fragment),
                      [this, skin = card.Class, fragment] { AddFragment(skin, fragment); });
    }
}

} // namespace orvanta
