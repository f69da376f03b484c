/*
 * Lists the game's community pages in a modal window and opens the tapped one in the browser. The
 * list is built once, when the window is set up, and reaches the form through a view model. Taps
 * come back by an event of the widget class and not of the window, so the tool joins it in
 * Initialize and must leave it in UnsubscribeToEvents.
 */
#include "tools/profile/SocialTool.h"

#include "app/managers/BrowserManager.h"
#include "config/ConfigConstants.h"
#include "config/texts/FormSettingsConstants.h"
#include "localisation/LocaleManager.h"
#include "sync/records/InboxMessage.h"
#include "tools/chain/ToolForms.h"
#include "ui/profile/UIFormSocial.h"

namespace orvanta {

using Texts = GlobalConstants::FormSettingsConstants;

SocialTool::SocialTool(MapView* view, BrowserManager& browserManager, LocaleManager& localeManager)
    : ToolBase(view)
    , _browserManager(browserManager)
    , _localeManager(localeManager) {}

void SocialTool::Initialize() {
    UISocialMVVMWidget::OnVisitSocialButtonClickEvent.Add(this, &SocialTool::OnVisitSocial);
}

void SocialTool::UnsubscribeToEvents() {
    // The event belongs to the class and outlives this tool; without the removal it would go on
    // calling a tool that is gone.
    UISocialMVVMWidget::OnVisitSocialButtonClickEvent.Remove(this, &SocialTool::OnVisitSocial);
}

void SocialTool::AddAllForms() {
    ShowFormModal<UIFormSocial>([this](UIFormSocial& form) { SetupFormSocial(form); });
}

void SocialTool::SetupFormSocial(UIFormSocial& form) {
    const auto viewModel = New<UIFormSocialViewModel>();
    // The items are in place before the form gets the view model, so its first drawing is
    // complete.
    viewModel->SetupSocialItems(AddSocialItems());
    Subscribe(viewModel->OnCloseEvent, &SocialTool::OnCloseEventHandler);
    form.SetViewModel(viewModel);
}

std::vector<Ref<FormSocialItem>> SocialTool::AddSocialItems() const {
    std::vector<Ref<FormSocialItem>> items;
    const auto add = [&](std::string_view title, std::string_view icon, std::string_view text, std::string_view url) {
        const auto item = New<FormSocialItem>();
        item->SocialTitle = title;
        item->SocialIconKey = icon;
        item->Text = text;
        item->SocialUrl = url;
        items.push_back(item);
    };
    // The locale decides on two of the entries. With Facebook off and VK on, the list is Discord,
    // then VK; with both off, Discord stands alone.
    if (_localeManager.FacebookAvailable())
        add(Texts::SocialFormFacebookTitle, "social_item_facebook", Texts::SocialFormItemFb,
            ConfigConstants::facebook_social_url);
    add(Texts::SocialFormItemDiscordTitle, "social_item_discord", Texts::SocialFormItemDiscord,
        ConfigConstants::discord_url);
    if (_localeManager.VKAvailable())
        add(Texts::SocialFormItemVkTitle, "social_item_vk", Texts::SocialFormItemVk, ConfigConstants::vk_social_url);
    return items;
}

void SocialTool::OnVisitSocial(const std::string& url) {
    // The page opens outside the game, not in a web view within it.
    _browserManager.OpenURL(url, /*webView=*/false);
}

} // namespace orvanta
