#pragma once

namespace orvanta {

enum class SocialType : int32_t { fb, gc, fb_invite, gc_invite };

class SocialConnectionHelper {
public:
    void Reset();               // no connection is under way
    void ResetConnectionFlag(); // no connection is in progress
    void ConnectToFacebookWithoutDialog();
    void ConnectToGCWithoutDialog(); // Game Center or Google Play Games
    void SetFbShowed();
    void CheckConnection(SocialType type);
    void ShowConnectionDialogIfNeeded();
};

} // namespace orvanta
