/*
 * Checks that widget views carry the values of a view model over to an image, and that the sample
 * form steps through its rows. The fixture builds the image inactive; a test adds its views, then
 * Begin activates the object and hands the model to the holder. From then on a change of a
 * property must show in the image.
 */
#include "ui/WidgetViews.h"

#include "engine/draw/Sprite.h"
#include "engine/ui/UiTest.h"
#include "ui/TestDataViewModel.h"
#include "ui/UIFormMVVMTest.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelService.h"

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
    WidgetViewsTest() {
        ViewModelService::Create();
        image = &Make<Image>("Picture");
        // Kept inactive so that a view gets its holder and property name before it is first
        // enabled.
        image->GetSceneObject().SetActive(false);
        holder = &image->GetSceneObject().AddComponent<PictureTestHolder>();
        model = New<PictureTestViewModel>();
    }
    // Must be called before Begin, which activates the views with the parameters set here.
    template <class View> View& Add(std::string property) {
        View& view = image->GetSceneObject().AddComponent<View>();
        view.BindingParameters.ModelHolderBase = holder;
        view.BindingParameters.Target = std::move(property);
        return view;
    }
    // Activates first and sets the model after, so the views meet the model as a change on a
    // living holder.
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
    EXPECT_EQ(image->FillAmount(), 0);
    // A share of 2 lies above the limit of 0.5, so the image is filled to 0.5.
    model->Share.SetValue(2);
    EXPECT_EQ(image->FillAmount(), 0.5f);
}

TEST_F(WidgetViewsTest, AKeyChoosesThePicture) {
    const Handle<Sprite> first = Sprite::Make(Texture2D::White(), {}), second = Sprite::Make(Texture2D::White(), {});
    // The key stands twice on purpose: the later entry must win.
    Add<ImageView>("Key").Sprites = {{"a", first}, {"a", second}};
    Begin();
    model->Key.SetValue("a");
    EXPECT_EQ(image->GetSprite(), second);
    // No entry has this key, so the picture stays as it was and is not cleared.
    model->Key.SetValue("b");
    EXPECT_EQ(image->GetSprite(), second);
}

TEST_F(WidgetViewsTest, TheTestFormStepsRoundItsRows) {
    auto& form = Make<UIFormMVVMTest>("Form");
    form.GetSceneObject().SetActive(true);
    UiFrame();
    // The middle row's count squared: 5 gives 25.
    EXPECT_EQ(form.Data[1]->CountPowTwo.Value(), 25);
    std::vector<int32_t> passes{form.Pass.Value()};
    for (int32_t i = 0; i < 3; ++i) {
        form.OnNext();
        passes.push_back(form.Pass.Value());
    }
    form.OnPrev();
    passes.push_back(form.Pass.Value());
    // Pass counts from 1 to 3 and wraps both ways: three steps on from 1 give 2, 3 and 1, and one
    // step back gives 3.
    EXPECT_EQ(passes, (std::vector{1, 2, 3, 1, 3}));
    // Pass 3 is the row with index 2, so the selection has moved there and left the first row.
    EXPECT_TRUE(form.Data[2]->Selected.Value());
    EXPECT_FALSE(form.Data[0]->Selected.Value());
}

} // namespace
} // namespace orvanta
