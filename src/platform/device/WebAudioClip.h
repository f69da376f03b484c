#pragma once

namespace orvanta {

class HostPage;

class WebAudioClip { // a sound that the web page around the game plays from the game's samples
public:
    WebAudioClip(HostPage& page, int32_t frequency, int32_t channelCount);
    void SetData(std::span<const float> samples, int32_t offsetSamples);
    void Play(float timeInSeconds); // from this time of the clip on; a clip that plays goes on
    void Stop();
    bool IsPlaying() const { return _isPlaying; }

private:
    void Tell(std::string_view function, std::initializer_list<Value> arguments);

    static inline int32_t _clips = 0;
    HostPage& _page;
    const int32_t _id, _frequency, _channelCount;
    bool _isPlaying = false;
};

} // namespace orvanta
