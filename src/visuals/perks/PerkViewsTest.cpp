/*
 * Checks two pieces of the perk views without a battle: how an area picks the prepared effect
 * nearest to its range, and how the stimpack's screw shrinks over time. The second drives real
 * frames and counts what is left in the mesh.
 */
#include "engine/draw/Mesh.h"
#include "engine/scene/SceneTest.h"
#include "engine/scene/Transform.h"
#include "visuals/perks/AoeWithTimeoutProgressCreatorVcBase.h"
#include "visuals/perks/PerkStimpackViewController.h"

namespace orvanta {
namespace {

class PerkViewsTest : public SceneTest {};

TEST_F(PerkViewsTest, AnAreaTakesTheEffectOfTheNearestSize) {
    const auto sizes = New<AoeRangeArrayDesc>();
    std::string suffix = "old";
    float reference = -1;
    EXPECT_FALSE(sizes->TryFindReferenceRange(4, suffix, reference));
    sizes->AvalibleAoeRages = {{3, "_3"}, {5, "_5"}, {7, "_7"}};
    for (const auto& [range, expected] :
         {std::pair(1.0f, "_3"), {4.0f, "_5"}, {4.9f, "_5"}, {6.1f, "_7"}, {50, "_7"}}) {
        EXPECT_TRUE(sizes->TryFindReferenceRange(range, suffix, reference));
        EXPECT_EQ(suffix, expected) << range;
    }
    EXPECT_EQ(reference, 7);
}

TEST_F(PerkViewsTest, AStimpackLosesItsScrewAsTimeRunsOut) {
    const Handle<Mesh> segment = Mesh::Make("segment");
    segment->SetPositions(std::array<Vector3, 4>{{{0, 0, 0}, {1, 0, 0}, {1, 1, 0}, {0, 1, 0}}});
    segment->SetTriangles(std::array{0, 1, 2, 0, 2, 3});
    SceneObject& screw = SceneObject::Create("screw");
    auto& view = SceneObject::Create("stimpack").AddComponent<PerkStimpackViewController>();
    view.SkrewObj = &screw;
    view.SegmentMesh = segment;
    view.SegmentCount = 8;
    view.FadeInAnimationTimeLenght = view.FadeOutAnimationTimeLenght = 1;
    const auto segmentsAfter = [&](float seconds) {
        // A quarter of a second has an exact float value, so the steps add up without error.
        for (; seconds > 0; seconds -= 0.25f) Frame(0.25f);
        return screw.GetComponent<MeshFilter>()->GetMesh()->Triangles().size() / 6;
    };

    view.StartPerk(10, 1);
    EXPECT_EQ(segmentsAfter(0.5f), 8);
    // At 5 seconds 5 are left. Less the fade out of 1 that is 4 of the 8 idle seconds, so 4 of 8
    // segments.
    EXPECT_EQ(segmentsAfter(4.5f), 4) << "half of what lies between the fades";
    EXPECT_EQ(segmentsAfter(4.5f), 0);

    view.StartPerk(1.5f, 1); // The fades alone take longer.
    // No frame passes here: StartPerk alone has to bring all segments back.
    EXPECT_EQ(segmentsAfter(0), 8);
    EXPECT_EQ(segmentsAfter(2), 0);
}

} // namespace
} // namespace orvanta
