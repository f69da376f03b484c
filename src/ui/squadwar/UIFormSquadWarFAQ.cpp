/*
 * Fills a help form of three pages from fixed texts: one title, one body text and a button for
 * each page. SetFaqContentType is the only place that changes the page, and the click handlers all
 * go through it. Enabling the form only labels the buttons, so a page has to be set separately.
 */
#include "ui/squadwar/UIFormSquadWarFAQ.h"

#include "config/texts/FormSquadWarFAQConstants.h"
#include "engine/scene/Fields.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Form = UIFormSquadWarFAQ;
using Texts = GlobalConstants::FormSquadWarFAQConstants;

static const Registered<Form> form;

void UIFormSquadWarFAQ::OnEnable() {
    UIForm::OnEnable();
    WhatIsWarButton->SetText(Texts::WhatIsWarButtonText.Text());
    StageOfPreparationButton->SetText(Texts::StageOfPreparationButtonText.Text());
    StageOfWarButton->SetText(Texts::StageOfWarButtonText.Text());
}

// Each paragraph is followed by a blank line, the last one too: {"a", "b"} gives "a\n\nb\n\n", and
// an empty list gives an empty string.
std::string UIFormSquadWarFAQ::PageText(const std::vector<std::string>& paragraphs) {
    std::string text;
    for (const std::string& paragraph : paragraphs) text += paragraph + "\n\n";
    return text;
}

void UIFormSquadWarFAQ::SetFaqContentType(ContentType page) {
    _faqContentType = page;
    // Cleared first because None matches no page below: the body then stays empty, all three
    // buttons can be pressed and the title keeps its former text.
    FaqText->SetText("");
    const auto show = [&](ContentType own, ZO_Btn& button, const std::string& title,
                          const std::vector<std::string>& paragraphs) {
        button.SetInteractable(page != own);
        if (page != own) return;
        TitleText->SetText(title);
        FaqText->SetText(PageText(paragraphs));
    };
    show(ContentType::WhatIsWar, *WhatIsWarButton, Texts::WhatIsWarButtonText,
         {Texts::WhatIsWarFAQ1, Texts::WhatIsWarFAQ2});
    show(ContentType::StageOfPreparation, *StageOfPreparationButton, Texts::StageOfPreparationButtonText,
         {Texts::StageOfPreparationFAQ1, Texts::StageOfPreparationFAQ2});
    show(ContentType::StageOfWar, *StageOfWarButton, Texts::StageOfWarButtonText,
         {Texts::StageOfWarFAQ1, Texts::StageOfWarFAQ2, Texts::StageOfWarFAQ3, Texts::StageOfWarFAQ4});
}

} // namespace orvanta
