/*
 * Runs a UIForm through showing and hiding, with an Animator or without, frame by frame on a bare
 * canvas. MakeForm builds the form, Show and Hide set it going, Frames lets time pass, and Seen
 * tells what a player would see. The form's parent is the canvas object, so switching that off
 * stands for a modal form in front. FormTestForm counts the callbacks, so that one which comes
 * twice or not at all shows up.
 */
#include "ui/forms/UIForm.h"

#include <gtest/gtest.h>

#include "engine/motion/AnimatorController.h"
#include "engine/motion/FrameOfTest.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {
namespace {

class FormTestForm final : public UIForm {
public:
    int32_t opened = 0, closed = 0; // fully
    void AfterFormOpened() override {
        UIForm::AfterFormOpened();
        ++opened;
    }
    void AfterFormClosed() override { ++closed; }
    BOOST_DESCRIBE_CLASS(FormTestForm, (UIForm), (), (), ())
};
const Registered<FormTestForm> registered;

class UIFormTest : public testing::Test {
protected:
    FormTestForm& MakeForm(bool isAnimated) {
        SceneObject& object = SceneObject::Create("Form", &canvas);
        // The object stays inactive while it is put together, so that the form has its
        // FormAnimator before it first comes to life.
        object.SetActive(false);
        object.AddComponent<CanvasGroup>();
        Animator* animator = isAnimated ? &object.AddComponent<Animator>() : nullptr;
        if (animator) animator->SetController(Resources::Load<AnimatorController>("Animations/Form"));
        FormTestForm& form = object.AddComponent<FormTestForm>();
        form.FormAnimator = animator;
        // The object comes to life, and switches itself off.
        object.SetActive(true);
        return form;
    }
    static void Show(UIForm& form) {
        form.GetSceneObject().SetActive(true);
        form.BeginShow();
    }
    // The alpha alone would mislead: it may still be 1 on a form whose object, or a parent of it,
    // is switched off. Needs the CanvasGroup that MakeForm adds.
    static float Seen(const UIForm& form) {
        return form.GetSceneObject().ActiveInHierarchy() ? form.GetComponent<CanvasGroup>()->Alpha() : 0;
    }
    // Steps of 0.02, so 3 frames come to 0.06, early in a fade, and 30 to 0.6, by when it must be
    // over.
    void Frames(int32_t count) { frame.Run(0.02f, count); }

    FrameOfTest frame;
    RectTransform& canvas = RectTransform::AddTo(SceneObject::Create("Canvas"));
};

} // namespace

TEST_F(UIFormTest, ItFadesInRestsAndFadesOut) {
    FormTestForm& form = MakeForm(true);
    EXPECT_FALSE(form.GetSceneObject().ActiveSelf());
    // The second round shows the same form again; the counters must then stand at 2, so nothing
    // may be left over from the first.
    for (int32_t round = 1; round <= 2; ++round) {
        Show(form);
        const Task<> shown = form.WaitOpenAnimation({});
        Frames(3);
        EXPECT_LT(Seen(form), 0.9f);
        EXPECT_TRUE(shown.IsPending());
        Frames(30);
        EXPECT_FALSE(shown.IsPending());
        EXPECT_EQ(form.opened, round);
        EXPECT_EQ(Seen(form), 1);
        // A form at rest costs nothing.
        EXPECT_FALSE(form.FormAnimator->Enabled());

        // A modal form opens over it, and closes.
        form.GetTransform().Parent()->GetSceneObject().SetActive(false);
        // The animator is disabled by now, so the alpha has to outlast the parent's absence
        // without its help.
        Frames(2);
        form.GetTransform().Parent()->GetSceneObject().SetActive(true);
        Frames(2);
        EXPECT_EQ(Seen(form), 1);

        const Task<> hidden = form.Hide({});
        Frames(3);
        // The object must stay active during the fade, or the player would see the form vanish at
        // once.
        EXPECT_TRUE(form.GetSceneObject().ActiveSelf());
        Frames(30);
        EXPECT_FALSE(hidden.IsPending());
        EXPECT_EQ(form.closed, round);
        EXPECT_FALSE(form.GetSceneObject().ActiveSelf());
    }
}

TEST_F(UIFormTest, ShownBehindAModalFormItIsThereWhenThatHasClosed) {
    FormTestForm& form = MakeForm(true);
    SceneObject& behind = form.GetTransform().Parent()->GetSceneObject();
    behind.SetActive(false);
    Show(form);
    // No frame has run yet: behind an inactive parent the form counts as open at once, without
    // waiting for an animation.
    EXPECT_EQ(form.opened, 1);
    Frames(3);
    behind.SetActive(true);
    Frames(2);
    EXPECT_EQ(Seen(form), 1);
    form.Hide({}).Forget();
    Frames(30);
    EXPECT_EQ(Seen(form), 0);
}

TEST_F(UIFormTest, SwitchedOffForAMomentWhileItHidesItIsGone) {
    FormTestForm& form = MakeForm(true);
    SceneObject& behind = form.GetTransform().Parent()->GetSceneObject();
    Show(form);
    Frames(30);
    form.Hide({}).Forget();
    Frames(1);
    // Off and on again with no frame between, one frame into the hide. The interrupted hide must
    // still end with the form gone, not leave it standing half faded.
    behind.SetActive(false);
    behind.SetActive(true);
    Frames(30);
    EXPECT_EQ(Seen(form), 0);
}

TEST_F(UIFormTest, TheLastWishCounts) {
    for (const bool isAnimated : {false, true})
        for (const int32_t framesBetween : {0, 1, 5, 8}) {
            FormTestForm& form = MakeForm(isAnimated);
            Show(form);
            Frames(30);
            form.Hide({}).Forget();
            Frames(framesBetween);
            // The earlier hide may still be under way here. It must not switch the form off later,
            // which the 30 frames after this would bring to light.
            Show(form);
            Frames(30);
            EXPECT_EQ(Seen(form), 1) << isAnimated << " after " << framesBetween;
            form.Hide({}).Forget();
            Frames(30);
            EXPECT_EQ(Seen(form), 0) << isAnimated << " after " << framesBetween;
        }
}

TEST_F(UIFormTest, ACancelledHideIsToldAndLeavesTheFormWhereItIs) {
    FormTestForm& form = MakeForm(false);
    Show(form);
    int32_t told = 0;
    UIForm::OnFormClosed.Add([&](UIForm&) { ++told; });
    const CancellationSource cancelled = CancellationSource::Create();
    // Cancelled before Hide is called, so the hide is given up from its start. Listeners are still
    // told once, and the object stays active.
    cancelled.Cancel();
    const Task<> hidden = form.Hide(cancelled.Token());
    Frames(3);
    // The event belongs to all forms and the handler holds a reference to the local told, so it
    // must be off before the test returns.
    UIForm::OnFormClosed.Clear();
    EXPECT_FALSE(hidden.IsPending());
    EXPECT_EQ(told, 1);
    EXPECT_TRUE(form.GetSceneObject().ActiveSelf());
}

TEST_F(UIFormTest, AllFormsMakeWayForTheMapAndComeBack) {
    FormTestForm& form = MakeForm(false);
    FormTestForm& stays = MakeForm(false);
    stays.IgnoreShowHideByOutOffScreen = true;
    const Vector2 place{12, 34};
    form.rectTransform().SetAnchoredPosition(place);
    stays.rectTransform().SetAnchoredPosition(place);
    // No form was away.
    UIForm::ShowHideExistingFormsByOutOffScreen(true);
    EXPECT_EQ(form.rectTransform().AnchoredPosition(), place);
    UIForm::ShowHideExistingFormsByOutOffScreen(false);
    // The second call finds the form away already. It must not remember the far-off position as
    // the place to come back to, or the form would never return to {12, 34}.
    UIForm::ShowHideExistingFormsByOutOffScreen(false);
    EXPECT_TRUE(form.OutOffScreen());
    EXPECT_LT(form.rectTransform().AnchoredPosition().x, -10000);
    EXPECT_EQ(stays.rectTransform().AnchoredPosition(), place);
    UIForm::ShowHideExistingFormsByOutOffScreen(true);
    EXPECT_EQ(form.rectTransform().AnchoredPosition(), place);

    // Another place than the first {12, 34}: the position has to be remembered anew each time the
    // forms leave.
    const Vector2 below{12, -6};
    form.rectTransform().SetAnchoredPosition(below);
    UIForm::ShowHideExistingFormsByOutOffScreen(false);
    UIForm::ShowHideExistingFormsByOutOffScreen(true);
    EXPECT_EQ(form.rectTransform().AnchoredPosition(), below) << "it has moved since the first time";
}

} // namespace orvanta
