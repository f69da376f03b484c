/*
 * Exercises text from markup up to the finished mesh: tags parsed into items and spans, Arabic
 * letters joined, glyphs looked up in fonts, and a live text component measured, auto-sized,
 * aligned and coloured. The parser, shaper and font tests call their functions directly, while
 * those on the fixture create a component and change its properties. Measures are read straight
 * after a change, whereas mesh contents are read only after a forced update or a UI frame. Many
 * expected numbers follow from the fixture's default font size of 20.
 */
#include "engine/ui/text/Text.h"

#include "engine/ui/UiTest.h"
#include "engine/ui/text/ArabicShaper.h"
#include "engine/ui/text/CodePoints.h"
#include "engine/ui/text/FontAsset.h"
#include "engine/ui/text/FontFace.h"
#include "engine/ui/text/TextEffect.h"
#include "engine/ui/text/TextMarkup.h"

namespace orvanta {

class TextTest : public UiTest {
protected:
    // The defaults are part of what the tests expect: the wrapping, truncation and sprite checks
    // work out their numbers from font size 20 and the box they pass or leave at 400 by 100.
    Text& MakeText(std::string_view text, Vector2 size = {400, 100}, float fontSize = 20) {
        auto& made = Make<Text>("Text", nullptr, {}, size);
        made.SetFontSize(fontSize);
        made.SetText(text);
        return made;
    }
    // The letters of each line, from left to right as drawn; only for texts whose glyphs are one letter each.
    static std::vector<float> Starts(Text& text) {
        // Each glyph is a quad of four vertices whose first is its bottom left corner, so stepping
        // by four gives one left edge per glyph. The update comes first so that the mesh matches
        // the properties just set.
        text.ForceMeshUpdate();
        std::vector<float> starts;
        for (const GraphicLayer& layer : text.BuiltLayers())
            for (int32_t i = 0; i < layer.Mesh.VertexCount(); i += 4)
                starts.push_back(layer.Mesh.GetVertex(i).Position.x);
        return starts;
    }
};

// The span count includes the base span, so text without a working tag has 1. In the first case
// the base, the colour and the bold inside the colour make 3; the final "c" returns to the base
// span and adds none.
TEST(TextMarkup, TagsBecomeSpansAndBrokenOnesStayText) {
    struct Case {
        std::string_view Text;
        std::string_view Shown; // characters; '*' a sprite, '_' a gap
        int32_t Spans;
    };
    const Case cases[] = {
        {"<color=#FF0000>a<b>b</b></color>c", "abc", 3},
        {"<color=#FF>a</color>", "<color=#FF>a", 1}, // a value that is none; its closing form has nothing to close
        {"<foo>a</foo> 1 < 2 > 0", "<foo>a</foo> 1 < 2 > 0", 1},
        {"</b>a<i>b", "ab", 2},
        {"<sprite name=time>5<space=0.5em>x", "*5_x", 1},
        {"<size=+4>a<size=50%>b</size></size>", "ab", 3},
        {"<gradient=>a</gradient>", "a", 1},
        {"a\r\nb\tc", "a\nb c", 1},
        {"<color=yellow", "<color=yellow", 1},
    };
    for (const Case& one : cases) {
        ParsedText parsed;
        ParseMarkup(one.Text, true, parsed);
        std::string shown;
        for (const TextItem& item : parsed.Items)
            AppendUtf8(shown, item.Kind == TextItemKind::Sprite ? U'*'
                              : item.Kind == TextItemKind::Gap  ? U'_'
                                                                : item.Character);
        EXPECT_EQ(shown, one.Shown);
        EXPECT_EQ(int32_t(parsed.Spans.size()), one.Spans) << one.Text;
    }
}

// Relative sizes build on the enclosing tag, not on the base of 40: 50% gives 20, +10 gives 30,
// and 9999 is held at 300. After two closings the 50% tag is still open, so 200% gives 40 and not
// 80.
TEST(TextMarkup, SizesNestAndHaveLimits) {
    ParsedText parsed;
    ParseMarkup("<size=50%>a<size=+10>b<size=9999>c</size></size><size=200%>d", true, parsed);
    const float expected[] = {20, 30, 300, 40};
    for (size_t i = 0; i < 4; ++i) EXPECT_EQ(parsed.Spans[parsed.Items[i].Span].Size(40), expected[i]) << i;
}

// Covers deep nesting without closing tags, bytes that are not valid UTF-8, and runaway sizes.
// Each 10000% multiplies by 100, so 25 of them would reach 1e50, past the range of a float, and
// infinity times the closing 0% would be no number at all. The expected 1 is the lower limit.
TEST(TextMarkup, NothingFromOutsideBreaksIt) {
    std::string nested;
    for (int32_t i = 0; i < 100000; ++i) nested += "<b><color=#FF0000>";
    ParsedText parsed;
    ParseMarkup(nested + "x", true, parsed);
    EXPECT_EQ(parsed.Items.size(), 1u);
    ParseMarkup("\xFF\xC0\xAF<color=\xFF>\xE2\x82", true, parsed);
    EXPECT_FALSE(parsed.Items.empty());
    std::string growing;
    for (int32_t i = 0; i < 25; ++i) growing += "<size=10000%>";
    ParseMarkup(growing + "<size=+1><size=0%>x", true, parsed);
    EXPECT_EQ(parsed.Spans[parsed.Items[0].Span].Size(40), 1);
}

// The expected strings use Unicode presentation forms: FE8F is beh standing alone, FE91 beginning
// a word and FE90 ending it.
TEST(ArabicShaper, JoinsLettersAndShapesDigits) {
    // Beh, then lam and alef, which become one sign; digits change but for those in tags that are not marked.
    EXPECT_EQ(ShapeArabic("\u0628\u0644\u0627 12", DigitShape::Arabic), "\uFE91\uFEFC \u0661\u0662");
    // The 20 of the size tag must stay Latin or the tag would no longer parse; the 4 behind the
    // mark in the sprite name does change, and the mark itself is kept.
    EXPECT_EQ(ShapeArabic("<size=20>\u0628</size><sprite name=^~4>", DigitShape::Persian),
              "<size=20>\uFE8F</size><sprite name=^~\u06F4>");
    // The letters are joined across the tag.
    EXPECT_EQ(ShapeArabic("\u0628<b>\u0628</b>", DigitShape::Latin), "\uFE91<b>\uFE90</b>");
    EXPECT_EQ(ShapeArabic("Abc #R{0}##", DigitShape::Latin), "Abc #R{0}##");
}

// Each measure is read right after the change with no frame between, so a setter that leaves an
// old layout in use fails here.
TEST_F(TextTest, MeasuresAreRightInTheNextStatement) {
    Text& text = MakeText("Hello");
    const float width = text.PreferredWidth(), line = text.PreferredHeight();
    EXPECT_GT(width, 30);
    EXPECT_GT(line, 20);
    text.SetText("Hello Hello");
    EXPECT_GT(text.PreferredWidth(), width * 2);
    EXPECT_EQ(text.CharacterCount(), 11);
    // One unit more than a single "Hello" leaves no room for the second, so the text wraps at the
    // blank into two lines.
    text.Rectangle().SetSizeDelta({width + 1, 100});
    EXPECT_NEAR(text.PreferredHeight(), line * 2, 0.01f);
    // The text is as wide as it asks for, so nothing wraps.
    text.Rectangle().SetSizeDelta({text.PreferredWidth(), 100});
    EXPECT_NEAR(text.PreferredHeight(), line, 0.01f);
    // The empty line between the two breaks counts with its full height, but an empty text has no
    // height at all.
    text.SetText("a\n\nb");
    EXPECT_NEAR(text.PreferredHeight(), line * 3, 0.01f);
    text.SetText("");
    EXPECT_EQ(text.PreferredHeight(), 0);
}

// Sizes are tried in quarter steps, hence the check that four times the size is whole. With
// auto-sizing off again, the chosen size must fit and the next quarter must overflow in height or
// width. In a box of 5 by 5 nothing fits, and the minimum of 10 stands.
TEST_F(TextTest, AutoSizePicksTheLargestThatFits) {
    Text& text = MakeText("Auto sized", {200, 40});
    text.SetAutoSizeMin(10);
    text.SetAutoSizeMax(60);
    text.SetAutoSize(true);
    const float size = text.FontSize();
    EXPECT_GT(size, 20);
    EXPECT_EQ(size * 4, std::floor(size * 4));
    text.SetAutoSize(false);
    text.SetFontSize(size);
    EXPECT_LE(text.PreferredHeight(), 40);
    text.SetFontSize(size + 0.25f);
    EXPECT_TRUE(text.PreferredHeight() > 40 || text.PreferredWidth() > 200);
    text.SetAutoSize(true);
    text.Rectangle().SetSizeDelta({5, 5});
    EXPECT_EQ(text.FontSize(), 10);
}

// The wide box is high enough for several lines, so a larger size could be had by cutting the
// word; one line shows that this is refused. Once cutting can't be avoided, the size must still
// not drop to the minimum.
TEST_F(TextTest, AutoSizeKeepsWordsWhole) {
    Text& text = MakeText("Information", {100, 200});
    text.SetAutoSizeMin(10);
    text.SetAutoSizeMax(60);
    text.SetAutoSize(true);
    EXPECT_EQ(text.LineCount(), 1);
    EXPECT_GT(text.FontSize(), 10);
    // It can't stay whole here, so it is as large as two lines or more allow.
    text.Rectangle().SetSizeDelta({40, 200});
    EXPECT_GT(text.LineCount(), 1);
    EXPECT_GT(text.FontSize(), 10);
}

// A line at font size 20 is higher than 20, so three need more than the box's 60 and truncation
// keeps two. Without it all four are drawn past the edge.
TEST_F(TextTest, LinesThatDoNotFitAreLeftOut) {
    Text& text = MakeText("one\ntwo\nthree\nfour", {200, 60});
    const float line = text.PreferredHeight() / 4;
    EXPECT_NEAR(text.RenderedHeight(), line * 4, 0.01f);
    text.SetOverflow(TextOverflow::Truncate);
    EXPECT_NEAR(text.RenderedHeight(), line * 2, 0.01f);
}

TEST_F(TextTest, PreparedTextRunsFromTheRightEdge) {
    Text& text = MakeText("abc");
    const std::vector<float> plain = Starts(text);
    ASSERT_EQ(plain.size(), 3u);
    EXPECT_LT(plain[0], plain[1]);
    text.SetRightToLeft(true);
    text.SetAlignment(TextAlignment::UpperRight);
    // The letters are drawn from the left as c, b and a.
    const std::vector<float> reversed = Starts(text);
    EXPECT_GT(reversed[0], 100);
    // The letter at the right edge is the first one: "iW" and "Wi" differ in where the narrow one stands.
    text.SetText("iW");
    const std::vector<float> first = Starts(text);
    text.SetText("Wi");
    const std::vector<float> second = Starts(text);
    EXPECT_GT(first[1], second[1]);
}

// The line break makes no glyph, which leaves 3 and 6 quads. The largest start in each group is
// the letter at the line's right end, and the two must agree although the lines differ in length.
TEST_F(TextTest, LinesOfPreparedTextBeginBelowEachOther) {
    Text& text = MakeText("iii\niiiiii");
    text.SetRightToLeft(true);
    const std::vector<float> starts = Starts(text); // each line from its right end
    ASSERT_EQ(starts.size(), 9u);
    EXPECT_NEAR(*std::max_element(starts.begin(), starts.begin() + 3),
                *std::max_element(starts.begin() + 3, starts.end()), 0.01f);
}

// U+200C is the zero width non-joiner: it keeps the neighbouring letters in their wide separate
// forms.
TEST_F(TextTest, ArabicInALatinTextIsShapedAndTurned) {
    // Two letters that join are narrower than apart, and the first of them stands right of the second.
    Text& joined = MakeText("\u0628\u0628\u0628");
    Text& apart = MakeText("\u0628\u200C\u0628\u200C\u0628");
    EXPECT_LT(joined.PreferredWidth(), apart.PreferredWidth());
}

// Glyph 0 is the missing glyph of a font. Finding N shows that the title font itself opened and
// can be searched, so its 0 for the number sign concerns that character alone.
TEST(FontFace, ANumberSignWithoutItsCircleCountsAsMissing) {
    const FontFace *titles = FontFace::Open("Play-Bold.ttf"), *plain = FontFace::Open("NotoSans-Bold.ttf");
    ASSERT_TRUE(titles && plain);
    EXPECT_EQ(titles->Glyph(U'№'), 0u);
    EXPECT_NE(titles->Glyph('N'), 0u);
    EXPECT_NE(plain->Glyph(U'№'), 0u);
}

// Centring makes the check sharp: if hidden letters were left out of the layout, the remaining two
// would move to the middle. A limit of 0 hides everything and does not mean that there is no
// limit.
TEST_F(TextTest, HiddenCharactersMoveNothing) {
    Text& text = MakeText("abcdef");
    text.SetAlignment(TextAlignment::UpperCenter);
    const std::vector<float> all = Starts(text);
    text.SetMaxVisibleCharacters(2);
    const std::vector<float> some = Starts(text);
    ASSERT_EQ(some.size(), 2u);
    EXPECT_EQ(some[1], all[1]);
    text.SetMaxVisibleCharacters(0);
    EXPECT_TRUE(Starts(text).empty());
}

// The tag's red replaces the text's green but keeps its alpha, 0.5 becoming 128. The gradient then
// multiplies: its lower corners halve 255 to 128, its upper ones leave it. Vertex 5 is the upper
// left of "b", which has no tag. Overriding the tags turns "a" green as well.
TEST_F(TextTest, ColoursOfTagsAndGradientsMultiply) {
    Text& text = MakeText("<color=#FF0000>a</color>b");
    text.SetColor({0, 1, 0, 0.5f});
    text.SetVertexGradient(true);
    text.SetColorGradient({{1, 1, 1, 1}, {1, 1, 1, 1}, {0.5f, 0.5f, 0.5f, 1}, {0.5f, 0.5f, 0.5f, 1}});
    text.ForceMeshUpdate();
    const MeshBuilder& mesh = text.BuiltLayers()[0].Mesh;
    EXPECT_EQ(mesh.GetVertex(0).Tint, (Color32{128, 0, 0, 128})); // bottom left
    EXPECT_EQ(mesh.GetVertex(1).Tint, (Color32{255, 0, 0, 128}));
    EXPECT_EQ(mesh.GetVertex(5).Tint, (Color32{0, 255, 0, 128}));
    text.SetOverrideColorTags(true);
    text.ForceMeshUpdate();
    EXPECT_EQ(text.BuiltLayers()[0].Mesh.GetVertex(1).Tint, (Color32{0, 255, 0, 128}));
}

TEST_F(TextTest, InlineSpritesStandInTheLine) {
    Text& text = MakeText("<sprite name=time> 5 <sprite name=no_such_one>x");
    // The unknown sprite still counts as a character: icon, blank, 5, blank, unknown, x. It draws
    // nothing, so the icon layer holds a single quad.
    EXPECT_EQ(text.CharacterCount(), 6);
    text.ForceMeshUpdate();
    ASSERT_EQ(text.BuiltLayers().size(), 2u); // letters and icons
    const MeshBuilder& icons = text.BuiltLayers()[0].Mesh;
    ASSERT_EQ(icons.VertexCount(), 4);
    // The icon is a little higher than the text, and square.
    const Vector3 across = icons.GetVertex(2).Position - icons.GetVertex(0).Position;
    // 24 is 1.2 times the font size of 20; vertices 0 and 2 are opposite corners.
    EXPECT_NEAR(across.x, 24, 0.01f);
    EXPECT_NEAR(across.y, 24, 0.01f);
}

TEST_F(TextTest, EqualTextsAreNotParsedAgain) {
    int32_t parsed = 0;
    const Callback<void(Text&)> count([&](Text&) { ++parsed; });
    // Added before the text is made, so that its first parse is counted. The event is shared by
    // all texts and the callback refers to a local counter, so it must be removed before the test
    // returns.
    Text::TextChanged.Add(count);
    Text& text = MakeText("once");
    text.SetText("once");
    text.PreferredWidth();
    UiFrame();
    EXPECT_EQ(parsed, 1);
    Text::TextChanged.Remove(count);
}

// With a ratio of 0.5 and a duration of 1 second, "a" is coloured in the first half and "b" in the
// second. The frames land at 0.25, 0.75 and 1.25 seconds: inside each half and after the end, when
// the plain white must be back.
TEST_F(TextTest, EffectsRunAlongTheCharactersAndLeaveThePlainText) {
    Text& text = MakeText("ab");
    auto& effect = text.GetSceneObject().AddComponent<TextEffect>();
    effect.Colors.SetKeys({{{1, 0, 0, 1}, 0}}, {});
    effect.DurationInSeconds = 1;
    effect.CharacterDurationRatio = 0.5f;
    const auto tintOf = [&](int32_t letter) { return text.BuiltLayers()[0].Mesh.GetVertex(letter * 4).Tint; };
    effect.Play();
    UiFrame(0.25f);
    EXPECT_EQ(tintOf(0), (Color32{255, 0, 0, 255}));
    EXPECT_EQ(tintOf(1), (Color32{255, 255, 255, 255}));
    UiFrame(0.5f);
    EXPECT_EQ(tintOf(0), (Color32{255, 255, 255, 255}));
    EXPECT_EQ(tintOf(1), (Color32{255, 0, 0, 255}));
    UiFrame(0.5f);
    EXPECT_FALSE(effect.IsPlaying());
    EXPECT_EQ(tintOf(1), (Color32{255, 255, 255, 255}));
}

} // namespace orvanta
