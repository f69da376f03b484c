/*
 * Runs the game's models through the object pool and checks that nothing of one life shows in the
 * next. The fixture loads the bundles and makes two fighting units, and its helpers take a model,
 * start it, put it through its effects and give it back. Looks are written down as text, node by
 * node, so that two moments can be compared and a difference can be read in the failure message.
 * Other tests check side colours, the plain model for slow devices, and storages and cannons whose
 * model changes with an upgrade.
 */
#include "app/root/AppGlobalState.h"
#include "assets/kinds/KindLibrary.h"
#include "assets/resources/ResourcesManager.h"
#include "battle/buildings/CCWithCannonBuilderMapObject.h"
#include "battle/objects/ObjectStates.h"
#include "battle/units/Unit.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "core/scene/ShaderPropertyIDHolder.h"
#include "engine/base/Random.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Transform.h"
#include "engine/scene/assets/AssetStore.h"
#include "model/world/LibModel.h"
#include "render/pools/ObjectsPool.h"
#include "render/quality/LODScript.h"
#include "ui/forms/UiFormsTest.h"
#include "views/map/MapObjectFactory.h"
#include "visuals/buildings/FactoryPartStates.h"
#include "visuals/buildings/ResourceStorageViewController.h"
#include "visuals/cannon/ICCWithActivateStateVC.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/controllers/HeroViewControllerBase.h"

namespace orvanta {
namespace {

// All models of the game are taken from the pool, put through a life, given back and taken again.
class PooledModelsTest : public UiFormsTest {
protected:
    // The order matters: MakeFighter() takes its factory from StaticDependenciesHolder, so the
    // services are filled in first. The bundles are added before a test asks the pool for a model.
    PooledModelsTest() {
        StaticDependenciesHolder::Fill(*services);
        ShaderPropertyIDHolder::InitPropertyID();
        StaticDependenciesHolder::AppGlobalState->AppState = AppState::Battle;
        for (const std::string& bundle : library->Bundles()) AssetStore::Add(library->FilesOf(bundle));
        _fighter = MakeFighter(1);
        _victim = MakeFighter(2);
        _fighter->SetTarget(_victim.get());
    }
    // The pool is one shared instance that outlives the fixture, so it is emptied here and leaves
    // no models to the next test. The fighters are members and are destroyed only after this body
    // has run.
    ~PooledModelsTest() override {
        pool.reset(true);
        AssetStore::SetFolder(std::string(AssetStore::Folder()));
    }

    // The id tells the two fighters apart; code and properties are the same for both. The returned
    // Ref holds the same object as the local one and keeps it alive after the function ends.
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

    // Handles are kept instead of plain pointers, because a part may be destroyed during the
    // model's life, and LookOf() then reports it as gone. Inactive parts are included, since a
    // later step may show them.
    static Nodes NodesOf(const SceneObject& model) {
        const std::vector<Transform*> found = model.GetComponentsBelow<Transform>(Search::WithInactive);
        return {found.begin(), found.end()};
    }
    Handle<SceneObject> Take(const std::string& path) {
        // The same seed before each request makes random choices repeat, so that a difference
        // between two lives comes from the model and not from chance. Begin() seeds again for the
        // same reason, as the frames in between may have used up random numbers.
        Random::Seed(7);
        return pool.request_obj_instance(path, "", {}, {}, ObjectPrefabType::Unknown);
    }
    void Begin(SceneObject& model) {
        Random::Seed(7);
        EffectsControllerBaseHelper::AfterInstantiate(model.GetComponent<EffectsControllerBase>(), _fighter.get());
        Frames(3);
    }
    // Sets off as many changes of look as the view offers, so that there is something to clean up.
    // The hooks run for any view, while the casts below pick out the steps that only certain kinds
    // of view have. It ends with the destruction effects, and the model is still taken from the
    // pool afterwards.
    void Live(SceneObject& model) {
        using Views = EffectsControllerBaseHelper;
        auto* view = model.GetComponent<EffectsControllerBase>();
        Views::OnTargetChange(view, _fighter.get());
        for (const auto hook : {Views::OnEnterActivationStateEffects, Views::OnEnterAttackStateEffects,
                                Views::StartAttackContinuousffects, Views::StartAttackRepeatableEffects,
                                Views::OnInstantiateDamageEffect})
            hook(view);
        Views::OnSelectedChanged(view, _fighter.get(), /*selected=*/true);
        Views::OnStartAboveWall(view, _fighter.get());
        if (auto* hero = As<HeroViewControllerBase>(view)) hero->SetAbilityStateFromLogic(/*abilityEnable=*/true);
        if (auto* store = As<IFillableResourceBuildingVC>(view)) store->SetFillValue(1);
        if (auto* boosted = As<IBoostableVC>(view)) boosted->SetBoostState(true);
        if (auto* part = As<IFactoryPartWithWorkState>(view)) part->SetFactoryWorkState(true);
        if (auto* part = As<IFactoryPartWithFillState>(view))
            part->SetFactoryFillState(FactoryFillStateType::Full_Green);
        if (auto* center = As<ICCWithActivateStateVC>(view)) center->SetActivationState(true, /*instantly=*/false);
        // Each special state is entered in turn and given some frames to show itself. The
        // description is tested in the loop's condition, so a switcher without one is passed over.
        for (auto* switcher : model.GetComponentsBelow<AnimatorViewController_OV_Wex>(Search::WithInactive))
            for (size_t i = 0; switcher->Desc && i < switcher->Desc->SpecialStateBind.size(); ++i) {
                switcher->SetSpecialState(int32_t(i), /*instantly=*/true);
                Frames(4, 0.3f);
            }
        Views::OnDestroy(view, nullptr);
        Frames(5, 0.3f);
    }
    // The second kind of life, as a picture in a form: the view is told so at its start, and there
    // is neither a target nor an attack. A model without a view only lets the frames pass.
    void LiveInForm(SceneObject& model) {
        auto* view = model.GetComponent<EffectsControllerBase>();
        EffectsControllerBaseHelper::AfterInstantiate(view, _fighter.get(), /*isForUI=*/true);
        if (view) view->OnUIRender3DSetupComplete();
        if (auto* hero = As<HeroViewControllerBase>(view)) hero->SetupAbilityStateForUIRender(/*abilityEnable=*/true);
        Frames(5, 0.3f);
    }
    void GiveBack(SceneObject& model, const std::string& path) {
        // The view is released first, while the model is still in use, and only then does the pool
        // take the object back. The path has to be the one that the model was taken with.
        EffectsControllerBaseHelper::OnRelease(model.GetComponent<EffectsControllerBase>());
        pool.disable_obj(&model, path, "", ObjectPrefabType::Unknown);
        Frames();
    }

    static void ExpectNothingHangsOn(const Nodes& nodes) { // What the view keeps for its next life is off.
        for (const Handle<Transform>& node : nodes)
            for (int32_t i = 0; node && i < node->ChildCount(); ++i) {
                const SceneObject& child = node->Child(i).GetSceneObject();
                // A child may stay if it is switched off or if it was among the model's own nodes
                // from the start. An active child that is not in that list was added during the
                // life and left behind, such as an effect.
                EXPECT_TRUE(!child.ActiveSelf() || std::ranges::count(nodes, &child.GetTransform()) > 0)
                    << child.Name() << " hangs on " << node->Name();
            }
    }

    // Rounding to tenths hides small differences of floating-point sums: 1.02 and 0.98 both become
    // 10, while 1.1 becomes 11.
    static Vector3 Tenths(const Vector3& all) {
        return {std::round(all.x * 10), std::round(all.y * 10), std::round(all.z * 10)};
    }
    // A renderer that is disabled or has no material shows nothing, so its other values are not
    // compared.
    static std::string LookOf(const Renderer& renderer) {
        const Handle<Material> material = renderer.SharedMaterial();
        if (!material || !renderer.Enabled()) return " undrawn";
        PropertyBlock block;
        renderer.GetPropertyBlock(block);
        // Only what the shader reads can be seen, and the renderer's own value covers that of its material.
        const auto number = [&](int32_t id) {
            const float* own = block.Values().FindFloat(id);
            // A property that the material lacks counts as 0, even when the renderer carries a
            // value for it, because it cannot affect the picture.
            return !material->HasProperty(id) ? 0 : own ? *own : material->GetFloat(id);
        };
        const int32_t tintId = ShaderPropertyIDHolder::TintColor();
        const Vector4* own = block.Values().FindVector(tintId);
        const Vector4 tint = !material->HasProperty(tintId) ? Vector4{} : own ? *own : material->GetVector(tintId);
        return Format(" drawn in {0} tint {1} burnt {2} filled {3}", material->Name(), Tenths({tint.x, tint.y, tint.w}),
                      number(ShaderPropertyIDHolder::IncinerationLevel()), number(ShaderPropertyIDHolder::FillLevel()));
    }
    // The tests go from the coarsest to the finest: a missing node must not be dereferenced, and a
    // hidden one gets the same text wherever it stands, so a moved but unseen part is no
    // difference.
    static std::string LookOf(const Handle<Transform>& node) {
        if (!node) return "is gone";
        if (!node->GetSceneObject().ActiveInHierarchy()) return "is not seen";
        // The rotation is given as the direction in which it turns the forward axis. Comparing
        // quaternions would be misleading, since two of opposite sign are the same rotation.
        const std::string look = Format("at {0} size {1} to {2}", Tenths(node->LocalPosition()),
                                        Tenths(node->LocalScale()), Tenths(node->LocalRotation() * Vector3{0, 0, 1}));
        if (const Animator* animator = node->GetComponent<Animator>())
            return look + Format(" speed {0} unscaled {1}", animator->Speed(), animator->UnscaledTime());
        const Renderer* renderer = node->GetComponent<Renderer>();
        return renderer ? look + LookOf(*renderer) : look;
    }
    // The texts keep the order of the nodes, so the same index means the same part in each list.
    static std::vector<std::string> LooksOf(const Nodes& nodes) {
        std::vector<std::string> looks;
        for (const Handle<Transform>& node : nodes) looks.push_back(LookOf(node));
        return looks;
    }

    const std::shared_ptr<KindLibrary> library = KindLibrary::Read(AssetStore::Folder());
    ObjectsPool& pool = ObjectsPool::instance();
    Ref<AttackerBattleMapObject> _fighter, _victim;
};

// Each kind has a first life, whose look is noted at its start, then a life in battle, one in a
// form, and a last start that has to match the first. The frames before the comparison are the
// same in both starts, as both go through Begin().
TEST_F(PooledModelsTest, AModelThatIsUsedAgainLooksAsNew) {
    for (const Kind& kind : library->Kinds()) {
        const std::vector<KindTemplateName> templates = kind.Templates();
        if (templates.empty()) continue;
        const std::string path = templates.back().Path;
        SCOPED_TRACE(path);
        const Handle<SceneObject> model = Take(path);
        ASSERT_TRUE(model);
        // The nodes are listed before the view starts, so whatever it adds later is not taken for
        // a part of the model.
        const Nodes nodes = NodesOf(*model);
        Begin(*model);
        const std::vector<std::string> asNew = LooksOf(nodes);
        Frames(5, 0.17f);
        // Two later looks are taken after different waits. A moving part that happens to be back
        // in its first position at one of them is still likely to be caught by the other.
        const std::vector<std::string> later = LooksOf(nodes);
        Frames(1, 0.13f);
        const std::vector<std::string> latest = LooksOf(nodes);
        Live(*model);
        GiveBack(*model, path);
        ExpectNothingHangsOn(nodes);
        // The pool has to hand out the very same object; with a new one the comparison below would
        // prove nothing about reuse.
        EXPECT_EQ(Take(path), model);
        LiveInForm(*model);
        GiveBack(*model, path);

        EXPECT_EQ(Take(path), model);
        Begin(*model);
        for (size_t i = 0; i < nodes.size(); ++i)
            if (asNew[i] == later[i] && asNew[i] == latest[i]) { // What never stands still has no look of its own.
                EXPECT_EQ(LookOf(nodes[i]), asNew[i]) << (nodes[i] ? nodes[i]->Name() : "");
            }
        GiveBack(*model, path);
        // Each kind starts with an emptied pool, so no model of an earlier kind is left in it.
        pool.reset(true);
        Frames();
    }
}

TEST_F(PooledModelsTest, AModelHasTheColoursOfItsSideBeforeItIsFirstDrawn) {
    const auto isDrawnIn = [](const SceneObject& model, std::string_view material) {
        return std::ranges::any_of(model.GetComponentsBelow<Renderer>(Search::WithInactive), [&](Renderer* renderer) {
            return renderer->SharedMaterial() && renderer->SharedMaterial()->Name() == material;
        });
    };
    const auto show = [&](bool isForUI) {
        const Handle<SceneObject> model = Take("Units/101.1");
        auto* view = model->GetComponent<EffectsControllerBase>();
        Frames(); // It may have come from the pool a frame before.
        // No frame may pass between this call and the checks, because the colours have to be right
        // before the first drawing. That is why Begin(), which lets frames run, is not used.
        EffectsControllerBaseHelper::AfterInstantiate(view, _fighter.get(), isForUI);
        EXPECT_EQ(isDrawnIn(*model, "Own"), isForUI);
        EXPECT_EQ(isDrawnIn(*model, "Enemy"), !isForUI);
        GiveBack(*model, "Units/101.1");
    };
    // As a defender the unit is shown in the enemy's material in battle, yet in a form the same
    // unit has to appear in the player's own.
    As<Unit>(_fighter.get())->DefenderUnit = true;
    show(/*isForUI=*/false);
    show(/*isForUI=*/true);
}

TEST_F(PooledModelsTest, ThePlainModelOfSlowDevicesChangesWithTheDetailedOne) {
    for (const Kind& kind : library->Kinds()) {
        const std::vector<KindTemplateName> templates = kind.Templates();
        if (templates.empty()) continue;
        const std::string path = templates.back().Path;
        const Handle<SceneObject> model = Take(path);
        const LODScript* levels = model ? model->GetComponent<LODScript>() : nullptr;
        // Models without a plain version have nothing to compare and are passed over.
        if (levels && levels->LOD2) {
            Begin(*model);
            Live(*model);
            // Both renderers are compared after a whole life, so a change that reached only the
            // detailed one shows up as a different text.
            EXPECT_EQ(LookOf(*levels->LOD2->GetComponent<Renderer>()), LookOf(*levels->LOD0->GetComponent<Renderer>()))
                << path;
        }
        pool.reset(true);
        Frames();
    }
}

TEST_F(PooledModelsTest, AnUpgradedStorageKeepsItsGoods) {
    const Ref<MapObject> storage =
        StaticDependenciesHolder::MapObjectFactory->CreateByClassName("ResourceBattleMapObject");
    // Gives the storage a new code and sets up its view, then returns the height of the fill
    // plate, or -1 if the view is of another type.
    const auto upgradeTo = [&](int32_t code) {
        storage->SetProperties(Json::Read(R"({"class_id": 30400, "Width": 2, "Height": 2})").AsDictionary());
        storage->SetCode(code);
        storage->SetupView(/*buildingProcessPrefab=*/false, /*preview=*/false).Forget();
        // The setup is a task that nobody waits for, so frames have to run until both the object
        // and its view are there.
        EXPECT_TRUE(FramesUntil([&] { return storage->GameObject() && storage->EffectsController; }));
        const auto* model = As<SolidResourceStorageViewController>(storage->EffectsController.Get());
        return model ? model->FillPlateTr->LocalPosition().y : -1;
    };
    const float empty = upgradeTo(30401);
    storage->SetFill(60);
    const auto* model = As<SolidResourceStorageViewController>(storage->EffectsController.Get());
    const float full = model->FillPlateTr->LocalPosition().y;
    EXPECT_GT(full, empty);
    // The fill is not set again after the second upgrade, so the plate can stand at the same
    // height only if the storage passed its fill on to the new model.
    EXPECT_EQ(upgradeTo(30402), full);
    storage->Clear();
    storage->ReleaseGameObject(/*immediate=*/true, /*forceDelete=*/true);
}

TEST_F(PooledModelsTest, AnUpgradedCannonChangesItsModel) {
    StaticDependenciesHolder::AppGlobalState->AppState = AppState::Builder;
    // The center names 42001, a cannon of level 1, as its first, and 42003 has level 3. These
    // levels are the endings of the model names that the test waits for.
    Service<ConfigLoader>().__DangerouslyResetConfigFromJson(R"({"configs": {"items": {
        "40112": {"class_id": 40100, "level": 12, "Width": 4, "Height": 4, "first_cc_cannon_code": 42001},
        "42001": {"level": 1}, "42003": {"level": 3}}}})");
    const Ref<MapObject> center =
        StaticDependenciesHolder::MapObjectFactory->CreateByClassName("CCWithCannonBuilderMapObject");
    center->SetProperties(StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(40112));
    center->SetCode(40112);
    // The id is the key "5" under which the world below holds the upgraded cannon.
    center->SetObjectId(5);
    center->SetupView(/*buildingProcessPrefab=*/false, /*preview=*/false).Forget();
    // Lets frames run until one of the models taken from the pool has a name with this ending, and
    // returns false if none appears.
    const auto shows = [&](std::string_view cannon) {
        return FramesUntil([&] {
            return std::ranges::any_of(pool.GetObjectsTakenCodes(),
                                       [&](const std::string& name) { return name.ends_with(cannon); });
        });
    };
    EXPECT_TRUE(shows("CCCannonModule_1"));
    LibModel& model = *StaticDependenciesHolder::LibModel;
    // The world changes only after the first cannon has been seen. The center does not have to
    // notice this by itself, as InitCannon() is called next.
    model.world = model.our_world = Json::Read(R"({"map": {"5": {"cc_cannon": 42003}}})").AsDictionary();
    As<CCWithCannonBuilderMapObject>(center.get())->InitCannon();
    EXPECT_TRUE(shows("CCCannonModule_3"));
    center->Clear();
    center->ReleaseGameObject(/*immediate=*/true, /*forceDelete=*/true);
}

} // namespace
} // namespace orvanta
