/*
 * Declares the benchmark results window and the widget for one row of its list. The window takes
 * its data through Construct and Refresh, while its public click methods switch pages or pass the
 * wish to close on to OnCloseEvent.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "ui/forms/UIForm.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class AppLoadingProfiler;
class LaunchOptions;
class PrewarmProfiler;
class UIScrollList;
class ZoText;

class UIBenchmarkResultWidget : public UIScrollItem { // one battle, or the whole run
public:
    // Defined in the source file, where the text type, only declared above, is complete.
    ~UIBenchmarkResultWidget() override;
    void Refresh(const Ref<IScrollItemData>& data) override;

private:
    Handle<ZoText> ReplayName, OnePercentLowFPS, OnePercentHighFPS, FpsAvg, PoolUsage;
    Handle<ZoText> MemMin, MemMax, MemAvg, MemOnStart, MemOnEnd, MayBeIncorrect;
    // Boost.Describe sees just the members listed here, so a new field needs an entry too.
    BOOST_DESCRIBE_CLASS(UIBenchmarkResultWidget, (UIScrollItem), (), (),
                         (ReplayName, OnePercentLowFPS, OnePercentHighFPS, FpsAvg, PoolUsage, MemMin, MemMax, MemAvg,
                          MemOnStart, MemOnEnd, MayBeIncorrect))
};

// What the benchmark has measured, and how the game has started.
class UIFormBenchmarkResults : public UIForm {
public:
    ~UIFormBenchmarkResults() override;
    void Construct(AppLoadingProfiler& loadingProfiler, PrewarmProfiler& prewarmProfiler, LaunchOptions& launchOptions);

    // FormClosedClicked does no more than raise this; whoever listens has to do the closing.
    UIAction<> OnCloseEvent;
    void Refresh(const std::vector<Ref<IScrollItemData>>& rows);
    void FormClosedClicked() { InvokeUIAction(OnCloseEvent); }
    void ShowLoading() { ShowPage(LoadingStat); }
    void ShowInstance() { ShowPage(InstancesStat); }
    void ShowPrewarm() { ShowPage(PrewarmStat); }

protected:
    void AfterFormOpened() override;

private:
    void ShowPage(const Handle<ZoText>& page);
    std::string PrewarmReport() const;

    Handle<UIScrollList> Scroll;
    Handle<ZoText> Title, LoadingStat, InstancesStat, PrewarmStat;
    // These stay null until Construct, and the form doesn't own what they point to.
    AppLoadingProfiler* _loadingProfiler = nullptr;
    PrewarmProfiler* _prewarmProfiler = nullptr;
    LaunchOptions* _launchOptions = nullptr;
    BOOST_DESCRIBE_CLASS(UIFormBenchmarkResults, (UIForm), (FormClosedClicked, ShowLoading, ShowInstance, ShowPrewarm),
                         (), (Scroll, Title, LoadingStat, InstancesStat, PrewarmStat))
};

} // namespace orvanta
