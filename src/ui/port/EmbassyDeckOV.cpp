/*
 * Shows the player's balances and the offers that a script function returns. Refresh fills the
 * texts and hands the model to the deck, while the balances are read anew on enabling, on a
 * successful refresh and after a click on the button.
 */
#include "ui/port/EmbassyDeckOV.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "localisation/TextHelper.h"
#include "platform/account/UserInfo.h"
#include "scripting/lua/LuaHelper.h"
#include "ui/forms/Shown.h"
#include "ui/port/EmbassyModels.h"
#include "ui/scroll/UIDeck.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<EmbassyDeck> anyDeck;
static const Registered<EmbassyDeckOV> registered;

void EmbassyDeckOV::OnEnable() {
    ShowAmounts();
}

void EmbassyDeckOV::ShowAmounts() {
    EmbassyDarkMatterCounter->SetText(
        TextHelper::ToDigitNumber(Holder::UserInfo->dark_matter(), /*smallSpaceSeparator=*/true));
    DeduvaCounter->SetText(TextHelper::ToDigitNumber(Holder::UserInfo->spice, /*smallSpaceSeparator=*/true));
}

void EmbassyDeckOV::Refresh() {
    const auto offers = Holder::LuaHelper->CallFunction<EmbassyDeckWidgetModel>("zo.getEmbassyItems", {});
    // Without an answer from the scripts the former texts and offers stay on the sheet.
    if (!offers) return;
    ShowAmounts();
    RefreshButtonText->SetText(offers->RefreshButtonText.Text());
    NextItemsTitle->SetText(offers->NextItemsTitle.Text());
    NextItemsCooldown->SetEmptyTimeFormatStrings();
    NextItemsCooldown->SetText(offers->NextItemsCooldown.Text());
    SetShown(BoughtOutLabel, offers->Items.empty());
    // The whole model goes in as the data of a row, which spreads the single offers itself.
    EmbassyDeck->Refresh(offers, /*stopMoving=*/false, /*controlZeroAnchoredPosition=*/true);
}

void EmbassyDeckOV::RefreshEmbassyItemsButtonClick() {
    // The listeners come first, so a balance that one of them changes during the call is already
    // in the counters.
    OnRefreshEmbassyItemsClicked();
    ShowAmounts();
}

} // namespace orvanta
