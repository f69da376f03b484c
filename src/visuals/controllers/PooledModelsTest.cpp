#include "app/root/AppGlobalState.h"
#include "assets/kinds/KindLibrary.h"
#include "assets/resources/ResourcesManager.h"
#include "battle/objects/ObjectStates.h"
#include "battle/units/Unit.h"
#include "core/scene/ShaderPropertyIDHolder.h"
#include "engine/base/Random.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Transform.h"
#include "engine/scene/assets/AssetStore.h"
#include "render/pools/ObjectsPool.h"
#include "ui/forms/UiFormsTest.h"
#include "views/map/MapObjectFactory.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"

namespace orvanta {
namespace {

// All models of the game are taken from the pool, put through a life, given back and taken again.
class PooledModelsTest : public UiFormsTest {
protected:
    PooledModelsTest() {
        StaticDependenciesHolder::Fill(*services);
        StaticDependenciesHolder::AppGlobalState->AppState = AppState::Battle;
        for (const std::string& bundle : library->Bundles()) AssetStore::Add(library->FilesOf(bundle));
        _fighter = MakeFighter(1);
        _victim = MakeFighter(2);
        _fighter->SetTarget(_victim.get());
    }
    ~PooledModelsTest() override {
        pool.reset(true);
        AssetStore::SetFolder(std::string(AssetStore::Folder()));
    }

    static Ref<AttackerBattleMapObject> MakeFighter(int32_t id) {
        const Ref<MapObject> unit = StaticDependenciesHolder::MapObjectFactory->CreateByClassName("Unit");
        unit->SetProperties(Json::Read(R"({"Hitpoints": 1000, "AttackSpeed": 1000, "class_id": 100})").AsDictionary());
        unit->SetCode(101);
        unit->SetObjectId(id);
        unit->SetState(ObjectStates::Normal);
        As<Unit>(unit.get())->SetIsDeployed(true);
        return Ref(As<AttackerBattleMapObject>(unit.get()));
    }

    using Nodes = std::vector<Handle<Transform>>;

    static Nodes NodesOf(const SceneObject& model) {
        const std::vector<Transform*> found = model.GetComponentsBelow<Transform>(Search::WithInactive);
        return {found.begin(), found.end()};
    }
    Handle<SceneObject> Take(const std::string& path) {
        return pool.request_obj_instance(path, "", {}, {}, ObjectPrefabType::Unknown);
    }
    void Begin(SceneObject& model) {
        Random::Seed(7);
        EffectsControllerBaseHelper::AfterInstantiate(model.GetComponent<EffectsControllerBase>(), _fighter.get());
        Frames(3);
    }
    void Live(SceneObject& model) {
        using Views = EffectsControllerBaseHelper;
        auto* view = model.GetComponent<EffectsControllerBase>();
        Views::OnTargetChange(view, _fighter.get());
        for (const auto hook : {Views::OnEnterActivationStateEffects, Views::OnEnterAttackStateEffects,
                                Views::StartAttackContinuousffects, Views::StartAttackRepeatableEffects,
                                Views::OnInstantiateDamageEffect})
            hook(view);
        for (auto* switcher : model.GetComponentsBelow<AnimatorViewController_OV_Wex>(Search::WithInactive))
            for (size_t i = 0; switcher->Desc && i < switcher->Desc->SpecialStateBind.size(); ++i) {
                switcher->SetSpecialState(int32_t(i), /*instantly=*/true);
                Frames(4, 0.3f);
            }
        Views::OnDestroy(view, nullptr);
        Frames(5, 0.3f);
    }
    void GiveBack(SceneObject& model, const std::string& path) {
        EffectsControllerBaseHelper::OnRelease(model.GetComponent<EffectsControllerBase>());
        pool.disable_obj(&model, path, "", ObjectPrefabType::Unknown);
        Frames();
    }

    static void ExpectNothingHangsOn(const Nodes& nodes) { // What the view keeps for its next life is off.
        for (const Handle<Transform>& node : nodes)
            for (int32_t i = 0; node && i < node->ChildCount(); ++i) {
                const SceneObject& child = node->Child(i).GetSceneObject();
                EXPECT_TRUE(!child.ActiveSelf() || std::ranges::count(nodes, &child.GetTransform()) > 0)
                    << child.Name() << " hangs on " << node->Name();
            }
    }

    static std::string LookOf(const Handle<Transform>& node) {
        if (!node) return "is gone";
        if (!node->GetSceneObject().ActiveInHierarchy()) return "is not seen";
        const auto round = [](const Vector3& all) {
            return Format("{0} {1} {2}", std::lround(all.x * 10), std::lround(all.y * 10), std::lround(all.z * 10));
        };
        const std::string look = Format("at {0} size {1} to {2}", round(node->LocalPosition()),
                                        round(node->LocalScale()), round(node->LocalRotation() * Vector3{0, 0, 1}));
        const Renderer* renderer = node->GetComponent<Renderer>();
        if (!renderer) return look;
        PropertyBlock block;
        renderer->GetPropertyBlock(block);
        const Color tint = block.GetColor(ShaderPropertyIDHolder::TintColor());
        return look + Format(" {0} in {1} tint {2} burnt {3}", renderer->Enabled() ? "drawn" : "undrawn",
                             renderer->SharedMaterial() ? renderer->SharedMaterial()->Name() : "",
                             round({tint.r, tint.g, tint.a}),
                             block.GetFloat(ShaderPropertyIDHolder::IncinerationLevel()));
    }
    static std::vector<std::string> LooksOf(const Nodes& nodes) {
        std::vector<std::string> looks;
        for (const Handle<Transform>& node : nodes) looks.push_back(LookOf(node));
        return looks;
    }

    const std::shared_ptr<KindLibrary> library = KindLibrary::Read(AssetStore::Folder());
    ObjectsPool& pool = ObjectsPool::instance();
    Ref<AttackerBattleMapObject> _fighter, _victim;
};

TEST_F(PooledModelsTest, AModelThatIsUsedAgainLooksAsNew) {
    for (const Kind& kind : library->Kinds()) {
        const std::vector<KindTemplateName> templates = kind.Templates();
        if (templates.empty()) continue;
        const std::string path = templates.back().Path;
        SCOPED_TRACE(path);
        const Handle<SceneObject> model = Take(path);
        ASSERT_TRUE(model);
        const Nodes nodes = NodesOf(*model);
        Begin(*model);
        const std::vector<std::string> asNew = LooksOf(nodes);
        Frames(5, 0.17f);
        const std::vector<std::string> later = LooksOf(nodes);
        Live(*model);
        GiveBack(*model, path);
        ExpectNothingHangsOn(nodes);

        EXPECT_EQ(Take(path), model);
        Begin(*model);
        for (size_t i = 0; i < nodes.size(); ++i)
            if (asNew[i] == later[i]) { // What never stands still has no look of its own.
                EXPECT_EQ(LookOf(nodes[i]), asNew[i]) << (nodes[i] ? nodes[i]->Name() : "");
            }
        GiveBack(*model, path);
        pool.reset(true);
        Frames();
    }
}

} // namespace
} // namespace orvanta
