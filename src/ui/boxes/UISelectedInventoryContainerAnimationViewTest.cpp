/*
 * Drives the preview through a bound property and checks when it is visible. Tell publishes a new
 * value that always asks for animation, Run advances the frames, and IsShown reads whether the box
 * is active. The test sends one value too early, during growth, and the same kind again
 * afterwards, to show that only the second one hides the box.
 */
#include "ui/boxes/UISelectedInventoryContainerAnimationView.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/ui/UiTest.h"
#include "ui/mvvm/ViewModelService.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {
namespace {

using Data = InventoryContainerAnimationViewData;

class PickedBoxViewModel : public ViewModel<int32_t> {
public:
    // The name has to match the binding target that the fixture gives the view.
    Property<Ref<Data>> Picked;
    void UpdateStaticData() override {}
    BOOST_DESCRIBE_CLASS(PickedBoxViewModel, (), (Picked), (), ())
};
const BindableViewModel<PickedBoxViewModel> bindable;

class PickedBoxHolder : public ViewModelHolder<PickedBoxViewModel> {};
const Registered<PickedBoxHolder> registered;

class PickedBoxTest : public UiTest {
protected:
    PickedBoxTest() {
        ViewModelService::Create();
        SceneObject& eye = SceneObject::Create("eye");
        eye.SetActive(false);
        uiCamera = &eye.AddComponent<UICamera>();
        uiCamera->CameraComponent = camera;
        // The view copies the camera from here in OnCreate, so this is set before the view is
        // added.
        StaticDependenciesHolder::UICamera = *uiCamera;

        auto& holder = Make<PickedBoxHolder>("Holder", nullptr, {}, {600, 400});
        // The holder stays inactive until the binding and the widgets of the view are set.
        holder.GetSceneObject().SetActive(false);
        view = &holder.GetSceneObject().AddComponent<UISelectedInventoryContainerAnimationView>();
        view->BindingParameters.ModelHolderBase = &holder;
        view->BindingParameters.Target = "Picked";
        view->SelectedContainerHolder = &holder.Rectangle();
        view->ContainersWidget = box = &Make<UIContainerWidget>("Box", &holder.GetTransform());
        view->MaxSizeWidgetBorderRectTransform = &Make<RectTransform>("Border", &box->GetTransform());
        view->ButtonsTransform = &Make<RectTransform>("Buttons", &box->GetTransform());
        holder.GetSceneObject().SetActive(true);
        holder.SetViewModel(model);
    }
    // The handle is static, so it is cleared to keep this fixture's camera from reaching later
    // tests.
    ~PickedBoxTest() override { StaticDependenciesHolder::UICamera.Clear(); }
    void Tell(bool isShow) {
        auto data = New<Data>();
        data->SelectedContainerModel = New<UIContainerWidgetModel>();
        data->SelectedContainerTransform = &row;
        data->IsShow = isShow;
        data->WithAnimation = true;
        model->Picked.SetValue(data);
    }
    void Run(float seconds) {
        // At 0.02 seconds a frame, 0.1 seconds makes 5 frames and 0.3 makes 15. Rounding keeps a
        // float quotient just under 5 from losing a frame.
        for (int32_t i = Maths::RoundToInt(seconds / 0.02f); i > 0; --i) UiFrame();
    }
    bool IsShown() const { return box->GetSceneObject().ActiveSelf(); }

    UICamera* uiCamera = nullptr;
    UISelectedInventoryContainerAnimationView* view = nullptr;
    UIContainerWidget* box = nullptr;
    RectTransform& row = Make<RectTransform>("Row", nullptr, {120, -40});
    Ref<PickedBoxViewModel> model = New<PickedBoxViewModel>();
};

} // namespace

TEST_F(PickedBoxTest, ItGrowsOverItsRowAndHearsNothingMeanwhile) {
    Tell(true);
    // This is half of the default 0.2 seconds, so the box is still growing when the next value
    // arrives.
    Run(0.1f);
    EXPECT_TRUE(IsShown());
    EXPECT_NEAR(box->GetTransform().Position().x, 120, 0.1f);
    // This is too early.
    Tell(false);
    // Growth ends within this time, so Grown has shown the buttons and values are accepted again.
    Run(0.3f);
    EXPECT_TRUE(IsShown());
    EXPECT_EQ(box->GetTransform().LocalScale().x, 1.3f);
    EXPECT_TRUE(view->ButtonsTransform->GetSceneObject().ActiveSelf());
    Tell(false);
    Run(0.3f);
    EXPECT_FALSE(IsShown());

    // Without the border, ShowWhole returns before Show, so the box that Prepare has hidden stays
    // hidden.
    view->MaxSizeWidgetBorderRectTransform = nullptr;
    Tell(true);
    Run(0.3f);
    EXPECT_FALSE(IsShown());
}

} // namespace orvanta
