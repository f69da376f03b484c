/*
 * Passes sound from the game to the page around it as named calls with a clip number. A clip draws
 * its number from the controller when it is made and sends it with each call, so the controller
 * must outlive its clips.
 */
#include "platform/device/WebAudioClip.h"

#include "engine/outside/HostPage.h"

namespace orvanta {

void WebAudioController::SetDataClip(int32_t id, std::span<const float> data, int32_t offsetSamples,
                                     int32_t channelCount, int32_t frequency) {
    // The samples are copied into a list that can be sent, so the span has to live only for this
    // call.
    const auto samples = New<List>();
    samples->Reserve(static_cast<int32_t>(data.size()));
    for (const float sample : data) samples->Add(sample);
    _page.Tell("SetDataClip", std::array<Value, 5>{id, samples, offsetSamples, channelCount, frequency});
}

void WebAudioController::StartClip(int32_t id, float seconds) {
    _page.Tell("StartClip", std::array<Value, 2>{id, seconds});
}

void WebAudioController::StopClip(int32_t id) {
    _page.Tell("StopClip", std::array<Value, 1>{id});
}

WebAudioClip::WebAudioClip(WebAudioController& controller, int32_t frequency, int32_t channelCount)
    : _controller(controller)
    , _clipId(controller.NewClip())
    , _frequency(frequency)
    , _channelCount(channelCount) {}

void WebAudioClip::SetData(std::span<const float> data, int32_t offsetSamples) {
    _controller.SetDataClip(_clipId, data, offsetSamples, _channelCount, _frequency);
}

void WebAudioClip::Play(float timeInSeconds) {
    // The flag changes with the test, so a second Play sends nothing, even with another time.
    if (!std::exchange(_isPlaying, true)) _controller.StartClip(_clipId, timeInSeconds);
}

void WebAudioClip::Stop() {
    if (std::exchange(_isPlaying, false)) _controller.StopClip(_clipId);
}

} // namespace orvanta
