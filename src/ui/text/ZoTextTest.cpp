/*
 * Checks ZoText from the outside: most tests set a raw text and compare the markup that comes out,
 * under a chosen locale, server clock, grey state or font style. Time is moved by setting the
 * server clock and running UI frames, so no test waits for real seconds. Two groups at the end
 * need no text element: one feeds strings straight to PrepareRtlText, the other checks the size
 * and number helpers of the forms. Tests that change the saved locale or the static event undo
 * this before they end.
 */
#include "ui/text/ZoText.h"

#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/Job.h"
#include "engine/ui/UiTest.h"
#include "engine/ui/text/TextMarkup.h"
#include "localisation/TestLocale.h"
#include "platform/account/UserInfo.h"
#include "sync/queue/SyncQueue.h"
#include "ui/forms/FormUtility.h"
#include "ui/text/AsTyped.h"
#include "ui/text/RtlText.h"

namespace orvanta {
namespace {

class ZoTextTest : public UiTest {
protected:
    ZoText& text = Make<ZoText>("Label", nullptr, {}, {400, 60});
    // Returns the converted markup, not the raw text, so the expectations below are written in the
    // engine's tags.
    std::string Shown(std::string_view raw) {
        text.SetText(raw);
        return text.GetText();
    }
};

} // namespace

// Each pair holds the raw text and its result. One letter after # is taken as the colour, so
// "#Gone##" leaves "one", and an unknown letter such as X gives white. A span without its ## stays
// as written, and a moment without a number disappears. A golden span gets the gradient tag only
// among other words; as the whole text it comes out bare.
TEST_F(ZoTextTest, MarkupBecomesTags) {
    const std::pair<const char*, const char*> cases[] = {
        {"plain", "plain"},
        {"#Rred## and #Gone##", "<color=#FF7A66FF>red</color> and <color=#8CEB62FF>one</color>"},
        {"#Bout #Rin## out##", "<color=#47A3FFFF>out <color=#FF7A66FF>in</color> out</color>"},
        {"#Xodd##", "<color=#FFFFFFFF>odd</color>"},
        {"<color=#FF0000>old</color> #Ynew##", "<color=#FF0000>old</color> <color=#FFC600FF>new</color>"},
        {"no end #R here", "no end #R here"},
        {"##", "##"},
        {"<sprite=time> <sprite=a>", "<sprite name=time> <sprite=a>"},
        {"wait [t]", "wait "},
        {"caf\u00B4e", "cafe"},
        {"#@abc##gone", "gone"},
        {"all #&gold## here", "all <gradient=GoldenPass>gold</gradient> here"},
        {"#&gold##", "gold"}};
    for (const auto& [raw, shown] : cases) EXPECT_EQ(Shown(raw), shown) << raw;
    EXPECT_EQ(ZoText::RemoveColorTags("#Bout #Rin## out## #O"), "out in out #O");
}

TEST_F(ZoTextTest, NobodyDecoratesWhatOthersRead) {
    const std::string rude = "<size=300 >LOOK</size> #Rred## #&gold## 90[t] <sprite=time> 1 < 2";
    ParsedText seen;
    // SetText has already gone over the text for the game's markup, and ParseMarkup now reads the
    // engine's tags. The letters equal the input only if neither step took some of them as markup.
    ParseMarkup(Shown(AsTyped(rude)), /*tags=*/true, seen);
    std::string letters;
    // The cast to char loses nothing as long as the sample stays plain ASCII.
    for (const TextItem& item : seen.Items) letters += char(item.Character);
    EXPECT_EQ(letters, rude);
    EXPECT_EQ(seen.Spans.size(), 1u);
}

TEST_F(ZoTextTest, ArabicTextsKnowTheSameMarkup) {
    TestLocale locale;
    locale.manager.UpdateCurrentUserLocale("ar");
    // One-letter units make the order easy to check: 90 seconds is 1m 30s, stored back to front as
    // s, 0, 3, a no-break space, m, 1.
    locale.Speak("ar", {{"fu_m", "m"}, {"fu_s", "s"}});
    // The text is set from the right.
    EXPECT_EQ(Shown("90[t]"), "s\u0660\u0663\u00A0m\u0661");
    // The digits of 12 are swapped and become Arabic, while the 1 in the sprite's name stays,
    // since a changed name would no longer find the picture.
    EXPECT_EQ(Shown("<sprite=place_1> #R12##"), "<sprite name=place_1> <color=#FF7A66FF>\u0662\u0661</color>");
    EXPECT_TRUE(text.RightToLeft());
    // The locale alone does not decide the direction: this Latin sentence keeps its order and its
    // digits, and the element turns back to left to right.
    EXPECT_EQ(Shown("Not translated: 12 <sprite=place_1>"), "Not translated: 12 <sprite name=place_1>");
    EXPECT_FALSE(text.RightToLeft());
    text.SetIgnoreRTL(true);
    EXPECT_EQ(Shown("90[t]"), "1m 30s");
    EXPECT_FALSE(text.RightToLeft());
    // The chosen locale must not stay in the preferences after the test.
    locale.prefs.DeleteKey(UserInfo::LOCALE_SET_KEY);
}

TEST_F(ZoTextTest, AMomentCountsDownAndIsToldWhenItHasCome) {
    SceneObject::Create("jobs").AddComponent<JobManager>();
    JobManager::instance();
    TestLocale locale;
    locale.Speak("en", {{"fu_s", "s"}});
    ServerClock& clock = *StaticDependenciesHolder::SyncQueue;
    // The clock is set in milliseconds but the markup counts seconds, so the moment 1700000003
    // lies 3 seconds ahead.
    clock.UpdateServerTimeTESTONLY(1700000000000);
    int32_t left = 0, past = 0;
    text.TimeRemain.Add([&](int32_t seconds) { left = seconds; });
    // The event is static and shared by all texts, so the handler counts only calls that concern
    // this one.
    ZoText::TimeBecameInThePast.Add([&](ZoText& one) { past += &one == &text; });
    text.TimeFormat = TimeFormatType::DHMSFirstTwoValuesNoZerosIncludeSeconds;
    // The first ## closes the moment and the second the colour, which is why four signs stand at
    // the end.
    EXPECT_EQ(Shown("Ready #B#@1700000003####"), "Ready <color=#47A3FFFF>in 3s</color>");
    EXPECT_EQ(left, 3);
    text.TimeFormat = TimeFormatType::DHMSFirstTwoValuesNoZeros; // The last minute is told in seconds all the same.
    // The raw text has not changed, so SetText would do nothing; UpdateText converts it again with
    // the new format.
    text.UpdateText(false);
    EXPECT_EQ(text.GetText(), "Ready <color=#47A3FFFF>in 3s</color>");

    clock.UpdateServerTimeTESTONLY(1700000002000);
    // Nothing sets the text here. The frames give it the chance to renew itself, and 1700000003
    // less 1700000002 leaves 1 second.
    for (int32_t i = 0; i < 60; ++i) UiFrame();
    EXPECT_EQ(text.GetText(), "Ready <color=#47A3FFFF>in 1s</color>");
    EXPECT_EQ(past, 0);
    clock.UpdateServerTimeTESTONLY(1700000005000);
    for (int32_t i = 0; i < 60; ++i) UiFrame();
    EXPECT_EQ(text.GetText(), "Ready <color=#47A3FFFF>2s ago</color>");
    EXPECT_GE(past, 1);
    // The check above allows more than one call, so the count starts again for the exact checks
    // that follow.
    past = 0;
    text.SetText("#@1700000009##"); // The past moment that was about to be told no longer counts.
    for (int32_t i = 0; i < 5; ++i) UiFrame();
    EXPECT_EQ(past, 0);
    text.SetText("Ready #B#@1700000003####");
    UiFrame();
    UiFrame();
    EXPECT_EQ(past, 1); // A moment that has passed already is told at once.
    // The new strings apply at once, without another SetText. The moment is past, so the second
    // one is used, and as it has no {0} the duration is left out.
    text.SetTimeStrings("{0} to go", "over");
    EXPECT_EQ(text.GetText(), "Ready <color=#47A3FFFF>over</color>");
    // The handler refers to local variables of this test, while the static event lives on.
    ZoText::TimeBecameInThePast.Clear();
}

TEST_F(ZoTextTest, HostileTextChangesNothingButItself) {
    const auto many = [](std::string_view piece, int32_t times) {
        std::string all;
        for (int32_t i = 0; i < times; ++i) all += piece;
        return all;
    };
    ZoText& neighbour = Make<ZoText>("Neighbour", nullptr, {0, 100}, {400, 60});
    neighbour.SetText("#RLevel## <sprite=time> 5");
    // Measured before the first raw text is set, so that a later difference must come from one of
    // them.
    const Vector2 size{neighbour.PreferredWidth(), neighbour.PreferredHeight()};
    const std::string shown = neighbour.GetText();
    // The inputs cover spans left open, closed too often or nested a thousand deep, tags with huge
    // or non-numeric values, bytes that are not UTF-8, and numbers beyond 32 bits.
    for (const std::string& raw :
         {std::string("#####"), std::string("#R####"), std::string("{0}{1}%s%n"), many("#R", 3000), many("##1", 2000),
          many("#Ra", 1000) + many("##", 1000), many("<size=200%><b>", 2000), std::string("<sprite=>"),
          std::string("<size=99999999>A</size><space=1e30em><rotate=nan><indent=-1e9em><gradient=x><sprite name=x>"),
          std::string("</color></size>\u202E\u200F"), std::string("#@99999999999999##x"),
          std::string("#@-2147483648##"), std::string("\xFF\xFE#R\xC0##"), std::string("999999999999999[t]")}) {
        text.SetText(raw);
        UiFrame();
        EXPECT_EQ(text.UnformattedText(), raw);
        // This also fails for an infinite or NaN size, since neither compares as less than the
        // limit.
        EXPECT_LT(text.PreferredWidth() + text.PreferredHeight(), 1e8f) << raw.substr(0, 40);
        EXPECT_EQ((Vector2{neighbour.PreferredWidth(), neighbour.PreferredHeight()}), size);
        EXPECT_EQ(neighbour.GetText(), shown);
    }
    // The streamed part is evaluated only when the check fails, so front() is never called on an
    // empty list.
    EXPECT_TRUE(log.Lines.empty()) << log.Lines.front();
}

TEST_F(ZoTextTest, GreyTextsLoseTheirColoursAndFindThemAgain) {
    const Color own = text.GetColor();
    text.SetText("#Rred## <sprite=time>");
    // Turning grey converts the raw text again: the colour tags go, as CanColorByTagsOnGrayscale
    // is false by default, and the sprite name gets the ending _grayscale.
    text.SetGrayScale(true);
    EXPECT_EQ(text.GetText(), "red <sprite name=time_grayscale>");
    EXPECT_FALSE(text.GetColor() == own);
    text.SetGrayScale(false);
    EXPECT_EQ(text.GetText(), "<color=#FF7A66FF>red</color> <sprite name=time>");
    EXPECT_EQ(text.GetColor(), own);
    // A colour set by hand has to survive the way to grey and back as well, not only the one the
    // text began with.
    text.SetColor({0, 1, 0, 1});
    text.SetGrayScale(true);
    text.SetGrayScale(false);
    EXPECT_EQ(text.GetColor(), (Color{0, 1, 0, 1}));
}

TEST_F(ZoTextTest, AStyleGivesFontSizeAndMaterialByTheSizeInUse) {
    ZoFontStyle& style = NewObject<ZoFontStyle>();
    ZoFontBestFitTable& table = NewObject<ZoFontBestFitTable>();
    const Handle<Material> thin = Resources::Load<Material>("Text/Outline"),
                           thick = Resources::Load<Material>("Text/Shadow");
    // GetMap picks the smallest entry that is not below the asked size: 24.5 gives 40, 12 gives
    // 20, and 41 is above them all and gives null.
    table.SizeToPresetMaps = {{40, thick, {}, {}}, {20, thin, {}, {}}};
    EXPECT_EQ(table.GetMap(24.5f)->size, 40);
    EXPECT_EQ(table.GetMap(12)->size, 20);
    EXPECT_EQ(table.GetMap(41), nullptr);
    style.FontSize = 18;
    style.Outline = true;
    // There is no outline without its material.
    EXPECT_FALSE(style.outlineEnabled());
    style.OutlinePreset = thick;
    style.fontBestFitTable = &table;
    // Setting the style uses its own outline preset, even though the table has a closer entry for
    // size 18.
    text.SetZoFontStyle(&style);
    EXPECT_EQ(text.FontSize(), 18);
    EXPECT_EQ(text.GetMaterial(), thick);
    // Only this call consults the table: 18 falls to the entry for 20, so the material changes
    // from thick to thin.
    text.ControlMaterialPresetsByFontSize(18);
    EXPECT_EQ(text.GetMaterial(), thin);
    text.SetAlignment(TextAnchor::LowerRight);
    EXPECT_EQ(text.Alignment(), TextAlignment::LowerRight);
    EXPECT_EQ(text.Anchor(), TextAnchor::LowerRight);
}

TEST(RtlText, LatinRunsAreTurnedAndTagsAreNot) {
    // What is set from the right: numbers and Latin words read backwards, Arabic in its own order.
    const std::pair<const char*, const char*> cases[] = {
        {"abc 12", "21\u00A0cba"},
        {"\u0621 12 (3/5), 1 250", "\u0621 21 )5/3(, 052\u00A01"},
        {"\u0621 #G12## #M13## #W14## \u0621", "\u0621 #G21## #M31## #W41## \u0621"},
        {"\u0621 #R25##/100", "\u0621 001/#R52##"},
        {"12.7 \u0621/31.6 \u0621", "7.21 \u0621/6.13 \u0621"},
        {"<size=125%>12</size>/25", "52/<size=125%>21</size>"},
        {"660#G+100##", "066\u00A0#G001+##"},
        {"<color=#B01234>\u0621</color> C4, \u0621", "<color=#B01234>\u0621</color> 4C, \u0621"}};
    // Markup stays around its own digits while the parts change places: "#R25##/100" becomes
    // "001/#R52##". Numbers inside tags, such as 125%, are not turned. A space within a Latin run
    // becomes a no-break space, which keeps the run on one line.
    for (const auto& [written, set] : cases) EXPECT_EQ(PrepareRtlText(written, DigitShape::Latin), set) << written;
    // The digits of names stay, those of amounts become Arabic, and what ends the sentence stands at its end.
    const std::pair<const char*, const char*> arabic[] = {
        {"\u0621 C4 15.", "\u0621 \u0665\u0661\u00A04C."},
        {"\u0621 First Light \u0621", "\u0621 thgiL\u00A0tsriF \u0621"},
        {"\u0621 Pilot 4547!", "\u0621 7454\u00A0toliP!"},
        {"\u0621 Pilot 4547.", "\u0621 7454\u00A0toliP."},
        {"\u0621 x3, 12 000.", "\u0621 \u0660\u0660\u0660\u00A0\u0662\u0661\u00A0,\u0663x."}};
    // In "C4 15." the 4 stays Latin as part of a name, but 15 counts as an amount and becomes
    // Arabic. The number after "Pilot" belongs to the name and is only turned.
    for (const auto& [written, set] : arabic) EXPECT_EQ(PrepareRtlText(written, DigitShape::Arabic), set) << written;
    // Persian has digits of its own, so 15 is looked for as U+06F5 and U+06F1, five before one.
    const std::string persian = PrepareRtlText("\u0633\u0637\u062D 15 <sprite name=place_1>", DigitShape::Persian);
    EXPECT_NE(persian.find("\u06F5\u06F1"), std::string::npos);
    EXPECT_NE(persian.find("<sprite name=place_1>"), std::string::npos);
}

TEST(FormUtilitySizes, TheInterfaceIsLaidOutFor960By640) {
    // The second size is fitted into the first with its proportions kept: 200 by 100 is halved to
    // 100 by 50. A zero size has no proportions, and the box comes back unchanged.
    EXPECT_EQ(FormUtility::Adjust({100, 100}, {200, 100}), (Vector2{100, 50}));
    EXPECT_EQ(FormUtility::Adjust({100, 100}, {0, 0}), (Vector2{100, 100}));
    // On a screen wider than 3:2 the height is fixed at 640: 2400 * 640 / 1080 is about 1422.2.
    // The way back multiplies by 1080 / 640, so 256 becomes 432.
    Screen::SetResolution(2400, 1080, false);
    EXPECT_NEAR(FormUtility::GetNormalizedScreenSize().x, 1422.2f, 0.1f);
    EXPECT_EQ(FormUtility::GetNormalizedScreenSize().y, 640);
    EXPECT_NEAR(FormUtility::ConvertGuiResolutionToRealResolution({256, 256}).x, 432, 0.01f);
    // A 4:3 screen is narrower than 3:2, so here the width is fixed at 960 and the height grows to
    // 960 * 768 / 1024 = 720.
    Screen::SetResolution(1024, 768, false);
    EXPECT_EQ(FormUtility::GetNormalizedScreenSize(), (Vector2{960, 720}));
    EXPECT_EQ(FormUtility::GetDigitsAfterPoint(1.25f), 2);
    // A float cannot hold 100.1 exactly, and the stray digits behind it must not be counted.
    EXPECT_EQ(FormUtility::GetDigitsAfterPoint(100.1f), 1);
    EXPECT_EQ(FormUtility::GetDigitsAfterPoint(0.001f), 3);
    EXPECT_EQ(FormUtility::GetDigitsAfterPoint(2), 0);
}

} // namespace orvanta
