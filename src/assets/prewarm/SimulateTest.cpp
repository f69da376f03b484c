/*
 * Runs the battle simulations against a fake battle and compares what they put on the field with
 * lists written out in the tests. The fake logs ships, units and buildings as short strings in
 * order of arrival, and Show hands that log back once the run has ended. The collector tests go on
 * from there: they raise the global sound and object events and compare the collected records as
 * JSON text.
 */
#include "app/root/AppGlobalState.h"
#include "assets/prewarm/AssetCollector.h"
#include "assets/prewarm/SimulateBattleManager.h"
#include "assets/prewarm/SimulateUnit.h"
#include "assets/resources/ResourcesManager.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "core/io/EncryptedFile.h"
#include "core/io/ProtocolCipher.h"
#include "core/io/ProtocolCryptAsyncHelper.h"
#include "debug/benchmarks/AppLoadingProfiler.h"
#include "debug/benchmarks/PrewarmProfiler.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Json.h"
#include "engine/scene/SceneTest.h"
#include "model/rules/GZipHelper.h"
#include "platform/statistics/TestStatistics.h"
#include "render/pools/ObjectsPool.h"

namespace orvanta {
namespace {

// Takes the place of whatever the simulation adds. It starts with 100 hit points and counts as
// destroyed at 0 or below, so a hit for its full HP ends the kill loop of SimulateUnit in one
// round.
class FakeEntity : public ISimulatedEntity {
public:
    SimulatedKind Kind() const override { return kind; }
    int32_t ClassId() const override { return classId; }
    int32_t HP() const override { return hp; }
    bool IsDestroyed() const override { return hp <= 0; }
    void ReceiveDamage(int32_t damage) override { hp -= damage; }
    Task<> Deployed(CancellationToken) override { return Task<>::Done(); }
    void StayAlive() override {}
    void MoveTo(Int2) override {
        if (bomb) bomb->hp = 0;
    }
    void Attack(ISimulatedEntity&) override {}
    void Clear() override {}

    SimulatedKind kind = SimulatedKind::Unit;
    int32_t classId = 0, hp = 100;
    FakeEntity* bomb = nullptr;
};

// Writes one string to shown for each thing it accepts: a ship as its JSON, a unit as code/skin, a
// building as code@id. Code 101 without a skin becomes 101/0.
class FakeBattle : public ISimulatedBattle {
public:
    void KeepBaseAlive() override {}
    bool AddShip(const Ref<Dictionary>& ship) override {
        shown.push_back(Json::Write(ship));
        return true;
    }
    void RemoveShip() override {}
    Ref<ISimulatedEntity> AddUnit(const SimulatedUnit& unit) override {
        // Leaves before the log is written, so an unknown unit shows up in the tests as a missing
        // entry.
        if (unit.Code == 404) return nullptr;
        shown.push_back(std::to_string(unit.Code) + "/" + std::to_string(unit.SkinCode));
        const auto made = New<FakeEntity>();
        if (unit.Code == 30) made->kind = SimulatedKind::Bullet;
        return made;
    }
    Task<Ref<ISimulatedEntity>> AddObject(Ref<Dictionary> record, int32_t objectId) override {
        const int32_t code = record->Find("code")->ToInt();
        // The plus marks a record with attack_ground, which tells two forms of one building apart:
        // 18101@2 and 18101+@2.
        shown.push_back(std::to_string(code) + (record->Find("attack_ground") ? "+" : "") + "@" +
                        std::to_string(objectId));
        const auto made = New<FakeEntity>();
        made->kind = SimulatedKind::Building;
        // Integer division drops the last two digits: 18101 gives class 18100, and 7 gives 0, as
        // in the test configuration.
        made->classId = code / 100 * 100;
        co_return made;
    }
    bool KillAllUnits() override { return false; }
    bool KillAllDefenderUnits() override { return false; }

    std::vector<std::string> shown;
};

using ETypeSimulate = SimulateBattleManager::ETypeSimulate;

class SimulateTest : public SceneTest {
protected:
    // Called from the initializer of config, so it may use just the members declared before that
    // one: launch and container.
    Container& Bound() {
        container.Bind<ProtocolCipher>();
        container.Bind<ProtocolCryptAsyncHelper>();
        container.Bind<EncryptedFile>();
        container.Bind<GZipHelper>().As<ICompressHelper>();
        container.Bind<SignalBus>();
        container.Bind<LaunchOptions>().Instance(launch);
        container.Bind<BuildSettingsAsset>().Instance(NewObject<BuildSettingsAsset>());
        container.Bind<MailRuHelper>();
        container.Bind<Steam>();
        container.Bind<PlayerPrefsManager>();
        BindStatistics(container);
        container.Bind<AppLoadingProfiler>();
        container.Bind<PrewarmProfiler>();
        container.Bind<ResourcesManager>();
        container.Bind<ConfigLoader>();
        return container;
    }
    SimulateTest() {
        config.__DangerouslyResetConfigFromJson(R"({ "configs": {
            "units": { "a": { "code": 101, "class_id": 100 }, "b": { "code": 404, "class_id": 400 },
                       "c": { "code": 30, "class_id": 30 }, "again": { "code": 101, "class_id": 100 } },
            "items": { "18101": { "code": 18101, "class_id": 18100 }, "7": { "code": 7, "class_id": 0 },
                       "90101": { "code": 90101, "class_id": 90100 } } } })");
        config.ClassToCode = {
            {"buildable", {"7", "18101", "90101"}}, {"upgrade", {"18101", "7"}}, {"command_center", {"0"}}};
    }
    // Steps frames until the run has ended, so the pauses between units need no real waiting. A
    // new battle for each call keeps the logs of two runs apart.
    std::vector<std::string> Show(ETypeSimulate type, const SimulateBase::SimulateOptions& options) {
        const auto battle = New<FakeBattle>();
        const auto simulation =
            SimulateBattleManager::CreateSimulate(type, {config, queries, helper, collector, state}, options);
        const Task<> run = simulation->Run(battle, {});
        while (run.IsPending()) Frame(0.5f);
        run.Result();
        return battle->shown;
    }

    LaunchOptions launch;
    Container container;
    ConfigLoader& config = Bound().Get<ConfigLoader>();
    ConfigQueryHelpers queries{config};
    SimulateBattleHelper helper{config, queries};
    AssetCollector collector{container.Get<ResourcesManager>()};
    AppGlobalState state;
};

using Shown = std::vector<std::string>;

// The ship comes first, from Start, then 101 once despite its two entries in the configuration,
// then 30. The entity set afterwards is the one that collects the sounds, and a sound heard twice
// leaves a single entry without a count.
TEST_F(SimulateTest, EveryUnitShowsOnceAndKeepsItsList) {
    collector.Subcribe();
    const Event<const std::string&>& sounds = ObjectsPool::instance().PlaySoundEvent;
    EXPECT_EQ(Show(ETypeSimulate::Units, SimulateUnit::SimulateOptionsForUnits()),
              (Shown{R"({"code":90101,"skin":0,"skin_code":0})", "101/0", "30/0"}))
        << "404 is unknown";
    collector.SetPrewarmEntity("101", "100", 0);
    sounds("boots");
    sounds("boots");
    EXPECT_EQ(Json::Write(Value(collector.Records().Copy())),
              R"({"101":{"classId":"100","pool":{},"sounds":{"boots":{"Path":"boots"}}}})");
}

// In the counted form the two requests for fire end as Count 2, while boots stays at 1 after two
// plays, and classId is not written. BigAsteroid and unresolved leave no entry.
TEST_F(SimulateTest, OneFormOfTheListsCounts) {
    AssetCollector counting(container.Get<ResourcesManager>(), PrewarmListForm::WithCount);
    counting.Subcribe();
    counting.SetBlackListTemplates({"asteroid"});
    counting.SetPrewarmEntity("101", "100", 0);
    // A request for fire with 2 is filed under the first name given here, and its Path is the
    // second.
    container.Get<ResourcesManager>().DownloadPathEvent("Effects/fire.2", "Effects/smoke");
    const auto& requests = ObjectsPool::instance().RequestObjectEvent;
    for (const char* code : {"fire", "fire", "BigAsteroid", "unresolved"}) {
        requests(code, "2", ObjectPrefabType::Effect, ObjectSource::Loaded);
    }
    for (int32_t i = 0; i < 2; ++i) ObjectsPool::instance().PlaySoundEvent("boots");
    const auto lists = [&] { return Json::Write(Value(counting.Records().Copy())); };
    EXPECT_EQ(lists(), R"({"101":{"pool":{"Effects/fire.2":{"Count":2,"Path":"Effects/smoke"}},)"
                       R"("sounds":{"boots":{"Count":1,"Path":"boots"}}}})");
    counting.InitPrewarmEntity("101", true);
    EXPECT_EQ(lists(), R"({"101":{"pool":{},"sounds":{}}})");
}

// Two attackers come before the buildings. 18101 is shown twice under the same object id 2,
// without and with attack_ground, whereas 7 has one form.
TEST_F(SimulateTest, SomeBuildingsShowInTwoForms) {
    EXPECT_EQ(Show(ETypeSimulate::Building, SimulateBase::SimulateOptions()),
              (Shown{"101/0", "1001/0", "7@1", "18101@2", "18101+@2"}))
        << "the ship is no building";
}

} // namespace
} // namespace orvanta
