#include "platform/device/WebAudioClip.h"

#include "engine/outside/HostPage.h"

namespace orvanta {

WebAudioClip::WebAudioClip(HostPage& page, int32_t frequency, int32_t channelCount)
    : _page(page)
    , _id(_clips++)
    , _frequency(frequency)
    , _channelCount(channelCount) {}

void WebAudioClip::Tell(std::string_view function, std::initializer_list<Value> arguments) {
    _page.Tell(function, std::span(arguments.begin(), arguments.size()));
}

void WebAudioClip::SetData(std::span<const float> samples, int32_t offsetSamples) {
    const auto data = New<List>();
    data->Reserve(static_cast<int32_t>(samples.size()));
    for (const float sample : samples) data->Add(sample);
    Tell("SetDataClip", {_id, data, offsetSamples, _channelCount, _frequency});
}

void WebAudioClip::Play(float timeInSeconds) {
    if (!std::exchange(_isPlaying, true)) Tell("StartClip", {_id, timeInSeconds});
}

void WebAudioClip::Stop() {
    if (std::exchange(_isPlaying, false)) Tell("StopClip", {_id});
}

} // namespace orvanta
