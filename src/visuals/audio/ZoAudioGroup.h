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
    // Counts the seconds without a use.
    static constexpr double TIME_TO_RELEASE = 300;
    ~ZoAudioGroup() override;

    // Tells how often the sound may play at once. Below 1 there is no limit.
    int32_t instancesMaxCount = -1;
    Handle<AudioMixerGroup> defaultMixerGroup;
    // The sound plays until somebody stops it.
    bool loop = false;
    // Otherwise the clips play one after the other.
    bool random = true;
    bool do_not_release = false;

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
    // Gives the nearest clip that there is.
    ZoAudioClip* Clip(int32_t index);
    struct Found {
        ZoAudioClip* Clip = nullptr;
        int32_t Index = -1;
    };
    // It looks for the name of the loaded clip, as of the last use.
    Found FindClip(std::string_view clipName) const;

    // Loading
    void CheckVariations(bool load_empty_variations);
    void ForceLoad();
    void Prewarm() { ForceLoad(); }
    // It is called before a play. Loads that take long are left alone.
    Task<> LoadClipsAsync(CancellationToken cancellationToken, bool logEmpty);
    Task<> LoadVariationsAsync(MapState mapState);
    Task<> PrewarmAsync(MapState mapState) { return LoadVariationsAsync(mapState); }
    bool AllVariationsLoaded();
    // It gives the clips back when nobody has used them for long.
    void Release();

private:
    bool NeedsUpdate() const;
    void FillVariations();

    std::vector<Handle<ZoAudioClip>> _variations;
    // They hold as of the last look.
    std::vector<Handle<ZoAudioClip>> _readyVariations, _emptyVariations;
    int32_t _previousVariationIndex = 0;
    // It is in real time.
    double lastPlayingTime = 0;
    // It is set when what is ready has changed.
    bool _need_update = true;
    BOOST_DESCRIBE_CLASS(ZoAudioGroup, (Component),
                         (instancesMaxCount, defaultMixerGroup, loop, random, do_not_release), (), ())
};

} // namespace orvanta
