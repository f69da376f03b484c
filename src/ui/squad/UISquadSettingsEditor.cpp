/*
 * Lets a player edit a squad's description, type, least fame and badge. Setup loads the starting
 * values, the step methods change them and show the result at once, and Description and
 * ChosenBadge give back what was chosen. The same text rule serves while typing and when the
 * description is read.
 */
#include "ui/squad/UISquadSettingsEditor.h"

#include "config/ConfigConstants.h"
#include "config/texts/FormSearchJoinCreateSquadConstants.h"
#include "config/texts/FormSquadControlConstants.h"
#include "engine/base/text/Strings.h"
#include "features/squad/BadgeGenerator.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "ui/forms/Shown.h"
#include "ui/squad/BadgeWidgetHelper.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/text/InputProxy.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Editor = UISquadSettingsEditor;
using Texts = GlobalConstants::FormSquadControlConstants;

static const Registered<UISquadSettingsEditor> registered;

UISquadSettingsEditor::~UISquadSettingsEditor() = default;

void UISquadSettingsEditor::OnEnable() {
    UIBase::OnEnable();
    ShowText(DescriptionLabel, Texts::SquadDescriptionLable.Text());
    ShowText(BadgeLabel, Texts::BadgeLable.Text());
    ShowText(TypeLabel, Texts::SquadTypeLable.Text());
    ShowText(MinFameLabel, Texts::SquadMinFameLable.Text());
    if (!DescriptionInput) return;
    DescriptionInput->SetPrompt(GlobalConstants::FormSearchJoinCreateSquadConstants::ClickToTypeDescription.Text());
    // The input hands its text to ControlDescription, so the blanks and the length are kept in
    // order during typing.
    DescriptionInput->InputOwnerTextControlEvent =
        Callback<std::string(const std::string&)>(this, &Editor::ControlDescription);
}

void UISquadSettingsEditor::Setup(SquadType type, int32_t minFame, std::string_view description,
                                  const Ref<Badge>& own) {
    // The own badge and the index are set before any badge is shown, because StepBadge reads both.
    _own = own;
    _badgeIndex = 0;
    SetType(type);
    SetMinFame(minFame);
    if (DescriptionInput) DescriptionInput->SetMessage(description);
    if (own)
        ShowBadge(own);
    else
        StepBadge(1);
}

std::string UISquadSettingsEditor::Description() const {
    // Trimmed only here and not during typing, where a space at the end may be followed by another
    // word.
    return DescriptionInput ? std::string(Strings::Trim(ControlDescription(DescriptionInput->Message()))) : "";
}

// A run of blanks shrinks to one space, but a single blank stays as it is: "a\nb" is unchanged,
// while "a\n\nb" becomes "a b". The cut comes last, so dropped blanks do not use up the limit.
std::string UISquadSettingsEditor::ControlText(const std::string& text, int32_t most) {
    std::string clean;
    // The cast is needed because std::isspace is undefined for negative char values other than
    // EOF.
    const auto isBlank = [](char letter) { return std::isspace(static_cast<uint8_t>(letter)) != 0; };
    for (const char letter : text) {
        if (isBlank(letter) && !clean.empty() && isBlank(clean.back()))
            clean.back() = ' ';
        else
            clean += letter;
    }
    return Strings::Cut(clean, most);
}

std::string UISquadSettingsEditor::ControlDescription(const std::string& text) const {
    return ControlText(text, ConfigConstants::squad_description_max_chars);
}

// ---- Steps through what there is

void UISquadSettingsEditor::SetType(SquadType type) {
    _type = type;
    ShowText(SquadTypeSprite, L10N::GetLocalizedEnumTypeValueSquadType(type));
}

void UISquadSettingsEditor::StepType(int32_t step) {
    constexpr int32_t count = 3;
    // Adding count keeps the remainder from going negative: from 0 a step of -1 gives (0 - 1 + 3)
    // % 3 = 2, and from 2 a step of 1 gives 0. The type's values must run from 0 to 2.
    SetType(SquadType((static_cast<int32_t>(_type) + step + count) % count));
}

void UISquadSettingsEditor::SetMinFame(int32_t fame) {
    _minFame = fame;
    ShowText(SquadMinFameSprite, TextHelper::ToDigitNumber(fame));
}

void UISquadSettingsEditor::ChangeMinFame(int32_t change) {
    // Wraps only from the exact ends; other changes stop there first. From 100 a change of -200
    // gives 0, and the next decrease goes to MAX_FAME.
    if (_minFame == 0 && change < 0) return SetMinFame(MAX_FAME);
    if (_minFame == MAX_FAME && change > 0) return SetMinFame(0);
    SetMinFame(std::clamp(_minFame + change, 0, MAX_FAME));
}

// The generator keeps its place, so that stepping back shows the same badges again.
void UISquadSettingsEditor::StepBadge(int32_t step) {
    BadgeGenerator& badges = BadgeGenerator::Instance();
    _badgeIndex += step;
    // The own badge sits at index 0 among the generated ones. The seed still moves when it is
    // shown, so the generator keeps pace with the index. One badge is taken per call whatever the
    // size of step, so the two agree only for steps of 1 and -1.
    if (_own && _badgeIndex == 0) {
        if (step > 0)
            badges.IncrementSeed();
        else
            badges.DecrementSeed();
        return ShowBadge(_own);
    }
    ShowBadge(step > 0 ? badges.GetNextBadge() : badges.GetPreviousBadge());
}

void UISquadSettingsEditor::ShowBadge(const Ref<Badge>& badge) const {
    constexpr int32_t wholeSize = 100;
    if (BadgeEdit) BadgeWidgetHelper::SetupBadge(badge, wholeSize, *BadgeEdit);
}

// The choice is not stored in the editor but read from the widget that displays it; without that
// widget there is none.
Ref<Badge> UISquadSettingsEditor::ChosenBadge() const {
    return BadgeEdit ? BadgeEdit->Badge : nullptr;
}

} // namespace orvanta
