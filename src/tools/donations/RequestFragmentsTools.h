#pragma once
// How the player asks his squad for a fragment of a card. The squad sees the request in its chat.

#include "features/skins/CardItem.h"
#include "tools/chain/ToolBase.h"
#include "ui/skins/SelectSkinnable.h"

namespace orvanta {

class CardsHelper;
class FormFragmentsViewModel;
class SignalBus;
class UIDonateRequestCardFragmentWidget;
class UIFormRequestCardFragments;
class UIFormSelectFragments;
struct UIWidgetFragmentedCardModel;

class RequestDonateSkinnableMVVMTool : public ToolBase { // First he chooses the card...
public:
    using TabMode = SkinnableViewModel::TabMode;

    RequestDonateSkinnableMVVMTool(MapView* view, CardsHelper& cardsHelper, SignalBus& signalBus);
    ~RequestDonateSkinnableMVVMTool() override;

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void InitializeForm(UIFormSelectSkinnable& form);
    void RefreshCardFormRequest();
    SkinnableData DeckOf(CardType type, std::string_view name, std::string_view description);
    void SkinnableItemClicked(SkinnableItemViewModel& item);
    void CloseHandler() { Destroy(/*stopAllJobs=*/false); }

    CardsHelper& _cardsHelper;
    SignalBus& _signalBus;
    const Ref<SkinnableViewModel> _viewModel;
};

class RequestDonateFragmentsMVVMTool : public ToolBase { // ...then one of its fragments.
public:
    struct ToolInputData {
        CardItem SelectedItem;
        Callback<void()> OnCloseEvent;  // after a request was sent
        Callback<void()> OnReturnEvent; // when the player leaves without one
    };

    RequestDonateFragmentsMVVMTool(MapView* view, ToolInputData input, CardsHelper& cardsHelper, SignalBus& signalBus);
    ~RequestDonateFragmentsMVVMTool() override;

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void InitFragmentsForm(UIFormSelectFragments& form);
    void RefreshFragmentsFormRequest();
    void OnDonateRequestClicked(const UIWidgetFragmentedCardModel& fragment);
    void EndWith(const Callback<void()>& told);
    void ReturnHandler() { EndWith(_input.OnReturnEvent); }

    const ToolInputData _input;
    CardsHelper& _cardsHelper;
    SignalBus& _signalBus;
    const Ref<FormFragmentsViewModel> _viewModel;
};

class RequestDonateCardFragmentsTool : public ToolBase { // Without modules, one list holds all fragments.
public:
    explicit RequestDonateCardFragmentsTool(MapView* view);
    ~RequestDonateCardFragmentsTool() override;

protected:
    void AddAllForms() override;

private:
    void SetupFormDonateCardFragments(UIFormRequestCardFragments& form);
    void OnDonateRequestCardFragmentClickedEventHandler(UIDonateRequestCardFragmentWidget* tile);
};

} // namespace orvanta
