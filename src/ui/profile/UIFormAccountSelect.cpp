/*
 * Lists a player's accounts and lets him choose one to change to. The choice lives in a static
 * handle that the rows and the form share: a click sets it and refreshes the list, and each row
 * then works out its own mark. OnChangeAccount sends the choice on, and removing the form clears
 * it. The network's name may need a wait, so a row can be shown before it is known.
 */
#include "ui/profile/UIFormAccountSelect.h"

#include "config/texts/FormAccountSelectConstants.h"
#include "config/texts/FormSquadControlConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/scene/Fields.h"
#include "localisation/TextHelper.h"
#include "platform/account/UserInfo.h"
#include "platform/social/Social.h"
#include "platform/social/SocialStatusEndpoint.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Row = UIAccountSelectItemWidget;
using Texts = GlobalConstants::FormAccountSelectConstants;

static const Registered<UIFormAccountSelect> form;
static const Registered<UIAccountSelectItemWidget> row;

UIAccountSelectItemWidget::~UIAccountSelectItemWidget() = default;

void UIAccountSelectItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    auto* account = dynamic_cast<UserData*>(data.get());
    if (!account) return;
    // A chosen account is compared as an object. Without a choice the mark goes to the account
    // whose uid is the current user's.
    selected->SetActive(selectedAccount ? selectedAccount.Get() == account
                                        : account->uid == StaticDependenciesHolder::UserInfo->uniqueIdentifier());
    SetupPlayerCounters(*account);
    // Nobody waits for this task, so it gets its own Ref, which keeps the account alive until it
    // ends.
    ShowNetwork(Ref(account)).Forget();
}

static std::string NetworkOf(int32_t social_platform) { // as the server numbers them
    constexpr int32_t google = 1, gameCenter = 2, gameCircle = 3, facebook = 4, apple = 5, steam = 6, zoId = 8;
    switch (social_platform) {
    case google:
        return Texts::GoogleText;
    case gameCenter:
        return std::string(Texts::GameCenterText);
    case gameCircle:
        return std::string(Texts::GameCircleText);
    case facebook:
        return std::string(Texts::FacebookText);
    case apple:
        return std::string(Texts::AppleText);
    case steam:
        return std::string(Texts::SteamText);
    case zoId:
        return std::string(Texts::ZoIdText);
    // Numbers without a case, such as 7, give an empty text, which makes ShowNetwork look at the
    // logins.
    default:
        return "";
    }
}

static std::string GameServiceHere() {
    if (PlatformHelper::IPhonePlayer()) return std::string(Texts::GameCenterText);
    // Amazon must be asked about first, since the check below is true for it too.
    if (PlatformHelper::IsAmazon()) return std::string(Texts::GameCircleText);
    return std::string(PlatformHelper::IsAmazonOrAndroid() ? Texts::GoogleText.Text() : "");
}

Task<> UIAccountSelectItemWidget::ShowNetwork(Ref<UserData> account) {
    // The token is taken before the wait, because the widget may be destroyed during it.
    const CancellationToken token = DestroyToken();
    std::string network = NetworkOf(account->social_platform);
    if (network.empty()) { // The server does not say: his logins do.
        const bool isOnFacebook =
            !account->fb_id.empty() && co_await StaticDependenciesHolder::Social->IsFacebookLoggedIn();
        // The token is tested first: after a cancel the widget's fields must not be read.
        if (token.IsCancelled() || ScrollItemData.get() != account.get()) co_return; // The row has another one now.
        // The first login that fits wins: Facebook if he is logged in there, then gc_id, then
        // swa_id. An account with none of them is a guest.
        if (isOnFacebook)
            network = Texts::FacebookText;
        else if (!account->gc_id.empty())
            network = GameServiceHere();
        else
            network = account->swa_id.empty() ? Texts::GuestText : Texts::AppleText;
    }
    networkName->SetText(network);
}

void UIAccountSelectItemWidget::SetupPlayerCounters(const UserData& account) {
    levelText->SetText(TextHelper::ToDigitNumber(account.level));
    fameText->SetText(TextHelper::ToDigitNumber(account.fame));
    const std::string_view name =
        account.name.empty() ? GlobalConstants::FormSquadControlConstants::NATextSquadItemWidget.Text() : account.name;
    // A fake name is never shown: the general player text takes its place, even if a name is set.
    playerName->SetText(account.fake_name ? Texts::PlayerText.Text() : name);
}

UIFormAccountSelect::~UIFormAccountSelect() = default;

void UIFormAccountSelect::OnRemoved() {
    UIForm::OnRemoved();
    // The handle is static and would otherwise carry the old choice into the next form.
    Row::selectedAccount = nullptr;
}

void UIFormAccountSelect::RefreshScroll(ScrollItems data) {
    // The data is kept because each click refreshes the list from it.
    _data = std::move(data);
    scroll->Refresh(_data);
}

void UIFormAccountSelect::ShowOrHideCloseButton(bool show) {
    SetShown(closeButton, show);
}

void UIFormAccountSelect::ItemClickHandler(UIScrollItem* item) {
    Row::selectedAccount = dynamic_cast<UserData*>(item->ScrollItemData.get());
    // Rows set their marks only in Refresh, so the whole list is refreshed to move the mark.
    scroll->Refresh(_data);
}

void UIFormAccountSelect::OnChangeAccount() {
    // The handle is locked once, so that the test and the value sent concern the same account.
    const Ref<UserData> chosen = Row::selectedAccount.Lock();
    InvokeUIAction(ChangeAccountEvent, New<UIEventArgsWithObj>(this, chosen ? Value(chosen) : Value()));
}

} // namespace orvanta
