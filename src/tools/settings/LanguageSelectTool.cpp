/*
 * Shows the list of languages and restarts the game in the one the player confirms. A tap on an
 * item leads either to the translators' page or to a question, and only Yes leads on to
 * ChangeLanguage.
 */
#include "tools/settings/LanguageSelectTool.h"

#include "app/managers/BrowserManager.h"
#include "app/root/App.h"
#include "config/texts/DialogStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/BuildSettingsAsset.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "platform/account/ZoIdWebGLLibHelper.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/settings/UIFormLanguageSelect.h"

namespace orvanta {

using Texts = GlobalConstants::DialogStrings;

void LanguageSelectTool::AddAllForms() {
    ShowFormModal<UIFormLanguageSelect>([this](UIFormLanguageSelect& form) { SetupFormLanguageSelect(form); });
}

void LanguageSelectTool::SetupFormLanguageSelect(UIFormLanguageSelect& form) {
    Subscribe(form.ItemClickEvent, &LanguageSelectTool::LanguageItemClickedHandler);
    Subscribe(form.BackEvent, &LanguageSelectTool::FormBackHandler);
    form.InitForm();
}

void LanguageSelectTool::LanguageItemClickedHandler(const UIEventArgs& args) {
    LanguageSelectItem* item = nullptr;
    // Arguments that carry no item are ignored.
    if (!UIEventArgsWithObj::GetParamT(args, item)) return;
    // Such an item stands for a link and not for a language, so there is nothing to confirm.
    if (item->Translator) return OpenTranslatorURL();
    // The box outlives this call, so both lambdas copy the strings they need and don't keep the
    // item. The name is for the player to read, the locale for ChangeLanguage.
    const auto ask = [name = item->LanguageName](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesNo, Texts::ChangeLocaleTitle,
                        FormatOrAsIs(Texts::ChangeLocalePrompt.Text(), name));
    };
    const auto yes = [this, locale = item->LocaleName](const UIEventArgs&) { ChangeLanguage(locale); };
    // The Yes handler uses this tool and is therefore bound to it by Owned. No handler is given
    // for No, since nothing has changed yet that would have to be undone.
    AddMessageBoxTool({.Modal = true, .SetUp = ask, .Yes = Owned(this, yes)}).Forget();
}

void LanguageSelectTool::OpenTranslatorURL() {
    Holder::BrowserManager->OpenUrlFromSettings("translator", Holder::BuildSettings->translatorUrl);
}

void LanguageSelectTool::ChangeLanguage(const std::string& locale) {
    zoLog::Info(this, "Changing language to: " + locale);
    Holder::ZoIdWebGLLibHelper->ChangeLanguage(locale);
    // Comes last because it starts the game anew; the account helper has to know the locale before
    // that.
    Holder::App->ForceReloadLocaleAndRestart(locale);
}

} // namespace orvanta
