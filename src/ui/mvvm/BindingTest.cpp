/*
 * Checks bindings end to end: view models with described members, a holder that carries one of
 * them, and views or callbacks bound to a member by name. The tests give the holder a model,
 * change it, swap it or destroy an object, and compare what probes and models recorded. Handles
 * and a count of live panels show whether references are let go. A failure at a component's start
 * ends up in log rather than in the test, so some tests read log.Lines.
 */
#include "ui/mvvm/Binding.h"

#include "engine/scene/Templates.h"
#include "ui/mvvm/BoundViews.h"
#include "ui/mvvm/ElementViews.h"

namespace orvanta {

namespace {

class RowViewModel : public SelectableViewModel {
public:
    void UpdateStaticData() override {}
};

class ShelfViewModel : public ViewModel<int32_t> {
public:
    Property<int32_t> Count;
    Property<float> Share;
    Property<bool> IsOpen;
    SelectableViewModelList<RowViewModel> Rows;

    // SetModel(3) thereby makes Count 3, the number the probes see.
    void UpdateStaticData() override { Count.SetValue(Model); }
    void Clicked() { ++clicks; }
    void Moved(float value) { Share.SetValue(value); }
    void Seen(LifecycleEvents event) { events.push_back(event); }
    void Handed(const Value& value) { handed = value; }
    int32_t clicks = 0;
    std::vector<LifecycleEvents> events;
    Value handed;
    // clicks, events and handed are left out: no binding names them, the tests read them directly.
    BOOST_DESCRIBE_CLASS(ShelfViewModel, (), (Count, Share, IsOpen, Rows, Clicked, Moved, Seen, Handed), (), ())
};
const BindableViewModel<ShelfViewModel> shelf;

class WideShelfViewModel : public ShelfViewModel {
public:
    Property<std::string> Label;
    BOOST_DESCRIBE_CLASS(WideShelfViewModel, (ShelfViewModel), (Label), (), ())
};
const BindableViewModel<WideShelfViewModel> wideShelf;

// Has no BindableViewModel beside it, so looking up a property in it throws.
class UnlistedViewModel : public ViewModel<int32_t> {
public:
    void UpdateStaticData() override {}
};

class ShelfHolder : public ViewModelHolder<ShelfViewModel> {};
const Registered<ShelfHolder> shelfHolder;

class CounterPanel : public ViewModelBehaviour<CounterPanel> { // its own view model
public:
    // Holder and model are one object here: it keeps its bindings and they keep their model, a
    // circle that must be broken when the panel ends. The count shows whether it was.
    CounterPanel() { ++alive; }
    ~CounterPanel() override { --alive; }
    Property<int32_t> Count;
    void UpdateStaticData() override {}
    static inline int32_t alive = 0;
    BOOST_DESCRIBE_CLASS(CounterPanel, (ViewModelHolderBase), (Count), (), ())
};
const Registered<CounterPanel> counterPanel;
const BindableViewModel<CounterPanel> bindableCounterPanel;

class TextProbe : public ValueViewBase<std::string> { // a view of another type than the property's
public:
    std::vector<std::string> Seen;

private:
    // Count is an int32_t and arrives converted: 3 as "3", and no model as "", the default of a
    // string.
    void OnValueChanged(const std::string& value) override { Seen.push_back(value); }
    BOOST_DESCRIBE_CLASS(TextProbe, (ValueView), (), (), ())
};
const Registered<TextProbe> textProbe;

} // namespace

using BindingTest = BoundViews<ShelfHolder>;

TEST_F(BindingTest, ATemplateBindsItsElementsToItsOwnHolder) {
    const SceneObject& card = Templates::Read(R"({ "Name": "Card",
  "Components": [{ "Class": "ShelfHolder" }],
  "Children": [
    { "Name": "Count", "Components": [
      { "Class": "TextProbe", "BindingParameters": { "ModelHolderBase": ".", "Target": "Count" } }] },
    { "Name": "Buy", "Components": [
      { "Class": "Button" },
      { "Class": "ButtonOnClickCallback", "ModelHolderBase": ".", "Target": "Clicked" },
      { "Class": "GroupAlphaView", "Alpha": 0.2, "BindingParameters": { "ModelHolderBase": ".", "Target": "IsOpen" } },
      { "Class": "CanvasGroup" }] }] })",
                                              "Card");
    for (const std::string& line : log.Lines) ADD_FAILURE() << line;
    Ref<ShelfViewModel> models[] = {New<ShelfViewModel>(), New<ShelfViewModel>()};
    for (int32_t i = 0; i < 2; ++i) {
        models[i]->SetModel(i + 1);
        models[i]->IsOpen.SetValue(i == 1);
        SceneObject& copy = *SceneObject::Instantiate(card);
        // Only the copy's holder gets a model. Had its elements stayed tied to the card's holder,
        // the probe would not show i + 1.
        copy.GetComponent<ShelfHolder>()->SetViewModel(models[i]);
        EXPECT_EQ(copy.GetComponentBelow<TextProbe>(Search::ActiveOnly)->Seen.back(), std::to_string(i + 1));
        // The second model is open and gets the 0.2 from the template; the first is closed and
        // stays at 1.
        EXPECT_FLOAT_EQ(copy.GetComponentBelow<CanvasGroup>(Search::ActiveOnly)->Alpha(), i == 1 ? 0.2f : 1);
        copy.GetComponentBelow<Button>(Search::ActiveOnly)->OnClick();
        EXPECT_EQ(models[i]->clicks, 1);
    }
}

TEST_F(BindingTest, ViewsFollowTheModelOfTheirHolder) {
    TextProbe& probe = Bound<TextProbe>("Count", "Count");
    auto first = New<ShelfViewModel>(), second = New<ShelfViewModel>();
    first->SetModel(3);
    second->SetModel(4);
    holder.SetViewModel(first);
    first->SetModel(5);
    holder.SetViewModel(second);
    // Nobody follows this model any more.
    first->SetModel(6);
    // The same model once more is reported all the same, hence the second "4".
    holder.SetViewModel(second);
    // The "" comes from the start without a model, 3 and 5 from the first model, 4 twice from the
    // second. The 6 is missing because the switch unsubscribed the binding from the first model.
    EXPECT_EQ(probe.Seen, (std::vector<std::string>{"", "3", "5", "4", "4"}));
}

TEST_F(BindingTest, AModelReplacedSilentlyStaysUntilTheNextBinding) {
    TextProbe& probe = Bound<TextProbe>("Count", "Count");
    auto first = New<ShelfViewModel>();
    // Watches without keeping alive, so it turns null when the last Ref is gone.
    Handle<ShelfViewModel> watched = first;
    holder.SetViewModel(std::move(first));
    // With true the holder tells nobody, so the binding stays hooked to the first model, and its
    // _model is what still keeps that alive.
    holder.SetViewModel(New<ShelfViewModel>(), true);
    ASSERT_TRUE(watched);
    watched->SetModel(9);
    EXPECT_EQ(probe.Seen.back(), "9");
    // This time the holder tells: FindMember overwrites _model, which frees the first model, and
    // the probe gets the default.
    holder.SetViewModel(nullptr);
    EXPECT_FALSE(watched);
    EXPECT_EQ(probe.Seen.back(), "");
}

TEST_F(BindingTest, AViewThatFailsAtItsStartNeverWakesUp) {
    // The empty Target makes FindMember throw inside Start, before the holder knows the binding.
    // The error is logged with the element's path.
    TextProbe& probe = Bound<TextProbe>("Nameless", "");
    ASSERT_FALSE(log.Lines.empty());
    EXPECT_NE(log.Lines.back().find("Binding target is null MainCanvas/Holder/Nameless"), std::string::npos)
        << log.Lines.back();
    holder.SetViewModel(New<ShelfViewModel>());
    // Not even the "" of a start without a model arrived, nor anything from the model set above.
    EXPECT_TRUE(probe.Seen.empty());
}

TEST_F(BindingTest, BindingsOutliveTheirViews) {
    TextProbe& probe = Bound<TextProbe>("Count", "Count");
    DestroyObject(&probe.GetSceneObject());
    UiFrame();
    // The view is gone, but the holder still keeps its binding, which looks for Count in the new
    // model. That class is not bindable, so the error comes out of SetViewModel.
    EXPECT_THROW(holder.SetViewModel(New<UnlistedViewModel>()), ArgumentError);
}

TEST_F(BindingTest, NothingStaysWhenAHolderEnds) {
    auto model = New<ShelfViewModel>();
    Handle<ShelfViewModel> watched = model;
    // Moved, so that the test itself holds no Ref and cannot be what keeps the model alive.
    holder.SetViewModel(std::move(model));
    Bound<TextProbe>("Count", "Count");
    Bound<ButtonOnClickCallback>("Button", "Clicked", With<Button>());
    DestroyObject(&holder.GetSceneObject());
    UiFrame();
    // Null only if the holder, the value binding and the command binding have all let go of the
    // model.
    EXPECT_FALSE(watched);

    const SceneObject& panel = Templates::Read(R"({ "Name": "Panel",
  "Components": [{ "Class": "CounterPanel" },
                 { "Class": "TextProbe", "BindingParameters": { "ModelHolderBase": ".", "Target": "Count" } }] })",
                                               "Panel");
    // Counted after the template is read, so that a panel belonging to the template itself is not
    // taken for one left over.
    const int32_t before = CounterPanel::alive;
    for (int32_t i = 0; i < 10; ++i) {
        SceneObject& copy = *SceneObject::Instantiate(panel);
        copy.GetComponent<CounterPanel>()->Count.SetValue(7);
        EXPECT_EQ(copy.GetComponent<TextProbe>()->Seen.back(), "7");
        DestroyObject(&copy);
        UiFrame();
    }
    EXPECT_EQ(CounterPanel::alive, before);
}

TEST_F(BindingTest, MembersAreFoundByExactClassAndName) {
    ViewModelService& service = ViewModelService::Instance();
    auto wide = New<WideShelfViewModel>();
    // The result points into the model itself and is valid only while the model lives; that is why
    // a binding holds a Ref to it.
    EXPECT_EQ(service.GetProperty(wide.get(), "Label"), &wide->Label);
    // The property is inherited.
    EXPECT_EQ(service.GetProperty(wide.get(), "Count"), &wide->Count);
    // No model is no error: a binding then simply has no property.
    EXPECT_EQ(service.GetProperty(nullptr, "Count"), nullptr);
    // Label is a property and no function. A missing function gives null, whereas a missing
    // property throws, as below.
    EXPECT_EQ(service.GetMethodInfo(wide.get(), "Label"), nullptr);
    EXPECT_NE(service.GetMethodInfo(wide.get(), "Clicked"), nullptr);
    try {
        // Label belongs to the derived class, so a plain ShelfViewModel must not find it.
        service.GetProperty(New<ShelfViewModel>().get(), "Label");
        FAIL();
    } catch (const ArgumentError& error) {
        EXPECT_NE(error.Message().find("ViewModel ShelfViewModel not contains property Label"), std::string::npos);
    }
}

TEST_F(BindingTest, ControlsCallTheModel) {
    auto& click = Bound<ButtonOnClickCallback>("Button", "Clicked", With<Button>());
    // Starts without an error, since a missing function only leaves Action null.
    auto& lost = Bound<ButtonOnClickCallback>("Lost", "NoSuchFunction", With<Button>());
    auto& slide = Bound<SliderOnValueChangedCallback>("Slider", "Moved", With<Slider>());
    auto& wired = Bound<MvvmCallback>("Wired", "Handed");
    // There is no model yet.
    click.GetComponent<Button>()->OnClick();
    auto model = New<ShelfViewModel>();
    holder.SetViewModel(model);
    click.GetComponent<Button>()->OnClick();
    lost.GetComponent<Button>()->OnClick();
    slide.GetComponent<Slider>()->SetValue(0.25f);
    wired.ExecuteEventNoParams();
    // Two clicks, one counted: the first came before there was a model.
    EXPECT_EQ(model->clicks, 1);
    EXPECT_EQ(model->Share.Value(), 0.25f);
    EXPECT_EQ(model->handed.AsObject<MvvmCallback>(), &wired);
    // The two would keep each other alive.
    model->handed = {};

    // A flag is no number.
    auto& wrong = Bound<ToggleOnValueChangedCallback>("Toggle", "Moved", With<Toggle>());
    // The toggle passes a bool and Moved takes a float, so TakesOne refuses it and Start throws.
    // The event is hooked up by then, but without an Action the change below goes nowhere.
    ASSERT_FALSE(log.Lines.empty());
    wrong.GetComponent<Toggle>()->SetIsOn(true);
    EXPECT_EQ(model->Share.Value(), 0.25f);
}

TEST_F(BindingTest, TheModelHearsHowAnElementLives) {
    auto& callback = Bound<LifecycleCallback>("Element", "Seen");
    UiFrame();
    auto model = New<ShelfViewModel>();
    holder.SetViewModel(model);
    DestroyObject(&callback.GetSceneObject());
    UiFrame();
    // Enabled and Started came while the holder had no model, and nothing stores them for later.
    EXPECT_EQ(model->events, (std::vector{LifecycleEvents::Disabled, LifecycleEvents::Destroyed}));
}

TEST_F(BindingTest, ListsTellOfWhatIsNewOrGone) {
    ViewModelList<RowViewModel> list;
    // It holds the new and the old count.
    std::vector<std::pair<size_t, size_t>> told;
    list.CollectionChanged.Add([&](ICollectionProperty* sender, const CollectionChangedArgs& args) {
        EXPECT_EQ(sender, &list);
        told.emplace_back(args.NewItems.size(), args.OldItems.size());
    });
    auto a = New<RowViewModel>(), b = New<RowViewModel>();
    // The same item may be in the list twice, and counts twice.
    list.AddRange({a, b, a});
    list.SetRange({a, b});
    EXPECT_TRUE(list.Remove(a));
    EXPECT_FALSE(list.Remove(a));
    list.Clear();
    list.Clear();
    // Six calls give six entries in their order. SetRange names its two new items but none of the
    // three it replaced, the Remove that finds nothing still tells of one old item, and clearing
    // an empty list tells {0, 0}.
    EXPECT_EQ(told, (std::vector<std::pair<size_t, size_t>>{{3, 0}, {2, 0}, {0, 1}, {0, 1}, {0, 1}, {0, 0}}));
    // The list is empty, so even index 0 is out of range.
    EXPECT_THROW(list.FocusItem(0, true), ArgumentError);
    EXPECT_FALSE(list.FocusedItem());
}

TEST_F(BindingTest, OneOfAListIsSelected) {
    SelectableViewModelList<RowViewModel> list;
    auto a = New<RowViewModel>(), b = New<RowViewModel>();
    list.SetRange({a, b});
    std::vector<RowViewModel*> told;
    list.OnSelectionChanged.Add([&](const Ref<RowViewModel>& item) { told.push_back(item.get()); });
    list.Select(0);
    // Selecting b takes the mark off a, as one item at most is selected.
    list.Select(b);
    EXPECT_FALSE(a->Selected.Value());
    EXPECT_TRUE(b->Selected.Value());
    // An item from outside is refused and not told: told ends up with a, b and the nullptr of
    // Deselect.
    EXPECT_THROW(list.Select(New<RowViewModel>()), ArgumentError);
    list.Deselect();
    EXPECT_EQ(told, (std::vector<RowViewModel*>{a.get(), b.get(), nullptr}));
}

TEST_F(BindingTest, ElementViewsDriveTheirComponent) {
    auto& alpha = Bound<AlphaView>("Alpha", "Share", With<CanvasGroup>());
    auto& group = Bound<GroupAlphaView>("Group", "IsOpen", With<CanvasGroup>());
    auto& hidden = Bound<VisibilityView>("Hidden", "IsOpen");
    // Turns the rule round: IsOpen now switches the object off.
    hidden.Invert = true;
    // The group is untouched without a model.
    EXPECT_EQ(alpha.GetComponent<CanvasGroup>()->Alpha(), 1);
    auto model = New<ShelfViewModel>();
    model->Share.SetValue(0.5f);
    model->IsOpen.SetValue(true);
    holder.SetViewModel(model);
    EXPECT_EQ(alpha.GetComponent<CanvasGroup>()->Alpha(), 0.5f);
    // Nothing here sets Alpha on the view, so 0.4 is its own default; the template in the first
    // test overrides it with 0.2.
    EXPECT_FLOAT_EQ(group.GetComponent<CanvasGroup>()->Alpha(), 0.4f);
    EXPECT_FALSE(group.GetComponent<CanvasGroup>()->BlocksRaycasts());
    EXPECT_FALSE(hidden.GetSceneObject().ActiveSelf());
    // The change also reaches what is switched off.
    model->IsOpen.SetValue(false);
    // The binding belongs to the holder, so it hears the change while the object is off and can
    // bring it back.
    EXPECT_TRUE(hidden.GetSceneObject().ActiveSelf());
    EXPECT_EQ(group.GetComponent<CanvasGroup>()->Alpha(), 1);
}

} // namespace orvanta
