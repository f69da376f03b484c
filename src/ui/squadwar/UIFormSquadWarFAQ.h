#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class ZOBtnStyle;
class ZO_Btn;
class ZoText;

class UIFormSquadWarFAQ : public UIForm { // What a squad war is, in three pages.
public:
    enum class ContentType : int32_t { WhatIsWar = 0, StageOfPreparation = 1, StageOfWar = 2, None = 3 };

    void OnEnable() override;
    UIAction<> CloseEvent;
    std::vector<Handle<ZO_Btn>> Tabs; // by page
    Handle<ZOBtnStyle> ChosenTabStyle, OtherTabStyle;
    Handle<ZoText> TitleText, FaqText;

    ContentType FaqContentType() const { return _faqContentType; }
    void SetFaqContentType(ContentType page);
    void WhatIsWarButtonClickedHandler(Component*) { SetFaqContentType(ContentType::WhatIsWar); }
    void StageOfPreparationButtonClickedHandler(Component*) { SetFaqContentType(ContentType::StageOfPreparation); }
    void StageOfWarButtonClickedHandler(Component*) { SetFaqContentType(ContentType::StageOfWar); }
    void OnCloseButtonClickedHandler(Component*) { InvokeUIAction(CloseEvent); }

protected:
    virtual std::vector<std::string> Paragraphs(ContentType page) const;

private:
    ContentType _faqContentType = ContentType::None;
    BOOST_DESCRIBE_CLASS(UIFormSquadWarFAQ, (UIForm),
                         (Tabs, ChosenTabStyle, OtherTabStyle, TitleText, FaqText, WhatIsWarButtonClickedHandler,
                          StageOfPreparationButtonClickedHandler, StageOfWarButtonClickedHandler,
                          OnCloseButtonClickedHandler),
                         (), ())
};

class UIFormSquadWarFAQMvvm : public UIFormSquadWarFAQ { // the same for the newer wars
    std::vector<std::string> Paragraphs(ContentType page) const override;
    BOOST_DESCRIBE_CLASS(UIFormSquadWarFAQMvvm, (UIFormSquadWarFAQ), (), (), ())
};

} // namespace orvanta
