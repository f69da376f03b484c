/*
 * Checks how a typed login name is filtered, with the built-in rule and with one from the locale,
 * and how the list of languages is ordered.
 */
#include "ui/profile/UIFormLoginInput.h"
#include "ui/settings/UIFormLanguageSelect.h"

#include "localisation/TestLocale.h"
#include "model/world/CostValueType.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

class NamesTest : public testing::Test {
protected:
    // gtest makes a new fixture for each test, so each has its own TestLocale.
    TestLocale _locale;
};

TEST_F(NamesTest, ANameHasOnlyWhatAllCanRead) {
    const Ref<UIFormLoginInput> form = New<UIFormLoginInput>();
    // The 20 letters from a to t are cut to 15 and end at o. When nothing can be kept, as with
    // "&&&", the name is refused and comes back as typed.
    const struct {
        const char *typed, *kept;
        bool isValid;
    } names[] = {{"Comet_7", "Comet_7", true},
                 {"Ann'\"/\\", "Ann", true},
                 {"\xD0\x90nn", "nn", true}, // a Cyrillic letter
                 {"abcdefghijklmnopqrst", "abcdefghijklmno", true},
                 {"&&&", "&&&", false},
                 {"", "", false}};
    for (const auto& name : names) {
        std::string kept;
        EXPECT_EQ(form->NameIsValid(name.typed, kept), name.isValid) << name.typed;
        EXPECT_EQ(kept, name.kept);
    }
}

// Each server says what its names may hold.
TEST_F(NamesTest, ANameMayHaveLettersOfAnyScript) {
    // The pattern names what is taken out: all but word characters and spaces, and the underscore
    // too. The space left at the end of the first name goes as well.
    _locale.Speak("en", {{"filter_login_name", "[^\\w ]|_"}});
    const Ref<UIFormLoginInput> form = New<UIFormLoginInput>();
    for (const auto& [typed, kept] : {std::pair("Hasty!! <bx</b ", "Hasty bxb"),
                                      {"\u0418\u0432\u0430\u043d 4", "\u0418\u0432\u0430\u043d 4"},
                                      {"\u0639\u0644\u064a_\u0660", "\u0639\u0644\u064a\u0660"}}) {
        std::string checked;
        EXPECT_TRUE(form->NameIsValid(typed, checked));
        EXPECT_EQ(checked, kept);
    }
}

TEST_F(NamesTest, TheLanguageOfTheDeviceComesFirst) {
    using Locales = std::vector<std::string>;
    const Locales all{"en", "ko", "fr", "de"};
    // Only the device's language moves; the others keep their order.
    EXPECT_EQ(UIFormLanguageSelect::DeviceLanguageFirst(all, "fr"), (Locales{"fr", "en", "ko", "de"}));
    EXPECT_EQ(UIFormLanguageSelect::DeviceLanguageFirst(all, ""), all);
}

} // namespace
} // namespace orvanta
