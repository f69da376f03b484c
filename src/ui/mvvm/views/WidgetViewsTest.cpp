/*
 * Checks the widget views, the container widget and the MVVM test form against live scene objects.
 * The fixture holds one picture with a view model holder on it. A test adds a view with Add, calls
 * Begin to wake the picture and attach the model, then changes a property and reads the result
 * back from the image. The last two tests build their own widget or form and don't use the
 * picture.
 */
#include "ui/mvvm/views/WidgetViews.h"

#include "debug/console/TestDataViewModel.h"
#include "debug/console/UIFormMVVMTest.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/UiTest.h"
#include "ui/inventory/UIContainerWidget.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/text/ZoText.h"

namespace orvanta {
namespace {

class PictureTestViewModel : public ViewModel<int32_t> {
public:
    Property<float> Share;
    Property<std::string> Key;
    void UpdateStaticData() override {}
    BOOST_DESCRIBE_CLASS(PictureTestViewModel, (), (Share, Key), (), ())
};
const BindableViewModel<PictureTestViewModel> pictureViewModel;

class PictureTestHolder : public ViewModelHolder<PictureTestViewModel> {};
const Registered<PictureTestHolder> pictureHolder;

class WidgetViewsTest : public UiTest {
protected:
    // The picture is switched off before any component joins it, so that a test can fill in a
    // view's binding and fields before Begin switches it on.
    WidgetViewsTest() {
        ViewModelService::Create();
        image = &Make<Image>("Picture");
        image->GetSceneObject().SetActive(false);
        holder = &image->GetSceneObject().AddComponent<PictureTestHolder>();
        model = New<PictureTestViewModel>();
    }
    // Ties the new view to the holder and to the property of that name, such as "Share". It
    // returns the view so that the test can set its fields before Begin.
    template <class View> View& Add(std::string property) {
        View& view = image->GetSceneObject().AddComponent<View>();
        view.BindingParameters.ModelHolderBase = holder;
        view.BindingParameters.Target = std::move(property);
        return view;
    }
    void Begin() {
        image->GetSceneObject().SetActive(true);
        holder->SetViewModel(model);
    }
    Image* image = nullptr;
    PictureTestHolder* holder = nullptr;
    Ref<PictureTestViewModel> model;
};

TEST_F(WidgetViewsTest, AFillHasItsLimit) {
    Add<ImageFillAmountView>("Share").maxValue = 0.5f;
    Begin();
    // The model is attached but Share has not been set yet, so the fill is empty.
    EXPECT_EQ(image->FillAmount(), 0);
    // The 2 is clamped to 1 and then multiplied by maxValue: 1 * 0.5 = 0.5.
    model->Share.SetValue(2);
    EXPECT_EQ(image->FillAmount(), 0.5f);
}

TEST_F(WidgetViewsTest, AKeyChoosesThePicture) {
    const Handle<Sprite> first = Sprite::Make(Texture2D::White(), {}), second = Sprite::Make(Texture2D::White(), {});
    // Both rows have the key "a", so the test can tell which of them is taken.
    Add<ImageView>("Key").Sprites = {{"a", first}, {"a", second}};
    Begin();
    model->Key.SetValue("a");
    EXPECT_EQ(image->GetSprite(), second);
    // No row has the key "b", so the picture chosen before must stay.
    model->Key.SetValue("b");
    EXPECT_EQ(image->GetSprite(), second);
}

TEST_F(WidgetViewsTest, ABoxShowsItsModelAndTellsOfClicks) {
    auto* widget = SceneObject::Instantiate(*Resources::Load<UIContainerWidget>("Parts/UIContainerWidget"));
    widget->GetTransform().SetParent(&canvas->GetTransform(), false);
    auto box = New<UIContainerWidgetModel>();
    box->BoxId = "gold";
    box->Name.Value = "Golden box";
    box->ContainersToOpen = 5;
    box->OpenAllButton = New<UIButtonModel>();
    box->OpenAllButton->Text.Value = "Open 5";
    widget->RefreshBase(New<UIContainerWidgetViewModel>(box));
    const auto shown = [&](std::string_view path) {
        return widget->GetTransform().FindChild(path)->GetComponent<ZoText>()->UnformattedText();
    };
    EXPECT_EQ(shown("Name"), "Golden box");
    EXPECT_EQ(shown("OpenAll/Text"), "Open 5");
    std::string opened;
    // The handler has a name because Remove needs the same one that Add was given. It must be
    // removed before the test ends: it writes to a local string, while the event is static and
    // outlives the test.
    const Event<const std::string&, int32_t>::Handler note = [&](const std::string& id, int32_t count) {
        opened = id + " " + std::to_string(count);
    };
    UIContainerWidget::OpenAllContainersEvent.Add(note);
    widget->OnOpenAllClick();
    UIContainerWidget::OpenAllContainersEvent.Remove(note);
    EXPECT_EQ(opened, "gold 5");
}

TEST_F(WidgetViewsTest, TheTestFormStepsRoundItsRows) {
    auto& form = Make<UIFormMVVMTest>("Form");
    form.GetSceneObject().SetActive(true);
    UiFrame();
    EXPECT_EQ(form.Data[1]->CountPowTwo.Value(), 25);
    std::vector<int32_t> passes{form.Pass.Value()};
    for (int32_t i = 0; i < 3; ++i) {
        form.OnNext();
        passes.push_back(form.Pass.Value());
    }
    form.OnPrev();
    passes.push_back(form.Pass.Value());
    // The form starts at pass 1. Three steps forward give 2, 3 and 1 again, and one step back from
    // 1 gives 3, so it wraps at both ends.
    EXPECT_EQ(passes, (std::vector{1, 2, 3, 1, 3}));
    // Passes count from 1 and rows from 0, so pass 3 selects Data[2].
    EXPECT_TRUE(form.Data[2]->Selected.Value());
    EXPECT_FALSE(form.Data[0]->Selected.Value());
}

} // namespace
} // namespace orvanta
