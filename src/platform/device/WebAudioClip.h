#pragma once

namespace orvanta {

class HostPage;

class WebAudioController { // The page around the web build keeps the clips, and knows them by their numbers.
public:
    explicit WebAudioController(HostPage& page) : _page(page) {}
    int32_t NewClip() { return _clipId++; }
    void SetDataClip(int32_t id, std::span<const float> data, int32_t offsetSamples, int32_t channelCount,
                     int32_t frequency);
    void StartClip(int32_t id, float seconds);
    void StopClip(int32_t id);

private:
    HostPage& _page;
    int32_t _clipId = 0; // of the next one
};

class WebAudioClip { // a sound that the page plays from the game's samples
public:
    WebAudioClip(WebAudioController& controller, int32_t frequency, int32_t channelCount);
    void SetData(std::span<const float> data, int32_t offsetSamples);
    void Play(float timeInSeconds); // from this time of the clip on; a clip that plays goes on
    void Stop();
    bool IsPlaying() const { return _isPlaying; }

private:
    WebAudioController& _controller;
    const int32_t _clipId, _frequency, _channelCount;
    bool _isPlaying = false;
};

} // namespace orvanta
