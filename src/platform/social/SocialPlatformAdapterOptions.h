/*
 * Holds per-platform switches; Facebook on the web stays off until configured.
 */
#pragma once

namespace orvanta {

class SocialPlatformAdapterOptions {
public:
    struct WebGlOptions {
        bool UseFacebook = false;
    } WebGl;
};

} // namespace orvanta
