/*
 * Checks that views bound to a view model show the right 3D model in a UIRenderer3D, or none. The
 * fixture puts two empty objects, jane and dazu, into the shared pool as prefabs; a test binds a
 * view to one property, sets it and looks at what the renderer holds. Callbacks append to one
 * string, which shows which of them ran and in what order. The last two tests call
 * InfoUpgradeSetupHelper directly, with configs and a world instead of a view.
 */
#include "ui/mvvm/views/ModelViews.h"

#include "engine/ui/RawImage.h"
#include "features/upgrade/InfoUpgradeSetupHelper.h"
#include "model/rules/TestGame.h"
#include "render/pools/ObjectsPool.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/mvvm/BoundViews.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"

namespace orvanta {

namespace {

class PodiumViewModel : public ViewModel<int32_t> {
public:
    Property<AvatarModel> Speaker;
    Property<std::string> Path;
    Property<InfoCardModel> Card;
    void UpdateStaticData() override {}
    BOOST_DESCRIBE_CLASS(PodiumViewModel, (), (Speaker, Path, Card), (), ())
};
const BindableViewModel<PodiumViewModel> podium;

class PodiumHolder : public ViewModelHolder<PodiumViewModel> {};
const Registered<PodiumHolder> podiumHolder;

} // namespace

class ModelViewsTest : public BoundViews<PodiumHolder> {
protected:
    ModelViewsTest() {
        holder.SetViewModel(model);
        // The object carries the same name as its code, so NameOf can tell from a clone which
        // prefab was asked for.
        for (const char* name : {"jane", "dazu"})
            pool.add_to_prefabs_by_code(ObjectPrefabType::Unknown, name, &SceneObject::Create(name));
    }
    ~ModelViewsTest() override {
        // The pool is one shared instance. A handler left on the event could run an action that
        // still refers to this fixture after it is gone.
        pool.OnNewObjectInstanceEvent.Clear();
        pool.reset(true);
    }
    void Meanwhile(std::function<void()> action) { // once, in the middle of the next load
        const auto once = std::make_shared<std::function<void()>>(std::move(action));
        // The handler stays on the event, but it empties the shared function before running it. An
        // action that loads a model can raise the event again from inside, and that second pass
        // then finds nothing to run.
        pool.OnNewObjectInstanceEvent.Add([once](const std::string&, const ShownModel&) {
            if (const auto run = std::exchange(*once, nullptr)) run();
        });
    }
    AvatarModel Speaker(std::string id) {
        const auto value = New<Mvvm3Param<std::string, ObjectPrefabType, ShownModel>>();
        value->Value1 = id;
        value->Value2 = ObjectPrefabType::Unknown;
        // The id stands next to the name that arrived: dazu gives "dazu=dazu ", and an empty id
        // that shows nothing gives "= ".
        value->Callback = [this, id](ShownModel shown) { told += id + "=" + NameOf(shown) + " "; };
        return value;
    }
    static std::string NameOf(const ShownModel& shown) { return ObjectsPool::RemoveCloneSuffix(shown.Get()); }

    TestGame game{"{}"};
    ObjectsPool& pool = ObjectsPool::instance();
    Ref<PodiumViewModel> model = New<PodiumViewModel>();
    std::string told;
};

TEST_F(ModelViewsTest, OfTwoQuickAvatarsTheLastIsShown) {
    auto& view = Bound<Renderer3dView>("Speaker", "Speaker", With<RawImage>(), With<UIRenderer3D>());
    const UIRenderer3D& renderer = *view.GetComponent<UIRenderer3D>();
    // Setting jane starts a load, and in the middle of it the value becomes dazu. By the time the
    // load of jane goes on it is out of date, so it is neither shown nor reported.
    Meanwhile([this] { model->Speaker.SetValue(Speaker("dazu")); });
    model->Speaker.SetValue(Speaker("jane"));
    EXPECT_EQ(NameOf(renderer.ObjectToRender()), "dazu");
    EXPECT_EQ(told, "dazu=dazu ");

    const SceneObject* shown = renderer.ObjectToRender();
    // This speaker is there already.
    model->Speaker.SetValue(Speaker("dazu"));
    // Pointers are compared, since a fresh clone of dazu would have the same name. The callback is
    // called again all the same, so told holds dazu twice below.
    EXPECT_EQ(renderer.ObjectToRender(), shown);
    model->Speaker.SetValue(Speaker(""));
    EXPECT_FALSE(renderer.GetSceneObject().ActiveSelf());
    EXPECT_EQ(told, "dazu=dazu dazu=dazu = ");
    UiFrame();
    // The model went back to the pool.
    EXPECT_EQ(SceneObject::Find("jane(Clone)"), nullptr);
}

TEST_F(ModelViewsTest, OfTwoQuickPathsTheLastIsShown) {
    auto& renderer = Make<UIRenderer3D>("Model");
    Bound<RendererView>("View", "Path", [&](RendererView& view) { view.Model = &renderer; });
    Meanwhile([this] { model->Path.SetValue("dazu"); });
    model->Path.SetValue("jane");
    EXPECT_EQ(NameOf(renderer.ObjectToRender()), "dazu");
    EXPECT_TRUE(renderer.GetSceneObject().ActiveSelf());
}

TEST_F(ModelViewsTest, ModelsThatCameAndWentLeaveNothing) {
    for (const auto& [name, source] : pool.GetPrefabsCurrentState()) source->AddComponent<ObjectPropertiesCommon>();
    auto& renderer = Make<UIRenderer3D>("Model");
    Bound<RendererView>("View", "Path", [&](RendererView& view) { view.Model = &renderer; });
    size_t objects = 0;
    // There are more than may be in use at once.
    for (int32_t i = 0; i < 60; ++i) {
        const std::string name = i % 2 == 0 ? "jane" : "dazu";
        model->Path.SetValue(name);
        UiFrame();
        ASSERT_EQ(NameOf(renderer.ObjectToRender()), name) << i;
        // By now both models have been shown once, so whatever the pool keeps of them is counted,
        // inactive objects included. The 58 changes that follow must add nothing.
        if (i == 1) objects = SceneObject::FindComponents<Transform>(Search::WithInactive).size();
    }
    EXPECT_EQ(SceneObject::FindComponents<Transform>(Search::WithInactive).size(), objects);
}

TEST_F(ModelViewsTest, AnInfoCardShowsItsModelOrNone) {
    auto& renderer = Make<UIRenderer3D>("Model");
    Bound<Renderer3dByInfoSetupDataView>("View", "Card", [&](Renderer3dByInfoSetupDataView& view) {
        Set(view, "renderer", Handle<UIRenderer3D>(&renderer));
    });
    const auto show = [&](std::string path, bool showModel) {
        InfoSetupData data;
        data.Setup = New<Info>();
        data.Setup->ShowModel = true;
        data.Setup->PathForModel = path;
        data.Setup->ShowModel = showModel;
        data.ConfigCurrentLevel = data.ConfigNextLevel = New<Dictionary>();
        model->Card.SetValue(New<MvvmParam<InfoSetupData, ShownModel>>(
            data, [&](ShownModel shown) { told += "=" + NameOf(shown) + " "; }));
    };
    show("jane", true);
    EXPECT_EQ(NameOf(renderer.ObjectToRender()), "jane");
    // The path is still given, so it is ShowModel alone that hides the renderer. The callback
    // comes all the same, with no model.
    show("jane", false);
    EXPECT_FALSE(renderer.GetSceneObject().ActiveSelf());
    show("dazu", true);
    EXPECT_TRUE(renderer.GetSceneObject().ActiveSelf());
    EXPECT_EQ(told, "=jane = =dazu ");
}

TEST_F(ModelViewsTest, WhichModelAnInfoCardAsksFor) {
    game.LoadConfigs(R"({"items": {"105": {"UpgradeTo": 106}}})");
    game.LoadWorld(R"({"user": {"upgrades": {"7": 105}}})");
    std::string asked;
    InfoSetupData data;
    data.Setup = New<Info>();
    data.Setup->ShowModel = true;
    data.ConfigCurrentLevel = Json::Read(R"({"code": 11})").AsDictionary();
    data.ConfigNextLevel = Json::Read(R"({"code": 12})").AsDictionary();
    data.CancellationTokenSource = CancellationSource::Create();
    data.SetRendererActiveCallback = [](bool) {};
    // Both loaders return finished tasks, so asked is complete when the loop ends.
    data.SetModelToRendererByPathForModelCallback = [](std::string, Callback<void(bool)>) { return Task<>::Done(); };
    data.SetModelToRendererCallback = [&](std::string code, const InfoSetupData&) {
        asked += code + " ";
        return Task<>::Done();
    };
    data.SetupModelDelegateCallback = [](MapObject*, Info*) {};
    // Without a class the code comes from the level configs, 11 for info and 12 otherwise. Class 7
    // stands at upgrade 105 in the world, so info asks for 105 and the other case for its
    // UpgradeTo, 106.
    for (const int32_t classId : {0, 7}) {
        data.Setup->ClassForModel = classId;
        for (const bool isInfo : {true, false}) {
            data.Info = isInfo;
            InfoUpgradeSetupHelper::SetupRendererForInfoUpgradeView(data).Forget();
        }
    }
    EXPECT_EQ(asked, "11 12 105 106 ");
}

TEST_F(ModelViewsTest, AShipIsShownInItsSkin) {
    game.LoadConfigs(R"({"cards": {"501": {"class_id": 500, "level": 1, "hero_prefab": "90100_navi"}}})");
    game.LoadWorld(R"({"cards": {"500": {"code": 501}}})");
    Info card;
    std::string code;
    // This place has no hero.
    EXPECT_FALSE(InfoUpgradeSetupHelper::GetSkinCode(&card, nullptr, code, 500));
    // Only this changes between the refusal above and the success below. Class 500 leads to the
    // user's card 501, whose hero_prefab is the skin; class 0 is refused even in this mode.
    card.ShipMode = true;
    EXPECT_TRUE(InfoUpgradeSetupHelper::GetSkinCode(&card, nullptr, code, 500));
    EXPECT_EQ(code, "90100_navi");
    EXPECT_FALSE(InfoUpgradeSetupHelper::GetSkinCode(&card, nullptr, code, 0));
}

} // namespace orvanta
