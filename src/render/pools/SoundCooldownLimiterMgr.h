#pragma once

namespace orvanta {

// Keeps a few loud and frequent sounds from repeating too soon.
class SoundCooldownLimiterMgr {
public:
    enum class SoundTag : int32_t {
        DroneWorker_WeldSfx = 0,
        Lurker_RoarSfx = 1,
        SuperVulcan_RoarSfx = 2,
        HeroHeliosTwins_UnitB_RoarSfx = 3,
        HeroHeliosSlicer_RoarSfx = 4
    };
    // The values count seconds.
    BOOST_DESCRIBE_NESTED_ENUM(SoundTag, DroneWorker_WeldSfx, Lurker_RoarSfx, SuperVulcan_RoarSfx,
                               HeroHeliosTwins_UnitB_RoarSfx, HeroHeliosSlicer_RoarSfx)
    std::map<SoundTag, double> CooldownMap{{SoundTag::DroneWorker_WeldSfx, 3},
                                           {SoundTag::Lurker_RoarSfx, 4},
                                           {SoundTag::SuperVulcan_RoarSfx, 3},
                                           {SoundTag::HeroHeliosTwins_UnitB_RoarSfx, 6},
                                           {SoundTag::HeroHeliosSlicer_RoarSfx, 6}};

    void Initialize() {}
    void Dispose() { Clean(); }
    // An answer of true begins the time in which the answer is false.
    bool CanPlay(SoundTag tag);
    void Clean() { _canPlayNextSoundAtTime.clear(); }

private:
    // The values are in real time.
    std::map<SoundTag, double> _canPlayNextSoundAtTime;
};

} // namespace orvanta
