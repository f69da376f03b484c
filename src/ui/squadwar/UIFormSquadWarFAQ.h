/*
 * Declares a help form whose open page is kept in one private field. Three click handlers each
 * pass their own page to SetFaqContentType, while the close handler only raises CloseEvent.
 */
#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class ZO_Btn;
class ZoText;

class UIFormSquadWarFAQ : public UIForm { // What a war of the older kind is, in three pages.
public:
    enum class ContentType : int32_t { WhatIsWar = 0, StageOfPreparation = 1, StageOfWar = 2, None = 3 };

    void OnEnable() override;
    UIAction<> CloseEvent;
    Handle<ZO_Btn> WhatIsWarButton, StageOfPreparationButton, StageOfWarButton;
    Handle<ZoText> TitleText, FaqText;

    ContentType FaqContentType() const { return _faqContentType; }
    void SetFaqContentType(ContentType page); // Its button cannot be pressed while it is open.
    static std::string PageText(const std::vector<std::string>& paragraphs);

    void WhatIsWarButtonClickedHandler(Component*) { SetFaqContentType(ContentType::WhatIsWar); }
    void StageOfPreparationButtonClickedHandler(Component*) { SetFaqContentType(ContentType::StageOfPreparation); }
    void StageOfWarButtonClickedHandler(Component*) { SetFaqContentType(ContentType::StageOfWar); }
    void OnCloseButtonClickedHandler(Component*) { InvokeUIAction(CloseEvent); }

private:
    // None until the first SetFaqContentType call. OnEnable does not reset it, so the last page is
    // still recorded when the form is enabled again.
    ContentType _faqContentType = ContentType::None;
    // Reflection sees only what is listed here, click handlers included, so a new or renamed
    // member needs the same change in this list.
    BOOST_DESCRIBE_CLASS(UIFormSquadWarFAQ, (UIForm),
                         (WhatIsWarButton, StageOfPreparationButton, StageOfWarButton, TitleText, FaqText,
                          WhatIsWarButtonClickedHandler, StageOfPreparationButtonClickedHandler,
                          StageOfWarButtonClickedHandler, OnCloseButtonClickedHandler),
                         (), ())
};

} // namespace orvanta
