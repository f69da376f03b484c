/*
 * Checks how the container builds, orders, injects and tears down services, and how ClassInfo
 * finds classes and calls their methods by name. The small services append words to the shared
 * string told as they start, close, are injected or are destroyed, so one comparison shows both
 * which steps ran and in what order. Each test binds what it needs on the fixture's container,
 * except the first, which owns one so that it can destroy it and still read the result.
 */
#include "engine/base/ClassInfo.h"
#include "engine/base/tasks/Frame.h"

namespace orvanta {
namespace {

std::string told; // by the services of one test

struct Store {
    virtual ~Store() = default;
    virtual int32_t Size() const = 0;
};
struct DiskStore : Store {
    // Built with one service: Argument converts only to references to classes, so it cannot fill
    // size, which keeps its default of 7.
    explicit DiskStore(Logger& logger, int32_t size = 7) : size(size) {}
    ~DiskStore() override { told += "~store "; }
    int32_t Size() const override { return size; }
    void Initialize() { told += "store "; }
    // Ends only after a frame has run, so Container::Dispose has to hand back a task that is still
    // waiting.
    Task<> DisposeAsync() {
        co_await Frame::Next();
        told += "flushed ";
    }
    int32_t size;
};
struct Account {
    Account(const Store& store, LoggerOf<Account>& logger, Container& container) : store(store) {}
    ~Account() { told += "~account "; }
    void Initialize() { told += "account "; }
    // Returns nothing, so the container runs it on the spot and gets no task to wait for.
    void Dispose() { told += "closed "; }
    const Store& store;
};

struct ContainerTest : testing::Test {
    // told outlives each test, and the destructors of a test's container still write to it after
    // the test body, hence the clearing here.
    ContainerTest() { told.clear(); }
    Container container;
};

TEST_F(ContainerTest, MakesServicesFromTheirConstructors) {
    ManualTime time;
    auto owner = std::make_unique<Container>();
    Container& container = *owner;
    // Bound ahead of the store that it needs: making the account makes the store on the way, while
    // the Initialize calls still follow the bindings.
    container.Bind<Account>().WithLifecycle();
    container.Bind<Store>().To<DiskStore>().WithLifecycle();
    container.Install();
    EXPECT_EQ(told, "account store ") << "in the order of binding, though the store was made first";
    EXPECT_EQ(&container.Get<Account>().store, &container.Get<Store>());
    EXPECT_EQ(container.Get<Store>().Size(), 7);

    told.clear();
    Task<> end = container.Dispose();
    // The account was finished last, so it closes first and at once; the store's task still waits
    // for the next frame.
    EXPECT_EQ(told, "closed ");
    time.RunFrame(0.1f);
    EXPECT_EQ(end.Status(), TaskStatus::Succeeded);
    owner.reset();
    EXPECT_EQ(told, "closed flushed ~account ~store ") << "last made first, and after every Dispose";
}

struct Hen;
struct Egg {
    explicit Egg(Hen& hen) {}
};
struct Farm {
    explicit Farm(Egg& egg) {}
};
struct Hen {
    explicit Hen(Farm& farm) {}
};
struct LazyHen;
struct LazyEgg {
    explicit LazyEgg(Lazy<LazyHen>& hen) : hen(hen) {}
    Lazy<LazyHen>& hen;
};
struct LazyHen {
    explicit LazyHen(LazyEgg& egg) : egg(egg) {}
    LazyEgg& egg;
};

// Gives an empty text when nothing is thrown, so that a HasSubstr check fails; exceptions of other
// types pass through.
std::string MessageOf(auto action) {
    try {
        action();
    } catch (const InvalidOperationError& error) {
        return error.Message();
    }
    return "";
}

TEST_F(ContainerTest, TellsACircleByItsClasses) {
    container.Bind<Egg>();
    container.Bind<Hen>();
    // The only eager one, so Install starts the chain here: Farm asks for Egg, Egg for Hen, and
    // Hen for the unfinished Farm.
    container.Bind<Farm>().Eager();
    EXPECT_THAT(MessageOf([&] { container.Install(); }), testing::HasSubstr("Farm > Egg > Hen > Farm"));

    container.Bind<LazyEgg>();
    container.Bind<LazyHen>();
    // LazyEgg receives a Lazy that holds just the container, so the hen can be completed; its
    // Get() looks her up afterwards and finds the same object.
    LazyHen& hen = container.Get<LazyHen>();
    EXPECT_EQ(&hen.egg.hen.Get(), &hen);
}

TEST_F(ContainerTest, TellsWhoMissesWhat) {
    container.Bind<Account>();
    EXPECT_EQ(container.Find<Store>(), nullptr);
    EXPECT_THAT(MessageOf([&] { container.Get<Account>(); }), testing::HasSubstr("Account > Store"));
    DiskStore ready(container.Get<Logger>(), 3);
    // The failed request above leaves Account unmade, so it can be made now. Instance takes no
    // ownership: ready must live as long as the account uses it.
    container.Bind<Store>().Instance(ready);
    EXPECT_EQ(container.Get<Account>().store.Size(), 3);
}

struct View {
    int32_t number = 0;
};
class Tool : public RefCounted {
public:
    Tool(View* view, Store& store) : number(view->number + store.Size()) {}
    void Construct(Account& account) { told += "tool "; }
    int32_t Sum(int32_t a, const std::string& b) { return a + static_cast<int32_t>(b.size()); }
    void Open(Ref<Dictionary> options) { number = options->Count(); }
    // T is the class asked about, which may be a subclass: DebugTool has OnFrame and gives 1, Tool
    // gives 2.
    template <class T> static uint32_t TraitsOf() {
        return requires { &T::OnFrame; } ? 1 : 2;
    }
    int32_t number;
    BOOST_DESCRIBE_CLASS(Tool, (), (Sum, Open), (), ())
};
class DebugTool : public Tool {
public:
    using Tool::Tool;
    // Hides Tool::Construct, yet both run, because CallConstructs visits the described bases
    // first. The factory parameter needs no binding.
    void Construct(Store& store, Factory<Tool, View*>& tools) { told += "debug "; }
    void OnFrame() {}
    void Close() { told += "close "; }
    BOOST_DESCRIBE_CLASS(DebugTool, (Tool), (Close), (), ())
};
struct Plain : RefCounted {};
struct Abstract : RefCounted {
    virtual void Act() = 0;
};
const Registered<Tool> registeredTool;
const Registered<DebugTool> registeredDebugTool;
const Registered<Plain> registeredPlain;
const Registered<Abstract> registeredAbstract;

TEST_F(ContainerTest, FactoriesPassTheCallersArgumentsFirst) {
    container.Bind<DiskStore>().As<Store>();
    container.Bind<Account>();
    View view{5};
    auto& tools = container.Get<Factory<Tool, View*>>();
    // 5 from the caller's view plus the store's default size of 7.
    EXPECT_EQ(tools.Create(&view)->number, 12);
    // Both tools live until the statement ends, so the second cannot reuse the address of the
    // first.
    EXPECT_NE(tools.Create(&view), tools.Create(&view));
    told.clear();
    tools.SetMake([](Container& container, View* view) -> Ref<Tool> { return container.Make<DebugTool>(view); });
    Ref<Tool> tool = tools.Create(&view);
    EXPECT_NE(As<DebugTool>(tool), nullptr);
    EXPECT_EQ(told, "tool debug ") << "a base class's Construct first";
    told.clear();
    // Injecting again runs both methods again, and DebugTool's is found although the reference is
    // to a Tool.
    container.Inject(*tool);
    EXPECT_EQ(told, "tool debug ");
}

TEST_F(ContainerTest, ClassesAreKnownAtRunTime) {
    View view;
    container.Bind<DiskStore>().As<Store>();
    container.Bind<Account>();
    Ref<Tool> tool = container.Make<DebugTool>(&view);
    const ClassInfo& info = ClassInfo::Of(*tool);
    EXPECT_EQ(&info, &ClassInfo::Of<DebugTool>());
    EXPECT_EQ(&info, ClassInfo::Named("DebugTool"));
    EXPECT_EQ(ClassInfo::Named("debugtool"), nullptr);
    EXPECT_EQ(info.FullName(), FullTypeName<DebugTool>());
    EXPECT_TRUE(info.IsA(ClassInfo::Of<Tool>()) && info.IsA(ClassInfo::Of<RefCounted>()) && info.IsA(info));
    EXPECT_FALSE(ClassInfo::Of<Tool>().IsA(info));
    EXPECT_EQ(info.Traits(), 1u);
    EXPECT_EQ(ClassInfo::Of<Tool>().Traits(), 2u);
    EXPECT_NE(As<Plain>(ClassInfo::Named("Plain")->Make(container)), nullptr);
    EXPECT_EQ(ClassInfo::Named("Abstract")->Make(container), nullptr);
}

TEST_F(ContainerTest, DataCallsOnlyListedMethods) {
    View view;
    container.Bind<DiskStore>().As<Store>();
    container.Bind<Account>();
    Ref<Tool> tool = container.Make<DebugTool>(&view);
    const ClassInfo& info = ClassInfo::Of(*tool);
    Value result;
    EXPECT_TRUE(ClassInfo::Call(*tool, "Sum", std::array{Value(2), Value("abc")}, &result));
    EXPECT_EQ(result.AsInt(), 5);
    auto options = New<Dictionary>();
    options->Set("a", 1);
    EXPECT_TRUE(ClassInfo::Call(*tool, "Open", std::array{Value(options)}));
    EXPECT_EQ(tool->number, 1);
    EXPECT_TRUE(ClassInfo::Call(*tool, "Close", {}));

    // OnFrame is public but not described, and names must match in case, so both calls give false.
    // A known name with the wrong number of arguments throws instead.
    EXPECT_FALSE(ClassInfo::Call(*tool, "OnFrame", {}));
    EXPECT_FALSE(ClassInfo::Call(*tool, "close", {}));
    EXPECT_EQ(info.ParameterCount("Sum"), 2);
    EXPECT_EQ(info.ParameterCount("OnFrame"), -1);
    EXPECT_THROW(ClassInfo::Call(*tool, "Sum", {}), ArgumentError);
}

struct LateComponent : RefCounted {
    // Makes Bound::Keep and Container::Make leave out the Construct call, which is then up to the
    // owner.
    static constexpr bool InjectedByOwner = true;
    void Construct(Store& store) { told += "component "; }
};
const Registered<LateComponent> registeredLateComponent;

TEST_F(ContainerTest, AComponentIsInjectedOnceByItsScene) {
    container.Bind<DiskStore>().As<Store>();
    container.Bind<LateComponent>().FromScene([](Container& container) {
        auto made = New<LateComponent>();
        container.Inject(*made);
        return made;
    });
    container.Get<LateComponent>();
    // A second object, made without injection: the one "component " in told comes from the scene's
    // own Inject.
    ClassInfo::Of<LateComponent>().Make(container);
    EXPECT_EQ(told, "component ");
}

} // namespace
} // namespace orvanta
