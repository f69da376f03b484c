#pragma once

namespace orvanta {

class SocialConnectionHelper {
public:
    void ConnectToFacebookWithoutDialog();
    void ConnectToGCWithoutDialog(); // Game Center or Google Play Games
};

} // namespace orvanta
