#pragma once

namespace orvanta {

// A replay runs with the rules of the client that recorded it. Each change of the rules that alters the outcome of a
// battle therefore hangs on one of these switches.
class AIVersionHelper {
public:
    static int32_t GetAIVersion(); // the replay's own when it names one, else that of the build

    static bool WallPathFix(); // a cached path that begins on a wall is searched anew
    static bool ArcBulletGetsClosestBuilding() { return GetAIVersion() > 30; }
    static bool VodedAuraFixed() { return GetAIVersion() > 31; }
    static bool ArcBombAndSplashFixed() { return GetAIVersion() > 31; }
    static bool PathfinderClosedCellsFixed() { return GetAIVersion() > 32; }
    static bool WallDmgFix() { return GetAIVersion() > 33; }
};

} // namespace orvanta
