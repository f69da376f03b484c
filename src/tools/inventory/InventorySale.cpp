/*
 * Sells an inventory item after a question to the player. The sale is tried dry first, which
 * reveals errors early and gives the gain for the question; the real command runs on Yes.
 */
#include "tools/inventory/InventorySale.h"

#include "app/managers/MessagesManager.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormInventoryConstants.h"
#include "core/log/zoLog.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "model/world/CostValueType.h"
#include "sync/commands/InventoryActions.h"
#include "tools/chain/ToolBase.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "views/map/MapView.h"

namespace orvanta {

using Texts = GlobalConstants::FormInventoryConstants;

// Warns when the player gets less than the full price. With a sell_price of 100 and 60 received,
// the warning names both 60 and 100; with 100 received, the plain text names 100. No received cost
// at all counts as 0 of the item's sell_resource.
static std::string SellPrompt(const InventoryHelper::InventoryItem& item, Ref<CostValueType> received) {
    if (!received) received = New<CostValueType>(0, item.sell_resource);
    const auto written = [&](int32_t amount) {
        return CostValueType(amount, received->Type)
            .GetCostWithTag(/*checkEnoughResources=*/false, /*iconFromRight=*/true, /*showPlus=*/false);
    };
    const std::string gain =
        received->Value < item.sell_price
            ? FormatOrAsIs(Texts::SellResAttentionFormat.Text(), written(received->Value), written(item.sell_price))
            : FormatOrAsIs(Texts::SellResBackFormat.Text(), written(received->Value));
    return Format("{0}\n\n{1}", FormatOrAsIs(Texts::SellPromptFormat.Text(), InventoryHelper::GetInventoryName(item)),
                  gain);
}

void SellInventoryItem(ToolBase& tool, const InventoryHelper::InventoryItem& item, Callback<void()> sold) {
    if (tool.ChildTool()) return;
    if (InventoryHelper::GetInventoryItemsCount(item.code) == 0)
        return tool.ShowMessage(Texts::LockedReasonInventoryNotFound.Text(), MessageDetailsType::Critical);
    const auto sale = New<InventorySellAction>(item.code);
    // Comes before the question, so a sale that cannot succeed is reported without asking, and
    // SellCost is read after this run.
    if (const std::string error = sale->DryRun(); !error.empty()) {
        zoLog::Error(&tool, "OnSellClickedEventHandler -> sellAction.Execute(true) -> err: " + error);
        return tool.ShowMessage(error, MessageDetailsType::Critical);
    }
    const auto ask = [prompt = SellPrompt(item, sale->SellCost()), icon = item.main_icon](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesNo, GlobalConstants::DialogStrings::SellQuestion.Text(), prompt);
        form.ShowSubject(icon);
    };
    // Runs after this function has returned, so it owns what it needs and does not touch the item
    // reference. If the execution fails, nothing is sent and sold is not called.
    const auto sell = [self = Ref(&tool), sale, sold](const UIEventArgs&) {
        sale->UpdateAtParameter(); // Other commands may have run while the player was thinking.
        if (!self->ExecuteAction(sale, /*showMessage=*/true)) return;
        self->View()->SendActions(/*notifyNow=*/true);
        sold();
    };
    tool.AddMessageBoxTool({.Modal = true, .SetUp = ask, .Yes = sell}).Forget();
}

} // namespace orvanta
