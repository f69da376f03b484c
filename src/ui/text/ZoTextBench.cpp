/*
 * Measures how long ZoText takes to accept a new string: a plain one, one with markup, or an
 * Arabic one, chosen by the benchmark's argument.
 */
#include <benchmark/benchmark.h>

#include "engine/scene/Lifecycle.h"
#include "engine/scene/SceneObject.h"
#include "localisation/TestLocale.h"
#include "platform/account/UserInfo.h"
#include "ui/text/ZoText.h"

namespace orvanta {
namespace {

void ShowingTexts(benchmark::State& state) { // a text, and the same with another number
    constexpr const char* kinds[] = {"Level {0}", "#BLevel {0}## of #R20## <sprite=time> 90[t]",
                                     "\u0627\u0644\u0645\u0633\u062A\u0648\u0649 #B{0}## (Orvanta 2.0)"};
    TestLocale locale;
    if (state.range(0) == 2) locale.manager.UpdateCurrentUserLocale("ar");
    ZoText& text = SceneObject::Create("Text").AddComponent<ZoText>();
    int32_t number = 0;
    // The growing number makes each string differ from the last, as SetText does nothing for a
    // text it already has.
    for (auto _ : state) text.SetText(Format(kinds[state.range(0)], ++number));
    locale.prefs.DeleteKey(UserInfo::LOCALE_SET_KEY);
    Lifecycle::EndAll();
}
BENCHMARK(ShowingTexts)->DenseRange(0, 2)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace orvanta
