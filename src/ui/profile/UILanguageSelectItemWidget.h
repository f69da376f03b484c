#pragma once

#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Image;
class LanguageSelectItem;
class ZoText;

class UILanguageSelectItemWidget : public UIScrollItem { // a language to choose; the one in use looks selected
public:
    ~UILanguageSelectItemWidget() override;
    void Refresh(const Ref<IScrollItemData>& data) override;

    Handle<Image> flag;
    Handle<ZoText> languageText;
    Handle<SceneObject> selected, unselected;
    Handle<SceneObject> unselectedImage; // of the row for translators

private:
    void ControlTranslatorItem(const LanguageSelectItem& item);

    BOOST_DESCRIBE_CLASS(UILanguageSelectItemWidget, (UIScrollItem),
                         (flag, languageText, selected, unselected, unselectedImage), (), ())
};

} // namespace orvanta
