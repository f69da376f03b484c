/*
 * Fills the benchmark results window: a scroll list with a row of figures for each record, and
 * three text reports of which one is shown at a time. Construct hands over the profilers and
 * launch options, Refresh then writes the title, the reports and the rows, and ShowPage switches
 * between the reports. Each row widget turns its own record into text.
 */
#include "debug/benchmarks/UIFormBenchmarkResults.h"

#include "assets/prewarm/PrewarmDataHolder.h"
#include "config/Feature.h"
#include "core/settings/PlatformHelper.h"
#include "debug/benchmarks/PrewarmProfiler.h"
#include "debug/benchmarks/StatsData.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "platform/links/LaunchOptions.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIBenchmarkResultWidget> registeredRow;
static const Registered<UIFormBenchmarkResults> registered;

UIBenchmarkResultWidget::~UIBenchmarkResultWidget() = default;

void UIBenchmarkResultWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    // Data of another kind ends here, and the row keeps the texts it had.
    const Ref<BenchmarkScrollData> row = As<BenchmarkScrollData>(data);
    if (!row) return;
    const StatsData& stats = row->Stats;
    ReplayName->SetText(stats.replay_name);
    PoolUsage->SetText(row->PoolUsage);
    // Pairing each text with its figure lets the loop below give them all the same format, with at
    // most two decimals.
    const std::pair<ZoText*, float> values[] = {{OnePercentLowFPS.Get(), stats.onePercentLow},
                                                {OnePercentHighFPS.Get(), stats.onePercentHigh},
                                                {FpsAvg.Get(), stats.fps_avg},
                                                {MemMin.Get(), stats.mem_min},
                                                {MemMax.Get(), stats.mem_max},
                                                {MemAvg.Get(), stats.mem_avg},
                                                {MemOnStart.Get(), stats.mem_on_start},
                                                {MemOnEnd.Get(), stats.mem_on_end}};
    for (const auto& [text, value] : values) text->SetText(Format("#B{0:0.##}##", value));
    MayBeIncorrect->SetText(Format("#B{0}##", stats.may_be_incorrect));
}

UIFormBenchmarkResults::~UIFormBenchmarkResults() = default;

// Only the addresses are kept, so the three objects must outlive their use here. This has to run
// before Refresh gets any rows, because Refresh reads through the pointers unchecked.
void UIFormBenchmarkResults::Construct(AppLoadingProfiler& loadingProfiler, PrewarmProfiler& prewarmProfiler,
                                       LaunchOptions& launchOptions) {
    _loadingProfiler = &loadingProfiler;
    _prewarmProfiler = &prewarmProfiler;
    _launchOptions = &launchOptions;
}

void UIFormBenchmarkResults::AfterFormOpened() {
    UIForm::AfterFormOpened();
    SetShown(Scroll, true);
}

void UIFormBenchmarkResults::Refresh(const std::vector<Ref<IScrollItemData>>& rows) {
    // Without rows only the list is emptied; the title and the reports keep their last text.
    if (rows.empty()) return Scroll->Clear();
    Title->SetText(Format("Benchmark: {0} {1} {2}", PlatformHelper::currentPlatform(),
                          Feature::TestServer() ? "Stage" : "Prod", _launchOptions->BuildSettings->version));
    LoadingStat->SetText(_loadingProfiler->Result());
    InstancesStat->SetText(_loadingProfiler->InstantiationStats());
    PrewarmStat->SetText(PrewarmReport());
    // On the main canvas nothing is clipped, but these are longer than the window.
    for (const Handle<ZoText>& report : {LoadingStat, InstancesStat, PrewarmStat}) report->SetMaskable(true);
    Scroll->Refresh(rows);
}

std::string UIFormBenchmarkResults::PrewarmReport() const {
    std::string report = _loadingProfiler->PrewarmStats() + "\n\nAll prewarms:\n";
    // A line for each recorded run; its duration is the difference of the two time marks.
    for (const PrewarmProfiler::PrewarmRecord& run : _prewarmProfiler->PrewarmHistory)
        report += Format("{0} | {1:0.##} sec | {2} prewarms\n", run.MapState, run.EndTime - run.StartTime, run.Count);
    return report;
}

// Hides the other two reports in the same pass, so the pages need no record of which one was open.
void UIFormBenchmarkResults::ShowPage(const Handle<ZoText>& page) {
    for (const Handle<ZoText>& each : {LoadingStat, InstancesStat, PrewarmStat}) SetShown(each, each == page);
}

} // namespace orvanta
