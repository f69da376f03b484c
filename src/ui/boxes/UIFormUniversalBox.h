/*
 * Declares the data and view models of the box window. UniversalBoxWindowData comes in as the
 * model, values go out to bound views as properties, and clicks come back through small handlers
 * that raise events for the window's owner. Animation requests and speed changes travel through
 * properties too, so the view model holds no pointer to a view.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/tasks/Cancellation.h"
#include "model/world/Label.h"
#include "ui/boxes/UIUniversalBoxItemViewModel.h"
#include "ui/boxes/UniversalBox.h"
#include "ui/boxes/UniversalContainerAnimationView.h"
#include "ui/forms/UIForm.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/mvvm/views/ControlViews.h"
#include "ui/mvvm/views/PopupViews.h"

namespace orvanta {

class UniversalBoxItem;

// Being scroll item data as well as a view model lets the whole set of cards be placed in
// BoxContentDeck as a single entry.
class UIUniversalBoxItemsDeckViewModel : public ViewModel<std::vector<Ref<UIUniversalBoxItemViewModel>>>,
                                         public IScrollItemData {
public:
    ScrollItemDataViewList<UIUniversalBoxItemViewModel> BoxItems;
    std::string Name() const override { return {}; }
    void UpdateStaticData() override;
    BOOST_DESCRIBE_CLASS(UIUniversalBoxItemsDeckViewModel, (), (BoxItems), (), ())
};

struct UniversalBoxWindowData {
    // The member has the same name as its type, so the type is written with its namespace here and
    // for Mode below; inside the struct the plain name means the member.
    Ref<orvanta::UniversalBox> UniversalBox;
    std::vector<Ref<UniversalBoxItem>> PossibleRewards;
    Label OpenButtonText, BoxDescription, BoxName, LootButtonText;
    orvanta::UniversalBox::PreviewMode Mode{};
    // This may be empty, and is copied into each animation request as it is.
    std::optional<Vector2> HarvesterMoveFromScrPoint;
    BOOST_DESCRIBE_CLASS(UniversalBoxWindowData, (),
                         (UniversalBox, PossibleRewards, OpenButtonText, BoxDescription, BoxName, LootButtonText), (),
                         ())
};

// It shows what a box can hold, and asks the views to play its opening.
class UIFormUniversalBoxViewModel : public ViewModel<UniversalBoxWindowData> {
public:
    using Data = UniversalBoxWindowData;
    static constexpr float HurriedSpeed = 3;

    // The token is fixed for the life of the view model and goes into each animation request.
    explicit UIFormUniversalBoxViewModel(CancellationToken token) : _token(std::move(token)) {}

    Event<> OnCloseEvent, OnOpenEvent, OnLootEvent;

    Property<std::string> BoxName, BoxDescription, OpenButtonText, LootButtonText, ContainersLeftCount;
    Property<bool> ShowOpenButton, ShowLootButton, ShowCloseButton, ContainersLeftCountVisibility;
    Property<Ref<IScrollItemData>> BoxContentDeck;
    // Empty until the first request is written, so a bound view has to expect a property without a
    // value.
    Property<std::optional<UniversalContainerParams>> OpenAnimationViewDataProperty;
    // The value is a function, not data: a view passes its animated parts to it to have their
    // speed changed.
    Property<Callback<void(const SpeedChangeableItems&)>> GetLocalSpeedChangeable;
    Property<Ref<PopupTextData>> ShowHideInfoPopup;

    void UpdateStaticData() override;
    void SetupBoxesCounterToOpen(int32_t boxesCounter);
    Task<> OpenContainer(std::vector<Ref<UniversalBoxItem>> items, bool withOpenAnimation,
                         bool withoutHarvesterSetupAnimation, CancellationToken token);
    Task<> StartSetupHarvesterAnimation(CancellationToken token);
    void ChangeOpenAnimationSpeed(float speed);

    void OnCloseClicked() { OnCloseEvent(); }
    void OnOpenClicked() { OnOpenEvent(); }
    void OnLootClicked() { OnLootEvent(); }
    // A click on the background hurries the opening to three times normal speed and raises no
    // event. Returning to normal is up to a caller of ChangeOpenAnimationSpeed.
    void OnBackTriggerClicked() { ChangeOpenAnimationSpeed(HurriedSpeed); }

private:
    void ShowItems(const std::vector<Ref<UniversalBoxItem>>& items, bool isLoot);
    UniversalContainerParams AnimationRequest() const;

    const CancellationToken _token;
    // Replaced as a whole by ShowItems; requests made earlier keep their own copy of the old list.
    std::vector<Ref<UIUniversalBoxItemViewModel>> _cards;

    // Properties and click handlers are listed so that they can be found by name. The events are
    // left out, and are meant to be subscribed to from code.
    BOOST_DESCRIBE_CLASS(UIFormUniversalBoxViewModel, (),
                         (BoxName, BoxDescription, OpenButtonText, LootButtonText, ContainersLeftCount, ShowOpenButton,
                          ShowLootButton, ShowCloseButton, ContainersLeftCountVisibility, BoxContentDeck,
                          OpenAnimationViewDataProperty, GetLocalSpeedChangeable, ShowHideInfoPopup, OnCloseClicked,
                          OnOpenClicked, OnLootClicked, OnBackTriggerClicked),
                         (), ())
};

// Adds nothing to UIForm; it gives this window a type of its own to register.
class UIFormUniversalBox : public UIForm {
    BOOST_DESCRIBE_CLASS(UIFormUniversalBox, (UIForm), (), (), ())
};

} // namespace orvanta
