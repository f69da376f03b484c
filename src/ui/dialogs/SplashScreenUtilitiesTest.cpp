/*
 * Checks which ship gets set up for the splash screen in different world states, judging by the
 * name of the object that comes out. The fixture registers three prefabs in the shared pool and
 * wraps the setup call in OwnShip, and the one test loads world after world and asks again.
 */
#include "ui/dialogs/SplashScreenUtilities.h"

#include "engine/scene/Layers.h"
#include "engine/scene/SceneTest.h"
#include "engine/scene/Transform.h"
#include "model/rules/TestGame.h"
#include "render/pools/ObjectsPool.h"

namespace orvanta {

class SplashScreenUtilitiesTest : public SceneTest {
protected:
    SplashScreenUtilitiesTest() {
        for (const char* name : {"90201", "90103", "navi"})
            pool.add_to_prefabs_by_code(ObjectPrefabType::MapObject, "MapObjects/" + std::string(name) + ".1",
                                        &SceneObject::Create(name));
    }
    // The pool is a shared instance that outlives the fixture, so it is reset here.
    ~SplashScreenUtilitiesTest() override { pool.reset(true); }
    std::string OwnShip(CancellationToken token = {}) {
        const auto ship =
            SplashScreenUtilities::SetupShip(false, true, true, -1, "", {{1, 2, 3}, {}}, token, [](SceneObject*) {});
        return ship.Result() ? ship.Result()->Name() : "";
    }
    TestGame game{R"({"items": {"90103": {"class_id": 90100}}, "cards": {"501": {"hero_prefab": "navi"}}})"};
    ObjectsPool& pool = ObjectsPool::instance();
};

TEST_F(SplashScreenUtilitiesTest, ThePlayersOwnShipFliesBehindTheScreen) {
    game.LoadWorld("{}");
    EXPECT_EQ(OwnShip(), "90201(Clone)_splash_screen");
    game.LoadWorld(R"({"user": {"upgrades": {"90100": 90103}}, "map": {"4": {"code": 90103}}})");
    EXPECT_EQ(OwnShip(), "90103(Clone)_splash_screen");
    // Skin 500 has code 501, and card 501 names the hero prefab navi, which wins over the object's
    // own code 90103.
    game.LoadWorld(R"({"map": {"4": {"code": 90103, "skin": 500}}, "cards": {"500": {"code": 501}}})");
    EXPECT_EQ(OwnShip(), "navi(Clone)_splash_screen");

    SceneObject* ship = SceneObject::Find("navi(Clone)_splash_screen");
    EXPECT_EQ(ship->GetTransform().Position(), Vector3(1, 2, 3));
    EXPECT_EQ(Layers::Name(ship->Layer()), "SplashScreenLayer");
    const CancellationSource nobody = CancellationSource::Create();
    // Cancelled before the call, so there is no result and OwnShip returns "".
    nobody.Cancel();
    EXPECT_EQ(OwnShip(nobody.Token()), "");
}

} // namespace orvanta
