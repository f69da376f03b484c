#pragma once

namespace orvanta {

// The numbers that the world keeps under "state" of an object. The rules may use others, too.
struct ObjectStates {
    static constexpr int32_t DoesNotExist = 0, Building = 1, Normal = 2, Working = 3, Broken = 4;
    static constexpr int32_t Full = 5, CapturedAsteroid = 8, PiratesAsteroid = 9;
};

// The section of the player's world with the objects whose work the server has ended, since raiders came.
inline constexpr std::string_view FinishedObjects = "finished";

} // namespace orvanta
