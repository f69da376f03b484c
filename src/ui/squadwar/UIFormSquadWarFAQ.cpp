#include "ui/squadwar/UIFormSquadWarFAQ.h"

#include "config/texts/FormSquadWarFAQConstants.h"
#include "engine/scene/Fields.h"
#include "ui/controls/ZOBtnStyle.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Form = UIFormSquadWarFAQ;
using Texts = GlobalConstants::FormSquadWarFAQConstants;

static const Registered<Form> form;
static const Registered<UIFormSquadWarFAQMvvm> formMvvm;

static std::string TitleOf(size_t page) {
    return page == 0   ? Texts::WhatIsWarButtonText
           : page == 1 ? Texts::StageOfPreparationButtonText
                       : Texts::StageOfWarButtonText;
}

void Form::OnEnable() {
    UIForm::OnEnable();
    for (size_t page = 0; page < Tabs.size(); ++page) Tabs[page]->SetText(TitleOf(page));
}

void Form::SetFaqContentType(ContentType page) {
    _faqContentType = page;
    const auto number = static_cast<size_t>(page);
    for (size_t tab = 0; tab < Tabs.size(); ++tab) {
        Tabs[tab]->SetStyle(tab == number ? ChosenTabStyle : OtherTabStyle);
    }
    std::string text;
    for (const std::string& paragraph : Paragraphs(page)) text += paragraph + "\n\n";
    ShowText(FaqText, text);
    if (page != ContentType::None) ShowText(TitleText, TitleOf(number));
}

std::vector<std::string> Form::Paragraphs(ContentType page) const {
    switch (page) {
    case ContentType::WhatIsWar:
        return {Texts::WhatIsWarFAQ1, Texts::WhatIsWarFAQ2};
    case ContentType::StageOfPreparation:
        return {Texts::StageOfPreparationFAQ1, Texts::StageOfPreparationFAQ2};
    case ContentType::StageOfWar:
        return {Texts::StageOfWarFAQ1, Texts::StageOfWarFAQ2, Texts::StageOfWarFAQ3, Texts::StageOfWarFAQ4};
    default:
        return {};
    }
}

std::vector<std::string> UIFormSquadWarFAQMvvm::Paragraphs(ContentType page) const {
    if (page == ContentType::WhatIsWar) return {Texts::WhatIsWarFAQ2NewSquadWar, Texts::WhatIsWarFAQ3NewSquadWar};
    if (page == ContentType::StageOfWar) return {Texts::StageOfWarFAQ3NewSquadWar, Texts::StageOfWarFAQ4NewSquadWar};
    return Form::Paragraphs(page);
}

} // namespace orvanta
