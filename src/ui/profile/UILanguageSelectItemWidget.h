#pragma once

#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Image;
class LanguageSelectItem;
class ZoText;

// Shows a language to choose. The one in use looks selected.
class UILanguageSelectItemWidget : public UIScrollItem {
public:
    ~UILanguageSelectItemWidget() override;
    void Refresh(const Ref<IScrollItemData>& data) override;

    Handle<Image> flag;
    Handle<ZoText> languageText;
    Handle<SceneObject> selected, unselected;
    // It belongs to the row for translators.
    Handle<SceneObject> unselectedImage;

private:
    void ControlTranslatorItem(const LanguageSelectItem& item);

    BOOST_DESCRIBE_CLASS(UILanguageSelectItemWidget, (UIScrollItem),
                         (flag, languageText, selected, unselected, unselectedImage), (), ())
};

} // namespace orvanta
