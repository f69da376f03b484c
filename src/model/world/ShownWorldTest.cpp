/*
 * Follows one showing through a nested pause in which our_world is replaced, and checks that the
 * new world outlasts both the pause and the showing.
 */
#include "model/world/ShownWorld.h"

#include "core/services/StaticDependenciesHolder.h"
#include "scripting/lua/TestScripts.h"

namespace orvanta {
namespace {

TEST(ShownWorldTest, CommandsSeeTheirOwnWorldsAndANewOneStays) {
    TestGame game("{}");
    LibModel& model = game.model;
    const Ref ours = New<Dictionary>(), his = New<Dictionary>(), fresh = New<Dictionary>();
    model.world = model.our_world = ours;
    model.visit_world = nullptr;
    const auto shown = New<ShownWorld>(his);
    EXPECT_EQ(model.world, his);
    EXPECT_EQ(model.visit_world, his);
    {
        const ShownWorld::Pause own;
        EXPECT_EQ(model.our_world, ours);
        EXPECT_FALSE(model.visit_world);
        // Finds the own worlds already back and so changes nothing, neither here nor when it is
        // destroyed before the outer one.
        const ShownWorld::Pause again;
        EXPECT_EQ(model.world, ours);
        // No longer the world the outer pause put back, so that pause skips this place on leaving,
        // and End() skips it too.
        model.our_world = fresh; // The server has sent the whole world anew.
    }
    EXPECT_EQ(model.world, his);
    shown->End();
    EXPECT_EQ(model.world, ours);
    EXPECT_EQ(model.our_world, fresh);
    EXPECT_FALSE(model.visit_world);
}

} // namespace
} // namespace orvanta
