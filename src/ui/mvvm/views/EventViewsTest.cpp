/*
 * Tests event views in a small scene, against a view model held by the fixture. Each test binds a
 * view to one property of that model, sets values, lets frames pass with UiFrame or Run, and then
 * looks at places, parents, alpha or the callbacks received. The cases are the frame over the pass
 * buttons, the level under a marker, a card flying out of a box, and the opening of a whole box.
 */
#include "ui/mvvm/views/EventViews.h"

#include "engine/draw/Camera.h"
#include "engine/ui/layout/LineLayoutGroup.h"
#include "features/boxes/UniversalBoxHelper.h"
#include "render/pools/ObjectsPool.h"
#include "ui/boxes/UIUniversalBoxItemViewModel.h"
#include "ui/boxes/UIUniversalContainerHarvesterView.h"
#include "ui/boxes/UniversalContainerAnimationView.h"
#include "ui/micropass/MicroPassFormButtonViewModel.h"
#include "ui/mvvm/BoundViews.h"
#include "ui/mvvm/views/CheckCcLevelView.h"
#include "ui/scroll/UILayout.h"
#include "ui/scroll/UIManagedScrollRect.h"
#include "ui/upgrade/CommandCenterProgressInfo.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

namespace {

// Sets just IsSelected, the one thing the buttons' view reads from the model to place its frame.
class PassButton : public MicroPassFormButtonViewModel {
public:
    explicit PassButton(bool isSelected) { Model.IsSelected = isSelected; }
    void UpdateStaticData() override {}
    std::string Name() const override { return ""; }
};

// A row that carries a level. The box test also uses one as a plain item to fill its deck.
class LevelRow : public CommandCenterProgressInfoItemViewModel {
public:
    explicit LevelRow(int32_t level) {
        Model = New<CommandCenterProgressInfoItemModel>();
        Model->ccLevel = level;
    }
    void UpdateStaticData() override {}
    std::string Name() const override { return ""; }
};

// One property for each view under test. The names given to the describe macro are those the tests
// bind by.
class EventViewModel : public ViewModel<int32_t> {
public:
    ScrollItemDataViewList<PassButton> Buttons;
    Property<Callback<void(int32_t)>> Level;
    Property<std::optional<UniversalContainerItemParams>> Card;
    Property<std::optional<UniversalContainerParams>> Box;
    void UpdateStaticData() override {}
    BOOST_DESCRIBE_CLASS(EventViewModel, (), (Buttons, Level, Card, Box), (), ())
};
const BindableViewModel<EventViewModel> event;
class EventHolder : public ViewModelHolder<EventViewModel> {};
const Registered<EventHolder> eventHolder;

class EventViewsTest : public BoundViews<EventHolder> {
protected:
    // The member initializer has made the model before this body runs, so views bound in a test
    // find it in the holder.
    EventViewsTest() { holder.SetViewModel(model); }
    // Steps of 0.05 s, rounded up to whole frames: Run(0.12f) makes three. Rounding of the floats
    // can add one more, so the checks keep some distance from the exact times.
    void Run(float seconds) {
        for (; seconds > 0; seconds -= 0.05f) UiFrame(0.05f);
    }
    Ref<EventViewModel> model = New<EventViewModel>();
};

TEST_F(EventViewsTest, TheFrameJumpsToTheFirstSelectedPassAndSlidesToTheNext) {
    auto& frame = Make<RectTransform>("Frame");
    SceneObject& button = Make<UIScrollItem>("Button", &holder.GetTransform()).GetSceneObject();
    button.SetActive(false);
    auto& view = Bound<MicroPassButtonsScrollView>("Buttons", "Buttons", [&](MicroPassButtonsScrollView& one) {
        one.GetSceneObject().AddComponent<HorizontalLayoutGroup>().SetControlsChildWidth(false);
        Set(one, "selectedButtonFrame", Handle<RectTransform>(&frame));
        Set(one, "itemTemplate", Handle<UIScrollItem>(button.GetComponent<UIScrollItem>()));
    });
    const auto place = [&](int32_t i) {
        return view.GetItemByData(model->Buttons[i].get())->rectTransform().Position().x;
    };
    model->Buttons.SetRange({New<PassButton>(false), New<PassButton>(true)});
    // The first jump waits a frame after the selection, so a single frame would be too few.
    UiFrame();
    UiFrame();
    // If both buttons lay in one place, the next check would hold whichever of them the frame had
    // chosen.
    ASSERT_NE(place(0), place(1));
    EXPECT_EQ(frame.Position().x, place(1));

    model->Buttons.SetRange({New<PassButton>(true), New<PassButton>(false)});
    // A slide takes at least one second, so after 0.3 s the frame is still on its way; the second
    // Run takes it past the end.
    Run(0.3f);
    EXPECT_NE(frame.Position().x, place(0));
    Run(1);
    EXPECT_EQ(frame.Position().x, place(0));
}

TEST_F(EventViewsTest, ALevelIsToldOnceWhenItsRowComesUnderTheMarker) {
    auto& eye = camera->GetSceneObject().AddComponent<UICamera>();
    eye.CameraComponent = camera;
    auto& layout = Make<UILayout>("Rows");
    const auto row = [&](int32_t level, Vector2 place) {
        auto& widget = Make<UICommandCenterProgressInfoItemWidget>("Row", &layout.GetTransform(), place);
        widget.ScrollItemData = New<LevelRow>(level);
        // The rows are put into the layout's list by hand, as no scroll list builds them here.
        layout.rectChildren.emplace_back(&widget.rectTransform());
    };
    row(3, {0, 0});
    row(4, {0, -200});
    auto& marker = Make<RectTransform>("Marker");
    std::vector<int32_t> told;
    model->Level.SetValue([&](int32_t level) { told.push_back(level); });
    Bound<CheckCcLevelView>("Check", "Level", [&](CheckCcLevelView& view) {
        view.Construct(eye);
        Set(view, "uiLayout", Handle<UILayout>(&layout));
        Set(view, "marker", Handle<RectTransform>(&marker));
    });
    Run(2);
    // Some forty frames have passed with row 3 under the marker, yet it was told once.
    EXPECT_EQ(told, std::vector{3});
    marker.SetAnchoredPosition({0, -200});
    Run(1);
    EXPECT_EQ(told, (std::vector{3, 4}));
    model->Level.SetValue([&](int32_t level) { told.push_back(level * 10); });
    // A new callback gets the current level at once, with no frame in between: 4 * 10 = 40.
    EXPECT_EQ(told.back(), 40);
}

TEST_F(EventViewsTest, ACardFliesFromTheBoxToItsPlace) {
    auto& box = Make<RectTransform>("Box", nullptr, {-300, 0});
    auto& deck = Make<RectTransform>("Deck", nullptr, {100, 0});
    auto& view = Bound<UniversalContainerItemAnimationView>("Card", "Card", With<CanvasGroup>());
    Transform& card = view.GetTransform();
    const Vector3 place = card.Position();
    UniversalContainerItemParams fly{AnimationItemState::Fly, &deck, &box, 1};
    model->Card.SetValue(fly);
    // Setting the value already puts the card on the box, unseen; no frame has run yet.
    EXPECT_EQ(card.Position(), box.Position());
    EXPECT_EQ(view.GetComponent<CanvasGroup>()->Alpha(), 0);
    view.ChangeSpeed(2);
    Run(0.7f);
    EXPECT_EQ(card.Parent(), &deck);
    // The card now belongs to the deck but lies where it was before the flight, so the change of
    // parent must keep its world position.
    EXPECT_EQ(card.Position(), place);
    EXPECT_EQ(view.GetComponent<CanvasGroup>()->Alpha(), 1);
    fly.AnimationItemState = AnimationItemState::Initial;
    model->Card.SetValue(fly);
    EXPECT_EQ(card.Parent(), &box);
    // Going back to Initial changes the parent alone; the card stays where it landed.
    EXPECT_EQ(card.Position(), place);
}

TEST_F(EventViewsTest, ABoxShowsItsFirstThingsOneByOneAndTheRestTogether) {
    auto& deck = Make<UIDeck>("Deck");
    deck.GetSceneObject().AddComponent<UIManagedScrollRect>();
    deck.itemTemplate = &Make<UIScrollItem>("Cards");
    deck.Refresh(New<LevelRow>(1), true, true);
    // The deck must have a widget before the box view is bound to it.
    ASSERT_TRUE(deck.Widget());
    UniversalContainerParams box;
    box.StartOpenAnimation = true;
    for (int32_t i = 0; i < 5; ++i) box.ItemViews.push_back(New<UIUniversalBoxItemViewModel>());
    int32_t ended = 0;
    box.OnAnimationEndCallback = [&] { ++ended; };
    const auto state = [&](size_t i) {
        return box.ItemViews[i]->OpenAnimationViewDataProperty.Value()->AnimationItemState;
    };
    const auto shown = [&] {
        return std::ranges::count_if(box.ItemViews, [](const auto& item) { return item->ItemActivity.Value(); });
    };
    ObjectsPool& pool = ObjectsPool::instance();
    // Gives the pool an empty object under the path of the harvester's box, so that the opening
    // needs no real prefab.
    pool.add_to_prefabs_by_code(ObjectPrefabType::Unknown,
                                std::string(UniversalBoxHelper::HarvesterUniversalBoxPrefabPath),
                                &SceneObject::Create("Box without a drone"));
    UniversalBoxHelper boxes;
    auto& harvester = Make<UIUniversalContainerHarvesterView>("Model");
    harvester.Construct(boxes);
    auto& view = Bound<UniversalContainerAnimationView>("Box", "Box", [&](UniversalContainerAnimationView& one) {
        Set(one, "deck", Handle<UIDeck>(&deck));
        Set(one, "harvesterView", Handle(&harvester));
        Set(one, "harvesterDefaultPosition", Handle(&Make<RectTransform>("Place")));
        // Two of the five things come one by one, and the other three together.
        Set(one, "itemsToAnimateCount", 2);
    });
    model->Box.SetValue(box);
    UiFrame();
    EXPECT_EQ(state(4), AnimationItemState::Initial);
    // The deck is locked from the first frame, while nothing is shown yet, and stays so until the
    // opening ends.
    EXPECT_TRUE(deck.Locked());
    EXPECT_EQ(shown(), 0);
    Run(1.55f);
    EXPECT_EQ(shown(), 1);
    EXPECT_EQ(state(0), AnimationItemState::Fly);
    // It is the same wish again.
    model->Box.SetValue(box);
    // Setting equal parameters midway does not start over: the opening goes on to its end, all
    // five are shown, and the callback has come once.
    Run(0.5f);
    EXPECT_EQ(shown(), 5);
    EXPECT_EQ(state(4), AnimationItemState::Final);
    EXPECT_FALSE(deck.Locked());
    EXPECT_EQ(ended, 1);

    const CancellationSource player = CancellationSource::Create();
    // With another token the same box counts as a new wish, and the opening runs again.
    box.CancellationToken = player.Token();
    model->Box.SetValue(box);
    Run(0.5f);
    EXPECT_TRUE(deck.Locked());
    // A cancelled opening still finishes properly: the deck is unlocked and the end is told, which
    // makes two.
    player.Cancel();
    UiFrame();
    EXPECT_FALSE(deck.Locked());
    EXPECT_EQ(ended, 2);
    // Taking the value away and destroying the view after the end must not tell it a third time.
    model->Box.SetValue(std::nullopt);
    DestroyObject(&view.GetSceneObject());
    UiFrame();
    EXPECT_EQ(ended, 2);
    // The pool is one shared instance, so what this test put in must not reach the next.
    pool.reset(true);
}

} // namespace
} // namespace orvanta
