#include "platform/social/SocialPlatformAdapterDummy.h"

#include "core/log/zoLog.h"
#include "engine/base/text/Format.h"

namespace orvanta {

using Dummy = SocialPlatformAdapterDummy;

void Dummy::Log(std::string_view call) const {
    zoLog::Debug(this, call);
}

Dummy::Answer Dummy::LogIn(std::string_view call, bool& loggedIn, User::SocialDataBase& account,
                           std::string_view infix) {
    Log(call);
    loggedIn = true;
    account.UserId = Format("test_{0}_id", infix);
    account.Name = Format("test_{0}_name", infix);
    return Success();
}

Dummy::Answer Dummy::LogOut(std::string_view call, bool& loggedIn, User::SocialDataBase& account) {
    Log(call);
    loggedIn = false;
    account.Reset();
    return Success();
}

Dummy::Answer Dummy::Initialize() {
    Log("Initialize");
    return Success();
}
Dummy::Answer Dummy::LoginToFacebook() {
    return LogIn("LoginToFacebook", _facebookLoggedIn, *_user->Facebook, "facebook");
}
Dummy::Answer Dummy::LoginToGameCenter() {
    return LogIn("LoginToGameCenter", _gameCenterLoggedIn, *_user->GameCenter, "gamecenter");
}
Dummy::Answer Dummy::LoginToGooglePlayServices() {
    return LogIn("LoginToGooglePlayServices", _googlePlayServicesLoggedIn, *_user->GooglePlayServices,
                 "googleplayservices");
}
Dummy::Answer Dummy::LoginToSignInWithApple() {
    return LogIn("LoginToSignInWithApple", _signInWithAppleLoggedIn, *_user->SignInWithApple, "swa");
}
Dummy::Answer Dummy::DisconnectGameCenter() {
    return LogOut("DisconnectGameCenter", _gameCenterLoggedIn, *_user->GameCenter);
}
Dummy::Answer Dummy::DisconnectFacebook() {
    return LogOut("DisconnectFacebook", _facebookLoggedIn, *_user->Facebook);
}
Dummy::Answer Dummy::DisconnectGooglePlayServices() {
    return LogOut("DisconnectGooglePlayServices", _googlePlayServicesLoggedIn, *_user->GooglePlayServices);
}
Dummy::Answer Dummy::DisconnectSignInWithApple() {
    return LogOut("DisconnectSignInWithApple", _signInWithAppleLoggedIn, *_user->SignInWithApple);
}

Task<bool> Dummy::IsFacebookLoggedIn() {
    Log("IsFacebookLoggedIn");
    return Task<bool>::Done(_facebookLoggedIn);
}
Task<bool> Dummy::IsGameCenterLoggedIn() {
    Log("IsGameCenterLoggedIn");
    return Task<bool>::Done(_gameCenterLoggedIn);
}
Task<bool> Dummy::IsGooglePlayServicesLoggedIn() {
    Log("IsGooglePlayServicesLoggedIn");
    return Task<bool>::Done(_googlePlayServicesLoggedIn);
}
Task<bool> Dummy::IsSignInWithAppleLoggedIn() {
    Log("IsSignInWithAppleLoggedIng");
    return Task<bool>::Done(_signInWithAppleLoggedIn);
}

Dummy::Achievements Dummy::LoadGameCenterAchievements() {
    Log("LoadGameCenterAchievements");
    return Achievements::Done();
}
Task<bool> Dummy::ReportGameCenterAchievement(std::string, double) {
    Log("ReportGameCenterAchievement");
    return Yes();
}
Task<bool> Dummy::ReportGameCenterLeaderboardScore(std::string, int64_t) {
    Log("ReportGameCenterLeaderboardScore");
    return Yes();
}
void Dummy::ShowGameCenterAchievementsGui() {
    Log("ShowGameCenterAchievementsGui");
}
void Dummy::ShowGameLeaderboardsGui() {
    Log("ShowGameLeaderboardsGui");
}
Dummy::Achievements Dummy::LoadGooglePlayServicesAchievements() {
    Log("LoadGooglePlayServicesAchievements");
    return Achievements::Done();
}
Task<bool> Dummy::ReportGooglePlayServicesAchievement(std::string, double) {
    Log("ReportGooglePlayServicesAchievement");
    return Yes();
}
Task<bool> Dummy::ReportGooglePlayServicesLeaderboardScore(std::string, int64_t) {
    Log("ReportGooglePlayServicesLeaderboardScore");
    return Yes();
}
void Dummy::ShowGooglePlayServicesAchievementsGui() {
    Log("ShowGooglePlayServicesAchievementsGui");
}
void Dummy::ShowGooglePlayServicesLeaderboardsGui() {
    Log("ShowGooglePlayServicesLeaderboardsGui");
}

Dummy::Achievements Dummy::LoadSteamAchievements() {
    Log("LoadSteamAchievements");
    return Achievements::Done();
}
Task<bool> Dummy::ReportSteamAchievement(std::string, double) {
    Log("ReportSteamAchievement");
    return No();
}
Task<bool> Dummy::ReportSteamLeaderboardScore(std::string, int64_t) {
    Log("ReportSteamLeaderboardScore");
    return No();
}
void Dummy::ShowSteamAchievementsGui() {
    Log("ShowSteamAchievementsGui");
}
void Dummy::ShowSteamLeaderboardsGui() {
    Log("ShowSteamLeaderboardsGui");
}
bool Dummy::ClearSteamAchievement(std::string_view achievementId) {
    Log(Format("Clearing steam achievement {0}", achievementId));
    return true;
}
bool Dummy::ClearSteamAchievements(const std::vector<std::string>& achievementsId) {
    std::string ids;
    for (const std::string& id : achievementsId) ids += (ids.empty() ? "" : ", ") + id;
    Log(Format("Clearing steam achievements {0}", ids));
    return true;
}
void Dummy::OnApplicationPause(bool) {
    Log("OnApplicationPause");
}

} // namespace orvanta
