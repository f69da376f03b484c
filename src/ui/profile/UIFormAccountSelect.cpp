#include "ui/profile/UIFormAccountSelect.h"

#include "config/texts/FormAccountSelectConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "localisation/TextHelper.h"
#include "platform/account/UserInfo.h"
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

Row::~UIAccountSelectItemWidget() = default;

void Row::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const auto* account = dynamic_cast<UserData*>(data.get());
    if (!account) return;
    selected->SetActive(selectedAccount ? selectedAccount.Get() == account
                                        : account->uid == StaticDependenciesHolder::UserInfo->uniqueIdentifier());
    networkName->SetText(NetworkOf(*account));
    SetupPlayerCounters(*account);
}

std::string Row::NetworkOf(const UserData& account) {
    constexpr int32_t google = 1, gameCenter = 2, gameCircle = 3, facebook = 4, apple = 5, steam = 6, zoId = 8;
    switch (account.social_platform) {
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
        return "";
    }
    if (!account.fb_id.empty()) return std::string(Texts::FacebookText);
    if (!account.gc_id.empty()) return Texts::GoogleText;
    return account.swa_id.empty() ? std::string(Texts::GuestText) : std::string(Texts::AppleText);
}

void Row::SetupPlayerCounters(const UserData& account) {
    levelText->SetText(TextHelper::ToDigitNumber(account.level));
    fameText->SetText(TextHelper::ToDigitNumber(account.fame));
    playerName->SetText(account.fake_name || account.name.empty() ? std::string(Texts::PlayerText) : account.name);
}

UIFormAccountSelect::~UIFormAccountSelect() = default;

void UIFormAccountSelect::OnRemoved() {
    UIForm::OnRemoved();
    Row::selectedAccount = nullptr;
}

void UIFormAccountSelect::RefreshScroll(ScrollItems data) {
    _data = std::move(data);
    scroll->Refresh(_data);
}

void UIFormAccountSelect::ShowOrHideCloseButton(bool show) {
    SetShown(closeButton, show);
}

void UIFormAccountSelect::ItemClickHandler(UIScrollItem* item) {
    Row::selectedAccount = dynamic_cast<UserData*>(item->ScrollItemData.get());
    scroll->Refresh(_data);
}

void UIFormAccountSelect::OnChangeAccount() {
    const Ref<UserData> chosen = Row::selectedAccount.Lock();
    InvokeUIAction(ChangeAccountEvent, New<UIEventArgsWithObj>(this, chosen ? Value(chosen) : Value()));
}

} // namespace orvanta
