#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/assets/AssetCatalogue.h"

namespace orvanta {

class AudioClip;
class AudioMixerGroup;
class ZoAudioClip;
enum class MapState : int32_t;

// A sound of the game. Its object's name is the sound's name; its variations are the clips of the objects below. They
// load at the first use.
class ZoAudioGroup : public Component {
public:
    static constexpr double TIME_TO_RELEASE = 300; // seconds without a use
    ~ZoAudioGroup() override;

    int32_t instancesMaxCount = -1;            // how often it may sound at once; below 1: no limit
    Handle<AudioMixerGroup> defaultMixerGroup; // where no other is named
    bool loop = false;                         // until somebody stops it
    bool random = true;                        // else one after the other
    bool do_not_release = false;               // its clips stay loaded

    // Variations
    void AddZoAudioClip(ZoAudioClip& clip);
    const std::vector<Handle<ZoAudioClip>>& GetClipVariations() const { return _variations; }
    ZoAudioClip& CreateVariation(std::string_view soundName, std::string_view variationName);
    ZoAudioClip& CreateVariation(const Handle<AudioClip>& clip, std::string_view variationName);
    ZoAudioClip& CreateVariation(const AssetReference<AudioClip>& in_clipRef, std::string_view variationName);
    void RemoveVariations(std::string_view name);
    void RemoveAllVariations();

    // What to play now; none while nothing is loaded
    ZoAudioClip* Clip();
    ZoAudioClip* Clip(int32_t index); // the nearest one that there is
    struct Found {
        ZoAudioClip* Clip = nullptr;
        int32_t Index = -1;
    };
    Found FindClip(std::string_view clipName) const; // by the name of the loaded clip, as of the last use

    // Loading
    void CheckVariations(bool load_empty_variations);
    void ForceLoad();
    void Prewarm() { ForceLoad(); }
    Task<> LoadClipsAsync(CancellationToken cancellationToken, bool logEmpty); // before a play; long loads are left
    Task<> LoadVariationsAsync(MapState mapState);
    Task<> PrewarmAsync(MapState mapState) { return LoadVariationsAsync(mapState); }
    bool AllVariationsLoaded();
    void Release(); // gives the clips back when nobody has used them for long

private:
    bool NeedsUpdate() const;
    void FillVariations();

    std::vector<Handle<ZoAudioClip>> _variations;
    std::vector<Handle<ZoAudioClip>> _readyVariations, _emptyVariations; // as of the last look
    int32_t _previousVariationIndex = 0;
    double lastPlayingTime = 0; // real time
    bool _need_update = true;   // what is ready has changed
    BOOST_DESCRIBE_CLASS(ZoAudioGroup, (Component),
                         (instancesMaxCount, defaultMixerGroup, loop, random, do_not_release), (), ())
};

} // namespace orvanta
