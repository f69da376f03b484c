/*
 * Fills a scrolling list with the languages and reports the row that is clicked. InitForm builds
 * the rows: CreateScrollItems picks the locales, DeviceLanguageFirst reorders them and
 * PopulateScrollItem makes each row. OnCreate must come before InitForm, as it subscribes to the
 * event that hides the loading text. Construct must come first too, as the helper is used without
 * a check.
 */
#include "ui/settings/UIFormLanguageSelect.h"

#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "config/GlobalConstants.h"
#include "config/Icons.h"
#include "core/settings/PlatformHelper.h"
#include "debug/console/DebugTool.h"
#include "engine/scene/Fields.h"
#include "localisation/L10N.h"
#include "localisation/SystemLanguageHelper.h"
#include "platform/account/ZoIdWebGLLibHelper.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Form = UIFormLanguageSelect;

static const Registered<UIFormLanguageSelect> registered;

static int32_t FlagOf(std::string_view locale) { // -1: there is none
    for (const auto& [language, icon] : GlobalConstants::LanguageFlagIcons::LanguageToIconsMap)
        if (language == locale) return icon;
    return -1;
}

LanguageSelectItem::LanguageSelectItem(std::string localeName, std::string languageName, int32_t flagId,
                                       int32_t scrollIndex, bool translator)
    : LocaleName(std::move(localeName))
    , LanguageName(std::move(languageName))
    , ScrollIndex(scrollIndex)
    , FlagId(flagId)
    , Translator(translator) {
    // The number passed in only tells whether there is a flag; the icon is looked up again by
    // locale. It reads the field, as the parameter has been moved from.
    if (flagId != -1) IconCode = FlagOf(LocaleName);
}

UIFormLanguageSelect::~UIFormLanguageSelect() = default;

void UIFormLanguageSelect::OnCreate() {
    UIForm::OnCreate();
    Scroll->ScrollPopulated.Add(this, &Form::HideLoadingText);
}

void UIFormLanguageSelect::FormClosed() {
    UIForm::FormClosed();
    Scroll->RemoveInvisibleWidgets();
}

void UIFormLanguageSelect::InitForm() {
    if (std::exchange(_initialized, true)) return;
    // This comes before Refresh, since the list may be populated within that call; shown
    // afterwards, the text would stay.
    SetShown(loadingText, true);
    Scroll->Refresh(CreateScrollItems());
}

void UIFormLanguageSelect::HideLoadingText(UIScrollList&) {
    SetShown(loadingText, false);
}

std::vector<std::string> UIFormLanguageSelect::DeviceLanguageFirst(std::vector<std::string> locales,
                                                                   std::string_view device) {
    const auto found = std::ranges::find(locales, device);
    // Moves the one locale to the front and keeps the order of the others: de, en, fr, es with fr
    // as the device's gives fr, de, en, es. A language that isn't listed changes nothing.
    if (found != locales.end()) std::rotate(locales.begin(), found, found + 1);
    return locales;
}

ScrollItems UIFormLanguageSelect::CreateScrollItems() const {
    // This asks whether the switch is set at all, not whether it is true; CreateTestItems reads
    // its value.
    if (DebugTool::debugScroll) return CreateTestItems();
    const bool portalDecides = PlatformHelper::IsZoIdWebGlPlatform() && _zoIdWebGLLibHelper->CanUseZoIdLocales();
    std::vector<std::string> locales =
        portalDecides ? _zoIdWebGLLibHelper->SupportedLocales() : ConfigConstants::supported_languages;
    // The list is never left without a row.
    if (locales.empty()) locales = {"en"};
    locales =
        DeviceLanguageFirst(std::move(locales), GlobalConstants::LocaleOf(SystemLanguageHelper::CurrentLanguage()));
    ScrollItems rows;
    // The size before each push is the row's index: 0, 1, 2 and so on.
    for (const std::string& locale : locales)
        rows.push_back(PopulateScrollItem(locale, int32_t(rows.size()), /*translator=*/false));
    // Added after the reordering, so it stays last: behind three languages its index is 3. It has
    // the same locale as the English row, and the Translator flag tells them apart.
    if (Feature::TranslatorItem() && !_zoIdWebGLLibHelper->IsLanguageHintDisabled())
        rows.push_back(PopulateScrollItem("en", int32_t(rows.size()), /*translator=*/true));
    return rows;
}

ScrollItems UIFormLanguageSelect::CreateTestItems() const {
    // True turns the pool off and takes the count from DebugTool; false keeps the pool and makes
    // 1000 rows.
    Scroll->usePool = !*DebugTool::debugScroll;
    const int32_t count = Scroll->usePool ? 1000 : DebugTool::scrollItemsCount;
    ScrollItems rows;
    for (int32_t number = 0; number < count; ++number) {
        const Ref<LanguageSelectItem> row = PopulateScrollItem("en", number, /*translator=*/false);
        row->LanguageName += " " + std::to_string(number);
        rows.push_back(row);
    }
    return rows;
}

Ref<LanguageSelectItem> UIFormLanguageSelect::PopulateScrollItem(const std::string& locale, int32_t number,
                                                                 bool translator) {
    // The name's key is built from the locale, such as "lang_en".
    return New<LanguageSelectItem>(locale, L10N::GetLocalizedL10NInfo("lang_" + locale), FlagOf(locale), number,
                                   translator);
}

void UIFormLanguageSelect::OnScrollItemClick(UIScrollItem* item) {
    // A row with other data, or with none, is ignored. The Ref keeps the item alive as long as the
    // event's arguments.
    if (auto* language = dynamic_cast<LanguageSelectItem*>(item->ScrollItemData.get()))
        InvokeUIAction(ItemClickEvent, New<UIEventArgsWithObj>(this, Value(Ref(language))));
}

} // namespace orvanta
