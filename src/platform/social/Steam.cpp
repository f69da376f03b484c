/*
 * Answers a request for a Steam picture with an empty handle, whatever the id.
 */
#include "platform/social/Steam.h"

#include "engine/draw/Texture.h"

namespace orvanta {

Handle<Texture2D> Steam::GetSteamImageAsTexture2D(int32_t) const {
    return {};
}

} // namespace orvanta
