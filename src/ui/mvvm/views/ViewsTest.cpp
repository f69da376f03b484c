/*
 * Drives views through a bound view model: the tests set properties, advance frames and read what
 * the components show. They cover counting numbers, durations, typed and combined texts, clicks, a
 * sliding panel, a list of children and tabs. Several of them interrupt an animation, to check
 * that the replaced one does not report its completion.
 */
#include "core/tasks/Job.h"
#include "localisation/TextHelper.h"
#include "ui/forms/FormUtility.h"
#include "ui/mvvm/BoundViews.h"
#include "ui/mvvm/views/ClickCallbacks.h"
#include "ui/mvvm/views/ControlViews.h"
#include "ui/mvvm/views/ImageViews.h"
#include "ui/mvvm/views/TextViews.h"

namespace orvanta {

namespace {

class LootViewModel : public ViewModel<int32_t> {
public:
    Property<Ref<CounterTextData>> Gold;
    Property<std::string> Name, Color;
    Property<int32_t> Seconds;
    Property<bool> IsTurned;
    Property<Ref<Mvvm2Param<bool, bool>>> Panel;
    // Rows are of the same type as their parent, so one holder class serves both.
    ViewModelList<LootViewModel> Rows;
    Property<Ref<TabControlViewData>> Tab;
    void UpdateStaticData() override {}
    void Pressed(UITrigger* trigger) { pressed = trigger; }
    // The sender of the last click, null until one gets through.
    UITrigger* pressed = nullptr;
    BOOST_DESCRIBE_CLASS(LootViewModel, (), (Gold, Name, Color, Seconds, IsTurned, Panel, Rows, Tab, Pressed), (), ())
};
const BindableViewModel<LootViewModel> loot;

class LootHolder : public ViewModelHolder<LootViewModel> {};
const Registered<LootHolder> lootHolder;

} // namespace

class ViewsTest : public BoundViews<LootHolder> {
protected:
    // Members are initialised before the constructor's body runs, so model already exists here.
    ViewsTest() { holder.SetViewModel(model); }
    void Run(float seconds) {
        for (; seconds > 0; seconds -= 0.05f) UiFrame(0.05f);
    }
    // The fixed duration of 1 s switches off the timing by relative change, so a test knows how
    // far a count has come.
    void ShowGold(int32_t value) {
        auto data = New<CounterTextData>();
        data->Value = value;
        data->Duration = 1;
        data->CompletedCallback = [this](CounterTextView*, const Ref<CounterTextData>&) { ++completed; };
        model->Gold.SetValue(data);
    }

    Ref<LootViewModel> model = New<LootViewModel>();
    // Counts reached the end, over all data shown in a test.
    int32_t completed = 0;
};

TEST_F(ViewsTest, NumbersCountToTheirValue) {
    auto& view = Bound<CounterTextView>("Gold", "Gold", With<ZoText>());
    const ZoText& text = *view.GetComponent<ZoText>();
    ShowGold(1000);
    // Nothing was shown before, so 1000 stands from the start; the callback still waits for the 1
    // s to pass.
    Run(2);
    EXPECT_EQ(text.UnformattedText(), TextHelper::ToDigitNumber(1000));
    EXPECT_EQ(completed, 1);
    ShowGold(3000);
    // Half of a linear count from 1000 to 3000 is about 2000; the wide limits below allow for
    // uneven frames.
    Run(0.5f);
    // Digit groups are separated, and std::stoi would stop at the first separator.
    const int32_t half = std::stoi(TextHelper::RemoveNonDigitCharacters(text.UnformattedText()));
    EXPECT_GT(half, 1200);
    EXPECT_LT(half, 2800);
    // The count to 3000 never ends.
    ShowGold(2000);
    Run(2);
    EXPECT_EQ(text.UnformattedText(), TextHelper::ToDigitNumber(2000));
    // One for 1000 and one for 2000; the interrupted count adds nothing.
    EXPECT_EQ(completed, 2);
    // A null value empties the text and has no callback.
    model->Gold.SetValue(nullptr);
    EXPECT_EQ(text.UnformattedText(), "");
}

TEST_F(ViewsTest, SecondsAreWrittenAsADuration) {
    // The format holds a backslash and an n, as templates do, and the view has to turn them into a
    // line break. Positive seconds use the past format.
    auto& view = Bound<IntToTimeView>("Time", "Seconds", With<Text>(),
                                      [](IntToTimeView& one) { one.TimeInPastFormat = "{0}\\nleft"; });
    const Text& text = *view.GetComponent<Text>();
    model->Seconds.SetValue(3600);
    EXPECT_EQ(text.GetText(), FormUtility::FormatSecondsTwoMaxNoZeros(3600, false, false) + "\nleft");
    // The default format leaves out seconds, so 45 has no part to show, and the format with "left"
    // must not appear alone.
    model->Seconds.SetValue(45);
    // Nothing is left of the text without seconds.
    EXPECT_EQ(text.GetText(), "");
}

TEST_F(ViewsTest, TextsAreTypedLetterByLetter) {
    SceneObject::Create("jobs").AddComponent<JobManager>();
    JobManager::instance();
    auto& view = Bound<TextPrintSimulatorView>("Typed", "Name", With<ZoText>(), With<TextPrintSimulator>());
    ZoText& text = *view.GetComponent<ZoText>();
    // The view passes no text on to the printer, so the test writes it itself.
    text.SetText("Commander");
    model->Name.SetValue("Commander");
    EXPECT_EQ(text.MaxVisibleCharacters(), 0);
    // These 0.2 s go past the start delay of 0.1 s but are too short for all nine letters.
    for (int32_t i = 0; i < 10; ++i) UiFrame(0.02f);
    EXPECT_GT(text.MaxVisibleCharacters(), 0);
    EXPECT_LT(text.MaxVisibleCharacters(), 9);
    // Another second is enough to finish.
    for (int32_t i = 0; i < 50; ++i) UiFrame(0.02f);
    EXPECT_GE(text.MaxVisibleCharacters(), 9);
    EXPECT_FALSE(view.GetComponent<TextPrintSimulator>()->IsRunning());
}

TEST_F(ViewsTest, SeveralValuesMakeOneText) {
    model->Name.SetValue("Ruby");
    model->Seconds.SetValue(3);
    SceneObject& object = SceneObject::Create("Both", &holder.GetTransform());
    // Inactive until the format and the parameters are set, because the bindings are made from
    // them in OnCreate.
    object.SetActive(false);
    RectTransform::AddTo(object);
    auto& text = object.AddComponent<ZoText>();
    auto& view = object.AddComponent<MultiTextView>();
    // The places are swapped to show that the order of the parameters decides the number, not the
    // order in the text.
    view.Format = "{1}/{0}";
    for (const char* target : {"Name", "Seconds"}) {
        view.BindingParameters.emplace_back();
        view.BindingParameters.back().ModelHolderBase = &holder;
        view.BindingParameters.back().Target = target;
    }
    object.SetActive(true);
    EXPECT_EQ(text.UnformattedText(), "3/Ruby");
    // One changed value is enough to write the whole text again.
    model->Seconds.SetValue(4);
    EXPECT_EQ(text.UnformattedText(), "4/Ruby");
}

TEST_F(ViewsTest, TouchAreasCallTheModelWhileTheyMay) {
    auto& callback = Bound<UITriggerOnClickWithSenderCallback>("Area", "Pressed", With<UITrigger>());
    UITrigger& trigger = *callback.GetComponent<UITrigger>();
    // First a click that must be dropped, then the same click once the area accepts it.
    trigger.SetInteractable(false);
    trigger.OnPointerClick(nullptr);
    EXPECT_EQ(model->pressed, nullptr);
    trigger.SetInteractable(true);
    trigger.OnPointerClick(nullptr);
    EXPECT_EQ(model->pressed, &trigger);
}

TEST_F(ViewsTest, APanelThatIsStoppedOnItsWayTellsNobody) {
    RectTransform& root = Make<RectTransform>("Root", &holder.GetTransform(), {10, 0});
    auto& view =
        Bound<AppearanceAnimationView>("Panel", "Panel", With<CanvasGroup>(), [&](AppearanceAnimationView& one) {
            Set(one, "animationRoot", Handle<RectTransform>(&root));
            // The root rests at x = 10, so its hidden position is 110.
            Set(one, "hiddenPositionOffset", Vector2{100, 0});
        });
    const CanvasGroup& group = *view.GetComponent<CanvasGroup>();
    std::string told;
    const auto wish = [&](bool show, std::string name) {
        // Each wish adds its name when it completes, so told records both which ones finished and
        // in what order.
        model->Panel.SetValue(New<Mvvm2Param<bool, bool>>(show, false, [&told, name] { told += name; }));
    };
    wish(false, "hidden");
    // Long enough to start hiding but not to finish, so the next wish interrupts it.
    Run(0.1f);
    // Touch is refused from the start of the way out, not only at its end.
    EXPECT_FALSE(group.Interactable());
    // The group leaves in full view.
    EXPECT_EQ(group.Alpha(), 1);
    wish(true, "shown");
    Run(0.5f);
    EXPECT_EQ(root.AnchoredPosition(), (Vector2{10, 0}));
    EXPECT_TRUE(group.Interactable());
    wish(false, " gone");
    Run(0.5f);
    EXPECT_EQ(root.AnchoredPosition(), (Vector2{110, 0}));
    EXPECT_EQ(group.Alpha(), 0);
    // "hidden" is missing, because that animation was replaced before its end.
    EXPECT_EQ(told, "shown gone");
}

TEST_F(ViewsTest, ChildrenFollowAListOfViewModels) {
    SceneObject& row = SceneObject::Create("Row", &holder.GetTransform());
    // The template stays inactive, so it is not itself shown as a row.
    row.SetActive(false);
    RectTransform::AddTo(row);
    ViewModelHolderBase& rowHolder = row.AddComponent<LootHolder>();
    auto& items =
        Bound<ViewModelItemsView>("Rows", "Rows", [&](ViewModelItemsView& one) { one.itemTemplate = &rowHolder; });
    // Joins the names of the active rows in the order they are found, so one string checks both
    // membership and order.
    const auto names = [&] {
        std::string text;
        for (const LootHolder* shown : items.GetSceneObject().GetComponentsBelow<LootHolder>(Search::ActiveOnly))
            text += dynamic_cast<LootViewModel&>(*shown->ViewModel()).Name.Value();
        return text;
    };
    std::vector<Ref<LootViewModel>> rows;
    for (const char* name : {"a", "b", "c"}) {
        rows.push_back(New<LootViewModel>());
        rows.back()->Name.SetValue(name);
    }
    model->Rows.SetRange(rows);
    EXPECT_EQ(names(), "abc");
    // The row leaves the active ones, but its object is kept for later use, which the count of
    // children at the end confirms.
    model->Rows.Remove(rows[0]);
    EXPECT_EQ(names(), "bc");
    model->Rows.Add(rows[0]);
    // The returning row takes its place at the end, not its former one at the front.
    EXPECT_EQ(names(), "bca");
    // The item that waited came back.
    EXPECT_EQ(items.GetTransform().ChildCount(), 3);
}

TEST_F(ViewsTest, TheSelectedTabStandsOut) {
    auto& view = Bound<TabControlView>("Tabs", "Tab");
    for (const char* name : {"a", "b"}) {
        TabControlView::IdentTabButton tab;
        tab.TabContentIdent = name;
        // Both buttons begin at the same height, so a difference afterwards comes from the
        // selection.
        tab.TabButton = &Make<ZO_Btn>(name, &view.GetTransform());
        tab.Content.emplace_back(&Make<RectTransform>("Content", &view.GetTransform()).GetSceneObject());
        view.TabsButtons.push_back(tab);
    }
    auto data = New<TabControlViewData>();
    data->TabContentIdent = "b";
    model->Tab.SetValue(data);
    EXPECT_EQ(view.TabsButtons[0].TabButton->Rectangle().AnchoredPosition(), (Vector2{0, 0}));
    // The selected button is raised by 8, while the other stays where it was.
    EXPECT_EQ(view.TabsButtons[1].TabButton->Rectangle().AnchoredPosition(), (Vector2{0, 8}));
    // The selected tab cannot be pressed again.
    EXPECT_FALSE(view.TabsButtons[1].TabButton->Interactable());
    EXPECT_FALSE(view.TabsButtons[0].Content[0]->ActiveSelf());
    EXPECT_TRUE(view.TabsButtons[1].Content[0]->ActiveSelf());
}

} // namespace orvanta
