#pragma once

#include "tools/chain/ToolBase.h"
#include "ui/friends/UIFormFriends.h"

namespace orvanta {

class DeploySettingsHelper;
class PlayerPrefsManager;
struct PairOfFriends;
struct SocialCallbackResult;

// The older window of friends, favourite squads and settings. It opens on the tab that was shown last.
class FriendsTool : public ToolBase {
public:
    using TabMode = FriendsTabMode;

    FriendsTool(MapView* view, TabMode tab, PlayerPrefsManager& prefs, DeploySettingsHelper& deploySettingsHelper);
    ~FriendsTool() override;
    static Ref<FriendsTool> Create(MapView* view, TabMode tab);
    static Ref<FriendsTool> GetTool(MapView* view, const Value& data); // from what Save gave; may be none
    void Destroy(bool stopAllJobs) override;
    Value Save() override { return static_cast<int32_t>(_tabMode); }

    // Two a row, without the player himself and those whom the server does not know.
    static std::vector<Ref<PairOfFriends>> GetFriends(const std::vector<Ref<Friend>>& known, std::string_view ownName);

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void SetupFormFriends(UIFormFriends& form);
    void ListenToSettings(UIFormFriends& form);
    void ShowTab(TabMode tab);
    Task<> RefreshScrolls();

    void VisitHandler(Ref<Friend> host);
    void OnProfileEventHandler(std::string name);
    void ViewSquadHandler(int32_t squadId);
    void InviteHandler(Ref<Friend> guest);
    void AchievementsHandler();
    void ShowWhatsNew();
    void MusicVolumeChangedHandler(float volume);
    void SFXVolumeChangedHandler(float volume);

    void FacebookFailedHandler(const SocialCallbackResult& result);
    void GoogleFailedHandler(const SocialCallbackResult& result);
    void SwaFailedHandler(const SocialCallbackResult& result);
    void FacebookInitializedHandler();
    void GoogleInitializedHandler();
    void SwaInitializedHandler();
    void UpdateSocialState();
    Task<> Disconnected(Task<bool> disconnect);
    Task<> SignInWithApple();

    inline static TabMode _tabMode = TabMode::settings;
    PlayerPrefsManager& _prefs;
    DeploySettingsHelper& _deploySettingsHelper;
};

} // namespace orvanta
