#include "ui/profile/UIFormLoginInput.h"
#include "ui/settings/UIFormLanguageSelect.h"

#include "localisation/TestLocale.h"
#include "model/world/CostValueType.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

class NamesTest : public testing::Test {
    TestLocale _locale;
};

TEST_F(NamesTest, ANameHasOnlyWhatAllCanRead) {
    const Ref<UIFormLoginInput> form = New<UIFormLoginInput>();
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

TEST_F(NamesTest, TheLanguageOfTheDeviceComesFirst) {
    using Locales = std::vector<std::string>;
    const Locales all{"en", "ko", "fr", "de"};
    EXPECT_EQ(UIFormLanguageSelect::DeviceLanguageFirst(all, "fr"), (Locales{"fr", "en", "ko", "de"}));
    EXPECT_EQ(UIFormLanguageSelect::DeviceLanguageFirst(all, ""), all);
}

} // namespace
} // namespace orvanta
