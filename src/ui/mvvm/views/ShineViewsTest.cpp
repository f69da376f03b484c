/*
 * Checks the light effect by itself and the flying icon through a bound view model, advancing time
 * by hand in small frames. The flight test starts a second flight during the first to show that a
 * stopped one reports nothing and leaves no copy behind.
 */
#include "ui/mvvm/views/ShineViews.h"

#include "ui/forms/UICanvas.h"
#include "ui/mvvm/BoundViews.h"

namespace orvanta {

namespace {

class NestViewModel : public ViewModel<int32_t> {
public:
    Property<Ref<ZergPlaceIconData>> Flight;
    Property<bool> IsOffered;
    void UpdateStaticData() override {}
    BOOST_DESCRIBE_CLASS(NestViewModel, (), (Flight, IsOffered), (), ())
};
const BindableViewModel<NestViewModel> nest;
class NestHolder : public ViewModelHolder<NestViewModel> {};
const Registered<NestHolder> nestHolder;

} // namespace

class ShineViewsTest : public BoundViews<NestHolder> {
protected:
    ShineViewsTest() { holder.SetViewModel(model); }
    void Run(float seconds) {
        // Short frames let the tweens pass through their middle states; 0.5 s is about ten of
        // them.
        for (; seconds > 0; seconds -= 0.05f) UiFrame(0.05f);
    }
    Ref<NestViewModel> model = New<NestViewModel>();
};

TEST_F(ShineViewsTest, LightSweepsOnceAndLeavesThePictureAsItWas) {
    auto& image = Make<Image>("Picture");
    const Handle<Material> look = image.GetMaterial();
    auto& shine = image.GetSceneObject().AddComponent<UIShiny>();
    shine.Play();
    EXPECT_FALSE(image.GetMaterial() == look);
    // The sweep has to last longer than 0.5 s and be over after about 1.2 s.
    Run(0.5f);
    EXPECT_TRUE(shine.IsPlaying());
    Run(0.7f);
    EXPECT_FALSE(shine.IsPlaying());
    EXPECT_TRUE(image.GetMaterial() == look);
}

TEST_F(ShineViewsTest, AnIconFliesToItsPlace) {
    canvas->GetSceneObject().AddComponent<UICanvas>();
    auto& source = Make<Image>("Source", nullptr, {-200, 0}, {200, 100});
    auto& place = Make<Image>("Place", &holder.GetTransform(), {100, 50}, {100, 100});
    auto& view = Bound<ZergPlaceIconAnimationView>(
        "View", "Flight", [&](ZergPlaceIconAnimationView& one) { Set(one, "target", Handle<Image>(&place)); });
    // Counts completed flights over both calls of fly.
    int32_t arrived = 0;
    const auto fly = [&] {
        auto flight = New<ZergPlaceIconData>();
        flight->FlyFromIcon = &source;
        flight->CompletedCallback = [&] { ++arrived; };
        model->Flight.SetValue(flight);
    };
    // Inactive pictures are left out, so the hidden place does not count during a flight.
    const auto copies = [&] { return canvas->GetSceneObject().GetComponentsBelow<Image>(Search::ActiveOnly).size(); };
    fly();
    EXPECT_FALSE(place.GetSceneObject().ActiveSelf());
    // They are the source and the one that flies.
    EXPECT_EQ(copies(), 2u);
    // A third of the 0.3 s flight, so the next one interrupts it.
    Run(0.1f);
    // The first icon never arrives.
    fly();
    // Twice the length of the second flight, which is therefore the one arrival counted.
    Run(0.6f);
    EXPECT_EQ(arrived, 1);
    EXPECT_TRUE(place.GetSceneObject().ActiveSelf());
    // They are the source and its place.
    EXPECT_EQ(copies(), 2u);
    (void)view;
}

} // namespace orvanta
