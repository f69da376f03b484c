/*
 * Checks four of the bound views from the model's side: a test sets a property and then looks at
 * the scene objects. One view model with a property for each case is bound in the fixture's
 * constructor, before a test adds its views. Bound gets a lambda that puts the widget and its
 * parts on the object, and UiFrame moves time on where something is animated or spread over
 * frames.
 */
#include "ui/mvvm/views/CounterViews.h"

#include "core/tasks/Job.h"
#include "engine/ui/Image.h"
#include "localisation/TextHelper.h"
#include "ui/mvvm/BoundViews.h"
#include "ui/mvvm/views/ScrollViews.h"
#include "ui/text/ZoText.h"

namespace orvanta {

namespace {

class TrophyData final : public RefCounted, public IScrollItemData {
public:
    // All rows share one name, as the list test looks only at their number.
    std::string Name() const override { return "Trophy"; }
};

class TrophyViewModel : public ViewModel<int32_t> {
public:
    Property<Ref<GraphicAnimatorParams>> Stars;
    Property<int32_t> Level;
    Property<Ref<ButtonCounterData>> News;
    Property<Ref<CostValueType>> Price;
    ScrollItemDataViewList<TrophyData> Trophies;
    void UpdateStaticData() override {}
    BOOST_DESCRIBE_CLASS(TrophyViewModel, (), (Stars, Level, News, Price, Trophies), (), ())
};
const BindableViewModel<TrophyViewModel> trophy;

class TrophyHolder : public ViewModelHolder<TrophyViewModel> {};
const Registered<TrophyHolder> trophyHolder;

} // namespace

class CounterViewsTest : public BoundViews<TrophyHolder> {
protected:
    CounterViewsTest() {
        // The manager's component is made before instance() asks for it, and both come before the
        // model is set.
        SceneObject::Create("jobs").AddComponent<JobManager>();
        JobManager::instance();
        holder.SetViewModel(model);
    }
    // The pool is shared by the whole process, so it is emptied after each test; otherwise items
    // of one test could turn up in the next.
    ~CounterViewsTest() override { SharedScrollItemsPool::Clear(); }
    SceneObject& Part(std::string_view name) {
        return Make<RectTransform>(name, &holder.GetTransform()).GetSceneObject();
    }
    Ref<TrophyViewModel> model = New<TrophyViewModel>();
};

TEST_F(CounterViewsTest, ARowOfStarsTellsWhenTheLastOneHasCome) {
    Bound<MaskableGraphicAnimatorView>("Stars", "Stars", [&](SceneObject& object) {
        auto& animator = object.AddComponent<UIMaskableGraphicAnimator>();
        for (const char* name : {"1", "2", "3"})
            animator.Objects.emplace_back(&Make<Image>(name, &object.GetTransform()));
    });
    int32_t told = 0;
    const auto show = [&](int32_t count) {
        // PreviousCount stays 0 and Instantly false, so the view takes the animated path, where
        // the callback depends on the index of the last star.
        auto stars = New<GraphicAnimatorParams>();
        stars->Count = count;
        stars->CompletedCallback = [&told] { ++told; };
        model->Stars.SetValue(stars);
    };
    show(3);
    EXPECT_EQ(told, 0);
    // Thirty frames of 0.1 add up to 3 seconds, time enough for three stars. Before them the count
    // has to be 0, which shows that the end is not told at the start.
    for (int32_t i = 0; i < 30; ++i) UiFrame(0.1f);
    EXPECT_EQ(told, 1);
    // With no stars there is no last one, so the animated path tells nothing and the count stays
    // at 1.
    show(0);
    for (int32_t i = 0; i < 5; ++i) UiFrame(0.1f);
    EXPECT_EQ(told, 1);
}

TEST_F(CounterViewsTest, LevelsStandInDigits) {
    std::vector<Handle<Image>> digits;
    auto& view = Bound<LevelCounterView>("Level", "Level", [&](SceneObject& object) {
        auto& counter = object.AddComponent<UILevelCounter>();
        // Units come first, so the place in the list is the power of ten: for 42 the entries 0 and
        // 1 are used and entry 2, the hundreds, is switched off.
        for (const char* name : {"units", "tens", "hundreds"})
            digits.emplace_back(&Make<Image>(name, &object.GetTransform()));
        counter.LevelNumbers = digits;
    });
    // Nobody has set the level yet, so its starting 0 has to be enough to hide the counter.
    EXPECT_FALSE(view.GetSceneObject().ActiveSelf());
    model->Level.SetValue(42);
    EXPECT_TRUE(view.GetSceneObject().ActiveSelf());
    EXPECT_TRUE(digits[1]->GetSceneObject().ActiveSelf());
    EXPECT_FALSE(digits[2]->GetSceneObject().ActiveSelf());
    // Position 0 is the units: 305 gives 5, then 30 gives 0, then 3 gives 3. The 0 in the middle
    // has to come out as a digit and not as a missing place.
    EXPECT_EQ(UILevelCounter::GetDigit(305, 0), 5);
    EXPECT_EQ(UILevelCounter::GetDigit(305, 1), 0);
    EXPECT_EQ(UILevelCounter::GetDigit(305, 2), 3);
}

TEST_F(CounterViewsTest, ButtonsTellWhatWaitsBehindThem) {
    SceneObject &mark = Part("Mark"), &number = Part("Number"), &label = Part("Label");
    auto& view = Bound<ButtonCounterView>("News", "News", [&](SceneObject& object) {
        auto& counter = object.AddComponent<UIButtonCounter>();
        counter.Exclamation = &mark;
        counter.DigitalCounter = &number;
        counter.New = &label;
    });
    // Sums up what can be seen in one string. The view's own object is tested first, because its
    // marks could still be active in themselves while the whole counter is hidden.
    const auto shown = [&](int32_t count, bool isNew) -> std::string {
        auto news = New<ButtonCounterData>();
        news->Value = count;
        news->ShowNew = isNew;
        model->News.SetValue(news);
        if (!view.GetSceneObject().ActiveSelf()) return "";
        return std::string(mark.ActiveSelf() ? "!" : "") + (number.ActiveSelf() ? "1" : "") +
               (label.ActiveSelf() ? "New" : "");
    };
    EXPECT_EQ(shown(1, false), "1");
    // ShowExclamation is never set in this test, so the mark comes from the count alone: one is
    // shown as a number, two as an exclamation.
    EXPECT_EQ(shown(2, false), "!");
    EXPECT_EQ(shown(0, false), "");
    EXPECT_EQ(shown(0, true), "New");
}

TEST_F(CounterViewsTest, AListGoesToTheScrollListBesideTheView) {
    // The row is a template and not an entry of the list: it has no parent and stands at x 2000,
    // well away from the list, which is 200 wide.
    auto& row = Make<UIScrollItem>("Row", nullptr, {2000, 0}, {200, 40});
    SceneObject& label = Part("Loading");
    auto& text = label.AddComponent<ZoText>();
    auto& view = Bound<ScrollView>(
        "Trophies", "Trophies",
        [&](SceneObject& object) {
            auto& list = object.AddComponent<UIScrollList>();
            list.MakeDefaultParts();
            list.Rectangle().SetSizeDelta({200, 200});
            list.scrollItemWidget = &row;
        },
        [&](ScrollView& one) { Set(one, "loadingText", Handle<ZoText>(&text)); });
    // There is nothing to show, and the label says so.
    EXPECT_TRUE(label.ActiveSelf());
    std::vector<Ref<TrophyData>> trophies;
    for (int32_t i = 0; i < 500; ++i) trophies.push_back(New<TrophyData>());
    model->Trophies.SetRange(trophies);
    // The list gets its frames before it is checked, since filling 500 items need not be over when
    // SetRange returns.
    for (int32_t i = 0; i < 30; ++i) UiFrame();
    EXPECT_FALSE(label.ActiveSelf());
    // The items have the indexes 0 to 499, so the 500 that is focused next lies just past the end.
    EXPECT_EQ(view.Scroll()->ItemsData()->Count(), 500);
    // The error is logged, not thrown.
    model->Trophies.FocusItem(500, true);
    // No frames run after this, so the label has to come back at once when the list is emptied.
    model->Trophies.Clear();
    EXPECT_TRUE(label.ActiveSelf());
}

} // namespace orvanta
