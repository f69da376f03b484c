#pragma once

namespace orvanta {

class SocialConnectionHelper {
public:
    void Reset(); // no connection is under way
    void ResetConnectionFlag(); // no connection is in progress
    void ConnectToFacebookWithoutDialog();
    void ConnectToGCWithoutDialog(); // Game Center or Google Play Games
};

} // namespace orvanta
