#pragma once

namespace orvanta {

enum class RewardedVideoAdapterType : int32_t { IronSource = 0, VkPlay = 1, ZoId = 2 };

class IRewardedVideoAdapterDelegate { // hears from the network how its video ended, and whether it has another
public:
    virtual void Finished() = 0;
    virtual void Skipped() = 0;
    virtual void Failed() = 0;
    virtual void VideoAvailabilityChanged() = 0;

protected:
    ~IRewardedVideoAdapterDelegate() = default;
};

class IRewardedVideoAdapter { // one network of adverts
public:
    virtual ~IRewardedVideoAdapter() = default;
    virtual void InitializeAdapter(IRewardedVideoAdapterDelegate& adapterDelegate) = 0;
    virtual bool IsAdapterVideoReady() = 0;
    virtual void AdapterShowAd() = 0; // Its end is reported once.
    virtual void AdapterOnApplicationPaused(bool paused) = 0;
    virtual RewardedVideoAdapterType AdapterType() const = 0;
};

} // namespace orvanta
