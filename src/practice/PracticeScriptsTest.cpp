// The scripts of the practice game, asked as the client asks them.
#include "app/signals/ApplyChangesSignal.h"
#include "app/signals/CardSignals.h"
#include "core/collections/DictionaryUtils.h"
#include "core/settings/StartSettings.h"
#include "engine/outside/Compression.h"
#include "engine/outside/Crypto.h"
#include "engine/scene/Application.h"
#include "features/quests/UnlockersHelper.h"
#include "features/skins/CardsHelper.h"
#include "features/skins/LandSkinsHelper.h"
#include "features/skins/SkinnableItem.h"
#include "features/skins/SkinsHelper.h"
#include "model/world/CostValueType.h"
#include "practice/PracticeContent.h"
#include "scripting/lua/LuaFunctions.h"
#include "scripting/lua/MapObjectValueRequest.h"
#include "scripting/lua/TestScripts.h"
#include "sync/commands/DefenceActions.h"
#include "sync/commands/ProductionActions.h"
#include "ui/skins/FragmentedCards.h"
#include "ui/upgrade/UIFormModuleInfoModel.h"

namespace orvanta {
namespace {

// Plays the client's part without a server: the content folder gives the configuration, a new
// world and the scripts, and the tests then set the model directly and ask the helpers.
class PracticeScripts : public testing::Test {
protected:
    PracticeScripts() {
        // Set before the content is made, so that packing and unpacking go by the same pair.
        StartSettings::Set("protocol_key", std::string(64, '7'));
        StartSettings::Set("protocol_iv", std::string(32, '7'));
        const PracticeContent content(Application::StreamingFolder());
        const auto configs = New<Dictionary>();
        // The configuration comes in several parts, each with a piece of one tree. They are merged
        // first, and the game gets the "configs" branch of the whole.
        for (const auto& [name, part] : *(*content.Versions())["config_parts"].AsDictionary())
            Extensions::DictionaryUtils::DeepMerge(*configs, *Json::Read(Download(content, part)).AsDictionary());
        game.LoadConfigs(Json::Write((*configs)["configs"]));
        game.LoadWorld(Json::Write(content.NewWorld(1000)));
        // Both signals are declared before CardsHelper gets the bus and before a test subscribes
        // or fires.
        game.signals.Declare<ApplyChangesSignal>();
        game.signals.Declare<CardsInfoChangedSignal>();
        scripts.emplace(game, Download(content, (*content.Versions())["lua_code"]));
        cards.emplace(scripts->lua, game.signals);
    }
    // The settings are static and outlast the fixture, so the pair is taken back before another
    // test runs in this process.
    ~PracticeScripts() override {
        StartSettings::Set("protocol_key", "");
        StartSettings::Set("protocol_iv", "");
    }
    // Finds a file by the md5 in its listing and undoes the packing in reverse order: first
    // decipher, then unzip.
    static std::string Download(const PracticeContent& content, const Value& listed) {
        Bytes plain;
        GUnzip(DecryptAesCbc(*content.Download((*listed.AsDictionary())["md5"].ToText()),
                             StartSettings::Binary("protocol_key"), StartSettings::Binary("protocol_iv")),
               plain);
        return {plain.begin(), plain.end()};
    }
    // Gives the same number of each of the card's five fragments, so Own(2) means two of every
    // kind.
    void Own(int32_t fragments) {
        for (int32_t number = 1; number <= 5; ++number) game.model.Set("cards", "7000", IntKey(number), fragments);
    }

    TestGame game{"{}"};
    // Optional, since both can be made only when the game has its configuration and world. The
    // cards use the scripts and therefore come after them.
    std::optional<TestScripts> scripts;
    std::optional<CardsHelper> cards;
};

TEST_F(PracticeScripts, ACardGrowsWithItsFragments) {
    // Asks anew at each use, so every check sees the model as it is then. An empty result makes
    // at() throw instead of reading past the end.
    const auto only = [&] {
        const std::vector<CardItem> found = cards->GetCards(7000);
        EXPECT_EQ(found.size(), 1u);
        return found.at(0);
    };
    EXPECT_EQ(only().Type, CardType::hero);
    EXPECT_EQ(only().Rarity, RarityType::Rare);
    EXPECT_EQ(only().Fragments.size(), 5u);
    EXPECT_FALSE(only().CanBeActivated);
    Own(1);
    EXPECT_TRUE(only().CanBeActivated);
    // Sets the model as an activated card has it, without running a command. The next stage wants
    // two of each fragment, so the one of each from above is no longer enough.
    game.model.Set("cards", "7000", "code", 7001);
    game.model.Set("cards", "7000", "activated", 1);
    EXPECT_EQ(only().NeedFragments, 2);
    EXPECT_FALSE(cards->GetUpgradeButtonInfo(7000).CanUpgrade);
    Own(2);
    EXPECT_TRUE(cards->GetUpgradeButtonInfo(7000).CanUpgrade);
    EXPECT_TRUE(cards->GetCards({}, {}, true, CardType::ship).empty());
    EXPECT_EQ(cards->GetCards({}, {}, true, CardType::hero, 6000).size(), 1u);

    // The first entry is the look without a skin, active because none was chosen; the second
    // belongs to the card. ASSERT stops the test before a wrong size is indexed.
    const std::vector<SkinnableItem> skins = cards->GetSkinnedItems(7000);
    ASSERT_EQ(skins.size(), 2u);
    EXPECT_TRUE(skins[0].NoSkinItem() && skins[0].IsActive);
    EXPECT_EQ(skins[1].ClassId(), 7000);
    EXPECT_EQ(cards->GetInfoAndUpgradeModel(6000, 0).Skins.size(), 2u);
    EXPECT_EQ(SkinsHelper::CardsClassIdsForHero(6000), std::vector<int32_t>{7000});
    const FormFragmentsModel form = cards->GetFragmentsFormModel(7000);
    ASSERT_EQ(form.FragmentedCards.size(), 5u);
    // Index 1 is fragment number 2, as the list counts from 0 and the fragments from 1. Two are
    // owned, so the second mark is lit as well.
    EXPECT_EQ(form.FragmentedCards[1].FragmentCode, SkinsHelper::GetFragmentsCode(7000, 2));
    EXPECT_TRUE(form.FragmentedCards[1].Fragments[1].Highlight);
}

TEST_F(PracticeScripts, ScreensHearOnceThatCardsHaveChanged) {
    int32_t told = 0;
    const Callback<void(const CardsInfoChangedSignal&)> count = [&](const CardsInfoChangedSignal&) { ++told; };
    game.signals.Subscribe<CardsInfoChangedSignal>(count);
    // Sends the model's changes as one signal. Own(3) touches five fragments, yet the listeners
    // should hear once, and a new level should not reach them at all.
    const auto change = [&] {
        ApplyChangesSignal signal;
        signal.Changes = game.model.GetChangesForView();
        game.signals.Fire(signal);
    };
    game.model.Set("user", "stats", "level", 5);
    change();
    EXPECT_EQ(told, 0);
    Own(3);
    change();
    EXPECT_EQ(told, 1);
}

TEST_F(PracticeScripts, ValuesLandsAndNewUnits) {
    LoggerOf<LuaFunctions> log(game.loggers);
    const auto request = New<MapObjectValueRequest>();
    request->ConfigSection = ConfigSections::items;
    request->Code = 40102;
    EXPECT_EQ((*LuaFunctions(scripts->lua, log).GetConfig(*request))["Hitpoints"].ToInt(), 2000);
    EXPECT_EQ(RearmAllAction::RearmAllCost()->Type, ResourceType::minerals);
    EXPECT_TRUE(UnlockersHelper().CheckUnitUnlocked(1001).Success);
    EXPECT_FALSE(UnlockersHelper().CheckUnitUnlocked(1099).Success);
    EXPECT_EQ(LandSkinsHelper().GetAsteroidSkinPrefabPath("any")->Environment, "mars");

    // Compares the whole answer as text, so an additional field would fail the test, too.
    const auto asks = [&] { return Json::Write(scripts->lua.CallFunction("zo.shouldAddUnitsToUpgradeSection", {})); };
    EXPECT_EQ(asks(), R"({"Result":false})");
    // Makes the world look like one that lacks this unit. The script then asks for the units to be
    // added, and the command puts the entry back with 1101; a null result means that it met no
    // error.
    game.model.RemoveKey("user", "upgrades", "1100", false);
    EXPECT_EQ(asks(), R"({"Result":true})");
    EXPECT_EQ(New<AddUnitsToUpgrade>()->ExecuteImmediate(), nullptr);
    EXPECT_EQ(game.model.Get("user", "upgrades", "1100"), 1101);
}

} // namespace
} // namespace orvanta
