/*
 * Decides which sharing buttons appear, from build, platform and feature switches, and which look
 * grey, from the user's accounts. Init does the whole setup, while OnEnable reads the accounts
 * again.
 */
#include "ui/replay/UIFormSharingReplay.h"

#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/ui/Image.h"
#include "model/world/LibModel.h"
#include "platform/social/Social.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"

namespace orvanta {

static const Registered<UIFormSharingReplay> registered;

void UIFormSharingReplay::OnEnable() {
    UIForm::OnEnable();
    // Forget lets OnEnable return without waiting. The token belongs to the scene object, because
    // the coroutine touches a member button after its await.
    RefreshAccounts(GetSceneObject().DestroyToken()).Forget();
}

void UIFormSharingReplay::Init() {
    PlaceButtons();
    const Ref<User> user = Holder::Social->GetUser();
    SetShown(DeduvaIcon, IsFBMessageQuestsActive());
    // Grey here means that Facebook is already linked; without a user the icon keeps its colour.
    // RefreshAccounts treats the Facebook button the other way round.
    UIExtentions::SetGrayScale(DeduvaIcon.Get(), user && user->HasFacebook());
    UIExtentions::SetGrayScale(TelegramButton.Get(), true);
}

void UIFormSharingReplay::PlaceButtons() {
    SetShown(SquadButton, true);
    SetShown(FacebookButton, !PlatformHelper::IsZuvazozezeBuild() && !PlatformHelper::IsKakaoBuild);
    SetShown(GoogleButton, PlatformHelper::IsAndroidAndNotAmazon() && !PlatformHelper::IsKakaoBuild);
    SetShown(TwitterButton, Feature::TwitterEnabled());
    SetShown(TelegramButton, Feature::TelegramEnabled());
    RefreshAccounts(GetSceneObject().DestroyToken()).Forget();
}

bool UIFormSharingReplay::IsFBMessageQuestsActive() {
    // One active quest is enough. An empty list gives false, which hides the icon.
    return std::ranges::any_of(ConfigConstants::fb_messages_quests,
                               [](const std::string& quest) { return Holder::LibModel->IsQuestActive(quest); });
}

void UIFormSharingReplay::SetSquadButtonGray(bool gray) {
    UIExtentions::SetGrayScale(SquadButton.Get(), gray);
}

Task<> UIFormSharingReplay::RefreshAccounts(CancellationToken token) {
    const Ref<User> user = Holder::Social->GetUser();
    // Done before the await, so Facebook is right at once, while the Google button keeps its old
    // look until the answer comes.
    UIExtentions::SetGrayScale(FacebookButton.Get(), !user || !user->HasFacebook());
    const bool isOnGoogle = co_await Holder::Social->IsGooglePlayServicesLoggedIn().With(token);
    UIExtentions::SetGrayScale(GoogleButton.Get(), !isOnGoogle);
}

} // namespace orvanta
