/*
 * Checks the wrapping and reversal of texts, the loading of fallback fonts and the lookup in a
 * LocalizationMap. Loading goes on while frames run, so the font test calls UiFrame until its
 * tasks are done. The current TextSettings are shared, so that test works on an object of its own
 * and puts the former one back.
 */
#include "localisation/RtlHelper.h"

#include "engine/base/text/Strings.h"
#include "engine/scene/assets/AssetCatalogue.h"
#include "engine/ui/UiTest.h"
#include "engine/ui/text/Text.h"
#include "localisation/ComicsLocalizers.h"
#include "localisation/LocaleFonts.h"

namespace orvanta {
namespace {

class RtlHelperTest : public UiTest {};

TEST_F(RtlHelperTest, WrapsAsTheStyleDoes) {
    auto& style = Make<Text>("Text", nullptr, {}, {100, 200});
    style.SetFontSize(20);
    EXPECT_EQ(RtlHelper::WordWrap("short", style), "short");
    const std::string wrapped = RtlHelper::WordWrap("some words that need\nmany lines to stand on", style);
    EXPECT_TRUE(wrapped.ends_with(" on\n")) << wrapped;
    EXPECT_GT(Strings::Split(wrapped, '\n').size(), 3u);
    // The break after "need" leaves no space behind, hence "needmany".
    EXPECT_EQ(Strings::Replace(wrapped, "\n", ""), "some words that needmany lines to stand on");
    EXPECT_EQ(style.GetText(), "");
}

TEST_F(RtlHelperTest, ReversedLettersStayWhole) {
    // "é" takes two bytes and the emoji four, so reversing single bytes would break both.
    EXPECT_EQ(RtlBlock::ReverseString("aé😀b"), "b😀éa");
    EXPECT_EQ(RtlBlock::ReverseString(""), "");
}

TEST_F(RtlHelperTest, FontsOfAllLanguagesShipWithTheProgram) {
    const Task<bool> ready = AssetCatalogue::Initialize().Wait();
    while (ready.IsPending()) UiFrame();
    const auto fonts = New<LocaleFonts>();
    const Handle<TextSettings> former = TextSettings::Current();
    TextSettings::SetCurrent(&NewObject<TextSettings>());
    // The second round loads into the same settings and must still find five fonts, not ten.
    for (int32_t time = 0; time < 2; ++time) {
        const Task<> loaded = fonts->LoadAll();
        // Files are read by workers, at their own pace.
        while (loaded.IsPending()) UiFrame();
        EXPECT_EQ(TextSettings::Current()->FallbackFonts.size(), 5u);
    }
    TextSettings::SetCurrent(former);
}

TEST_F(RtlHelperTest, StripsHaveTextsOfTheirOwn) {
    LocalizationMap map;
    // Of two entries with one key the first counts; a key without an entry comes back as the text.
    map.Map = {{"a", "first"}, {"a", "second"}};
    EXPECT_EQ(map.GetLocalizedText("a"), "first");
    EXPECT_EQ(map.GetLocalizedText("b"), "b");
}

} // namespace
} // namespace orvanta
