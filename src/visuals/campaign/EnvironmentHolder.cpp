/*
 * Turns a camera mode, and in Normal mode a decoration's name too, into the path of a backdrop
 * template. NameOf chooses the bare name, and GetEnvName puts the folder before it or returns an
 * empty string when that name is empty.
 */
#include "visuals/campaign/EnvironmentHolder.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<EnvironmentHolder> registered;
static const Registered<EnvironmentVcBase> registeredBase;

EnvironmentHolder::~EnvironmentHolder() = default;
EnvironmentVcBase::~EnvironmentVcBase() = default;

std::string EnvironmentHolder::GetEnvName(CameraMode mode, std::string_view decorationName) const {
    const std::string_view name = NameOf(mode, decorationName);
    return name.empty() ? std::string() : Format("{0}/{1}", EnvironmentFolderName, name);
}

// The view points into this asset's own strings or at a constant, so it must be used before those
// fields change. GetEnvName copies it at once.
std::string_view EnvironmentHolder::NameOf(CameraMode mode, std::string_view decorationName) const {
    switch (mode) {
    case CameraMode::Normal:
        // The first entry with a matching key wins. An empty decoration name matches nothing, not
        // even an entry whose key is empty, and so gets the default. The binding must stay a
        // reference, since the returned view would otherwise point into a dead copy.
        for (const auto& [key, name] : LendEnvDecorationList)
            if (!decorationName.empty() && key == decorationName) return name;
        return DefaultLendEnvName;
    case CameraMode::Asteroids:
        return CompaingMapEnvName;
    case CameraMode::RuzozAsteroids:
    case CameraMode::RuzozBase:
        return ZergCompaingMapEnvName;
    case CameraMode::SquadWar:
        return SquadWarEnvName;
    case CameraMode::RuzozZiggurat:
        // This name is not empty, so the mode still asks for a template, at Environment/EmptyEnv.
        return EmptyEnv;
    case CameraMode::Space:
        return SpaceEnvName;
    case CameraMode::SplashScreen:
        return SplashScreenEnvName;
    case CameraMode::Preloader:
        return PreloaderEnvName;
    }
    // Reached when mode is none of the values above. A new camera mode needs its own case, or
    // asking for its backdrop throws.
    throw ArgumentError("mode", "is out of range");
}

} // namespace orvanta
