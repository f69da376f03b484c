/*
 * One shared object through which callers start either of two kinds of music.
 */
#pragma once

#include "core/MonoSingleton.h"

namespace orvanta {

class MusicManager : public MonoSingleton<MusicManager> {
public:
    void StartBuilderMusic();
    void StartScanMusic();
};

} // namespace orvanta
