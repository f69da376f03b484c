/*
 * Writes the player's crystal counts, four kinds in three sizes, into text widgets, along with the
 * boost and statue counters. SetupCounters fills them all from loose numbers, while
 * UpdateCrystallCounters takes crystals and boosts from a UserInfo. Both go through the same
 * methods for each kind. The counts aren't kept, so a changed number appears only after another
 * call.
 */
#include "ui/research/UICrystalsInfoPanel.h"

#include "config/texts/FormTechLabConstants.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "localisation/TextHelper.h"
#include "platform/account/UserInfo.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::FormTechLabConstants;

static const Registered<UICrystalsInfoPanel> registered;

// Gives crystals and boosts one number format. The statue counter doesn't pass through here, as it
// puts two numbers into a sentence.
static void ShowCount(const Handle<ZoText>& text, int32_t count) {
    text->SetText(TextHelper::ToDigitNumber(count));
}

void UICrystalsInfoPanel::OnEnable() {
    UIBase::OnEnable();
    // The caption is set each time the panel is enabled, independently of the counters.
    YouHaveTextSprite->SetText(Texts::YouHaveCounterText);
}

// All fifteen arguments are integers, so a swapped pair compiles and shows up under the wrong
// crystal. Each kind runs small, middle, big, and the statues end with placed before maximum.
void UICrystalsInfoPanel::SetupCounters(int32_t entitySmall, int32_t entityMiddle, int32_t entityBig,
                                        int32_t shadowSmall, int32_t shadowMiddle, int32_t shadowBig,
                                        int32_t spiritSmall, int32_t spiritMiddle, int32_t spiritBig,
                                        int32_t impulseSmall, int32_t impulseMiddle, int32_t impulseBig,
                                        int32_t boostCount, int32_t statuePlacedCount, int32_t statueMaxCount) {
    UpdateEntityCrystallsCounters(entitySmall, entityMiddle, entityBig);
    UpdateShadowCrystallsCounters(shadowSmall, shadowMiddle, shadowBig);
    UpdateSpiritCrystallsCounters(spiritSmall, spiritMiddle, spiritBig);
    UpdateImpulseCrystallsCounters(impulseSmall, impulseMiddle, impulseBig);
    UpdateBoostCounter(boostCount);
    UpdateStatuePlacedCounters(statuePlacedCount, statueMaxCount);
}

void UICrystalsInfoPanel::UpdateCrystallCounters(const UserInfo& user) {
    // For every kind the suffixes fr, sh and cr feed the small, middle and big counters, in that
    // order.
    UpdateEntityCrystallsCounters(user.entity_fr, user.entity_sh, user.entity_cr);
    UpdateShadowCrystallsCounters(user.shadow_fr, user.shadow_sh, user.shadow_cr);
    UpdateSpiritCrystallsCounters(user.spirit_fr, user.spirit_sh, user.spirit_cr);
    UpdateImpulseCrystallsCounters(user.impulse_fr, user.impulse_sh, user.impulse_cr);
    // The statue counter isn't touched here; after a statue is placed, UpdateStatuePlacedCounters
    // has to be called separately.
    UpdateBoostCounter(user.statue_booster);
}

void UICrystalsInfoPanel::UpdateEntityCrystallsCounters(int32_t small, int32_t middle, int32_t big) {
    ShowCount(EntitySmallCrystallsCounterTextSprite, small);
    ShowCount(EntityMiddleCrystallsCounterTextSprite, middle);
    ShowCount(EntityBigCrystallsCounterTextSprite, big);
}

void UICrystalsInfoPanel::UpdateShadowCrystallsCounters(int32_t small, int32_t middle, int32_t big) {
    ShowCount(ShadowSmallCrystallsCounterTextSprite, small);
    ShowCount(ShadowMiddleCrystallsCounterTextSprite, middle);
    ShowCount(ShadowBigCrystallsCounterTextSprite, big);
}

void UICrystalsInfoPanel::UpdateSpiritCrystallsCounters(int32_t small, int32_t middle, int32_t big) {
    ShowCount(SpiritSmallCrystallsCounterTextSprite, small);
    ShowCount(SpiritMiddleCrystallsCounterTextSprite, middle);
    ShowCount(SpiritBigCrystallsCounterTextSprite, big);
}

void UICrystalsInfoPanel::UpdateImpulseCrystallsCounters(int32_t small, int32_t middle, int32_t big) {
    ShowCount(ImpulseSmallCrystallsCounterTextSprite, small);
    ShowCount(ImpulseMiddleCrystallsCounterTextSprite, middle);
    ShowCount(ImpulseBigCrystallsCounterTextSprite, big);
}

void UICrystalsInfoPanel::UpdateBoostCounter(int32_t count) {
    ShowCount(BoostCounterTextSprite, count);
}

void UICrystalsInfoPanel::UpdateStatuePlacedCounters(int32_t count, int32_t max) {
    // The numbers go in by position, placed first and maximum second, so the text has to use them
    // in that sense.
    StatuePlacedTextSprite->SetText(FormatOrAsIs(Texts::StatuePlacedCounterText, count, max));
}

} // namespace orvanta
