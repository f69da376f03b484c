/*
 * Takes video adapters by reference and reports whether a video is available.
 */
#pragma once

namespace orvanta {

class ZoIdVideoAdapter;

class RewardedVideoManager {
public:
    void Initialize();
    void AddAdapter(ZoIdVideoAdapter& adapter);
    bool IsVideoAvailable();
};

} // namespace orvanta
