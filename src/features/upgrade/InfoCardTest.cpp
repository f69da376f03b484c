// Cards are filled here from a small configuration, in which all damage grows by the percents of the buff 1.
#include "config/ClassIds.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "config/texts/FormUtilityConstants.h"
#include "engine/base/text/Format.h"
#include "features/skins/WorldCardsHelper.h"
#include "features/upgrade/InfoUpgradeSetup.h"
#include "features/upgrade/InfoUpgradeSetupHelper.h"
#include "features/zerg/RuzozBaseHelper.h"
#include "features/zerg/ZergForgeBuffName.h"
#include "scripting/lua/LuaFunctions.h"
#include "scripting/lua/MapObjectValueSource.h"
#include "scripting/lua/TestScripts.h"
#include "ui/zerg/InfoItemData.h"

namespace orvanta {
namespace {

using S = ScalesSettingType;
using F = FieldsSetups;
using Helper = InfoUpgradeSetupHelper;

// Each level is its own entry, linked to its neighbours by UpgradeTo and UpgradeFrom, and codes
// from 10000 up stand under items, lower ones under units. Several entries lack a key on purpose:
// 102 has no BuildTime and no units to spawn, 10302 has the same number of hits per bullet as
// 10301, and 601 has negative damage because it repairs. Changing a number here moves the expected
// texts below.
constexpr std::string_view configs = R"({
    "items": {
        "10101": {"code": 10101, "class_id": 10100, "level": 1, "UpgradeTo": 10102, "Hitpoints": 400, "Damage": 20,
                  "AttackSpeed": 500, "AttackRange": 360, "SplashRadius": 39, "GroundTargets": true},
        "10102": {"code": 10102, "class_id": 10100, "level": 2, "UpgradeFrom": 10101, "Hitpoints": 500, "Damage": 30,
                  "AttackSpeed": 500, "AttackRange": 360, "MinAttackRange": 80, "SplashRadius": 40},
        "10201": {"code": 10201, "class_id": 10200, "level": 1, "UpgradeTo": 10202, "BulletItemCode": 402,
                  "PerkItemCode": 2001},
        "10202": {"code": 10202, "class_id": 10200, "level": 2, "UpgradeFrom": 10201, "BulletItemCode": 403},
        "10301": {"code": 10301, "class_id": 10300, "level": 1, "UpgradeTo": 10302, "BulletItemCode": 401},
        "10302": {"code": 10302, "class_id": 10300, "level": 2, "UpgradeFrom": 10301, "BulletItemCode": 402},
        "95101": {"code": 95101, "class_id": 95100, "level": 1, "recharge_time": 900}
    },
    "units": {
        "101": {"code": 101, "class_id": 100, "level": 1, "UpgradeTo": 102, "MoveSpeed": 300, "BuildTime": 90,
                "Resource": "gold_ore", "Cost": 40, "Hitpoints": 400, "SpawnOnDeathCode": 201, "SpawnOnDeathCount": 2},
        "102": {"code": 102, "class_id": 100, "level": 2, "UpgradeFrom": 101, "MoveSpeed": 280, "Hitpoints": 440},
        "201": {"code": 201, "class_id": 200, "level": 1, "Resource": "uranium", "Cost": 30, "Hitpoints": 100,
                "SpawnOnDeathCode": 301, "SpawnOnDeathCount": 3},
        "301": {"code": 301, "class_id": 300, "level": 1, "Hitpoints": 150},
        "401": {"code": 401, "class_id": 400, "level": 1, "AttacksBeforeDie": 3},
        "402": {"code": 402, "class_id": 400, "level": 2, "AttacksBeforeDie": 3},
        "403": {"code": 403, "class_id": 400, "level": 3, "AttacksBeforeDie": 4},
        "501": {"code": 501, "class_id": 500, "level": 1, "Damage": 20, "AttackSpeed": 500, "overheat_2_dmg": 100},
        "601": {"code": 601, "class_id": 600, "level": 1, "Damage": -20, "AttackSpeed": 500},
        "2001": {"code": 2001, "class_id": 2000, "level": 1, "UpgradeTo": 2002, "Damage": 60, "AttacksBeforeDie": 5,
                 "PerkCooldown": 60000, "SplashRadius": 80, "FreezeTime": 5000, "DamageIncrease": 50},
        "2002": {"code": 2002, "class_id": 2000, "level": 2, "UpgradeFrom": 2001, "Damage": 70, "AttacksBeforeDie": 5,
                 "PerkCooldown": 30000, "SplashRadius": 120, "FreezeTime": 5500, "DamageIncrease": 60},
        "3601": {"code": 3601, "class_id": 3600, "level": 1, "Damage": 30, "AttackSpeed": 1500, "min_as_limit": -3000,
                 "max_as_limit": 2000, "min_hp": 5, "max_hp": 12, "attack_speed": -150}
    }
})";

// Raw questions get the stored numbers and others the buffed ones, and the difference between the
// two is what a card can show as a bonus. The values go into a fresh table first, so global_config
// keeps its own numbers. The division rounds down: with a buff of 15, damage 20 becomes 23, and 30
// becomes 34 rather than 34.5. A zerg's damage from cell 1 is added after the percents.
constexpr std::string_view scripts = R"(
zo = {}
function zo.getMapObjectConfig(_, question)
    local values = {}
    for key, value in pairs(global_config[question.configSection][question.code]) do values[key] = value end
    for _, key in ipairs({ "Damage", "overheat_2_dmg" }) do
        if values[key] and not question.raw then
            values[key] = values[key] * (100 + model_get("buffs", "1", "value")) // 100
        end
    end
    return values
end
function zo.getZergConfig(_, question)
    local values = zo.getMapObjectConfig(_, question)
    if not question.raw then
        values.Damage = values.Damage + model_get("ruzoz_cells", "1", "dmg")
    end
    return values
end
function zo.getHeroesSkinsClassIds(_, question)
    return { AllSkinsClassIds = question.heroClassId == 6000 and { 31 } or {} }
end
)";

// A test names a row and a code. The row comes from the catalogue, the helper reads the levels and
// the scripted values and writes into that row, and the test then looks at the row. The test
// framework builds a new fixture for each test, so a buff or a changed row setting in these
// members starts afresh every time.
class InfoCardTest : public testing::Test {
protected:
    // The members are ready before this body runs, so the world is loaded after the scripts. It
    // has no buffs, and a test that wants one sets it itself.
    InfoCardTest() { game.LoadWorld(R"({"user": {}, "map": {}, "buffs": {}})"); }

    // The size of the code decides where its levels are looked for: 10101 and 95101 are taken as
    // buildings, 101 and 2001 as units. Current, next and top level all go into the setup, since
    // upgrade texts need the next one and the bars are measured against a maximum.
    Ref<Helper> HelperFor(int32_t code, bool info, bool remember = false) {
        const auto levels = code >= 10000 ? Helper::GetConfigsForBuildings(code) : Helper::GetConfigsForUnit(code);
        SetupParameters setup{.Info = info, .AllowToRememberCounterValues = remember};
        setup.CurrentObjectData = levels->Current;
        setup.NextLevelItemConfig = levels->Next;
        setup.MaxLevelItemConfig = levels->Max;
        return New<Helper>(std::move(setup), values, game.queries, worldCards, game.state, game.model);
    }
    // The result is the catalogue's own row and not a copy, so another filling of the same line
    // overwrites what an earlier reference shows. What a row remembers from one filling to the
    // next survives for the same reason.
    const LineScaleInfoData& Fill(S line, int32_t code, bool info, bool remember = false) {
        LineScaleInfoData* row = catalogue.Get(line);
        // A new helper is made for each filling, so a buff set between two calls is taken into
        // account by the second.
        HelperFor(code, info, remember)
            ->SetValuesToLineScaleInfoDataItems({row}, /*setupZergBuffParamsInstantly=*/true, nullptr);
        return *row;
    }
    std::string Fill(F field, int32_t code, bool info) {
        FieldInfoData* row = catalogue.Get(field);
        HelperFor(code, info)->SetValuesToFieldInfoDataItems({row});
        return row->CounterValue;
    }
    // This writes the very value that the script reads as its percents; 15 makes a damage of 20
    // count as 23.
    void Buff(int32_t percent) { game.model.Set("buffs", "1", "value", percent); }

    // The order of these members matters, because C++ initialises them as declared and each of the
    // next four is built from earlier ones: the scripts and the log need the game, the functions
    // need both, and the value source needs the functions.
    TestGame game{configs};
    TestScripts lua{game, scripts};
    LoggerOf<LuaFunctions> log{game.loggers};
    LuaFunctions functions{lua.lua, log};
    MapObjectValueSource values{functions};
    WorldCardsHelper worldCards;
    InfoUpgradeSetup catalogue;
};

TEST_F(InfoCardTest, BarsTellThisLevelWithItsBuffsOrWhatTheNextOneAdds) {
    Buff(15);
    // The unit of seconds is taken from the game's texts and put in place of {0}, so the expected
    // strings hold no wording of their own.
    const std::string_view second = GlobalConstants::FormUtilityConstants::s;
    // Info is the text for the level itself, with the buff as the bonus, and Upgrade the text with
    // the gain of the next level. For 10101 the info card compares 23 x 2 = 46 with 40 and tells
    // +6, while the upgrade card leaves the buff out and compares 30 x 2 = 60 with 40. Entries
    // without a next level, such as 501, show no gain on the upgrade card.
    const struct {
        S Line;
        int32_t Code;
        std::string_view Info, Upgrade;
    } cases[] = {
        {S::DamagePerSeconds, 10101, "40#G+6##", "40#G+20##"}, // 20 a shot, two shots a second
        {S::DamagePerShort, 10101, "20#G+3##", "20#G+10##"},
        {S::BoilerDamagePerSeconds, 501, "40 - 200#G+30##", "40 - 200"},
        {S::RepairsPerSecond, 601, "40#G+6##", "40"},
        {S::HitpointsBlue, 10101, "400", "400#G+100##"},
        {S::HitpointsBlueNew, 10101, "400", "400#Y+###Y100##"},
        {S::HitpointsBlue, 10102, "500", "500"},
        {S::LarvaProductionPerHour, 95101, "4", "4"},
        // 400 + 2 x 100 + 6 x 150, and then nobody comes out
        {S::RhinocerosHitpointsBlue, 101, "1\u00a0500", "1\u00a0500#R-1\u00a0060##"},
        {S::AirStrikeAndSpotDamage, 2001, "300#Y+###Y45##", "300#G+50##"},
        {S::DamageIncreaseInPercents, 2001, "50%", "50%#G+10%##"},
        {S::Duration, 2001, "5{0}", "5{0}#G+0.5{0}##"},
        {S::MapSensingRadius, 2001, "2", "2"},
        {S::PerkCooldown, 2001, "60{0}", "60#G-30{0}##"},
    };
    // Both cards fill the same row one after the other, so the second filling must leave nothing
    // of the first behind.
    for (const auto& each : cases) {
        SCOPED_TRACE(testing::Message() << int32_t(each.Line) << " of " << each.Code);
        EXPECT_EQ(Fill(each.Line, each.Code, /*info=*/true).CounterTextValue, Format(each.Info, second));
        EXPECT_EQ(Fill(each.Line, each.Code, /*info=*/false).CounterTextValue, Format(each.Upgrade, second));
    }
    const LineScaleInfoData& cooldown = Fill(S::PerkCooldown, 2001, /*info=*/false);
    // The longest wait leaves the bar empty.
    EXPECT_EQ(cooldown.CounterValue, 0);
    // For a cooldown less is better, so the scale is turned round: 60 seconds, the longest, counts
    // as 0, and the 30 seconds of the top level reach the full length.
    EXPECT_EQ(cooldown.CounterNextValue, cooldown.MaxCounterValue);
}

TEST_F(InfoCardTest, OnlyWhatALevelChangesFillsABar) {
    EXPECT_GT(Fill(S::HitpointsBlue, 10101, /*info=*/true).MaxCounterValue, 0);
    // Level 2 is the top, and its 70 damage times 5 strikes gives 350. No buff is set in this
    // test.
    EXPECT_EQ(Fill(S::AirStrikeAndSpotDamage, 2002, /*info=*/true).MaxCounterValue, 350);
    // The targets are those of the tower's bullet.
    EXPECT_EQ(Fill(S::TargetsCount, 10302, /*info=*/true).MaxCounterValue, 0);
    // Tower 10201 fires bullet 402 with 3 hits and its next level fires 403 with 4, so the scale
    // ends at 4. The levels of 10302 fire 401 and 402, both with 3 hits, and a value that stays
    // the same gets a maximum of 0.
    EXPECT_EQ(Fill(S::TargetsCount, 10201, /*info=*/true).MaxCounterValue, 4);
}

TEST_F(InfoCardTest, APriceShowsWhatItIsPaidWith) {
    using Icon = LineScaleInfoData::IconType;
    // The icon follows the Resource of the unit's configuration: gold_ore for 101 and uranium for
    // 201.
    for (const auto& [code, icon] : {std::pair{101, Icon::GoldOre}, {201, Icon::Uranium}})
        EXPECT_EQ(Fill(S::Cost, code, /*info=*/true).Icon, icon) << code;
}

// Building 10201 names a bullet and a perk item, and 10101 names neither. The same row is filled
// twice, so the second filling also has to take back the hidden state that the first one set.
TEST_F(InfoCardTest, OnlyACannonWithItsModuleSlowsEnemies) {
    EXPECT_TRUE(Fill(S::SpiderModuleSpeedDecreaseAfterDeathPhaserCannon, 10101, /*info=*/true).Hidden);
    EXPECT_FALSE(Fill(S::SpiderModuleSpeedDecreaseAfterDeathPhaserCannon, 10201, /*info=*/true).Hidden);
}

TEST_F(InfoCardTest, SomePercentsAreStoredAsHundredths) {
    // The setting belongs to the row and not to the configuration: the stored 50 that reads as 50%
    // in the table of bars above is divided by 100 here and reads as 0.5%.
    catalogue.Get(S::DamageIncreaseInPercents)->UniqType =
        LineScaleInfoData::LineScaleUniq::FieldValueInPercentsMultipliedBy100;
    EXPECT_EQ(Fill(S::DamageIncreaseInPercents, 2001, /*info=*/true).CounterTextValue, "0.5%");
}

TEST_F(InfoCardTest, FieldsTellRangesTargetsAndTimes) {
    using Texts = GlobalConstants::FormBuildingUpgradeConstants;
    // Ranges are stored in units of which 40 make a cell, so 360 is told as 9.
    EXPECT_EQ(Fill(F::Range, 10101, true), "9");
    // A minimum range turns the text into an interval: 80 / 40 = 2 up to 360 / 40 = 9.
    EXPECT_EQ(Fill(F::Range, 10102, true), "2 - 9");
    // Less than a cell is no splash.
    EXPECT_EQ(Fill(F::DamageType, 10101, true), Texts::SingleText.Text());
    // The radius of 40 is exactly one cell and already counts as splash, while the 39 of level 1
    // does not.
    EXPECT_EQ(Fill(F::DamageType, 10102, true), Texts::SplashText.Text());
    EXPECT_EQ(Fill(F::Targets, 10101, true), Texts::GroundText.Text());
    EXPECT_EQ(Fill(F::FavoriteTarget, 10101, true), Texts::AnyText.Text());
    // The next level moves at 280 instead of 300, and a loss is shown in red.
    EXPECT_EQ(Fill(F::MovementSpeed, 101, false), "300#R-20##");
    // Unit 102 has no BuildTime, so the field gets an empty text and is also switched off.
    EXPECT_EQ(Fill(F::TrainingTime, 102, true), "");
    EXPECT_FALSE(catalogue.Get(F::TrainingTime)->Visible);
}

TEST_F(InfoCardTest, AChangeSinceTheRememberedFillingShowsInOrange) {
    // The first filling is allowed to remember, and stores 40 as the value that later ones are
    // compared with.
    EXPECT_EQ(Fill(S::DamagePerSeconds, 10101, true, /*remember=*/true).CounterTextValue, "40");
    Buff(15);
    // This filling does not ask to remember, yet it still compares with the 40 stored before: 46 -
    // 40 = 6, in orange instead of the green of a buff.
    EXPECT_EQ(Fill(S::DamagePerSeconds, 10101, true).CounterTextValue, "40#O+6##");
    // Once the memory is cleared, the same 6 is measured against the unbuffed value again and
    // returns to green.
    catalogue.Get(S::DamagePerSeconds)->ClearRememberCountersValues();
    EXPECT_EQ(Fill(S::DamagePerSeconds, 10101, true).CounterTextValue, "40#G+6##");
}

TEST_F(InfoCardTest, ABarLeavesRoomForTheLargestChangeOfTheForge) {
    using enum ZergForgeBuffName;
    // The limits are asked for by class, 3600, and come from the configuration of its level 3601.
    EXPECT_EQ(Helper::GetZergPropertyChangeLimit(3600, as), (Int2{-3000, 2000}));
    EXPECT_EQ(Helper::UnitHPChangeInterval(3600), (Int2{5, 12}));
    EXPECT_EQ(Helper::UnitAttackSpeedChangeInterval(3600), -150);
    LineScaleInfoData bar;
    // A bare row is enough here, as the property name tells which value is to be corrected.
    bar.ConfigPropertyName = "AttackSpeed";
    // The buffs add 20 %.
    EXPECT_EQ(HelperFor(3601, /*info=*/true)->CorrectValuesByZergBuffs(bar, as), 1800);
}

// The placed zerg has its changes in cell 1 of the world: 6 more damage, attack speed changed by
// -500 and wall damage by 150. The text keeps the unchanged value, and the change travels apart
// from it in CounterBuffValue.
TEST_F(InfoCardTest, APlacedZergTellsWhatTheForgeHasChanged) {
    game.LoadWorld(R"({"user": {}, "map": {}, "buffs": {}, "ruzoz_cells": {
        "1": {"unit_class": 3600, "dmg": 6, "as": -500, "wall_x": 150}}})");
    RuzozBaseHelper cells;
    // The holders are filled before the item is made, so that it can find the cells and the
    // catalogue from its first moment.
    StaticDependenciesHolder::RuzozBaseHelper = cells;
    StaticDependenciesHolder::InfoUpgradeSetup = catalogue;
    const auto zerg = New<InfoItemData>(InfoItemData::Options{.Code = 3601, .CellId = 1});
    Helper::SetupParameters setup = zerg->InfoSetupData.GetSetupParameters();
    const auto helper = New<Helper>(setup, values, game.queries, worldCards, game.state, game.model);
    // Change is the difference to show and Changed the resulting value. Speed changes are
    // hundredths of a percent: -500 is 5 % off 1500, which leaves 1425. Damage per second goes
    // from 30 / 1.5 = 20 to 36 / 1.5 = 24, so its change is 4, while its Changed is still the 36
    // of one strike. Wall damage adds 150 hundredths to a factor of 1 and gives 2.5.
    const struct {
        S Line;
        std::string_view Text;
        int32_t Change;
        float Changed;
    } cases[] = {
        {S::ZergDamagePerShort, "30", 6, 36},
        {S::ZergDamagePerSeconds, "20", 4, 36},         // a strike takes a second and a half
        {S::ZergAttackSpeed, "1\u00a0500", -500, 1425}, // five percent less
        {S::WallDamage, "<size=80%>X</size>1", 150, 2.5f},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.Text);
        const Ref<LineScaleInfoData> line = catalogue.Get(each.Line);
        helper->SetValuesToLineScaleInfoDataItems({line}, /*setupZergBuffParamsInstantly=*/true, nullptr);
        EXPECT_EQ(line->CounterTextValue, each.Text);
        // The lines below look inside the value, so the test has to stop here if there is none.
        ASSERT_TRUE(line->CounterBuffValue);
        EXPECT_EQ(line->CounterBuffValue->Value, each.Change);
        EXPECT_EQ(line->CounterBuffValue->FinalBuffValue, each.Changed);
    }
    // The holders are static and outlive this test, so they must not carry its objects on into
    // others.
    StaticDependenciesHolder::RuzozBaseHelper.Clear();
    StaticDependenciesHolder::InfoUpgradeSetup.Clear();
}

TEST_F(InfoCardTest, AFieldTakesThePlaceOfAnother) {
    Info::Fields fields{catalogue.Get(F::Range), catalogue.Get(F::Targets)};
    // The list begins as Range, Targets. A field that is found is replaced where it stands, so
    // RangeLength comes first.
    catalogue.ReplaceFieldInfoOrAdd(fields, F::Range, F::RangeLength);
    // Cooldown is not in the list, so SkinRare goes to its end.
    catalogue.ReplaceFieldInfoOrAdd(fields, F::Cooldown, F::SkinRare);
    // Replacing by None changes nothing: Targets stays where it was.
    catalogue.ReplaceFieldInfoOrAdd(fields, F::Targets, F::None);
    EXPECT_EQ(fields,
              (Info::Fields{catalogue.Get(F::RangeLength), catalogue.Get(F::Targets), catalogue.Get(F::SkinRare)}));
}

TEST_F(InfoCardTest, ABuildingThatOnlyTheConfigurationKnowsHasTheCardOfItsKind) {
    // Class 1 has no card of its own, so the kind in classes decides, together with the resource
    // for collectors and storages. The last case is also a tower, but its class 10400 has a card,
    // and that one goes before the general tower card 10300.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"class_id": 1, "classes": ["building", "tower"]})", "10300info"},
        {R"({"class_id": 1, "classes": ["bomb", "bomb_new"]})", "12100info"},
        {R"({"class_id": 1, "classes": ["collector"], "Resource": "minerals"})", "30300info"},
        {R"({"class_id": 1, "classes": ["storage"], "Resource": "uranium"})", "30200info"},
        {R"({"class_id": 1, "classes": ["hero_drone"], "battle_class_name": "Unit"})", "hero_droneinfo"},
        {R"({"class_id": 10400, "classes": ["tower"]})", "10400info"}};
    for (const auto& [config, key] : cases)
        EXPECT_EQ(catalogue.FindByConfig(Json::Read(config).AsDictionary(), /*info=*/true, false, false),
                  catalogue.Find(key))
            << config;
}

TEST_F(InfoCardTest, TheCatalogueHasItsCardsAndSharesTheirRows) {
    EXPECT_TRUE(catalogue.Find("10100info"));
    // The number counts every card, so adding or dropping one anywhere in the catalogue has to be
    // followed here.
    EXPECT_EQ(catalogue.ClassesInfo.size(), 252u);
    for (const char* key : {"80100info", "80100", "50100", "5000info", "40100CcCannoninfo", "45200SquadCannon",
                            "Tankinfo", "RagePerk", "1590", "3750"})
        EXPECT_TRUE(catalogue.Find(key)) << key;
    // The info card and the upgrade card have separate keys, and a class may have just one of
    // them: 50100 exists without its info card, and 5000info without its upgrade card.
    for (const char* key : {"50100info", "5000", "7000"}) EXPECT_FALSE(catalogue.Find(key)) << key;

    // Holding the old card keeps it alive through the rebuilding, so its address cannot be reused
    // and the comparison of addresses means something.
    const Ref<Info> before(catalogue.Find("10100"));
    catalogue.ReinitializeClassesInfo();
    const Info& after = *catalogue.Find("10100");
    EXPECT_NE(before.get(), &after);
    // The cards are new but refer to the same rows, so what a row remembers is not lost when the
    // catalogue is rebuilt.
    EXPECT_EQ(before->LineScaleInfoDataList, after.LineScaleInfoDataList);

    EXPECT_TRUE(catalogue.Find("1350")->DontShowUpgradeButton);
    EXPECT_FALSE(catalogue.Find("1350info")->DontShowUpgradeButton);
    // The script gives skins to hero class 6000 alone, so 6100 gets no list.
    EXPECT_EQ(catalogue.Find("6000info")->ScrollType, Info::InfoScroll::HeroSkins);
    EXPECT_EQ(catalogue.Find("6100info")->ScrollType, Info::InfoScroll::None);
}

} // namespace
} // namespace orvanta
