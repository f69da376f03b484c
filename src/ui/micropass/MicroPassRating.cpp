/*
 * Loads the squads' ranking of a pass, lays it out as rows and runs the menu beside a tapped
 * squad. LoadSquads awaits the answer of a replaceable loader, Rows turns it into sorted groups
 * with gaps, and each row model becomes an element view model in the list. The widget works apart
 * from the loading: it reacts to events of the rows, scrolls and pass buttons. Its shared state is
 * _selected, which a tap sets and HideMenu clears.
 */
#include "ui/micropass/MicroPassRating.h"

#include "config/ConfigConstants.h"
#include "config/texts/FormSquadControlConstants.h"
#include "config/texts/FormTopConstants.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "features/leaderboards/TopHelper.h"
#include "localisation/TextHelper.h"
#include "tools/chain/Wiring.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/micropass/MicroPassFormButtonViewModel.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/scroll/ZoFlexibleScroll.h"
#include "ui/widgets/UIButtonsMenu.h"

namespace orvanta {

using namespace GlobalConstants;
using Element = MicroPassRatingElementViewModel;
using Rating = MicroPassRatingViewModel;
using Widget = MicroPassRatingWidget;

static const BindableViewModel<Element> element;
static const BindableViewModel<Rating> rating;
static const Registered<MicroPassRatingElementViewModelHolder> elementHolder;
static const Registered<MicroPassRatingElementWidget> elementWidget;
static const Registered<MicroPassRatingViewModelHolder> ratingHolder;
static const Registered<Widget> ratingWidget;

// ---- A squad

MicroPassRatingElementViewModel::~MicroPassRatingElementViewModel() = default;

void MicroPassRatingElementViewModel::UpdateStaticData() {
    IsEmpty.SetValue(Model.IsEmpty);
    IsSquad.SetValue(!Model.IsEmpty);
    // A gap row has no squad data, so its two flags are all that is filled.
    if (Model.IsEmpty) return;
    Place.SetValue(std::to_string(Model.Place));
    SquadName.SetValue(Model.Name);
    Points.SetValue(TextHelper::ToDigitNumber(Model.Points));
    IsMySquad.SetValue(Model.IsMySquad);
    ShowOddBackground.SetValue(Model.ShowOddBackground);
    // A smaller place is better, so old minus new is positive for a rise: from 7 to 4 gives 3,
    // from 4 to 7 gives -3. An old place of 0 means there is nothing to compare with, and the
    // change is 0 instead of a large fall.
    const int32_t old = Model.OldTopPlace.AsPrimitive(), change = old ? old - Model.TopPlace.AsPrimitive() : 0;
    const PositionChangeStatus direction = TopHelper::GetPositionChangeStatus(change);
    // The sign is dropped because the status carries the direction: -3 is shown as 3 with Down.
    PlayerTopPlaceChange.SetValue(TextHelper::ToDigitNumber(std::abs(change)));
    // The enumerator's own name is the bound text, so renaming an enumerator changes what views
    // receive. A value without a description gives an empty text.
    PlayerTopPlaceChangeStatus.SetValue(boost::describe::enum_to_string(direction, ""));
    IsNegativePlayerTopPlaceChange.SetValue(direction == PositionChangeStatus::Down);
    Badge.SetValue(New<Mvvm2Param<Ref<orvanta::Badge>, int32_t>>(New<orvanta::Badge>(Model.Badge),
                                                                 ConfigConstants::badge_scroll_scale));
}

// ---- All squads

MicroPassRatingViewModel::MicroPassRatingViewModel(MicroPassTopSquadsItem model, int32_t microPassCode)
    : _microPassCode(microPassCode) {
    SetModel(std::move(model));
}

MicroPassRatingViewModel::~MicroPassRatingViewModel() = default;

void MicroPassRatingViewModel::UpdateStaticData() {
    ErrorText.SetValue(FormTopConstants::SquadAreComingSoonLabel);
    ShowProgress.SetValue(Model.ShowProgress);
    ResourceIcon.SetValue(Model.ResourceIcon);
    RankText.SetValue(Model.RankText.Text());
    SquadText.SetValue(Model.SquadText.Text());
}

Task<> MicroPassRatingViewModel::LoadSquads() {
    // Update forgets the task, so this reference is what keeps the view model alive until the
    // awaited answer comes.
    const Ref self(this);
    ShowErrorText.SetValue(false);
    MicroPassTopSquads top;
    // Without a loader, top stays empty and not cancelled, which ends in the error text below. The
    // callback lets the loader decide when the loading sign appears, and holds its own reference
    // to the view model.
    if (LoadTopSquadsEvent) top = co_await LoadTopSquadsEvent(Model.Id, [self] { self->ShowLoading.SetValue(true); });
    // A cancelled load is not an empty ranking: leaving here keeps the error text from appearing.
    if (top.IsCancelled) co_return;
    if (!top.Items.empty()) {
        std::vector<Ref<Element>> rows;
        for (MicroPassRatingElementModel& row : Rows(top.Items, _microPassCode))
            rows.push_back(New<Element>(std::move(row)));
        Items.SetRange(rows);
        TopSquadGeneratedAt.SetValue(FormatOrAsIs(Model.TopGeneratedAt.Text(), top.Time));
    }
    // Header and error text are opposites, both decided by whether the answer has squads.
    ShowHeader.SetValue(!top.Items.empty());
    ShowErrorText.SetValue(top.Items.empty());
    ShowLoading.SetValue(false);
}

// Groups keep the order of their first squads, and have an empty row between them.
std::vector<MicroPassRatingElementModel>
MicroPassRatingViewModel::Rows(const std::vector<Halvex::TopSquadsForMicropassItem>& squads, int32_t microPassCode) {
    using Squad = Halvex::TopSquadsForMicropassItem;
    // A vector of groups, not a map, keeps the order in which the groups first appear. The
    // pointers refer to elements of squads, so they are good just as long as that vector is
    // unchanged, which covers this call.
    std::vector<std::vector<const Squad*>> groups;
    for (const Squad& squad : squads) {
        // A group is created with one squad in it, so group[0] exists.
        const auto isOurs = [&squad](const auto& group) { return group[0]->ResultPosition == squad.ResultPosition; };
        const auto group = std::ranges::find_if(groups, isOurs);
        if (group == groups.end())
            groups.push_back({&squad});
        else
            group->push_back(&squad);
    }
    std::vector<MicroPassRatingElementModel> rows;
    for (std::vector<const Squad*>& group : groups) {
        // The gap goes in before a group and not after it, so there is none at the top or the end.
        // Places 3, 2, 1 in groups a, b, a become 1, 3, gap, 2.
        if (!rows.empty()) rows.push_back({.IsEmpty = true});
        // Stable, so squads with equal places keep the order in which they came.
        std::ranges::stable_sort(group, {}, [](const Squad* squad) { return squad->RankPosition.AsPrimitive(); });
        // The index restarts with each group, so the first row of a group has the odd background,
        // whatever the group before it ended with.
        for (size_t i = 0; i < group.size(); ++i) {
            const Squad& squad = *group[i];
            rows.push_back({.SquadId = squad.SquadId.AsPrimitive(),
                            .Place = squad.RankPosition.AsPrimitive(),
                            .Points = squad.SquadTotalPoints.AsPrimitive(),
                            .IsMySquad = squad.IsTargetSquad,
                            .ShowOddBackground = i % 2 == 0,
                            .Name = squad.SquadName.ToString(),
                            .TopPlace = squad.RankPosition,
                            .OldTopPlace = squad.LastRankPosition,
                            .Badge = squad.SquadBadge.value_or(SquadBadge()),
                            .MicroPassCode = microPassCode});
        }
    }
    return rows;
}

// ---- The menu

void MicroPassRatingWidget::Listen(bool listen) {
    // OnCreate and OnRemoved share this one list, so a handler added here is covered at both ends.
    const Wiring wire(this, listen);
    wire(Element::OnClickedEvent, &Widget::OnSquadClicked);
    wire(MicroPassFormButtonViewModel::OnMicroPassButtonClicked, &Widget::OnMicroPassButtonClicked);
    wire(ZoFlexibleScroll::OnScrollEvent, &Widget::OnRowsMoved);
    // The list is optional. The events above do not depend on it and are wired before this return.
    if (!topSquadsScroll) return;
    wire(topSquadsScroll->ScrollMoved, &Widget::OnScrollMoved);
    wire(topSquadsScroll->MouseWheelHappend, &Widget::OnWheel);
}

void MicroPassRatingWidget::OnSquadClicked(MicroPassRatingElementViewModel& squad, ZO_Btn* button) {
    if (!button || !selectedItemWidgetMenu) return;
    const bool isShown = selectedItemWidgetMenu->GetSceneObject().ActiveInHierarchy(); // A touch beside it closes it.
    // The exchange stores the new squad and yields the old one in a single step. The menu can
    // close without HideMenu, leaving _selected in place, so the same squad counts as a repeat
    // only while the menu is visible. Otherwise the menu is set up and shown again.
    if (std::exchange(_selected, Ref(&squad)) == &squad && isShown) return;
    selectedItemWidgetMenu->SetupButtonsWithAutoAlignment(&button->rectTransform(), topSquadsScroll.Get(),
                                                          {FormSquadControlConstants::ViewSquadTitle},
                                                          /*pinToEdges=*/true);
    selectedItemWidgetMenu->Show();
}

void MicroPassRatingWidget::OnSquadInfoClicked() {
    // Take the squad before hiding, because HideMenu clears _selected and the event would have no
    // id to send.
    const Ref<Element> squad = _selected;
    HideMenu(/*animation=*/false);
    if (squad) OnSquadInfoClickedEvent(squad->Model.SquadId);
}

void MicroPassRatingWidget::OnScrollMoved(UIScrollList& list) {
    // Only a drag closes the menu here; movement without one leaves it open.
    if (list.Dragging()) HideMenu(/*animation=*/true);
}

void MicroPassRatingWidget::OnRowsMoved(ZoFlexibleScroll* rows, Vector2) {
    if (rows->IsDragging()) HideMenu(/*animation=*/true);
}

void MicroPassRatingWidget::OnMicroPassButtonClicked(int32_t code) {
    // The argument is worked out before HideMenu clears the selection. The menu fades with
    // animation if its squad belongs to the pressed pass, and goes at once for another pass or
    // when nothing is selected.
    HideMenu(/*animation=*/_selected && _selected->Model.MicroPassCode == code);
}

void MicroPassRatingWidget::HideMenu(bool animation) {
    // The selection is dropped even if there is no menu to hide.
    _selected = nullptr;
    if (selectedItemWidgetMenu) selectedItemWidgetMenu->Hide(animation);
}

} // namespace orvanta
