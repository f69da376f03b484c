/*
 * Drives both views through a bound view model and records their callbacks as words in one string,
 * so the order and number of calls can be compared. The row test walks through a full hide, a hide
 * cut off by deactivation and one without an animator. The banner test replaces an appearing
 * banner by a leaving one, then hides it at once.
 */
#include "ui/inbox/InboxItemViews.h"

#include "engine/motion/Animator.h"
#include "ui/mvvm/BoundViews.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {
namespace {

using Hiding = Mvvm2Param<bool, Callback<void(bool)>>;

class Shown : public ViewModel<int32_t> {
public:
    Property<Ref<Hiding>> Row;
    Property<ShowInstantly> Banner;
    void UpdateStaticData() override {}
    // The views are bound to these members by the names "Row" and "Banner".
    BOOST_DESCRIBE_CLASS(Shown, (), (Row, Banner), (), ())
};
const BindableViewModel<Shown> members;

class InboxItemViewsTest : public BoundViews<ViewModelHolder<Shown>> {
protected:
    InboxItemViewsTest() { holder.SetViewModel(model); }
    void Pass(float seconds) {
        // Steps of 0.05 seconds: Pass(0.5f) is about ten frames, and rounding may add one.
        for (; seconds > 0; seconds -= 0.05f) UiFrame(0.05f);
    }
    const Ref<Shown> model = New<Shown>();
    std::string told;
};

TEST_F(InboxItemViewsTest, ARowIsWholeAgainWhenItIsGoneAndTellsSoOnce) {
    SceneObject& root = Make<RectTransform>("Root", &holder.GetTransform(), {10, 10}).GetSceneObject();
    auto& view = Bound<InboxWidgetHideItemView>(
        "Row", "Row", With<UIScrollItem>(), With<Animator>(), [&](InboxWidgetHideItemView& one) {
            auto& layout = one.GetSceneObject().AddComponent<LayoutElement>();
            layout.SetMinHeight(96);
            Set(one, "root", Handle<SceneObject>(&root));
            Set(one, "layoutElement", Handle<LayoutElement>(&layout));
            Set(one, "hideController", Handle<Animator>(one.GetComponent<Animator>()));
        });
    const auto hide = [&] {
        model->Row.SetValue(New<Hiding>(
            false, [this](bool locked) { told += locked ? "lock " : "free "; }, [this] { told += "done "; }));
    };
    hide();
    EXPECT_EQ(told, "lock ");
    view.HideAnimationComplete(); // No list is around it: it closes at once.
    // Complete runs the completion before the unlock, hence "done" before "free".
    EXPECT_EQ(told, "lock done free ");
    EXPECT_TRUE(root.ActiveSelf());
    EXPECT_EQ(view.GetComponent<RectTransform>()->SizeDelta().y, 96);
    hide();
    // The view is taken away on its way.
    view.GetSceneObject().SetActive(false);
    // OnDisable completes the hide, though the animation event never came.
    EXPECT_EQ(told, "lock done free lock done free ");
    view.GetSceneObject().SetActive(true);
    hide();
    view.GetComponent<Animator>()->SetEnabled(false);
    // There is nothing to play.
    hide();
    // The "lock" is from the hide before; the last one finds the animator disabled and adds only
    // "done free".
    EXPECT_TRUE(told.ends_with("lock done free "));
}

TEST_F(InboxItemViewsTest, ABannerThatMustGoWhileItComesTellsBoth) {
    CanvasGroup& texts = Make<CanvasGroup>("Texts", &holder.GetTransform());
    auto& view =
        Bound<ShowHideNewInboxItemView>("Banner", "Banner", With<CanvasGroup>(), [&](ShowHideNewInboxItemView& one) {
            Set(one, "rootCanvasGroup", Handle<CanvasGroup>(one.GetComponent<CanvasGroup>()));
            Set(one, "textsLayoutCanvasGroup", Handle<CanvasGroup>(&texts));
        });
    const CanvasGroup& whole = *view.GetComponent<CanvasGroup>();
    const RectTransform& frame = *view.GetComponent<RectTransform>();
    const auto wish = [&](bool show, bool instantly, const char* name) {
        model->Banner.SetValue(New<Mvvm2Param<bool, bool>>(show, instantly, [this, name] { told += name; }));
    };
    EXPECT_EQ(whole.Alpha(), 0);
    wish(true, false, "shown ");
    Pass(0.5f);
    // At 0.5 seconds the first fade of 0.3 is over and the resize of 1 second is under way, so the
    // texts are still unseen.
    EXPECT_EQ(whole.Alpha(), 1);
    EXPECT_EQ(texts.Alpha(), 0);
    wish(false, false, "gone ");
    // The new value has ended the first run, which tells its callback at once.
    EXPECT_EQ(told, "shown ");
    // Longer than the 0.2 + 1 + 0.2 = 1.4 seconds of leaving.
    Pass(2);
    EXPECT_EQ(told, "shown gone ");
    EXPECT_EQ(frame.SizeDelta(), (Vector2{100, 100}));
    wish(false, true, "at once");
    // An instant hide leaves the full size behind; only the alpha hides it.
    EXPECT_EQ(frame.SizeDelta(), (Vector2{500, 100}));
    EXPECT_EQ(whole.Alpha(), 0);
    EXPECT_EQ(told, "shown gone at once");
}

} // namespace
} // namespace orvanta
