#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class ZoAudioClip;

class AudioCleanHelper : public RefCounted { // gives back the sounds that were loaded while a map was shown
public:
    AudioCleanHelper();
    ~AudioCleanHelper() override;
    void Dispose();

private:
    void OnClipLoaded(ZoAudioClip& clip);
    void Release(const std::vector<Handle<ZoAudioClip>>& loaded) const;

    std::vector<Handle<ZoAudioClip>> _zoAudioClips; // each once
};

} // namespace orvanta
