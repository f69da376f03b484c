#pragma once

#include "platform/social/Social.h"

namespace orvanta {

class AppViews;
class LocaleManager;
class PlayerPrefsManager;
class SocialHelpers;

enum class SocialType : int32_t { fb, gc, fb_invite, gc_invite }; // gc: Game Center or Google Play Games

enum class SocialConnectFormType : int32_t {
    FBLogin,
    FBInvite,
    FBFailed,
    GPLogin,
    GPInvite,
    GPFailed,
    GameCircle,
    GameCenter,
    GCFailed,
    FBPermissions,
    IosFBErrorCode2
};
BOOST_DESCRIBE_ENUM(SocialConnectFormType, FBLogin, FBInvite, FBFailed, GPLogin, GPInvite, GPFailed, GameCircle,
                    GameCenter, GCFailed, FBPermissions, IosFBErrorCode2)

// Some of the game needs an account elsewhere. This says whether the player has it, offers him to connect it, and does.
class SocialConnectionHelper {
public:
    SocialConnectionHelper(Lazy<Social>& social, Lazy<SocialHelpers>& socialHelpers, Lazy<AppViews>& appViews,
                           PlayerPrefsManager& playerPrefsManager, LocaleManager& localeManager);

    bool CheckConnection(SocialType type); // false: an offer is pending, which the next call shows
    void ShowConnectionDialogIfNeeded();
    bool ConnectionNeeded() const { return _connectionNeeded; }
    void ResetConnectionFlag() { _connectionNeeded = false; }

    void ConnectToFacebookWithoutDialog();
    void InitializeFacebook();
    void ConnectToGCWithoutDialog();
    void InitializeGC();
    void Reset() { _connecting = false; } // What fails from now on is not shown.
    void OpenGC() { _social.Get().ShowAchievementsGuiPlatformDependant(); }
    void GiveFbPermissions();
    void DenyFbPermissions();
    void SetFbShowed();
    void SetGpShowed();

    // Each offers or reports one thing, once the screen has time for it.
    void CreateSocialConnectionTool(SocialConnectFormType formType) { ShowForm(formType).Forget(); }
    void ShowFbLoginForm() { CreateSocialConnectionTool(SocialConnectFormType::FBLogin); }
    void ShowFbInviteForm(); // once in a life
    void ShowFBFailedForm() { CreateSocialConnectionTool(SocialConnectFormType::FBFailed); }
    void ShowIosFBErrorForm() { CreateSocialConnectionTool(SocialConnectFormType::IosFBErrorCode2); }
    void ShowGpLoginForm() { CreateSocialConnectionTool(SocialConnectFormType::GPLogin); }
    void ShowGpInviteForm() { CreateSocialConnectionTool(SocialConnectFormType::GPInvite); }
    void ShowGPFailedForm();
    void ShowGameCircleForm() { CreateSocialConnectionTool(SocialConnectFormType::GameCircle); }
    void ShowGameCenterForm() { CreateSocialConnectionTool(SocialConnectFormType::GameCenter); }
    void ShowGCFailedForm();

private:
    Task<> ConnectFacebook(Social::Answer login);
    Task<> ConnectGameService();
    Task<> LogInAgainWithPermissions();
    Task<> ShowForm(SocialConnectFormType formType);
    void OfferGameService();

    Lazy<Social>& _social;
    Lazy<SocialHelpers>& _socialHelpers;
    Lazy<AppViews>& _appViews;
    PlayerPrefsManager& _playerPrefsManager;
    LocaleManager& _localeManager;
    bool _connectionNeeded = false, _connecting = false;
    SocialType _type = SocialType::fb;
};

} // namespace orvanta
