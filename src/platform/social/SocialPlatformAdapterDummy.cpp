/*
 * Stands in for real social networks: it logs each call and answers at once, without contacting
 * any service. Logins and logouts go through LogIn and LogOut, which change a flag and the
 * matching account of the user together. The questions about being logged in read the flags, while
 * other code sees the made-up ids and names in the user. Reports and achievement lists have fixed
 * answers.
 */
#include "platform/social/SocialPlatformAdapterDummy.h"

#include "core/log/zoLog.h"
#include "engine/base/text/Format.h"

namespace orvanta {

// The single way to the log for this class, at debug level, so a test run can be followed call by
// call.
void SocialPlatformAdapterDummy::Log(std::string_view call) const {
    zoLog::Debug(this, call);
}

// The flag and account are passed by reference, so one body serves all four networks. The infix
// makes the data recognisable: "swa" gives the id "test_swa_id" and the name "test_swa_name". It
// cannot fail, so error paths of the callers are not exercised by it.
SocialPlatformAdapterDummy::Answer SocialPlatformAdapterDummy::LogIn(std::string_view call, bool& loggedIn,
                                                                     User::SocialDataBase& account,
                                                                     std::string_view infix) {
    Log(call);
    loggedIn = true;
    account.UserId = Format("test_{0}_id", infix);
    account.Name = Format("test_{0}_name", infix);
    return Success();
}

// The reverse of LogIn: the flag and the account data must change together, or the login question
// and the user object would contradict each other.
SocialPlatformAdapterDummy::Answer SocialPlatformAdapterDummy::LogOut(std::string_view call, bool& loggedIn,
                                                                      User::SocialDataBase& account) {
    Log(call);
    loggedIn = false;
    account.Reset();
    return Success();
}

// Leaves flags and accounts alone, so nobody becomes logged in by starting up; that takes one of
// the logins below.
SocialPlatformAdapterDummy::Answer SocialPlatformAdapterDummy::Initialize() {
    Log("Initialize");
    return Success();
}
// Each login pairs a flag with the account of the same network. A wrong pair would still compile,
// as all the accounts share one base type.
SocialPlatformAdapterDummy::Answer SocialPlatformAdapterDummy::LoginToFacebook() {
    return LogIn("LoginToFacebook", _facebookLoggedIn, *_user->Facebook, "facebook");
}
SocialPlatformAdapterDummy::Answer SocialPlatformAdapterDummy::LoginToGameCenter() {
    return LogIn("LoginToGameCenter", _gameCenterLoggedIn, *_user->GameCenter, "gamecenter");
}
SocialPlatformAdapterDummy::Answer SocialPlatformAdapterDummy::LoginToGooglePlayServices() {
    return LogIn("LoginToGooglePlayServices", _googlePlayServicesLoggedIn, *_user->GooglePlayServices,
                 "googleplayservices");
}
SocialPlatformAdapterDummy::Answer SocialPlatformAdapterDummy::LoginToSignInWithApple() {
    return LogIn("LoginToSignInWithApple", _signInWithAppleLoggedIn, *_user->SignInWithApple, "swa");
}
// Each logout has to name the same flag and account as its login above.
SocialPlatformAdapterDummy::Answer SocialPlatformAdapterDummy::DisconnectGameCenter() {
    return LogOut("DisconnectGameCenter", _gameCenterLoggedIn, *_user->GameCenter);
}
SocialPlatformAdapterDummy::Answer SocialPlatformAdapterDummy::DisconnectFacebook() {
    return LogOut("DisconnectFacebook", _facebookLoggedIn, *_user->Facebook);
}
SocialPlatformAdapterDummy::Answer SocialPlatformAdapterDummy::DisconnectGooglePlayServices() {
    return LogOut("DisconnectGooglePlayServices", _googlePlayServicesLoggedIn, *_user->GooglePlayServices);
}
SocialPlatformAdapterDummy::Answer SocialPlatformAdapterDummy::DisconnectSignInWithApple() {
    return LogOut("DisconnectSignInWithApple", _signInWithAppleLoggedIn, *_user->SignInWithApple);
}

// Answers from the flag, not from the user's account data, so text written into the account
// elsewhere does not count as a login.
Task<bool> SocialPlatformAdapterDummy::IsFacebookLoggedIn() {
    Log("IsFacebookLoggedIn");
    return Task<bool>::Done(_facebookLoggedIn);
}
Task<bool> SocialPlatformAdapterDummy::IsGameCenterLoggedIn() {
    Log("IsGameCenterLoggedIn");
    return Task<bool>::Done(_gameCenterLoggedIn);
}
Task<bool> SocialPlatformAdapterDummy::IsGooglePlayServicesLoggedIn() {
    Log("IsGooglePlayServicesLoggedIn");
    return Task<bool>::Done(_googlePlayServicesLoggedIn);
}
Task<bool> SocialPlatformAdapterDummy::IsSignInWithAppleLoggedIn() {
    Log("IsSignInWithAppleLoggedIng");
    return Task<bool>::Done(_signInWithAppleLoggedIn);
}

// A finished task with a default value, so callers waiting for achievements go on at once.
SocialPlatformAdapterDummy::Achievements SocialPlatformAdapterDummy::LoadGameCenterAchievements() {
    Log("LoadGameCenterAchievements");
    return Achievements::Done();
}
// Game Center and Google Play reports are confirmed whether or not the player is logged in; the id
// and the progress are ignored.
Task<bool> SocialPlatformAdapterDummy::ReportGameCenterAchievement(std::string, double) {
    Log("ReportGameCenterAchievement");
    return Yes();
}
Task<bool> SocialPlatformAdapterDummy::ReportGameCenterLeaderboardScore(std::string, int64_t) {
    Log("ReportGameCenterLeaderboardScore");
    return Yes();
}
void SocialPlatformAdapterDummy::ShowGameCenterAchievementsGui() {
    Log("ShowGameCenterAchievementsGui");
}
void SocialPlatformAdapterDummy::ShowGameLeaderboardsGui() {
    Log("ShowGameLeaderboardsGui");
}
SocialPlatformAdapterDummy::Achievements SocialPlatformAdapterDummy::LoadGooglePlayServicesAchievements() {
    Log("LoadGooglePlayServicesAchievements");
    return Achievements::Done();
}
Task<bool> SocialPlatformAdapterDummy::ReportGooglePlayServicesAchievement(std::string, double) {
    Log("ReportGooglePlayServicesAchievement");
    return Yes();
}
Task<bool> SocialPlatformAdapterDummy::ReportGooglePlayServicesLeaderboardScore(std::string, int64_t) {
    Log("ReportGooglePlayServicesLeaderboardScore");
    return Yes();
}
void SocialPlatformAdapterDummy::ShowGooglePlayServicesAchievementsGui() {
    Log("ShowGooglePlayServicesAchievementsGui");
}
void SocialPlatformAdapterDummy::ShowGooglePlayServicesLeaderboardsGui() {
    Log("ShowGooglePlayServicesLeaderboardsGui");
}

SocialPlatformAdapterDummy::Achievements SocialPlatformAdapterDummy::LoadSteamAchievements() {
    Log("LoadSteamAchievements");
    return Achievements::Done();
}
// Unlike the other two services, Steam reports are answered with no, so callers meet a refusal
// here.
Task<bool> SocialPlatformAdapterDummy::ReportSteamAchievement(std::string, double) {
    Log("ReportSteamAchievement");
    return No();
}
Task<bool> SocialPlatformAdapterDummy::ReportSteamLeaderboardScore(std::string, int64_t) {
    Log("ReportSteamLeaderboardScore");
    return No();
}
void SocialPlatformAdapterDummy::ShowSteamAchievementsGui() {
    Log("ShowSteamAchievementsGui");
}
void SocialPlatformAdapterDummy::ShowSteamLeaderboardsGui() {
    Log("ShowSteamLeaderboardsGui");
}
// Clearing always succeeds, even for an id that was never reported, because no achievements are
// stored.
bool SocialPlatformAdapterDummy::ClearSteamAchievement(std::string_view achievementId) {
    Log(Format("Clearing steam achievement {0}", achievementId));
    return true;
}
bool SocialPlatformAdapterDummy::ClearSteamAchievements(const std::vector<std::string>& achievementsId) {
    std::string ids;
    // The separator goes in front of each id but the first: "a" and "b" become "a, b". An empty
    // list logs the text with nothing after it.
    for (const std::string& id : achievementsId) ids += (ids.empty() ? "" : ", ") + id;
    Log(Format("Clearing steam achievements {0}", ids));
    return true;
}
// Whether the game pauses or resumes is not logged, and no state changes.
void SocialPlatformAdapterDummy::OnApplicationPause(bool) {
    Log("OnApplicationPause");
}

} // namespace orvanta
