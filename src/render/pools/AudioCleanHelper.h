#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class ZoAudioClip;

class AudioCleanHelper : public RefCounted {
public:
    AudioCleanHelper();
    ~AudioCleanHelper() override;
    void Dispose();

private:
    void OnClipLoaded(ZoAudioClip& clip);
    void Release(const std::vector<Handle<ZoAudioClip>>& loaded) const;

    // Each stands here once.
    std::vector<Handle<ZoAudioClip>> _zoAudioClips;
};

} // namespace orvanta
