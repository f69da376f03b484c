/*
 * Runs one choice from Create to its answer: the opener passes a title, a level and a building
 * class, and its callback receives the chosen card, or nothing, when the tool is destroyed.
 */
#pragma once

#include "engine/base/SignalBus.h"
#include "features/skins/CardItem.h"
#include "tools/chain/ToolBase.h"
#include "ui/research/UIFormSelectModule.h"
#include "ui/skins/ModuleItemsGroup.h"

namespace orvanta {

class CardActivatedSignal;
class CardItemViewModelBase;
class CardUpgradedSignal;
class CardsHelper;
class MapView;
class RectTransform;
class UIFormSelectModule;

// Lets the player choose a module for a class of buildings. Its opener gets the card, and puts it in.
class SelectModuleMVVMTool : public ToolBase {
public:
    struct ToolInputData {
        int32_t AttachTargetClassId = 0, Level = 0;
        std::string Title;
        // Gets an empty optional when the form was closed without a choice.
        Callback<void(const std::optional<CardItem>&)> ToolDestroyedEvent;
    };

    static Ref<SelectModuleMVVMTool> Create(MapView* view, ToolInputData inputParams);
    SelectModuleMVVMTool(MapView* view, ToolInputData inputParams, CardsHelper& cardsHelper, SignalBus& signalBus);
    ~SelectModuleMVVMTool() override;

    void Destroy(bool stopAllJobs) override;
    // Returns false and sets element to null when there is no free, unlocked card to point at.
    bool GetFirstAvailableModuleTransform(RectTransform*& element) const;

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void SetupFormSelectModule(UIFormSelectModule& form);
    void CloseFormHandler() { Destroy(/*stopAllJobs=*/false); }
    void FormOpenedEventHandler();
    SelectModuleClassData ModelIn(SelectModuleClassData::States state) const;
    void RefreshByCardsDataInternal();
    void RefreshForModule(const std::vector<CardItem>& changed);
    void OnCardUpgradedSignalHandler(const CardUpgradedSignal& signal);
    void OnCardActivatedSignalHandler(const CardActivatedSignal& signal);
    void CardItemClickedHandler(CardItemViewModelBase& item, const Value&);
    void CardItemInfoClickedHandler(CardItemViewModelBase& item, const Value&);
    void Choose(const CardItem& card);
    void ShowOwner(const CardItem& card);

    ToolInputData _inputParams;
    // Held by reference, so the helper and the signal bus must outlive the tool.
    CardsHelper& _cardsHelper;
    SignalBus& _signalBus;
    // Made in the constructor, so it can be asked for its groups before the form is shown; there
    // are none then.
    Ref<SelectModuleDataViewModel> _formViewModel;
    // Filled only by Choose, and emptied by Destroy as it reports the card.
    std::optional<CardItem> _selectedItem;
};

} // namespace orvanta
