/*
 * Exercises the message box and a quest page's widget creation on scene objects built in code,
 * with just the fields each test needs filled in. Loading runs as tasks, so the fixture turns
 * frames until a task ends and then hands back its widget. The tests compare handles, parents and
 * button styles to tell a kept widget from a new one and a reset box from a marked one.
 */
#include "ui/dialogs/UIFormMessageBox.h"

#include "engine/ui/RectTransform.h"
#include "model/world/CostValueType.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/UiFormsTest.h"
#include "ui/quests/UIFormQuestControlManager.h"

namespace orvanta {
namespace {

// GetInvariantContentWidget asks for a template under this class's name. The class has no fields,
// so the tests look at its identity and parent only.
class MessageTestRules final : public UIBase {
    BOOST_DESCRIBE_CLASS(MessageTestRules, (UIBase), (), (), ())
};
const Registered<MessageTestRules> registered;

class UIFormMessageBoxTest : public UiFormsTest {
protected:
    // The holder is static and outlives a test, so each test sets it and clears it again.
    UIFormMessageBoxTest() { StaticDependenciesHolder::ResourcesManager = Service<ResourcesManager>(); }
    ~UIFormMessageBoxTest() override { StaticDependenciesHolder::ResourcesManager.Clear(); }
    // Starts inactive, so that a test can see that putting a widget into it turns it on.
    static RectTransform& Holder(std::string_view name) {
        SceneObject& object = SceneObject::Create(name);
        object.SetActive(false);
        return RectTransform::AddTo(object);
    }
    template <class T> Handle<T> Result(Task<Handle<T>> task) {
        // EXPECT and not ASSERT, since ASSERT needs a function that returns nothing.
        EXPECT_TRUE(FramesUntil([&] { return !task.IsPending(); }));
        return task.Result();
    }
};

} // namespace

TEST_F(UIFormMessageBoxTest, ContentIsLoadedOnceAndKept) {
    auto& box = SceneObject::Create("Box").AddComponent<UIFormMessageBox>();
    box.InvariantContentHolder = &Holder("Below");
    box.InvariantContentHolderAboveButtons = &Holder("Above");
    const auto rules = Result(box.GetInvariantContentWidget<MessageTestRules>(true, {}));
    ASSERT_TRUE(rules);
    EXPECT_EQ(rules->GetTransform().Parent(), box.InvariantContentHolderAboveButtons.Get());
    EXPECT_TRUE(box.InvariantContentHolderAboveButtons->GetSceneObject().ActiveSelf());
    // The second call finds the widget below its holder. The other holder is searched by itself,
    // so it gets a widget of its own.
    EXPECT_EQ(Result(box.GetInvariantContentWidget<MessageTestRules>(true, {})), rules);
    EXPECT_NE(Result(box.GetInvariantContentWidget<MessageTestRules>(false, {})), rules);

    // The new holder is empty, so the search finds nothing and the cancelled token decides the
    // result.
    const auto closed = CancellationSource::Create();
    closed.Cancel();
    box.InvariantContentHolder = &Holder("Other");
    EXPECT_FALSE(Result(box.GetInvariantContentWidget<MessageTestRules>(false, closed.Token())));
}

TEST_F(UIFormMessageBoxTest, OnlyTheQuestionThatAsksForItHasARedYes) {
    auto& box = SceneObject::Create("Box").AddComponent<UIFormMessageBox>();
    box.ButtonYes = &SceneObject::Create("Yes").AddComponent<ZO_Btn>();
    box.GreenYesButtonStyle = &NewObject<ZOBtnStyle>();
    box.RedButtonStyle = &NewObject<ZOBtnStyle>();
    box.SetMessage(ButtonsSetup::YesNo, "Delete account", "Are you sure?");
    box.MarkYesAsDestructive();
    EXPECT_EQ(box.ButtonYes->Style(), box.RedButtonStyle);
    // A reused box must not carry the red style into the next question.
    box.SetMessage(ButtonsSetup::YesNo, "Finish now", "Are you sure?");
    EXPECT_EQ(box.ButtonYes->Style(), box.GreenYesButtonStyle);
}

TEST_F(UIFormMessageBoxTest, APageMakesItsWidgetOnce) {
    RectTransform& page = Holder("Page");
    const auto first =
        Result(UIFormQuestControlManager::InitializeWidget(&page.GetSceneObject(), Handle<MessageTestRules>(), {}));
    ASSERT_TRUE(first);
    EXPECT_EQ(first->GetTransform().Parent(), &page);
    EXPECT_EQ(Result(UIFormQuestControlManager::InitializeWidget(&page.GetSceneObject(), first, {})), first);
}

} // namespace orvanta
