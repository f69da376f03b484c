/*
 * Holds one switch for interface sounds, shared program-wide and initially on.
 */
#pragma once

namespace orvanta {

class GuiSoundController {
public:
    static inline bool PlayGuiSounds = true;
};

} // namespace orvanta
