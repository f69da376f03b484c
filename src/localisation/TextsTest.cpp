#include "engine/base/text/Strings.h"
#include "engine/scene/Application.h"
#include "engine/scene/Files.h"
#include "localisation/TestLocale.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

OrderedMap<std::string, std::string> TextsOf(const std::string& language) { // of content/texts
    OrderedMap<std::string, std::string> texts;
    const auto file = Files::Read(Application::StreamingFolder() + "/texts/" + language + ".txt");
    if (!file) return texts;
    for (const std::string& line : Strings::Split(std::string(file->begin(), file->end()), '\n')) {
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
