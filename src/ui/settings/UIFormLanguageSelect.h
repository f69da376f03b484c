/*
 * Offers the languages as a list and tells its owner by events which one was picked or that the
 * player went back. The owner calls Construct and then InitForm; the choice itself changes nothing
 * in the form.
 */
#pragma once

#include "ui/forms/UIForm.h"
#include "ui/settings/LanguageSelectItem.h"

namespace orvanta {

class UIScrollItem;
class UIScrollList;
class ZoIdWebGLLibHelper;
class ZoText;

class UIFormLanguageSelect : public UIForm { // the languages of the game, the device's own first
public:
    ~UIFormLanguageSelect() override;
    // Only the address is kept, so the helper must outlive the form's use of it.
    void Construct(ZoIdWebGLLibHelper& zoIdWebGLLibHelper) { _zoIdWebGLLibHelper = &zoIdWebGLLibHelper; }
    void OnCreate() override;
    void FormClosed() override;

    UIAction<> ItemClickEvent; // with the LanguageSelectItem
    UIAction<> BackEvent;
    void InitForm(); // The rows are made once.

    Handle<ZoText> loadingText;
    Handle<UIScrollList> Scroll;

    // Works on its own copy of the list and needs no form.
    static std::vector<std::string> DeviceLanguageFirst(std::vector<std::string> locales, std::string_view device);

private:
    ScrollItems CreateScrollItems() const;
    ScrollItems CreateTestItems() const; // a long list, for developers
    static Ref<LanguageSelectItem> PopulateScrollItem(const std::string& locale, int32_t number, bool translator);
    void HideLoadingText(UIScrollList&);
    void OnScrollItemClick(UIScrollItem* item);
    void OnBackClick() { InvokeUIAction(BackEvent); }

    ZoIdWebGLLibHelper* _zoIdWebGLLibHelper = nullptr;
    // It is never set back, so a form that is opened again keeps its first rows.
    bool _initialized = false;
    BOOST_DESCRIBE_CLASS(UIFormLanguageSelect, (UIForm), (loadingText, Scroll), (), (OnScrollItemClick, OnBackClick))
};

} // namespace orvanta
