/*
 * Drives the controls with fed pointer and key input or direct calls, then compares what listeners
 * were told. Most records are one string or list, so the order of events is checked along with
 * their number. Controls are made with their default parts, so the places tapped follow from the
 * sizes set in DefaultParts.cpp. The text tests share one field and one record, which Told hands
 * over and empties, so that a later check sees just what came after the last one.
 */
#include "engine/ui/UiTest.h"

#include "engine/scene/Application.h"
#include "engine/scene/Templates.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/ToggleGroup.h"
#include "engine/ui/input/PointerData.h"

namespace orvanta {

namespace {

// Records its transitions instead of showing them: the override does not call that of Button, so
// the look stays as it is.
class StateButton : public Button {
public:
    std::string States;

protected:
    void DoStateTransition(SelectionState state, bool instant) override {
        // The state's number picks the letter, from 0 for N to 4 for D, and an instant change adds
        // a mark. "N!PN" is thus an instant change to 0, then 2, then 0.
        States += "NHPSD"[int32_t(state)];
        if (instant) States += '!';
    }
};
const Registered<StateButton> registeredStateButton;

// A form as the game writes them: fields alone, and no template.
class TestForm : public UiBehaviour {
public:
    Handle<Button> Buy;
    Handle<Toggle> Sounds;
    Handle<Slider> Volume;
    Handle<InputField> PlayerName;
    Handle<ScrollRect> List;
    Handle<Text> Title;
    // The order here counts, not that of the declarations: the form test expects Title above Buy,
    // though Title is declared last.
    BOOST_DESCRIBE_CLASS(TestForm, (UiBehaviour), (Title, Buy, Sounds, Volume, PlayerName, List), (), ())
};
const Registered<TestForm> registeredForm;

} // namespace

class ControlsTest : public UiTest {
protected:
    // Makes a control with its default parts. The place is set once more at the end, so it holds
    // whatever MakeDefaultParts did to the rectangle.
    template <class T> T& Control(std::string_view name, Vector2 place = {}) {
        auto& made = Make<T>(name, nullptr, place);
        made.MakeDefaultParts();
        made.Rectangle().SetAnchoredPosition(place);
        return made;
    }
};

TEST_F(ControlsTest, ButtonsShowTheirStateAndClickWhenTheyMay) {
    auto& button = Make<Image>("Button").GetSceneObject().AddComponent<StateButton>();
    int32_t clicks = 0;
    button.OnClick.Add([&] { ++clicks; });
    Tap({0, 0});
    // The instant N comes from switching on; the tap adds P and N but no H, which comes with the
    // mouse move below.
    EXPECT_EQ(button.States, "N!PN");
    EXPECT_EQ(clicks, 1);
    InputFeed::MouseMove(Pixel({0, 0}));
    UiFrame();
    auto& group = canvas->GetSceneObject().AddComponent<CanvasGroup>();
    group.SetInteractable(false);
    EXPECT_EQ(button.States, "N!PNHD");
    Tap({0, 0});
    // Called directly as well, so the refusal is seen in the button itself and not just in how
    // taps are delivered.
    button.OnPointerClick(nullptr);
    EXPECT_EQ(clicks, 1);
    group.SetInteractable(true);
    button.OnPointerClick(nullptr); // from code, with no record
    EXPECT_EQ(clicks, 2);
    PointerData right;
    right.Button = PointerButton::Right;
    button.OnPointerClick(&right);
    EXPECT_EQ(clicks, 2);
    button.States.clear();
    button.SetEnabled(false);
    button.SetEnabled(true);
    // Off and on again leave one instant transition in the record, not two.
    EXPECT_EQ(button.States, "N!");
}

TEST_F(ControlsTest, AtMostOneToggleOfAGroupIsOn) {
    auto& group = Make<ToggleGroup>("Group");
    auto& first = Control<Toggle>("First", {0, 100});
    auto& second = Control<Toggle>("Second", {0, -100});
    std::string told;
    for (Toggle* toggle : {&first, &second}) {
        toggle->SetGroup(&group);
        toggle->ValueChanged.Add([&told, toggle](bool on) { told += toggle->Name().substr(0, 1) + (on ? "+" : "-"); });
        toggle->OnClick.Add([&told] { told += "!"; });
    }
    Tap({0, 100});
    Tap({0, -100});
    Tap({0, -100}); // lit already
    // The first tap gives "F+!", the value before the click. The second gives "F-S+!", so the old
    // toggle goes off before the new one is told. The third clicks but changes no value, hence the
    // lone last mark.
    EXPECT_EQ(told, "F+!F-S+!!");
    told.clear();
    second.SetIsOn(false);
    second.SetIsOn(false);
    first.SetIsOnWithoutNotify(true);
    // Code may switch off the lit toggle and leave the group with none. Repeating that tells
    // nothing, nor does the quiet setter.
    EXPECT_EQ(told, "S-");
}

TEST_F(ControlsTest, SlidersFollowPressAndDrag) {
    auto& slider = Control<Slider>("Volume");
    slider.SetMaxValue(10);
    std::vector<float> values;
    slider.ValueChanged.Add([&](float value) { values.push_back(value); });
    // The slider is 260 wide and its track is inset by 12 on both sides, which leaves 236. The
    // middle gives 5 of 10; 59 is a quarter of the track, so it gives 7.5; 1000 lies past the end
    // and is held at 10.
    Press({0, 0}); // the track is pressed in its middle
    MoveTo({59, 0});
    MoveTo({1000, 0});
    Release({1000, 0});
    ASSERT_EQ(values.size(), 3u);
    EXPECT_NEAR(values[0], 5, 0.01f);
    EXPECT_NEAR(values[1], 7.5f, 0.01f);
    EXPECT_EQ(values[2], 10);
    slider.SetValueWithoutNotify(3);
    slider.SetValue(3);
    // Neither the value it has already nor one that is not a number reaches the listeners, and the
    // latter leaves the 3 in place.
    slider.SetValue(std::nanf(""));
    EXPECT_EQ(values.size(), 3u);
    EXPECT_NEAR(slider.NormalizedValue(), 0.3f, 1e-6f);
}

TEST_F(ControlsTest, DropdownsOpenAListAndTakeAnOption) {
    auto& dropdown = Control<Dropdown>("Quality");
    const std::string options[] = {"Low", "Medium", "High"};
    dropdown.AddOptions(options);
    int32_t chosen = -1;
    dropdown.ValueChanged.Add([&](int32_t value) { chosen = value; });
    Tap({0, 0});
    // The control is 34 high around 0, so the list starts at -17. The first option reaches to -51
    // and the second to -85, with its middle at -68.
    Tap({0, -34 * 2}); // the second option lies below the control
    EXPECT_EQ(chosen, 1);
    EXPECT_EQ(dropdown.Label->GetText(), "Medium");
    UiFrame();
    EXPECT_EQ(canvas->GetTransform().FindChild("Options"), nullptr);
}

TEST_F(ControlsTest, TemplatesMaySayARectangleInSeveralWays) {
    SceneObject& read = Templates::Read(R"({ "Name": "Panel", "Components": [
        { "Class": "RectTransform", "OffsetMax": [-10, -20], "OffsetMin": [10, 20], "Pivot": [0, 0],
          "AnchorMax": [1, 1], "AnchorMin": [0, 0] }] })",
                                        "Panel");
    const SceneObject& copy = *SceneObject::Instantiate(read, canvas->GetTransform());
    // Offsets of 10 and 20 on both sides take 20 off the width and 40 off the height, so the
    // canvas measures 960 by 640. With the pivot at the lower left corner, the rectangle starts at
    // 0, 0.
    EXPECT_EQ(RectTransform::Of(&copy.GetTransform())->LocalRect(), (Rect{0, 0, 940, 600}));
    EXPECT_EQ(RectTransform::Of(&copy.GetTransform())->OffsetMax(), (Vector2{-10, -20}));
    const std::string written = Templates::Write(copy);
    EXPECT_EQ(written.find("Offset"), std::string::npos); // each thing once
    EXPECT_EQ(written.find("LocalPosition"), std::string::npos);
    EXPECT_TRUE(log.Lines.empty());
}

TEST_F(ControlsTest, AFormWithoutATemplateCanBeUsed) {
    SceneObject* made = Templates::MakeDefault("TestForm");
    ASSERT_NE(made, nullptr);
    auto& form = *SceneObject::Instantiate(*made, canvas->GetTransform())->GetComponent<TestForm>();
    UiFrame();
    // With the default sizes the parts are 26, 40, 32, 28, 36 and 200 high. Five gaps of 8 and two
    // margins of 16 bring that to 434, which fits in one column.
    EXPECT_LT(form.Rectangle().LocalRect().height, canvas->Rectangle().LocalRect().height); // around its parts
    ASSERT_TRUE(form.Buy && form.Sounds && form.Volume && form.PlayerName && form.List && form.Title);
    int32_t clicks = 0;
    form.Buy->OnClick.Add([&] { ++clicks; });
    const auto middle = [](const UiBehaviour& of) {
        const Vector3 place = of.Rectangle().Position();
        return Vector2{place.x, place.y};
    };
    Tap(middle(*form.Buy.Get()));
    Tap(middle(*form.Sounds.Get()));
    Tap(middle(*form.PlayerName.Get()));
    EXPECT_EQ(clicks, 1);
    EXPECT_TRUE(form.Sounds->IsOn());
    EXPECT_TRUE(form.PlayerName->IsFocused());
    EXPECT_EQ(form.Title->GetText(), "Title");
    // Starts above any place on the canvas, so the first part passes; from then on it holds the
    // lower edge of the part before, and the next middle must lie below that.
    float lowest = 1000; // one below the other
    for (const UiBehaviour* part :
         std::initializer_list<UiBehaviour*>{form.Title.Get(), form.Buy.Get(), form.Sounds.Get(), form.Volume.Get()}) {
        EXPECT_LT(middle(*part).y, lowest);
        lowest = middle(*part).y - part->Rectangle().LocalRect().height / 2;
    }
    EXPECT_TRUE(log.Lines.empty());
}

class InputFieldTest : public ControlsTest {
protected:
    InputFieldTest() {
        field = &Control<InputField>("Chat");
        const auto note = [this](std::string_view what) {
            // The view is copied, not the letters, so it must name text that outlives the
            // listeners, as the literals below do.
            return [this, what](std::string text) { told += std::string(what) + "(" + text + ") "; };
        };
        field->Selected.Add(note("selected"));
        field->Deselected.Add(note("deselected"));
        field->EndEdit.Add(note("end"));
        field->Submitted.Add(note("submit"));
    }
    void Type(std::string_view text) {
        InputFeed::Text(text);
        UiFrame();
    }
    void Strike(KeyCode key) {
        InputFeed::Key(key, true);
        InputFeed::Key(key, false);
        UiFrame();
        UiFrame();
    }
    // Empties the record while returning it, so two checks in a row do not see the same events.
    std::string Told() { return std::exchange(told, {}); }
    InputField* field = nullptr;
    std::string told;
};

TEST_F(InputFieldTest, EnterAndTheButtonSendTheSameText) {
    auto& send = Control<Button>("Send", {0, -200});
    std::string sent;
    send.OnClick.Add([&] { sent = field->GetText(); });
    // Added after the recording listener, so the record has the text before this one clears it.
    field->EndEdit.Add([this](std::string) { field->SetText(""); }); // as the chats do
    Tap({0, 0});
    Type("Hi there");
    Strike(KeyCode::Enter);
    // The text was cleared during "end", yet "deselected" still tells the text with which the
    // editing ended.
    EXPECT_EQ(Told(), "selected() submit(Hi there) end(Hi there) deselected(Hi there) ");
    EXPECT_FALSE(field->IsFocused());
    Tap({0, 0});
    Type("Hi there");
    // The focus goes after the click was delivered.
    Tap({0, -200});
    EXPECT_EQ(sent, "Hi there");
    EXPECT_EQ(field->GetText(), "");
}

TEST_F(InputFieldTest, TheEndOfALongTextIsDrawn) {
    Tap({0, 0});
    Type(std::string(200, 'w'));
    // Shared by all canvases, so it is put back before the check. The frames between have to build
    // the label's mesh although there is no device.
    Canvas::MeshesWithoutDevice = true;
    Type("w"); // The caret's place follows the text.
    UiFrame();
    Canvas::MeshesWithoutDevice = false;
    EXPECT_FALSE(field->TextLabel()->NeedsMesh());
}

TEST_F(InputFieldTest, ALetterMovesUpUntilItsLastLineIsSeen) {
    field->SetMultiLine(true);
    const RectTransform& label = field->TextLabel()->Rectangle();
    // The text is scrolled by raising the label's upper offset, so the offset before typing is
    // what an unscrolled text must return to.
    const float top = label.OffsetMax().y;
    Tap({0, 0});
    Type("Dear support");
    EXPECT_EQ(label.OffsetMax().y, top);
    for (int32_t line = 0; line < 9; ++line) Strike(KeyCode::Enter);
    EXPECT_GT(label.OffsetMax().y, top + 100);
    // As many as the line breaks typed above, so one line is left and the label must be back in
    // its first place.
    for (int32_t line = 0; line < 9; ++line) Strike(KeyCode::Backspace);
    EXPECT_EQ(label.OffsetMax().y, top);
}

TEST_F(InputFieldTest, EscapeLeavesTheFieldAloneWithItsText) {
    // Tells whether the rest of the program would see the key in the frame in which it went down.
    // It is released afterwards so that the next call is a new press.
    const auto press = [this] {
        InputFeed::Key(KeyCode::Escape, true);
        UiFrame();
        const bool isHeard = Input::KeyDown(KeyCode::Escape);
        InputFeed::Key(KeyCode::Escape, false);
        UiFrame();
        return isHeard;
    };
    field->SetText("before");
    Tap({0, 0});
    Type(" and after");
    EXPECT_FALSE(press()); // It would close the window.
    EXPECT_TRUE(field->WasCanceled());
    // Leaving by Escape ends the edit without a "submit", and what was typed stays.
    EXPECT_EQ(Told(), "selected(before) end(before and after) deselected(before and after) ");
    EXPECT_TRUE(press());
}

TEST_F(InputFieldTest, AChatTakesTheNextLineAtOnce) {
    field->StaysActive = true;
    field->Submitted.Add([this](std::string) { field->SetText(""); });
    Tap({0, 0});
    // Text, key and text again are fed ahead of a single frame, so they must be handled in the
    // order fed: "two" has to arrive after the listener cleared "one".
    InputFeed::Text("one");
    InputFeed::Key(KeyCode::Enter, true);
    Type("two");
    // No "end" and no "deselected": the field kept the focus through the Enter.
    EXPECT_EQ(Told(), "selected() submit(one) ");
    EXPECT_EQ(field->GetText(), "two");
}

TEST_F(InputFieldTest, ALongPasteIsReadAsFarAsThereIsRoom) {
    int32_t asked = 0;
    // Counts its calls and refuses hyphens by returning zero.
    field->Validate = [&asked](const std::string&, int32_t, char16_t character) {
        return ++asked > 0 && character != u'-' ? character : u'\0';
    };
    field->SetMultiLine(true);
    field->SetCharacterLimit(12);
    field->Activate();
    Application::SetClipboardText("--one\ttwo\r\nthree" + std::string(10000, '!'));
    InputFeed::Key(KeyCode::Control, true);
    Strike(KeyCode::V);
    // The tab becomes a space and the pair of line end characters one line break. These are 12
    // units, which is the limit, so the last "e" finds no room.
    EXPECT_EQ(field->GetText(), "one two\nthre");
    // Two refused hyphens and the 12 units taken. The 10000 marks behind them are not asked about,
    // so the cost of a paste is bound by the room and not by its length.
    EXPECT_EQ(asked, 14);
    // The next letter replaces what is marked.
    Strike(KeyCode::A);
    // Control is still held, so the A above marked the whole text. It has two lines, and at least
    // one visible mark is expected for each.
    int32_t marks = 0;
    for (const Graphic* mark : field->TextLabel()->GetSceneObject().GetComponentsBelow<Graphic>(Search::ActiveOnly))
        marks += mark->GetSceneObject().Name() == "Selection" && mark->RendererAlpha() > 0;
    EXPECT_GE(marks, 2);
    InputFeed::Key(KeyCode::Control, false);
}

TEST_F(InputFieldTest, EveryUnitPassesTheFilter) {
    field->Activate();
    field->SetCharacterLimit(8);
    field->Validate = [](const std::string&, int32_t, char16_t character) {
        return character == 'x' ? char16_t(0) : character == '\n' ? u' ' : character;
    };
    Type("axb\n");
    // The x is refused and the line break is turned into a space by the filter, which leaves three
    // of the eight units used.
    EXPECT_EQ(field->GetText(), "ab ");
    Type("\U0001F600"); // two units, whole
    // Three units and the two of the emoji leave room for three more, so the f is dropped.
    Type("cdef");
    EXPECT_EQ(field->GetText(), "ab \U0001F600cde");
    // Removes the e; two steps left then pass d and c, and the next Backspace must take both units
    // of the emoji at once.
    Strike(KeyCode::Backspace);
    Strike(KeyCode::Left);
    Strike(KeyCode::Left);
    Strike(KeyCode::Backspace);
    EXPECT_EQ(field->GetText(), "ab cd");
    // Refuses the second unit of a pair and lets the first one through.
    field->Validate = [](const std::string&, int32_t, char16_t character) {
        return character >= 0xDC00 && character < 0xE000 ? char16_t(0) : character;
    };
    // Half of it would be refused, so none of it comes.
    Type("\U0001F600");
    EXPECT_EQ(field->GetText(), "ab cd");
}

TEST_F(InputFieldTest, SelectionsAreToldAndReplaced) {
    field->SetText("one two");
    field->Activate();
    // Throws away what activating told, so the record starts with the selection.
    Told();
    field->TextSelected.Add(
        [this](std::string, int32_t begin, int32_t end) { told += Format("{0}-{1} ", begin, end); });
    field->TextSelectionEnded.Add([this](std::string, int32_t, int32_t) { told += "none "; });
    InputFeed::Key(KeyCode::LeftShift, true);
    Strike(KeyCode::Left);
    Strike(KeyCode::Left);
    InputFeed::Key(KeyCode::LeftShift, false);
    Type("en");
    EXPECT_EQ(field->GetText(), "one ten");
    // The first number is where the selection began and stays at 7; the second follows the caret.
    // Typing replaces units 5 to 7, so "wo" becomes "en".
    EXPECT_EQ(Told(), "7-6 7-5 none ");
}

TEST_F(InputFieldTest, DisablingLeavesTheFocusAndKeepsTheText) {
    field->Activate();
    Type("kept");
    Told();
    EXPECT_FALSE(field->Placeholder()->Enabled());
    field->GetSceneObject().SetActive(false);
    // Told at once, with no frame between, since the field is already inactive by the next one.
    EXPECT_EQ(Told(), "end(kept) deselected(kept) ");
    field->GetSceneObject().SetActive(true);
    EXPECT_EQ(field->GetText(), "kept");
    EXPECT_EQ(field->TextLabel()->GetText(), "kept");
}

} // namespace orvanta
