/*
 * Plays the flexible list from the outside, through a bound model, touches and wheel turns, and
 * measures where its entries end up. The fixture builds the view while it is inactive, ties a list
 * of steps and a scrolling wish to one model, and switches the view on last. Tests then change the
 * model through Show and Focus or move the list by hand, let frames pass, and compare places
 * counted from the viewport's middle. A second fixture runs the same setup along the vertical
 * axis.
 */
#include "ui/scroll/ZoFlexibleScroll.h"

#include "engine/ui/UiTest.h"
#include "engine/ui/input/PointerData.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/scroll/FlexibleScrollView.h"
#include "ui/scroll/UIFakeScrollRect.h"
#include "ui/scroll/UIFlexibleScrollItem.h"

namespace orvanta {

namespace {

// The model string doubles as the name, so ScrollTo("step10") can find the entry that Show made
// with index 10.
class StepViewModel : public ViewModel<std::string>, public INamedItem {
public:
    void UpdateStaticData() override {}
    std::string Name() const override { return Model; }
    BOOST_DESCRIBE_CLASS(StepViewModel, (), (), (), ())
};
const BindableViewModel<StepViewModel> step;

// The fixture binds to both properties by the strings "Steps" and "Place", so a rename here has to
// be made there and in the description below as well.
class PathViewModel : public ViewModel<int32_t> {
public:
    Property<ViewModels> Steps;
    Property<Ref<ScrollingData>> Place;
    void UpdateStaticData() override {}
    BOOST_DESCRIBE_CLASS(PathViewModel, (), (Steps, Place), (), ())
};
const BindableViewModel<PathViewModel> path;

class StepHolder : public ViewModelHolder<StepViewModel> {};
const Registered<StepHolder> stepHolder;
class PathHolder : public ViewModelHolder<PathViewModel> {};
const Registered<PathHolder> pathHolder;

// Looks for its holder among its own components, which is why the fixture adds a StepHolder to the
// widget template.
class StepWidget : public FlexibleScrollWidget {
public:
    ViewModelHolderBase* ViewModelHolder() override { return GetComponent<StepHolder>(); }
    BOOST_DESCRIBE_CLASS(StepWidget, (FlexibleScrollWidget), (), (), ())
};
const Registered<StepWidget> stepWidget;

} // namespace

// 300 units show two entries of 150; the gap between them is 10.
class ZoFlexibleScrollTest : public UiTest {
protected:
    explicit ZoFlexibleScrollTest(Axis axis = Axis::Horizontal) : axis(axis) {
        const bool lies = axis == Axis::Horizontal;
        auto& view = Make<RectTransform>("Path", nullptr, {}, lies ? Vector2{300, 100} : Vector2{100, 300});
        view.GetSceneObject().SetActive(false);
        // The image lets the view be touched.
        view.GetSceneObject().AddComponent<Image>();
        auto& content = Make<RectTransform>("Content", &view);
        content.SetPivot(lies ? Vector2{0, 0.5f} : Vector2{0.5f, 1});
        auto& container =
            Make<UIFlexibleScrollItem>("Container", &view, {}, lies ? Vector2{150, 100} : Vector2{100, 150});
        // The template lies below the view, where Containers() searches. Being inactive keeps it
        // out of that count.
        container.GetSceneObject().SetActive(false);
        container.contentRoot = &container.Rectangle();
        auto& widget = Make<StepWidget>("Widget", &view);
        widget.GetSceneObject().SetActive(false);
        widget.GetSceneObject().AddComponent<StepHolder>();
        holder = &view.GetSceneObject().AddComponent<PathHolder>();
        scroll = &view.GetSceneObject().AddComponent<ZoFlexibleScroll>();
        scroll->SetContent(&content);
        // Switches off the axis across the list, so a slanted drag moves the entries along one
        // direction only.
        scroll->SetScrolls(lies ? Axis::Vertical : Axis::Horizontal, false);
        Set(*scroll, "scrollAxis", ZoFlexibleScroll::ScrollAxis(axis));
        Set(*scroll, "itemTemplate", Handle<UIFlexibleScrollItem>(&container));
        Set(*scroll, "itemsContainer", Handle<Transform>(&content));
        auto& steps = view.GetSceneObject().AddComponent<FlexibleScrollView>();
        steps.BindingParameters.ModelHolderBase = holder;
        steps.BindingParameters.Target = "Steps";
        Set(steps, "widgetTemplates", std::vector<Handle<FlexibleScrollWidget>>{&widget});
        auto& place = view.GetSceneObject().AddComponent<FlexibleScrollingView>();
        place.BindingParameters.ModelHolderBase = holder;
        place.BindingParameters.Target = "Place";
        // Has to be added before the view is switched on, or the first containers would be missing
        // from shown.
        scroll->OnCreateItemEvent.Add([this](int32_t index, UIFlexibleScrollItem* item) { shown[index] = item; });
        Show(40);
        // The model is set before anything wakes up.
        holder->SetViewModel(model);
        view.GetSceneObject().SetActive(true);
        UiFrame();
    }
    // Reaches private fields through the class description, so the name must be one that is
    // described there. The value is written through an untyped pointer: T must be exactly the
    // field's type, hence 900.0f for a float and the explicit Handle<Transform> around a
    // RectTransform.
    template <class T> static void Set(Component& component, std::string_view field, T value) { // as a template does
        ObjectClass::Of(component).FindField(field)->With(component, ObjectClass::Access::Write,
                                                          [&](void* place) { *static_cast<T*>(place) = value; });
    }
    void Show(int32_t count) {
        ViewModels steps;
        for (int32_t i = 0; i < count; ++i) {
            auto one = New<StepViewModel>();
            one->SetModel("step" + std::to_string(i));
            steps.emplace_back(one);
        }
        model->Steps.SetValue(steps);
    }
    // Goes through the bound model instead of calling the list. A new wish object is set each
    // time, so asking for the same index again still changes the property's reference. The
    // callback lets tests tell a finished wish from an ignored one.
    void Focus(int32_t index, bool instantly) {
        auto wish = New<ScrollingData>();
        wish->TargetIdx = index;
        wish->Instantly = instantly;
        wish->Callback = [this] { ++arrivals; };
        model->Place.SetValue(wish);
    }
    // Counts a frame as 0.02 s, so half a second makes 25 frames. Rounding keeps a quotient just
    // below a whole number from losing a frame.
    void Frames(float seconds) {
        for (int32_t i = Maths::RoundToInt(seconds / 0.02f); i > 0; --i) UiFrame();
    }
    // A container's position is its middle, as its pivot lies there. Along the vertical axis
    // upward is positive, so earlier entries have larger values. An index that has had no
    // container yet makes at() throw.
    float MiddleOf(int32_t index) { // as the player sees it, 0 is the middle of the list
        const Vector3 place = scroll->GetTransform().ToLocalPoint(shown.at(index)->GetTransform().Position());
        return axis == Axis::Horizontal ? place.x : place.y;
    }
    size_t Containers() {
        return scroll->GetSceneObject().GetComponentsBelow<UIFlexibleScrollItem>(Search::ActiveOnly).size();
    }

    const Axis axis;
    // Initialised before the constructor's body runs, which already fills it through Show(40).
    Ref<PathViewModel> model = New<PathViewModel>();
    PathHolder* holder;
    ZoFlexibleScroll* scroll;
    std::map<int32_t, UIFlexibleScrollItem*> shown;
    int32_t arrivals = 0;
};

TEST_F(ZoFlexibleScrollTest, OnlyEntriesNearTheViewportHaveAContainer) {
    // Seen from the middle, the viewport runs from -150 to 150. Entry 0 fills -150 to 0 and entry
    // 1 fills 10 to 160. Entry 2 starts at 170, out of sight but within the 50 units of
    // AdditionalHideDistance, so it is the third container.
    EXPECT_EQ(Containers(), 3u);
    EXPECT_EQ(MiddleOf(0), -75);
    EXPECT_EQ(MiddleOf(1), 85);
    for (const auto& [index, container] : shown) {
        auto* viewModel = dynamic_cast<StepViewModel*>(container->Widget->ViewModelHolder()->ViewModel().get());
        ASSERT_TRUE(viewModel);
        EXPECT_EQ(viewModel->Name(), "step" + std::to_string(index));
    }
    Focus(20, true);
    UiFrame();
    EXPECT_NEAR(MiddleOf(20), 0, 0.01f);
    EXPECT_EQ(arrivals, 1);
    EXPECT_LE(Containers(), 6u);
}

class ZoFlexibleScrollDownTest : public ZoFlexibleScrollTest {
protected:
    ZoFlexibleScrollDownTest() : ZoFlexibleScrollTest(Axis::Vertical) {}
};

// The list cannot go past its ends: the first entry rests at 150 - 75 = 75 and the last at -75,
// while entry 20 has enough neighbours to reach 0.
TEST_F(ZoFlexibleScrollDownTest, EntriesStandBelowEachOther) {
    for (const int32_t index : {20, 0, 39}) {
        Focus(index, true);
        UiFrame();
        // The ends reach the viewport's edges.
        const float rest = index == 0 ? 75 : index == 39 ? -75 : 0;
        EXPECT_NEAR(MiddleOf(index), rest, 0.01f) << index;
    }
    EXPECT_NEAR(MiddleOf(38) - MiddleOf(39), 160, 0.01f);
    // Makes the entry above the last one 150 longer while the list stands at its end. The last
    // entry must still touch the lower edge afterwards.
    shown.at(38)->Rectangle().SetSize(Axis::Vertical, 300);
    UiFrame();
    EXPECT_NEAR(MiddleOf(39), -75, 0.01f);
}

// The smooth move is under way when a wish for a missing entry comes in. That wish must neither
// stop the move nor call its callback, so arrivals stays 0. Thirty frames of 0.02 s are 0.6 s,
// more than the longest duration of 0.4 s.
TEST_F(ZoFlexibleScrollTest, GoesToAnEntryInAShortTime) {
    scroll->ScrollTo("step10", true);
    // There is no such entry.
    Focus(99, false);
    for (int32_t i = 0; i < 30; ++i) UiFrame();
    EXPECT_NEAR(MiddleOf(10), 0, 0.01f);
    EXPECT_EQ(arrivals, 0);
}

// At position 0 entry 0 is wholly visible, so the wish for 20 is not followed. Entry 1 ends at
// 160, 10 past the edge, so the list moves. The order matters: the second round needs the list
// still at its start.
TEST_F(ZoFlexibleScrollTest, StaysForWhatIsInSightAsAWhole) {
    for (const int32_t wanted : {0, 1}) { // The second one is cut off.
        auto wish = New<ScrollingData>();
        wish->TargetIdx = 20;
        wish->Instantly = true;
        wish->StaysFor = {wanted, 30};
        model->Place.SetValue(wish);
        UiFrame();
        EXPECT_EQ(scroll->NormalizedPosition().x > 0, wanted == 1);
    }
}

TEST_F(ZoFlexibleScrollTest, NotchesAndTheirPartsAddUp) {
    Set(*scroll, "mouseScrollSpeed", 900.0f);
    // Returns how far entry 20 has moved to the left. Going back to 20 and stopping the movement
    // gives each run the same start, and two seconds let the motion run out.
    const auto way = [&](std::initializer_list<float> notches) {
        Focus(20, true);
        scroll->StopMovement();
        UiFrame();
        const float before = MiddleOf(20);
        for (const float part : notches) {
            PointerData wheel;
            wheel.WheelDelta = {0, part};
            scroll->OnWheel(&wheel);
        }
        Frames(2);
        return before - MiddleOf(20);
    };
    const float notch = way({1});
    EXPECT_GT(notch, 300);
    EXPECT_NEAR(way({0.25f, 0.25f, 0.25f, 0.25f}), notch, 1);
    // The parts add up to +0.5, yet a full notch backwards is expected: turning the wheel round
    // drops what is left of the way forwards.
    EXPECT_NEAR(way({0.5f, 0.5f, 0.5f, -1}), -notch, 1);
}

TEST_F(ZoFlexibleScrollTest, AColumnThatLiesInItLetsItMove) {
    // The negative speed reverses the wheel: here a positive notch pushes the content to the
    // right, unlike in the test above.
    Set(*scroll, "mouseScrollSpeed", -900.0f);
    auto& column = Make<Image>("Column", &scroll->GetTransform(), {}, {300, 100}).GetSceneObject();
    auto& list = column.AddComponent<UIFakeScrollRect>();
    list.SetScrolls(Axis::Horizontal, false);
    // The rows are 200 high in a column of 100 and reach from 50 down to -150, so the column
    // starts at its top with 100 units hidden below.
    list.SetContent(&Make<RectTransform>("Rows", &column.GetTransform(), {0, -50}, {300, 200}));
    Focus(20, true);
    UiFrame();
    Press({0, 0});
    MoveTo({-9, 0});
    // This step alone is (-3, 4), more down than across, but the whole way is (-12, 4). The
    // direction has to be judged by the whole way for the list to get the drag.
    MoveTo({-12, 4}); // The finger goes across, though not in this frame.
    MoveTo({-60, 4});
    Release({-60, 4});
    EXPECT_LT(MiddleOf(20), -40);

    PointerData wheel;
    wheel.WheelDelta = {0, -1};
    // Takes away the speed left by the drag, so that the velocities checked below can only come
    // from the wheel.
    scroll->StopMovement();
    Frames(0.5f);
    list.OnWheel(&wheel);
    EXPECT_EQ(scroll->Velocity().x, 0) << "the column has more to show below";
    wheel.WheelDelta = {0, 1};
    list.OnWheel(&wheel);
    list.OnWheel(&wheel);
    EXPECT_EQ(scroll->Velocity().x, 0) << "the same spin has led to its top";
    // The pause ends the spin. The next notch finds the column at its top and is handed on to the
    // list.
    Frames(0.5f);
    list.OnWheel(&wheel);
    EXPECT_GT(scroll->Velocity().x, 0);
}

TEST_F(ZoFlexibleScrollTest, WhatIsInTheMiddleStaysWhenLengthsChange) {
    Focus(20, true);
    UiFrame();
    // Shifts the list by about 0.6 units, 0.0001 of a scrolling range of 6390 - 300, which is well
    // within the tolerance of 2.
    scroll->SetNormalizedPosition(Axis::Horizontal, scroll->NormalizedPosition().x + 0.0001f);
    UiFrame();
    // Adds 250 units in front of entry 20, which would be pushed that far to the right if the
    // middle were not held.
    shown.at(19)->Rectangle().SetSize(Axis::Horizontal, 400);
    UiFrame();
    EXPECT_NEAR(MiddleOf(20), 0, 2);
}

// Both runs move the finger 120 units in 0.2 s, once in 2 steps of 60 and once in 10 steps of 12,
// and lift it in the frame of the last step. The content's own place is compared, as entry 5 may
// leave the viewport on the way.
TEST_F(ZoFlexibleScrollTest, AFlickGoesAsFarOnASlowMachine) {
    std::vector<float> ways;
    for (const float seconds : {0.1f, 0.02f}) {
        Focus(5, true);
        UiFrame(seconds);
        const float before = scroll->Content()->AnchoredPosition().x;
        InputFeed::TouchDown(0, Pixel({100, 0}));
        UiFrame(seconds);
        for (int32_t i = 1; i <= Maths::RoundToInt(0.2f / seconds); ++i) {
            const Vector2 place = Pixel({100 - 600 * seconds * float(i), 0});
            InputFeed::TouchMove(0, place);
            if (i == Maths::RoundToInt(0.2f / seconds)) InputFeed::TouchUp(0, place);
            UiFrame(seconds);
        }
        // Four seconds let the glide run out before the way is measured.
        for (float past = 0; past < 4; past += seconds) UiFrame(seconds);
        ways.push_back(scroll->Content()->AnchoredPosition().x - before);
    }
    EXPECT_NEAR(ways[0] / ways[1], 1, 0.1f);
}

TEST_F(ZoFlexibleScrollTest, TheSameCountRefreshesAndAnotherStartsAnew) {
    Focus(20, true);
    UiFrame();
    const float place = scroll->NormalizedPosition().x;
    Show(40);
    UiFrame();
    EXPECT_FLOAT_EQ(scroll->NormalizedPosition().x, place);
    Show(12);
    UiFrame();
    EXPECT_EQ(scroll->NormalizedPosition().x, 0);
    EXPECT_EQ(MiddleOf(0), -75);
    // No frame passes before the check: an empty list has to give up its containers at once.
    Show(0);
    EXPECT_EQ(Containers(), 0u);
}

TEST_F(ZoFlexibleScrollTest, ADragForgetsTheFocusAndGoesOnAlongTheList) {
    Focus(20, true);
    UiFrame();
    Press({0, 0});
    MoveTo({-30, 0});
    MoveTo({-60, 5});
    EXPECT_TRUE(scroll->IsDragging());
    // The wish is ignored during the drag.
    scroll->ScrollTo(3, true);
    // Entry 20 follows the finger to the left. Had the wish for entry 3 been obeyed, the list
    // would have jumped towards its start.
    EXPECT_LT(MiddleOf(20), -20);
    Release({-60, 5});
    EXPECT_FALSE(scroll->IsDragging());
    EXPECT_LT(scroll->Velocity().x, 0);
    // The finger also went 5 units up, but the list scrolls along one axis only.
    EXPECT_EQ(scroll->Velocity().y, 0);
}

} // namespace orvanta
