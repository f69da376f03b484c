/*
 * Checks L10N through its public methods, from lookup and clean-up to plural words, error messages
 * and built-in texts. The fixture's TestLocale supplies the language and the few texts that a test
 * needs through Speak; a test that expects English results without calling it relies on the
 * fixture starting in English. L10N's state is static, so each Speak holds for the lines after it
 * and their order matters.
 */
#include "localisation/L10N.h"

#include "battle/combat/DeployHeroControlResult.h"
#include "config/Names.h"
#include "config/texts/BubblesStrings.h"
#include "engine/base/text/Strings.h"
#include "localisation/TestLocale.h"
#include "model/world/CrystalType.h"
#include "model/world/ResourceType.h"
#include "sync/records/SquadType.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using Texts = L10N::Texts;

class L10NTest : public testing::Test {
protected:
    static Ref<Dictionary> Error(const char* json) { return Json::Read(json).AsDictionary(); }
    TestLocale locale;
};

TEST_F(L10NTest, LookupFallsBackToBuiltInTexts) {
    locale.Speak("pl", {{"hello", "Cześć\\nwam"}, {"gold_genetive", "złota"}, {"empty", ""}, {"restart", ""}});
    EXPECT_EQ(L10N::GetLocalizedL10NInfo("hello"), "Cześć\nwam");
    EXPECT_EQ(L10N::GetLocalizedL10NInfo("gold", true), "złota");
    EXPECT_EQ(L10N::GetLocalizedL10NInfo("gold", false), "");
    EXPECT_EQ(L10N::GetLocalizedL10NInfo("gold", false, true), "gold");
    EXPECT_EQ(L10N::GetLocalizedL10NInfo("empty"), "");
    // The locale has this key with an empty text, which counts as missing, so the built-in one
    // steps in. Its wording is left open.
    EXPECT_NE(L10N::GetLocalizedL10NInfo("restart"), ""); // built in
    EXPECT_TRUE(L10N::Contains("hello"));
    EXPECT_FALSE(L10N::Contains("nothing"));
    EXPECT_EQ(L10N::GetLocalizedOrInputValue("No key, but a sentence"), "No key, but a sentence");
}

TEST_F(L10NTest, TheOldLanguageStaysUntilTheNewOneHasCome) {
    locale.Speak("en", {{"profile", "Profile"}});
    // The loaded texts stay English while the wanted language becomes Russian. GetL10NItem finds
    // nothing under "RU" and then takes the text under the upper-cased LoadedLocale, "EN".
    locale.game.config.LoadedLocale = "en";
    locale.manager.SetCurrentLocale("ru");
    EXPECT_EQ(L10N::GetLocalizedL10NInfo("profile"), "Profile");
}

TEST_F(L10NTest, TestServersShowMissingKeys) {
    locale.game.options.ForcedServerUrl = "http://127.0.0.1:5000";
    Feature::ResetIsItStageFlag();
    // A missing key shows itself, while an empty one has nothing to show and gives the marker of
    // Empty.
    EXPECT_EQ(L10N::GetLocalizedL10NInfo("nothing"), "nothing");
    EXPECT_EQ(L10N::GetLocalizedL10NInfo(""), "!!!!");
    EXPECT_EQ(L10N::GetLocalizedOrInputValue("No key, but a sentence"), "No key, but a sentence");
}

TEST_F(L10NTest, EnglishOrdinals) {
    // 112 gets "th" because of the 1 before its 2. In the last case the mark behind {0} waits for
    // its number, and the one between letters is dropped.
    const std::pair<const char*, const char*> cases[] = {{"Reach 21~ place", "Reach 21st place"},
                                                         {"11~, 112~, 3~, 42~, 10~", "11th, 112th, 3rd, 42nd, 10th"},
                                                         {"{0}~ and a~b", "{0}~ and ab"}};
    for (const auto& [text, clean] : cases) EXPECT_EQ(L10N::Clean(text), clean);
    // The mark can become "rd" only after 3 has filled the place.
    EXPECT_EQ(L10N::GetPluralized("{0}~ place", {"3"}), "3rd place");
    locale.Speak("ru", {});
    EXPECT_EQ(L10N::Clean("21~"), "21~");
}

TEST_F(L10NTest, PluralWords) {
    // The counts sit at the edges of the rules: in Russian 21 goes with 1, but 11 and 111 do not;
    // in Polish 21 is "many"; in French 0 goes with 1; in Arabic 100 is "other", yet 103 is "few"
    // again.
    const std::pair<const char*, std::vector<std::pair<int32_t, const char*>>> languages[] = {
        {"ru",
         {{1, "one"},
          {2, "few"},
          {5, "many"},
          {11, "many"},
          {12, "many"},
          {21, "one"},
          {22, "few"},
          {111, "many"},
          {0, "many"},
          {-1, "other"}}},
        {"pl", {{1, "one"}, {3, "few"}, {5, "many"}, {12, "many"}, {21, "many"}, {22, "few"}}},
        {"en", {{1, "one"}, {0, "few"}, {2, "few"}, {21, "few"}, {101, "few"}}},
        {"fr", {{0, "one"}, {1, "one"}, {2, "few"}, {21, "few"}}},
        {"ar", {{0, "few"}, {1, "one"}, {2, "few"}, {10, "few"}, {11, "many"}, {100, "other"}, {103, "few"}}},
        {"ja", {{1, "other"}, {5, "other"}}},
    };
    for (const auto& [language, cases] : languages) {
        locale.Speak(language, {});
        for (const auto& [count, word] : cases)
            EXPECT_EQ(L10N::ControlPluralWord(count, "one", "few", "many", "other"), word) << language << count;
        // A single form has to serve every language, even where the rule asks for one that is
        // empty here, such as "other" in Japanese.
        EXPECT_EQ(L10N::ControlPluralWord(7, "word", "", "", ""), "word") << language;
    }
    locale.Speak("ru", {});
    // -1 asks for "other", which is empty here, so "many" steps in.
    EXPECT_EQ(L10N::ControlPluralWord(-1, "one", "few", "many", ""), "many");
    locale.Speak("ar", {});
    EXPECT_EQ(L10N::ControlPluralWord(50, "day", "days", "", ""), "day");
}

// Places may use full-width digits and colons and other kinds of comma. A no-break space or a
// comma inside a number is grouping, so "1,001" takes the plural. A parameter that is no whole
// number, like "1.5", or that is missing, as for {7:pear,pears}, gives the first word without a
// number.
TEST_F(L10NTest, PluralPlacesInTexts) {
    struct Case {
        const char* text;
        Texts parameters;
        // With nullptr the result is left open, and the calls only have to return.
        const char *withNumbers, *wordsAlone;
    } cases[] = {
        {"{0:apple, apples} left", {"3"}, "3 apples left", "apples left"},
        {"{ ０ ： apple、apples}", {"1"}, "1 apple", "apple"},
        {"{0:apple,apples} for {1:coin,coins}", {"1\u00A0000", "1"}, "1\u00A0000 apples for 1 coin", "apples for coin"},
        {"{0:apple,apples}", {"1,001"}, "1,001 apples", "apples"},
        {"{0:apple,apples} {1}", {"1.5", "x"}, "apple x", "apple x"}, // no whole number
        {"{0:apple,apples} {7:pear,pears}", {"2"}, "2 apples pear", "apples pear"},
        {"{0} of {0}: {{all}}", {"5"}, "5 of 5: {all}", "5 of 5: {all}"},
        {"{0:a,b,c,d,e}", {"5"}, "5", "5"}, // too many forms: a plain place
        {"broken {0: and {5}", {"5"}, nullptr, nullptr},
    };
    for (auto& [text, parameters, withNumbers, wordsAlone] : cases) {
        // The parameters are passed by value, so the second call starts from the same ones as the
        // first.
        const std::string full = L10N::GetPluralized(text, parameters);
        const std::string words = L10N::GetPluralizedWithoutDigitalValue(text, parameters);
        if (withNumbers) EXPECT_EQ(full, withNumbers) << text;
        if (wordsAlone) EXPECT_EQ(words, wordsAlone) << text;
    }
}

TEST_F(L10NTest, RussianCounts) {
    locale.Speak("ru", {{"rtpl_uranium", "{0:уран, урана, урана}"}, {"units", "{0:юнит, юнита, юнитов}"}});
    EXPECT_EQ(L10N::Format("units", {"1"}), "1 юнит");
    EXPECT_EQ(L10N::Format("units", {"3"}), "3 юнита");
    EXPECT_EQ(L10N::Format("units", {"12"}), "12 юнитов");
    // The number is shown with a no-break space between its groups, and the word still follows the
    // whole 1500.
    EXPECT_EQ(L10N::GetPluralOfResorceTypeEnum(1500, ResourceType::uranium, false, false), "1\u00A0500 урана");
    EXPECT_EQ(L10N::GetPluralOfResorceTypeEnum(1, ResourceType::uranium, true, false), "уран");
    EXPECT_EQ(L10N::GetPluralOfResorceTypeEnum(1, ResourceType::gold_ore, false, false), "gold_ore");
    EXPECT_EQ(L10N::GetPluralOfCrystalTypeEnum(1, CrystalType::none, false, false), "none");
}

TEST_F(L10NTest, MirroredTexts) {
    for (const char* language : {"ar", "fa"}) {
        locale.Speak(language, {{"brackets", "{0{ و }1} {10{"}});
        EXPECT_EQ(L10N::GetLocalizedL10NInfo("brackets"), "{0} و {1} {10{");
        // In a mirrored place the number stands last and the forms run backwards from the colon,
        // so the first form is the one next to it. 5 therefore gets the far word of its place and
        // 1 the near one.
        EXPECT_EQ(L10N::GetPluralized("{أيام،يوم:0} و {ساعات،ساعة:1}", {"5", "1"}), "5 أيام و 1 ساعة");
        // The text is written the other way.
        EXPECT_EQ(L10N::GetPluralized("{0:يوم، أيام}", {"1"}), "1 يوم");
        EXPECT_TRUE(L10N::IsPluralizedFormat("{b, a:0}"));
    }
    locale.Speak("en", {});
    EXPECT_FALSE(L10N::IsPluralizedFormat("{b, a:0}"));
    EXPECT_EQ(L10N::Clean("{0{"), "{0{");
}

TEST_F(L10NTest, ParametersOnlyWhereTheyFit) {
    // "two" has two places for one parameter and stays unfilled. "gap" has as many places as
    // parameters and passes that count, but {5} asks for a sixth one, so the text comes back as it
    // was.
    locale.Speak("en", {{"one", "Hello {0}"}, {"two", "{0} of {0}"}, {"gap", "{0} {5}"}});
    EXPECT_EQ(L10N::GetLocalizedL10NInfoWithParams("one", {"Ann"}, false, false), "Hello Ann");
    EXPECT_EQ(L10N::GetLocalizedL10NInfoWithParams("two", {"5"}, false, false), "{0} of {0}");
    EXPECT_EQ(L10N::GetLocalizedL10NInfoWithParams("gap", {"5", "6"}, false, false), "{0} {5}");
}

TEST_F(L10NTest, NoTextRaises) { // they come from servers and other players, too
    // These pieces build broken places: braces without a partner, full-width signs, a number
    // beyond int32_t and a lone first byte of a two-byte UTF-8 character.
    constexpr std::string_view pieces[] = {"{", "}",  "{0",          ":", "：", ",", "،",
                                           "0", "９", "99999999999", " ", "~",  "я", "\xD8"};
    // The fixed seed gives the same texts on each run, so a failure can be repeated. The generator
    // runs on from one language to the next, which thus get different texts.
    std::mt19937 random(5);
    for (const char* language : {"en", "ar"}) {
        locale.Speak(language, {});
        for (int32_t round = 0; round < 20000; ++round) {
            std::string text;
            for (uint32_t length = random() % 12; length > 0; --length) text += pieces[random() % std::size(pieces)];
            // The random text is a parameter too, so stray braces also arrive through filled
            // places.
            EXPECT_NO_THROW(L10N::GetPluralizedWithoutDigitalValue(L10N::Clean(text), {"5", text})) << text;
        }
    }
}

TEST_F(L10NTest, ErrorsOfCommands) {
    locale.Speak("en", {{"err_aec_insufficient_resource_uranium", "{0} of {1} uranium"},
                        {"err_aec_insufficient_resource", "{0}: {1} of {2}"},
                        {"err_aec_insufficient_resource_format", "You have {0}, it takes {1}"},
                        {"crtpl_entity_fr", "{0:spark, sparks}"},
                        {"err_aec_cc_cannon_upgrade_level_mismatch", "has {0}, needs {1}"},
                        {"err_aec_obj_level_required", "{0} {1} ({2})"},
                        {"unit_77", "Wasp"},
                        {"err_aec_build_mineral_storage", "Build!"},
                        {"err_aec_limit_has_been_reached_minerals", "Upgrade!"},
                        {"err_aec_limit_has_been_reached_no_format", "Full"},
                        {"err_aec_too_early_to_finish", "Not yet"},
                        {"err_aec_bad_action", "Impossible"},
                        {"shop_sold_out", "Sold out"}});
    // With this empty map, the limit for minerals is answered by "Build!" and not by "Upgrade!".
    locale.game.LoadWorld(R"({"map": {}})");
    // Uranium has a text under its own key, entity_fr takes the general format with its plural
    // word, and wood has only its name to show. The third number of "Wasp 4 (0)" is not in the
    // record and appears as 0.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"code": "insufficient_resource", "name": "uranium", "required": 1500, "have": 200})",
         "200 of 1\u00A0500 uranium"},
        {R"({"code": "insufficient_resource", "name": "energy", "required": 5})", ""},
        {R"({"code": "insufficient_resource", "name": "entity_fr", "required": 5, "have": 2})",
         "You have 2 sparks, it takes 5"},
        {R"({"code": "insufficient_resource", "name": "wood", "required": 5, "have": 2})", "wood: 2 of 5"},
        {R"({"code": "cc cannon level mismatch", "expected": 5, "actual": 3})", "has 3, needs 5"},
        {R"({"code": "err_aec_obj_level_required", "objClassId": 77, "requiredLevel": 4})", "Wasp 4 (0)"},
        {R"({"code": "limit has been reached", "res": "minerals"})", "Build!"},
        {R"({"code": "limit has been reached", "res": "spice"})", "Full"},
        {R"({"code": "limit has been reached", "res": "wood"})", ""},
        {R"({"code": "bad action"})", "Impossible"},
        {R"({"code": "spaceport limit"})", ""},
        {R"({"code": "shop_sold_out"})", "Sold out"},
        {R"({"code": "too_early_to_finish", "expected": "soon"})", "Not yet"},
        {R"({"text": "no code"})", ""},
    };
    for (const auto& [error, message] : cases)
        EXPECT_EQ(L10N::FormatActionErrorMessage(*Error(error)), message) << error;
}

TEST_F(L10NTest, BuiltInTextsFollowTheLanguage) {
    using GlobalConstants::BubblesStrings;
    // The key of a member's name is a prefix and the name in its own case: sqtlv_open, dhcr_Fail.
    locale.Speak("de", {{BubblesStrings::Full.Key(), "Voll!"}, {"sqtlv_open", "Offen"}, {"dhcr_Fail", "Geht nicht"}});
    EXPECT_EQ(BubblesStrings::Full.Text(), "Voll!");
    EXPECT_EQ(L10N::GetLocalizedEnumTypeValueSquadType(SquadType::open), "Offen");
    EXPECT_EQ(L10N::GetLocalizedEnumTypeValueSquadType(SquadType::invite_only), "invite_only");
    // A value outside the enumeration comes back as its number.
    EXPECT_EQ(L10N::GetLocalizedEnumTypeValueSquadType(SquadType(9)), "9");
    EXPECT_EQ(L10N::GetLocalizedEnumDeployHeroControlResult(DeployHeroControlResult::Fail), "Geht nicht");
    locale.Speak("fr", {});
    // The text stays until there is another one.
    EXPECT_EQ(BubblesStrings::Full.Text(), "Voll!");
    // The built-in text outlives this test, so without a new one "Voll!" would stay for the tests
    // that follow in the same process.
    locale.Speak("en", {{BubblesStrings::Full.Key(), "Full!"}});
}

} // namespace
} // namespace orvanta
