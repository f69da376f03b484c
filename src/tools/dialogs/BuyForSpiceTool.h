#pragma once

#include "config/Names.h"
#include "model/world/ResourceType.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

// Takes one command through its checks. It runs the command when nothing is missing, and otherwise offers the remedy
// for spice: it finishes the job that holds a builder, buys the missing resource, or leads to where spice is. It also
// asks before commands that cost spice. ToolBase makes one for each command; it ends itself once the player has
// decided.
class BuyForSpiceTool : public ToolBase {
public:
    explicit BuyForSpiceTool(MapView* view);
    ~BuyForSpiceTool() override;

    // These describe the open prompt.
    Ref<ActionBase> BuyForSpiceAction; // what Yes runs; none: the box leads to the shop
    std::string TitleBuyForSpice, MessageBuyForSpice, ButtonBuyForSpice;
    ResourceType ResourceForBuy = ResourceType::spice, CostResource = ResourceType::spice;
    void UpdateFormBuyForSpice();                   // shows them anew, for a price that falls while the prompt is open
    void BuilderIsFree(const MapObject& workplace); // The offer to free one has lost its point, and so has a question
                                                    // about that work.

    void ExecuteActionWithChecksAndPromptsInternal(Ref<ActionBase> action, AfterAction after, ActionChecks checks = {});
    void ShowBuySpiceDialogInternal(int32_t deficit);

    // The confirmations stand in BuyForSpiceTool.Confirmations.cpp.
    void ExecuteBoostActionWithPromptInternal(Ref<BoostAction> action, std::string prompt, std::string title,
                                              AfterAction after);
    void ExecuteBuyAttemptWithPromptInternal(Ref<BuyAttemptsAction> action, std::string prompt, std::string title,
                                             AfterAction after);
    void ExecuteRequestNowWithPromptInternal(Ref<RequestNowAction> action, AfterAction after);
    void ExecuteFinishNowWithPromptInternal(Ref<FinishNowAction> action, AfterAction after);
    void ExecuteFinishProductionNowWithPromptInternal(Ref<FinishProductionNow> action, AfterAction after);
    void ExecutePurchaseWithPromptInternal(Ref<ActionBase> action, std::string name, AfterAction after,
                                           std::string icon = {},
                                           std::string message = {}); // of any price; what is free is not asked about
    void ExecuteBuySkinWithPromptInternal(Ref<BuySkinAction> action, AfterAction after);
    void ExecuteBuyShieldWithPromptInternal(Ref<BuyShieldAction> action, AfterAction after);
    void ExecuteBuyResourceWithPromptInternal(Ref<BuyResourceAction> action, AfterAction after);
    void ExecuteBuyResourceAmountWithPromptInternal(Ref<BuyResourceForSpiceAction> action, AfterAction after);

    // Keeps the packs that hold more than is missing, and rates them against buying just that much.
    void RemoveNotActualResourcesItemsCalcBenefitPercents(std::vector<Ref<ShopItemDetails>>& items,
                                                          int32_t missing) const;

private:
    struct Prompt {
        Ref<ActionBase> Action;
        std::string Title, Message;
        int32_t Price = 0;
        ResourceType Resource = ResourceType::spice, Currency = ResourceType::spice;
        std::string Icon = {}; // of what is bought; none: the command's object shows
    };

    static constexpr std::string_view StorageIsFull = GlobalConstants::ActionsErrorsCodes::StoragesLimit;

    // The texts
    static std::string Amount(int32_t amount, ResourceType resource, bool genitive = false);
    static std::string NotEnough(ResourceType resource, bool genitive);
    static std::string WantToBuy(int32_t amount, ResourceType resource);

    // The checks
    bool MoreConstructionsThanBusyBuilder(const ActionBase& action) const;
    void OfferRemedy(const Ref<ActionBase>& action, const CostValueType& missing);
    void OfferToFreeABuilder();
    void OfferToBuy(const CostValueType& missing);
    bool CheckStoragesLimitAndCCLevelWithHighligh(ActionBase& action);  // false: it has ended the checks
    bool CheckNotEnoughDarkMatterMessage(const CostValueType& missing); // true: it shows a box
    void Confirm(Prompt prompt, AfterAction after);

    // The prompt
    void ShowPrompt(Prompt prompt);
    Task<> FillBuyForSpiceFormAndShow(Prompt prompt, std::string buttonText);
    void UpdateMessageBox(UIFormMessageBox& form);
    void ShowWhatIsBought(UIFormMessageBox& form) const;
    void OfferSupplyPacks(UIFormMessageBox& form);
    Task<> OfferDeduvas(Handle<UIFormMessageBox> form);
    void DeduvasClicked(const UIEventArgs&);
    void BuyForSpiceHandler(const UIEventArgs&);
    void CloseBuyForSpiceHandler(const UIEventArgs&);
    void BuyResourcesHandler(const UIEventArgs& args);
    void OpenBuySpice(const Value&);

    // The ends
    void ExecuteAfterBuyForSpiceCallback();
    void End(std::string_view message = {}); // without a callback
    void ResetAfterBuyForSpiceVariables();
    void SendActions() const;

    Ref<ActionBase> AfterBuyForSpiceAction; // the caller's, which waits while a remedy is offered
    AfterAction _after;
    std::string _icon;
    int32_t _missingSpice = 0;                       // for which the player is sent to the shop
    bool _isPaying = false, _deduvasAreSold = false; // else tasks bring them
};

} // namespace orvanta
