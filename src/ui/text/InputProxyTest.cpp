/*
 * Tests the static filters of InputProxy by themselves, then the whole proxy beside a live field.
 * The fixture starts the input with "one two" and records every text before and after filtering.
 * Keys and letters are fed in as a player's would be, and a frame is run after them so that the
 * field takes them in.
 */
#include "ui/text/InputProxy.h"
#include "engine/base/text/Strings.h"
#include "engine/ui/UiTest.h"
#include "model/rules/TestGame.h"

namespace orvanta {
namespace {

TEST(InputProxyTest, TypedTextIsOneLineOfPlainCharacters) {
    EXPECT_EQ(InputProxy::RemoveNewLine("a\r\nb\nc\rd\te"), "a b c de");
    EXPECT_EQ(InputProxy::FilterFromStringUtf32CharsAndControlChars("a\u00e9\x01 b\U0001F600e\u0301c\x7f"),
              "a\u00e9 bc");
    EXPECT_TRUE(InputProxy::ContainsTextFormatHtmlTags("x <b>bold"));
    EXPECT_TRUE(InputProxy::ContainsTextFormatHtmlTags("x> y </b"));
    EXPECT_TRUE(InputProxy::ContainsTextFormatHtmlTags("<size=300 >WE"));
    EXPECT_FALSE(InputProxy::ContainsTextFormatHtmlTags("1 < 2 > 0"));
}

class TypedText : public UiTest {
protected:
    TypedText() {
        field = &Make<InputField>("chat");
        field->MakeDefaultParts();
        proxy = &field->GetSceneObject().AddComponent<InputProxy>();
        proxy->TextFilteredEvent = [this](InputProxy&, const std::string& before, const std::string& after) {
            seen.push_back(before + "|" + after);
        };
        proxy->StartInput("one two");
        UiFrame();
    }
    void Type(std::string_view text) {
        InputFeed::Text(text);
        UiFrame();
    }
    void Strike(KeyCode key) {
        InputFeed::Key(key, true);
        InputFeed::Key(key, false);
        UiFrame();
    }

    TestGame game{"{}"};
    InputField* field = nullptr;
    InputProxy* proxy = nullptr;
    std::vector<std::string> seen;
};

TEST_F(TypedText, IsTestedAsItWillStand) {
    // Home puts the caret at 0, and three steps to the right with Shift held select "one".
    Strike(KeyCode::Home);
    InputFeed::Key(KeyCode::LeftShift, true);
    for (int32_t i = 0; i < 3; ++i) Strike(KeyCode::Right);
    InputFeed::Key(KeyCode::LeftShift, false);
    // The letter goes over "one".
    Type("x");
    EXPECT_EQ(field->GetText(), "x two");
    // The first record comes from Validate and already lacks "one": the filters never see "xone
    // two".
    EXPECT_EQ(seen.at(0), "x two|x two");
}

TEST_F(TypedText, TakesWordsBetweenOthersAndAfterALineBreak) {
    // This owner merges double blanks. The first typed blank makes "one  two", which comes back as
    // "one two"; it is taken all the same, because Validate compares evened texts.
    proxy->InputOwnerTextControlEvent = [](const std::string& text) { return Strings::Replace(text, "  ", " "); };
    for (int32_t i = 0; i < 4; ++i) Strike(KeyCode::Left);
    Type(" and a");
    EXPECT_EQ(field->GetText(), "one and a two");
    field->SetMultiLine(true);
    // Without word wrap Validate would turn the line break into a blank.
    field->TextLabel()->SetWordWrap(true);
    Type("\nhalf");
    EXPECT_EQ(field->GetText(), "one and a\nhalf two");
}

TEST_F(TypedText, RefusesMarkupAndSignsBeyondTheFont) {
    // The sign beyond 16 bits is refused, "<" and "b" pass, ">" would complete a tag and is
    // refused, and "!" passes again.
    Type(" \U0001F600<b>!");
    EXPECT_EQ(field->GetText(), "one two <b!");
    proxy->TakesMarkup = true;
    Type(" > 0");
    EXPECT_EQ(field->GetText(), "one two <b! > 0");
    EXPECT_EQ(InputProxy::AnyInputIsActive(), true);
    proxy->StopInput();
    EXPECT_EQ(InputProxy::AnyInputIsActive(), false);
}

// What the player has typed is lost with the window, also after the game has hidden it or put it back.
TEST_F(TypedText, IsADraftUntilItIsTaken) {
    // The text that StartInput sets is no draft, for the state is not yet work at that moment.
    EXPECT_FALSE(InputProxy::AnyDraft());
    Type("!");
    EXPECT_TRUE(InputProxy::AnyDraft());
    SceneObject& object = field->GetSceneObject();
    object.SetActive(false);
    EXPECT_FALSE(InputProxy::AnyDraft());
    object.SetActive(true);
    EXPECT_TRUE(InputProxy::AnyDraft());
    // SetMessage drops the draft mark only when no input is going on, so the input has to stop
    // first.
    proxy->StopInput();
    proxy->SetMessage("the squad's own words");
    EXPECT_FALSE(InputProxy::AnyDraft());
    proxy->KeepDraft();
    EXPECT_TRUE(InputProxy::AnyDraft());
    proxy->SetMessage("");
    EXPECT_FALSE(InputProxy::AnyDraft());
}

} // namespace
} // namespace orvanta
