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

OrderedMap<std::string, std::string> TextsOf(const std::string& language) { // of content/texts
    OrderedMap<std::string, std::string> texts;
    std::string all;
    for (const std::string& path : PracticeContent::TextFiles(Application::StreamingFolder(), language))
        all += PracticeFiles::Text(path) + "\n";
    for (const std::string& line : Strings::Split(all, '\n')) {
        const size_t sign = line.find(" = ");
        if (line.empty() || line.front() == '#' || sign == line.npos) continue;
        EXPECT_TRUE(texts.Add(line.substr(0, sign), line.substr(sign + 3))) << language << " has it twice: " << line;
    }
    return texts;
}

std::vector<std::string> Languages() { // whose texts the practice server hands out
    std::vector<std::string> languages;
    for (const Files::Entry& entry : Files::List(Application::StreamingFolder() + "/texts"))
        if (entry.Path.ends_with(".txt")) languages.push_back(std::filesystem::path(entry.Path).stem().string());
    return languages;
}

std::multiset<std::string>
MarksOf(std::string_view text) { // "{0", "#G", "##" and "\\n", in whatever order a language wants
    std::multiset<std::string> marks;
    for (size_t at = text.find_first_of("{#\\"); at != text.npos; at = text.find_first_of("{#\\", at + 2))
        marks.emplace(text.substr(at, 2));
    return marks;
}

TEST(Texts, EveryPlaceCanBeFilled) { // a lone brace would show the player a raw format
    TestLocale locale;
    const auto english = TextsOf("en");
    ASSERT_GT(english.Count(), 2000);
    for (const std::string& language : Languages()) {
        locale.Speak(language, {});
        for (const auto& [key, text] : TextsOf(language)) {
            EXPECT_TRUE(english.Contains(key)) << language << " " << key;
            const std::string shown = L10N::GetPluralized(text, {"1", "2", "3", "4"});
            EXPECT_EQ(shown.find_first_of("{}"), std::string::npos) << language << " " << key << " = " << shown;
        }
    }
}

TEST(Texts, EveryLanguageSaysAllThatEnglishSays) {
    const auto english = TextsOf("en");
    EXPECT_GE(Languages().size(), 3u);
    for (const std::string& language : Languages()) {
        const auto texts = TextsOf(language);
        for (const auto& [key, text] : english) {
            const std::string* translated = texts.Find(key);
            if (!translated)
                ADD_FAILURE() << language << " lacks " << key << " = " << text;
            else
                EXPECT_EQ(MarksOf(*translated), MarksOf(text)) << language << " " << key << " = " << *translated;
        }
    }
}

} // namespace
} // namespace orvanta
