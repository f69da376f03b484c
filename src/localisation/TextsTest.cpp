/*
 * Reads the texts of the languages on offer and compares them with the English ones. TextsOf
 * gathers the lines of a language's files and the client's own preloader messages into one map.
 * The first test fills the places of each text; the second compares keys and marks. Failures name
 * the language and the key, so that the text can be found.
 */
#include "config/HintsStrings.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Application.h"
#include "engine/scene/Files.h"
#include "localisation/TestLocale.h"
#include "practice/PracticeContent.h"
#include "practice/PracticeFiles.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <set>

namespace orvanta {
namespace {

OrderedMap<std::string, std::string> TextsOf(const std::string& language) { // of content/texts, and the client's own
    OrderedMap<std::string, std::string> texts;
    std::string all;
    // The added break keeps the last line of one file apart from the first line of the next.
    for (const std::string& path : PracticeContent::TextFiles(Application::StreamingFolder(), language))
        all += PracticeFiles::Text(path) + "\n";
    for (const std::string& line : Strings::Split(all, '\n')) {
        // The first " = " divides key from text, so a text may hold another one. Lines without it
        // are skipped.
        const size_t sign = line.find(" = ");
        if (line.empty() || line.front() == '#' || sign == line.npos) continue;
        EXPECT_TRUE(texts.Add(line.substr(0, sign), line.substr(sign + 3))) << language << " has it twice: " << line;
    }
    if (const auto* own = GlobalConstants::HintsStrings::PreloaderMessages().Find(language))
        for (const auto& [key, text] : *own) texts.Add(key, text);
    return texts;
}

std::vector<std::string> Languages() { // whose texts the practice server hands out
    return PracticeContent::Languages(Application::StreamingFolder());
}

bool IsName(const std::string& key) { // of a language, which each tells of itself
    return key.starts_with("lang_");
}

std::multiset<std::string>
MarksOf(std::string_view text) { // "{0", "#G", "##" and "\\n", in whatever order a language wants
    std::multiset<std::string> marks;
    // Steps over both characters of a mark, so that "##" counts once: "#G{0}##" gives "#G", "{0"
    // and "##".
    for (size_t at = text.find_first_of("{#\\"); at != text.npos; at = text.find_first_of("{#\\", at + 2))
        marks.emplace(text.substr(at, 2));
    return marks;
}

TEST(Texts, EveryPlaceCanBeFilled) { // a lone brace would show the player a raw format
    TestLocale locale;
    const auto english = TextsOf("en");
    // With hardly any English texts the loops below would prove little, so the test stops here.
    ASSERT_GT(english.Count(), 2000);
    for (const std::string& language : Languages()) {
        // GetPluralized is not told the language, so the one being checked is published first.
        locale.Speak(language, {});
        for (const auto& [key, text] : TextsOf(language)) {
            EXPECT_TRUE(english.Contains(key) || IsName(key)) << language << " " << key;
            const std::string shown = L10N::GetPluralized(text, {"1", "2", "3", "4", "5"});
            EXPECT_EQ(shown.find_first_of("{}"), std::string::npos) << language << " " << key << " = " << shown;
        }
    }
}

// A language may begin with few texts and grow: the others show in English. These are complete, and stay so.
const std::set<std::string> complete{"ar", "en", "ru"};

TEST(Texts, EveryLanguageSaysWhatEnglishSays) {
    const auto english = TextsOf("en");
    std::set<std::string> met;
    for (const std::string& language : Languages()) {
        met.insert(language);
        const auto texts = TextsOf(language);
        EXPECT_TRUE(texts.Contains("lang_" + language)) << "The list of languages has no name for " << language;
        int32_t lacking = 0;
        for (const auto& [key, text] : english) {
            // English holds a name for itself that the other languages need not repeat.
            if (IsName(key)) continue;
            if (const std::string* translated = texts.Find(key))
                EXPECT_EQ(MarksOf(*translated), MarksOf(text)) << language << " " << key << " = " << *translated;
            else if (complete.contains(language))
                ADD_FAILURE() << language << " lacks " << key << " = " << text;
            else
                ++lacking;
        }
        if (lacking > 0) std::cout << language << " lacks " << lacking << " of " << english.Count() << " texts\n";
    }
    // A complete language whose files are gone would not be met in the loop, so it would raise no
    // failure there. Both sets are sorted, as includes requires.
    EXPECT_TRUE(std::ranges::includes(met, complete));
}

} // namespace
} // namespace orvanta
