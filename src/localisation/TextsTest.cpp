#include "engine/base/text/Strings.h"
#include "engine/scene/Application.h"
#include "localisation/TestLocale.h"
#include "practice/PracticeContent.h"
#include "practice/PracticeFiles.h"

#include <gtest/gtest.h>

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

TEST(Texts, EveryPlaceCanBeFilled) { // a lone brace would show the player a raw format
    TestLocale locale;
    const auto english = TextsOf("en");
    ASSERT_GT(english.Count(), 2000);
    for (const char* language : {"en", "ru", "ar"}) {
        locale.Speak(language, {});
        for (const auto& [key, text] : TextsOf(language)) {
            EXPECT_TRUE(english.Contains(key)) << language << " " << key;
            const std::string shown = L10N::GetPluralized(text, {"1", "2", "3", "4"});
            EXPECT_EQ(shown.find_first_of("{}"), std::string::npos) << language << " " << key << " = " << shown;
        }
    }
}

} // namespace
} // namespace orvanta
