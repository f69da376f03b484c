/*
 * Declares the view models, holders and widget of a pop-up in which heroes are listed for a drone.
 * The outer view model turns each hero in its model into a child view model, and the views bind to
 * their properties. Clicks leave through static events, so a listener needs no reference to the
 * pop-up, and the widget itself deals only with showing, placing and hiding.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "features/drones/HeroDronesModel.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/scroll/UIViewModelScrollItem.h"

namespace orvanta {

class Image;
class RectTransform;

// It is scroll data as well as a view model, so a scroll list can take it directly as an item.
class SelectorElementViewModel : public ViewModel<SelectorElementModel>, public IScrollItemData {
public:
    static inline Event<const SelectorElementModel&> ElementClicked;

    explicit SelectorElementViewModel(SelectorElementModel model) { SetModel(std::move(model)); }

    Property<std::string> Icon, DroneIcon;
    Property<bool> ShowDroneIcon, IsSelected;

    void UpdateStaticData() override;
    std::string Name() const override { return std::to_string(Model.HeroId); }
    // Sends a copy, which lives until the call ends, even if a listener replaces the list and this
    // view model goes away.
    void OnElementClicked() { ElementClicked(SelectorElementModel(Model)); }
    BOOST_DESCRIBE_CLASS(SelectorElementViewModel, (), (Icon, DroneIcon, ShowDroneIcon, IsSelected, OnElementClicked),
                         (), ())
};

class HeroDroneSelectorViewModel : public ViewModel<HeroDroneSelectorModel> {
public:
    // Carries no argument, so the listener has to know for which drone the pop-up was opened.
    static inline Event<> DisconnectDroneClicked;

    explicit HeroDroneSelectorViewModel(HeroDroneSelectorModel model) { SetModel(std::move(model)); }

    ScrollItemDataViewList<SelectorElementViewModel> SelectorElementViewModels;
    Property<bool> CanDisconnect;

    void UpdateStaticData() override;
    void OnDisconnectDroneClicked() { DisconnectDroneClicked(); }
    BOOST_DESCRIBE_CLASS(HeroDroneSelectorViewModel, (),
                         (SelectorElementViewModels, CanDisconnect, OnDisconnectDroneClicked), (), ())
};

// The holders add nothing to their template; they give each instance a plain class that can be
// described and registered.
class SelectorElementViewModelHolder : public ViewModelHolder<SelectorElementViewModel> {
    BOOST_DESCRIBE_CLASS(SelectorElementViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class HeroDroneSelectorViewModelHolder : public ViewModelHolder<HeroDroneSelectorViewModel> {
    BOOST_DESCRIBE_CLASS(HeroDroneSelectorViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class SelectorElementWidget : public UIViewModelScrollItem<SelectorElementViewModel> {
    BOOST_DESCRIBE_CLASS(SelectorElementWidget, (UIScrollItem), (), (), ())
};

class HeroDroneSelectorWidget : public Component { // This pop-up lists the heroes below the button of a drone.
public:
    Handle<HeroDroneSelectorViewModelHolder> selectorViewModelHolder;
    Handle<RectTransform> root, arrow;
    Handle<Image> fade;

    // The target is read only during the call, so the pop-up doesn't follow it if it moves
    // afterwards.
    void Show(const RectTransform& target, HeroDroneSelectorModel model);
    void Hide();

private:
    // _sequence is null until the first Play, so it is tested first.
    bool IsPlaying() const { return _sequence && _sequence->IsPlaying(); }
    void SetPosition(const RectTransform& target);
    // Replaces _sequence, so Show and Hide check IsPlaying before they call it.
    void Play(float alpha, float scale, Ease ease);

    Ref<Tween> _sequence;
    BOOST_DESCRIBE_CLASS(HeroDroneSelectorWidget, (Component), (selectorViewModelHolder, root, arrow, fade, Hide), (),
                         ())
};

} // namespace orvanta
