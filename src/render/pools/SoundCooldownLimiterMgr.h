#pragma once

namespace orvanta {

class SoundCooldownLimiterMgr { // keeps a few loud and frequent sounds from repeating too soon
public:
    enum class SoundTag : int32_t {
        DroneWorker_WeldSfx = 0,
        Lurker_RoarSfx = 1,
        SuperVulcan_RoarSfx = 2,
        HeroHeliosTwins_UnitB_RoarSfx = 3,
        HeroHeliosSlicer_RoarSfx = 4
    };
    BOOST_DESCRIBE_NESTED_ENUM(SoundTag, DroneWorker_WeldSfx, Lurker_RoarSfx, SuperVulcan_RoarSfx,
                               HeroHeliosTwins_UnitB_RoarSfx, HeroHeliosSlicer_RoarSfx)
    std::map<SoundTag, double> CooldownMap{{SoundTag::DroneWorker_WeldSfx, 3},
                                           {SoundTag::Lurker_RoarSfx, 4},
                                           {SoundTag::SuperVulcan_RoarSfx, 3},
                                           {SoundTag::HeroHeliosTwins_UnitB_RoarSfx, 6},
                                           {SoundTag::HeroHeliosSlicer_RoarSfx, 6}}; // seconds

    void Initialize() {}
    void Dispose() { Clean(); }
    bool CanPlay(SoundTag tag); // true begins the time in which the answer is false
    void Clean() { _canPlayNextSoundAtTime.clear(); }

private:
    std::map<SoundTag, double> _canPlayNextSoundAtTime; // real time
};

} // namespace orvanta
