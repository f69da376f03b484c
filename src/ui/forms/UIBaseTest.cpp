#include "ui/forms/UIBase.h"

#include "engine/scene/SceneTest.h"
#include "engine/ui/RectTransform.h"
#include "ui/forms/UIFormSubscription.h"

namespace orvanta {
namespace {

enum class Color3 { red, green = 5, blue };
BOOST_DESCRIBE_ENUM(Color3, red, green, blue)

class BaseTestWidget final : public UIBase {
public:
    UIAction<> Clicked;
    UIAction<int32_t> Chosen;
    void Click(const Ref<UIEventArgs>& args = {}) { InvokeUIAction(Clicked, args); }
    void Choose(int32_t number) { InvokeUIAction(Chosen, number); }
};
const Registered<BaseTestWidget> registered;

class Listener : public RefCounted {
public:
    void Hear(const UIEventArgs& args) {
        ++heard;
        sender = args.Sender();
    }
    int32_t heard = 0;
    RefCounted* sender = nullptr;
};

class UIBaseTest : public SceneTest {
protected:
    BaseTestWidget& widget = SceneObject::Create("Widget").AddComponent<BaseTestWidget>();
};

} // namespace

TEST_F(UIBaseTest, ActionsReachTheirSubscribersAlsoFromAnInactiveElement) {
    const Ref<Listener> listener = New<Listener>();
    widget.Clicked.Subscribe(listener.get(), &Listener::Hear);
    widget.Clicked.Subscribe(listener.get(), &Listener::Hear);
    widget.GetSceneObject().SetActive(false);
    widget.Click();
    EXPECT_EQ(listener->heard, 2);
    EXPECT_EQ(listener->sender, &widget);
    widget.Clicked.Unsubscribe(listener.get(), &Listener::Hear);
    widget.Click();
    EXPECT_EQ(listener->heard, 3);

    int32_t chosen = 0;
    const UIFormSubscription<int32_t> subscription(widget.Chosen, [&](int32_t number) { chosen = number; });
    EXPECT_TRUE(subscription.CheckExist(widget.Chosen));
    EXPECT_FALSE(subscription.CheckExist(widget.Clicked));
    widget.Choose(7);
    EXPECT_EQ(chosen, 7);
}

TEST_F(UIBaseTest, ASubscriptionOutlivesTheWidget) {
    int32_t chosen = 0;
    UIFormSubscription<int32_t> subscription(widget.Chosen, [&](int32_t number) { chosen = number; });
    DestroyObject(&widget.GetSceneObject());
    Frame();
    subscription.RemoveHandler();
    EXPECT_EQ(chosen, 0);
}

TEST_F(UIBaseTest, ParametersAreReadAsWhatTheHandlerWants) {
    const auto args = [](Value value) { return New<UIEventArgsWithObj>(std::move(value)); };
    int32_t number = 0;
    EXPECT_TRUE(UIEventArgsWithObj::GetParamInt(*args("12"), number));
    EXPECT_EQ(number, 12);
    EXPECT_FALSE(UIEventArgsWithObj::GetParamInt(*args("abc"), number));
    EXPECT_EQ(number, -1);
    EXPECT_FALSE(UIEventArgsWithObj::GetParamInt(*args(5.5f), number));
    EXPECT_FALSE(UIEventArgsWithObj::GetParamInt(*New<UIEventArgs>(), number));

    Color3 color{};
    for (const Value& given : {Value("green"), Value(Color3::green), Value(5)}) {
        EXPECT_TRUE(UIEventArgsWithObj::GetParamEnum(*args(given), color));
        EXPECT_EQ(color, Color3::green);
    }
    EXPECT_FALSE(UIEventArgsWithObj::GetParamEnum(*args("Green"), color));
    EXPECT_FALSE(UIEventArgsWithObj::GetParamEnum(*args(3), color));

    const Ref<UIEventArgs> two = New<UIEventArgsWithObjects>(nullptr, std::vector<Value>{{}, "x"});
    std::string a, b;
    EXPECT_TRUE(UIEventArgsWithObjects::GetTwoStringArguments(*two, a, b, true));
    EXPECT_EQ(b, "x");
    EXPECT_FALSE(UIEventArgsWithObjects::GetTwoStringArguments(*two, a, b));
    const Ref<UIEventArgs> box = New<UIEventArgsWithObjects>(nullptr, std::vector<Value>{"Title", "Text", "blue"});
    EXPECT_TRUE(UIEventArgsWithObjects::GetMessageBoxArguments(*box, a, b, color));
    EXPECT_EQ(color, Color3::blue);
}

TEST_F(UIBaseTest, ItsOwnRectangleComesFirstByName) {
    SceneObject& child = SceneObject::Create("Widget", &widget.GetTransform());
    RectTransform::AddTo(child);
    RectTransform& other = RectTransform::AddTo(SceneObject::Create("Icon", &child.GetTransform()));
    EXPECT_EQ(widget.GetTransformByName("Widget"), &widget.Rectangle());
    EXPECT_EQ(widget.GetTransformByName("Icon"), &other);
    EXPECT_EQ(widget.GetTransformByName("icon"), nullptr);
}

} // namespace orvanta
