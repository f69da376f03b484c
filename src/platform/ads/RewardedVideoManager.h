#pragma once

namespace orvanta {

class ZoIdVideoAdapter;

class RewardedVideoManager {
public:
    void Initialize();
    void AddAdapter(ZoIdVideoAdapter& adapter);
    bool IsVideoAvailable();
    void OnApplicationPause(bool pauseStatus);
};

} // namespace orvanta
