/*
 * Checks two managers through what they visibly do: how wall cells are packed into collision
 * boxes, and which material a renderer carries while effects come and go. The second test runs in
 * a scene and steps frames, because the effects load asynchronously.
 */
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/SceneTest.h"
#include "render/managers/GameObjectMaterialSwitchMgr.h"
#include "render/managers/walls/WallCollisionModule.h"

namespace orvanta {
namespace {

using RenderManagers = SceneTest;

// The ring is a 10 by 10 square without its inner 8 by 8, so 100 - 64 = 36 cells. Each corner
// belongs to two sides but may be in just one box.
TEST_F(RenderManagers, ARingOfWallsIsFourBoxesThatCoverEachCellOnce) {
    Grid<bool> walls(12, 12, false);
    for (int32_t i = 1; i <= 10; ++i) walls(i, 1) = walls(i, 10) = walls(1, i) = walls(10, i) = true;
    const auto boxes = WallCollisionModule::CalculateAllRectangles(walls);
    EXPECT_EQ(boxes.size(), 4u);
    int32_t covered = 0;
    for (const auto& box : boxes) {
        for (int32_t cell = 0; cell < box.width * box.height; ++cell, ++covered) {
            const int32_t x = box.x + cell % box.width, y = box.y + cell / box.width;
            EXPECT_TRUE(walls(x, y));
            // Clearing the cell makes a second box over it fail the check above.
            walls(x, y) = false;
        }
    }
    EXPECT_EQ(covered, 36);
}

TEST_F(RenderManagers, TheFirstEffectKeepsARendererUntilItIsRemoved) {
    using enum EFFECT_TYPE_ENUM;
    // The using-declaration makes the loading step callable from the test.
    struct : GameObjectMaterialSwitchMgr {
        using GameObjectMaterialSwitchMgr::OnAfterInitAsync;
    } effects;
    const Task<> loading = effects.OnAfterInitAsync();
    while (loading.IsPending()) Frame();
    SceneObject& model = SceneObject::Create("Model");
    auto& renderer = model.AddComponent<MeshRenderer>();
    const Handle<Material> own = Material::Make(Shader::Find("Models/Painted"));
    renderer.SetSharedMaterial(own);

    ASSERT_EQ(effects.SetupMaterialEffectToGameObject(&model, FREEZE).size(), 1u);
    const Handle<Material> clone = renderer.SharedMaterial();
    EXPECT_NE(clone, own);
    // A refused effect returns an empty list, and removing it must leave the first effect's clone
    // alone.
    EXPECT_TRUE(effects.SetupMaterialEffectToGameObject(&model, HIGHLIGHT).empty());
    effects.RemoveEffectMaterialFromGameObject(&model, HIGHLIGHT);
    EXPECT_EQ(renderer.SharedMaterial(), clone);

    effects.RemoveEffectMaterialFromGameObject(&model, FREEZE);
    Frame();
    EXPECT_EQ(renderer.SharedMaterial(), own);
    EXPECT_FALSE(clone);
    EXPECT_EQ(effects.SetupMaterialEffectToGameObject(&model, HIGHLIGHT).size(), 1u);
}

} // namespace
} // namespace orvanta
