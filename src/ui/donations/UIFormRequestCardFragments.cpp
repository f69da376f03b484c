/*
 * Shows card fragments as one line per card, with one tile per fragment. The form wraps the flat
 * list in a data object for the deck, whose widget groups it by card and refreshes the lines,
 * which refresh their tiles. Clicks travel back through events that the form turns into its own UI
 * actions. The form must be listening for that, so both enabling and refreshing it subscribe, and
 * removal unsubscribes.
 */
#include "ui/donations/UIFormRequestCardFragments.h"

#include "config/texts/FormRequestCardFragmentsConstants.h"
#include "engine/ui/CanvasGroup.h"
#include "features/donations/FragmentsDonateHelper.h"
#include "localisation/TextHelper.h"
#include "tools/chain/Wiring.h"
#include "ui/forms/Shown.h"
#include "ui/scroll/UIDeck.h"
#include "ui/skins/UISegmentedCardWidget.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UISelectableItem.h"

namespace orvanta {

using Fragments = DonateRequestCardFragmentsData::Fragments;

static const Registered<UIDonateRequestCardFragmentWidget> tile;
static const Registered<UIDonateRequestFragmentsLine> line;
static const Registered<UIDonateRequestCardFragmentsDeckWidget> deck;
static const Registered<UIDonateSkinnableItemWidget> card;
static const Registered<UIFormRequestCardFragments> form;

UIDonateRequestCardFragmentWidget::~UIDonateRequestCardFragmentWidget() = default;

void UIDonateRequestCardFragmentWidget::Refresh(const SkinsHelper::FragmentData& fragment) {
    _code = fragment.Code;
    GlobalCanvasGroup->SetAlpha(fragment.Available() ? 1 : LockedAlphaValue);
    // All three group settings follow the same test and are written either way, so a tile that is
    // reused for another fragment keeps nothing from the last one.
    GlobalCanvasGroup->SetInteractable(fragment.Available());
    GlobalCanvasGroup->SetBlocksRaycasts(fragment.Available());
    // The goal depends on the card's class and not on the single fragment, so the tiles of one
    // line are measured against the same card.
    const int32_t needed = SkinsHelper::GetFragmentsToNextLevel(fragment.ClassId);
    Counter->SetText(TextHelper::ToDigitNumber(fragment.Count) + "/" + TextHelper::ToDigitNumber(needed));
    // With 10 needed, a count of 9 gets NormalStyle, while 10 or 12 gets CanUpgradeStyle. The text
    // isn't capped, so it can read 12/10.
    Counter->SetZoFontStyle(fragment.Count < needed ? NormalStyle : CanUpgradeStyle);
    Name->SetText(FragmentsDonateHelper::GetLocalizedCardName(fragment.ClassId));
    SkinsHelper::CardIconSetup(Icon.Get(), fragment.ClassId, fragment.FragmentNum);
}

void UIDonateRequestFragmentsLine::Refresh(const Fragments& line) {
    const auto tiles = ShowChildren(*this, *Prefab, line.size());
    // Tiles and fragments are matched by position, so ShowChildren has to return a tile for each
    // index of the line.
    for (size_t i = 0; i < line.size(); ++i) tiles[i]->Refresh(line[i]);
}

// The cards come in the order in which their first fragments do.
static std::vector<Fragments> ByCard(const Fragments& fragments) {
    std::vector<Fragments> lines;
    // Fragments of classes 7, 3, 7 give two lines: both 7s, then the 3.
    for (const SkinsHelper::FragmentData& fragment : fragments) {
        // A new line gets its first fragment in the same step that creates it, so front() has an
        // element to read.
        const auto hasCard = [&](const Fragments& line) { return line.front().ClassId == fragment.ClassId; };
        const auto line = std::ranges::find_if(lines, hasCard);
        (line == lines.end() ? lines.emplace_back() : *line).push_back(fragment);
    }
    return lines;
}

void UIDonateRequestCardFragmentsDeckWidget::RefreshBase(const Ref<IScrollItemData>& data) {
    // Data of another type builds no lines here, but still reaches the base class below.
    if (const auto request = As<DonateRequestCardFragmentsData>(data)) {
        const std::vector<Fragments> lines = ByCard(request->FragmentsData);
        const auto widgets = ShowChildren(*this, *LinePrefab, lines.size());
        for (size_t i = 0; i < lines.size(); ++i) widgets[i]->Refresh(lines[i]);
    }
    UIScrollItem::RefreshBase(data);
}

// ---- The form

UIFormRequestCardFragments::~UIFormRequestCardFragments() = default;

void UIFormRequestCardFragments::OnEnable() {
    UIForm::OnEnable();
    Listen(true);
    TitleText->SetText(GlobalConstants::FormRequestCardFragmentsConstants::TitleText.Text());
}

void UIFormRequestCardFragments::OnRemoved() {
    // The events are not tied to one form, so the handlers are taken off before the base class
    // removes this one.
    Listen(false);
    UIForm::OnRemoved();
}

void UIFormRequestCardFragments::Listen(bool listen) {
    // exchange stores the new state and returns the old one. A first Listen(true) gets false and
    // goes on; a second gets true and stops, so no handler is added twice.
    if (std::exchange(_subscribeToEvents, listen) == listen) return;
    // The direction is held in wire, so the same two lines below both connect and disconnect.
    const Wiring wire(this, listen);
    wire(UISkinnableItemWidget::OnClickedEvent, &UIFormRequestCardFragments::OnCardClicked);
    wire(UIDonateRequestCardFragmentWidget::OnClickedEvent, &UIFormRequestCardFragments::OnFragmentClicked);
}

void UIFormRequestCardFragments::Refresh(Fragments fragmentsData) {
    // Clicks are heard even if the form is refreshed before it is enabled; otherwise this changes
    // nothing.
    Listen(true);
    Deck->Refresh(New<DonateRequestCardFragmentsData>(std::move(fragmentsData)), /*stopMoving=*/true,
                  /*controlZeroAnchoredPosition=*/true);
}

} // namespace orvanta
