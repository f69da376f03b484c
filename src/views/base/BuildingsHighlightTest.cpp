/*
 * Checks that a refresh of the building highlights, cancelled while its effects still appear, does
 * not count as done, so that the same list given again shows them from the beginning.
 */
#include "views/base/BuildingsHighlight.h"

#include "engine/scene/Resources.h"
#include "render/pools/ObjectsPool.h"
#include "ui/forms/UiFormsTest.h"
#include "views/base/BuildingHighlightView.h"

namespace orvanta {
namespace {

class BuildingsHighlightTest : public UiFormsTest {
protected:
    BuildingsHighlightTest() { StaticDependenciesHolder::Fill(*services); }
    ~BuildingsHighlightTest() override { ObjectsPool::instance().reset(true); }

    // Counts the active views that are past their appearing stage; one that still appears is left
    // out.
    static int64_t Shown() {
        return std::ranges::count(SceneObject::FindComponents<BuildingHighlightView>(Search::ActiveOnly), false,
                                  &BuildingHighlightView::IsAppearing);
    }
    Ref<BuildingsHighlight> highlight =
        SceneObject::Instantiate(*Resources::Load<BuildingsHighlight>("BuildingsHighlight"));
};

} // namespace

TEST_F(BuildingsHighlightTest, AShowThatWasCutOffBeginsAnew) {
    const BuildingsHighlight::Items buildings{{.Key = 7, .Width = 2}, {.Key = 8, .Width = 2}};
    const CancellationSource first = CancellationSource::Create();
    highlight->RefreshList(buildings, first.Token()).Forget();
    Frames(5);
    first.Cancel();
    highlight->RefreshList(buildings, {}).Forget();
    Frames(5);
    // Five frames are too few for an effect to finish appearing, even with the five before the
    // cut.
    EXPECT_EQ(Shown(), 0);
    Frames(60);
    EXPECT_EQ(Shown(), 2);
}

} // namespace orvanta
