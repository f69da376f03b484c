/*
 * Checks that templates survive reading, copying and writing, that names and wired events lead to
 * the right targets, and that mistakes are logged with their line. The sample classes register
 * themselves when the program starts, which lets the texts name them. They cover properties,
 * inherited fields, lists, records, optionals, maps and events. SceneTest supplies the log that
 * the tests read; after a text without mistakes it must be empty. The last test applies the same
 * round trip to the registered component classes.
 */
#include "engine/scene/Templates.h"

#include "engine/scene/SceneTest.h"

namespace orvanta {

namespace {

// A plain record inside a list, not a component, so MakeDefault must refuse its name.
struct FormRow {
    std::string Title;
    Handle<Transform> Place;
    int32_t Count = 1;
};
BOOST_DESCRIBE_STRUCT(FormRow, (), (Title, Place, Count))

class FormWidget : public Component { // with a property, as engine components have them
public:
    float Size() const { return _size; }
    void SetSize(float size) { _size = size; }
    const std::string& GetText() const { return _text; }
    void SetText(std::string_view text) { _text = text; }
    // Leaves a trace by which a test can see that the call reached this part.
    void MakeDefaultParts() override { hasParts = true; }
    bool hasParts = false;

private:
    float _size = 1;
    std::string _text;
    // The getter and setter pairs are described, not _size and _text, so the texts say "Size" and
    // "Text" and the values pass through the setters. hasParts is not described and stays out of
    // the written form.
    BOOST_DESCRIBE_CLASS(FormWidget, (Component), (Size, SetSize, GetText, SetText), (), ())
};
const Registered<FormWidget> registeredWidget;

class FormBase : public Component {
public:
    Handle<SceneObject> Header;
    WiredEvent<int32_t> OnPick;
    // Both members are inherited by FormSample, whose records set them as if they were its own.
    BOOST_DESCRIBE_CLASS(FormBase, (Component), (Header, OnPick), (), ())
};
const Registered<FormBase> registeredBase;

class FormSample : public FormBase {
public:
    // Picked takes the number of the event and Plain takes nothing. Plain adds -1, so that the
    // order of the calls can be read from one list.
    void Picked(int32_t number) { picked.push_back(number); }
    void Plain() { picked.push_back(-1); }
    // Counted because the call must come exactly once for a tree, after its fields are set.
    void OnAfterDeserialize() override { ++deserialized; }

    Handle<FormWidget> Title;
    std::vector<Handle<FormWidget>> Cards;
    std::vector<FormRow> Rows;
    std::optional<Vector2> Offset;
    std::vector<int32_t> picked;
    int32_t deserialized = 0;

private:
    std::map<std::string, int32_t> _prices;
    // _prices is private but described, so it is read, copied and written. picked and deserialized
    // are left out, and a copy therefore starts with its own.
    BOOST_DESCRIBE_CLASS(FormSample, (FormBase), (Title, Cards, Rows, Offset, Picked, Plain), (), (_prices))
};
const Registered<FormSample> registeredSample;

// The long form, with "Components" and "Children" as lists. "Card" means the first of the two
// cards and "Card[1]" the second. The second listener has a fixed argument, 7, that replaces the
// number of the event. The // comment must not disturb the parser.
constexpr std::string_view form = R"({ "Name": "Sample", "Tag": "shop",
  "Components": [
    { "Class": "FormSample", "Title": "Header/Title", "Header": "Header", "Cards": ["Card", "Card[1]"], // two of a name
      "Rows": [{ "Title": "one", "Place": "Card[1]" }, { "Count": 3 }], "Offset": [1, 2.5], "_prices": { "gold": 5 },
      "OnPick": [{ "To": ".", "Call": "Picked" }, { "To": ".", "Call": "Picked", "With": 7 }, { "To": ".", "Call": "Plain" },
                 { "To": "Header", "Call": "SetActive", "With": false }] }],
  "Children": [
    { "Name": "Header", "Children": [{ "Name": "Title", "Components": [
        { "Class": "Transform", "LocalPosition": [1, 2, 3], "LocalEuler": [0, 90, 0] },
        { "Class": "FormWidget", "Enabled": false, "Size": 12.5, "Text": "Hello" }] }] },
    { "Name": "Card", "Components": [{ "Class": "FormWidget" }] },
    { "Name": "Card", "Active": false, "Components": [{ "Class": "FormWidget" }] }] })";

using TemplatesTest = SceneTest;

} // namespace

TEST_F(TemplatesTest, AFormIsReadCopiedAndWrittenWithoutADifference) {
    const SceneObject& read = Templates::Read(form, "Sample");
    for (const std::string& line : log.Lines) ADD_FAILURE() << line;
    const std::string written = Templates::Write(read);
    // The written text is in the short form, unlike the one read first, so the comparison starts
    // from it: reading and writing it again must change nothing.
    EXPECT_EQ(Templates::Write(Templates::Read(written, "Again")), written) << written;

    SceneObject& object = *SceneObject::Instantiate(read);
    const FormSample& copy = *object.GetComponent<FormSample>();
    EXPECT_EQ(copy.Title.Get(), object.GetTransform().FindChild("Header/Title")->GetComponent<FormWidget>());
    EXPECT_EQ(copy.Title->Size(), 12.5f);
    EXPECT_EQ(copy.Title->GetText(), "Hello");
    EXPECT_FALSE(copy.Title->Enabled());
    // Child 0 is Header and child 1 the first Card, so "Card[1]" is child 2. The reference must
    // lead into the copy, not back to the template.
    EXPECT_EQ(copy.Rows[0].Place.Get(), &object.GetTransform().Child(2));
    EXPECT_EQ(copy.Cards[1]->GetSceneObject().ActiveSelf(), false);
    EXPECT_EQ(copy.deserialized, 1);
    EXPECT_EQ(*copy.Offset, (Vector2{1, 2.5f}));
    // The name of the root is part of the text, so the copy needs the same one before the two
    // texts can agree.
    object.SetName("Sample");
    EXPECT_EQ(Templates::Write(object), written);
}

TEST_F(TemplatesTest, WiredListenersComeFirstAndTakeWhatTheyCan) {
    SceneObject& object = *SceneObject::Instantiate(Templates::Read(form, "Sample"));
    FormSample& sample = *object.GetComponent<FormSample>();
    sample.OnPick.Add([&sample](int32_t number) { sample.picked.push_back(-number); });
    sample.OnPick(3);
    // Picked gets 3 from the event, then its fixed 7; Plain adds -1. The listener added in code
    // comes after the wired ones with -3. The fourth wired call switches Header off and leaves no
    // number.
    EXPECT_EQ(sample.picked, (std::vector<int32_t>{3, 7, -1, -3}));
    // The listener added in code is not counted.
    EXPECT_EQ(sample.OnPick.WiredCount(), 4);
    EXPECT_FALSE(sample.Header->ActiveSelf());
}

TEST_F(TemplatesTest, MistakesAreToldWithTheirLineAndTheRestOpens) {
    const SceneObject& read = Templates::Read(R"({ "Name": "Bad",
  "Components": [
    { "Class": "FormSample",
      "Titel": "Header",
      "Title": "Nowhere/Title", "Header": "Header" },
    { "Class": "FormSampel" }, /* a
                                  long comment */
    { "Class": "FormWidget", "Size": "wide", "Text": "good" }],
  "Children": [{ "Name": "Header" }] })",
                                              "Bad");
    const std::vector<std::string> expected = {"Bad:6: ", "Bad:4: ", "Bad:5: ", "Bad:8: "};
    ASSERT_EQ(log.Lines.size(), expected.size());
    for (size_t i = 0; i < expected.size(); ++i) EXPECT_TRUE(log.Lines[i].starts_with(expected[i])) << log.Lines[i];
    // Header stands on the same line as the bad Title and is still set; one bad field does not
    // cost its component the others.
    EXPECT_TRUE(read.GetComponent<FormSample>()->Header);
    EXPECT_EQ(read.GetComponent<FormWidget>()->GetText(), "good");
    // Text that cannot be parsed leaves no tree to return, so this throws where the mistakes above
    // are logged.
    EXPECT_THROW(Templates::Read("{ \"Name\": ", "Broken"), TemplateError);
}

TEST_F(TemplatesTest, ReferencesFindTheirNodesByName) {
    // In the short form "+" adds a child, "#" in a key changes one that exists, and "#" in a value
    // looks a node up by name. Title and Cards are not written at all and have to be found by the
    // names of the fields.
    const SceneObject& read = Templates::Read(R"({ "Name": "Sample",
  "FormSample": { "Header": "#Top", "Rows": [{ "Place": "#Cards[2]/Title" }, { "Place": "#" }] },
  "+Top": { "+Title": { "FormWidget": { "Size": 2 } }, "#Title": { "FormWidget": { "Text": "both" } } },
  "+List": { "+Cards": { "Repeat": 3, "FormWidget": {}, "+Title": { "FormBase": { "Header": "#Top" } } } } })",
                                              "Sample");
    for (const std::string& line : log.Lines) ADD_FAILURE() << line;
    const FormSample& sample = *read.GetComponent<FormSample>();
    const Transform& root = read.GetTransform();
    EXPECT_EQ(sample.Header->Name(), "Top");
    // Top/Title lies two levels down and the three Cards/Title lie three levels down, so the first
    // wins without being ambiguous.
    EXPECT_EQ(&sample.Title->GetTransform(), root.FindChild("Top/Title")); // the shallowest of four
    EXPECT_EQ(sample.Title->Size(), 2);
    EXPECT_EQ(sample.Title->GetText(), "both");
    ASSERT_EQ(sample.Cards.size(), 3u);
    // Repeat makes three nodes of one name, and the index in "#Cards[2]" counts from 0, so it
    // means the third.
    EXPECT_EQ(sample.Rows[0].Place.Get(), &sample.Cards[2]->GetTransform().Child(0));
    EXPECT_EQ(sample.Rows[1].Place.Get(), &root);
    EXPECT_EQ(sample.Rows[0].Place->GetComponent<FormBase>()->Header, sample.Header); // found above itself
    EXPECT_EQ(sample.deserialized, 1);
}

TEST_F(TemplatesTest, MistakesOfTheShortFormSayWhatWasExpected) {
    const std::pair<std::string, std::string> cases[] = {
        {R"("FormWidgit": {})", "unknown class \"FormWidgit\""},
        {R"("FormWidget": 3)", "expected a record with fields of FormWidget"},
        {R"("+Child": [])", "a child is a record"},
        {R"("+Child": { "Repeat": 0 })", "\"Repeat\" is a number from 1 to 1000"},
        {R"("#Gone": {})", "there is no \"Gone\" below \"Bad\" to change"},
        {R"("sise": [1, 2])", "short_forms.json has no \"sise\""},
        {R"("fixed": 3)", "expected a list of at least 1"},
        {R"("text": "Huge")", "\"@FontStyles/Huge\" leads to no ZoFontStyle"},
        {R"("FormBase": { "Header": "#A" }, "+A": { "Repeat": 2 })", "2 nodes called \"A\" are equally near"},
        {R"("FormBase": {}, "+Header": { "Repeat": 2 })", "several nodes fit the field \"Header\": name one, or null"},
        {R"("FormSample": {}, "+Title": {})", "\"Title\" leads to no FormWidget"}};
    for (const auto& [text, reason] : cases) {
        log.Lines.clear();
        Templates::Read("{ \"Name\": \"Bad\",\n" + text + "\n}", "Bad");
        EXPECT_EQ(log.Lines, std::vector<std::string>{"Bad:2: " + reason});
    }
}

TEST_F(TemplatesTest, ADefaultFormHasAPartForEachField) {
    const SceneObject* made = Templates::MakeDefault("FormSample");
    ASSERT_TRUE(made);
    const FormSample& sample = *made->GetComponent<FormSample>();
    EXPECT_EQ(&sample.Title->GetSceneObject(), &made->GetTransform().FindChild("Title")->GetSceneObject());
    EXPECT_TRUE(sample.Title->hasParts);
    EXPECT_EQ(sample.Header->Name(), "Header");
    EXPECT_EQ(Templates::MakeDefault("FormRow"), nullptr);
    EXPECT_EQ(Templates::MakeDefault("NoSuchClass"), nullptr);
}

// Finds fields that cannot be copied or written, and bases that somebody forgot to register.
TEST_F(TemplatesTest, EveryRegisteredComponentHasADefaultTemplate) {
    // The copies go below an inactive object, so none of them becomes active in the scene.
    SceneObject& closet = SceneObject::Create("closet");
    closet.SetActive(false);
    int32_t opened = 0;
    // Tests of other files note further ones.
    const size_t count = ObjectClass::AllClasses().size();
    for (size_t i = 0; i < count; ++i) {
        const ObjectClass& type = ObjectClass::AllClasses()[i];
        // Classes that cannot be made are skipped, and so are transforms, since an object has one
        // from the start.
        if (!type.IsRegistered || !type.Make || !type.IsA(typeid(Component)) || type.IsA(typeid(Transform))) continue;
        SCOPED_TRACE(type.Name);
        const SceneObject* made = Templates::MakeDefault(type.Name);
        ASSERT_TRUE(made);
        SceneObject* copy = SceneObject::Instantiate(*made, closet.GetTransform());
        copy->SetName(made->Name());
        // A field that is written but not copied shows up here as a difference between the two
        // texts.
        EXPECT_EQ(Templates::Write(*copy), Templates::Write(*made));
        ++opened;
        for (const std::string& line : log.Lines) ADD_FAILURE() << line;
        log.Lines.clear();
    }
    // Guards against a loop that skips everything and so passes without testing.
    EXPECT_GT(opened, 5);
}

} // namespace orvanta
