/*
 * Draws one row of the language list. An ordinary row shows a flag, a name and whether it is the
 * current locale; the translators' row has a text of its own and no flag. Rows can be refreshed
 * with other data, so each state is set both ways.
 */
#include "ui/profile/UILanguageSelectItemWidget.h"

#include "config/texts/DialogStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "localisation/LocaleManager.h"
#include "ui/forms/FormUtility.h"
#include "ui/settings/LanguageSelectItem.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UILanguageSelectItemWidget> registered;

UILanguageSelectItemWidget::~UILanguageSelectItemWidget() = default;

void UILanguageSelectItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const auto* item = dynamic_cast<LanguageSelectItem*>(data.get());
    if (!item) return;
    flag->GetSceneObject().SetActive(FormUtility::SetImageFromAtlas(flag.Get(), item->LocaleName));
    languageText->SetText(item->LanguageName);
    const bool isCurrent = item->LocaleName == StaticDependenciesHolder::LocaleManager->CurrentLocale();
    // Exactly one of the two is active. The translators' row counts as unselected even if its
    // locale name equals the current one.
    selected->SetActive(isCurrent && !item->Translator);
    unselected->SetActive(!isCurrent || item->Translator);
    // Has to come last, as it overrides the flag and the text set above.
    ControlTranslatorItem(*item);
}

void UILanguageSelectItemWidget::ControlTranslatorItem(const LanguageSelectItem& item) {
    unselectedImage->SetActive(item.Translator);
    if (!item.Translator) return;
    flag->GetSceneObject().SetActive(false);
    languageText->SetText(GlobalConstants::DialogStrings::TranslatorText);
}

} // namespace orvanta
