/*
 * Times single frames of a scroll list while its content is pushed up and down, once with 100 rows
 * and once with 10,000. ScrollList builds a template row and a list by hand, lets the list fill,
 * and then measures a content move plus one Step, which runs the phases of a frame in a fixed
 * order.
 */
#include "ui/scroll/UIScrollList.h"

#include "core/tasks/Job.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Lifecycle.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Ui.h"

#include <benchmark/benchmark.h>

namespace orvanta {
namespace {

class BenchRow final : public RefCounted, public IScrollItemData {
public:
    std::string Name() const override { return "row"; }
};

void Step() {
    Time::Advance();
    Lifecycle::RunFrames();
    Frame::Run(FramePhase::Update);
    Lifecycle::RunLateFrames();
    Ui::StepScrolls();
    Lifecycle::EndDestroyed();
    Ui::LayOut();
}

// A frame of scrolling costs the same, however long the list is.
void ScrollList(benchmark::State& state) {
    SceneObject::Create("jobs").AddComponent<JobManager>();
    JobManager::instance();
    auto& row = SceneObject::Create("Row").AddComponent<UIScrollItem>();
    row.Rectangle().SetSizeDelta({200, 40});
    row.FixedSize = true;
    auto& list = SceneObject::Create("List").AddComponent<UIScrollList>();
    list.MakeDefaultParts();
    list.scrollItemWidget = &row;
    ScrollItems rows;
    for (int64_t i = 0; i < state.range(0); ++i) rows.push_back(New<BenchRow>());
    list.Refresh(std::move(rows));
    for (int32_t i = 0; i < 100; ++i) Step();
    RectTransform& content = *list.scrollRect->Content();
    float way = 25;
    int32_t frame = 0;
    for (auto _ : state) {
        // The turn comes on frames 60, 120 and so on: 59 moves of 25 add up to 1475, then 60 moves
        // back lead to -25, so the pushes stay within that stretch however long the benchmark
        // runs.
        if (++frame % 60 == 0) way = -way;
        content.SetAnchoredPosition(content.AnchoredPosition() + Vector2{0, way});
        Step();
    }
    state.counters["widgets"] = double(list.GetAllScrollWidgets().size());
    SharedScrollItemsPool::Clear();
    Lifecycle::EndAll();
}
BENCHMARK(ScrollList)->Arg(100)->Arg(10'000)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace orvanta
