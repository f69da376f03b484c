#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class ZoAudioSource;

class LoopSoundHelper { // A sound with a beginning, a loop and an end. Any of the three names may be empty.
public:
    LoopSoundHelper(std::string start, std::string loop, std::string end, Transform& transform, bool isForUI);
    LoopSoundHelper(const LoopSoundHelper&) = delete;
    ~LoopSoundHelper();

    void PlayStartSound() const { Play(_start); }
    void PlayLoopSound();
    void StopLoopSound(); // The end is heard only after PlayLoopSound.
    void Dispose();       // It ends the loop without a sound.

private:
    void Play(const std::string& name) const;

    std::string _start, _loop, _end;
    Handle<Transform> _transform;
    bool _isForUI, _isWorking = false; // the second: since PlayLoopSound, also without a loop
    Handle<ZoAudioSource> _source;
};

} // namespace orvanta
