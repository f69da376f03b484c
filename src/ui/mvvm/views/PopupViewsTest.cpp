/*
 * Tests the text bubble on a real panel under the main canvas. The fixture reads a template with a
 * view model holder, a PopupWidgetTextView and the popup, so that setting Hint goes through
 * binding, loading of the content and showing. Counters record how often the setup and hidden
 * callbacks ran. The second test leaves the view out and asks the popup for its contents directly.
 */
#include "ui/mvvm/views/PopupViews.h"

#include "assets/resources/ResourceDownloadHandle.h"
#include "assets/resources/ResourcesManager.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Templates.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "ui/forms/UICanvas.h"
#include "ui/forms/UICanvases.h"
#include "ui/forms/UiFormsTest.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {
namespace {

class HintViewModel : public ViewModel<int32_t> {
public:
    Property<Ref<PopupTextData>> Hint;
    void UpdateStaticData() override {}
    BOOST_DESCRIBE_CLASS(HintViewModel, (), (Hint), (), ())
};
const BindableViewModel<HintViewModel> hint;
class HintHolder : public ViewModelHolder<HintViewModel> {};
const Registered<HintHolder> hintHolder;

class PopupViewsTest : public UiFormsTest {
protected:
    PopupViewsTest() {
        StaticDependenciesHolder::ResourcesManager = Service<ResourcesManager>();
        shipped = ResourceDownloadHandle::GetHandle("Forms/Items/UIPopupInfoTextWidget");
        // There is no catalogue of downloads, only what the program brings along.
        shipped->NotFoundInCatalog = true;
        // The view refers to the popup by the name of the child and to the holder on its own
        // object. Target must match the described name Hint.
        const SceneObject& source = Templates::Read(R"({ "Name": "Panel", "Components": [
            { "Class": "RectTransform", "AnchorMin": [0, 0], "AnchorMax": [1, 1], "SizeDelta": [0, 0] }, { "Class": "HintHolder" },
            { "Class": "PopupWidgetTextView", "popupWidget": "Popup", "BindingParameters": { "ModelHolderBase": ".", "Target": "Hint" } }],
            "Children": [{ "Use": "Parts/UIPopupWidget", "Name": "Popup" }] })",
                                                    "Panel");
        SceneObject& panel = *SceneObject::Instantiate(source);
        panel.GetTransform().SetParent(&Service<UICanvases>().GetCanvasByName("MainCanvas")->GetTransform(), false);
        // Inactive objects are searched too, as the popup need not be active before it is first
        // shown.
        popup = panel.GetComponentBelow<UIPopupWidget>(Search::WithInactive);
        panel.GetComponent<HintHolder>()->SetViewModel(model);
    }
    ~PopupViewsTest() override {
        StaticDependenciesHolder::ResourcesManager.Clear();
        ResourceDownloadHandle::Clear();
    }
    Ref<PopupTextData> Say(std::string text) {
        auto data = New<PopupTextData>();
        data->Text = std::move(text);
        data->Show = true;
        // No Position is set, so the bubble is placed by these pixels. The pivot below differs
        // from the default 0.5, so one that got lost on the way would be noticed.
        data->SceenPosition = {300, 200};
        data->Pivot = 0.2f;
        data->OnSetupCallback = [this](UIPopupInfoTextWidget*) { ++setUp; };
        data->OnHiddenCallback = [this] { ++hidden; };
        model->Hint.SetValue(data);
        return data;
    }
    Ref<ResourceDownloadHandle> shipped;
    Ref<HintViewModel> model = New<HintViewModel>();
    Handle<UIPopupWidget> popup;
    int32_t setUp = 0, hidden = 0;
};

TEST_F(PopupViewsTest, AWishOpensABubbleThatATouchCloses) {
    Say("Build a mine here");
    // The content may take some frames to load; if the bubble never opens, the log is printed.
    ASSERT_TRUE(FramesUntil([&] { return popup->IsShown(); })) << testing::PrintToString(log.Lines);
    EXPECT_EQ(setUp, 1);
    const auto* content = popup->GetContent<UIPopupInfoTextWidget>();
    ASSERT_TRUE(content);
    EXPECT_EQ(content->GetComponent<ZoText>()->UnformattedText(), "Build a mine here");
    const RectTransform& panel = *RectTransform::Of(popup->GetTransform().FindChild("Root"));
    // The panel hangs below the point, with its arrow there.
    EXPECT_EQ(panel.Pivot(), (Vector2{0.2f, 1}));
    // The panel's position is that of its pivot, where the arrow points. Turned back into pixels,
    // it must be the 300, 200 that Say gave.
    const Vector3 pixel = Service<UICamera>().CameraComponent->WorldToScreen(panel.Position());
    EXPECT_NEAR(pixel.x, 300, 0.5f);
    EXPECT_NEAR(pixel.y, 200, 0.5f);
    EXPECT_TRUE(popup->GetTransform().FindChild("Root/Top")->GetSceneObject().ActiveSelf());

    // Touching down fades the bubble out, but it counts as shown until the finger is lifted. Only
    // then does the hidden callback come, with the content already removed.
    InputFeed::TouchDown(0, {20, 20});
    Frames(60);
    EXPECT_TRUE(popup->IsShown()); // to the button that may be under the finger
    EXPECT_EQ(popup->GetComponent<CanvasGroup>()->Alpha(), 0);
    InputFeed::TouchUp(0, {20, 20});
    ASSERT_TRUE(FramesUntil([&] { return hidden == 1; }));
    EXPECT_FALSE(popup->IsShown());
    EXPECT_FALSE(popup->GetContent<UIPopupInfoTextWidget>());
    EXPECT_FALSE(popup->GetSceneObject().ActiveSelf());
}

TEST_F(PopupViewsTest, ContentsAreKeptByTheirClass) {
    // The second request comes while the first may still be loading, and both must get the same
    // object.
    const auto first = popup->GetInvariantContentObject<UIPopupInfoTextWidget>({});
    const auto second = popup->GetInvariantContentObject<UIPopupInfoTextWidget>({});
    ASSERT_TRUE(FramesUntil([&] { return !first.IsPending() && !second.IsPending(); }));
    ASSERT_TRUE(first.Result());
    EXPECT_EQ(first.Result(), second.Result());
    Transform& other = SceneObject::Create("Elsewhere").GetTransform();
    // With false the content only moves to the other parent and the popup still knows it. With
    // true, as the views call it, the popup lets go of it.
    EXPECT_EQ(popup->RemoveContent<UIPopupInfoTextWidget>(false, &other), first.Result().Get());
    EXPECT_EQ(first.Result()->GetTransform().Parent(), &other);
    EXPECT_EQ(popup->GetContent<UIPopupInfoTextWidget>(), first.Result().Get());
}

} // namespace
} // namespace orvanta
