/*
 * Measures how long one change takes to reach a thousand views: a new value in the model they
 * show, and another model in their holder. Screen1000 builds the scene before the timed loop and
 * tears it down after it, so a round is nothing but one SetValue or SetViewModel.
 */
#include <benchmark/benchmark.h>

#include "engine/scene/Fields.h"
#include "engine/scene/Lifecycle.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "ui/mvvm/ElementViews.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {
namespace {

class MeterViewModel : public ViewModel<int32_t> {
public:
    Property<float> Share;
    void UpdateStaticData() override {}
    BOOST_DESCRIBE_CLASS(MeterViewModel, (), (Share), (), ())
};
const BindableViewModel<MeterViewModel> meter;
class MeterHolder : public ViewModelHolder<MeterViewModel> {};
const Registered<MeterHolder> meterHolder;

struct Screen1000 { // a thousand views below one holder
    Screen1000() {
        SceneObject& root = SceneObject::Create("Screen");
        holder = &root.AddComponent<MeterHolder>();
        for (int32_t i = 0; i < 1000; ++i) {
            SceneObject& element = SceneObject::Create("Element");
            element.SetActive(false);
            element.GetTransform().SetParent(&root.GetTransform(), false);
            element.AddComponent<CanvasGroup>();
            auto& view = element.AddComponent<AlphaView>();
            // Holder and target are filled in while the element is off, since a binding that
            // starts with an empty Target throws.
            view.BindingParameters.ModelHolderBase = holder;
            view.BindingParameters.Target = "Share";
            element.SetActive(true);
        }
        holder->SetViewModel(models[0]);
    }
    ~Screen1000() {
        Lifecycle::EndAll();
        Lifecycle::ForgetScenes();
    }
    // Both exist before the loop, so switching models creates none.
    Ref<MeterViewModel> models[2] = {New<MeterViewModel>(), New<MeterViewModel>()};
    MeterHolder* holder;
};

void ThousandViewsGetAValue(benchmark::State& state) {
    Screen1000 screen;
    float share = 0;
    for (auto _ : state) screen.models[0]->Share.SetValue(share += 1);
}
BENCHMARK(ThousandViewsGetAValue)->Unit(benchmark::kMicrosecond);

void ThousandViewsGetAnotherModel(benchmark::State& state) {
    Screen1000 screen;
    int32_t next = 0;
    // The screen starts with models[0] and next goes 1, 2, 3, so the index is 1, 0, 1: a round
    // brings the model that is not set.
    for (auto _ : state) screen.holder->SetViewModel(screen.models[++next % 2]);
}
BENCHMARK(ThousandViewsGetAnotherModel)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace orvanta
