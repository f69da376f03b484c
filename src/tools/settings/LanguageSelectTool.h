#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class LanguageSelectItem;
class UIFormLanguageSelect;

class LanguageSelectTool : public ToolBase { // lets the player choose a language, with which the game starts again
public:
    explicit LanguageSelectTool(MapView* view) : ToolBase(view) {}

protected:
    void AddAllForms() override;

private:
    void SetupFormLanguageSelect(UIFormLanguageSelect& form);
    void LanguageItemClickedHandler(const UIEventArgs& args);
    void OpenTranslatorURL();
    void ChangeLanguage(const std::string& locale);
    void FormBackHandler() { Destroy(false); }
};

} // namespace orvanta
